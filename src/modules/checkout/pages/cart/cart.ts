import { ChangeDetectionStrategy, Component, computed, inject, input, signal } from '@angular/core';
import { rxResource, takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { TranslatePipe } from '@ngx-translate/core';
import { catchError, EMPTY, firstValueFrom, map, of, startWith, switchMap } from 'rxjs';
import { Header } from '@/components/header/header';
import { Icon } from '@/components/icon/icon';
import { ListState } from '@/components/list-state/list-state';
import { Picture } from '@/components/picture/picture';
import { Quantity } from '@/components/quantity/quantity';
import { QuickAccess } from '@/components/quick-access/quick-access';
import { AppConfig } from '@/config/config';
import { CartCodes } from '@/modules/cart/providers/cart-codes';
import { CartLines } from '@/modules/cart/providers/cart-lines';
import { DefaultPaymentOptions } from '@/modules/cart/providers/default-payment-options';
import { LineProducts } from '@/modules/cart/providers/line-products';
import { OpenOrder } from '@/modules/cart/providers/open-order';
import { Reservation } from '@/modules/cart/providers/reservation';
import { isSoldOut } from '@/modules/catalogue/model/availability';
import { Product } from '@/modules/catalogue/model/product';
import { ProductService } from '@/modules/catalogue/providers/product-service';
import { UnfinishedPurchases } from '@/modules/checkout/providers/unfinished-purchases';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { canBeShown } from '@/modules/datasets/data-set';
import { isSettled, LedgerEntry } from '@/modules/ledger/model/charge';
import { Ledger } from '@/modules/ledger/providers/ledger';
import { lineAmount } from '@/modules/orders/model/line-amounts';
import { productOf, PurchaseOrderDetail } from '@/modules/orders/model/purchase-order-detail';
import { PurchaseOrderService } from '@/modules/orders/providers/purchase-order-service';
import { PaymentProgress } from '@/modules/payments/components/payment-progress/payment-progress';
import { PaymentReceived } from '@/modules/payments/components/payment-received/payment-received';
import { InstallmentPaymentProvider } from '@/modules/payments/providers/installment-payment-provider';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { useMoney } from '@/modules/session/providers/use-money';
import { Navigation } from '@/platform/navigation/navigation';
import { useScreen } from '@/platform/navigation/use-screen';
import { Events } from '@/util/events';
import { PressGuard } from '@/util/press-guard';
import { StringUtils } from '@/util/string-utils';
import { CartActions } from './cart-actions';
import { CartItem } from './cart-item';
import { PurchaseContext, PurchaseStarter } from './purchase-starter';

const { event } = AppConfig;

/** The cart's lines with their total, one offer, and the products saved for later. */
@Component({
  selector: 'page-cart',
  imports: [
    CartItem,
    Header,
    Icon,
    IonContent,
    ListState,
    PaymentProgress,
    PaymentReceived,
    Picture,
    Quantity,
    QuickAccess,
    TranslatePipe,
  ],
  templateUrl: './cart.html',
  styleUrl: './cart.scss',
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CartPage {
  private readonly codes = inject(CartCodes);
  private readonly events = inject(Events);
  private readonly installments = inject(InstallmentPaymentProvider);
  private readonly lineProducts = inject(LineProducts);
  private readonly navigation = inject(Navigation);
  private readonly orders = inject(PurchaseOrderService);
  private readonly paymentOptions = inject(DefaultPaymentOptions);
  private readonly ledger = inject(Ledger);
  private readonly products = inject(ProductService);
  private readonly reservation = inject(Reservation);
  private readonly sessionManager = inject(SessionManagerService);
  private readonly starter = inject(PurchaseStarter);
  private readonly unfinished = inject(UnfinishedPurchases);
  private readonly actions = inject(CartActions);
  private readonly cartLines = inject(CartLines);
  protected readonly open = inject(OpenOrder);
  protected readonly viewUtils = inject(ViewUtils);

  /** "sidebar" when the side menu has opened it. */
  readonly flags = input<string>();

  private readonly screen = useScreen({
    back: () => this.navigation.pop(this.flags() === 'sidebar' ? {} : { keepHomeTab: true }),
    analytics: { name: 'Pantalla de Carrito de Compras', facebook: { id: 'Carrito de Compras' } },
  });

  private readonly money = useMoney();
  private readonly presses = new PressGuard();

  protected readonly amountOf = lineAmount;
  protected readonly isSoldOut = isSoldOut;
  protected readonly productOf = productOf;
  protected readonly authenticated = computed(() => this.sessionManager.isAuthenticated());
  protected readonly state = signal<'loading' | 'failed' | 'loaded'>('loading');
  /** The order has been paid or handed to the shop, which has not confirmed it yet: nothing of it may change. */
  protected readonly unfinishedPurchase = signal<LedgerEntry | null>(null);
  protected readonly total = computed(() => this.money(this.cartLines.totals().total));

  private readonly customerVisit = computed(
    () => (this.authenticated() && this.screen.visits()) || undefined,
  );

  private readonly savedProducts = rxResource({
    params: this.customerVisit,
    stream: () =>
      this.events.on(event.ITEM_CHANGED_IN_SAVED_LIST).pipe(
        startWith(undefined),
        switchMap(() => this.products.getSavedProducts().pipe(catchError(() => EMPTY))),
        map((products) => products.filter(canBeShown)),
        startWith([]),
      ),
    defaultValue: [],
  });
  /** Records that are no longer saved. They go at once, not when the list has been read again. */
  private readonly unsaved = signal<readonly Product[]>([]);
  protected readonly saveItems = computed(() =>
    this.savedProducts.value().filter((product) => !this.unsaved().includes(product)),
  );

  protected readonly cartBanner = rxResource({
    params: this.customerVisit,
    stream: () =>
      this.products.getCartBanner().pipe(
        map((product) => (StringUtils.isNotEmpty(product?.productCode) ? product : null)),
        catchError(() => of(null)),
      ),
  });

  private readonly purchase: PurchaseContext = {
    deviceLocked: true,
    isFastCheckoutEnabled: false,
    isShown: this.screen.isShown,
  };
  private loads = 0;
  private hasAbandonedCode = false;
  /** The shop has the lines as they are shown, or they are not this screen's to save. */
  private cartStateSaved = true;

  constructor() {
    // An app in the background may be ended without another word.
    this.events
      .on(event.APP_PLATFORM_PAUSE)
      .pipe(takeUntilDestroyed())
      .subscribe(() => !this.cartStateSaved && !this.presses.isBusy() && void this.actions.saveCartState());
  }

  ionViewWillEnter(): void {
    void this.load();
  }

  ionViewDidEnter(): void {
    this.viewUtils.requireNetwork();
  }

  ionViewWillLeave(): void {
    this.loads++;
    if (!this.cartStateSaved) void this.actions.saveCartState();
    this.cartStateSaved = true;
  }

  /** Coming to the cart ends any purchase under way. */
  protected async load(): Promise<void> {
    const load = ++this.loads;
    const isCurrent = () => load === this.loads;
    this.state.set('loading');
    this.cartStateSaved = true;
    if (!this.authenticated()) return;

    void firstValueFrom(this.orders.fastCheckotenabled()).then((isOn) => {
      if (isCurrent()) this.purchase.isFastCheckoutEnabled = isOn;
    });
    // First of all: a purchase that is paid or placed must be left as it is.
    const wentOn = await this.unfinished.finish().catch(() => undefined);
    if (wentOn || !isCurrent()) return;
    if (wentOn === undefined) return this.state.set('failed');

    const [deviceLocked] = await Promise.all([
      this.starter.isDeviceLocked(),
      this.reservation.stopPurchase(),
    ]);
    if (!isCurrent()) return;
    this.purchase.deviceLocked = deviceLocked;

    const isLoaded = await this.open.fetchActiveOrder();
    const entry = await this.ledger.read(this.open.order().orderId ?? 0).catch(() => null);
    if (!isCurrent()) return;
    if (!isLoaded) return this.state.set('failed');
    this.unfinishedPurchase.set(isSettled(entry) ? entry : null);
    if (this.unfinishedPurchase()) return this.state.set('loaded');

    const lenders = this.cartLines.checkCartInstallment()
      ? this.installments.getInstallmentPayments()
      : of([]);
    void this.paymentOptions.checkForDefaultPaymentMethods(lenders);
    this.hasAbandonedCode = !(await this.codes.undoAbandonedCode());
    await this.lineProducts.refresh();
    await this.reservation.restoreLeftOut();
    if (!isCurrent()) return;
    this.state.set('loaded');
    this.cartStateSaved = false;
  }

  protected changeQuantity(line: PurchaseOrderDetail, wanted: number): void {
    if (this.presses.isBusy()) return;
    // Two quick taps may come before the screen has been drawn again.
    const current = this.open.lines().find(({ productCode }) => productCode === line.productCode) ?? line;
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
    void this.presses.run(async () => this.dropSaved(product, await this.actions.addItemToCart(product)));
  }

  protected deleteSaved(product: Product): void {
    void this.presses.run(async () =>
      this.dropSaved(product, await this.actions.deleteItemFromSavedList(product)),
    );
  }

  protected saveCartAndGoNextPage(): void {
    void this.presses.run(async () => {
      if (!this.viewUtils.requireNetwork()) return;
      // Opening the cart finishes what it can, so that is all there is to do once more.
      if (this.unfinishedPurchase()) return this.load();
      if (this.hasAbandonedCode) return this.retryUndoingCode();
      if (!(await this.starter.start(this.purchase))) return;
      this.cartStateSaved = true;
      if (!this.screen.isShown()) await this.reservation.stopPurchase();
      else if (!(await this.starter.openCheckout(this.purchase))) await this.load();
    });
  }

  private dropSaved({ productCode }: Product, isUnsaved: boolean): void {
    if (!isUnsaved) return;
    const records = this.saveItems().filter((product) => product.productCode === productCode);
    this.unsaved.update((unsaved) => [...unsaved, ...records]);
  }

  /** The checkout's first save would drop the code and keep its discount. Without it the total is another one. */
  private async retryUndoingCode(): Promise<void> {
    await this.viewUtils.whileLoading(() => this.actions.saveCartState());
    await this.load();
    if (this.hasAbandonedCode) this.viewUtils.tell('messages.dataNotSaved');
  }
}
