/*
 * Puts one group of the order's amount to the bank as a single sale, and voids such a sale later.
 * A charge builds the sale, joins the channel and then posts the request; the reply either settles
 * the sale or brings a page, after which the verdict comes as a channel event. The sale's
 * `TransactionIdentifier` links these steps: it is the receipt given to `send`, the filter for
 * verdicts, the authorization of an accepted sale and the key of a void. Where nobody can tell
 * whether money was taken, the outcome is `unknown`, not `refused`.
 */
import { inject } from '@angular/core';
import { Charge } from '@/modules/ledger/model/charge';
import { expiryOf, numberOf } from '@/modules/payments/model/card-data';
import { Notice } from '@/modules/payments/model/notice';
import { Group, Outcome, PaymentMethod, refundLimit, Send } from '@/modules/payments/model/payment';
import { PAYMENT_FAILED } from '@/modules/payments/model/payment-messages';
import { Attempt } from '@/modules/payments/providers/attempt';
import { BankPages } from '@/modules/payments/providers/bank-pages';
import { InstallmentPaymentProvider } from '@/modules/payments/providers/installment-payment-provider';
import { Channel, Realtime } from '@/platform/realtime';
import { NumberUtils } from '@/util/number-utils';
import { wasTurnedDown } from '@/util/request-error';
import { asBoolean, fromWire, readText, rowOf } from '@/util/wire';

/** Carries the payments of every phone. */
const CHANNEL = 'bac-responses-channel';
/**
 * These codes leave the sale open: `sell` shows the page and waits for the verdict. Any other
 * answer goes to `judge` as it stands.
 */
const NEEDS_PAGE = ['SP4', '3D6', '3D5', '3D4'];
/**
 * These let the page close, but do not settle the sale; that takes a `BacPaymentResponse`.
 */
const AUTHENTICATED = ['3D0', '3D1', '00'];
const REFUSED = { kind: 'refused', reason: { dialog: PAYMENT_FAILED } } as const;

/**
 * Null means that the bank has not said it. `refund` lets a missing mark pass, while `judge` calls
 * a sale without both marks unknown.
 */
interface BacTransactionResponse {
  IsoResponseCode: string | null;
  RedirectData: string | null;
  TransactionIdentifier: string | null;
  OrderIdentifier: string | null;
  Approved: boolean | null;
}

/** With all that the bank has said, for the logs. */
const responseOf = (value: unknown): BacTransactionResponse => ({
  ...rowOf(value),
  ...fromWire<BacTransactionResponse>(value, {
    IsoResponseCode: 'IsoResponseCode',
    RedirectData: 'RedirectData',
    TransactionIdentifier: 'TransactionIdentifier',
    OrderIdentifier: 'OrderIdentifier',
    Approved: asBoolean('Approved'),
  }),
});

type BacSaleRequest = ReturnType<Bac['prepareBacPaymentParams']>;

/** BAC shows a page of its own for each sale, and sends its verdict over the realtime channel. */
export class Bac implements PaymentMethod<Notice> {
  private readonly bankPages = inject(BankPages);
  private readonly installments = inject(InstallmentPaymentProvider);
  private readonly realtime = inject(Realtime);

  readonly name = 'bac';
  /** The app names each sale itself, so it can void one that was never answered. */
  readonly returns = 'all';

  constructor(private readonly attempt: Attempt) {}

  async charge(group: Group, send: Send): Promise<Outcome<Notice>> {
    // Built once, as each call draws new identifiers: the receipt, the request and the event
    // filters must share the same ones.
    const sale = this.prepareBacPaymentParams(group);
    this.attempt.log('bacStarted');
    // Joined first: a quick verdict would be missed.
    const channel = await this.realtime
      .join(CHANNEL)
      .catch((failure: unknown) => this.attempt.log('bacFailed', failure));
    // Nothing has been sent yet, so this is a certain refusal.
    if (!channel) return REFUSED;
    try {
      const receipt = { TransactionIdentifier: sale.TransactionIdentifier };
      // The `await` matters: without it, `finally` would close the channel while the sale still
      // waits for its verdict.
      return await send({ amount: group.amount, receipt }, () => this.sell(sale, channel));
    } finally {
      channel.close();
    }
  }

  async refund(charge: Charge): Promise<void> {
    const request = {
      TransactionIdentifier: charge.receipt['TransactionIdentifier'],
      Quota: charge.months,
      OrderReference: this.attempt.order.orderId,
      TerminalCode: '',
      TerminalSerialNumber: '',
      AutoReversal: false,
    };
    try {
      const { body } = await this.installments.cancelBacVoid(request, refundLimit(charge));
      this.attempt.log('bacVoided', body);
      const { Approved, IsoResponseCode } = responseOf(body);
      // A reply passes unless it objects: with both marks null it counts as voided, but `Approved`
      // false or a code such as "05" throws. The catch below logs that error too, and passes it on
      // so that the caller knows the charge still stands.
      if (!body || Approved === false || (IsoResponseCode ?? '00') !== '00')
        throw new Error('BAC has refused the void');
    } catch (failure) {
      this.attempt.log('bacVoidFailed', failure);
      throw failure;
    }
  }

