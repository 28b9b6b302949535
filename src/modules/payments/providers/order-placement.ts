import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { AppConfig } from '@/config/config';
import { PurchaseOrder } from '@/modules/orders/model/purchase-order';
import { cartStep, PurchaseLog } from '@/modules/orders/providers/purchase-log';
import { PurchaseOrderService } from '@/modules/orders/providers/purchase-order-service';
import { PlacingError } from '@/modules/payments/model/notice';
import { paymentMethods } from '@/modules/payments/model/paid-order';
import { Placing } from '@/modules/payments/model/payment';
import { DAY_MS } from '@/util/date-utils';
import { textOf } from '@/util/texts';
import { codeKey } from '@/util/wire';

const { app, order: states } = AppConfig;
const { checkout: errors } = AppConfig.err;

const PLACED_STATES: readonly unknown[] = [
  states.PROCESSING_STATUS,
  states.READY_STATUS,
  states.PACKAGE_STATUS,
  states.ONRUTE_STATUS,
  states.DELIVERED,
];

/** How the log announces the final save, by the order's `paymentMethod`. */
const finalSaves: Partial<Record<string, string>> = {
  efectivo: 'CHECKOUT PAGO EN EFECTIVO (CAMBIO DE ESTADO)',
  sinpe: 'CHECKOUT performCheckoutSinpe() (CAMBIO DE ESTADO)',
};

/** Saves an order as paid. Every step that fails rejects with a `PlacingError`. */
@Injectable({ providedIn: 'root' })
export class OrderPlacement {
  private readonly orders = inject(PurchaseOrderService);
  private readonly purchaseLog = inject(PurchaseLog);

  /** A repeated placing skips the first save, which would reopen an order whose final save did arrive. */
  async checkoutOrder(unsaved: PurchaseOrder, placing: Placing): Promise<void> {
    const order = { ...unsaved, confirmationDate: Date.now() };
    if (!placing.repeated && order.paymentMethod !== 'cuotas') await this.saveUnpaid(order, placing);
    await this.savePaid(order, placing);
  }

  /** The first save, after which the shop is asked what it expects to be paid. The order stays open. */
  async saveUnpaid(order: PurchaseOrder, placing?: Placing): Promise<void> {
    const kind = order.paymentMethod === 'sinpe' ? ' SINPE' : '';
    this.log(order, `CHECKOUT (GUARDADO INICIAL PROCESO${kind})`);
    try {
      await this.orders.modifyPurchaseOrder(order);
    } catch (failure) {
      throw this.unsaved(order, `CHECKOUT (GUARDADO INICIAL PROCESO: ERROR${kind})`, failure, placing);
    }
    this.log(order, `CHECKOUT (GUARDADO INICIAL PROCESO: OK${kind})`);

    const information = await firstValueFrom(this.orders.getPurchaseOrderPaymentInfo(order)).catch(
      (failure: unknown) => {
        this.log(order, 'CHECKOUT (OCPAGO: ERROR)', failure);
        throw unplaced(errors.ES001_ERR, placing);
      },
    );
    this.log(order, information ? 'CHECKOUT (OCPAGO: OK)' : 'CHECKOUT (OCPAGO: ERROR)', information);
    if (!information) throw unplaced(errors.ES002_ERR, placing);
  }

  /** Saves an order whose card the bank has turned down, and logs its status. The order stays open. */
  async saveDeclined(order: PurchaseOrder, status: number): Promise<void> {
    const error = String(status);
    await this.saveUnpaid(order);
    this.log(order, 'CHECKOUT (RESULTADO GREENPAY)', { orderId: order.orderId, authorization: '', error });
    this.log(order, 'CHECKOUT (GREENPAY)', { result: false, message: error });
  }

