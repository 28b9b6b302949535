import { ChangeDetectionStrategy, Component, inject, input, linkedSignal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { Editor } from '@/components/form/editor';
import { Header } from '@/components/header/header';
import { Icon } from '@/components/icon/icon';
import { ListState } from '@/components/list-state/list-state';
import { NoneYet } from '@/components/list-state/none-yet';
import { Address } from '@/modules/profile/components/address/address';
import { EntryChoice } from '@/modules/profile/components/saved-entry/entry-choice';
import { ShippingAddress } from '@/modules/profile/model/shipping-address';
import { Navigation } from '@/platform/navigation/navigation';
import { AddressList } from '../address-list/address-list';

/** Chooses where an order goes. As a modal it closes with the address; on the stack it calls `chosen`. */
@Component({
  selector: 'page-address-book-selection',
  imports: [Address, EntryChoice, Header, Icon, IonContent, ListState, NoneYet],
  templateUrl: './address-book-selection.html',
  styleUrl: '../../../components/saved-entry/entries.scss',
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AddressBookSelectionPage {
  private readonly navigation = inject(Navigation);
  private readonly editor = new Editor<ShippingAddress | 'cancel'>();

  /** For the cart, which cannot go on until the customer has a first address. */
  readonly fastcheckout = input(false);
  readonly chosen = input<(address: ShippingAddress) => void>();
  readonly overlay = this.editor.overlay;

  protected readonly list = new AddressList(this.editor.screen.visits);
  /** The chosen address. It stays chosen when the list is read again, but each visit begins without a choice. */
  protected readonly selected = linkedSignal<
    { visit: number; addresses?: ShippingAddress[] },
    ShippingAddress | undefined
  >({
    source: () => ({ visit: this.editor.screen.visits(), addresses: this.list.addresses() }),
    computation: ({ visit, addresses }, previous) => {
      const chosen = visit === previous?.source.visit ? previous.value : undefined;
      return addresses ? addresses.find(({ directionId }) => directionId === chosen?.directionId) : chosen;
    },
  });

  protected async add(): Promise<void> {
    const params = { addressList: this.list.addresses() };
    if (this.overlay.isOpen) {
      // A pushed screen would lie below this modal.
      await this.navigation.openModal('EditAddressPage', params);
      this.selected.set(undefined);
      this.list.resource.reload();
    } else await this.navigation.push('EditAddressPage', params);
  }

  protected accept(): Promise<void> {
    return this.editor.presses.run(async () => {
      const address = this.selected();
      if (!address) return this.editor.tell('messages.chooseAnItem');
      this.chosen()?.(address);
      await this.editor.close(address);
    });
  }

  protected cancel(): Promise<void> {
    return this.editor.close('cancel');
  }
}
