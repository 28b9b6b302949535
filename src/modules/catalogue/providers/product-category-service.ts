import { inject, Injectable } from '@angular/core';
import { map, Observable } from 'rxjs';
import { AppConfig } from '@/config/config';
import { RESTConfig } from '@/config/rest-config';
import {
  ProductCategory,
  ProductCategoryFamily,
  ProductCategoryFamilyMapper,
  ProductCategoryMapper,
  ProductCategorySubFamily,
  ProductCategorySubFamilyMapper,
  ProductCategoryUser,
  ProductUserCategoryMapper,
} from '@/modules/catalogue/model/product-category';
import { SessionModel } from '@/modules/session/model/session-model';
import { RESTClient } from '@/util/rest-client';

/** The shop's categories with their families, and the customer's interests among them. */
@Injectable({ providedIn: 'root' })
export class ProductCategoryService {
  private readonly rest = inject(RESTClient);

  getCategories(session: SessionModel): Observable<ProductCategory[]> {
    return this.rest.getList(RESTConfig.WS_PRODUCT_CATEGORIES, ProductCategoryMapper, session);
  }

  getUserCategories(session: SessionModel): Observable<ProductCategoryUser[]> {
    return this.rest.getList(RESTConfig.WS_PRODUCT_USER_CATEGORIES, ProductUserCategoryMapper, session);
  }

  addUserCategory(
    session: SessionModel,
    category?: Pick<ProductCategoryUser, 'code'>,
  ): Observable<ProductCategoryUser> {
    return this.changeInterest(RESTConfig.WS_PRODUCT_USER_ADD_CATEGORY, session, category);
  }

  removeUserCategory(
    session: SessionModel,
    category?: Pick<ProductCategoryUser, 'code'>,
  ): Observable<ProductCategoryUser> {
    return this.changeInterest(RESTConfig.WS_PRODUCT_USER_REMOVE_CATEGORY, session, category);
  }

  /** The families of a category that the shop shows, in the shop's order. */
  getFamilies(session: SessionModel, categoryCode: string): Observable<ProductCategoryFamily[]> {
    return this.rest
      .get(
        RESTConfig.WS_SEARCH_FAMILIES,
        ProductCategoryFamilyMapper.convertModelToRequest(session.token, categoryCode),
      )
      .pipe(
        map((rows) =>
          ProductCategoryFamilyMapper.convertResponseListToModelList(rows, categoryCode).filter(
            (family) => family.visible === AppConfig.app.defaultYES,
          ),
        ),
      );
  }

  getSubFamilies(
    session: SessionModel,
    categoryCode: string,
    familyCode: string,
  ): Observable<ProductCategorySubFamily[]> {
    const query = ProductCategorySubFamilyMapper.convertModelToRequest(
      session.token,
      categoryCode,
      familyCode,
    );
    return this.rest
      .get(RESTConfig.WS_SEARCH_SUBFAMILIES, query)
      .pipe(map(ProductCategorySubFamilyMapper.convertResponseListToModelList));
  }

  private changeInterest(
    resource: string,
    session: SessionModel,
    category?: Pick<ProductCategoryUser, 'code'>,
  ): Observable<ProductCategoryUser> {
    return this.rest
      .getFirst(resource, ProductUserCategoryMapper.convertModelToRequest(session, category))
      .pipe(map(ProductUserCategoryMapper.convertResponseToModel));
  }
}
