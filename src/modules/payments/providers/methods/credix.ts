/*
 * Charges a group of the order's amount to the card of the attempt in one request, and voids such
 * a charge with another. Before the request goes out, the card's last digits are put in the
 * receipt; `judge` adds the authorization number from the reply. A void needs both: the digits to
 * check that the same card is at hand, the number to name the charge.
 */
import { inject } from '@angular/core';
import { Charge } from '@/modules/ledger/model/charge';
import { expiryOf, numberOf } from '@/modules/payments/model/card-data';
import { Notice } from '@/modules/payments/model/notice';
import { Group, Outcome, PaymentMethod, refundLimit, Send } from '@/modules/payments/model/payment';
import { Attempt } from '@/modules/payments/providers/attempt';
import { InstallmentPaymentProvider } from '@/modules/payments/providers/installment-payment-provider';
import { wasTurnedDown } from '@/util/request-error';
import { textOf } from '@/util/texts';
import { fromWire, rowOf } from '@/util/wire';

const CHARGE = 14;
const VOID = 16;

/**
 * Read from `data` inside the body; null stands for a field that the reply lacks.
 */
interface CredixPaymentResult {
  type: string | null;
  responseCode: string | null;
  authorizationNumber: string | null;
}

/** With all that Credix has said, for the logs. */
const resultOf = (body: unknown): CredixPaymentResult => ({
  ...rowOf(rowOf(body)['data']),
  ...fromWire<CredixPaymentResult>(rowOf(body)['data'], {
    type: 'type',
    responseCode: 'responseCode',
    authorizationNumber: 'authorizationNumber',
  }),
});

/**
 * A charge and a void share these fields and differ in `movementType`.
 */
const till = (movementType: number) => ({
  currencyType: 188,
  movementType,
  cashUser: 'Cajero',
  channel: 109,
  track: '',
  source: 'quobi',
  medio: 'app',
});

/** Credix charges its own cards, and wants the card again to void a charge. */
export class Credix implements PaymentMethod<Notice> {
  private readonly installments = inject(InstallmentPaymentProvider);
  private readonly refusal: Notice = {
    toast: textOf('messages.paymentCompletionError'),
    errorScreen: textOf('messages.credixRefused'),
  };

  readonly name = 'credix';
  /**
   * A void must name the authorization number, which comes with the reply, so an unanswered charge
   * cannot be voided.
   */
  readonly returns = 'answered';

  constructor(private readonly attempt: Attempt) {}

  charge({ amount, months }: Group, send: Send): Promise<Outcome<Notice>> {
    // Read once, so that the receipt and the request describe the same card.
    const card = this.card();
    const request = {
      orderIdentifier: `${this.attempt.order.orderId}-${months}`,
      ...card,
      amount,
      quota: months,
      ...till(CHARGE),
      sources: 'quobi',
      ...this.attempt.planIds(months),
    };
    return send({ amount, receipt: { lastDigits: card.cardNum.slice(-4) } }, async () => {
      try {
        return this.judge(resultOf((await this.installments.payCredix(request)).body));
      } catch (failure) {
        this.attempt.log('credixFailed', failure);
        // Any failure that is not a plain rejection may hide a charge, hence `unknown`.
        return wasTurnedDown(failure) ? { kind: 'refused', reason: this.refusal } : { kind: 'unknown' };
      }
    });
  }

  async refund(charge: Charge): Promise<void> {
    const { amount, receipt } = charge;
    const card = this.card();
    // Stands before the `try`: with another card, or no digits in the receipt, no request is sent
    // and no failed void is logged.
    if (card.cardNum.slice(-4) !== receipt['lastDigits'])
      throw new Error('The charge was made with another card');
    const request = {
      ...card,
      amount,
      ...till(VOID),
      authorizationCode: receipt['authorizationNumber'],
      orderReference: this.attempt.order.orderId,
    };
    try {
      const { body } = await this.installments.cancelCredix(request, refundLimit(charge));
      this.attempt.log('credixVoided', body);
      const { type, responseCode } = resultOf(body);
      // More lenient than `judge`: a missing type or code passes if there is a body, while a type
      // other than "success" or a code such as "05" throws.
      if (!body || (type ?? 'success') !== 'success' || (responseCode ?? '00') !== '00')
        throw new Error('Credix has refused the void');
    } catch (failure) {
      this.attempt.log('credixVoidFailed', failure);
      throw failure;
    }
  }

  private judge(result: CredixPaymentResult): Outcome<Notice> {
    const { type, responseCode, authorizationNumber } = result;
    // Both marks are required; "success" without a code is not an approval.
    if (type === 'success' && responseCode === '00') {
      this.attempt.log('credixAccepted');
      return { kind: 'accepted', authorization: authorizationNumber ?? '', receipt: { authorizationNumber } };
    }
    // A refusal has nothing there, or zeros: there is no charge to void.
    const receipt = /[^0\s]/.test(authorizationNumber ?? '') ? { authorizationNumber } : undefined;
    this.attempt.log('credixRefused', result);
    // One sign of an answer is enough for a refusal. Code "05" with number "004512" is refused and
    // keeps the number as receipt; with "000000" it has no receipt. No type, no code and "000000"
    // say nothing, so the charge is `unknown`.
    return type || responseCode || receipt
      ? { kind: 'refused', reason: this.refusal, receipt }
      : { kind: 'unknown' };
  }

  private card() {
    const { card } = this.attempt;
    // The year has two digits here: month 04 and year 27 become "04-2027".
    const { month, year } = expiryOf(card);
    return { cardNum: numberOf(card), expDate: `${month}-20${year}`, cvv: card.ccvCode };
  }
}
