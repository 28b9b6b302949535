import { inject, Injectable } from '@angular/core';
import { map, Observable } from 'rxjs';
import { RESTConfig } from '@/config/rest-config';
import { PurchaseOrder, PurchaseOrderMapper } from '@/modules/orders/model/purchase-order';
import { PurchaseOrderDetail, PurchaseOrderDetailMapper } from '@/modules/orders/model/purchase-order-detail';
import { RESTClient } from '@/util/rest-client';

/** Orders and their lines at the shop. Each stream delivers once; a failed request is the REST client's failure. */
@Injectable({ providedIn: 'root' })
export class PurchaseOrderService {
  private readonly rest = inject(RESTClient);

  getPurchaseOrders(search: PurchaseOrder): Observable<PurchaseOrder[]> {
    return this.rest
      .get(RESTConfig.WS_CONSULT_PURCHASE_ORDER, PurchaseOrderMapper.convertModelToRequest(search))
      .pipe(map(PurchaseOrderMapper.convertResponseListToModelList));
  }

  addPurchaseOrder(order: PurchaseOrder): Observable<PurchaseOrder> {
    return this.rest
      .get(RESTConfig.WS_ADD_PURCHASE_ORDER, PurchaseOrderMapper.convertModelToRequest(order))
      .pipe(
        map((reply) => {
          if (!reply) throw new Error('Respuesta no es valida');
          return PurchaseOrderMapper.convertResponseToModel(reply);
        }),
      );
  }

  getPurchaseOrderDetail(order: PurchaseOrder): Observable<PurchaseOrderDetail[]> {
    return this.rest
      .get(
        RESTConfig.WS_CONSULT_PRODUCT_PURCHASE_ORDER,
        PurchaseOrderDetailMapper.convertModelToRequest(order),
      )
      .pipe(map(PurchaseOrderDetailMapper.convertResponseListToModelList));
  }
}