  /**
   * Rejects without an answer: then nobody knows whether the order was saved. One that was placed with another payment
   * than the one with this `authorization` is gone.
   */
  async stateOf(order: PurchaseOrder, authorization?: string): Promise<'open' | 'placed' | 'gone'> {
    const { orderId, creationDate } = order;
    const dates = { startDate: Math.max(0, (creationDate ?? 0) - DAY_MS), finishDate: Date.now() + DAY_MS };
    const unsaved = () => new PlacingError(errors.ES003_ERR, textOf('messages.dataNotSaved'));
    const find = async (search: Pick<PurchaseOrder, 'orderStatus' | 'startDate' | 'finishDate'>) => {
      const orders = await firstValueFrom(this.orders.getPurchaseOrders(search)).catch(() => {
        throw unsaved();
      });
      // The shop may say "nothing" with one blank row.
      return orders.filter((order) => order.orderId);
    };
    const own = (orders: PurchaseOrder[]) => orders.find((listed) => listed.orderId === orderId);

    const history = await find(dates);
    const listed = own(history);
    if (PLACED_STATES.includes(listed?.orderStatus))
      return isPaidElsewhere(order, listed, authorization) ? 'gone' : 'placed';
    const open = states.RECEIVED_STATUS;
    if (listed?.orderStatus === open) return 'open';
    // The history may leave out an order that is still open.
    const pending = await find({ orderStatus: open });
    if (own(pending)?.orderStatus === open) return 'open';
    // Two empty lists say nothing about the order.
    if (history.length + pending.length === 0) throw unsaved();
    return 'gone';
  }

  private async savePaid(unpaid: PurchaseOrder, placing: Placing): Promise<void> {
    const { authorization, receipt, repeated } = placing;
    const byCard = unpaid.paymentMethod === 'tarjeta';
    const order: PurchaseOrder = {
      ...unpaid,
      ...(byCard && { paymentAuthorization: authorization }),
      paymentDone: app.defaultYES,
      orderStatus: states.PROCESSING_STATUS,
    };
    const change = repeated ? 'CAMBIO DE ESTADO X REINTENTO' : 'CAMBIO DE ESTADO';
    const first = byCard && !repeated;
    const card = { orderId: receipt?.['orderId'] ?? order.orderId, authorization, error: '200' };
    if (first) this.log(order, 'CHECKOUT (RESULTADO GREENPAY)', card);
    const step = (!repeated && finalSaves[order.paymentMethod ?? '']) || `CHECKOUT (${change})`;
    this.log(order, first ? step + JSON.stringify(card) : step);
    try {
      const saved = await this.orders.modifyPurchaseOrder(order);
      this.log(order, `CHECKOUT ${first ? 'modifyPurchaseOrder() ' : ''}(${change}: OK)`, saved);
    } catch (failure) {
      throw this.unsaved(order, `CHECKOUT (${change}: ERROR)`, failure, placing);
    }
  }

  private unsaved(order: PurchaseOrder, step: string, failure: unknown, placing?: Placing): PlacingError {
    this.log(order, step);
    this.log(order, step, failure);
    return unplaced(errors.ES003_ERR, placing, textOf('messages.dataNotSaved'));
  }

  private log(order: PurchaseOrder, step: string, record: unknown = order): void {
    this.purchaseLog.addPurchaseLog(cartStep(order.orderId, step), record);
  }
}

/** Whoever has been charged is told so, whichever step has failed; nobody else is. */
const unplaced = (code: string, placing?: Placing, message?: string): PlacingError =>
  new PlacingError(code, placing?.authorization ? textOf(`error.${errors.ES003_ERR}`) : message);

/** Whether the shop has placed the order with another payment than this one. */
function isPaidElsewhere(
  { paymentMethod }: PurchaseOrder,
  placed: PurchaseOrder = {},
  authorization?: string,
): boolean {
  if (!authorization) return false;
  const number = codeKey(placed.paymentAuthorization);
  // Only card payments save an authorization at the shop, so only theirs can be compared.
  const isOther = paymentMethod === paymentMethods.card && number !== '' && number !== codeKey(authorization);
  const way = placed.paymentMethod ?? '';
  // "tarjeta" from the shop proves nothing: the shop may use it for any way to pay.
  const isKnown = way !== paymentMethods.card && Object.values(paymentMethods).includes(way);
  return isOther || (isKnown && way !== paymentMethod);
}
