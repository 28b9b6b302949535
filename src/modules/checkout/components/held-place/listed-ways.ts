import { computed, inject, linkedSignal } from '@angular/core';
import { CheckoutState } from '@/modules/checkout/providers/checkout-state';
import { InstallmentPlans } from '@/modules/checkout/providers/installment-plans';
import { CheckoutVariant } from '@/modules/payments/model/checkout-variant';
import { listedOptions } from '@/modules/payments/model/payment-options';
import { Card } from '@/modules/profile/model/card';

export const isSameOption = (one: Card, other?: Card | null): boolean =>
  one === other || (!!one.cardId && one.cardId === other?.cardId);

/** The saved ways to pay, as a checkout lists them. */
export class ListedWays {
  private readonly plans = inject(InstallmentPlans);
  private readonly state = inject(CheckoutState);

  /** Those that can pay the order, as far as the lenders are known. */
  readonly cards = computed(() => this.list(false));

  /**
   * The options in the places where they first showed, since no row may move under a finger: one that is gone leaves
   * its place empty, and one that joins comes last. Another `occasion` starts anew.
   */
  readonly places = linkedSignal<{ options: readonly Card[]; occasion: unknown }, readonly Card[]>({
    source: () => ({ options: this.list(this.plans.awaitsLenders()), occasion: this.occasion() }),
    computation: (now, previous) => {
      const before = previous && previous.source.occasion === now.occasion ? previous.value : [];
      return [
        ...before.map((place) => now.options.find((option) => isSameOption(option, place)) ?? place),
        ...now.options.filter((option) => !before.some((place) => isSameOption(option, place))),
      ];
    },
  }).asReadonly();

  constructor(
    private readonly checkout: CheckoutVariant['name'],
    private readonly saved: () => readonly Card[],
    private readonly occasion: () => unknown,
  ) {}

  private list(awaitsLenders: boolean): Card[] {
    const allowances = { freight: this.state.freight(), lenders: this.plans.lenders(), awaitsLenders };
    return listedOptions(this.saved(), allowances, this.checkout);
  }
}
