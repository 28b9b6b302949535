import { computed, DestroyRef, effect, inject, Injectable, Injector, signal, untracked } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { catchError, EMPTY, firstValueFrom, Subscription, switchMap } from 'rxjs';
import { AppConfig } from '@/config/config';
import { DefaultPaymentOptions } from '@/modules/cart/providers/default-payment-options';
import { isSameOption, ListedWays } from '@/modules/checkout/components/held-place/listed-ways';
import { CheckoutState } from '@/modules/checkout/providers/checkout-state';
import { InstallmentPlans } from '@/modules/checkout/providers/installment-plans';
import { hasRealBankCards, kindsToEnter, lenderOf } from '@/modules/payments/model/payment-options';
import { PaymentOptions } from '@/modules/payments/providers/payment-options';
import { Card, TYPED_CARD } from '@/modules/profile/model/card';
import { isDefault } from '@/modules/profile/model/is-default';
import { Navigation } from '@/platform/navigation/navigation';
import { clean } from '@/util/clean';
import { Events } from '@/util/events';
import { until } from '@/util/until';

/** The ways to pay that the one-screen checkout lists, and the choice among them. */
@Injectable()
export class FastPayment {
  private readonly defaults = inject(DefaultPaymentOptions);
  private readonly injector = inject(Injector);
  private readonly navigation = inject(Navigation);
  private readonly options = inject(PaymentOptions);
  private readonly plans = inject(InstallmentPlans);
  private readonly screen = inject(DestroyRef);
  private readonly state = inject(CheckoutState);

  /** Resolves once the default way to pay is chosen, or known not to pay this order. */
  preselected = Promise.resolve();
  private isFirstBuild = true;
  private lookUp?: Subscription;

  private readonly saved = signal<readonly Card[]>([]);
  private readonly typed = signal<readonly Card[]>([]);
  private readonly listed = new ListedWays('fast', this.saved, this.state.freight);
  readonly cards = computed(() => [...this.listed.cards(), ...this.typed()]);
  readonly places = computed(() => [...this.listed.places(), ...this.typed()]);
  readonly status = signal<'loading' | 'loaded' | 'failed'>('loading');
  readonly hasRealBankCards = signal(false);
  /** Nothing is chosen yet, because the default is a lender that may not finance the order. */
  readonly isUndecided = computed(() => {
    const usual = this.cards().find(isDefault);
    return (
      !this.state.card() &&
      usual?.issuer === 'installment' &&
      !lenderOf(usual, this.plans.lenders()) &&
      this.plans.awaitsLenders()
    );
  });

  /** A lender pays, or may do so once its plans are known. */
  readonly isFinanced = computed(
    () =>
      this.isUndecided() ||
      (this.state.card()?.issuer === 'installment' && (!!this.state.lender() || this.plans.awaitsLenders())),
  );

  constructor() {
    this.screen.onDestroy(() => this.lookUp?.unsubscribe());
    // An installment option can be chosen before its lender is known.
    effect(() => {
      const card = this.state.card();
      if (card && !this.state.lender() && lenderOf(card, this.plans.lenders()))
        untracked(() => this.changeCard(card));
    });
    // The cart may still be adding a lender to the customer's options.
    inject(Events)
      .on(AppConfig.event.SHOPPING_CART_SINPE_ADDED)
      .pipe(
        switchMap(() => this.options.list().pipe(catchError(() => EMPTY))),
        takeUntilDestroyed(),
      )
      .subscribe((saved) => this.saved.set(saved));
  }

  /** Once the delivery is chosen. A list that offers a choice stays as it is for another address. */
  async load(): Promise<void> {
    if (this.cards().length > 1) return;
    this.lookUp?.unsubscribe();
    this.lookUp = this.plans.findLenders();
    await this.fetchCards();
  }

  /** The choice stays while it is listed; otherwise the default is chosen, or cash. */
  async fetchCards(preferred?: Card['issuer']): Promise<void> {
    this.status.set('loading');
    // The cart may still be adding cash or SINPE Móvil.
    await this.defaults.idle();
    if (this.screen.destroyed) return;
    const saved = await firstValueFrom(this.options.list({ reload: this.isFirstBuild })).catch(
      (error: unknown) => console.error('Error al obtener métodos de pago:', clean(error)),
    );
    if (this.screen.destroyed) return;
    this.status.set(saved ? 'loaded' : 'failed');
    if (!saved) return;

    this.isFirstBuild = false;
    if (hasRealBankCards(saved)) this.hasRealBankCards.set(true);
    this.saved.set(saved);
    const cards = this.cards();
    this.changeCard(
      cards.find(({ issuer }) => preferred && issuer === preferred) ??
        cards.find((card) => this.isChosen(card)) ??
        null,
    );
    if (!this.state.card()) this.preselected = this.preselect();
  }

  /** The default, unless it is a lender that finances nothing in the cart; otherwise cash. */
  private async preselect(): Promise<void> {
    if (this.isUndecided()) await until(() => !this.isUndecided(), this.injector);
    if (this.screen.destroyed || this.state.card()) return;
    const cards = this.cards();
    const canPay = (card: Card) => card.issuer !== 'installment' || !!lenderOf(card, this.plans.lenders());
    this.changeCard(
      cards.find((card) => isDefault(card) && canPay(card)) ??
        cards.find(({ issuer }) => issuer === 'cash') ??
        null,
    );
  }

  /** A list that has been read again holds new records of the same options. */
  isChosen(card: Card): boolean {
    return isSameOption(card, this.state.card());
  }

  changeCard(card: Card | null): void {
    this.state.chooseCard(card, card && lenderOf(card, this.plans.lenders()));
    void this.plans.load();
  }

  async addNewPaymentMethod(): Promise<void> {
    let added: Card | undefined;
    await this.navigation.openModal('EditPaymentOptionPage', {
      methods: kindsToEnter(this.cards(), this.state.freight()),
      accept: async (option) => {
        const problem = await this.options.enter(option, this.cards());
        // A typed card, which has no issuer yet, pays this order also when the shop could not store it.
        if (problem && option.issuer) return problem;
        added = option;
        return undefined;
      },
    });
    if (!added || this.screen.destroyed) return;
    if (added.issuer) return this.fetchCards(added.issuer);

    const card: Card = { ...added, description: null, default: AppConfig.app.defaultYES, issuer: TYPED_CARD };
    // Typed again, a card replaces its earlier attempt.
    const isEarlier = ({ ccvCode, expirationDate }: Card) =>
      ccvCode === card.ccvCode && expirationDate === card.expirationDate;
    this.typed.update((cards) =>
      cards.some(isEarlier) ? cards.map((one) => (isEarlier(one) ? card : one)) : [...cards, card],
    );
    this.changeCard(card);
  }
}
