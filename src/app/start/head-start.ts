import { AppConfig } from '@/config/config';
import { RESTConfig } from '@/config/rest-config';
import { CarruselImageMapper } from '@/modules/catalogue/model/carrusel-image';
import { HomeSectionMapper } from '@/modules/catalogue/model/home-section';
import { ProductPageMapper } from '@/modules/catalogue/model/product';
import { ProductAttributeMapper } from '@/modules/catalogue/model/product-attribute';
import { ProductCategoryMapper } from '@/modules/catalogue/model/product-category';
import { SessionStatusMapper } from '@/modules/security/model/session-mappers';
import { isSignedIn, User } from '@/modules/session/model/user';
import { requestEarly } from '@/platform/http/early-requests';
import { readAhead } from '@/platform/storage/database';
import { hasSecureStorage, readSecurely } from '@/platform/storage/keychain-plugin';

const { defaultPage: pageId, defaultPageSize: pageRows } = AppConfig.app;
const { principal: PRINCIPAL } = AppConfig.rootParams;

/**
 * Asks for what the first screen waits for while the phone still loads the app: a guest's home, or whether the shop
 * still knows the customer's session, without which their home is not asked for.
 */
export async function requestHome(): Promise<void> {
  requestEarly(RESTConfig.WS_GET_STATUS_DB);
  const customer = await storedCustomer();
  if (isSignedIn(customer)) {
    request(RESTConfig.WS_SESSION_STATUS, SessionStatusMapper.convertModelToRequest(customer));
    return;
  }
  request(RESTConfig.WS_LOBBY_SECTIONS, HomeSectionMapper.convertModelToRequest({}));
  request(
    RESTConfig.WS_LOBBY_SUGGESTED_PRODUCTS,
    ProductPageMapper.convertModelToRequest({ pageId, pageRows }),
  );
  request(RESTConfig.WS_GENERAL_CARRUSEL, CarruselImageMapper.convertModelToRequest({}));
  request(RESTConfig.WS_LOBBY_MAIN_CARRUSEL, CarruselImageMapper.convertModelToRequest({}));
  request(RESTConfig.WS_PRODUCT_CATEGORIES, ProductCategoryMapper.convertModelToRequest({}));
  request(RESTConfig.WS_CONSULT_ATTRIBUTES, ProductAttributeMapper.convertModelToRequest({}));
}

async function storedCustomer(): Promise<User | null> {
  const stored = await readAhead(PRINCIPAL);
  return (stored && hasSecureStorage() ? await readSecurely(PRINCIPAL) : stored) as User | null;
}

const request = (resource: string, query: string) =>
  requestEarly(`${RESTConfig.ENDPOINT}/${resource}?${query}`);
