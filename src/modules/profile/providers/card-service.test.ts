import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { beforeEach, describe, expect, it } from 'vitest';
import { RESTConfig } from '@/config/rest-config';
import { Card } from '@/modules/profile/model/card';
import { CardService } from './card-service';

const session = { userId: 7, token: 99 };

describe('CardService', () => {
  let cards: CardService;
  let http: HttpTestingController;

  beforeEach(() => {
    TestBed.configureTestingModule({
      providers: [provideHttpClient(), provideHttpClientTesting(), provideTranslateService()],
    });
    cards = TestBed.inject(CardService);
    http = TestBed.inject(HttpTestingController);
  });

  it('asks for the list with the session alone', async () => {
    const list = firstValueFrom(cards.getCards(session));
    const query =
      'id_usuario=7&token=99&id_tarjeta=&numerotarjeta=&fechaexpira=&nombretarjeta=&codigocvv=' +
      '&emisortarjeta=&tarjetapredeterminada=&tokenTarjeta=&BIN=';
    http.expectOne(`${RESTConfig.ENDPOINT}/ConsultaTarjeta?${query}`).flush([]);
    expect(await list).toEqual([]);
  });

  it.each([
    { issuer: 'VISA', cardNumber: '4111 1111 1111 1234', ccvCode: '321', number: '1234', code: '' },
    { issuer: 'VISA', cardNumber: 'XXXX-XXXX-XXXX-1234', ccvCode: null, number: '1234', code: '' },
    { issuer: 'cash', cardNumber: '0000', ccvCode: '000', number: '0000', code: '000' },
  ])('sends "$number" of $cardNumber, and "$code" for its code', ({ number, code, ...kept }) => {
    const card: Card = { ...kept, cardId: 5, cardName: 'Ana', default: 'S', cardToken: 't/1', bin: '411111' };
    cards.modifyCard(session, card).subscribe();
    const query =
      `id_usuario=7&token=99&id_tarjeta=5&numerotarjeta=${number}&fechaexpira=&nombretarjeta=Ana&codigocvv=${code}` +
      `&emisortarjeta=${card.issuer}&tarjetapredeterminada=S&tokenTarjeta=t%2F1&BIN=`;
    http.expectOne(`${RESTConfig.ENDPOINT}/ModificarTarjeta?${query}`);
  });

  it('reads the token under its other name', async () => {
    const list = firstValueFrom(cards.getCards(session));
    http.expectOne(() => true).flush([{ tokentarjeta: 'a' }, { tokenTarjeta: 'b', BIN: '4' }]);
    const [first, second] = await list;
    expect(first.cardToken).toBe('a');
    expect(second).toMatchObject({ cardToken: null, saveFlag: null });
    expect(second.bin).toBeUndefined();
  });

  it('takes a reply without a body for a failure', async () => {
    const added = expect(cards.addCard2(session, {})).rejects.toThrow('Respuesta vacía');
    http.expectOne(() => true).flush(null);
    await added;

    const changed = expect(cards.changeCardDefault2(7, 5)).rejects.toThrow('Respuesta vacía del servidor');
    http
      .expectOne(`${RESTConfig.VELMORA_ENDPOINT}/cambiaPagoPredet_quobi?id_usuario=7&id_tarjeta=5`)
      .flush(null);
    await changed;
  });
});
