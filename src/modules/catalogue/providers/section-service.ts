import { inject, Injectable } from '@angular/core';
import { map, Observable } from 'rxjs';
import { RESTConfig } from '@/config/rest-config';
import { Product, ProductMapper, withoutBlankRow } from '@/modules/catalogue/model/product';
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
import { SessionModel } from '@/modules/session/model/session-model';
import { RESTClient } from '@/util/rest-client';

type Id = SectionRequest['sectionId'];

/** How a promotions tab of the home is laid out, in blocks and in aisles with tabs, and its products. */
@Injectable({ providedIn: 'root' })
export class SectionService {
  private readonly rest = inject(RESTClient);

  getSectionTypes(session: SessionModel, sectionId: Id): Observable<SectionType[]> {
    return this.rest.getList(RESTConfig.WS_PROMO_SECTION_TYPE_LIST, SectionTypeMapper, {
      ...session,
      sectionId,
    });
  }

  getProductsBySectionTypeResume(
    session: SessionModel,
    sectionId: Id,
    sectionType: number | string,
    pageId: number,
    pageRows: number,
  ): Observable<Product[]> {
    const request = { ...session, sectionId, sectionType, pageId, pageRows };
    return this.rest
      .get(
        RESTConfig.WS_LOBBY_PROMO_PRODUCTS_SECTION_TYPE,
        ProductSectionTypeMapper.convertModelToRequest(request),
      )
      .pipe(map((rows) => ProductMapper.convertResponseListToModelList(withoutBlankRow(rows))));
  }

  getGroups(session: SessionModel, sectionId: Id): Observable<HallwayBySection[]> {
    return this.rest.getList(RESTConfig.WS_LOBBY_PROMO_GROUPS, HallwayBySectionMapper, {
      ...session,
      sectionId,
    });
  }

  getImagesByGroup(session: SessionModel, sectionId: Id, hallwayId: Id): Observable<ImageHallway[]> {
    return this.rest.getList(RESTConfig.WS_LOBBY_PROMO_IMAGES_BY_GROUP, ImageHallwayMapper, {
      ...session,
      sectionId,
      hallwayId,
    });
  }

  getSectionsByHallway(session: SessionModel, sectionId: Id, hallwayId: Id): Observable<SectionByHallway[]> {
    return this.rest.getList(RESTConfig.WS_LOBBY_PROMO_SECTIONS_BY_HALLWAY, SectionByHallwayMapper, {
      ...session,
      sectionId,
      hallwayId,
    });
  }

  /** `tabId`: the code of one tab, or those of several, each followed by ",". */
  getProductsByHallwaySection(
    session: SessionModel,
    sectionId: Id,
    hallwayId: Id,
    tabId: Id,
    pageId: number,
    pageRows: number,
  ): Observable<Product[]> {
    const request = { ...session, sectionId, hallwayId, tabId, pageId, pageRows };
    return this.rest
      .get(
        RESTConfig.WS_LOBBY_PROMO_PRODUCTS_BY_SECTION,
        HomeProductsByHallwayAndSectionMapper.convertModelToRequest(request),
      )
      .pipe(
        map((rows) =>
          HomeProductsByHallwayAndSectionMapper.convertResponseListToModelList(withoutBlankRow(rows)),
        ),
      );
  }
}
