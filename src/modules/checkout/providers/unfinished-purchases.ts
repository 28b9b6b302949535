import { inject, Injectable } from '@angular/core';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { LedgerEntry } from '@/modules/ledger/model/charge';
import { Ledger } from '@/modules/ledger/providers/ledger';
import { noticeOf } from '@/modules/payments/model/notice';
import { PaidOrder } from '@/modules/payments/model/paid-order';
import { OrderPayment } from '@/modules/payments/providers/order-payment';
import { PaymentFeedback } from '@/modules/payments/providers/payment-feedback';
import { GiftCardPayment, isGiftCard } from '@/modules/rewards/providers/gift-card-payment';

/** Finishes what earlier visits have left in the ledger: every order and gift card of this customer. */
@Injectable({ providedIn: 'root' })
export class UnfinishedPurchases {
  private readonly feedback = inject(PaymentFeedback);
  private readonly giftCards = inject(GiftCardPayment);
  private readonly ledger = inject(Ledger);
  private readonly orders = inject(OrderPayment);
  private readonly viewUtils = inject(ViewUtils);

  /**
   * Resolves to true when a finished order has led the customer to another screen. The remaining purchases then wait
   * for the next call, which also repeats what has failed. Rejects when the stored purchases cannot be read.
   */
  async finish(): Promise<boolean> {
    for (const entry of await this.ledger.entries()) {
      if (isGiftCard(entry)) await this.giftCards.resume(entry.record);
      else if (await this.finishOrder((entry as LedgerEntry<PaidOrder>).record)) return true;
    }
    return false;
  }

  /** Repeats what follows placed orders: a distributor may not have answered yet. */
  async followUp(): Promise<void> {
    for (const entry of await this.ledger.entries())
      if (!isGiftCard(entry)) await this.orders.repeatFollowUp((entry as LedgerEntry<PaidOrder>).record);
  }

  private async finishOrder(order: PaidOrder): Promise<boolean> {
    const result = await this.orders.resume(order, () =>
      this.viewUtils.tell('messages.finishingEarlierOrder'),
    );
    if (result.kind === 'failed') throw result.failure;
    // The error screen would lead back to the cart, and so to the next try, without end.
    if (result.kind === 'unplaced') await this.feedback.show({ toast: noticeOf(result)?.errorScreen });
    else await this.feedback.finishCheckOut(result);
    return result.kind === 'placed';
  }
}
