import { inject, Injectable, Injector, runInInjectionContext } from '@angular/core';
import { AppConfig } from '@/config/config';
import { CartCodes } from '@/modules/cart/providers/cart-codes';
import { CartLines } from '@/modules/cart/providers/cart-lines';
import { OpenOrder } from '@/modules/cart/providers/open-order';
import { OrderDraft } from '@/modules/cart/providers/order-draft';
import { OrderStanding, Standing } from '@/modules/cart/providers/order-standing';
import { PurchaseCountdown } from '@/modules/cart/providers/purchase-countdown';
import { Reservation } from '@/modules/cart/providers/reservation';
import { OrderStock } from '@/modules/catalogue/model/distributor';
import { SearchEvents } from '@/modules/catalogue/providers/search-events';
import { Freight } from '@/modules/orders/model/freight';
import { withAmounts } from '@/modules/orders/model/order-choices';
import { PurchaseOrder } from '@/modules/orders/model/purchase-order';
import { groupsOf, Months } from '@/modules/payments/model/amounts';
import { CheckoutVariant, STEPS_CHECKOUT } from '@/modules/payments/model/checkout-variant';
import { Notice, noticeOf, PlacingError } from '@/modules/payments/model/notice';
import { PaidChoices, PaidOrder, paidOrder } from '@/modules/payments/model/paid-order';
import { Payment, PaymentMethod, PaymentResult, Purchase } from '@/modules/payments/model/payment';
import { PAYMENT_FAILED } from '@/modules/payments/model/payment-messages';
import { ShippingAddress } from '@/modules/profile/model/shipping-address';
import { wayToPay } from '@/modules/profile/model/way-to-pay';
import { FacebookAnalytics } from '@/platform/analytics/facebook-analytics';
import { textOf } from '@/util/texts';
import { within } from '@/util/within';
import { Attempt, Financing } from './attempt';
import { DistributorOrders } from './distributor-orders';
import { Bac } from './methods/bac';
import { BancoNacional } from './methods/banco-nacional';
import { cash } from './methods/cash';
import { Credix } from './methods/credix';
import { NewCard } from './methods/new-card';
import { SavedCard } from './methods/saved-card';
import { OrderPlacement } from './order-placement';
import { PaymentFlow } from './payment-flow';
import { RememberedChoices } from './remembered-choices';

const { checkout: errors } = AppConfig.err;
const UNVERIFIED = { errorScreen: new PlacingError(errors.ES004_ERR).message };

type Returnable = SavedCard | NewCard | Credix | Bac | BancoNacional;

/** By the name that their charges are stored under, which is also the lender's in lower case. */
const methods: { [Method in Returnable as Method['name']]: new (attempt: Attempt) => Method } = {
  'saved-card': SavedCard,
  'new-card': NewCard,
  credix: Credix,
  bac: Bac,
  'banco nacional': BancoNacional,
};
const isReturnable = (name = ''): name is keyof typeof methods => Object.hasOwn(methods, name);

/** All that the customer has chosen. A typed `card` has its whole number, its security code and no token. */
export interface CheckoutChoices<Reason extends Notice = Notice> extends PaidChoices {
  variant: CheckoutVariant;
  address: ShippingAddress;
  /** The chosen delivery, also when a code has made it free. */
  delivery?: Freight | null;
  /** With a card whose issuer is "installment". */
  financing?: Financing & { months: Months };
  /** For a way to pay that has a screen of its own. */
  method?: PaymentMethod<Reason>;
}

export type OrderResult<Reason extends Notice = Notice> = PaymentResult<PaidOrder, Reason | Notice>;

/** Pays the cart's open order through the payment flow. */
@Injectable({ providedIn: 'root' })
export class OrderPayment {
  private readonly cartLines = inject(CartLines);
  private readonly cart = inject(OpenOrder);
  private readonly draft = inject(OrderDraft);
  private readonly codes = inject(CartCodes);
  private readonly countdown = inject(PurchaseCountdown);
  private readonly reservation = inject(Reservation);
  private readonly facebook = inject(FacebookAnalytics);
  private readonly flow = inject(PaymentFlow);
  private readonly injector = inject(Injector);
  private readonly placement = inject(OrderPlacement);
  private readonly remembered = inject(RememberedChoices);
  private readonly searchEvents = inject(SearchEvents);
  private readonly standing = inject(OrderStanding);
  private readonly distributors = inject(DistributorOrders);

