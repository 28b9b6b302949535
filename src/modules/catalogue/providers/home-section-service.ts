import { inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { RESTConfig } from '@/config/rest-config';
import {
  HomeSection,
  HomeSectionMapper,
  HomeSectionProducts,
  HomeSectionProductsMapper,
} from '@/modules/catalogue/model/home-section';
import { Product } from '@/modules/catalogue/model/product';
import { Request, ShopClient } from '@/modules/session/providers/shop-client';

/** The tabs that the shop gives the home, and the products of a tab. */
@Injectable({ providedIn: 'root' })
export class HomeSectionService {
  private readonly shop = inject(ShopClient);

  getSections(): Observable<HomeSection[]> {
    return this.shop.list(RESTConfig.WS_LOBBY_SECTIONS, HomeSectionMapper);
  }

  getSectionsProducts(page: Request<Partial<HomeSectionProducts>>): Observable<Product[]> {
    return this.shop.list(RESTConfig.WS_LOBBY_SECTIONS_DETAIL, HomeSectionProductsMapper, page);
  }
}
