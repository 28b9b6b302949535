/*
 * Asks the shop, with the customer's id as `usuario`, for a single flag and turns it into a
 * boolean. Only the configured yes value gives true, so an empty reply means no prompt.
 */
import { inject, Injectable } from '@angular/core';
import { map, Observable } from 'rxjs';
import { AppConfig } from '@/config/config';
import { RESTConfig } from '@/config/rest-config';
import { SessionModel } from '@/modules/session/model/session-model';
import { ShopClient } from '@/modules/session/providers/shop-client';
import { readFlag, textMapper } from '@/util/wire';

/**
 * `convertResponseToModel` stands after the spread so that `readFlag` wins over a reader from
 * `textMapper`.
 */
const AppRateMapper = {
  ...textMapper<SessionModel>({ userId: 'usuario' }),
  convertResponseToModel: readFlag,
};

@Injectable({ providedIn: 'root' })
export class AppRateService {
  private readonly shop = inject(ShopClient);

  /** Whether the shop wants this customer asked for a rating. */
  checkAppRate(): Observable<boolean> {
    return this.shop
      .find(RESTConfig.WS_APPRATE, AppRateMapper)
      .pipe(map((flag) => flag === AppConfig.app.defaultYES));
  }
}
