import { computed, inject, linkedSignal } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { startWith } from 'rxjs';
import { ShippingAddress } from '@/modules/profile/model/shipping-address';
import { AddressBook } from '@/modules/profile/providers/address-book';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { refreshWhenBack } from '@/platform/outdated';

/** The customer's addresses on a screen. */
export class AddressList {
  private readonly book = inject(AddressBook);
  private readonly sessionManager = inject(SessionManagerService);
  private readonly customer = computed(() => this.sessionManager.getPrincipal()?.userId);

  readonly resource = rxResource({
    params: () => (this.visits() && this.customer() ? { visit: this.visits() } : undefined),
    // At once: a list that the phone has follows in the same moment, any other one only once the shop has answered.
    stream: () => this.book.list().pipe(startWith(undefined)),
  });

  /**
   * Undefined until the shop has answered, and once a read has failed: what was just changed would be missing. Those
   * of the read before stay for the moment that it takes to find the phone's own list.
   */
  readonly addresses = linkedSignal<
    { customer: unknown; isLoading: boolean; read?: ShippingAddress[] },
    ShippingAddress[] | undefined
  >({
    source: () => ({
      customer: this.customer(),
      isLoading: this.resource.isLoading(),
      read: this.resource.hasValue() ? this.resource.value() : undefined,
    }),
    computation: ({ customer, isLoading, read }, previous) => {
      const stays = isLoading && previous && previous.source.customer === customer;
      return read ?? (stays ? previous.value : undefined);
    },
  });

  constructor(private readonly visits: () => number) {
    // An old text would be edited, or an order go to an address that is gone.
    refreshWhenBack(
      () => true,
      () => this.resource.reload(),
    );
  }
}
