/*
 * Lists the customer's payment options and changes them at the shop. The list and most writes pass
 * through ShopClient with CardMapper, which converts in both directions. Choosing the default card
 * goes another way: it builds its own query and calls RESTClient directly, so it has to take the
 * user from the session and check the answer itself. No result is kept here.
 */
import { inject, Injectable } from '@angular/core';
import { firstValueFrom, Observable } from 'rxjs';
import { RESTConfig } from '@/config/rest-config';
import { Card, CardMapper } from '@/modules/profile/model/card';
import { SessionService } from '@/modules/session/providers/session-service';
import { ShopClient } from '@/modules/session/providers/shop-client';
import { RESTClient } from '@/platform/http/rest-client';
import { StringUtils } from '@/util/string-utils';
import { required } from '@/util/wire';

/** The customer's saved ways to pay at the shop: cards, cash, SINPE Móvil and installment plans. */
@Injectable({ providedIn: 'root' })
export class CardService {
  private readonly shop = inject(ShopClient);
  private readonly rest = inject(RESTClient);
  private readonly session = inject(SessionService);

  getCards(): Observable<Card[]> {
    return this.shop.list(RESTConfig.WS_CARDS, CardMapper);
  }

  addCard(card: Card): Promise<Card> {
    return this.shop.write(RESTConfig.WS_ADD_CARDS, CardMapper, card);
  }

  modifyCard(card: Card): Promise<Card> {
    // The card's number and security code are not sent as they stand: a number such as 4111 1111
    // 1111 1234 leaves as 1234.
    return this.shop.write(RESTConfig.WS_MODIFY_CARDS, CardMapper, card);
  }

  removeCard(card: Card): Promise<Card> {
    return this.shop.write(RESTConfig.WS_REMOVE_CARDS, CardMapper, card);
  }

  /** Nothing calls it. */
  validateCard(card: Card): Promise<Card> {
    return this.shop.write(RESTConfig.WS_VALIDATE_CARDS, CardMapper, card);
  }

  /** Goes to the shop's second API, which takes no session token. */
  async changeCardDefault(cardId: number): Promise<void> {
    // The user id is read at the moment of the call, so the request belongs to whoever is signed
    // in then.
    const query = StringUtils.objectToQueryString({
      id_usuario: this.session.toModel().userId,
      id_tarjeta: cardId,
    });
    const response = await firstValueFrom(this.rest.getVelmora(RESTConfig.WS_SET_DEFAULT_CARD, query));
    // Nothing in the answer is of use, so the mapping yields undefined. The call is there for its
    // check: a null body throws this message and rejects the promise.
    required(() => undefined, 'Respuesta vacía del servidor')(response);
  }
}
