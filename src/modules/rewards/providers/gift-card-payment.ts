import { inject, Injectable, Injector, runInInjectionContext, signal } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { AppConfig } from '@/config/config';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { Charge, isSettled, LedgerEntry } from '@/modules/ledger/model/charge';
import { Ledger } from '@/modules/ledger/providers/ledger';
import { logText, PurchaseLog } from '@/modules/orders/providers/purchase-log';
import {
  Payment,
  PaymentMethod,
  PaymentResult,
  Placing,
  Purchase,
  SINGLE_PAYMENT,
} from '@/modules/payments/model/payment';
import { CALL, PAYMENT_UNKNOWN } from '@/modules/payments/model/payment-messages';
import { DirectCard, DirectRefusal } from '@/modules/payments/providers/methods/direct-card';
import { PaymentFeedback } from '@/modules/payments/providers/payment-feedback';
import { PaymentFlow } from '@/modules/payments/providers/payment-flow';
import { SinpeSurplus } from '@/modules/payments/providers/sinpe-surplus';
import { Card } from '@/modules/profile/model/card';
import {
  ComposedGiftCard,
  GiftCard,
  newRedemptionCode,
  upcomingDelivery,
} from '@/modules/rewards/model/gift-card';
import { SessionService } from '@/modules/session/providers/session-service';
import { FraudCheck } from '@/platform/fraud-check';
import { formatAmount } from '@/util/amount';
import { DAY_MS } from '@/util/date-utils';
import { textOf } from '@/util/texts';
import { wait } from '@/util/wait';
import { codeKey, readNumber, readText } from '@/util/wire';
import { GiftCardService } from './gift-card-service';

/** What is stored with the charges. */
export interface PaidGiftCard {
  card: ComposedGiftCard;
  /** Of the order at the card gateway; SINPE Móvil has none. */
  reference?: number;
}

export type GiftCardResult<Reason> = PaymentResult<PaidGiftCard, Reason>;

/** A code may consist of digits alone, and must not be taken for the number of an order. */
export const idOf = (code: string): string => `TR${code}`;

/**
 * Whether a SINPE Móvil transfer was found more than a day ago. Such a transfer no longer counts for a new card,
 * because the shop may have returned the money or used it for another purchase.
 */
const isOld = ({ state, receipt }: Charge): boolean =>
  state === 'waiting' && Date.now() - Number(receipt['since']) > DAY_MS;

const isOutdated = ({ stage, charges }: LedgerEntry): boolean => !stage && charges.every(isOld);

/** The preview can be skipped, and a mistyped address sends the money to somebody else. */
export const giftCardQuestion = ({ amount, email }: ComposedGiftCard): string =>
  `${textOf('messages.giftCardSummary', { email, amount: formatAmount(amount) })} ${textOf('messages.checkoutConfirmation')}`;

export const isGiftCard = (entry: LedgerEntry): entry is LedgerEntry<PaidGiftCard> =>
  entry.orderId.startsWith(idOf(''));

/** Pays a gift card through the payment flow, and tells the customer what has become of it. */
@Injectable({ providedIn: 'root' })
export class GiftCardPayment {
  private readonly feedback = inject(PaymentFeedback);
  private readonly flow = inject(PaymentFlow);
  private readonly fraudCheck = inject(FraudCheck);
  private readonly giftCards = inject(GiftCardService);
  private readonly injector = inject(Injector);
  private readonly ledger = inject(Ledger);
  private readonly purchaseLog = inject(PurchaseLog);
  private readonly session = inject(SessionService);
  private readonly surplus = inject(SinpeSurplus);
  private readonly viewUtils = inject(ViewUtils);

  /** The saved option that pays. Each new composer starts without one. */
  readonly option = signal<Card | null>(null);

  /**
   * Adds a redemption code to the card, or returns an earlier card that is paid but not saved at the shop yet. Rejects
   * when the stored purchases cannot be read.
   */
  async withCode(card: Omit<ComposedGiftCard, 'cardPublicCode'>): Promise<ComposedGiftCard> {
    const entries = (await this.ledger.entries()).filter(isGiftCard);
    for (const { orderId } of entries.filter(isOutdated)) await this.ledger.remove(orderId);
    const entry = entries.find((entry) => (!entry.stage || entry.stage === 'placing') && !isOutdated(entry));
    if (!entry) return { ...card, cardPublicCode: newRedemptionCode() };
    const { card: earlier } = entry.record;
    // Money that has arrived for an unfinished card counts for the new one, which therefore gets the same code.
    return isSettled(entry) ? earlier : { ...card, cardPublicCode: earlier.cardPublicCode };
  }

  /** Finishes a card that an earlier visit has left. */
  async resume({ card }: PaidGiftCard): Promise<void> {
    const result = await this.flow.resume(this.purchase(card.cardPublicCode));
    if (result.kind === 'placed') this.viewUtils.tell('messages.giftCardSent');
    await this.tell(result);
  }

