import { ChangeDetectionStrategy, Component, input, Signal } from '@angular/core';
import { Picture } from '@/components/picture/picture';
import { Sheet } from '@/components/sheet/sheet';
import { Product } from '@/modules/catalogue/model/product';
import { InstallmentQuotaOption, Lender } from '@/modules/orders/model/installments';
import { useMoney } from '@/modules/session/providers/use-money';

/** What a product costs a month under each lender's plans. */
@Component({
  selector: 'page-product-detail-installment-detail',
  imports: [Picture, Sheet],
  templateUrl: './product-detail-installment-detail.html',
  styleUrl: './product-detail-installment-detail.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductDetailInstallmentDetailPage {
  // Signals, since the current price and the plans may still arrive while the sheet is open.
  readonly installments = input<Signal<readonly Lender[] | undefined>>();
  readonly product = input.required<Signal<Product | null | undefined>>();

  private readonly money = useMoney();

  /** Without the bank's interest; nothing for a plan without months. */
  protected monthly({ cuota }: InstallmentQuotaOption): string | null {
    const product = this.product()();
    return cuota && product ? this.money(product.price / cuota) : null;
  }
}
