import { inject, Injectable } from '@angular/core';
import { map, Observable } from 'rxjs';
import { RESTConfig } from '@/config/rest-config';
import {
  HomeSection,
  HomeSectionMapper,
  HomeSectionProducts,
  HomeSectionProductsMapper,
} from '@/modules/catalogue/model/home-section';
import { Product, ProductMapper } from '@/modules/catalogue/model/product';
import { SessionModel } from '@/modules/session/model/session-model';
import { RESTClient } from '@/util/rest-client';

/** The tabs that the shop gives the home, and the products of a tab. */
@Injectable({ providedIn: 'root' })
export class HomeSectionService {
  private readonly rest = inject(RESTClient);

  getSections(session: SessionModel): Observable<HomeSection[]> {
    return this.rest
      .get(RESTConfig.WS_LOBBY_SECTIONS, HomeSectionMapper.convertModelToRequest(session))
      .pipe(map(HomeSectionMapper.convertResponseListToModelList));
  }

  getSectionsProducts(request: Partial<HomeSectionProducts>): Observable<Product[]> {
    return this.rest
      .get(RESTConfig.WS_LOBBY_SECTIONS_DETAIL, HomeSectionProductsMapper.convertModelToRequest(request))
      .pipe(map((rows) => ProductMapper.convertResponseListToModelList(rows)));
  }
}
