import { inject, Injectable, signal } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { AppConfig } from '@/config/config';
import { CartCodes } from '@/modules/cart/providers/cart-codes';
import { CartLines } from '@/modules/cart/providers/cart-lines';
import { LineProducts } from '@/modules/cart/providers/line-products';
import { OpenOrder } from '@/modules/cart/providers/open-order';
import { PurchaseEnd, PurchaseStart, Reservation } from '@/modules/cart/providers/reservation';
import { CheckoutState } from '@/modules/checkout/providers/checkout-state';
import { RequiredUpdate } from '@/modules/core/providers/required-update';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { nextStep } from '@/modules/ledger/model/charge';
import { Ledger } from '@/modules/ledger/providers/ledger';
import { withAmounts } from '@/modules/orders/model/order-choices';
import { PurchaseOrderDetail } from '@/modules/orders/model/purchase-order-detail';
import { cartStep, PurchaseLog } from '@/modules/orders/providers/purchase-log';
import {
  PAYMENT_FAILED,
  PAYMENT_UNKNOWN,
  sentences,
  TRANSFER_ONCE,
} from '@/modules/payments/model/payment-messages';
import { wayToPay } from '@/modules/profile/model/way-to-pay';
import { DeviceLock } from '@/modules/security/providers/device-lock';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { Dialogs } from '@/platform/dialogs';
import { Navigation } from '@/platform/navigation/navigation';
import { withoutSeparators } from '@/util/masks';
import { mayBuy } from '@/util/purchase-limit';
import { textOf } from '@/util/texts';
import { wait } from '@/util/wait';

const { app, session } = AppConfig;

/** How long the toast about the missing products shows before the question covers it. */
const QUESTION_DELAY_MS = 1000;
const QUESTION_TIMEOUT_MS = 20_000;

/** What the customer reads when another device has changed the order, or when a distributor has too few units. */
const endMessages = { changed: 'messages.orderUpdated', short: 'messages.productsNotAvailable' } as const;

/** What the cart screen knows when "Comprar" is pressed. */
export interface PurchaseContext {
  isFastCheckoutEnabled: boolean;
  /** Whether the customer is still looking at the cart. */
  isShown(): boolean;
  /** Reads the cart again. Resolves to whether its products, quantities and total are the same as before. */
  reload(): Promise<boolean>;
}

const isLongEnough = (text?: string | null) => withoutSeparators(text).length >= 8;

/** Handles a press of "Comprar": checks the cart, asks the customer for missing data, and reserves the units. */
@Injectable({ providedIn: 'root' })
export class PurchaseStarter {
  private readonly cartLines = inject(CartLines);
  private readonly codes = inject(CartCodes);
  private readonly cart = inject(OpenOrder);
  private readonly checkout = inject(CheckoutState);
  private readonly deviceLock = inject(DeviceLock);
  private readonly dialogs = inject(Dialogs);
  private readonly ledger = inject(Ledger);
  private readonly lineProducts = inject(LineProducts);
  private readonly navigation = inject(Navigation);
  private readonly purchaseLog = inject(PurchaseLog);
  private readonly reservation = inject(Reservation);
  private readonly sessionManager = inject(SessionManagerService);
  private readonly update = inject(RequiredUpdate);
  private readonly viewUtils = inject(ViewUtils);

  /** A text for screen readers: the purchase has run out of time. Set only if no toast says why the cart has opened. */
  readonly reason = signal('');

  constructor() {
    this.reservation.setExpirationCallback((end) => void this.returnToCart(end));
  }

  /** Resolves to whether the lines are reserved and saved, and the countdown runs. */
  start(context: PurchaseContext): Promise<boolean> {
    this.reason.set('');
    // An earlier press may have left an address here, and the customer may have changed or deleted it since.
    this.checkout.address.set(null);
    return this.prepare(context);
  }

  private async prepare(context: PurchaseContext, isIdentified = false): Promise<boolean> {
    if (context.isFastCheckoutEnabled && !(await this.fetchDefaultAddress())) return false;
    // A phone without an id may not buy, because the shop cannot tell whether it has barred this phone.
    const isLetBuy = !!this.sessionManager.get(session.DEVICE_UNIQUE_ID) && (await this.deviceLock.letsBuy());
    const objection = isLetBuy ? this.objection() : textOf('messages.lockedDeviceMessage');
    if (objection) {
      void this.viewUtils.presentToast(objection);
      return false;
    }
    if (!(await this.update.isUpToDate()) || !(isIdentified || (await this.isIdentified()))) return false;
    // The customer may have left the app for a while to look up their identification. The cart is then read again, but
    // the identification form does not open again: what the customer has entered there is enough, even a passport that
    // `isIdentified` finds too short.
    if (this.cart.isOutdated()) return (await context.reload()) && this.prepare(context, true);
    return this.reserve(context);
  }

  /**
   * Puts an address of the customer on the order, and resolves to whether there is one. A customer without any has to
   * add one here, because the one-screen checkout has no step for it.
   */
  private async fetchDefaultAddress(): Promise<boolean> {
    let addresses = await this.readAddresses();
    while (addresses?.length === 0) {
      const result = await this.navigation.openModal('AddressBookSelectionPage', { fastcheckout: true });
      if (result === 'cancel') return false;
      if (result) this.checkout.address.set(result);
      addresses = await this.readAddresses();
      // The customer has pressed the back button, so the modal must not open again.
      if (result === undefined) break;
    }
    const address = this.checkout.address() ?? addresses?.at(0);
    if (address) this.cart.update((order) => ({ ...order, addressId: address.directionId }));
    return !!address;
  }

