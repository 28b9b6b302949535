import { inject, Injectable } from '@angular/core';
import { defer, firstValueFrom, Observable } from 'rxjs';
import { AppConfig } from '@/config/config';
import { RESTConfig } from '@/config/rest-config';
import { credentials, SessionModel } from '@/modules/session/model/session-model';
import { ShopClient } from '@/modules/session/providers/shop-client';
import { timeLimits } from '@/platform/http/native-http';
import { succeeds } from '@/util/succeeds';
import { mapper } from '@/util/wire';
import { within } from '@/util/within';

declare module '@/modules/session/model/session-keys' {
  interface SessionAttributes {
    [AppConfig.session.DEVICE_UNIQUE_ID]: string;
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
  private registration = Promise.resolve(true);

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

  /** Nothing calls it. */
  verifyIfIMEIIsLocked(imei: string): Observable<boolean> {
    return this.verifyUniqueIdIsLocked({ imei });
  }

  /** Resolves to whether the shop has responded. A purchase may be waiting for it. */
  private registerUniqueId(id: Partial<DeviceId>): Promise<boolean> {
    const sent = this.shop.send(RESTConfig.WS_REGISTER_IMEI, DeviceIdMapper, id);
    this.registration = succeeds(within(timeLimits.read, sent));
    return this.registration;
  }

  /** A phone that the shop does not know is locked too, so a registration that was lost is sent again. */
  private verifyUniqueIdIsLocked(id: Partial<DeviceId>): Observable<boolean> {
    return defer(async () => {
      const isRegistered = await this.registration;
      const isLocked = await this.isLocked(id);
      if (isRegistered || !isLocked) return isLocked;
      await this.registerUniqueId(id);
      return this.isLocked(id);
    });
  }

  /** A failed request lets no purchase through; a response without a body does. */
  private isLocked(id: Partial<DeviceId>): Promise<boolean> {
    return firstValueFrom(this.shop.find(RESTConfig.WS_QUERY_IMEI, DeviceIdMapper, id)).then(
      (device) => !!device && device.status !== 'ACTIVO',
      () => true,
    );
  }
}
