import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { LineProducts } from '@/modules/cart/providers/line-products';
import { Reservation } from '@/modules/cart/providers/reservation';
import { ExternalOrderLine, OrderStock } from '@/modules/catalogue/model/distributor';
import { IntcomexService } from '@/modules/catalogue/providers/intcomex-service';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { PurchaseOrder } from '@/modules/orders/model/purchase-order';
import { cartStep, logText, PurchaseLog } from '@/modules/orders/providers/purchase-log';
import { distributedLines, distributorLinesOf, PaidOrder } from '@/modules/payments/model/paid-order';
import { textOf } from '@/util/texts';

/** The lines of an order that distributors deliver. */
@Injectable({ providedIn: 'root' })
export class DistributorOrders {
  private readonly distributors = inject(IntcomexService);
  private readonly lineProducts = inject(LineProducts);
  private readonly purchaseLog = inject(PurchaseLog);
  private readonly reservation = inject(Reservation);
  private readonly viewUtils = inject(ViewUtils);

  /** Whether the distributors have what is about to be paid. The cart then marks what they are short of. */
  async check(order: PurchaseOrder): Promise<OrderStock['outcome']> {
    const { outcome, lines } = await this.stock(order, distributorLinesOf(order));
    const limits = distributedLines(order).flatMap(({ key, quantity }, place) => {
      const { isShort, units } = lines[place] ?? {};
      const most = Math.min(units ?? Infinity, (quantity ?? 0) - 1);
      return isShort ? [[key, Math.max(0, most)] as const] : [];
    });
    this.lineProducts.limit(new Map(limits));
    return outcome;
  }

  /**
   * Whether the customer may be asked for a transfer, which nobody can return: the distributors have the goods.
   * Otherwise the customer is told, unless they have left the screen that asks.
   */
  async letTransfer(order: PurchaseOrder, isWanted: () => boolean): Promise<boolean> {
    if (distributedLines(order).length === 0) return true;
    const stock = await this.viewUtils.whileLoading(() => this.check(order));
    if (!isWanted()) return false;
    if (stock === 'short') void this.reservation.endPurchase('short');
    if (stock === 'unknown' && this.viewUtils.requireNetwork())
      this.viewUtils.tell('messages.productsNotAvailable');
    return stock === 'available';
  }

  /**
   * Once the order is placed. It never rejects. `close` is called once the distributors have told their stock, and
   * before they get an order: without an answer they are asked again, but no order is sent twice.
   */
  async checkoutExternalOrder(paid: PaidOrder, close: () => Promise<void>): Promise<void> {
    const { order, distributorLines: data } = paid;
    if (data.length === 0 || !order.orderId) return close();
    const { outcome } = await this.stock(order, data);
    if (outcome === 'unknown') return;
    await close();
    if (outcome === 'short') {
      await this.viewUtils.presentToast(textOf('messages.notEnoughStock'));
    } else {
      await this.distributors.placeOrderExternal({ data, order: order.orderId }).then(
        () => this.log(order, 'RESULTADO: CORRECTO'),
        (failure: unknown) => this.log(order, `RESULTADO ORDEN: ${logText(failure)}`),
      );
    }
  }

  /** It never rejects: without an answer nobody knows. */
  private async stock(order: PurchaseOrder, data: ExternalOrderLine[]): Promise<OrderStock> {
    if (data.length === 0) return { outcome: 'available', lines: [] };
    try {
      return await firstValueFrom(this.distributors.getProductsDataExternalAreAvailableAwait({ data }));
    } catch (failure) {
      this.log(order, `RESULTADO EXIST.: ${logText(failure)}`);
      return { outcome: 'unknown', lines: [] };
    }
  }

  private log(order: PurchaseOrder, outcome: string): void {
    this.purchaseLog.addPurchaseLog(cartStep(order.orderId, `CHECKOUT EXTERNO(${outcome})`), order);
  }
}
