import { inject, Injectable } from '@angular/core';
import { map, Observable, tap } from 'rxjs';
import { AppConfig } from '@/config/config';
import { RESTConfig } from '@/config/rest-config';
import { ShopClient } from '@/modules/session/providers/shop-client';
import { asFlag, mapper } from '@/util/wire';

const VersionMapper = mapper<{ version: string }, { changed: string | null }>(
  { version: 'version' },
  { changed: asFlag('cambio') },
);

@Injectable({ providedIn: 'root' })
export class VersionService {
  private readonly shop = inject(ShopClient);

  /** What the shop last said. It holds until the app ends, whoever is signed in: no update is installed before. */
  isOutdated = false;

  /** Whether the shop has a newer version of the app than this one. */
  isUpdateAvailable(): Observable<boolean> {
    return this.shop
      .find(RESTConfig.WS_VERSION_CONTROL, VersionMapper, { version: AppConfig.app.version })
      .pipe(
        map((row) => row?.changed === AppConfig.app.defaultYES),
        tap((available) => (this.isOutdated = available)),
      );
  }
}
