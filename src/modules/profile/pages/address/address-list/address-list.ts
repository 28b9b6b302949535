import { computed, inject, linkedSignal } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { ShippingAddress } from '@/modules/profile/model/shipping-address';
import { AddressBook } from '@/modules/profile/providers/address-book';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';

/** The customer's addresses on a screen. */
export class AddressList {
  private readonly book = inject(AddressBook);
  private readonly sessionManager = inject(SessionManagerService);
  private readonly customer = computed(() => this.sessionManager.getPrincipal()?.userId);

  readonly resource = rxResource({
    params: () => (this.visits() && this.customer() ? { visit: this.visits() } : undefined),
    stream: () => this.book.list(),
  });

  /**
   * Undefined until a read has answered, and once one has failed: what was just added would be missing. Meanwhile
   * those of the read before stay, unless there were none: there may be addresses by now.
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
      const stays = isLoading && previous?.value?.length && previous.source.customer === customer;
      return read ?? (stays ? previous.value : undefined);
    },
  });

  constructor(private readonly visits: () => number) {}
}
