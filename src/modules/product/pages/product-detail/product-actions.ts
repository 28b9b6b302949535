import { DestroyRef, inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { AppConfig } from '@/config/config';
import { CartDetailResult } from '@/modules/cart/model/cart-detail-result';
import { CartLines } from '@/modules/cart/providers/cart-lines';
import { Product } from '@/modules/catalogue/model/product';
import { IntcomexService } from '@/modules/catalogue/providers/intcomex-service';
import { SignInReason, ViewUtils } from '@/modules/core/providers/view-utils';
import { ProductHelperService } from '@/modules/product/providers/product-helper-service';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { WishListHelperService } from '@/modules/wish-lists/providers/wish-list-helper-service';
import { FacebookAnalytics } from '@/platform/analytics/facebook-analytics';
import { Navigation } from '@/platform/navigation/navigation';
import { KeyedPressGuard } from '@/util/press-guard';
import { mayBuy } from '@/util/purchase-limit';
import { ProductHistory } from './record/product-history';
import { ProductRecord } from './record/product-record';

const { app, cart } = AppConfig;

/** What a customer does with a product. A guest is asked to sign in, and comes back to the product. */
@Injectable()
export class ProductActions {
  private readonly facebook = inject(FacebookAnalytics);
  private readonly cartLines = inject(CartLines);
  private readonly distributors = inject(IntcomexService);
  private readonly history = inject(ProductHistory);
  private readonly navigation = inject(Navigation);
  private readonly productHelper = inject(ProductHelperService);
  private readonly viewUtils = inject(ViewUtils);
  private readonly wishLists = inject(WishListHelperService);

  private readonly presses = new KeyedPressGuard();

  constructor() {
    // Whoever leaves the product has given up signing in for it, and a later sign-in does not lead back.
    const sessionManager = inject(SessionManagerService);
    inject(DestroyRef).onDestroy(() => sessionManager.setRedirectCallback(null));
  }

  /** The heart of the product shown, or of one in its carousels. */
  toggleWish(product: Product, shownCode: string): Promise<void> {
    const toggle = () => this.wishLists.performWishListAction(product);
    return this.asCustomer('registerToWishList', product.productCode, toggle, shownCode);
  }

  saveForLater(record: ProductRecord, product: Product): Promise<void> {
    return this.asCustomer('registerToSavedProducts', record.code, async () => {
      await this.viewUtils.whileLoading(() => this.productHelper.saveForLater(product), '');
      // What has left the cart no longer counts against the customer's limit.
      if (!this.cartLines.findOrderDetailForProduct(product)) record.unitsInCart.set(0);
    });
  }

  addToCart(record: ProductRecord, quantity: number): Promise<void> {
    return this.asCustomer('registerToAddToCart', record.code, () => this.add(record, quantity));
  }

  showLimitReached(): void {
    this.viewUtils.tell('messages.maxQuantityEmptyLimitError');
  }

  /** Each action on each product is guarded on its own, so that a slow one holds up no other. */
  private asCustomer(
    reason: SignInReason,
    productCode: string,
    step: () => Promise<void>,
    shownCode = productCode,
  ): Promise<void> {
    return this.presses.run(`${reason} ${productCode}`, async () => {
      const comeBack = () => void this.navigation.push('ProductDetailPage', { productCode: shownCode });
      if (await this.viewUtils.requireSignIn(reason, comeBack)) await step();
    });
  }

  private async add(record: ProductRecord, quantity: number): Promise<void> {
    const product = await this.upToDateProduct(record);
    if (!product) return;
    if (quantity < 1) return this.viewUtils.tell('messages.enterValidQty');

    if (product.external === app.defaultYES) {
      record.isStockAwaited.set(true);
      const units = await firstValueFrom(this.distributors.getProductDataIntComex(product));
      record.isStockAwaited.set(false);
      if (!this.history.isInFront(record)) return;
      if (units === null) this.viewUtils.tell('messages.noAnswer');
      else if (units < quantity) this.showAvailable(units);
      else {
        // The customer may have left the app for over a minute while the distributor was asked. The price then counts
        // as outdated and is read again.
        const latest = await this.upToDateProduct(record);
        if (latest) await this.putIntoCart(record, { ...latest, availableUnits: units }, quantity);
      }
    } else if (mayBuy(record.unitsInCart() + quantity, product.maxQuantityToSell)) {
      await this.putIntoCart(record, product, quantity);
    } else {
      this.showLimitReached();
    }
  }

  /** After a return of the app, the product may not have been read again: its price may be yesterday's. */
  private async upToDateProduct({ current }: ProductRecord): Promise<Product | null | undefined> {
    if (current.state() !== 'ready') await this.viewUtils.whileLoading(() => current.load(), '');
    if (current.state() === 'ready') return current.value();
    return void this.viewUtils.tell('messages.noAnswer');
  }

  private async putIntoCart(record: ProductRecord, product: Product, quantity: number): Promise<void> {
    const adding = this.cartLines.addOrUpdateDetail(product, quantity);
    const outcome = await this.viewUtils.whileLoading(() => adding, '');
    this.showResult(outcome);
    if (outcome.result !== cart.RESULT_ALL_ADDED) return;
    record.unitsInCart.set(outcome.itemAlreadyInCar ?? quantity);
    this.facebook.logProduct('fb_mobile_add_to_cart', product);
  }

  private showResult({ result, action, unitsAvailable }: CartDetailResult): void {
    switch (result) {
      case cart.RESULT_ALL_ADDED:
        return this.viewUtils.tell(
          action === cart.ITEM_INSERTED ? 'messages.itemAddedToCart' : 'messages.itemUpdatedToCart',
        );
      case cart.RESULT_NOT_AVAILABLE:
        return this.showAvailable(unitsAvailable);
      default:
        return this.viewUtils.tell('messages.errorItemAddedToCart');
    }
  }

  private showAvailable(units: number): void {
    if (units > 0) this.viewUtils.tell('messages.fewQuantityAvailable', { quantity: units });
    else this.viewUtils.tell('messages.notQuantityAvailable');
  }
}
