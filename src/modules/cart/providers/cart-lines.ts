import { Observable } from 'rxjs';
import { PurchaseOrderDetail } from '@/modules/orders/model/purchase-order-detail';
import { Product } from '@/modules/catalogue/model/product';

/** What became of a product that was put into the cart. */
export interface CartDetailResult {
  /** One of the `RESULT_…` codes of `AppConfig.cart`. */
  result: number;
  action: string;
  unitsAvailable: number;
  unitsAdded?: number;
  /** The units that the cart holds of it now, where it held some before. */
  itemAlreadyInCar?: number;
}

/** What can be done with the cart's lines. The cart manager gets these operations with the cart screen. */
export interface CartLines {
  addOrUpdateDetail(product: Product, quantity: number): Observable<CartDetailResult>;
  removeOrderDetail(line: PurchaseOrderDetail): Observable<boolean>;
}
