import { inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { RESTConfig } from '@/config/rest-config';
import { PurchaseOrder } from '@/modules/orders/model/purchase-order';
import { PurchaseLog } from '@/modules/orders/providers/purchase-log';
import { ciperPack } from '@/modules/payments/model/cipher-pack';
import { readSecurity } from '@/modules/payments/model/gateway';
import { Group, Outcome, PaymentMethod, Send } from '@/modules/payments/model/payment';
import { GatewayClient } from '@/modules/payments/providers/gateway/gateway-client';
import { GreenPayConfigService } from '@/modules/payments/providers/gateway/green-pay-config-service';
import { Card } from '@/modules/profile/model/card';
import { SessionService } from '@/modules/session/providers/session-service';
import { ErrorService } from '@/platform/errors/error-service';
import { clean } from '@/util/clean';
import { wasTurnedDown } from '@/util/request-error';
import { StringUtils } from '@/util/string-utils';
import { textOf } from '@/util/texts';
import { readCode, readText, rowOf } from '@/util/wire';

const REJECTED = textOf('messages.bankRefused');

/** What is paid for, in the gateway's terms. */
export interface DirectOrder {
  orderId: string;
  currency: string;
  description: string;
  /** From the gateway's device-data collector. */
  KountSession: string;
  /** The order of goods that is paid. Nothing passes it: only gift cards are paid with this class. */
  cart?: Pick<PurchaseOrder, 'addressDescription' | 'details'>;
}

/** What the gateway has answered. */
export interface DirectRefusal {
  /** The gateway's own number; a request that was turned down has none. */
  orderId?: string | null;
  error: string;
}

/** A saved card, charged directly at the gateway: how a gift card is paid. Create it in an injection context. */
export class DirectCard implements PaymentMethod<DirectRefusal> {
  private readonly configs = inject(GreenPayConfigService);
  private readonly errors = inject(ErrorService);
  private readonly gateway = inject(GatewayClient);
  private readonly purchaseLog = inject(PurchaseLog);
  private readonly session = inject(SessionService);

  readonly name = 'direct-card';
  /** It is one charge for the whole amount, so there is never a part to return. */
  readonly returns = 'none';

  constructor(
    private readonly order: DirectOrder,
    private readonly card: Card,
  ) {}

  async charge({ amount }: Group, send: Send): Promise<Outcome<DirectRefusal>> {
    this.log('Utilizado order NO cachada.');
    // This request is not part of `send`: if it fails, the payment ends as `failed`, and not as refused by the bank.
    const { pack, token } = await this.createCheckoutOrder(amount);
    return send({ amount }, () => this.performCheckout(pack, token));
  }

  covered(authorization: string): void {
    this.log('Utilizado order cachada. Guardado en localstorage', {
      orderId: this.order.orderId,
      authorization,
    });
  }

  private async createCheckoutOrder(amount: number) {
    const { orderId, currency, description, KountSession: kountSession, cart } = this.order;
    const config = await firstValueFrom(this.configs.getConfig());
    const pack = ciperPack({ token: this.card.cardToken, kountSession }, config.publickey);
    const { feFullName, email, identification } = this.session.getPrincipal() ?? {};
    const address = { country: 'CR', street1: cart ? cart.addressDescription : `Digital Address${email}` };
    const shortName = feFullName && StringUtils.withoutBrokenEmoji(feFullName.slice(0, 49));
    const name = (cart ? feFullName : shortName) ?? null;
    const line = cart?.details?.[0] ?? {
      description: 'TR',
      productCode: orderId,
      quantity: 1,
      price: amount,
    };
    const { productCode: skuId, quantity, price } = line;
    const body = {
      secret: config.secretid,
      merchantId: config.merchantid,
      terminal: config.terminalid,
      amount,
      currency,
      description,
      orderReference: orderId,
      additional: {
        customer: { name, email, identification, billingAddress: address, shippingAddress: address },
        products: [{ description: line.description, skuId, quantity, price, type: 'APP' }],
      },
    };
    this.log('createCheckoutOrder REQ', body);
    try {
      const reply = await this.gateway.postDirectly(RESTConfig.WS_GREENPAY_CHECKOUT_ORDER, body);
      this.log('createCheckoutOrder RES', reply);
      const { session, token } = readSecurity(reply);
      return { token, pack: { session, ...pack } };
    } catch (failure) {
      this.logFailure('createCheckoutOrder ERR', failure);
      throw failure;
    }
  }

  private async performCheckout(pack: object, token: string): Promise<Outcome<DirectRefusal>> {
    this.log('performCheckout REQ');
    try {
      const body = await this.gateway.postDirectly(RESTConfig.WS_GREENPAY_CHECKOUT_CARD_KOUNT, pack, token);
      this.log('performCheckout RES', body);
      const reply = rowOf(body);
      const authorization = readCode(reply['authorization']);
      const orderId = readCode(reply['orderId']);
      const result = rowOf(reply['result']);
      const code = readText(result['resp_code']);
      // "00" is the banks' code for an approval.
      const isRefusal = !!code && code !== '00';
      // A refusal may come with an authorization of zeros.
      if (authorization && orderId && !(isRefusal && /^0+$/.test(authorization)))
        return { kind: 'accepted', authorization, receipt: { orderId } };
      if (!isRefusal) return { kind: 'unknown' };
      const error = `${readText(result['reserved_private4']) || REJECTED} (${code})`;
      return { kind: 'refused', reason: { orderId, error } };
    } catch (failure) {
      this.logFailure('performCheckout ERR', failure);
      return wasTurnedDown(failure) ? { kind: 'refused', reason: { error: REJECTED } } : { kind: 'unknown' };
    }
  }

  private logFailure(step: string, failure: unknown): void {
    this.log(step, failure);
    const detail = JSON.stringify(clean(failure));
    this.errors.log(`WEBSERVICE: WS_CHECKOUT_ORDER   [   Resultado ERR   ] [ DETAIL: ${detail}   ]`);
  }

  private log(step: string, detail?: unknown): void {
    const message = detail === undefined ? '-' : JSON.stringify(clean(detail));
    const prefix = this.order.cart ? 'CARRITO' : 'TARJETA REGALO';
    this.purchaseLog.addSimpleLog(`${prefix} ${this.order.orderId} - GREENPAY (${step})`, message);
  }
}
