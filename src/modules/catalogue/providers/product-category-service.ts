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
import { ShopClient } from '@/modules/session/providers/shop-client';

/** The shop's categories with their families, and the customer's interests among them. */
@Injectable({ providedIn: 'root' })
export class ProductCategoryService {
  private readonly shop = inject(ShopClient);

  getCategories(): Observable<ProductCategory[]> {
    return this.shop.list(RESTConfig.WS_PRODUCT_CATEGORIES, ProductCategoryMapper);
  }

  getUserCategories(): Observable<ProductCategoryUser[]> {
    return this.shop.list(RESTConfig.WS_PRODUCT_USER_CATEGORIES, ProductUserCategoryMapper);
  }

  addUserCategory({ code }: Pick<ProductCategoryUser, 'code'>): Promise<void> {
    return this.shop.send(RESTConfig.WS_PRODUCT_USER_ADD_CATEGORY, ProductUserCategoryMapper, { code });
  }

  removeUserCategory({ code }: Pick<ProductCategoryUser, 'code'>): Promise<void> {
    return this.shop.send(RESTConfig.WS_PRODUCT_USER_REMOVE_CATEGORY, ProductUserCategoryMapper, { code });
  }

  /** The families of a category that the shop shows, in the shop's order. */
  getFamilies(categoryCode: string): Observable<ProductCategoryFamily[]> {
    return this.shop
      .list(RESTConfig.WS_SEARCH_FAMILIES, ProductCategoryFamilyMapper, { categoryCode })
      .pipe(
        map((families) =>
          families
            .filter(({ visible }) => visible === AppConfig.app.defaultYES)
            .map((family) => ({ ...family, reference: categoryCode })),
        ),
      );
  }

  getSubFamilies(categoryCode: string, familyCode: string): Observable<ProductCategorySubFamily[]> {
    const family = { categoryCode, familyCode };
    return this.shop.list(RESTConfig.WS_SEARCH_SUBFAMILIES, ProductCategorySubFamilyMapper, family);
  }
}
