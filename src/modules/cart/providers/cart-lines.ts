import { computed, inject, Injectable } from '@angular/core';
import { AppConfig } from '@/config/config';
import { CartDetailResult } from '@/modules/cart/model/cart-detail-result';
import { Product } from '@/modules/catalogue/model/product';
import { Ledger } from '@/modules/ledger/providers/ledger';
import { rounded, withinStock, withQuantity } from '@/modules/orders/model/line-amounts';
import { withAmounts } from '@/modules/orders/model/order-choices';
import { isRefused, PurchaseOrderDetail, quantityAtShop } from '@/modules/orders/model/purchase-order-detail';
import { calculate, Totals } from '@/modules/orders/model/totals';
import { PurchaseOrderService } from '@/modules/orders/providers/purchase-order-service';
import { Events } from '@/util/events';
import { OpenOrder } from './open-order';

const { cart, event } = AppConfig;

type Keyed = Pick<PurchaseOrderDetail, 'key'>;

/**
 * The lines of the open order. A product is added or removed at the shop first, and then on the phone. A quantity that
 * the customer changes in the cart shows at once, and is saved afterwards.
 */
@Injectable({ providedIn: 'root' })
export class CartLines {
  private readonly events = inject(Events);
  private readonly cart = inject(OpenOrder);
  private readonly orders = inject(PurchaseOrderService);
  private readonly ledger = inject(Ledger);

  /** A change of it has failed: it may have been bought or changed elsewhere. */
  private doubtfulOrder: number | null = null;

  /** Whether some line can be paid in installments. */
  readonly checkCartInstallment = computed(() =>
    this.cart.lines().some(({ installment }) => installment === AppConfig.app.defaultYES),
  );

  /** Of what is in stock, without delivery. */
  totals({ details, orderDiscount } = this.cart.order()): Totals {
    return calculate({ lines: details ?? [], orderDiscount });
  }

  findOrderDetailForProduct({ key }: Keyed): PurchaseOrderDetail | undefined {
    return this.cart.lines().find((line) => line.key === key);
  }

  /** The cart's lines without these. */
  without(lines: readonly Keyed[]): PurchaseOrderDetail[] {
    const keys = new Set(lines.map(({ key }) => key));
    return this.cart.lines().filter(({ key }) => !keys.has(key));
  }

  async addOrUpdateDetail(product: Product, quantity: number): Promise<CartDetailResult> {
    const unitsAvailable = product.availableUnits ?? 0;
    const outcome = await this.cart.inTurn(async () => {
      // The request sends the line's new total quantity. If that were counted from an outdated line, it would
      // overwrite the quantity that another device has set.
      const orderId = await this.editableOrder({
        anew: this.cart.isOutdated() || this.cart.order().orderId === this.doubtfulOrder,
      });
      if (!orderId) return undefined;
      this.doubtfulOrder = null;
      const line = this.findOrderDetailForProduct(product);
      const action = line ? cart.ITEM_UPDATED : cart.ITEM_INSERTED;
      const wanted = (line?.quantity ?? 0) + quantity;
      if (wanted > unitsAvailable) return { result: cart.RESULT_NOT_AVAILABLE, action };

      const done = await (line
        ? this.updateOrderDetailQuantity({ ...line, orderId }, product, wanted)
        : this.addOrderDetail(orderId, product, wanted));
      if (!done) {
        this.doubtfulOrder = orderId;
        return { result: cart.RESULT_ERROR, action };
      }
      return {
        result: cart.RESULT_ALL_ADDED,
        action,
        itemAlreadyInCar: line && wanted,
      };
    });
    return { result: cart.RESULT_ERROR, action: cart.ITEM_INSERTED, unitsAvailable, ...outcome };
  }

  /** Resolves to whether the cart is rid of the product. */
  async removeOrderDetail(product: Keyed): Promise<boolean> {
    return !!(await this.cart.inTurn(async () => {
      const orderId = await this.editableOrder();
      const line = this.findOrderDetailForProduct(product);
      if (!orderId || !line) return !!orderId;
      const removal = this.orders.deleteProductPurchaseOrder({ ...line, orderId });
      if (!(await this.isDone(removal, { ...line, orderId }, 0))) {
        this.doubtfulOrder = orderId;
        return false;
      }
      this.cart.updateLines(orderId, (lines) => lines.filter(({ key }) => key !== line.key));
      this.events.publish(event.ITEM_CHANGED_IN_CART_LIST);
      // The order's saved discount still includes the discount of the removed line. Without this save, another phone
      // would take that part for a discount on the whole order.
      const { coupon } = this.cart.order();
      if (line.discount && !coupon)
        void this.cart.inTurn(() => this.cart.save(withAmounts(this.cart.order())));
      return true;
    }));
  }

  /** On the phone only, until the lines are saved. */
  saveQuantityForDetailInSession(line: PurchaseOrderDetail, quantity: number): void {
    this.replace([{ ...withQuantity(line, quantity), savedQuantity: quantityAtShop(line) }]);
  }

  /** Drops the lines without units, on the phone only. */
  validateConsistencyOfDetails(): void {
    const { orderId } = this.cart.order();
    this.cart.updateLines(orderId, (lines) => lines.filter(({ quantity }) => (quantity ?? 0) >= 1));
  }

