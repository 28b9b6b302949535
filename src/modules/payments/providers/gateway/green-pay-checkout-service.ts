import { inject, Injectable } from '@angular/core';
import { RESTConfig } from '@/config/rest-config';
import { PurchaseOrder } from '@/modules/orders/model/purchase-order';
import { GreenPaySecurity, readSecurity } from '@/modules/payments/model/gateway';
import { Group } from '@/modules/payments/model/payment';
import { User } from '@/modules/session/model/user';
import { StringUtils } from '@/util/string-utils';
import { GatewayClient } from './gateway-client';

const PLACE = 'Alajuela';

/**
 * The requests that pay an order by card: `createGPOrderV2` starts the payment with a new card, `gpTokenPaymentV2`
 * charges a saved one. Neither needs the shop's account at the gateway.
 */
@Injectable({ providedIn: 'root' })
export class GreenPayCheckoutService {
  private readonly gateway = inject(GatewayClient);

  /** Opens the gateway order that the 3-D Secure steps of a new card belong to. */
  async createGPOrderV2(
    order: PurchaseOrder,
    user: User,
    { amount, months }: Group,
  ): Promise<GreenPaySecurity> {
    const body = {
      amount,
      orderReference: order.orderId,
      quota: months,
      medio: 'APP',
      sources: 'QUOBI',
      ...customerAndProducts(order, user),
    };
    return readSecurity(await this.gateway.post(RESTConfig.WS_GREENPAY_CREATE_ORDER_3DS, body));
  }

  /** Charges a card by its token. */
  gpTokenPaymentV2(
    order: PurchaseOrder,
    user: User,
    { amount, months }: Group,
    token: string,
    transaction: object,
  ): Promise<unknown> {
    return this.gateway.post(RESTConfig.WS_GREENPAY_TOKEN_PAYMENT_3DS, {
      order: {
        amount,
        description: 'Compra desde Quobi - app',
        orderReference: order.orderId,
        token,
        quota: months,
        transaction,
        additional: customerAndProducts(order, user),
      },
    });
  }
}

/** The gateway's fraud check wants an address and a product; only the street and the first line are real. */
function customerAndProducts({ addressDescription, details }: PurchaseOrder, user: User) {
  const address = {
    country: 'CR',
    province: PLACE,
    city: PLACE,
    street1: StringUtils.withoutBrokenEmoji(addressDescription?.slice(0, 99) ?? '') || PLACE,
    street2: PLACE,
    zip: '108010',
  };
  const { feFullName: name = null, email, identification } = user;
  return {
    customer: { name, email, identification, billingAddress: address, shippingAddress: address },
    products: (details ?? []).slice(0, 1).map(({ description, productCode: skuId, quantity, price }) => ({
      description,
      skuId,
      quantity,
      price,
      type: 'APP',
    })),
  };
}
