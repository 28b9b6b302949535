import { inject, Injectable } from '@angular/core';
import { map, Observable } from 'rxjs';
import { AppConfig } from '@/config/config';
import { RESTConfig } from '@/config/rest-config';
import { RESTClient } from '@/util/rest-client';
import { StringUtils } from '@/util/string-utils';

declare module '@/modules/session/model/session-keys' {
  interface SessionAttributes {
    isUpdateAvailable: boolean;
  }
}

@Injectable({ providedIn: 'root' })
export class VersionService {
  private readonly rest = inject(RESTClient);

  /** Whether the shop has a newer version of the app than this one. */
  isUpdateAvailable(): Observable<boolean> {
    const query = StringUtils.objectToQueryString({ version: AppConfig.app.version });
    return this.rest
      .getFirst(RESTConfig.WS_VERSION_CONTROL, query)
      .pipe(map((row) => (row as { cambio?: unknown } | null)?.cambio === AppConfig.app.defaultYES));
  }
}
