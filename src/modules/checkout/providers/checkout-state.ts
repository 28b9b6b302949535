import { computed, effect, inject, Injectable, signal } from '@angular/core';
import { AppConfig } from '@/config/config';
import { CartLines } from '@/modules/cart/providers/cart-lines';
import { OpenOrder } from '@/modules/cart/providers/open-order';
import { OrderDraft } from '@/modules/cart/providers/order-draft';
import { arrived, isSettled, LedgerEntry, restOf } from '@/modules/ledger/model/charge';
import { Ledger } from '@/modules/ledger/providers/ledger';
import { isBranchPickup } from '@/modules/orders/model/delivery';
import { Freight } from '@/modules/orders/model/freight';
import { InstallmentMethod, InstallmentQuotaOption } from '@/modules/orders/model/installments';
import { linesOf, OrderChoices, totalsOf, withAmounts } from '@/modules/orders/model/order-choices';
import { withoutCode } from '@/modules/orders/model/purchase-order';
import { Subsidiary } from '@/modules/orders/model/subsidiary';
import { groupsOf, Months, paymentQuestion } from '@/modules/payments/model/amounts';
import { CheckoutVariant, STEPS_CHECKOUT } from '@/modules/payments/model/checkout-variant';
import { CheckoutChoices } from '@/modules/payments/providers/order-payment';
import { Card } from '@/modules/profile/model/card';
import { ShippingAddress } from '@/modules/profile/model/shipping-address';
import { wayToPay } from '@/modules/profile/model/way-to-pay';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { Events } from '@/util/events';

/** The lender's plans by the lines' keys; a product is missing while its plans have not been read. */
export type Plans = Readonly<Record<string, readonly InstallmentQuotaOption[] | undefined>>;

/** What the customer has chosen for the running purchase. It ends with the purchase, a typed card included. */
@Injectable({ providedIn: 'root' })
export class CheckoutState {
  private readonly cartLines = inject(CartLines);
  private readonly cart = inject(OpenOrder);
  private readonly draft = inject(OrderDraft);
  private readonly ledger = inject(Ledger);

  private readonly entry = signal<LedgerEntry | null>(null);
  private readonly chosen = {
    freight: signal<Freight | null>(null),
    card: signal<Card | null>(null),
    lender: signal<InstallmentMethod | null>(null),
  };

  /** The checkout that runs, for the screens that both of them open. */
  readonly variant = signal<CheckoutVariant>(STEPS_CHECKOUT);
  readonly address = signal<ShippingAddress | null>(null);
  readonly freight = this.chosen.freight.asReadonly();
  /** Names the chosen address and option. */
  private readonly delivery = computed(() => [this.address()?.directionId, this.freight()?.freightId].join());
  private readonly freeDelivery = signal('');
  /** Whether a code has made the chosen delivery free. */
  readonly forceFreightAsFree = computed(() => this.freeDelivery() === this.delivery());
  /** With the names of its province and canton. */
  readonly branch = signal<Subsidiary | null>(null);
  /**
   * Where the customer fetches the parcel: the branch, or the shop's text for a pickup whose branch is still to be
   * chosen. Undefined if the parcel comes to the address.
   */
  readonly pickupPlace = computed(() => {
    const [branch, freight] = [this.branch(), this.freight()];
    if (branch)
      return `${branch.province}, ${branch.canton}, Correos de Costa Rica, Sucursal ${branch.subsidiary}.`;
    return isBranchPickup(freight) ? freight?.deliverySubsidiary?.toUpperCase() : undefined;
  });
  /** The way to pay: a saved option, or a typed card with its whole number and no token. */
  readonly card = this.chosen.card.asReadonly();
  readonly lender = this.chosen.lender.asReadonly();
  /** Those that are known to finance some line of the order. */
  readonly lenders = signal<readonly InstallmentMethod[]>([]);
  readonly plans = signal<Plans>({});
  readonly months = signal<Months>({});

  /** The order has been paid but not saved. "Procesar" only repeats the save. */
  readonly isPaid = computed(() => !!this.entry()?.authorization);
  /** Paid or in the shop's hands, the order is placed as it stands, so no choice may change. */
  readonly isSettled = computed(() => isSettled(this.entry()));

  /** Whether a customer who pays by SINPE Móvil still has to transfer anything. */
  readonly needsTransfer = computed(
    () => !this.isSettled() && restOf(this.totals().total, arrived(this.entry()?.charges ?? [], 'sinpe')) > 0,
  );

