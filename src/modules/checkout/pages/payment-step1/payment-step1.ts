/*
 * Lets the customer confirm the delivery address and hands it to the next step through the shared
 * CheckoutState. An address already in that state wins; otherwise the default one is looked up in
 * the address book and completed with its zone. Going on writes the address shown back to the
 * state, logs the step and opens PaymentStep2Page, which asks for freights with it.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { map, of, switchMap } from 'rxjs';
import { Icon } from '@/components/icon/icon';
import { ListState } from '@/components/list-state/list-state';
import { Step } from '@/modules/checkout/components/step/step';
import { StepFrame } from '@/modules/checkout/components/step/step-frame';
import { Cancellation } from '@/modules/checkout/providers/cancellation';
import { CheckoutState } from '@/modules/checkout/providers/checkout-state';
import { InstallmentPlans } from '@/modules/checkout/providers/installment-plans';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { Address } from '@/modules/profile/components/address/address';
import { isDefault } from '@/modules/profile/model/is-default';
import { AddressBook } from '@/modules/profile/providers/address-book';
import { GeoZoneService } from '@/modules/profile/providers/geo-zone-service';
import { Navigation } from '@/platform/navigation/navigation';
import { textOf } from '@/util/texts';

/** Where the order goes: the default address, until the customer chooses another. */
@Component({
  selector: 'page-payment-step1',
  imports: [Address, Icon, ListState, StepFrame],
  templateUrl: './payment-step1.html',
  styleUrl: './payment-step1.scss',
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PaymentStep1Page {
  private readonly addressBook = inject(AddressBook);
  private readonly cancellation = inject(Cancellation);
  private readonly navigation = inject(Navigation);
  private readonly plans = inject(InstallmentPlans);
  private readonly state = inject(CheckoutState);
  private readonly viewUtils = inject(ViewUtils);
  private readonly zones = inject(GeoZoneService);
  private readonly step = new Step({ back: () => this.cancellation.backToCart() });

  protected readonly isDefault = isDefault;
  /**
   * Idle while visits() is 0, because undefined params keep the stream from running. The state is
   * read in the stream, which is not tracked, so an address chosen later does not start a new
   * load.
   */
  protected readonly usual = rxResource({
    params: () => this.step.screen.visits() || undefined,
    stream: () => (this.state.address() ? of(this.state.address()) : this.fetchDefaultAddress()),
  });
  /**
   * The choice in the state replaces the default at once. hasValue() comes first because value()
   * throws after a failed load.
   */
  protected readonly address = computed(
    () => this.state.address() ?? (this.usual.hasValue() ? this.usual.value() : null),
  );

  constructor() {
    // Covers the screen only when there is nothing to show: a known address stays visible during a
    // reload.
    this.step.coverWhile(computed(() => this.usual.isLoading() && !this.address()));
  }

  ionViewWillEnter(): void {
    this.plans.findLenders();
  }

  ionViewDidEnter(): void {
    this.step.isOnline();
  }

  protected chooseCustomAddress(): void {
    void this.navigation.push('AddressBookSelectionPage', {
      chosen: (address) => this.state.address.set(address),
    });
  }

  protected saveCartAndGoNext(): Promise<void> {
    return this.step.presses.run(async () => {
      if (!this.step.isOnline()) return;
      const address = this.address();
      // Also stops an address without a directionId, since the next step needs that id for its
      // freights.
      if (!address?.directionId) return this.viewUtils.showAlert(textOf('messages.cartChooseAddress'));
      // Has to precede the log and the push, because both the log entry and the next step take the
      // address from the state.
      this.state.address.set(address);
      this.step.log('PASO1');
      await this.navigation.push('PaymentStep2Page');
    });
  }

  private fetchDefaultAddress() {
    // Without a default address this gives null and no error, and the zone is not asked for.
    return this.addressBook.list().pipe(
      map((addresses) => addresses.find(isDefault)),
      switchMap((address) =>
        address ? this.zones.loadZone(address).pipe(map((zone) => ({ ...address, zone }))) : of(null),
      ),
    );
  }
}
