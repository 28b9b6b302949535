import { inject, Injectable } from '@angular/core';
import { of } from 'rxjs';
import { CartCodes } from '@/modules/cart/providers/cart-codes';
import { CartLines } from '@/modules/cart/providers/cart-lines';
import { DefaultPaymentOptions } from '@/modules/cart/providers/default-payment-options';
import { LineProducts, ProductAnswers } from '@/modules/cart/providers/line-products';
import { OpenOrder } from '@/modules/cart/providers/open-order';
import { Reservation } from '@/modules/cart/providers/reservation';
import { UnfinishedPurchases } from '@/modules/checkout/providers/unfinished-purchases';
import { isSettled } from '@/modules/ledger/model/charge';
import { Ledger } from '@/modules/ledger/providers/ledger';
import { InstallmentPaymentProvider } from '@/modules/payments/providers/installment-payment-provider';
import { DeviceLock } from '@/modules/security/providers/device-lock';

export type OpenedCart =
  | { kind: 'failed' }
  /** The order has been paid or handed to the shop, which has not confirmed it yet: nothing of it may change. */
  | { kind: 'unfinishedPurchase'; isPaid: boolean }
  /**
   * The customer can change the lines, and the cart screen saves them. `hasAbandonedCode`: the order still has the
   * promotion code of an earlier checkout, because removing the code has failed.
   */
  | { kind: 'ready'; hasAbandonedCode: boolean };

/** Brings the cart up to date when its screen opens. Any purchase under way ends. */
@Injectable({ providedIn: 'root' })
export class CartOpening {
  private readonly cart = inject(OpenOrder);
  private readonly cartLines = inject(CartLines);
  private readonly codes = inject(CartCodes);
  private readonly deviceLock = inject(DeviceLock);
  private readonly installments = inject(InstallmentPaymentProvider);
  private readonly ledger = inject(Ledger);
  private readonly lineProducts = inject(LineProducts);
  private readonly paymentOptions = inject(DefaultPaymentOptions);
  private readonly reservation = inject(Reservation);
  private readonly unfinished = inject(UnfinishedPurchases);

  /** Resolves to what the screen has to show. Stops, and resolves to undefined, once the customer has moved on. */
  async open(isCurrent: () => boolean): Promise<OpenedCart | undefined> {
    // Earlier purchases are finished first. The open order may be one of them, and the steps below must not change an
    // order that is paid.
    const wentOn = await this.unfinished.finish().catch(() => undefined);
    if (wentOn || !isCurrent()) return undefined;
    if (wentOn === undefined) return { kind: 'failed' };

    void this.deviceLock.ask();
    let products: ProductAnswers | undefined;
    const isLoaded = await this.reservation.reloadCart(() => {
      if (isCurrent()) products = this.lineProducts.ask();
    });
    const entry = await this.ledger.read(this.cart.order().orderId ?? 0).catch(() => null);
    if (!isCurrent()) return undefined;
    if (!isLoaded) return { kind: 'failed' };
    if (isSettled(entry)) return { kind: 'unfinishedPurchase', isPaid: !!entry?.authorization };

    const lenders = this.cartLines.checkCartInstallment()
      ? this.installments.getInstallmentPayments()
      : of([]);
    void this.paymentOptions.checkForDefaultPaymentMethods(lenders);
    const hasAbandonedCode = !(await this.codes.undoAbandonedCode());
    await this.lineProducts.refresh(this.cart.lines(), products);
    await this.reservation.restoreLeftOut();
    return { kind: 'ready', hasAbandonedCode };
  }
}