  /** The choices that the amounts depend on. */
  readonly orderChoices = computed<OrderChoices>(() => ({
    freight: this.forceFreightAsFree() ? null : this.freight(),
    card: this.card(),
  }));
  readonly totals = computed(() => totalsOf(this.cart.order(), this.orderChoices()));
  readonly deliveryCost = computed(() => this.orderChoices().freight?.amount ?? 0);
  /** With installments, each carries its share of a code's discount. */
  readonly lines = computed(() => linesOf(this.cart.order(), this.orderChoices()));
  /** The open order with these choices: what the customer is asked and charged, and what the logs tell. */
  readonly order = computed(() => {
    const order = withAmounts(this.cart.order(), this.orderChoices());
    return { ...order, addressId: this.address()?.directionId ?? order.addressId };
  });

  constructor() {
    const session = inject(SessionManagerService);
    effect((onCleanup) => {
      if (session.isCheckoutProcessStarted()) onCleanup(() => this.clear());
    });
    inject(Events)
      .on(AppConfig.event.SESSSION_RESET)
      .subscribe(() => this.clear());
  }

  /**
   * Looks up whether the order is paid already, and drops the lines without units. Call it whenever a screen of the
   * payment opens: the customer comes back to such a screen after the shop has failed to save a paid order.
   */
  async review(): Promise<void> {
    // The payment leaves out the lines without units, so the total that is shown must too.
    this.cartLines.validateConsistencyOfDetails();
    this.entry.set(await this.ledger.read(this.cart.order().orderId ?? 0).catch(() => null));
  }

  /** An earlier branch belongs to the earlier option. */
  chooseFreight(freight: Freight | null): void {
    this.chosen.freight.set(freight);
    this.branch.set(null);
  }

  /**
   * A code has made the chosen delivery free. The code cannot be applied again, so the delivery is still free when the
   * customer has looked at another option or address and comes back to it.
   */
  makeFreightFree(): void {
    this.freeDelivery.set(this.delivery());
  }

  /** A card with the issuer "installment" comes with its lender. Another lender has other plans. */
  chooseCard(card: Card | null, lender: InstallmentMethod | null = null): void {
    if (lender?.id_config !== this.lender()?.id_config) this.plans.set({});
    this.chosen.card.set(card);
    this.chosen.lender.set(lender);
  }

  /** What the customer is asked before the payment. A settled order is charged no more. */
  question(): string {
    const isFinanced = !this.isSettled() && wayToPay(this.card()) === 'installment';
    return paymentQuestion(
      groupsOf(this.order(), this.orderChoices(), isFinanced ? this.months() : undefined),
    );
  }

  /** For `OrderPayment.pay`; undefined while the address, the delivery option or the way to pay is missing. */
  choices(variant = this.variant()): CheckoutChoices | undefined {
    const [address, card, lender, delivery] = [this.address(), this.card(), this.lender(), this.freight()];
    if (!address || !card || !delivery) return undefined;
    return {
      ...this.orderChoices(),
      variant,
      address,
      delivery,
      card,
      branch: this.branch(),
      ...(lender &&
        wayToPay(card) === 'installment' && {
          financing: { lender, plans: this.offeredPlans(), months: this.months() },
        }),
    };
  }

  /** Saves the order with these choices, before any code is on it. */
  async saveDraft(): Promise<boolean> {
    // The order is saved without a promotion code. If another phone has put a code on the order, the code's discount
    // has to be removed here, too.
    this.cart.update(withoutCode);
    this.freeDelivery.set('');
    const addressId = this.address()?.directionId;
    if (addressId) this.cart.update((order) => ({ ...order, addressId }));
    return !!(await this.draft.saveDraft(this.orderChoices()));
  }

  /**
   * Returns the plans of all products, with the chosen plans first. Products may have different plans for the same
   * number of months, and the payment takes the first such plan in this list.
   */
  private offeredPlans(): InstallmentQuotaOption[] {
    const keys = this.cart.lines().map(({ key }) => key ?? '');
    const offers = keys.map((key) => ({ plans: this.plans()[key] ?? [], months: this.months()[key] }));
    const chosen = offers.flatMap(({ plans, months }) => plans.filter(({ cuota }) => cuota === months));
    return [...chosen, ...offers.flatMap(({ plans }) => plans)];
  }

  private clear(): void {
    this.entry.set(null);
    this.variant.set(STEPS_CHECKOUT);
    this.address.set(null);
    this.chooseFreight(null);
    this.freeDelivery.set('');
    this.chooseCard(null);
    this.lenders.set([]);
    this.plans.set({});
    this.months.set({});
  }
}
