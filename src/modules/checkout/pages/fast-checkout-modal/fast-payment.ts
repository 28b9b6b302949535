import { computed, DestroyRef, effect, inject, Injectable, signal, untracked } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { catchError, EMPTY, firstValueFrom, switchMap } from 'rxjs';
import { AppConfig } from '@/config/config';
import { DefaultPaymentOptions } from '@/modules/cart/providers/default-payment-options';
import { CheckoutState } from '@/modules/checkout/providers/checkout-state';
import { InstallmentPlans } from '@/modules/checkout/providers/installment-plans';
import { Freight } from '@/modules/orders/model/freight';
import {
  hasRealBankCards,
  kindsToEnter,
  lenderOf,
  listedOptions,
} from '@/modules/payments/model/payment-options';
import { PaymentOptions } from '@/modules/payments/providers/payment-options';
import { Card, TYPED_CARD } from '@/modules/profile/model/card';
import { isDefault } from '@/modules/profile/model/is-default';
import { Navigation } from '@/platform/navigation/navigation';
import { clean } from '@/util/clean';
import { Events } from '@/util/events';

/** The ways to pay that the one-screen checkout lists, and the choice among them. */
@Injectable()
export class FastPayment {
  private readonly defaults = inject(DefaultPaymentOptions);
  private readonly navigation = inject(Navigation);
  private readonly options = inject(PaymentOptions);
  private readonly plans = inject(InstallmentPlans);
  private readonly screen = inject(DestroyRef);
  private readonly state = inject(CheckoutState);

  private isFirstBuild = true;

  /** As it was built; lenders join it as they are found. */
  private readonly built = signal<{ saved: readonly Card[]; freight: Freight | null }>({
    saved: [],
    freight: null,
  });
  private readonly typed = signal<readonly Card[]>([]);
  readonly cards = computed(() => {
    const { saved, freight } = this.built();
    return [...listedOptions(saved, { freight, lenders: this.plans.lenders() }, 'fast'), ...this.typed()];
  });
  readonly status = signal<'loading' | 'loaded' | 'failed'>('loading');
  readonly hasRealBankCards = signal(false);

  constructor() {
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
      .subscribe((saved) => this.built.update((built) => ({ ...built, saved })));
  }

  /** Once the delivery is chosen. A list that offers a choice stays as it is for another address. */
  async load(): Promise<void> {
    if (this.cards().length > 1) return;
    const lookUp = this.plans.findLenders();
    this.screen.onDestroy(() => lookUp.unsubscribe());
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
    this.built.set({ saved, freight: this.state.freight() });
    const cards = this.cards();
    this.changeCard(
      cards.find(({ issuer }) => preferred && issuer === preferred) ??
        cards.find((card) => this.isChosen(card)) ??
        cards.find(isDefault) ??
        cards.find(({ issuer }) => issuer === 'cash') ??
        null,
    );
  }

  /** A list that has been read again holds new records of the same options. */
  isChosen(card: Card): boolean {
    const chosen = this.state.card();
    return card === chosen || (!!card.cardId && card.cardId === chosen?.cardId);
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
        if (!problem) added = option;
        return problem;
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
