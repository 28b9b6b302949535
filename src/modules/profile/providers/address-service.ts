/*
 * Reads and writes the customer's delivery addresses through ShopClient, with
 * ShippingAddressMapper given to each call to translate between the app's fields and the shop's.
 * The list comes as an Observable and the writes as promises. No list is kept here, so a caller
 * that shows one has to refresh it after a write.
 */
import { inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { RESTConfig } from '@/config/rest-config';
import { ShippingAddress, ShippingAddressMapper } from '@/modules/profile/model/shipping-address';
import { ShopClient } from '@/modules/session/providers/shop-client';

/** The customer's delivery addresses at the shop. */
@Injectable({ providedIn: 'root' })
export class AddressService {
  private readonly shop = inject(ShopClient);

  getShippingAddress(): Observable<ShippingAddress[]> {
    return this.shop.list(RESTConfig.WS_GET_ADDRESS_USER, ShippingAddressMapper);
  }

  addShippingAddress(address: ShippingAddress): Promise<ShippingAddress> {
    return this.shop.write(RESTConfig.WS_ADD_ADDRESS_USER, ShippingAddressMapper, address);
  }

  modifyShippingAddress(address: ShippingAddress): Promise<ShippingAddress> {
    return this.shop.write(RESTConfig.WS_MODIFY_ADDRESS_USER, ShippingAddressMapper, address);
  }

  deleteShippingAddress(address: ShippingAddress): Promise<ShippingAddress> {
    return this.shop.write(RESTConfig.WS_DELETE_ADDRESS_USER, ShippingAddressMapper, address);
  }
}
