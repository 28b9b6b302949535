import { inject, Injectable } from '@angular/core';
import { AppConfig } from '@/config/config';
import { OpenOrder } from '@/modules/cart/providers/open-order';
import { PurchaseCountdown } from '@/modules/cart/providers/purchase-countdown';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { cartStep, PurchaseLog } from '@/modules/orders/providers/purchase-log';
import { Notice, noticeOf } from '@/modules/payments/model/notice';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { Navigation } from '@/platform/navigation/navigation';
import { OrderResult } from './order-payment';
import { SinpeSurplus } from './sinpe-surplus';

const { PROCESSING_STATUS } = AppConfig.order;
const DIALOG = { cssClass: 'dialog', backdropDismiss: false };

/** Tells the customer how a payment has ended, and leads them on from there. */
@Injectable({ providedIn: 'root' })
export class PaymentFeedback {
  private readonly countdown = inject(PurchaseCountdown);
  private readonly cart = inject(OpenOrder);
  private readonly navigation = inject(Navigation);
  private readonly purchaseLog = inject(PurchaseLog);
  private readonly sessionManager = inject(SessionManagerService);
  private readonly surplus = inject(SinpeSurplus);
  private readonly viewUtils = inject(ViewUtils);

  /**
   * After a placed order, the checkout closes. If the order was paid elsewhere or the shop has given it up, the cart
   * opens. After any other result, the customer stays where they are.
   */
  async finishCheckOut(result: OrderResult): Promise<void> {
    if (result.kind !== 'placed') {
      await this.show(noticeOf(result));
      if ('markTold' in result) await result.markTold?.();
      // It was paid elsewhere, or the shop has given it up: there is nothing left to pay here.
      const isOver = result.kind === 'unknown' && this.cart.order().orderStatus === PROCESSING_STATUS;
      if (isOver && this.sessionManager.isCheckoutProcessStarted())
        await this.viewUtils.handleNavigation('CartPage');
      return;
    }
    const { order } = result.record;
    if (await this.surplus.tell(order.total ?? 0, result.paid))
      this.purchaseLog.addPurchaseLog(cartStep(order.orderId, 'CHECKOUT (SINPE MAYOR QUE TOTAL )'), order);
    const answer = await this.navigation.openModal('PaymentResultPage', {
      orderId: order.orderId ?? 0,
      // If a code has covered the whole order, nothing is left to pay, and the screen names no way to pay.
      paymentOption: order.total === 0 ? undefined : { issuer: order.creditCardBrand },
      authorization: order.paymentMethod === 'tarjeta' ? result.authorization : undefined,
    });

    this.countdown.leaveCheckout();
    this.cart.clear();
    void this.cart.fetchActiveOrder();
    await this.navigation.popToRoot({ keepHomeTab: false, animated: false });
    if (answer?.result === 'tracking') await this.navigation.push('OrdersPage', {}, { animated: false });
  }

  async show({ toast, errorScreen, dialog }: Notice = {}): Promise<void> {
    if (toast) void this.viewUtils.presentToast(toast);
    if (errorScreen) await this.navigation.push('PaymentResultErrorPage', { message: errorScreen });
    if (dialog) await this.showErrorModal(dialog);
  }

  /** Resolves once it is closed. A message that comes while another one shows is dropped. */
  async showErrorModal(message: string, title?: string): Promise<void> {
    await this.navigation.openModal('PaymentMessagePage', { message, title }, DIALOG);
  }

  /** Shows a warning, which has no picture. Resolves once it is closed. */
  async showModal(message: string, title?: string): Promise<void> {
    await this.navigation.openModal('PaymentMessagePage', { message, title, withoutPicture: true }, DIALOG);
  }
}