  private async readAddresses() {
    // The request starts first, so that it does not wait for the indicator.
    const reading = firstValueFrom(this.sessionManager.getDataSet(session.DELIVERY_ADDRESS)).catch(
      () => null,
    );
    const addresses = await this.viewUtils.whileLoading(() => reading);
    if (!addresses) this.viewUtils.tell('messages.noAnswer');
    return addresses;
  }

  private objection(): string | undefined {
    this.cartLines.validateConsistencyOfDetails();
    // The total is not checked, because a gift card may have reduced it to 0.
    if (this.cartLines.totals().subtotal <= 0) return textOf('messages.cartIsEmpty');
    const excess = this.cart
      .lines()
      .find(({ quantity, relatedProduct }) => !mayBuy(quantity ?? 0, relatedProduct?.maxQuantityToSell));
    return (
      excess && `${textOf('messages.maxQuantityEmptyLimitError2')} (${excess.relatedProduct?.description})`
    );
  }

  private async isIdentified(): Promise<boolean> {
    this.logCustomer('INICIANDO COMPRA');
    const { identification, phone } = this.sessionManager.getPrincipal() ?? {};
    if (isLongEnough(identification) && isLongEnough(phone)) return true;
    const closed = await this.navigation.openModal('EditProfileIdentificationPage');
    if (closed?.result !== app.defaultYES) return false;
    this.logCustomer('ACTUALIZADO CON DATOS FALTANTES');
    return true;
  }

  private async reserve(context: PurchaseContext): Promise<boolean> {
    const start = await this.viewUtils.whileLoading(async () => {
      const start = await this.reservation.startPurchase();
      if (start.outcome === 'short') {
        // The reserved lines are left out: the catalogue no longer counts their units as available.
        await this.lineProducts.refresh(this.cartLines.without(start.acceptedProducts));
      }
      return start;
    });
    if (start.outcome === 'changed') {
      // If the visible cart has changed, `reload` itself tells the customer. If it looks the same, for example because
      // another device has changed it back, they still have to hear why the purchase did not start.
      if (await context.reload()) this.viewUtils.tell('messages.orderUpdated');
      return false;
    }
    if (start.outcome === 'short') return this.offerTheRest(start.acceptedProducts, context);
    if (!this.hasStarted(start)) return false;
    const order = withAmounts(this.cart.order());
    this.purchaseLog.addPurchaseLog(cartStep(order.orderId, 'LOBBY'), order);
    return true;
  }

  private async offerTheRest(
    reserved: readonly PurchaseOrderDetail[],
    context: PurchaseContext,
  ): Promise<boolean> {
    this.viewUtils.tell('messages.someNotAvailable');
    if (reserved.length === 0) return false;
    await wait(QUESTION_DELAY_MS);
    const question = textOf('messages.purchaseAvailableProducts');
    if (context.isShown() && (await this.viewUtils.showYesNoConfirmWithTO(question, QUESTION_TIMEOUT_MS))) {
      return this.hasStarted(
        await this.viewUtils.whileLoading(() => this.reservation.proceedPurchase(reserved)),
      );
    }
    await this.reservation.cancelPurchase(reserved);
    return false;
  }

  private hasStarted({ outcome }: PurchaseStart): boolean {
    if (outcome === 'failed' && this.viewUtils.requireNetwork()) this.viewUtils.tell('messages.dataNotSaved');
    return outcome === 'started';
  }

  /** Closes all dialogs and checkout screens, opens the cart, and tells the customer why the purchase has ended. */
  private async returnToCart(end: PurchaseEnd): Promise<void> {
    // These are read first: the end of the checkout clears its choices, and the cart takes the code off as it opens.
    const card = this.checkout.card();
    const { orderId } = this.cart.order();
    const codeNews = this.codes.hasAbandonedCode() && textOf('messages.promotionTakenOff');
    await this.dialogs.dismissAll();
    await this.viewUtils.handleNavigation('CartPage');
    const steps = await this.ledger.read(orderId ?? 0).then(
      (entry) => (entry?.charges ?? []).map(nextStep),
      () => null,
    );
    // The outcome of a charge is unknown, and the customer has not been told yet. The cart does this when it opens.
    if (steps?.includes('tell')) return;
    const isTimeOver = end !== 'changed' && end !== 'short';
    const reason = textOf(isTimeOver ? 'messages.purchaseTimeOver' : endMessages[end]);
    // A charge is unresolved if its outcome is unknown or if it is not returned yet. If the ledger cannot be read after
    // a time-out, there may be such a charge.
    const isChargeUnresolved = steps ? steps.includes('ask') || steps.includes('return') : isTimeOver;
    if (isChargeUnresolved) void this.viewUtils.presentClosableToast(PAYMENT_UNKNOWN);
    else if (steps?.includes('wait') || wayToPay(card) === 'sinpe')
      void this.viewUtils.presentClosableToast(sentences(reason, codeNews, TRANSFER_ONCE));
    else if (!isTimeOver) void this.viewUtils.presentToast(sentences(reason, codeNews));
    else if (card) void this.viewUtils.presentClosableToast(sentences(PAYMENT_FAILED, codeNews));
    else this.reason.set(reason);
  }

  private logCustomer(moment: string): void {
    const step = cartStep(this.cart.order().orderId, `DATOS DE USUARIO (${moment})`);
    this.purchaseLog.addPurchaseLog(step, { ...this.sessionManager.getPrincipal(), picture: null });
  }
}
