/*
 * Lists the products of the order that have an installment plan, each with the lender, the number
 * of months and the monthly amount. The lines and plans come from `InstallmentPlans` and the
 * lender from `CheckoutState`, so this screen holds no copy of its own. Pressing a line opens its
 * product, and the frame's `next` event leads on to `PaymentConfirmPage`.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { OrderLine } from '@/modules/checkout/components/order-line/order-line';
import { Step } from '@/modules/checkout/components/step/step';
import { StepFrame } from '@/modules/checkout/components/step/step-frame';
import { CheckoutState } from '@/modules/checkout/providers/checkout-state';
import { InstallmentPlans } from '@/modules/checkout/providers/installment-plans';
import { productOf, PurchaseOrderDetail } from '@/modules/orders/model/purchase-order-detail';
import { useMoney } from '@/modules/session/providers/use-money';
import { Navigation } from '@/platform/navigation/navigation';

/** The lines that are paid in installments, each with its plan. Not in use: `PaymentConfirmPage` shows the plans. */
@Component({
  selector: 'page-payment-step4-installment-products',
  imports: [OrderLine, StepFrame],
  template: `
    <app-step-frame name="Paso 4" progress="end" (next)="saveCartAndGoNext()">
      <span slot="heading">PRODUCTOS A PAGAR EN CUOTAS</span>
      <p>Revise la información de los productos que puede pagar en cuotas:</p>
      <div class="list">
        @for (line of installmentProducts(); track line.key) {
          <button type="button" (click)="openProduct(line)">
            <app-order-line role="none" [line]="line">
              <p>
                {{ state.lender()?.descripcion }} A {{ plans.monthsOf(line) }} MESES - Cuota
                {{ monthly(line) }}
              </p>
              <b slot="end"><span class="visually-hidden">Cantidad:</span> {{ line.quantity }}</b>
            </app-order-line>
          </button>
        }
      </div>
    </app-step-frame>
  `,
  styles: 'button { width: 100%; text-align: start; }',
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PaymentStep4InstallmentProductsPage {
  private readonly navigation = inject(Navigation);
  private readonly money = useMoney({ spaced: true });
  private readonly step = new Step();
  protected readonly plans = inject(InstallmentPlans);
  protected readonly state = inject(CheckoutState);

  /**
   * Lines whose plan has 0 months are left out: of three lines with 0, 6 and 12 months, the last
   * two are shown.
   */
  protected readonly installmentProducts = computed(() =>
    this.plans.installmentProducts().filter((line) => this.plans.monthsOf(line) > 0),
  );

  /**
   * The template calls this for each line whenever the view is checked, so it has to stay cheap
   * and free of side effects.
   */
  protected monthly(line: PurchaseOrderDetail): string {
    return this.money(this.plans.calculateMonthlyInstallment(line));
  }

  /**
   * Nothing waits for this navigation, hence the `void`. Unlike the step's own button, it does not
   * go through `presses`.
   */
  protected openProduct(line: PurchaseOrderDetail): void {
    void this.navigation.push('ProductDetailPage', { product: productOf(line) });
  }

  protected saveCartAndGoNext(): Promise<void> {
    // Logging and navigation form one task, so the returned promise settles after both.
    return this.step.presses.run(async () => {
      // Logged before the push, so the entry is made even if the navigation then fails.
      this.step.logInstallments('saveCartAndGoNext-step4products');
      await this.navigation.push('PaymentConfirmPage');
    });
  }
}
