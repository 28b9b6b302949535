import { computed, inject, linkedSignal, Signal, signal } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { catchError, EMPTY, merge, startWith, switchMap, tap, throwError } from 'rxjs';
import { AppConfig } from '@/config/config';
import { CheckoutVariant } from '@/modules/payments/model/checkout-variant';
import { hasMoreThanCash, listedOptions } from '@/modules/payments/model/payment-options';
import { PaymentOptions } from '@/modules/payments/providers/payment-options';
import { Card, isBankCard } from '@/modules/profile/model/card';
import { clean } from '@/util/clean';
import { Events } from '@/util/events';
import { CheckoutState } from './checkout-state';
import { InstallmentPlans } from './installment-plans';

const { SHOPPING_CART_CASH_ADDED, SHOPPING_CART_SINPE_ADDED } = AppConfig.event;

/** A list that has been read again holds new records of the same options. */
export const isSameOption = (one: Card, other?: Card | null): boolean =>
  one === other || (!!one.cardId && one.cardId === other?.cardId);

interface Listing {
  checkout: CheckoutVariant['name'];
  /** The saved options are read whenever this changes. */
  visit: () => unknown;
  /** Whether the customer has the list before them. */
  isOpen: () => boolean;
}

/** The ways to pay, as a checkout lists them. Create it where the screen is constructed. */
export class ListedWays {
  private readonly events = inject(Events);
  private readonly options = inject(PaymentOptions);
  private readonly plans = inject(InstallmentPlans);
  private readonly state = inject(CheckoutState);

  /** The cart may still be adding cash, SINPE Móvil or a lender to them. */
  readonly saved = rxResource({
    params: () => this.listing.visit() || undefined,
    stream: () => {
      let isRead = false;
      return merge(this.events.on(SHOPPING_CART_CASH_ADDED), this.events.on(SHOPPING_CART_SINPE_ADDED)).pipe(
        startWith(undefined),
        // The one-screen checkout selects an option at once, so its first list must not come from memory.
        switchMap((_, turn) =>
          this.options.list({ reload: this.listing.checkout === 'fast' && turn === 0 }).pipe(
            tap(() => (isRead = true)),
            catchError((error: unknown) => {
              console.error('Error al obtener métodos de pago:', clean(error));
              return isRead ? EMPTY : throwError(() => error);
            }),
          ),
        ),
      );
    },
  });
  private readonly savedCards = computed(() => (this.saved.hasValue() ? this.saved.value() : []));
  /** Cards that were typed at this checkout. */
  readonly typed = signal<readonly Card[]>([]);

  /** Those that can pay the order, as far as the lenders are known. */
  readonly cards = computed(() => {
    const allowances = { freight: this.state.freight(), lenders: this.plans.lenders() };
    return [...listedOptions(this.savedCards(), allowances, this.listing.checkout), ...this.typed()];
  });

  readonly hasCard = computed(() => this.savedCards().some(isBankCard));

  /** False only while they are read for the first time: later readings leave the list as it is. */
  readonly isRead = computed(() => this.saved.hasValue() || !!this.saved.error());
  /** Until then the list is not to be pressed: its rows still find their places. */
  readonly isComplete = computed(() => this.isRead() && !this.plans.isSettling());

  /** A way to pay that joins while the list is open comes last: no row moves under a finger. */
  readonly rows = this.steady(
    () => this.cards(),
    (cards, shown) => {
      const placeOf = (card: Card) => {
        const place = shown.findIndex((one) => isSameOption(one, card));
        return place < 0 ? shown.length : place;
      };
      return [...cards].sort((one, other) => placeOf(one) - placeOf(other));
    },
  );
  /** Decides where a new card is offered. */
  readonly hasMoreThanCash = this.steady(
    () => hasMoreThanCash(this.savedCards()),
    (_, shown) => shown,
  );

  constructor(private readonly listing: Listing) {}

  /**
   * Returns the value of `current`. While the customer has the list open, `next` combines each new value with the one
   * that is shown, so that the rows stay in their places.
   */
  private steady<T>(current: () => T, next: (now: T, shown: T) => T): Signal<T> {
    return linkedSignal<{ now: T; isOpen: boolean }, T>({
      source: () => ({ now: current(), isOpen: this.listing.isOpen() && this.isComplete() }),
      computation: ({ now, isOpen }, previous) =>
        isOpen && previous?.source.isOpen ? next(now, previous.value) : now,
    }).asReadonly();
  }
}
