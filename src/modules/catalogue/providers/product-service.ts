import { inject, InjectionToken } from '@angular/core';
import { productDetails } from './products/details';
import { productLists } from './products/lists';
import { productReviews } from './products/reviews';
import { savedProducts } from './products/saved';
import { productSearches } from './products/searches';
import { Storefront } from './products/storefront';

const catalogue = () => ({
  ...inject(Storefront),
  ...productLists(),
  ...productSearches(),
  ...productDetails(),
  ...productReviews(),
  ...savedProducts(),
});

/**
 * The catalogue of the shop's REST API; each subject has its file in `products/`. Code of the first download
 * injects `Storefront` instead, so that the other subjects load with the screens that use them.
 */
export const ProductService = new InjectionToken('ProductService', {
  providedIn: 'root',
  factory: catalogue,
});
export type ProductService = ReturnType<typeof catalogue>;
