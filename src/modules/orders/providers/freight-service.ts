import { inject, Injectable } from '@angular/core';
import { defer, firstValueFrom, map, Observable } from 'rxjs';
import { RESTConfig } from '@/config/rest-config';
import { Freight, FreightMapper, FreightRequest } from '@/modules/orders/model/freight';
import { SessionService } from '@/modules/session/providers/session-service';
import { ShopClient } from '@/modules/session/providers/shop-client';
import { RESTClient } from '@/platform/http/rest-client';
import { confirmEmpty } from '@/util/confirm-empty';
import { StringUtils } from '@/util/string-utils';

const hasNumber = ({ freightId }: Freight): boolean => (freightId ?? 0) > 0;

/** Drops the rows that are no options. When the first row has no number, the shop has no options at all. */
const offered = (options: Freight[]): Freight[] =>
  options.findIndex(hasNumber) === 0
    ? options.filter((option) => hasNumber(option) && !Number.isNaN(option.amount))
    : [];

/** How an order can reach the customer. */
@Injectable({ providedIn: 'root' })
export class FreightService {
  private readonly rest = inject(RESTClient);
  private readonly session = inject(SessionService);
  private readonly shop = inject(ShopClient);

  /** Without an order and an address, every option that the shop knows. */
  consultFreight(request: FreightRequest = {}): Observable<Freight[]> {
    return this.shop
      .list(RESTConfig.WS_CONSULT_FREIGHT, FreightMapper, request)
      .pipe(map(offered), confirmEmpty());
  }

  /** The customer's usual option comes first. */
  consultDefaultFreight(): Observable<Freight[]> {
    return this.request(RESTConfig.WS_CONSULT_DEFAULT_FREIGHT).pipe(
      map((rows) => offered(FreightMapper.convertResponseListToModelList(rows))),
    );
  }

  saveDefaultFreight(freightId: number): Promise<unknown> {
    return firstValueFrom(this.request(RESTConfig.WS_SAVE_DEFAULT_FREIGHT, { id_flete: freightId }));
  }

  private request(resource: string, fields: object = {}): Observable<unknown> {
    return defer(() => {
      const query = StringUtils.objectToQueryString({ id_usuario: this.session.toModel().userId, ...fields });
      return this.rest.getVelmora(resource, query);
    });
  }
}
