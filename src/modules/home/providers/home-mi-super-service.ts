import { inject, Injectable } from '@angular/core';
import { defer, map, Observable, of, tap } from 'rxjs';
import { AppConfig } from '@/config/config';
import { RESTConfig } from '@/config/rest-config';
import { Product } from '@/modules/catalogue/model/product';
import { MiSuperCachingService } from '@/modules/catalogue/providers/caching-service';
import { MiSuperGroupSectionProductsMapper } from '@/modules/home/model/mi-super';
import { Sections, sectionValue } from '@/modules/listings/model/aisle';
import { SessionService } from '@/modules/session/providers/session-service';
import { ShopClient } from '@/modules/session/providers/shop-client';

/** The supermarket: its aisles and their products. */
@Injectable({ providedIn: 'root' })
export class HomeMiSuperService {
  private readonly cache = inject(MiSuperCachingService);
  private readonly session = inject(SessionService);
  private readonly shop = inject(ShopClient);

  getMiSuperProductSection(code: string, sections: Sections, pageId: number): Observable<Product[]> {
    const page = { code, section: sectionValue(sections), pageId, pageRows: AppConfig.app.defaultPageSize };
    const resource =
      typeof sections === 'string'
        ? RESTConfig.WS_LOBBY_MISUPER_VORN_PRODUCTS
        : RESTConfig.WS_LOBBY_MISUPER_VORN_SECTION_LIST_PRODUCTS;
    const mapper = MiSuperGroupSectionProductsMapper;
    return defer(() => {
      const key = mapper.convertModelToRequest({ ...this.session.toModel(), ...page });
      const known = this.cache.getPage(key);
      if (known?.length) return of(known);
      return this.shop.list(resource, mapper, page).pipe(
        map((products) => products.map((product) => ({ ...product, tabGroup: code }))),
        tap((products) => this.cache.addPage(key, products)),
      );
    });
  }
}
