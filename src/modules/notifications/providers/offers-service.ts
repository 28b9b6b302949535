import { inject, Injectable } from '@angular/core';
import { map, Observable } from 'rxjs';
import { RESTConfig } from '@/config/rest-config';
import { OfferProducts, OfferProductsMapper } from '@/modules/notifications/model/offer-products';
import { Offer, OfferMapper } from '@/modules/catalogue/model/offer';
import { Product, ProductMapper } from '@/modules/catalogue/model/product';
import { RESTClient } from '@/util/rest-client';

/** What the shop offers a customer just now. */
@Injectable({ providedIn: 'root' })
export class OffersService {
  private readonly rest = inject(RESTClient);

  getOffers(request: Partial<Offer>): Observable<Offer[]> {
    return this.rest.getList(RESTConfig.WS_CONSULT_OFFERS, OfferMapper, request);
  }

  getOfferDetail(request: OfferProducts): Observable<Product[]> {
    return this.rest
      .get(RESTConfig.WS_OFFER_PRODUCTS, OfferProductsMapper.convertModelToRequest(request))
      .pipe(map((rows) => ProductMapper.convertResponseListToModelList(rows)));
  }
}
