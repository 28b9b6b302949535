import { computed, DestroyRef, inject, Injectable, linkedSignal, signal } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { OpenOrder } from '@/modules/cart/providers/open-order';
import { CheckoutState } from '@/modules/checkout/providers/checkout-state';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { isBranchPickup } from '@/modules/orders/model/delivery';
import { Freight } from '@/modules/orders/model/freight';
import { FreightService } from '@/modules/orders/providers/freight-service';
import { PaymentFeedback } from '@/modules/payments/providers/payment-feedback';
import { isDefault } from '@/modules/profile/model/is-default';
import { AddressBook } from '@/modules/profile/providers/address-book';
import { textOf } from '@/util/texts';

/** Where the order goes and how, as the one-screen checkout chooses it. */
@Injectable()
export class FastDelivery {
  private readonly addresses = inject(AddressBook);
  private readonly cart = inject(OpenOrder);
  private readonly feedback = inject(PaymentFeedback);
  private readonly freights = inject(FreightService);
  private readonly screen = inject(DestroyRef);
  private readonly state = inject(CheckoutState);
  private readonly viewUtils = inject(ViewUtils);

  readonly list = signal<readonly Freight[]>([]);
  /** Nobody delivers to the address: the purchase goes on with another one. */
  readonly isNowhere = signal(false);
  readonly regular = computed(() => this.list().filter(({ deliveryOption }) => deliveryOption === 'O'));
  readonly otherDates = computed(() => this.list().filter(({ deliveryOption }) => deliveryOption !== 'O'));
  /** Whether a pickup was confirmed without its branch. */
  readonly isBranchMissed = linkedSignal({ source: this.state.freight, computation: () => false });

  /** Chooses the option of an earlier load, else the customer's usual one, else the first. */
  async fetchFreights(): Promise<void> {
    const { orderId, freightId, coupon, deliveryCost } = this.cart.order();
    const chosen = this.state.freight();
    // The order may come with the code of another phone, which has made its delivery free.
    const isFreeByCode = !chosen && !!coupon && deliveryCost === 0;
    const earlier = isFreeByCode ? { freightId } : chosen;
    this.isNowhere.set(false);
    this.state.chooseFreight(null);
    const preference = firstValueFrom(this.freights.consultDefaultFreight()).catch(() => []);
    const address = this.state.address() ?? (await this.fetchDefaultAddress());
    const list = await firstValueFrom(
      this.freights.consultFreight({ orderId, addressId: address.directionId }),
    );
    const usual = await preference;
    if (this.screen.destroyed) return;

    const offered = (wanted?: { freightId?: number | null } | null) =>
      list.find(({ freightId }) => freightId === wanted?.freightId);
    this.list.set(list);
    this.state.address.set(address);
    const [first] = list;
    if (!first) {
      // Nobody delivers to this address. The former option is kept, in case the customer goes back to the former
      // address.
      this.state.chooseFreight(chosen);
      return this.isNowhere.set(true);
    }
    this.cart.update((order) => ({ ...order, addressId: address.directionId }));
    const kept = offered(earlier);
    this.state.chooseFreight(kept ?? offered(usual.at(0)) ?? first);
    // The cart has overwritten the order's address when the checkout opened. So nobody knows for which address the code
    // has made the delivery free, and the present one counts as that address.
    if (isFreeByCode && kept) this.state.makeFreightFree();
  }

  async refresh(freight: Freight): Promise<void> {
    if (freight === this.state.freight()) return;
    this.state.chooseFreight(freight);
    if (isBranchPickup(freight))
      await this.feedback.showModal(textOf('messages.pickupWeightLimit'), textOf('messages.warning'));
  }

  /** Whether a pickup has its branch; the customer is told when not. */
  requireBranch(): boolean {
    const isMissing = isBranchPickup(this.state.freight()) && !this.state.branch();
    this.isBranchMissed.set(isMissing);
    if (isMissing) this.viewUtils.tell('messages.chooseBranch');
    return !isMissing;
  }

  /** Without a default, the order goes to the first address. */
  private async fetchDefaultAddress() {
    const list = await firstValueFrom(this.addresses.list());
    const address = list.find(isDefault) ?? list.at(0);
    if (!address) throw new Error('The customer has no address');
    return address;
  }
}
