import { inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { RESTConfig } from '@/config/rest-config';
import { Product } from '@/modules/catalogue/model/product';
import {
  HomeProductsByGroupAndSectionMapper,
  HomeSectionByGroup,
  HomeSectionGroup,
  HomeSectionGroupsMapper,
  HomeSectionsByGroupMapper,
} from '@/modules/home/model/home-section-group';
import { ShopClient } from '@/modules/session/providers/shop-client';

type Id = number | string;

/** A template section of categories holds groups, a group holds sections, and those hold products. */
@Injectable({ providedIn: 'root' })
export class HomeCategoryTemplateService {
  private readonly shop = inject(ShopClient);

  getSectionGroups(sectionId: Id): Observable<HomeSectionGroup[]> {
    return this.shop.list(RESTConfig.WS_LOBBY_SECTION_GROUPS, HomeSectionGroupsMapper, { sectionId });
  }

  getSectionsByGroup(groupId: Id): Observable<HomeSectionByGroup[]> {
    return this.shop.list(RESTConfig.WS_LOBBY_SECTIONS_BY_GROUP, HomeSectionsByGroupMapper, { groupId });
  }

  /** The two products on the group's card; `sectionId` is that of the home's section. */
  getFeaturedProducts(groupId: Id, sectionId: Id): Observable<Product[]> {
    const page = { groupId, sectionId, pageId: 1, pageRows: 2 };
    return this.shop.list(
      RESTConfig.WS_LOBBY_FEATURED_PRODUCTS_SECTION,
      HomeProductsByGroupAndSectionMapper,
      page,
    );
  }

  /** `sectionId`: one section of the group, or several, each followed by ",". */
  getProductsByPage(groupId: Id, sectionId: Id, pageId: number, pageRows: number): Observable<Product[]> {
    const page = { groupId, sectionId, pageId, pageRows };
    return this.shop.list(
      RESTConfig.WS_LOBBY_FEATURED_PRODUCTS_BY_GROUP,
      HomeProductsByGroupAndSectionMapper,
      page,
    );
  }
}
