import { inject } from '@angular/core';
import { Charge } from '@/modules/ledger/model/charge';
import { PurchaseOrderService } from '@/modules/orders/providers/purchase-order-service';
import { PlanValues } from '@/modules/payments/model/checkout-variant';
import { refusalText } from '@/modules/payments/model/gateway';
import { Notice } from '@/modules/payments/model/notice';
import { Group, Outcome, PaymentMethod, refundLimit, Send } from '@/modules/payments/model/payment';
import { PAYMENT_FAILED } from '@/modules/payments/model/payment-messages';
import { Attempt } from '@/modules/payments/providers/attempt';
import { readNumber, rowOf } from '@/util/wire';

/** What the ways to pay through the card gateway share. */
export abstract class GatewayCard implements PaymentMethod<Notice> {
  protected readonly orders = inject(PurchaseOrderService);

  abstract readonly name: string;
  readonly returns = 'answered';

  constructor(protected readonly attempt: Attempt) {}

  abstract charge(group: Group, send: Send): Promise<Outcome<Notice>>;

  async refund(charge: Charge): Promise<void> {
    const request = {
      authorization: charge.authorization,
      transactionId: charge.receipt['transactionId'],
      orderReference: this.attempt.order.orderId,
      quota: charge.months,
    };
    try {
      const { body } = await this.orders.gpRevert3DS(request, refundLimit(charge));
      this.attempt.log('reverted', body);
      if (!body || saysFailure(body)) throw new Error('The gateway has not reverted the charge');
    } catch (failure) {
      this.attempt.log('revertFailed', failure);
      throw failure;
    }
  }

  protected planValues({ amount, months }: Group): PlanValues {
    return this.attempt.financing ? { ...this.attempt.planIds(months), amount, quota: months } : {};
  }

  /**
   * Returns the `transaction` of a request, which names the lender of the installments. A new card without
   * installments sends the same record, also with `provider: 'BN'`.
   */
  protected transaction(middle: object): object {
    return { orderIdentifier: this.attempt.order.orderId, ...middle, provider: 'BN' };
  }

  /** With a status, a single payment goes on to the error screen, which has the gateway's own words for `error`. */
  protected refused(status?: number, error?: unknown, dialog = PAYMENT_FAILED): Outcome<Notice> {
    const declined = !this.attempt.financing && status;
    const errorScreen = refusalText(error) ?? dialog;
    return { kind: 'refused', reason: declined ? { dialog, declined, errorScreen } : { dialog } };
  }
}

function saysFailure(body: unknown): boolean {
  const result = rowOf(rowOf(body)['result']);
  return [rowOf(body), result, rowOf(result['transaction'])].some(
    ({ error, status, statusCode }) =>
      !!error ||
      [status, statusCode].some(
        (mark) => /fail|error|declin|reject|denied/i.test(String(mark)) || (readNumber(mark) ?? 0) >= 400,
      ),
  );
}
