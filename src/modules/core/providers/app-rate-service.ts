import { inject, Injectable } from '@angular/core';
import { map, Observable } from 'rxjs';
import { AppConfig } from '@/config/config';
import { RESTConfig } from '@/config/rest-config';
import { RESTClient } from '@/util/rest-client';
import { StringUtils } from '@/util/string-utils';

@Injectable({ providedIn: 'root' })
export class AppRateService {
  private readonly rest = inject(RESTClient);

  /** Whether the shop wants this customer asked for a rating. */
  checkAppRate(usuario: number): Observable<boolean> {
    return this.rest
      .getFirst(RESTConfig.WS_APPRATE, StringUtils.objectToQueryString({ usuario }))
      .pipe(map((answer) => answer === AppConfig.app.defaultYES));
  }
}
