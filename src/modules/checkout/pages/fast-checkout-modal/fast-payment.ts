import { computed, DestroyRef, effect, inject, Injectable, Injector, untracked } from '@angular/core';
import { AppConfig } from '@/config/config';
import { DefaultPaymentOptions } from '@/modules/cart/providers/default-payment-options';
import { CheckoutState } from '@/modules/checkout/providers/checkout-state';
import { InstallmentPlans } from '@/modules/checkout/providers/installment-plans';
import { isSameOption, ListedWays } from '@/modules/checkout/providers/listed-ways';
import { kindsToEnter, lenderOf } from '@/modules/payments/model/payment-options';
import { PaymentOptions } from '@/modules/payments/providers/payment-options';
import { Card, TYPED_CARD } from '@/modules/profile/model/card';
import { isDefault } from '@/modules/profile/model/is-default';
import { WayToPay, wayToPay } from '@/modules/profile/model/way-to-pay';
import { Navigation } from '@/platform/navigation/navigation';
import { until } from '@/util/until';
import { PATIENCE_MS, waitAtMost } from '@/util/wait';
import { Accordion } from './accordion';

/** The choice among the ways to pay of the one-screen checkout. */
@Injectable()
export class FastPayment {
  private readonly accordion = inject(Accordion);
  private readonly defaults = inject(DefaultPaymentOptions);
  private readonly injector = inject(Injector);
  private readonly navigation = inject(Navigation);
  private readonly options = inject(PaymentOptions);
  private readonly plans = inject(InstallmentPlans);
  private readonly screen = inject(DestroyRef);
  private readonly state = inject(CheckoutState);

  readonly listed = new ListedWays({
    checkout: 'fast',
    visit: () => true,
    isOpen: () => this.accordion.open() === 'pago',
  });

  /**
   * The option that is selected for the customer. Null if they have to choose; undefined while options or lenders are
   * still loading.
   */
  private readonly usual = computed<Card | null | undefined>(() => {
    if (!this.listed.isRead()) return undefined;
    const cards = this.listed.cards();
    const usual = cards.find(isDefault);
    // The default option comes first, but a lender only if it finances a product in the cart.
    if (usual && (wayToPay(usual) !== 'installment' || lenderOf(usual, this.plans.lenders()))) return usual;
    if (usual && this.plans.awaitsLenders()) return undefined;
    // Without such a default, cash is selected. Customers with a saved bank card have to choose instead.
    if (this.listed.hasCard()) return null;
    return cards.find((one) => wayToPay(one) === 'cash') ?? (this.defaults.isAdding() ? undefined : null);
  });
  readonly isUndecided = computed(() => !this.state.card() && this.usual() === undefined);

  /** A lender pays, or may do so once its plans are known. */
  readonly isFinanced = computed(() => {
    const card = this.state.card() ?? (this.isUndecided() ? this.listed.cards().find(isDefault) : null);
    return wayToPay(card) === 'installment' && (!!this.state.lender() || this.plans.awaitsLenders());
  });

  constructor() {
    // Selects the usual option once, in the same way as if the customer had tapped it.
    const preselection = effect(() => {
      const card = this.state.card() ?? this.usual();
      if (!card) return;
      preselection.destroy();
      untracked(() => this.changeCard(card));
    });
    // If the search for lenders has failed, it is repeated when the customer opens the payment section.
    effect(() => {
      if (this.accordion.open() === 'pago') untracked(() => this.plans.findLenders());
    });
    // An installment option can be chosen before its lender is known.
    effect(() => {
      const card = this.state.card();
      if (card && !this.state.lender() && lenderOf(card, this.plans.lenders()))
        untracked(() => this.changeCard(card));
    });
  }

  /** Starts the search for lenders, but does not wait for it. Resolves once the saved options have been read. */
  async load(): Promise<void> {
    this.plans.findLenders();
    await until(this.listed.isRead, this.injector);
  }

  /** Waits for the usual way to pay, but not for long: the customer can choose another. */
  async decide(): Promise<void> {
    await waitAtMost(
      PATIENCE_MS,
      until(() => !this.isUndecided(), this.injector),
    );
  }

  isChosen(card: Card): boolean {
    return isSameOption(card, this.state.card());
  }

  changeCard(card: Card): void {
    this.state.chooseCard(card, lenderOf(card, this.plans.lenders()));
    void this.plans.load();
  }

  async addNewPaymentMethod(): Promise<void> {
    const { cards, typed } = this.listed;
    let added: Card | undefined;
    await this.navigation.openModal('EditPaymentOptionPage', {
      methods: kindsToEnter(cards(), this.state.freight()),
      accept: async (option) => {
        const problem = await this.options.enter(option);
        // A typed card, which has no issuer yet, pays this order also when the shop could not store it.
        if (problem && option.issuer) return problem;
        added = option;
        return undefined;
      },
    });
    if (!added || this.screen.destroyed) return;
    if (added.issuer) return this.chooseSaved(wayToPay(added));

    const card: Card = { ...added, description: null, default: AppConfig.app.defaultYES, issuer: TYPED_CARD };
    // Typed again, a card replaces its earlier attempt.
    const isEarlier = ({ ccvCode, expirationDate }: Card) =>
      ccvCode === card.ccvCode && expirationDate === card.expirationDate;
    typed.update((cards) =>
      cards.some(isEarlier) ? cards.map((one) => (isEarlier(one) ? card : one)) : [...cards, card],
    );
    this.changeCard(card);
  }

  private async chooseSaved(way: WayToPay): Promise<void> {
    const { saved, cards } = this.listed;
    saved.reload();
    await until(() => !saved.isLoading(), this.injector);
    const card = cards().find((one) => wayToPay(one) === way);
    if (card && !this.screen.destroyed) this.changeCard(card);
  }
}
