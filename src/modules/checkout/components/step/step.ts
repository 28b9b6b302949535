import { DestroyRef, effect, inject, Injector, Signal } from '@angular/core';
import { CheckoutState } from '@/modules/checkout/providers/checkout-state';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { cartStep, PurchaseLog } from '@/modules/orders/providers/purchase-log';
import { InstallmentPaymentProvider } from '@/modules/payments/providers/installment-payment-provider';
import { ScreenOptions, useScreen } from '@/platform/navigation/use-screen';
import { PressGuard } from '@/util/press-guard';
import { MessageKey } from '@/util/texts';
import { until } from '@/util/until';

/** What the screens of the step-by-step checkout do alike. Create it where the screen is constructed. */
export class Step {
  private readonly destroyRef = inject(DestroyRef);
  private readonly injector = inject(Injector);
  private readonly installments = inject(InstallmentPaymentProvider);
  private readonly purchaseLog = inject(PurchaseLog);
  private readonly state = inject(CheckoutState);
  private readonly viewUtils = inject(ViewUtils);

  readonly presses = new PressGuard();
  readonly screen: ReturnType<typeof useScreen>;

  constructor(options: ScreenOptions = {}) {
    this.screen = useScreen({ browserBar: () => '#000000', ...options });
  }

  /** The customer is told when there is no network. */
  isOnline(): boolean {
    return this.viewUtils.requireNetwork();
  }

  /** A screen that is gone tells nothing. */
  tell(message: MessageKey): void {
    if (!this.destroyRef.destroyed) this.viewUtils.tell(message);
  }

  /** Shows a loading indicator for as long as the signal is true. */
  coverWhile(isLoading: Signal<boolean>, message = ''): void {
    effect((onCleanup) => {
      if (!isLoading()) return;
      const indicator = this.viewUtils.showLoading(message);
      onCleanup(() => void indicator.then((shown) => shown.dismiss()));
    });
  }

  /** Resolves once the signal is false, behind an indicator where that takes time. */
  async whileLoading(isLoading: Signal<boolean>): Promise<void> {
    if (isLoading()) await this.viewUtils.whileLoading(() => until(() => !isLoading(), this.injector), '');
  }

  log(step: string): void {
    const order = this.state.order();
    this.purchaseLog.addPurchaseLog(cartStep(order.orderId, step), order);
  }

  logInstallments(process: string): void {
    const lender = this.state.lender()?.descripcion ?? '';
    this.installments.addLog(lender, this.state.order(), process);
  }
}
