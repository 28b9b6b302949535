import { inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { RESTConfig } from '@/config/rest-config';
import { Product } from '@/modules/catalogue/model/product';
import {
  HallwayBySection,
  HallwayBySectionMapper,
  HomeProductsByHallwayAndSectionMapper,
  ImageHallway,
  ImageHallwayMapper,
  ProductSectionTypeMapper,
  SectionByHallway,
  SectionByHallwayMapper,
  SectionRequest,
  SectionType,
  SectionTypeMapper,
} from '@/modules/catalogue/model/section';
import { ShopClient } from '@/modules/session/providers/shop-client';

type Id = SectionRequest['sectionId'];

/** How a promotions tab of the home is laid out, in blocks and in aisles with tabs, and its products. */
@Injectable({ providedIn: 'root' })
export class SectionService {
  private readonly shop = inject(ShopClient);

  getSectionTypes(sectionId: Id): Observable<SectionType[]> {
    return this.shop.list(RESTConfig.WS_PROMO_SECTION_TYPE_LIST, SectionTypeMapper, { sectionId });
  }

  getProductsBySectionTypeResume(
    sectionId: Id,
    sectionType: number | string,
    pageId: number,
    pageRows: number,
  ): Observable<Product[]> {
    const page = { sectionId, sectionType, pageId, pageRows };
    return this.shop.list(RESTConfig.WS_LOBBY_PROMO_PRODUCTS_SECTION_TYPE, ProductSectionTypeMapper, page);
  }

  getGroups(sectionId: Id): Observable<HallwayBySection[]> {
    return this.shop.list(RESTConfig.WS_LOBBY_PROMO_GROUPS, HallwayBySectionMapper, { sectionId });
  }

  getImagesByGroup(sectionId: Id, hallwayId: Id): Observable<ImageHallway[]> {
    const aisle = { sectionId, hallwayId };
    return this.shop.list(RESTConfig.WS_LOBBY_PROMO_IMAGES_BY_GROUP, ImageHallwayMapper, aisle);
  }

  getSectionsByHallway(sectionId: Id, hallwayId: Id): Observable<SectionByHallway[]> {
    const aisle = { sectionId, section: sectionId, hallwayId };
    return this.shop.list(RESTConfig.WS_LOBBY_PROMO_SECTIONS_BY_HALLWAY, SectionByHallwayMapper, aisle);
  }

  /** `tabId`: the code of one tab, or those of several, each followed by ",". */
  getProductsByHallwaySection(
    sectionId: Id,
    hallwayId: Id,
    tabId: Id,
    pageId: number,
    pageRows: number,
  ): Observable<Product[]> {
    const page = { sectionId, hallwayId, tabId, pageId, pageRows };
    return this.shop.list(
      RESTConfig.WS_LOBBY_PROMO_PRODUCTS_BY_SECTION,
      HomeProductsByHallwayAndSectionMapper,
      page,
    );
  }
}
