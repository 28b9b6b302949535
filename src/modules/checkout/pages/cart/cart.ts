import {
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  Injector,
  signal,
  untracked,
} from '@angular/core';
import { rxResource, takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { catchError, map, of } from 'rxjs';
import { Header } from '@/components/header/header';
import { Heard } from '@/components/heard/heard';
import { Icon } from '@/components/icon/icon';
import { ListState } from '@/components/list-state/list-state';
import { Picture } from '@/components/picture/picture';
import { Quantity } from '@/components/quantity/quantity';
import { QuickAccess } from '@/components/quick-access/quick-access';
import { TextPipe } from '@/components/text/text';
import { AppConfig } from '@/config/config';
import { CartLines } from '@/modules/cart/providers/cart-lines';
import { LineProducts } from '@/modules/cart/providers/line-products';
import { OpenOrder } from '@/modules/cart/providers/open-order';
import { Reservation } from '@/modules/cart/providers/reservation';
import { isSoldOut } from '@/modules/catalogue/model/availability';
import { Product } from '@/modules/catalogue/model/product';
import { ProductService } from '@/modules/catalogue/providers/product-service';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { isShort, lineAmount } from '@/modules/orders/model/line-amounts';
import { withoutCode } from '@/modules/orders/model/purchase-order';
import { productOf, PurchaseOrderDetail } from '@/modules/orders/model/purchase-order-detail';
import { PurchaseOrderService } from '@/modules/orders/providers/purchase-order-service';
import { PaymentProgress } from '@/modules/payments/components/payment-progress/payment-progress';
import { PaymentReceived } from '@/modules/payments/components/payment-received/payment-received';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { useMoney } from '@/modules/session/providers/use-money';
import { Navigation } from '@/platform/navigation/navigation';
import { useScreen } from '@/platform/navigation/use-screen';
import { Events } from '@/util/events';
import { PressGuard } from '@/util/press-guard';
import { StringUtils } from '@/util/string-utils';
import { until } from '@/util/until';
import { CartActions } from './cart-actions';
import { CartItem } from './cart-item';
import { CartOpening, OpenedCart } from './cart-opening';
import { OutdatedCart } from './outdated-cart';
import { PurchaseStarter } from './purchase-starter';
import { SavedProducts } from './saved-products';

const { event } = AppConfig;

type CartState =
  | { kind: 'loading' }
  | OpenedCart
  /** The customer moves on. The lines are saved, and look as before until the next screen covers them. */
  | { kind: 'saved' };

/** The cart's lines with their total, one offer, and the products saved for later. */
@Component({
  selector: 'page-cart',
  imports: [
    CartItem,
    Header,
    Heard,
    Icon,
    IonContent,
    ListState,
    PaymentProgress,
    PaymentReceived,
    Picture,
    Quantity,
    QuickAccess,
    TextPipe,
  ],
  templateUrl: './cart.html',
  styleUrl: './cart.scss',
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CartPage {
  private readonly events = inject(Events);
  private readonly lineProducts = inject(LineProducts);
  private readonly navigation = inject(Navigation);
  private readonly opening = inject(CartOpening);
  private readonly orders = inject(PurchaseOrderService);
  private readonly products = inject(ProductService);
  private readonly reservation = inject(Reservation);
  private readonly sessionManager = inject(SessionManagerService);
  protected readonly starter = inject(PurchaseStarter);
  private readonly actions = inject(CartActions);
  private readonly cartLines = inject(CartLines);
  protected readonly cart = inject(OpenOrder);
  protected readonly viewUtils = inject(ViewUtils);

  private readonly screen = useScreen({
    analytics: { name: 'Pantalla de Carrito de Compras', facebook: { id: 'Carrito de Compras' } },
  });

  private readonly money = useMoney();
  private readonly presses = new PressGuard();
  private readonly purchase = new PressGuard();
  protected readonly isAwaitingStock = this.purchase.isBusy;
  private readonly injector = inject(Injector);

  protected readonly amountOf = lineAmount;
  protected readonly isSoldOut = isSoldOut;
  protected readonly productOf = productOf;
  protected readonly authenticated = computed(() => this.sessionManager.isAuthenticated());
  protected readonly state = signal<CartState>({ kind: 'loading' });
  /** The total with which the checkout will begin. */
  private readonly amount = computed(() => {
    const order = this.cart.order();
    // The step-by-step checkout removes a promotion code from the order. The one-screen checkout keeps the code, and so
    // does a paid order.
    const keepsCode = this.isFastCheckoutEnabled.value() || this.state().kind === 'unfinishedPurchase';
    return this.cartLines.totals(keepsCode ? order : withoutCode(order)).total;
  });
  protected readonly total = computed(() => this.money(this.amount()));

  /** How often the cart has been loaded: what stands below the lines is read again with them. */
  private readonly loads = signal(0);
  private readonly customerLoad = computed(() => (this.authenticated() && this.loads()) || undefined);

  protected readonly saved = new SavedProducts(this.customerLoad);

  protected readonly cartBanner = rxResource({
    params: this.customerLoad,
    stream: () =>
      this.products.getCartBanner().pipe(
        map((product) => (StringUtils.isNotEmpty(product?.productCode) ? product : null)),
        catchError(() => of(null)),
      ),
  });
  private readonly isLoading = computed(() => this.state().kind === 'loading');
  /**
   * Whether the cart was shown before its banner had loaded. The banner's place then stays, even if no banner comes, so
   * that the saved products below it do not move.
   */
  protected readonly hasBannerPlace = computed(
    () => !this.isLoading() && untracked(this.cartBanner.isLoading),
  );

  /** The former answer holds while it is read again. */
  private readonly isFastCheckoutEnabled = rxResource({
    params: () => this.authenticated() || undefined,
    stream: () => this.orders.fastCheckotenabled(),
    defaultValue: false,
  });

  private readonly outdated = new OutdatedCart({
    isIdle: () =>
      this.screen.isShown() &&
      !this.presses.isBusy() &&
      ['ready', 'unfinishedPurchase'].includes(this.state().kind),
    amount: this.amount,
    refresh: () => this.refresh(),
  });

  constructor() {
    // An app in the background may be ended without another word.
    this.events
      .on(event.APP_PLATFORM_PAUSE)
      .pipe(takeUntilDestroyed())
      .subscribe(
        () => this.state().kind === 'ready' && !this.presses.isBusy() && void this.actions.saveCartState(),
      );
  }

  ionViewWillEnter(): void {
    void this.load();
  }

  ionViewDidEnter(): void {
    this.viewUtils.requireNetwork();
  }

  ionViewWillLeave(): void {
    if (this.state().kind !== 'ready') return;
    void this.actions.saveCartState();
    this.state.set({ kind: 'saved' });
  }

  /** Coming to the cart ends any purchase under way. */
  protected async load(): Promise<void> {
    const loading: CartState = { kind: 'loading' };
    const isCurrent = () => this.screen.isShown() && this.state() === loading;
    this.state.set(loading);
    this.loads.update((count) => count + 1);
    if (!this.authenticated()) return;

    this.isFastCheckoutEnabled.reload();
    const opened = await this.opening.open(isCurrent);
    if (opened && isCurrent()) this.state.set(opened);
  }

  /** What the customer has changed here is saved first. Resolves to whether the cart can be bought then. */
  private async refresh(): Promise<boolean> {
    this.state.set({ kind: 'loading' });
    await this.actions.saveCartState();
    await this.load();
    await this.lineProducts.counted();
    const cart = this.state();
    return cart.kind === 'ready' && !cart.hasAbandonedCode;
  }

  protected changeQuantity(line: PurchaseOrderDetail, wanted: number): void {
    if (this.presses.isBusy()) return;
    // Two quick taps may come before the screen has been drawn again.
    const current = this.cartLines.findOrderDetailForProduct(line) ?? line;
    if (wanted > (line.quantity ?? 0)) this.actions.increaseQty(current);
    else this.actions.decreaseQty(current);
  }

  protected openProduct(product: Product | ReturnType<typeof productOf>): void {
    void this.navigation.push('ProductDetailPage', { product });
  }

  protected saveForLater(line: PurchaseOrderDetail): void {
    void this.presses.run(() => this.actions.addItemToSavedList(line));
  }

  protected delete(line: PurchaseOrderDetail): void {
    void this.presses.run(() => this.actions.deleteItemFromCart(line));
  }

  protected addToCart(product: Product): void {
    void this.presses.run(async () => {
      if (await this.actions.addItemToCart(product)) this.saved.drop(product);
    });
  }

  protected deleteSaved(product: Product): void {
    void this.presses.run(async () => {
      if (await this.actions.deleteItemFromSavedList(product)) this.saved.drop(product);
    });
  }

  /**
   * Waits until the distributors have told their stock, and then begins the purchase. Meanwhile the customer can still
   * use the cart, and the button shows that it is waiting.
   */
  protected buy(): void {
    void this.purchase.run(async () => {
      const cart = this.state();
      const isCurrent = () => this.state() === cart && this.screen.isShown();
      const shortBefore = this.cart.lines().filter(isShort).length;
      await Promise.race([this.lineProducts.counted(), until(() => !isCurrent(), this.injector)]);
      if (!isCurrent()) return;
      // They see what is missing, and press again.
      if (this.cart.lines().filter(isShort).length > shortBefore)
        return this.viewUtils.tell('messages.someNotAvailable');
      await this.saveCartAndGoNextPage();
    });
  }

  private saveCartAndGoNextPage(): Promise<void> {
    return this.presses.run(async () => {
      if (!this.viewUtils.requireNetwork()) return;
      const cart = this.state();
      // The order is paid or placed, but the shop has not confirmed it yet. Loading the cart tries again to finish it.
      if (cart.kind !== 'ready') return this.load();
      if (cart.hasAbandonedCode) return this.retryUndoingCode();
      const { isShown } = this.screen;
      const isFastCheckoutEnabled = this.isFastCheckoutEnabled.value();
      const reload = () => this.outdated.isSameAfterRefresh();
      const context = { isFastCheckoutEnabled, isShown, reload };
      if (!(await this.starter.start(context))) return;
      if (!isShown()) return this.reservation.stopPurchase();
      this.state.set({ kind: 'saved' });
      const checkout = isFastCheckoutEnabled ? 'FastCheckoutModalPage' : 'PaymentStep1Page';
      if (!(await this.navigation.push(checkout))) await this.load();
    });
  }

  /**
   * Tries again to remove the promotion code that an earlier checkout has left on the order. Without the code the total
   * may be higher, so the customer has to press "Comprar" again.
   */
  private async retryUndoingCode(): Promise<void> {
    await this.viewUtils.whileLoading(() => this.actions.saveCartState());
    await this.load();
    const cart = this.state();
    if (cart.kind === 'ready' && cart.hasAbandonedCode) this.viewUtils.tell('messages.dataNotSaved');
  }
}
