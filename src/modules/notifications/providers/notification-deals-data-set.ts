import { Observable } from 'rxjs';
import { Offer } from '@/modules/catalogue/model/offer';
import { Product } from '@/modules/catalogue/model/product';
import { DataSet } from '@/modules/datasets/data-set';
import { OffersService } from './offers-service';

/** The products of one offer. The shop decides how long its pages are. */
export class NotificationDealsDataSet extends DataSet<Product> {
  constructor(
    private readonly offers: OffersService,
    private readonly dealCode: Offer['offerId'],
  ) {
    super();
  }

  protected retrievePage(pageId: number): Observable<Product[]> {
    return this.offers.getOfferDetail(this.dealCode, pageId);
  }
}
