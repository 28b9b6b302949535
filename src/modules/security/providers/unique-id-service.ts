import { inject, Injectable } from '@angular/core';
import { catchError, map, Observable, of } from 'rxjs';
import { AppConfig } from '@/config/config';
import { RESTConfig } from '@/config/rest-config';
import { credentials, SessionModel } from '@/modules/session/model/session-model';
import { ShopClient } from '@/modules/session/providers/shop-client';
import { succeeds } from '@/util/succeeds';
import { mapper } from '@/util/wire';

declare module '@/modules/session/model/session-keys' {
  interface SessionAttributes {
    [AppConfig.session.DEVICE_UNIQUE_ID]: string;
    [AppConfig.session.DEVICE_UNIQUE_ID_TYPE]: string;
  }
}

interface DeviceId extends SessionModel {
  imei: string;
  uuid: string;
  ip: string;
}

const DeviceIdMapper = mapper<DeviceId, { status: string | null }>(
  { ...credentials, imei: 'imei', uuid: 'uuid', ip: 'ip' },
  { status: 'estado' },
);

/** The shop can lock a phone against purchases. It knows the phone by its uuid or by its IMEI. */
@Injectable({ providedIn: 'root' })
export class UniqueIdService {
  private readonly shop = inject(ShopClient);

  registerUUID(uuid: string): Promise<boolean> {
    return this.registerUniqueId({ uuid });
  }

  registerIMEI(imei: string): Promise<boolean> {
    return this.registerUniqueId({ imei });
  }

  verifyIfUUIDsLocked(uuid: string): Observable<boolean> {
    return this.verifyUniqueIdIsLocked({ uuid });
  }

  verifyIfIMEIIsLocked(imei: string): Observable<boolean> {
    return this.verifyUniqueIdIsLocked({ imei });
  }

  /** Resolves to whether the shop has responded. */
  private registerUniqueId(id: Partial<DeviceId>): Promise<boolean> {
    return succeeds(this.shop.send(RESTConfig.WS_REGISTER_IMEI, DeviceIdMapper, id));
  }

  /** A failed request lets no purchase through; a response without a body does. */
  private verifyUniqueIdIsLocked(id: Partial<DeviceId>): Observable<boolean> {
    return this.shop.find(RESTConfig.WS_QUERY_IMEI, DeviceIdMapper, id).pipe(
      map((device) => !!device && device.status !== 'ACTIVO'),
      catchError(() => of(true)),
    );
  }
}
