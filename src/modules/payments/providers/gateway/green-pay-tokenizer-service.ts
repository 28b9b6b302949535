import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { RESTConfig } from '@/config/rest-config';
import { PurchaseOrderService } from '@/modules/orders/providers/purchase-order-service';
import { expiryOf, numberOf } from '@/modules/payments/model/card-data';
import { ciperPack } from '@/modules/payments/model/cipher-pack';
import {
  GreenPaySecurity,
  GreenPayTokenInfo,
  InvalidCardError,
  readSecurity,
  readTokenInfo,
} from '@/modules/payments/model/gateway';
import { Card } from '@/modules/profile/model/card';
import { SessionService } from '@/modules/session/providers/session-service';
import { ErrorService } from '@/platform/errors/error-service';
import { clean } from '@/util/clean';
import { wasTurnedDown } from '@/util/request-error';
import { readNumber, rowOf } from '@/util/wire';
import { GatewayClient } from './gateway-client';
import { GreenPayConfigService } from './green-pay-config-service';

/** Turns a card into the gateway's token, which is saved in place of its number. */
@Injectable({ providedIn: 'root' })
export class GreenPayTokenizerService {
  private readonly configs = inject(GreenPayConfigService);
  private readonly errors = inject(ErrorService);
  private readonly gateway = inject(GatewayClient);
  private readonly orders = inject(PurchaseOrderService);
  private readonly session = inject(SessionService);

  /** Directly with the gateway, without a payment. Rejects with an `InvalidCardError` for a card that it does not take. */
  async tokenize(card: Card): Promise<GreenPayTokenInfo> {
    const { month, year } = expiryOf(card);
    const plain = {
      cardHolder: card.cardName,
      expirationDate: { month: Number(month), year: Number(year) },
      cardNumber: numberOf(card),
      cvc: card.ccvCode,
      nickname: String(Date.now()),
    };
    const {
      secretid: secret,
      merchantid: merchantId,
      publickey,
    } = await firstValueFrom(this.configs.getConfig());
    const pack = ciperPack({ card: plain }, publickey);
    const requestId = `Quobi-${this.session.toModel().userId}-${Date.now() / 1000}`;
    const { session, token } = await this.logged('WS_TOKENIZE_ORDER', async () =>
      readSecurity(
        await this.gateway.postDirectly(RESTConfig.WS_GREENPAY_TOKENIZE_ORDER, {
          secret,
          merchantId,
          requestId,
        }),
      ),
    );

    const reply = await this.logged('WS_TOKENIZE_CARD', () =>
      this.gateway.postDirectly(RESTConfig.WS_GREENPAY_TOKENIZE_CARD, { session, ...pack }, token),
    ).catch((failure: unknown) => {
      throw wasTurnedDown(failure) ? new InvalidCardError() : failure;
    });
    const status = readNumber(rowOf(reply)['status']) ?? 0;
    if (status >= 200 && status <= 299) return readTokenInfo(reply);
    this.log('WS_TOKENIZE_ORDER L2', reply);
    throw new InvalidCardError();
  }

  /** For a card that has just paid through 3-D Secure. */
  async gpTokenizeCard3DS({ session, token }: GreenPaySecurity, card: string): Promise<GreenPayTokenInfo> {
    return readTokenInfo((await this.orders.gpTokenizeCard3DS({ session, card, token })).body);
  }

  private logged<T>(service: string, request: () => Promise<T>): Promise<T> {
    return request().catch((failure: unknown) => {
      this.log(service, failure);
      throw failure;
    });
  }

  private log(service: string, detail: unknown): void {
    const name = service.endsWith('L2') ? service : `${service}  `;
    this.errors.log(
      `WEBSERVICE: ${name} [   Resultado ERR   ] [ DETAIL: ${JSON.stringify(clean(detail))}   ]`,
    );
  }
}
