import { AppConfig } from '@/config/config';
import { ProductAttribute } from '@/modules/catalogue/model/product-attribute';
import { ProductCategory, ProductCategoryUser } from '@/modules/catalogue/model/product-category';
import { sessionDataSet } from '@/modules/session/providers/session-data-set';
import { StringUtils } from '@/util/string-utils';
import { ProductCategoryService } from './product-category-service';
import { ProductService } from './product-service';

declare module '@/modules/session/model/session-keys' {
  interface SessionLists {
    [AppConfig.session.PRODUCT_CATEGORY]: ProductCategory;
    [AppConfig.session.USER_PRODUCT_CATEGORY]: ProductCategoryUser;
    [AppConfig.session.PRODUCT_ATTRIBUTES]: ProductAttribute;
  }
}

export const ProductCategorySessionDataSetService = sessionDataSet(AppConfig.session.PRODUCT_CATEGORY, {
  service: () => ProductCategoryService,
  load: (service) => service.getCategories(),
  isFilled: (category) => StringUtils.isNotEmpty(category.code),
  isForHome: true,
});

export const ProductUserCategorySessionDataSetService = sessionDataSet(
  AppConfig.session.USER_PRODUCT_CATEGORY,
  {
    service: () => ProductCategoryService,
    load: (service) => service.getUserCategories(),
    isFilled: (category) => StringUtils.isNotEmpty(category.code),
  },
);

export const ProductAttributeSessionDataSetService = sessionDataSet(AppConfig.session.PRODUCT_ATTRIBUTES, {
  service: () => ProductService,
  load: (service) => service.getAttributes(),
  isFilled: (attribute) => StringUtils.isNotEmpty(attribute.attributeId),
  isForHome: true,
});
