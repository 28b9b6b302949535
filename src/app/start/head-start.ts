import { AppConfig } from '@/config/config';
import { RESTConfig } from '@/config/rest-config';
import { HomeSectionMapper } from '@/modules/catalogue/model/home-section';
import { ProductPageMapper } from '@/modules/catalogue/model/product';
import { ProductAttributeMapper } from '@/modules/catalogue/model/product-attribute';
import { ProductCategoryMapper } from '@/modules/catalogue/model/product-category';
import { readAhead } from '@/platform/database';
import { requestEarly } from '@/platform/early-requests';

const { defaultPage: pageId, defaultPageSize: pageRows } = AppConfig.app;

/**
 * Asks for what the first home waits for while the phone still loads the app. A customer's lists come later: the shop
 * has to confirm the session first.
 */
export async function requestHome(): Promise<void> {
  requestEarly(RESTConfig.WS_GET_STATUS_DB);
  const principal = await readAhead(AppConfig.rootParams.principal);
  if (principal && principal !== 'null') return;
  requestList(RESTConfig.WS_LOBBY_SECTIONS, HomeSectionMapper.convertModelToRequest({}));
  requestList(
    RESTConfig.WS_LOBBY_SUGGESTED_PRODUCTS,
    ProductPageMapper.convertModelToRequest({ pageId, pageRows }),
  );
  requestList(RESTConfig.WS_PRODUCT_CATEGORIES, ProductCategoryMapper.convertModelToRequest({}));
  requestList(RESTConfig.WS_CONSULT_ATTRIBUTES, ProductAttributeMapper.convertModelToRequest({}));
}

const requestList = (resource: string, query: string) =>
  requestEarly(`${RESTConfig.ENDPOINT}/${resource}?${query}`);
