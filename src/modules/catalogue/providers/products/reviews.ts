import { inject } from '@angular/core';
import { RESTConfig } from '@/config/rest-config';
import {
  ProductRecommendation,
  RecommendationMapper,
} from '@/modules/catalogue/model/product-recommendation';
import { ShopClient } from '@/modules/session/providers/shop-client';

/** What customers say about a product. */
export function productReviews() {
  const shop = inject(ShopClient);

  return {
    /** `userId: null` leaves out who is asking. */
    getProductRecommendations: (request: Pick<ProductRecommendation, 'article' | 'userId'>) =>
      shop.list(RESTConfig.WS_CONSULT_RECOMMENDATION, RecommendationMapper, request),

    addProductRecommendation: (
      review: Pick<ProductRecommendation, 'article' | 'date' | 'stars' | 'detail'>,
    ) => shop.send(RESTConfig.WS_ADD_RECOMMENDATION, RecommendationMapper, review),
  };
}
