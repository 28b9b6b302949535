import { inject, Injectable } from '@angular/core';
import { firstValueFrom, map, Observable } from 'rxjs';
import { RESTConfig } from '@/config/rest-config';
import { Card, CardMapper } from '@/modules/profile/model/card';
import { SessionModel } from '@/modules/session/model/session-model';
import { RESTClient } from '@/util/rest-client';
import { StringUtils } from '@/util/string-utils';
import { required } from '@/util/wire';

/** The customer's saved ways to pay at the shop: cards, cash, SINPE Móvil and installment plans. */
@Injectable({ providedIn: 'root' })
export class CardService {
  private readonly rest = inject(RESTClient);

  getCards(session: SessionModel): Observable<Card[]> {
    return this.rest.getList(RESTConfig.WS_CARDS, CardMapper, session);
  }

  addCard(session: SessionModel, card: Card): Observable<Card> {
    return this.write(RESTConfig.WS_ADD_CARDS, session, card);
  }

  addCard2(session: SessionModel, card: Card): Promise<Card> {
    return firstValueFrom(this.addCard(session, card));
  }

  modifyCard(session: SessionModel, card: Card): Observable<Card> {
    return this.write(RESTConfig.WS_MODIFY_CARDS, session, card);
  }

  removeCard(session: SessionModel, card: Card): Observable<Card> {
    return this.write(RESTConfig.WS_REMOVE_CARDS, session, card);
  }

  changeCardDefault(userId: number, cardId: number): Observable<unknown> {
    const query = StringUtils.objectToQueryString({ id_usuario: userId, id_tarjeta: cardId });
    return this.rest
      .getVelmora('cambiaPagoPredet_quobi', query)
      .pipe(map(required((reply) => reply, 'Respuesta vacía del servidor')));
  }

  changeCardDefault2(userId: number, cardId: number): Promise<unknown> {
    return firstValueFrom(this.changeCardDefault(userId, cardId));
  }

  private write(resource: string, session: SessionModel, card: Card): Observable<Card> {
    return this.rest
      .getFirst(resource, CardMapper.convertModelToRequest(session, card))
      .pipe(map(required(CardMapper.convertResponseToModel, 'Respuesta vacía')));
  }
}
