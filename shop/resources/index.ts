import type { Resources } from '../resource';
import { accounts } from './accounts';
import { addresses } from './addresses';
import { catalogue } from './catalogue';
import { deviceLock } from './device-lock';
import { distributor } from './distributor';
import { home } from './home';
import { installments } from './installments';
import { orders } from './orders';
import { paymentOptions } from './payment-options';
import { productContent } from './product-content';
import { productDetail } from './product-detail';
import { productHistory } from './product-history';
import { profile } from './profile';
import { reviews } from './reviews';
import { savedProducts } from './saved-products';
import { service } from './service';
import { socialSignIn } from './social-sign-in';
import { wishLists } from './wish-lists';

/** Every resource of every area; a new area adds its table here. */
export const resources: Resources = {
  ...service,
  ...accounts,
  ...socialSignIn,
  ...profile,
  ...deviceLock,
  ...addresses,
  ...paymentOptions,
  ...wishLists,
  ...savedProducts,
  ...productHistory,
  ...productDetail,
  ...productContent,
  ...reviews,
  ...installments,
  ...distributor,
  ...catalogue,
  ...home,
  ...orders,
};
