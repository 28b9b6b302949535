/*
 * Pages through the products of one group: `retrievePage` hands the page number to the offers
 * service, together with the group's code and the app's default page size.
 */
import { Observable } from 'rxjs';
import { AppConfig } from '@/config/config';
import { Product } from '@/modules/catalogue/model/product';
import { DataSet } from '@/modules/datasets/data-set';
import { HomeOffersService } from './home-offers-service';

/** The products of one aisle of promotions. */
export class GroupedOffersDataSet extends DataSet<Product> {
  constructor(
    private readonly offers: HomeOffersService,
    private readonly groupCode: string,
  ) {
    super();
  }

  protected retrievePage(pageId: number): Observable<Product[]> {
    return this.offers.getProductForGroupSection(this.groupCode, pageId, AppConfig.app.defaultPageSize);
  }
}
