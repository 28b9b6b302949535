import { inject, Injectable } from '@angular/core';
import { AppConfig } from '@/config/config';
import { CartLines } from '@/modules/cart/providers/cart-lines';
import { LineProducts } from '@/modules/cart/providers/line-products';
import { OpenOrder } from '@/modules/cart/providers/open-order';
import { Reservation } from '@/modules/cart/providers/reservation';
import { Product } from '@/modules/catalogue/model/product';
import { ProductService } from '@/modules/catalogue/providers/product-service';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { PurchaseOrderDetail } from '@/modules/orders/model/purchase-order-detail';
import { FacebookAnalytics } from '@/platform/analytics/facebook-analytics';
import { Events } from '@/util/events';
import { mayBuy } from '@/util/purchase-limit';
import { MessageKey, textOf } from '@/util/texts';

const { cart, event } = AppConfig;

/** What a customer does with the cart's lines and with the products saved for later, and what they are told. */
@Injectable({ providedIn: 'root' })
export class CartActions {
  private readonly events = inject(Events);
  private readonly facebook = inject(FacebookAnalytics);
  private readonly lineProducts = inject(LineProducts);
  private readonly lines = inject(CartLines);
  private readonly cart = inject(OpenOrder);
  private readonly products = inject(ProductService);
  private readonly reservation = inject(Reservation);
  private readonly viewUtils = inject(ViewUtils);

  /** Adds one unit on the phone; `saveCartState` saves it at the shop. Returns whether the unit was added. */
  increaseQty(line: PurchaseOrderDetail): boolean {
    if (!line.relatedProduct) return false;
    const { maxQuantityToSell, availableUnits } = line.relatedProduct;
    const wanted = (line.quantity ?? 0) + 1;
    const units = availableUnits ?? 0;
    if (!mayBuy(wanted, maxQuantityToSell)) this.viewUtils.tell('messages.maxQuantityEmptyLimitError');
    else if (wanted > units)
      this.viewUtils.tell(units > 0 ? 'messages.fewQuantityAvailable' : 'messages.notQuantityAvailable', {
        quantity: units,
      });
    else {
      this.lines.saveQuantityForDetailInSession(line, wanted);
      return true;
    }
    return false;
  }

  decreaseQty(line: PurchaseOrderDetail): void {
    this.lines.saveQuantityForDetailInSession(line, Math.max(1, (line.quantity ?? 0) - 1));
  }

  async saveCartState(): Promise<void> {
    if (!(await this.lines.saveDetailState())) this.viewUtils.tell('messages.dataNotSaved');
  }

  async deleteItemFromCart(line: PurchaseOrderDetail): Promise<void> {
    if (!this.viewUtils.requireNetwork()) return;
    if (!(await this.confirm('messages.removeProductTitle', 'messages.removeProduct'))) return;
    const removed = await this.viewUtils.whileLoading(() => this.lines.removeOrderDetail(line));
    this.viewUtils.tell(removed ? 'messages.itemRemoved' : 'messages.dataNotSaved');
  }

  /** Moves the line's product to the saved ones. The line is removed only after the product has been saved. */
  async addItemToSavedList(line: PurchaseOrderDetail): Promise<void> {
    if (!this.viewUtils.requireNetwork()) return;
    if (!(await this.confirm('messages.saveProductTitle', 'messages.saveProduct'))) return;
    const moved = await this.viewUtils.whileLoading(async () => {
      const saving = this.products.addSavedProducts({ article: line.productCode ?? '' });
      return (await this.changeSavedList(saving)) && this.lines.removeOrderDetail(line);
    });
    this.viewUtils.tell(moved ? 'messages.itemSaved' : 'messages.dataNotSaved');
  }

  /** Resolves to whether the product is no longer saved. */
  async deleteItemFromSavedList(product: Product): Promise<boolean> {
    if (!this.viewUtils.requireNetwork()) return false;
    const removed = await this.viewUtils.whileLoading(() => this.unsave(product));
    if (!removed) this.viewUtils.tell('messages.dataNotSaved');
    return removed;
  }

  /**
   * Adds one unit of a saved product, or of the product in the banner, to the cart. Then removes the product from the
   * saved ones. Resolves to whether both have worked.
   */
  async addItemToCart(product: Product): Promise<boolean> {
    if (!this.viewUtils.requireNetwork() || !(await this.viewUtils.requireSignIn('wishCreateAccount')))
      return false;
    // The indicator stays until the last response. A press on "Comprar" before that would be ignored.
    return this.viewUtils.whileLoading(async () => {
      const line = this.lines.findOrderDetailForProduct(product);
      const added = line
        ? this.increaseQty({ ...line, relatedProduct: line.relatedProduct ?? product })
        : await this.addToCart(product);
      if (!added) return false;
      this.facebook.logProduct('fb_mobile_add_to_cart', product);
      return this.unsave(product);
    });
  }

  private async addToCart(product: Product): Promise<boolean> {
    const { result } = await this.lines.addOrUpdateDetail(await this.lineProducts.withStock(product), 1);
    if (result !== cart.RESULT_ALL_ADDED) {
      this.viewUtils.tell(
        result === cart.RESULT_NOT_AVAILABLE
          ? 'messages.notQuantityAvailable'
          : 'messages.errorItemAddedToCart',
      );
      return false;
    }
    await this.cart.fetchActiveOrder();
    await this.lineProducts.refresh();
    await this.reservation.restoreLeftOut();
    this.viewUtils.tell('messages.itemAddedToCart');
    return true;
  }

  private unsave({ productCode, searchPaginationId }: Product): Promise<boolean> {
    return this.changeSavedList(
      this.products.deleteSavedProducts({ article: productCode, searchPaginationId }),
    );
  }

  private async changeSavedList(change: Promise<unknown>): Promise<boolean> {
    if (!(await change.catch(() => null))) return false;
    this.events.publish(event.ITEM_CHANGED_IN_SAVED_LIST);
    return true;
  }

  private confirm(header: MessageKey, message: MessageKey): Promise<boolean> {
    return this.viewUtils.showConfirm(textOf(message), undefined, { header: textOf(header) });
  }
}
