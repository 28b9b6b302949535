import { TestBed } from '@angular/core/testing';
import { firstValueFrom, of, Subject, throwError } from 'rxjs';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { AppConfig } from '@/config/config';
import { AddressService } from '@/modules/profile/providers/address-service';
import { CardService } from '@/modules/profile/providers/card-service';
import {
  DeliveryAddressSessionDataSetService,
  PaymentOptionSessionDataSetService,
} from '@/modules/profile/providers/session-data-sets';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { SessionService } from '@/modules/session/providers/session-service';
import { setUpApp, signIn } from '@/testing/app';
import { Events } from '@/util/events';
import { WishlistSessionDataSetService } from './session-data-sets';
import { WishListService } from './wish-list-service';

describe('session data sets', () => {
  const getShippingAddress = vi.fn();
  const getCards = vi.fn();
  const getWhishList = vi.fn();
  const home = { directionId: 1, direction: 'Casa' };
  const work = { directionId: 2, direction: 'Trabajo' };

  beforeEach(() => {
    [getShippingAddress, getCards, getWhishList].forEach((source) => source.mockReset());
    setUpApp(
      { provide: AddressService, useValue: { getShippingAddress } },
      { provide: CardService, useValue: { getCards } },
      { provide: WishListService, useValue: { getWhishList } },
    );
    signIn();
  });

  it('ask the shop once, and again only on a reload', async () => {
    const addresses = TestBed.inject(DeliveryAddressSessionDataSetService);
    getShippingAddress.mockReturnValue(of([home, { directionId: null, direction: ' ' }]));
    expect(await firstValueFrom(addresses.getDataSet(false))).toEqual([home]);

    getShippingAddress.mockReturnValue(throwError(() => 'down'));
    await expect(firstValueFrom(addresses.getDataSet(true))).rejects.toBe('down');
    expect(await firstValueFrom(addresses.getDataSet(false))).toEqual([home]);
    expect(getShippingAddress).toHaveBeenCalledTimes(2);
  });

  it('are empty only after a second blank answer, and are then asked for again', async () => {
    const addresses = TestBed.inject(DeliveryAddressSessionDataSetService);
    getShippingAddress.mockReturnValue(of([home])).mockReturnValueOnce(of([]));
    expect(await firstValueFrom(addresses.getDataSet(true))).toEqual([home]);

    getShippingAddress.mockReturnValueOnce(of([])).mockReturnValueOnce(of([]));
    expect(await firstValueFrom(addresses.getDataSet(true))).toEqual([]);
    expect(await firstValueFrom(addresses.getDataSet(false))).toEqual([home]);
  });

  it('ask again for what is the customer’s own once the app has been away for more than a minute', async () => {
    const { DELIVERY_ADDRESS, PRODUCT_ATTRIBUTES } = AppConfig.session;
    const sessionManager = TestBed.inject(SessionManagerService);
    const read = () => firstValueFrom(sessionManager.getDataSet(DELIVERY_ADDRESS));
    const comeBack = (away: number) =>
      TestBed.inject(Events).publish(AppConfig.event.APP_PLATFORM_RESUME, away);

    getShippingAddress.mockReturnValue(of([home]));
    await read();
    getShippingAddress.mockReturnValue(of([work]));
    comeBack(60_000);
    expect(await read()).toEqual([home]);
    const names = [{ attributeId: '1', attribute: 'Color' }];
    sessionManager.setDataSet(PRODUCT_ATTRIBUTES, names);
    comeBack(60_001);
    expect([await read(), await read()]).toEqual([[work], [work]]);
    expect(await firstValueFrom(sessionManager.getDataSet(PRODUCT_ATTRIBUTES))).toEqual(names);
    expect(getShippingAddress).toHaveBeenCalledTimes(2);
  });

  it('do not keep for the next customer what was asked for by the last', async () => {
    const addresses = TestBed.inject(DeliveryAddressSessionDataSetService);
    const answer = new Subject<object[]>();
    getShippingAddress.mockReturnValueOnce(answer).mockReturnValueOnce(of([work]));

    const late = firstValueFrom(addresses.getDataSet(true));
    await expect.poll(() => getShippingAddress).toHaveBeenCalled();
    addresses.clearDataSet();
    answer.next([home]);

    expect(await late).toEqual([home]);
    expect(await firstValueFrom(addresses.getDataSet(false))).toEqual([work]);
  });

  it('keep the newer of two lists, whichever comes last', async () => {
    const addresses = TestBed.inject(DeliveryAddressSessionDataSetService);
    const [first, second] = [new Subject<object[]>(), new Subject<object[]>()];
    getShippingAddress.mockReturnValueOnce(first).mockReturnValueOnce(second);

    const answers = [true, true].map((reload) => firstValueFrom(addresses.getDataSet(reload)));
    await expect.poll(() => getShippingAddress).toHaveBeenCalledTimes(2);
    second.next([work]);
    first.next([home, work]);

    expect(await Promise.all(answers)).toEqual([[home, work], [work]]);
    expect(await firstValueFrom(addresses.getDataSet(false))).toEqual([work]);
  });

  it('label payment options for display', async () => {
    const card = { cardNumberMask: 'XXXX-XXXX-XXXX-1234', description: 'Tarjeta de Crédito o Débito' };
    const labelled = [
      ['cash', { cardNumberMask: 'Efectivo', description: 'Pago contra Entrega' }],
      ['installment', { cardNumberMask: 'Doce cuotas' }],
      ['sinpe', { cardNumberMask: 'Sinpe Móvil', description: 'Pago antes de enviar el pedido' }],
      ['VISA', { ...card, logo: 'assets/images/payment/visa-logo.png' }],
      ['MasterCard', { ...card, logo: 'assets/images/payment/mastercard-logo.png' }],
      ['AMEX', card],
      [null, card],
    ] as const;
    const rows = labelled.map(([issuer]) => ({ issuer, cardName: 'Doce cuotas', cardNumber: '1234' }));
    getCards.mockReturnValue(of(rows));

    const options = await firstValueFrom(
      TestBed.inject(PaymentOptionSessionDataSetService).getDataSet(false),
    );
    expect(options).toEqual(labelled.map(([, face], index) => ({ ...rows[index], ...face })));
  });

  it('ask for wish lists only with a customer', async () => {
    const wishLists = TestBed.inject(WishlistSessionDataSetService);
    getWhishList.mockReturnValue(of([{ wishListId: 1 }]));
    await firstValueFrom(wishLists.getDataSet(false));
    expect(getWhishList).toHaveBeenCalledWith({ pageId: 1, pageRows: 100 });

    TestBed.inject(SessionService).setPrincipal(null);
    await expect(firstValueFrom(wishLists.getDataSet(true))).rejects.toThrow();
    expect(getWhishList).toHaveBeenCalledOnce();
  });
});
