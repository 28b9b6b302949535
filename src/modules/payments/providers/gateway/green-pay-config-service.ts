import { inject, Injectable } from '@angular/core';
import { map, Observable } from 'rxjs';
import { RESTConfig } from '@/config/rest-config';
import { GreenPayConfig, readConfig } from '@/modules/payments/model/gateway';
import { RESTClient } from '@/platform/http/rest-client';
import { required } from '@/util/wire';

@Injectable({ providedIn: 'root' })
export class GreenPayConfigService {
  private readonly rest = inject(RESTClient);

  /** Fetched anew for each operation and never kept: it holds the shop's secret. */
  getConfig(): Observable<GreenPayConfig> {
    return this.rest.getFirst(RESTConfig.WS_GREENPAY_CONFIG).pipe(map(required(readConfig)));
  }
}
