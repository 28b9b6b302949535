import { gateway } from '../payments/gateway';
import { lenderPayments } from '../payments/lenders';
import { sinpe } from '../payments/sinpe';
import type { Resources } from '../resource';
import { accounts } from './accounts';
import { addresses } from './addresses';
import { bannerLists } from './banner-lists';
import { categories } from './categories';
import { coupons } from './coupons';
import { delivery } from './delivery';
import { deviceData } from './device-data';
import { deviceLock } from './device-lock';
import { distributor } from './distributor';
import { giftCards } from './gift-cards';
import { help } from './help';
import { home } from './home';
import { homeGroups } from './home-groups';
import { homeSections } from './home-sections';
import { installments } from './installments';
import { notices } from './notices';
import { offers } from './offers';
import { orderLines } from './order-lines';
import { orders } from './orders';
import { paymentOptions } from './payment-options';
import { productContent } from './product-content';
import { productDetail } from './product-detail';
import { productHistory } from './product-history';
import { profile } from './profile';
import { promotions } from './promotions';
import { refunds } from './refunds';
import { reviews } from './reviews';
import { rewards } from './rewards';
import { savedProducts } from './saved-products';
import { searches } from './search';
import { searchProxy } from './search-proxy';
import { seasons } from './seasons';
import { securityQuestions } from './security-questions';
import { service } from './service';
import { socialSignIn } from './social-sign-in';
import { suggestions } from './suggestions';
import { supermarket } from './supermarket';
import { terms } from './terms';
import { videos } from './videos';
import { wishLists } from './wish-lists';
import { wordList } from './word-list';

/** Every resource of every area; a new area adds its table here. */
export const resources: Resources = {
  ...service,
  ...accounts,
  ...socialSignIn,
  ...securityQuestions,
  ...terms,
  ...profile,
  ...deviceLock,
  ...addresses,
  ...paymentOptions,
  ...wishLists,
  ...savedProducts,
  ...productHistory,
  ...productDetail,
  ...productContent,
  ...videos,
  ...reviews,
  ...installments,
  ...lenderPayments,
  ...gateway,
  ...sinpe,
  ...distributor,
  ...searches,
  ...searchProxy,
  ...wordList,
  ...categories,
  ...bannerLists,
  ...home,
  ...homeGroups,
  ...homeSections,
  ...suggestions,
  ...supermarket,
  ...promotions,
  ...seasons,
  ...orders,
  ...orderLines,
  ...refunds,
  ...coupons,
  ...giftCards,
  ...delivery,
  ...notices,
  ...offers,
  ...rewards,
  ...help,
  ...deviceData,
};