  /**
   * Saves the changed lines, within stock. One that is sold out keeps its quantity at the shop, for the day it is back.
   * Resolves to false when a change of the customer's could not be saved; that change is undone.
   */
  async saveDetailState(): Promise<boolean> {
    const saved = await this.cart.inTurn(async () => {
      const { orderId } = this.cart.order();
      const saves = this.cart.lines().map(async (line) => {
        if (line.relatedProduct && !((line.relatedProduct.availableUnits ?? 0) > 0)) return true;
        const wanted = rounded(withinStock({ ...line, orderId }));
        // Another phone may have changed what this one has not.
        const isKept = wanted.quantity === quantityAtShop(line);
        const quantity = isKept ? quantityAtShop(line) : await this.updateOrderDetail(wanted);
        this.noteSaved(line, quantity ?? 0, orderId);
        return isKept || quantity === wanted.quantity || quantity === line.quantity;
      });
      return (await Promise.all(saves)).every(Boolean);
    });
    return saved ?? true;
  }

  /**
   * Saves the lines at the start of a purchase. Call it inside `inTurn`. Resolves to true if the shop has taken every
   * quantity. Otherwise the purchase must not start, and the cart shows the shop's quantities.
   */
  async save(lines: readonly PurchaseOrderDetail[]): Promise<boolean> {
    const { orderId } = this.cart.order();
    const stored = lines.map((line) => rounded({ ...line, orderId, savedQuantity: null }));
    const saves = stored.map(async (line) => {
      const shown = this.findOrderDetailForProduct(line) ?? line;
      const quantity = await this.updateOrderDetail(line);
      this.noteSaved(shown, quantity, orderId);
      return quantity === line.quantity;
    });
    const agreed = (await Promise.all(saves)).every(Boolean);
    if (agreed) this.replace(stored, orderId);
    return agreed;
  }

  /** Sends the line. Resolves to the quantity that the shop has of it then. */
  async updateOrderDetail(line: PurchaseOrderDetail): Promise<number> {
    const former = quantityAtShop(this.findOrderDetailForProduct(line) ?? line) ?? 0;
    const wanted = line.quantity ?? 0;
    const request = this.orders.modifyPurchaseOrderDetail(line);
    // Whether a save that changes nothing has failed is nobody's matter.
    const isDone = wanted === former ? request.catch(() => null) : this.isDone(request, line, wanted);
    return (await isDone) ? wanted : former;
  }

  /** Puts each line in the place of the one with its product. */
  replace(changed: readonly PurchaseOrderDetail[], orderId = this.cart.order().orderId): void {
    this.cart.updateLines(orderId, (lines) =>
      lines.map((line) => changed.find(({ key }) => key === line.key) ?? line),
    );
  }

  private async editableOrder(how?: { anew: boolean }): Promise<number | null> {
    const orderId = await this.cart.ensureLoaded(how);
    return (await this.ledger.isSettled(orderId)) ? null : orderId;
  }

  /**
   * A request without a response may have arrived all the same, and one is also refused when the shop or another
   * phone has removed the line: then the shop's own lines tell.
   */
  private async isDone(
    request: Promise<PurchaseOrderDetail>,
    { orderId, key }: PurchaseOrderDetail,
    wanted: number,
  ): Promise<boolean> {
    const result = await request.catch(() => null);
    if (result && !isRefused(result)) return true;
    const lines = await this.cart.fetchOrderDetails({ orderId });
    return !!lines && (lines.find((line) => line.key === key)?.quantity ?? 0) === wanted;
  }

  /** The shop has `quantity` of the line now. What the customer has changed since it was sent stays to be saved. */
  private noteSaved(
    sent: PurchaseOrderDetail,
    quantity: number,
    orderId: PurchaseOrderDetail['orderId'],
  ): void {
    const line = this.findOrderDetailForProduct(sent);
    if (!line) return;
    const isChanged = line.quantity !== sent.quantity;
    const saved = isChanged
      ? { ...line, savedQuantity: quantity }
      : { ...withQuantity(line, quantity), savedQuantity: null };
    this.replace([saved], orderId);
  }

  private async addOrderDetail(orderId: number, product: Product, quantity: number): Promise<boolean> {
    const { productCode, key, description, image, isInstallmentAvailable: installment } = product;
    // After a line was removed, another line may already have this number. That does no harm: the number only tells
    // lines of the same product apart, and this product has no line yet.
    const sequence = this.cart.lines().length + 1;
    const empty = {
      orderId,
      productCode,
      key,
      sequence,
      description,
      image,
      installment,
      relatedProduct: product,
    };
    const line = rounded(withQuantity(empty, quantity));
    if (!(await this.isDone(this.orders.addPurchaseOrderDetail(line), line, quantity))) return false;
    this.cart.updateLines(orderId, (lines) => [...lines, line]);
    this.events.publish(event.ITEM_CHANGED_IN_CART_LIST);
    return true;
  }

  private async updateOrderDetailQuantity(
    line: PurchaseOrderDetail,
    product: Product,
    quantity: number,
  ): Promise<boolean> {
    const raised = rounded(withQuantity({ ...line, relatedProduct: product, savedQuantity: null }, quantity));
    if ((await this.updateOrderDetail(raised)) !== quantity) return false;
    this.replace([raised], line.orderId);
    return true;
  }
}