  /**
   * Runs the payment for one press of "Procesar". `choose` makes the screen's checks and asks its question. If it
   * resolves to undefined, the payment is cancelled.
   */
  async pay<Reason extends Notice = Notice>(
    choose: () => Promise<CheckoutChoices<Reason> | undefined>,
  ): Promise<OrderResult<Reason>> {
    const result = await this.flow.pay<PaidOrder, Reason | Notice>(async () => {
      // The checkout is still visible for a moment after its order was placed, and a second press must not pay again.
      // By then the ledger may have removed its entry, so only the order's status tells.
      if (this.cart.order().orderStatus === AppConfig.order.PROCESSING_STATUS) return undefined;
      const choices = await choose();
      if (!choices) return undefined;
      this.draft.setCreditCard(choices.card);
      await this.draft.setDeliveryAddress(choices.address);
      this.cartLines.validateConsistencyOfDetails();
      const order = withAmounts(this.cart.order(), choices);
      let stock: OrderStock['outcome'] | undefined;
      const objection = async () => {
        // This runs before the first charge, and again after a bank's challenge. Distributors that did not answer the
        // first time are not asked again, so that the customer does not wait for them twice.
        if (stock !== 'unknown') stock = await this.distributors.check(order);
        return this.objectionTo(order, choices, stock);
      };
      const attempt = this.create(
        () => new Attempt(order, choices.card, choices.variant, choices.financing, objection),
      );
      const method = choices.method ?? this.methodFor(attempt);
      return method
        ? this.payment(attempt, choices, method)
        : { kind: 'refused', reason: { dialog: PAYMENT_FAILED }, unreturned: false };
    });
    if (result.kind === 'placed' || !(await this.reservation.hasExpired())) return result;
    // The customer is back in the cart, which says how the purchase has ended: here only what was given back is told.
    const returned = 'returned' in result && !result.unreturned ? result.returned : undefined;
    return { kind: 'refused', reason: {}, unreturned: false, returned };
  }

  /** Finishes an order that an earlier visit has left, whichever one the cart holds now. */
  resume({ order }: PaidOrder, onRepeat?: () => void): Promise<OrderResult> {
    return this.flow.resume(this.earlierPurchase(order), onRepeat);
  }

  /** Tells distributors of an order that was placed while they did not answer. */
  repeatFollowUp({ order }: PaidOrder): Promise<void> {
    return this.flow.repeatFollowUp(this.earlierPurchase(order));
  }

  private payment<Reason extends Notice>(
    attempt: Attempt,
    choices: CheckoutChoices<Reason>,
    method: PaymentMethod<Reason | Notice>,
  ): Payment<PaidOrder, Reason | Notice> {
    const { order } = attempt;
    const record = paidOrder(order, choices);
    const groups = groupsOf(order, choices, choices.financing?.months);
    return {
      purchase: this.purchase(attempt, choices),
      record,
      method,
      groups: groups ?? [],
      check: async () => {
        if (!order.orderId || !order.details?.length) {
          if (!choices.financing) attempt.log('noLines', wayToPay(choices.card) === 'sinpe' ? ' SINPE' : '');
          return UNVERIFIED;
        }
        const objection = await attempt.objection();
        if (objection) return objection;
        if (!groups) return { toast: textOf('messages.serviceError') };
        if (method === cash) attempt.log('cash');
        return undefined;
      },
      ended: (result) => this.conclude(attempt, record, result),
    };
  }

  /**
   * What keeps the order from being charged. Since the customer has read it, another device may have changed it, and a
   * distributor have sold what it holds.
   */
  private async objectionTo(
    order: PurchaseOrder,
    choices: CheckoutChoices,
    stock: OrderStock['outcome'],
  ): Promise<Notice | undefined> {
    // Asked last: a distributor may take long, and another device buy the order meanwhile.
    const standing = await within(AppConfig.app.timeout, this.standingOf(order)).catch(() => undefined);
    // A charge would mostly end as unknown, or as paid and not saved.
    if (standing === undefined) return { toast: textOf('messages.noAnswer') };
    if (standing !== 'same' || stock === 'short') {
      void this.reservation.endPurchase(standing === 'same' ? 'short' : standing);
      return {};
    }
    // What a distributor does not tell stops only a payment that is hard to return.
    const isHardToReturn = choices.financing || choices.method;
    return stock === 'unknown' && isHardToReturn
      ? { toast: textOf('messages.productsNotAvailable') }
      : undefined;
  }

  /**
   * Asks the shop whether the order is still as the customer has read it. If the shop cannot tell, this resolves to
   * undefined or rejects.
   */
  private async standingOf(order: PurchaseOrder): Promise<Standing | undefined> {
    const standing = await this.standing.of(order);
    if (standing !== 'gone') return standing;
    // The list of open orders may leave out an order that is still open.
    return (await this.placement.stateOf(order)) === 'open' ? 'same' : 'gone';
  }

