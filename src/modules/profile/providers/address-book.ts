import { inject, Injectable } from '@angular/core';
import { firstValueFrom, Observable } from 'rxjs';
import { AppConfig } from '@/config/config';
import { isDefault } from '@/modules/profile/model/is-default';
import { ShippingAddress } from '@/modules/profile/model/shipping-address';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { succeeds } from '@/util/succeeds';
import { AddressService } from './address-service';
import { DeliveryAddressSessionDataSetService } from './session-data-sets';

const { defaultNO, defaultYES } = AppConfig.app;
const ADDRESSES = AppConfig.session.DELIVERY_ADDRESS;
const ENTRIES = ['province', 'canton', 'district', 'ward', 'direction', 'phone'] as const;

/** Changes the customer's addresses at the shop and keeps the list on the phone in step. */
@Injectable({ providedIn: 'root' })
export class AddressBook {
  private readonly addresses = inject(AddressService);
  private readonly sessionManager = inject(SessionManagerService);
  private readonly stored = inject(DeliveryAddressSessionDataSetService);

  list(): Observable<ShippingAddress[]> {
    return this.sessionManager.getDataSet(ADDRESSES);
  }

  /**
   * Resolves to the id of the address at the shop, if there is one. The shop may have saved a new address although the
   * request failed. An equal address that is not among `others`, the addresses from before, is then the new one.
   */
  async idOf(
    address: ShippingAddress,
    others: readonly ShippingAddress[] = [],
  ): Promise<ShippingAddress['directionId']> {
    if (address.directionId != null) return address.directionId;
    const isSent = (stored: ShippingAddress) =>
      ENTRIES.every((field) => stored[field] === address[field]) &&
      !others.some(({ directionId }) => directionId === stored.directionId);
    return (await firstValueFrom(this.list())).find(isSent)?.directionId;
  }

  /** Adds an address without an id, and changes any other. A new default takes the mark from the former one. */
  async save(address: ShippingAddress): Promise<void> {
    const isCurrent = this.sessionManager.getSession().watch();
    const former = isDefault(address)
      ? (await this.defaults()).filter(({ directionId }) => directionId !== address.directionId)
      : [];
    const isCleared = await this.mark(former, defaultNO);
    if (!isCurrent()) throw new Error('The session has ended');
    try {
      if (address.directionId == null) await this.addresses.addShippingAddress(address);
      else await this.addresses.modifyShippingAddress(address);
    } catch (error) {
      // Restores the former default, unless the shop has a default by now: the failed request may still have worked.
      const isWithout = former.length > 0 && (await this.defaults().catch(() => [])).length === 0;
      if (isWithout && isCurrent()) await this.mark(former, defaultYES);
      this.stored.clearDataSet();
      throw error;
    }
    // If the former default has kept its mark, tries once more to remove it: orders would still go to that address.
    const isOnly = isCleared || (isCurrent() && (await this.mark(former, defaultNO)));
    if (!isCurrent()) return;
    await this.sessionManager.reloadDataSet(ADDRESSES, () => []);
    if (!isOnly) throw new Error('Another address is still the default');
  }

  /** Resolves to the addresses that remain of `shown`, or to the shop's own list where it can be read. */
  async remove(address: ShippingAddress, shown: ShippingAddress[]): Promise<ShippingAddress[]> {
    const isCurrent = this.sessionManager.getSession().watch();
    const without = (list: ShippingAddress[]) =>
      list.filter((other) => other.directionId !== address.directionId);
    await this.addresses.deleteShippingAddress(address);
    return isCurrent()
      ? ((await this.sessionManager.reloadDataSet(ADDRESSES, without)) ?? without(shown))
      : [];
  }

  /** As the shop has them now: they are sent back whole, and an older text would replace a newer one. */
  private async defaults(): Promise<ShippingAddress[]> {
    return (await firstValueFrom(this.sessionManager.refreshDataSet(ADDRESSES))).filter(isDefault);
  }

  /** Resolves to whether the shop took it. */
  private mark(addresses: readonly ShippingAddress[], flag: string): Promise<boolean> {
    return succeeds(
      Promise.all(
        addresses.map((address) => this.addresses.modifyShippingAddress({ ...address, default: flag })),
      ),
    );
  }
}
