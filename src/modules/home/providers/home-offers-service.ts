import { inject, Injectable } from '@angular/core';
import { catchError, defer, map, Observable, of, startWith, switchMap, tap, timeout } from 'rxjs';
import { AppConfig } from '@/config/config';
import { RESTConfig } from '@/config/rest-config';
import { Product } from '@/modules/catalogue/model/product';
import {
  OfferGroup,
  OfferGroupImageMapper,
  OfferGroupMapper,
  OfferGroupProductsMapper,
} from '@/modules/home/model/home-offer';
import { ShopClient } from '@/modules/session/providers/shop-client';
import { Events } from '@/util/events';
import { requestAll } from '@/util/request-all';
import { PATIENCE_MS } from '@/util/wait';

/** The aisles of promotions. They are the same for every customer, and are kept until the app starts anew. */
@Injectable({ providedIn: 'root' })
export class HomeOffersService {
  private readonly shop = inject(ShopClient);
  private groups: OfferGroup[] = [];

  constructor() {
    inject(Events)
      .on(AppConfig.event.SESSSION_RESTORE)
      .subscribe(() => (this.groups = []));
  }

  /**
   * Emits the visible aisles at once, and again when their pictures have come. What has failed of either is requested
   * again at the next call.
   */
  getGroups(): Observable<OfferGroup[]> {
    return defer(() => (this.groups.length > 0 ? of(this.groups) : this.performInit())).pipe(
      switchMap((groups) =>
        requestAll(groups.map((group) => this.getGroupImages(group))).pipe(startWith(groups)),
      ),
      tap((groups) => (this.groups = groups)),
    );
  }

  private performInit(): Observable<OfferGroup[]> {
    return this.shop
      .list(RESTConfig.WS_LOBBY_OFFERS_GROUPS, OfferGroupMapper)
      .pipe(
        map((groups) =>
          groups
            .filter(({ code, name, visible }) => code && name && visible === AppConfig.app.defaultYES)
            .sort((a, b) => a.order - b.order),
        ),
      );
  }

  private getGroupImages(group: OfferGroup): Observable<OfferGroup> {
    if (group.images) return of(group);
    return this.shop
      .list(RESTConfig.WS_LOBBY_OFFERS_GROUPS_IMAGES, OfferGroupImageMapper, { code: group.code })
      .pipe(
        // All pictures show together: they do not wait for those that never come.
        timeout(PATIENCE_MS),
        map((images) => ({ ...group, images })),
        catchError(() => of(group)),
      );
  }

  getProductForGroupSection(code: string, pageId: number, pageRows: number): Observable<Product[]> {
    const page = { code, pageId, pageRows };
    return this.shop.list(RESTConfig.WS_LOBBY_OFFERS_GROUPS_PRODUCTS, OfferGroupProductsMapper, page);
  }
}
