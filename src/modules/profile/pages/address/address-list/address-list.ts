import { computed, inject, linkedSignal } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { ShippingAddress } from '@/modules/profile/model/shipping-address';
import { AddressBook } from '@/modules/profile/providers/address-book';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';

/** The customer's addresses on a screen. When a later read fails, those of the read before stay. */
export class AddressList {
  private readonly book = inject(AddressBook);
  private readonly sessionManager = inject(SessionManagerService);
  private readonly customer = computed(() => this.sessionManager.getPrincipal()?.userId);

  readonly resource = rxResource({
    params: () => (this.visits() && this.customer() ? { visit: this.visits() } : undefined),
    stream: () => this.book.list(),
  });

  /** Undefined until a read has answered. An earlier empty list does not stay: there may be addresses by now. */
  readonly addresses = linkedSignal<
    { customer: unknown; read?: ShippingAddress[] },
    ShippingAddress[] | undefined
  >({
    source: () => ({
      customer: this.customer(),
      read: this.resource.hasValue() ? this.resource.value() : undefined,
    }),
    computation: ({ customer, read }, previous) =>
      read ?? (previous?.value?.length && previous.source.customer === customer ? previous.value : undefined),
  });

  constructor(private readonly visits: () => number) {}
}
