/*
 * Opens the summary and the tracking screens of an order and compares the texts that they show.
 * Before each test a new app is set up and signed in, and the tests give its shop the replies they
 * need. The tracking tests also leave and re-enter the screen and count the requests, which shows
 * when it reads the steps again.
 */
import { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { AppConfig } from '@/config/config';
import { RESTConfig } from '@/config/rest-config';
import { ListedOrder } from '@/modules/orders/model/listed-order';
import { PurchaseOrder } from '@/modules/orders/model/purchase-order';
import { PurchaseOrderDetail } from '@/modules/orders/model/purchase-order-detail';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { openScreen, settle, setUpApp, signIn, TestApp } from '@/testing/app';
import { lateResponse } from '@/testing/shop';
import { Events } from '@/util/events';
import { textOf } from '@/util/texts';
import { OrderInfoPage } from './order-info/order-info';
import { OrderTrackingPage } from './order-tracking/order-tracking';

let app: TestApp;

beforeEach(() => {
  app = setUpApp();
  signIn();
});

function open<C>(tab: Type<C>, order: PurchaseOrder, lines: PurchaseOrderDetail[] = []) {
  // `of` emits at once, so the lines are already there when loadDetails returns and the screen
  // never opens without them. An `orderId` in the given order replaces the 7.
  const listed = new ListedOrder({ orderId: 7, ...order }, of(lines));
  listed.loadDetails();
  return openScreen(tab, { order: listed });
}

describe('the summary', () => {
  it('shows the amounts as they were saved, and the order’s own day of delivery', async () => {
    // This option's own day lies at the start of 1970, so the expected 5 September (month index 8)
    // can come only from the order.
    app.shop.on(RESTConfig.WS_CONSULT_FREIGHT, [{ id_flete: 2, descripcion: 'Exprés', fechaentrega: 1 }]);
    // The amounts fit the two lines: 1000 + 2000 + 2212 for delivery = 5212 without tax, and 5212
    // + 548 - 500 = 5260.
    const amounts = { deliveryCost: 2500, subtotal: 5212, tax: 548, discount: 500, total: 5260 };
    const screen = await open(
      OrderInfoPage,
      { ...amounts, freightId: 2, deliveryDate: new Date(2024, 8, 5).getTime() },
      [
        { productCode: 'A', tax: 0, totalLine: 1000 },
        { productCode: 'B', tax: 260, totalLine: 2260 },
      ],
    );

    expect(screen.texts('.list-row b')).toEqual(['₡\u00a01,000*', '₡\u00a02,260']);
    expect(screen.texts('app-order-totals :is(dt, dd, small)')).toEqual([
      ...['Costo envío:', '₡2,500', 'Exprés.', 'Entrega el Jueves 5 de Setiembre'],
      ...['Subtotal sin I.V.A.', '₡5,212', 'I.V.A.', '₡548', 'Descuento', '- ₡500'],
      ...['Total', '₡5,260', '* PRODUCTO EXENTO DE I.V.A.'],
    ]);
  });

  it('has the order’s own address and card when nothing else answers, and no day of delivery for 0', async () => {
    const screen = await open(OrderInfoPage, {
      addressDescription: 'Casa verde',
      paymentMethod: 'tarjeta',
      creditCardAlias: '1111',
      discount: 0,
      deliveryDate: 0,
    });
    expect(screen.texts('app-titled-card p')).toEqual(['CASA VERDE', 'XXXX-XXXX-XXXX-1111', '']);
    expect(screen.element.textContent).not.toMatch(/Descuento|EXENTO/);
  });

  // An order's text that ends in the saved street still counts as the same address, so the phone
  // shows with it. Another street means that the saved address has changed, and the order's own
  // text wins.
  it.each([
    [undefined, ['CASA AZUL', 'TELEFONO: 88112233', '']],
    ['Heredia Casa azul', ['CASA AZUL', 'TELEFONO: 88112233', '']],
    ['Heredia Casa verde', ['HEREDIA CASA VERDE', '']],
  ])('shows the saved address of an order to "%s", unless it was edited since', async (own, texts) => {
    vi.spyOn(TestBed.inject(SessionManagerService), 'refreshDataSet').mockReturnValue(
      of([{ directionId: 3, direction: 'Casa azul', phone: '88112233' }]),
    );
    const screen = await open(OrderInfoPage, { addressId: 3, addressDescription: own });
    expect(screen.texts('app-titled-card p')).toEqual(texts);
  });
});

describe('the tracking', () => {
  it('offers another try after a failure, and loads no more after that', async () => {
    // This step has no label, so its text must come from the state through STATUS_TEXTS. The next
    // one brings a label but a date of 0, which has to show as an empty time.
    const step = { estado: 'RUTA', fecha: new Date(2024, 2, 5, 14, 5).getTime() };
    const dateless = { estado: 'ENT', etiqueta: 'Entregado', fecha: 0 };
    app.shop.on('SeguimientoOC', new Error('down'), [step, dateless]);
    const screen = await open(OrderTrackingPage, {});
    await screen.press('Presiona para reintentar.');
    await screen.leave();
    await screen.enter();

    expect(screen.texts('strong, time')).toEqual(['PEDIDO EN RUTA', '05/03/2024 02:05 PM', 'ENTREGADO', '']);
    // One request failed and one came from the retry; leaving and entering again added none.
    expect(app.shop.sent('SeguimientoOC')).toHaveLength(2);
  });

  it('is read again after more than a minute away, once it is in front, and stays when that fails', async () => {
    const step = (estado: string) => ({ estado, etiqueta: estado });
    const late = lateResponse();
    // One reply for each expected reading: the first fills the screen, the second fails, and the
    // third stays open until the test releases it.
    app.shop.on('SeguimientoOC', [step('EMP')], new Error('down'), late.response);
    const screen = await open(OrderTrackingPage, {});
    const comeBack = async (away: number) => {
      TestBed.inject(Events).publish(AppConfig.event.APP_PLATFORM_RESUME, away);
      await settle();
    };
    await comeBack(59_000);
    await screen.leave();
    await comeBack(61_000);
    // Neither return has caused a reading: 59 seconds is too short, and after 61 seconds the
    // screen was not in front.
    expect(app.shop.sent('SeguimientoOC')).toHaveLength(1);

    await screen.enter();
    expect(app.dialogs.toasts).toEqual([textOf('messages.noAnswer')]);
    await screen.leave();
    await screen.enter();
    // The failed reading is still owed, so entering again has sent the third request. Until that
    // is answered, the old step stays.
    expect(screen.texts('strong')).toEqual(['EMP']);
    late.give([step('EMP'), step('RUTA')]);
    await settle();
    expect(screen.texts('strong')).toEqual(['EMP', 'RUTA']);

    // Once a reading has succeeded nothing is owed any more, so this visit must leave the count at
    // 3.
    await screen.leave();
    await screen.enter();
    expect(app.shop.sent('SeguimientoOC')).toHaveLength(3);
  });

  it.each(['QUOBI', 'CCR'])('says so when %s knows of no step', async (deliveryCompany) => {
    // The shop answers in rows, the postal service in text inside its response. Both replies are
    // set up for either company, and both must end in the same message.
    app.shop.on('SeguimientoOC', [{ estado: '' }]).on('TrazabilidadPedidos', { listadoField: '' });
    const screen = await open(OrderTrackingPage, { deliveryCompany });
    expect(screen.texts('p')).toEqual(['No encontramos información de seguimiento.']);
  });
});
