import { inject, Injectable } from '@angular/core';
import { catchError, from, map, Observable, of, switchMap } from 'rxjs';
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
  private registration: Promise<unknown> = Promise.resolve();

  registerUUID(uuid: string): Promise<boolean> {
    return this.registerUniqueId({ uuid });
  }

  /** Nothing calls it. */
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
    const registration = succeeds(this.shop.send(RESTConfig.WS_REGISTER_IMEI, DeviceIdMapper, id));
    this.registration = registration;
    return registration;
  }

  /**
   * A failed request lets no purchase through; a response without a body does. A phone that the shop does not know
   * is locked too, so a running registration comes first.
   */
  private verifyUniqueIdIsLocked(id: Partial<DeviceId>): Observable<boolean> {
    return from(this.registration).pipe(
      switchMap(() => this.shop.find(RESTConfig.WS_QUERY_IMEI, DeviceIdMapper, id)),
      map((device) => !!device && device.status !== 'ACTIVO'),
      catchError(() => of(true)),
    );
  }
}
