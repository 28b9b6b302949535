import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { Picture } from '@/components/picture/picture';
import { TextPipe } from '@/components/text/text';
import { Lender, longestPlan } from '@/modules/orders/model/installments';
import { Navigation } from '@/platform/navigation/navigation';
import { ProductRecord } from '../record/product-record';

/** In how many months the product can be paid, and with whom. */
@Component({
  selector: 'product-installments',
  imports: [Picture, TextPipe],
  templateUrl: './installments-block.html',
  styleUrl: './installments-block.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InstallmentsBlock {
  private readonly navigation = inject(Navigation);

  readonly record = input.required<ProductRecord>();

  /** Those that offer a plan for the product. */
  protected readonly lenders = computed(() =>
    (this.record().lenders.value() ?? []).filter(({ hasValidDetails }) => hasValidDetails),
  );
  protected readonly months = computed(() => longestPlan(this.lenders()));
  /** One lender's plans are enough for an offer, while others still load or have failed to. */
  protected readonly state = computed(() => (this.months() ? 'offered' : this.record().lenders.state()));

  protected logoText({ descripcion, programa }: Lender): string {
    return `Logo entidad bancaria financiamiento ${descripcion ?? ''} programa ${programa ?? ''}`;
  }

  protected open(): void {
    const { lenders, current } = this.record();
    void this.navigation.openModal('ProductDetailInstallmentDetailPage', {
      installments: lenders.value,
      product: current.value,
    });
  }
}