  prepareBacPaymentParams({ amount, months }: Group) {
    const { order, card, user } = this.attempt;
    const { idConfig, idDetConfig } = this.attempt.planIds(months);
    // Both must be text, because `year + month` joins them: "27" and "04" give "2704", where
    // numbers would be added up.
    const { month, year } = expiryOf(card);
    return {
      TransactionIdentifier: crypto.randomUUID(),
      OrderIdentifier: `${order.orderId}-${months}-quobiAPP-${NumberUtils.randomIntFromInterval(1, 100)}`,
      Quota: months,
      TotalAmount: amount,
      CurrencyCode: 188,
      ThreeDSecure: true,
      Sources: 'quobi',
      Medio: 'app',
      IdConfig: idConfig,
      IdDetConfig: idDetConfig,
      Source: {
        CardPan: numberOf(card),
        CardCvv: card.ccvCode,
        CardExpiration: year + month,
        CardholderName: card.cardName,
      },
      BillingAddress: {
        FirstName: user.name,
        LastName: [user.firstSurname, user.secondSurname].map((name) => (name?.trim() ? name : '')).join(' '),
        EmailAddress: user.email,
      },
      ExtendedData: { ThreeDSecure: { ChallengeWindowSize: 4, ChallengeIndicator: '01' } },
    };
  }

  private async sell(sale: BacSaleRequest, channel: Channel): Promise<Outcome<Notice>> {
    // The listeners go on before the request, and the promises keep an event that overtakes the
    // HTTP reply.
    const events = listenToBacResponses(sale, channel);
    // `Source` holds the card number and its security code, which must stay out of the logs.
    this.attempt.log('bacSale', { ...sale, Source: undefined });
    let answer: BacTransactionResponse;
    try {
      answer = responseOf((await this.installments.payBacSale(sale)).body);
    } catch (failure) {
      this.attempt.log('bacFailed', failure);
      // Unless the request was plainly turned down, the bank may have booked the sale.
      return wasTurnedDown(failure) ? REFUSED : { kind: 'unknown' };
    }
    // The bank's page holds the tokens of its own session.
    const logged = { ...answer, RedirectData: undefined };
    this.attempt.log('bacAnswered', logged);
    if (!NEEDS_PAGE.includes(answer.IsoResponseCode ?? '')) {
      this.attempt.log('bacWithoutPage', logged);
      return judge(answer, sale);
    }

    const page = this.bankPages.showHtml(answer.RedirectData ?? '', sale.TransactionIdentifier);
    // Not awaited, since this event may never come. The page stays for one more second after it.
    // `close` may run again after the verdict, so it must bear a second call, and it is passed
    // without its object.
    void events.authenticated.then(() => setTimeout(page.close, 1000));
    // A wait that fails leaves no verdict, and ends as `unknown` below: the customer may already
    // have paid.
    const verdict = await page.until(events.verdict).catch(() => undefined);
    page.close();
    this.attempt.log('bacVerdict', verdict && { ...verdict, RedirectData: undefined });
    return verdict ? judge(verdict, sale) : { kind: 'unknown' };
  }
}

/**
 * Both promises ignore events of other sales and neither rejects, so a caller needs its own way to
 * stop waiting.
 */
function listenToBacResponses({ OrderIdentifier, TransactionIdentifier }: BacSaleRequest, channel: Channel) {
  return {
    authenticated: new Promise<void>((resolve) =>
      channel.on('BacSaleResponse', (payload) => {
        // This event wraps its data as JSON text and is matched by `OrderIdentifier`; the verdict
        // is a plain object, matched by `TransactionIdentifier`.
        const step = responseOf(parsed(rowOf(rowOf(payload)['response'])['Response']));
        if (step.OrderIdentifier === OrderIdentifier && AUTHENTICATED.includes(step.IsoResponseCode ?? ''))
          resolve();
      }),
    ),
    verdict: new Promise<BacTransactionResponse>((resolve) =>
      channel.on('BacPaymentResponse', (payload) => {
        const verdict = responseOf(rowOf(payload)['response']);
        if (verdict.TransactionIdentifier === TransactionIdentifier) resolve(verdict);
      }),
    ),
  };
}

/** An approval has two marks. With only one, the sale has failed but may have been booked. */
function judge({ Approved, IsoResponseCode }: BacTransactionResponse, sale: BacSaleRequest): Outcome<Notice> {
  if (Approved === null && !IsoResponseCode) return { kind: 'unknown' };
  // True with "00" makes 2 and is accepted. True with "05", or null with "00", makes 1: refused,
  // with an empty receipt to set it apart. False with "05" makes 0, a plain refusal.
  const marks = [Approved, IsoResponseCode === '00'].filter(Boolean).length;
  if (marks === 2) return { kind: 'accepted', authorization: sale.TransactionIdentifier };
  return marks === 1 ? { ...REFUSED, receipt: {} } : REFUSED;
}

function parsed(text: unknown): unknown {
  // Text that is not valid JSON gives null, so it raises no exception inside the channel's
  // listener.
  try {
    return JSON.parse(readText(text) ?? '');
  } catch {
    return null;
  }
}
