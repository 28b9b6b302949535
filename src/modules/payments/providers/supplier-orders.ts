import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { IntcomexService } from '@/modules/catalogue/providers/intcomex-service';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { cartStep, logText, PurchaseLog } from '@/modules/orders/providers/purchase-log';
import { Notice } from '@/modules/payments/model/notice';
import { PaidOrder } from '@/modules/payments/model/paid-order';
import { textOf } from '@/util/texts';

/** The lines of an order that outside suppliers deliver. */
@Injectable({ providedIn: 'root' })
export class SupplierOrders {
  private readonly purchaseLog = inject(PurchaseLog);
  private readonly suppliers = inject(IntcomexService);
  private readonly viewUtils = inject(ViewUtils);

  /** Before a payment that is hard to undo: the notice that stops it, unless the suppliers have the goods. */
  async checkStock(paid: PaidOrder): Promise<Notice | undefined> {
    if (paid.supplierLines.length === 0 || (await this.stock(paid)) === 'available') return undefined;
    return { toast: textOf('messages.productsNotAvailable') };
  }

  /**
   * Once the order is placed. It never rejects. `close` is called once the suppliers have told their stock, and before
   * they get an order: without an answer they are asked again, but no order is sent twice.
   */
  async checkoutExternalOrder(paid: PaidOrder, close: () => Promise<void>): Promise<void> {
    const { order, supplierLines: data } = paid;
    if (data.length === 0 || !order.orderId) return close();
    const stock = await this.stock(paid);
    if (!stock || stock === 'unknown') return;
    await close();
    if (stock === 'short') {
      await this.viewUtils.presentToast(textOf('messages.notEnoughStock'));
    } else {
      await this.suppliers.placeOrderExternal({ data, order: order.orderId }).then(
        () => this.log(paid, 'RESULTADO: CORRECTO'),
        (failure: unknown) => this.log(paid, `RESULTADO ORDEN: ${logText(failure)}`),
      );
    }
  }

  private stock(paid: PaidOrder) {
    return firstValueFrom(
      this.suppliers.getProductsDataExternalAreAvailableAwait({ data: paid.supplierLines }),
    ).catch((failure: unknown) => this.log(paid, `RESULTADO EXIST.: ${logText(failure)}`));
  }

  private log({ order }: PaidOrder, outcome: string): void {
    this.purchaseLog.addPurchaseLog(cartStep(order.orderId, `CHECKOUT EXTERNO(${outcome})`), order);
  }
}
