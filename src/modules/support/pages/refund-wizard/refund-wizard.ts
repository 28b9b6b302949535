import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { Header } from '@/components/header/header';
import { Heard } from '@/components/heard/heard';
import { ListState } from '@/components/list-state/list-state';
import { Picture } from '@/components/picture/picture';
import { Quantity } from '@/components/quantity/quantity';
import { productOf } from '@/modules/orders/model/purchase-order-detail';
import { useMoney } from '@/modules/session/providers/use-money';
import { mostUnits, RefundItem } from '@/modules/support/model/refund-item';
import { RefundWizardService } from '@/modules/support/providers/refund-wizard-service';
import { Navigation } from '@/platform/navigation/navigation';
import { useScreen } from '@/platform/navigation/use-screen';

/** The first step of a refund: which product, and how many units. */
@Component({
  selector: 'page-refund-wizard',
  imports: [Header, Heard, IonContent, ListState, Picture, Quantity],
  templateUrl: './refund-wizard.html',
  styleUrl: './refund-wizard.scss',
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RefundWizardPage {
  private readonly navigation = inject(Navigation);
  private readonly wizard = inject(RefundWizardService);
  private readonly money = useMoney({ spaced: true });
  private readonly screen = useScreen({
    analytics: { name: 'Pantalla de Devoluciones', facebook: { id: 'Devoluciones' } },
  });

  protected readonly mostUnits = mostUnits;
  protected readonly refundable = rxResource({
    params: () => this.screen.visits() || undefined,
    stream: () => this.wizard.getRefundableItems(),
  });

  protected amountOf(item: RefundItem): string {
    return this.money(item.refundPriceCalculated);
  }

  protected setQuantity(item: RefundItem, quantity: number): void {
    item.refundQuantity = quantity;
    item.refundPriceCalculated = item.refundPrice * quantity;
  }

  protected showProduct(item: RefundItem): void {
    void this.navigation.push('ProductDetailPage', { product: productOf(item) });
  }

  protected refund(item: RefundItem): void {
    void this.navigation.push(item.refundOrderId ? 'RefundWizardPicturePage' : 'RefundWizardReasonPage', {
      item,
    });
  }
}
