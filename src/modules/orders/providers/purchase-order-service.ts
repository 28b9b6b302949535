import { inject, Injectable } from '@angular/core';
import { defer, map, Observable, switchMap } from 'rxjs';
import { AppConfig } from '@/config/config';
import { RESTConfig } from '@/config/rest-config';
import { PurchaseOrder, PurchaseOrderMapper } from '@/modules/orders/model/purchase-order';
import { PurchaseOrderDetail, PurchaseOrderDetailMapper } from '@/modules/orders/model/purchase-order-detail';
import { SessionService } from '@/modules/session/providers/session-service';
import { Device } from '@/platform/device';
import { clean } from '@/util/clean';
import { NativeRESTClient } from '@/util/native-rest-client';
import { RESTClient } from '@/util/rest-client';
import { required } from '@/util/wire';

/** Orders and their lines at the shop. Each stream delivers once; a failed request is the REST client's failure. */
@Injectable({ providedIn: 'root' })
export class PurchaseOrderService {
  private readonly device = inject(Device);
  private readonly nativeRest = inject(NativeRESTClient);
  private readonly rest = inject(RESTClient);
  private readonly session = inject(SessionService);

  getPurchaseOrders(search: PurchaseOrder): Observable<PurchaseOrder[]> {
    return this.rest.getList(RESTConfig.WS_CONSULT_PURCHASE_ORDER, PurchaseOrderMapper, search);
  }

  addPurchaseOrder(order: PurchaseOrder): Observable<PurchaseOrder> {
    return this.rest
      .get(RESTConfig.WS_ADD_PURCHASE_ORDER, PurchaseOrderMapper.convertModelToRequest(order))
      .pipe(map(required(PurchaseOrderMapper.convertResponseToModel, 'Respuesta no es valida')));
  }

  getPurchaseOrderDetail(order: PurchaseOrder): Observable<PurchaseOrderDetail[]> {
    return this.rest.getList(RESTConfig.WS_CONSULT_PRODUCT_PURCHASE_ORDER, PurchaseOrderDetailMapper, order);
  }

  /** Writes a line to the shop's own log, by which failed purchases are traced; it needs a signed-in customer. */
  addSimpleLog(step: string, message: string): Observable<void> {
    return defer(async () => {
      const { userId, token } = this.session.toModel();
      if (!userId) throw new Error('Nobody is signed in');
      const { platform, version } = await this.device.info();
      return {
        id_usuario: userId,
        token,
        fecha: Date.now(),
        dispositivo: platform === 'ios' ? 'ios' : 'android',
        dispositivoVersion: version,
        appVersion: AppConfig.app.version,
        funcionalidad: step,
        trama: clean(message),
      };
    }).pipe(
      switchMap((line) => this.nativeRest.post(RESTConfig.WS_ADD_PURCHASE_LOG, line)),
      map(() => undefined),
    );
  }
}
