/*
 * Copies what the customer picks at the checkout (card, address, amounts) into the order that
 * `OpenOrder` holds, and sends that order to the shop on request. The setters change just the
 * shared cart state, so nothing reaches the shop until `saveDraft` runs. That method takes its
 * turn in the cart's queue, writes the choices and saves the resulting order.
 */
import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { AppConfig } from '@/config/config';
import { Ledger } from '@/modules/ledger/providers/ledger';
import { OrderChoices, withAmounts } from '@/modules/orders/model/order-choices';
import { PurchaseOrder } from '@/modules/orders/model/purchase-order';
import { Card } from '@/modules/profile/model/card';
import { ShippingAddress } from '@/modules/profile/model/shipping-address';
import { WayToPay, wayToPay } from '@/modules/profile/model/way-to-pay';
import { GeoZoneService } from '@/modules/profile/providers/geo-zone-service';
import { OpenOrder } from './open-order';

const { PROCESSING_STATUS } = AppConfig.order;

/** Until it is paid, an order knows only these two. */
const draftMethods: Record<WayToPay, 'efectivo' | 'tarjeta'> = {
  card: 'tarjeta',
  cash: 'efectivo',
  sinpe: 'tarjeta',
  installment: 'tarjeta',
};

/** Writes the customer's choices into the open order, and saves it while it is not paid yet. */
@Injectable({ providedIn: 'root' })
export class OrderDraft {
  private readonly cart = inject(OpenOrder);
  private readonly ledger = inject(Ledger);
  private readonly zones = inject(GeoZoneService);

  setCreditCard({ cardNumber, issuer }: Card): void {
    // The order keeps the last four digits, so "5555000011112222" becomes "2222"; a missing number
    // gives an empty text.
    const creditCardAlias = cardNumber?.slice(-4) ?? '';
    this.cart.update((order) => ({ ...order, creditCardAlias, creditCardBrand: issuer }));
  }

  async setDeliveryAddress(address: ShippingAddress): Promise<void> {
    // Missing parts are dropped, so that no double spaces arise. If the place names cannot be
    // loaded, the description is the address line alone.
    const addressDescription = [...(await this.zoneNames(address)), address.direction]
      .filter(Boolean)
      .join(' ');
    this.cart.update((order) => ({ ...order, addressId: address.directionId, addressDescription }));
  }

  /** The order goes out without a code, which the shop puts on it itself. Resolves to null when it is not saved. */
  async saveDraft(choices: OrderChoices = {}): Promise<PurchaseOrder | null> {
    const { card } = choices;
    const paymentMethod = card ? draftMethods[wayToPay(card)] : null;
    const saved = await this.cart.inTurn(async () => {
      // Read inside the turn, because an earlier exchange in the queue may have changed the order
      // or its status.
      const { orderId, orderStatus } = this.cart.order();
      if (orderStatus === PROCESSING_STATUS || (await this.ledger.isSettled(orderId))) return null;
      // The cart takes the choices before the save, and keeps them if the save fails.
      this.cart.update((order) => ({ ...withAmounts(order, choices), coupon: null, paymentMethod }));
      const draft = this.cart.order();
      return (await this.cart.save(draft)) ? draft : null;
    });
    // `inTurn` gives undefined when the cart was cleared before the turn came; callers get null
    // for that, too.
    return saved ?? null;
  }

  private async zoneNames(address: ShippingAddress): Promise<string[]> {
    const { zone } = address;
    if (zone) return [zone.province.provinceName, zone.canton.cantonName, zone.district.districtName];
    return firstValueFrom(this.zones.loadPlaceNames(address)).catch(() => []);
  }
}
