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
import { catchError, EMPTY, map, Observable, of, retry, startWith, switchMap, timer } from 'rxjs';
import { Header } from '@/components/header/header';
import { Heard } from '@/components/heard/heard';
import { Icon } from '@/components/icon/icon';
import { ListState } from '@/components/list-state/list-state';
import { Picture } from '@/components/picture/picture';
import { Quantity } from '@/components/quantity/quantity';
import { QuickAccess } from '@/components/quick-access/quick-access';
import { TextPipe } from '@/components/text/text';
import { AppConfig } from '@/config/config';
import { CartCodes } from '@/modules/cart/providers/cart-codes';
import { CartLines } from '@/modules/cart/providers/cart-lines';
import { DefaultPaymentOptions } from '@/modules/cart/providers/default-payment-options';
import { LineProducts, ProductAnswers } from '@/modules/cart/providers/line-products';
import { OpenOrder } from '@/modules/cart/providers/open-order';
import { Reservation } from '@/modules/cart/providers/reservation';
import { isSoldOut } from '@/modules/catalogue/model/availability';
import { Product } from '@/modules/catalogue/model/product';
import { ProductService } from '@/modules/catalogue/providers/product-service';
import { UnfinishedPurchases } from '@/modules/checkout/providers/unfinished-purchases';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { canBeShown } from '@/modules/datasets/data-set';
import { isSettled } from '@/modules/ledger/model/charge';
import { Ledger } from '@/modules/ledger/providers/ledger';
import { isShort, lineAmount } from '@/modules/orders/model/line-amounts';
import { withoutCode } from '@/modules/orders/model/purchase-order';
import { productOf, PurchaseOrderDetail } from '@/modules/orders/model/purchase-order-detail';
import { PurchaseOrderService } from '@/modules/orders/providers/purchase-order-service';
import { PaymentProgress } from '@/modules/payments/components/payment-progress/payment-progress';
import { PaymentReceived } from '@/modules/payments/components/payment-received/payment-received';
import { InstallmentPaymentProvider } from '@/modules/payments/providers/installment-payment-provider';
import { DeviceLock } from '@/modules/security/providers/device-lock';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { useMoney } from '@/modules/session/providers/use-money';
import { Navigation } from '@/platform/navigation/navigation';
import { useScreen } from '@/platform/navigation/use-screen';
import { Events } from '@/util/events';
import { PressGuard } from '@/util/press-guard';
import { StringUtils } from '@/util/string-utils';
import { until } from '@/util/until';
import { growingPause } from '@/util/wait';
import { CartActions } from './cart-actions';
import { CartItem } from './cart-item';
import { OutdatedCart } from './outdated-cart';
import { PurchaseStarter } from './purchase-starter';

const { event } = AppConfig;

type CartState =
  | { kind: 'loading' | 'failed' }
  /** The order has been paid or handed to the shop, which has not confirmed it yet: nothing of it may change. */
  | { kind: 'unfinishedPurchase'; isPaid: boolean }
  /**
   * The customer can change the lines, and this screen saves them. `hasAbandonedCode`: the order still has the
   * promotion code of an earlier checkout, because removing the code has failed.
   */
  | { kind: 'ready'; hasAbandonedCode: boolean }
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
  private readonly codes = inject(CartCodes);
  private readonly events = inject(Events);
  private readonly deviceLock = inject(DeviceLock);
  private readonly installments = inject(InstallmentPaymentProvider);
  private readonly lineProducts = inject(LineProducts);
  private readonly navigation = inject(Navigation);
  private readonly orders = inject(PurchaseOrderService);
  private readonly paymentOptions = inject(DefaultPaymentOptions);
  private readonly ledger = inject(Ledger);
  private readonly products = inject(ProductService);
  private readonly reservation = inject(Reservation);
  private readonly sessionManager = inject(SessionManagerService);
  protected readonly starter = inject(PurchaseStarter);
  private readonly unfinished = inject(UnfinishedPurchases);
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

  private readonly savedProducts = rxResource({
    params: this.customerLoad,
    stream: () =>
      this.events.on(event.ITEM_CHANGED_IN_SAVED_LIST).pipe(
        startWith(undefined),
        switchMap(() => this.readSavedProducts()),
        map((products) => products.filter(canBeShown)),
        startWith([]),
      ),
    defaultValue: [],
  });
  /** Records that are no longer saved. They go at once, not when the list has been read again. */
  private readonly removed = signal<readonly Product[]>([]);
  protected readonly saveItems = computed(() =>
    this.savedProducts.value().filter((product) => !this.removed().includes(product)),
  );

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
    // Earlier purchases are finished first. The open order may be one of them, and the steps below must not change an
    // order that is paid.
    const wentOn = await this.unfinished.finish().catch(() => undefined);
    if (wentOn || !isCurrent()) return;
    if (wentOn === undefined) return this.state.set({ kind: 'failed' });

    void this.deviceLock.ask();
    let products: ProductAnswers | undefined;
    const isLoaded = await this.reservation.reloadCart(() => {
      if (isCurrent()) products = this.lineProducts.ask();
    });
    const entry = await this.ledger.read(this.cart.order().orderId ?? 0).catch(() => null);
    if (!isCurrent()) return;
    if (!isLoaded) return this.state.set({ kind: 'failed' });
    if (isSettled(entry)) {
      return this.state.set({ kind: 'unfinishedPurchase', isPaid: !!entry?.authorization });
    }

    const lenders = this.cartLines.checkCartInstallment()
      ? this.installments.getInstallmentPayments()
      : of([]);
    void this.paymentOptions.checkForDefaultPaymentMethods(lenders);
    const hasAbandonedCode = !(await this.codes.undoAbandonedCode());
    await this.lineProducts.refresh(this.cart.lines(), products);
    await this.reservation.restoreLeftOut();
    if (isCurrent()) this.state.set({ kind: 'ready', hasAbandonedCode });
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
      this.dropSaved(product, await this.actions.addItemToCart(product));
    });
  }

  protected deleteSaved(product: Product): void {
    void this.presses.run(async () =>
      this.dropSaved(product, await this.actions.deleteItemFromSavedList(product)),
    );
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

  /** Repeats a failed request up to three times, because the list of saved products has no retry button. */
  private readSavedProducts(): Observable<Product[]> {
    return this.products.getSavedProducts().pipe(
      retry({ count: 3, delay: (_, failures) => timer(growingPause(2000, failures)) }),
      catchError(() => EMPTY),
    );
  }

  private dropSaved({ key }: Product, isUnsaved: boolean): void {
    if (!isUnsaved) return;
    const records = this.saveItems().filter((product) => product.key === key);
    this.removed.update((removed) => [...removed, ...records]);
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