  /**
   * On the phone, marks the order as placed and drops its backup. Leaving the checkout then releases and restores
   * nothing.
   */
  private leaveAsPlaced({ orderId }: PurchaseOrder): void {
    // The cart may already hold a later order.
    if (orderId !== this.cart.order().orderId) return;
    this.reservation.markPlaced();
    this.codes.clearBackup();
  }

  /** Null for an unknown lender, and for SINPE Móvil, which brings its own method. */
  private methodFor(attempt: Attempt): Returnable | typeof cash | null {
    const { card, financing } = attempt;
    switch (wayToPay(card)) {
      case 'card':
        return this.method(card.cardToken ? 'saved-card' : 'new-card', attempt);
      case 'cash':
        return cash;
      case 'sinpe':
        return null;
      case 'installment':
        return this.method(financing?.lender.descripcion?.trim().toLowerCase(), attempt);
    }
  }

  private method(name: string | undefined, attempt: Attempt): Returnable | null {
    return isReturnable(name) ? this.create(() => new methods[name](attempt)) : null;
  }

  private earlierPurchase(order: PurchaseOrder): Purchase<PaidOrder> {
    return this.purchase(this.create(() => new Attempt(order, {}, STEPS_CHECKOUT)));
  }

  private purchase(attempt: Attempt, choices?: CheckoutChoices<Notice>): Purchase<PaidOrder> {
    const remembers = !!choices && !choices.method;
    const isFast = attempt.variant.name === 'fast';
    return {
      id: String(attempt.order.orderId),
      place: async ({ order }, placing) => {
        // Nothing that is only remembered may hold up an order that is paid.
        if (remembers && !placing.repeated) {
          if (isFast) void this.remembered.performCardLocalSave2(attempt, choices.delivery);
          else void this.remembered.performCardLocalSave(attempt);
        }
        // The lines are not stored with the charges, but the shop's log shows them.
        await this.placement.checkoutOrder({ ...order, details: attempt.order.details }, placing);
      },
      state: ({ order }, authorization) => this.placement.stateOf(order, authorization),
      givenUp: ({ order }) => this.leaveAsPlaced(order),
      placed: (paid) => {
        this.leaveAsPlaced(paid.order);
        this.reportPurchase(paid.order);
        if (remembers && !isFast) this.searchEvents.reportPurchase(paid.productCodes);
      },
      followUp: (paid, close) => this.distributors.checkoutExternalOrder(paid, close),
      refund: async (charge) => {
        const method = this.method(charge.method, attempt);
        if (!method) throw new Error('The charge cannot be returned');
        await method.refund(charge);
      },
    };
  }

  /** Once the shop has been asked to place the order, or the bank has declined it, its countdown is over. */
  private async conclude(attempt: Attempt, { order }: PaidOrder, result: OrderResult): Promise<void> {
    const placed = result.kind === 'placed';
    const declined = result.kind === 'refused' && result.reason.declined;
    if (result.kind === 'failed') attempt.log('failed', String(result.failure));
    if (order.paymentMethod === 'tarjeta' && result.kind !== 'cancelled' && result.kind !== 'failed') {
      attempt.log(result.kind === 'unknown' ? 'noOutcome' : 'outcome', { ...result, record: undefined });
    }
    if (!placed && !declined && result.kind !== 'unplaced') return;

    // While the bank was asked, another device may have bought the order, which this save would open again.
    const standing = declined && (await this.standingOf(attempt.order).catch(() => undefined));
    if (declined && standing === 'same') {
      const saved = this.placement.saveDeclined(
        { ...order, details: attempt.order.details, confirmationDate: Date.now() },
        declined,
      );
      await saved.catch(() => undefined);
    }
    this.countdown.clearTimer();
    if (!attempt.financing) return attempt.log('result', placed);
    const answer = { result: placed, message: noticeOf(result)?.errorScreen };
    attempt.log('installmentsSaved', answer);
    if (!placed) return attempt.log('installmentsUnplaced', answer);
    attempt.log('installmentsPlaced');
    attempt.log('result', placed);
  }

  private reportPurchase({ orderId, productQuantity, total }: PurchaseOrder): void {
    const currency = AppConfig.app.currencyCRC;
    this.facebook.log('fb_mobile_purchase', {
      fb_content_id: `Orden de Campra ${orderId}`,
      fb_content_type: 'Carrito',
      fb_num_items: productQuantity ?? 0,
      fb_value: total ?? 0,
      fb_currency: currency,
      value: total ?? 0,
      currency,
    });
  }

  private create<T>(make: () => T): T {
    return runInInjectionContext(this.injector, make);
  }
}
