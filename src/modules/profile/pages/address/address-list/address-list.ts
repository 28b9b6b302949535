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
    // Emits undefined first, so that the old list disappears while the shop is asked. A list in memory follows at once,
    // without a gap on the screen.
    stream: () => this.book.list().pipe(startWith(undefined)),
  });

  /** Undefined while the shop is asked and after a failure, as the old list would lack the latest change. */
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
      // Until the resource emits, the same customer's old list stays, so that the screen does not flicker.
      const stays = isLoading && previous && previous.source.customer === customer;
      return read ?? (stays ? previous.value : undefined);
    },
  });

  constructor(private readonly visits: () => number) {
    // An address may have been changed or deleted on the web site while the app was in the background.
    refreshWhenBack(
      () => true,
      () => this.resource.reload(),
    );
  }
}
