import { inject, Injectable } from '@angular/core';
import { map, Observable } from 'rxjs';
import { AppConfig } from '@/config/config';
import { RESTConfig } from '@/config/rest-config';
import { ShopClient } from '@/modules/session/providers/shop-client';
import { asFlag, mapper } from '@/util/wire';

declare module '@/modules/session/model/session-keys' {
  interface SessionAttributes {
    isUpdateAvailable: boolean;
  }
}

const VersionMapper = mapper<{ version: string }, { changed: string | null }>(
  { version: 'version' },
  { changed: asFlag('cambio') },
);

@Injectable({ providedIn: 'root' })
export class VersionService {
  private readonly shop = inject(ShopClient);

  /** Whether the shop has a newer version of the app than this one. */
  isUpdateAvailable(): Observable<boolean> {
    return this.shop
      .find(RESTConfig.WS_VERSION_CONTROL, VersionMapper, { version: AppConfig.app.version })
      .pipe(map((row) => row?.changed === AppConfig.app.defaultYES));
  }
}
