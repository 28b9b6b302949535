import { InjectionToken } from '@angular/core';
import { productDetails } from './products/details';
import { productLists } from './products/lists';
import { productReviews } from './products/reviews';
import { savedProducts } from './products/saved';
import { productSearches } from './products/searches';
import { storefront } from './products/storefront';

const catalogue = () => ({
  ...storefront(),
  ...productLists(),
  ...productSearches(),
  ...productDetails(),
  ...productReviews(),
  ...savedProducts(),
});

/** The catalogue of the shop's REST API; each subject has its file in `products/`. */
export const ProductService = new InjectionToken('ProductService', {
  providedIn: 'root',
  factory: catalogue,
});
export type ProductService = ReturnType<typeof catalogue>;
