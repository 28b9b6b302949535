import { inject, Injectable, Injector, runInInjectionContext, signal } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { AppConfig } from '@/config/config';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { logText } from '@/modules/orders/model/purchase-log';
import { PurchaseOrderService } from '@/modules/orders/providers/purchase-order-service';
import {
  Payment,
  PaymentMethod,
  PaymentResult,
  Placing,
  SINGLE_PAYMENT,
} from '@/modules/payments/model/payment';
import { PAYMENT_UNKNOWN } from '@/modules/payments/model/payment-texts';
import { Ledger } from '@/modules/ledger/providers/ledger';
import { DirectCard } from '@/modules/payments/providers/methods/direct-card';
import { PaymentFeedback } from '@/modules/payments/providers/payment-feedback';
import { PaymentFlow } from '@/modules/payments/providers/payment-flow';
import { Card } from '@/modules/profile/model/card';
import { ComposedGiftCard, GiftCard, newRedemptionCode } from '@/modules/rewards/model/gift-card';
import { SessionService } from '@/modules/session/providers/session-service';
import { FraudCheck } from '@/platform/fraud-check';
import { Store } from '@/platform/store';
import { wait } from '@/util/wait';
import { readNumber, readText } from '@/util/wire';
import { GiftCardService } from './gift-card-service';

/** What is stored with the charges. */
export interface PaidGiftCard {
  card: ComposedGiftCard;
  /** Of the order at the card gateway; SINPE Móvil has none. */
  reference?: number;
}

export type GiftCardResult<Reason> = PaymentResult<PaidGiftCard, Reason>;

/** A code may consist of digits alone, and must not be taken for the number of an order. */
const idOf = (code: string) => `TR${code}`;

/** Pays a gift card through the payment flow, and tells the customer what has become of it. */
@Injectable({ providedIn: 'root' })
export class GiftCardPayment {
  private readonly feedback = inject(PaymentFeedback);
  private readonly flow = inject(PaymentFlow);
  private readonly fraudCheck = inject(FraudCheck);
  private readonly giftCards = inject(GiftCardService);
  private readonly injector = inject(Injector);
  private readonly ledger = inject(Ledger);
  private readonly orders = inject(PurchaseOrderService);
  private readonly session = inject(SessionService);
  private readonly store = inject(Store);
  private readonly texts = inject(TranslateService);
  private readonly viewUtils = inject(ViewUtils);

  /** The saved option that pays. Each new composer starts without one. */
  readonly option = signal<Card | null>(null);

  /**
   * The card with its redemption code. While money lies on an earlier code, that one is kept, so that the
   * money counts; a card that is paid in full comes back as it was paid. Rejects when the phone cannot tell.
   */
  async withCode(card: Omit<ComposedGiftCard, 'cardPublicCode'>): Promise<ComposedGiftCard> {
    const code = readText(await this.store.get(this.codeKey));
    const entry = code ? await this.ledger.read<PaidGiftCard>(idOf(code)) : null;
    if (entry?.authorization) return entry.record.card;
    if (entry?.charges.length) return { ...card, cardPublicCode: entry.record.card.cardPublicCode };
    // A refusal leaves an entry without charges, which nobody would look at again.
    if (entry) await this.ledger.remove(entry.orderId);
    return { ...card, cardPublicCode: newRedemptionCode() };
  }

  /** Whether only the save is missing. */
  isPaid({ cardPublicCode }: ComposedGiftCard): Promise<boolean> {
    return this.ledger.isCovered(idOf(cardPublicCode));
  }

  async payByCard(card: ComposedGiftCard): Promise<GiftCardResult<string>> {
    const reference = this.userId + Date.now();
    const result = await this.pay(card, reference, async (option) => {
      if (!(await this.viewUtils.showConfirm(this.texts.instant('messages.checkoutConfirmation'))))
        return undefined;
      const KountSession = (await this.isPaid(card))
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
      this.log(card, reference, 'RESULTADO GREENPAY', { orderId: reference, error: result.reason });
      this.log(card, reference, 'GUARDADO DE TARJETA: ERR DE PAGO', card);
      void this.viewUtils.presentToast(`${this.texts.instant('messages.paymentError')} ${result.reason}`);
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
    if (result.kind === 'unplaced') this.viewUtils.tell('messages.sinpeErrorGettingInfo');
    if (result.kind === 'unknown') await this.feedback.showErrorModal(PAYMENT_UNKNOWN);
    if (result.kind === 'failed') {
      this.log(card, reference, 'ERROR', result.failure);
      this.viewUtils.tell('messages.paymentError');
    }
    return result;
  }

  private payment<Reason>(
    { card, reference }: PaidGiftCard,
    { cardId }: Card,
    method: PaymentMethod<Reason>,
  ): Payment<PaidGiftCard, Reason> {
    const { codeKey } = this;
    const code = card.cardPublicCode;
    return {
      purchase: {
        id: idOf(code),
        place: (paid, placing) => this.save(paid, placing),
        isPlaced: async () =>
          (await firstValueFrom(this.giftCards.getUserGiftCard())).some((own) => own.cardPublicCode === code),
        placed: () => void this.store.remove(codeKey).catch(() => undefined),
      },
      record: { card: { ...card, cardId, paymentMethod: readText(cardId) }, reference },
      method,
      groups: [{ months: SINGLE_PAYMENT, amount: card.amount }],
      // Without its code, nobody would find the charges after a restart.
      check: () => this.store.set(codeKey, code).then(() => undefined),
      // The payment holds the screen until it is gone, so that the card cannot be bought once more.
      ended: async ({ kind }) => {
        if (kind !== 'placed') return;
        this.viewUtils.tell('messages.giftCardSent');
        await wait(500);
        await this.viewUtils.handleNavigation('Root');
      },
    };
  }

  private async save({ card, reference }: PaidGiftCard, { authorization, repeated }: Placing): Promise<void> {
    const date = Date.now();
    const number = reference ?? this.userId + date;
    const paid: GiftCard = reference
      ? {
          ...card,
          date,
          paymentAuthorization: authorization,
          cardAuthorizationNumber: readNumber(authorization),
        }
      : { ...card, date, cardAuthorizationNumber: number };
    const log = (step: string, record: unknown) => this.log(card, number, step, record);

    if (reference && !repeated) log('RESULTADO GREENPAY', { orderId: reference, authorization });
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
    this.orders.addSimpleLog(`TARJETA REGALO ${reference} - CHECKOUT (${step})`, withoutCode);
  }

  /** The code that the customer last tried to pay. Like the charges, it outlasts the session. */
  private get codeKey(): string {
    return `gift-card-${this.userId}`;
  }

  private get userId(): number {
    return this.session.toModel().userId ?? 0;
  }
}
