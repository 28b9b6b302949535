import { ProductRecommendation } from '@/modules/catalogue/model/product-recommendation';

/** A review need not name its product: only a row without name, stars and text is blank. */
export function withoutBlankReviews(reviews: readonly ProductRecommendation[]): ProductRecommendation[] {
  return reviews.filter(({ name, stars, detail }) => name?.trim() || stars || detail?.trim());
}
