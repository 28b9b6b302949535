import { inject, Injectable } from '@angular/core';
import { map, Observable } from 'rxjs';
import { RESTConfig } from '@/config/rest-config';
import { ShippingAddress, ShippingAddressMapper } from '@/modules/profile/model/shipping-address';
import { SessionModel } from '@/modules/session/model/session-model';
import { RESTClient } from '@/util/rest-client';
import { required } from '@/util/wire';

/** The customer's delivery addresses at the shop. */
@Injectable({ providedIn: 'root' })
export class AddressService {
  private readonly rest = inject(RESTClient);

  getShippingAddress(session: SessionModel): Observable<ShippingAddress[]> {
    return this.rest.getList(RESTConfig.WS_GET_ADDRESS_USER, ShippingAddressMapper, session);
  }

  addShippingAddress(session: SessionModel, address: ShippingAddress): Observable<ShippingAddress> {
    return this.write(RESTConfig.WS_ADD_ADDRESS_USER, session, address);
  }

  modifyShippingAddress(session: SessionModel, address: ShippingAddress): Observable<ShippingAddress> {
    return this.write(RESTConfig.WS_MODIFY_ADDRESS_USER, session, address);
  }

  deleteShippingAddress(session: SessionModel, address: ShippingAddress): Observable<ShippingAddress> {
    return this.write(RESTConfig.WS_DELETE_ADDRESS_USER, session, address);
  }

  /** The caller's record keeps the session's credentials. */
  private write(
    resource: string,
    session: SessionModel,
    address: ShippingAddress,
  ): Observable<ShippingAddress> {
    Object.assign(address, { userId: session.userId, token: session.token });
    return this.rest
      .getFirst(resource, ShippingAddressMapper.convertModelToRequest(address))
      .pipe(map(required(ShippingAddressMapper.convertResponseToModel, 'Respuesta vacía')));
  }
}
