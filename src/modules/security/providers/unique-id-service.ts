import { inject, Injectable } from '@angular/core';
import { catchError, map, Observable, of } from 'rxjs';
import { AppConfig } from '@/config/config';
import { RESTConfig } from '@/config/rest-config';
import { SessionModel } from '@/modules/session/model/session-model';
import { RESTClient } from '@/util/rest-client';
import { toQuery, WireTable } from '@/util/wire';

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

const request: WireTable<DeviceId> = {
  userId: 'id_usuario',
  token: 'token',
  imei: 'imei',
  uuid: 'uuid',
  ip: 'ip',
};

/** The shop can lock a phone against purchases. The app names the phone by its uuid alone. */
@Injectable({ providedIn: 'root' })
export class UniqueIdService {
  private readonly rest = inject(RESTClient);

  /** Delivers whether the shop has answered. */
  registerUUID(session: SessionModel, uuid: string): Observable<boolean> {
    return this.rest.getFirst(RESTConfig.WS_REGISTER_IMEI, toQuery({ ...session, uuid }, request)).pipe(
      map(() => true),
      catchError(() => of(false)),
    );
  }

  /** No answer lets no purchase through; an empty one does. */
  verifyIfUUIDsLocked(session: SessionModel, uuid: string): Observable<boolean> {
    return this.rest.getFirst(RESTConfig.WS_QUERY_IMEI, toQuery({ ...session, uuid }, request)).pipe(
      map((row) => !!row && (row as { estado?: unknown }).estado !== 'ACTIVO'),
      catchError(() => of(true)),
    );
  }
}
