import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { OrderStock } from '@/modules/catalogue/model/distributor';
import { IntcomexService } from '@/modules/catalogue/providers/intcomex-service';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { PurchaseOrder } from '@/modules/orders/model/purchase-order';
import { cartStep, logText, PurchaseLog } from '@/modules/orders/providers/purchase-log';
import { PaidOrder } from '@/modules/payments/model/paid-order';
import { textOf } from '@/util/texts';

/** The lines of an order that outside suppliers deliver. */
@Injectable({ providedIn: 'root' })
export class SupplierOrders {
  private readonly purchaseLog = inject(PurchaseLog);
  private readonly suppliers = inject(IntcomexService);
  private readonly viewUtils = inject(ViewUtils);

  /** Whether the suppliers have the goods. It never rejects: without an answer nobody knows. */
  async stock({
    order,
    supplierLines: data,
  }: Pick<PaidOrder, 'order' | 'supplierLines'>): Promise<OrderStock> {
    if (data.length === 0) return 'available';
    try {
      return await firstValueFrom(this.suppliers.getProductsDataExternalAreAvailableAwait({ data }));
    } catch (failure) {
      this.log(order, `RESULTADO EXIST.: ${logText(failure)}`);
      return 'unknown';
    }
  }

  /**
   * Once the order is placed. It never rejects. `close` is called once the suppliers have told their stock, and before
   * they get an order: without an answer they are asked again, but no order is sent twice.
   */
  async checkoutExternalOrder(paid: PaidOrder, close: () => Promise<void>): Promise<void> {
    const { order, supplierLines: data } = paid;
    if (data.length === 0 || !order.orderId) return close();
    const stock = await this.stock(paid);
    if (stock === 'unknown') return;
    await close();
    if (stock === 'short') {
      await this.viewUtils.presentToast(textOf('messages.notEnoughStock'));
    } else {
      await this.suppliers.placeOrderExternal({ data, order: order.orderId }).then(
        () => this.log(order, 'RESULTADO: CORRECTO'),
        (failure: unknown) => this.log(order, `RESULTADO ORDEN: ${logText(failure)}`),
      );
    }
  }

  private log(order: PurchaseOrder, outcome: string): void {
    this.purchaseLog.addPurchaseLog(cartStep(order.orderId, `CHECKOUT EXTERNO(${outcome})`), order);
  }
}