  async payByCard(card: ComposedGiftCard): Promise<GiftCardResult<DirectRefusal>> {
    const reference = this.userId + Date.now();
    const result = await this.pay(card, reference, async (option) => {
      if (!(await this.viewUtils.showConfirm(giftCardQuestion(card)))) return undefined;
      const KountSession = isSettled(await this.ledger.read(idOf(card.cardPublicCode)))
        ? ''
        : await this.viewUtils.whileLoading(() => this.fraudCheck.cargarKountSession());
      const order = {
        orderId: String(reference),
        currency: AppConfig.app.currencyCRC,
        description: 'Tarjeta de Regalo',
        KountSession,
      };
      const method = runInInjectionContext(this.injector, () => new DirectCard(order, option));
      return this.payment({ card: { ...card, KountSession }, reference }, option, method);
    });
    if (result.kind === 'refused') {
      this.log(card, reference, 'RESULTADO GREENPAY', result.reason);
      this.log(card, reference, 'GUARDADO DE TARJETA: ERR DE PAGO', card);
      void this.viewUtils.presentToast(`${textOf('messages.paymentError')} ${result.reason.error}`);
    }
    return result;
  }

  /** `choose` asks the screen's question and resolves to the method. A refusal is left to the screen. */
  payBySinpe<Reason>(
    card: ComposedGiftCard,
    choose: () => Promise<PaymentMethod<Reason> | undefined>,
  ): Promise<GiftCardResult<Reason>> {
    return this.pay(card, this.userId + Date.now(), async (option) => {
      const method = await choose();
      return method && this.payment({ card }, option, method);
    });
  }

  private async pay<Reason>(
    card: ComposedGiftCard,
    reference: number,
    prepare: (option: Card) => Promise<Payment<PaidGiftCard, Reason> | undefined>,
  ): Promise<GiftCardResult<Reason>> {
    const result = await this.flow.pay(async () => {
      const option = this.option();
      if (!option) this.viewUtils.tell('messages.giftCardSelectCard');
      return option ? prepare(option) : undefined;
    });
    if (result.kind === 'failed') this.log(card, reference, 'ERROR', result.failure);
    if (result.kind === 'unknown') this.log(card, reference, 'ERROR', PAYMENT_UNKNOWN);
    await this.tell(result);
    return result;
  }

  /** A refusal is told by whoever knows the way to pay. */
  private async tell(result: GiftCardResult<unknown>): Promise<void> {
    switch (result.kind) {
      case 'unplaced': {
        const message = textOf('messages.serviceError');
        // If a repeated save fails too, another try may never help, so the message adds the call centre's number.
        return void this.viewUtils.presentToast(message + (result.repeated ? `. ${CALL}` : ''));
      }
      case 'unknown':
        await this.feedback.showErrorModal(PAYMENT_UNKNOWN);
        return result.markTold?.();
      case 'failed':
        return this.viewUtils.tell('messages.paymentError');
      case 'placed':
        await this.surplus.tell(result.record.card.amount, result.paid);
    }
  }

  private payment<Reason>(
    { card, reference }: PaidGiftCard,
    { cardId }: Card,
    method: PaymentMethod<Reason>,
  ): Payment<PaidGiftCard, Reason> {
    return {
      purchase: this.purchase(card.cardPublicCode),
      record: { card: { ...card, cardId, paymentMethod: readText(cardId) }, reference },
      method,
      groups: [{ months: SINGLE_PAYMENT, amount: card.amount }],
      // The payment holds the screen until it is gone, so that the card cannot be bought once more.
      ended: async ({ kind }) => {
        if (kind !== 'placed') return;
        this.viewUtils.tell('messages.giftCardSent');
        await wait(500);
        await this.viewUtils.handleNavigation('Root');
      },
    };
  }

  private purchase(code: string): Purchase<PaidGiftCard> {
    return {
      id: idOf(code),
      place: (paid, placing) => this.save(paid, placing),
      state: async () => {
        const cards = await firstValueFrom(this.giftCards.getUserGiftCard());
        // The shop may say "no cards" with a blank row. `codeKey` removes leading zeros, so a card with the code
        // "000000" would otherwise match this row.
        const isPlaced = cards.some(
          ({ cardPublicCode }) => cardPublicCode && codeKey(cardPublicCode) === codeKey(code),
        );
        return isPlaced ? 'placed' : 'open';
      },
    };
  }

  private async save({ card, reference }: PaidGiftCard, placing: Placing): Promise<void> {
    const { authorization, receipt, repeated } = placing;
    const date = Date.now();
    const number = reference ?? this.userId + date;
    const dated: GiftCard = { ...card, date, deliveryDate: upcomingDelivery(card) };
    const paid: GiftCard = reference
      ? { ...dated, paymentAuthorization: authorization, cardAuthorizationNumber: readNumber(authorization) }
      : { ...dated, cardAuthorizationNumber: number };
    const log = (step: string, record: unknown) => this.log(card, number, step, record);

    if (reference && !repeated) log('RESULTADO GREENPAY', { orderId: receipt?.['orderId'], authorization });
    log('GUARDADO DE TARJETA', paid);
    try {
      log('GUARDADO DE TARJETA: OK', await this.giftCards.saveGiftCard(paid));
    } catch (failure) {
      log('ERROR', failure);
      throw failure;
    }
  }

  /** A response or a failure may quote the code in any of its texts. */
  private log({ cardPublicCode }: ComposedGiftCard, reference: number, step: string, record: unknown): void {
    const withoutCode = JSON.stringify(JSON.parse(logText(record)), (name, member: unknown) => {
      if (name === 'cardPublicCode') return undefined;
      return typeof member === 'string' ? member.replaceAll(cardPublicCode, 'XXXXXX') : member;
    });
    this.purchaseLog.addSimpleLog(`TARJETA REGALO ${reference} - CHECKOUT (${step})`, withoutCode);
  }

  private get userId(): number {
    return this.session.toModel().userId ?? 0;
  }
}
