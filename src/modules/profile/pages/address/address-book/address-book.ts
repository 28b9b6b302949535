/*
 * Shows the stored addresses and starts their editing and removal. The list is read for each visit
 * that the editor's screen counts, so a return from the editing screen shows the change. A removal
 * does not wait for such a reading and puts its result into the list directly.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { Editor } from '@/components/form/editor';
import { ListState } from '@/components/list-state/list-state';
import { NoneYet } from '@/components/list-state/none-yet';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { Address } from '@/modules/profile/components/address/address';
import { ProfileHeader } from '@/modules/profile/components/profile-header/profile-header';
import { SavedEntry } from '@/modules/profile/components/saved-entry/saved-entry';
import { ShippingAddress } from '@/modules/profile/model/shipping-address';
import { AddressBook } from '@/modules/profile/providers/address-book';
import { Navigation } from '@/platform/navigation/navigation';
import { AddressList } from '../address-list/address-list';

/** The customer's delivery addresses, to add, change and remove. */
@Component({
  selector: 'page-address-book',
  imports: [Address, IonContent, ListState, NoneYet, ProfileHeader, SavedEntry],
  templateUrl: './address-book.html',
  styleUrl: '../../../components/saved-entry/entries.scss',
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AddressBookPage {
  private readonly book = inject(AddressBook);
  private readonly navigation = inject(Navigation);
  private readonly viewUtils = inject(ViewUtils);
  private readonly editor = new Editor();

  /**
   * Needs `editor` above it, as fields are set in order, and must be made in an injection context
   * such as this one, as it calls `inject` itself.
   */
  protected readonly list = new AddressList(this.editor.screen.visits);

  protected async edit(selectedAddress?: ShippingAddress): Promise<void> {
    // The list lets the editing screen recognise an address that was added although its response
    // was lost.
    await this.navigation.push('EditAddressPage', { addressList: this.list.addresses(), selectedAddress });
  }

  protected remove(address: ShippingAddress, shown: ShippingAddress[]): Promise<void> {
    return this.editor.presses.run(async () => {
      if (!(await this.viewUtils.showConfirm())) return;
      // Setting the list, instead of reading it again, takes the address away even if the shop can
      // no longer be read.
      await this.editor.send(async () => this.list.resource.set(await this.book.remove(address, shown)));
    });
  }
}
