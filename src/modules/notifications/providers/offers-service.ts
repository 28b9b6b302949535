import { inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { RESTConfig } from '@/config/rest-config';
import { Offer, OfferMapper } from '@/modules/catalogue/model/offer';
import { Product } from '@/modules/catalogue/model/product';
import { OfferProductsMapper } from '@/modules/notifications/model/offer-products';
import { ShopClient } from '@/modules/session/providers/shop-client';

/** What the shop offers a customer just now. */
@Injectable({ providedIn: 'root' })
export class OffersService {
  private readonly shop = inject(ShopClient);

  getOffers(): Observable<Offer[]> {
    return this.shop.list(RESTConfig.WS_CONSULT_OFFERS, OfferMapper);
  }

  /** One page of the offer's products; without a page, all of them. */
  getOfferDetail(offerId: Offer['offerId'], pageId?: number): Observable<Product[]> {
    return this.shop.list(RESTConfig.WS_OFFER_PRODUCTS, OfferProductsMapper, { offerId, pageId });
  }
}
