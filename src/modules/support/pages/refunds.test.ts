/*
 * Runs the refund screens and the policy list against a simulated shop, and checks what the
 * customer sees, which requests go out and what stays stored on the phone. A test queues answers
 * for an operation with `app.shop.on`, opens a screen, presses its buttons by their labels, and
 * reads the texts, toasts and navigation calls. Listed answers are used up in the order of the
 * calls and the last one repeats, so their order is part of the scenario. The wizard's screens
 * write into the item they are given, and the tests follow that item from one screen to the next.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { AppConfig } from '@/config/config';
import { toRefundLine } from '@/modules/orders/model/refund-line';
import { SessionService } from '@/modules/session/providers/session-service';
import { RefundItem } from '@/modules/support/model/refund-item';
import { HelpListPage } from '@/modules/support/pages/help-list/help-list';
import { RefundListPage } from '@/modules/support/pages/refund-list/refund-list';
import { RefundWizardPage } from '@/modules/support/pages/refund-wizard/refund-wizard';
import { RefundWizardPicturePage } from '@/modules/support/pages/refund-wizard-picture/refund-wizard-picture';
import { RefundWizardReasonPage } from '@/modules/support/pages/refund-wizard-reason/refund-wizard-reason';
import { Camera } from '@/platform/camera';
import { openScreen, settle, setUpApp, signIn, TestApp } from '@/testing/app';
import { withoutLayout } from '@/testing/layout';
import { lateResponse } from '@/testing/shop';
import { Events } from '@/util/events';
import { RequestError } from '@/util/request-error';
import { Row } from '@/util/wire';

const RETRY = 'Presiona para reintentar.';
const failure = new Error('failed');
/**
 * Takes the place of the phone's camera, so a test decides whether a photo arrives, the customer
 * cancels or the camera stays open.
 */
const pick = vi.fn<Camera['pick']>();
let app: TestApp;

/**
 * A function, as the screens write the reason, the photos and the refund's number into the item
 * they get: a shared object would carry these from one test to the next.
 */
const newItem = (): RefundItem => ({
  ...toRefundLine({ orderId: 8, productCode: 'A1', key: 'A1', quantity: 3 }),
  refundQuantity: 2,
  refundReason: { reasonId: '4', description: 'Dañado' },
});

beforeEach(() => {
  // `Date` counts months from 0, so this is 31 August 2023 at 10:00 local time. The clock does not
  // run by itself, so the ranges expected below can be worked out from this moment.
  vi.useFakeTimers({ now: new Date(2023, 7, 31, 10) });
  app = setUpApp({ provide: Camera, useValue: { pick } });
  signIn();
});
afterEach(() => vi.useRealTimers());

describe('choosing the product', () => {
  // One unit costs 10,000 / 4 = 2,500, the price that the tests below look for.
  const line = { articulo: 'A1', descripcion: 'Taza', cantidad: 4, totallinea: 10_000 };

  it('lists what is left of 60 days of deliveries, and hands on the order and the quantity', async () => {
    // Answers by order number, so it does not matter which order is asked for first. In order 8
    // the first line has all 4 units returned and the third has no product code, which leaves the
    // middle one. Order 9 fails, and this must not hide the line of order 8.
    const lines: Record<string, unknown> = {
      8: [{ ...line, cant_devuelta: 4 }, line, { articulo: '' }],
      9: failure,
    };
    app.shop
      .on('ConsultaOC', [{ id_ordencompra: 9 }, { id_ordencompra: 8 }])
      .on('ConsultaDetOC', (fields: Row) => lines[String(fields['id_ordencompra'])]);
    const screen = await openScreen(RefundWizardPage);
    // 60 days back from 31 August: 31 days lead to 31 July and 29 more to 2 July, which is month 6
    // for `Date`.
    expect(app.shop.sent('ConsultaOC')).toMatchObject([
      { estado: 'ENT', fecinicio: `${+new Date(2023, 6, 2, 10)}`, fecfin: `${Date.now()}` },
    ]);
    // The sign and the amount are joined by a non-breaking space; an ordinary one would not match.
    expect(screen.texts('li b')).toEqual(['₡\u00a02,500']);

    // The quantity starts at 1, so two presses make it 3, and the price becomes 3 × 2,500 = 7,500.
    for (const label of ['Más', 'Más', 'Devolver']) await screen.press(label);
    expect(screen.texts('li b')).toEqual(['₡\u00a07,500']);
    expect(app.navigation.push.mock.lastCall).toMatchObject([
      'RefundWizardReasonPage',
      { item: { orderId: 8, productCode: 'A1', refundQuantity: 3 } },
    ]);

    // A new visit starts from one unit again, not from the 3 chosen before.
    await screen.leave();
    await screen.enter();
    expect(screen.texts('output')).toEqual(['1']);
  });

  it('tells when an order is missing, whose lines then come at the next try', async () => {
    // The first request for lines fails and the later ones get the line. After the retry both
    // orders have it, so the price stands there twice and the notice is gone.
    app.shop
      .on('ConsultaOC', [{ id_ordencompra: 9 }, { id_ordencompra: 8 }])
      .on('ConsultaDetOC', failure, [line]);
    const screen = await openScreen(RefundWizardPage);
    expect(screen.texts('li b, app-list-state p')).toEqual([
      'Faltan productos: no pudimos descargar todos tus pedidos.',
      '₡\u00a02,500',
    ]);
    await screen.press(RETRY);
    expect(screen.texts('li b, app-list-state p')).toEqual(Array(2).fill('₡\u00a02,500'));
  });

  // The limit is the number of units left, but at most 10: 3 - 1 = 2, 15 - 0 is cut to 10, and
  // null counts as nothing returned, so 1 stays 1.
  it.each([
    [3, 1, '2'],
    [15, 0, '10'],
    [1, null, '1'],
  ])('of %i units with %s returned, stops at %s', async (cantidad, cant_devuelta, most) => {
    app.shop
      .on('ConsultaOC', [{ id_ordencompra: 8 }])
      .on('ConsultaDetOC', [{ ...line, cantidad, cant_devuelta }]);
    const screen = await openScreen(RefundWizardPage);
    // Eleven presses from 1 would lead to 12, which is enough to run into the highest limit, 10.
    for (let presses = 0; presses < 11; presses++) await screen.press('Más');
    expect(screen.texts('output')).toEqual([most]);
  });

  it('does not say after a failure that there is nothing to return', async () => {
    // Three loads: the orders fail, then order 8 arrives but its lines fail, then the only row has
    // no order number. Just the last one proves that there is nothing to return. It asks for no
    // lines, so these are requested once in all.
    app.shop
      .on('ConsultaOC', failure, [{ id_ordencompra: 8 }], [{ id_ordencompra: '' }])
      .on('ConsultaDetOC', failure);
    const screen = await openScreen(RefundWizardPage);
    await screen.press(RETRY);
    await screen.press(RETRY);
    expect(screen.texts('app-list-state')[0]).toContain('No cuentas con productos');
    expect(app.shop.sent('ConsultaDetOC')).toHaveLength(1);
  });
});

it('goes on only with a reason, which is fixed once the refund exists', async () => {
  // The failure and the list whose only row has no description both lead to the retry text. In the
  // third answer the row with id 0 can be clicked, but does not count as a reason.
  app.shop.on(
    'ConsultaMotDev',
    failure,
    [{ id_motivo: 0, descripcion: '' }],
    [
      { id_motivo: 0, descripcion: 'Elija' },
      { id_motivo: 2, descripcion: 'No funciona' },
    ],
  );
  const item = newItem();
  const screen = await openScreen(RefundWizardReasonPage, { item });
  await screen.press(RETRY);
  await screen.press(RETRY);
  // The item arrives with reason 4, which the loaded list does not contain, so this press counts
  // as no choice. The press after 'Elija' brings the second of the two toasts.
  await screen.press('Siguiente');
  for (const reason of ['Elija', 'No funciona']) {
    screen.field(reason).click();
    await screen.press('Siguiente');
  }
  expect(app.dialogs.toasts).toEqual(Array(2).fill('Por favor selecione un valor de la lista'));
  expect(app.navigation.push.mock.calls).toEqual([['RefundWizardPicturePage', { item }]]);
  expect(item.refundReason?.reasonId).toBe('2');

  // A refund with a number is not created again, so a reason changed now would never reach the
  // shop. The options are therefore locked at the next visit.
  item.refundOrderId = 31;
  await screen.enter();
  expect(screen.field('Elija').disabled).toBe(true);
});

describe('sending', () => {
  const NOT_CREATED = 'La orden de devolución no se pudo crear, por favor intente nuevamente.';

  withoutLayout();

  // Opens the photo step and passes each given photo through the camera button, one prepared
  // answer per press. The returned `send` submits the form and answers the confirmation.
  async function open(item: RefundItem, ...photos: string[]) {
    const screen = await openScreen(RefundWizardPicturePage, { item });
    for (const photo of photos) {
      pick.mockResolvedValueOnce(photo);
      await screen.press('Cámara');
    }
    const send = async (answer = 'Aceptar') => {
      // The answer must be set before the submit, as the question is asked while the submit is
      // being handled.
      app.dialogs.willPress(answer);
      screen.element.querySelector('form')?.dispatchEvent(new Event('submit'));
      await settle();
    };
    return { screen, send };
  }

  it('needs a comment and a confirmation', async () => {
    const { screen, send } = await open(newItem());
    // Spaces alone are no comment: the toast appears and no question is asked. That is why the
    // questions below hold only the one from the second `send`.
    await screen.fill({ Comentarios: '  ' });
    await send('Cancelar');
    expect(app.dialogs.toasts).toEqual(['Por favor ingrese el motivo de la devolución del producto']);
    await screen.fill({ Comentarios: 'Rota' });
    await send('Cancelar');
    expect(app.dialogs.questions).toEqual(['¿Confirmas que deseas enviar la solicitud de devolución?']);
    expect(app.shop.requests).toEqual([]);
  });

  it('makes one refund of two presses, shows it whatever the customer does meanwhile, and ends at the home', async () => {
    // The answer is held back until `give`, so the second press and the leaving of the screen both
    // happen while the request is under way.
    const late = lateResponse();
    app.shop.on('AgregarOrdenDev', late.response);
    const item = newItem();
    const { screen, send } = await open(item);
    await screen.fill({ Comentarios: 'a&b= ñ ' });
    const now = Date.now();
    await send();
    await send();
    await screen.leave();
    late.give([{ id_devolucion: '31' }]);
    await settle();
    // The comment has to be encoded, as a bare & would end the field and begin another. Its last
    // space is kept, and fields without a value are sent empty.
    expect(app.shop.addresses).toEqual([
      'AgregarOrdenDev?id_usuario=5&token=77&id_ordencompra=8&articulo=A1&id_motivo=4&comentario=a%26b%3D%20%C3%B1%20' +
        `&fecha=${now}&cantidad=2&fecini=&fecfin=&id_devolucion=&imagen=`,
    ]);
    // The shop gave the number as text, and the item holds it as a number.
    expect(item.refundOrderId).toBe(31);
    expect(app.navigation.openModal).toHaveBeenCalledExactlyOnceWith('RefundWizardResultPage', { item });
    expect(app.navigation.popToRoot).toHaveBeenCalledWith({ keepHomeTab: false });
  });

  // Zero, a negative number, an empty list, null and a failed request all leave the item without a
  // refund number. A photo needs that number, so the creation must remain the only request.
  it.each([[[{ id_devolucion: 0 }]], [[{ id_devolucion: -1 }]], [[]], [null], [failure]])(
    'uploads no photo after the response %o',
    async (response) => {
      app.shop.on('AgregarOrdenDev', response);
      const { send } = await open({ ...newItem(), refundComment: 'Rota' }, 'a');
      await send();
      expect(app.dialogs).toMatchObject({ toasts: [NOT_CREATED], indicators: 0 });
      expect(app.shop.requests).toHaveLength(1);
      expect(app.navigation.openModal).not.toHaveBeenCalled();
    },
  );

  it('stores the text and the photos before it opens the camera, as the system may end the app meanwhile', async () => {
    app.shop.on('ConsultaOC', [{ id_ordencompra: 8 }]).on('ConsultaDetOC', [{ articulo: 'A1', cantidad: 3 }]);
    const { screen } = await open(newItem(), 'a');
    await screen.fill({ Comentarios: 'Rota' });
    // Starts the wizard anew and returns the item that it hands on, which tells whether a draft
    // was found.
    const next = async () => {
      const wizard = await openScreen(RefundWizardPage);
      await wizard.press('Devolver');
      return (app.navigation.push.mock.lastCall as [string, { item: RefundItem }])[1].item;
    };
    // The camera has already returned from photo 'a', so `keepDuring` has put back the earlier
    // draft, which was none.
    expect((await next()).refundComment).toBeUndefined();

    // A promise that never settles acts like an app that was ended behind the camera: `keepDuring`
    // does not reach its `finally`, and the draft stays stored.
    pick.mockReturnValueOnce(new Promise(() => undefined));
    await screen.press('Cámara');
    const entered = { refundComment: 'Rota', refundPictures: [{ image: 'a', isSent: false }] };
    expect(await next()).toMatchObject(entered);
    // The stored draft is offered again after the wizard has loaded the order lines anew.
    const item = await next();
    expect(item).toMatchObject(entered);

    // The draft stays stored after another photo and after the refund of another product. Only a refund of the same
    // product deletes it.
    await open({ ...item }, 'b');
    expect(await next()).toMatchObject(entered);
    app.shop.on('AgregarOrdenDev', [{ id_devolucion: 30 }], [{ id_devolucion: 31 }]);
    app.shop.on('AgregaImagenOrdenDev', null);
    await (await open({ ...newItem(), productCode: 'B2', refundComment: 'Otra' })).send();
    expect(await next()).toMatchObject(entered);

    await (await open({ ...item, refundReason: newItem().refundReason })).send();
    expect((await next()).refundComment).toBeUndefined();
  });

  it('repeats only the photo that failed, also when the wizard is started again', async () => {
    // The uploads start in the order of the photos, so 'b' gets the failure. The next attempt
    // sends 'b' alone and is answered by the last null.
    app.shop.on('AgregarOrdenDev', [{ id_devolucion: 31 }]).on('AgregaImagenOrdenDev', null, failure, null);
    app.shop.on('ConsultaOC', [{ id_ordencompra: 8 }]).on('ConsultaDetOC', [{ articulo: 'A1', cantidad: 3 }]);
    const { screen, send } = await open(newItem(), 'a', 'b', 'a');
    await screen.fill({ Comentarios: 'Rota' });
    await send();
    expect(app.dialogs.toasts).toEqual([expect.stringContaining('# 31, pero no todas las fotos')]);
    expect(app.navigation.openModal).not.toHaveBeenCalled();
    // The screen goes away with its state, so what the wizard knows from here on comes from the
    // store.
    screen.fixture.destroy();

    const wizard = await openScreen(RefundWizardPage);
    expect(wizard.texts('li .button')).toEqual(['Continuar']);
    await wizard.press('Continuar');
    const [name, { item }] = app.navigation.push.mock.lastCall as [string, { item: RefundItem }];
    // The refund exists already, so the wizard leaves out the step for the reason and goes
    // straight to the photos.
    expect(name).toBe('RefundWizardPicturePage');
    await (await open(item)).send();
    expect(app.shop.sent('AgregarOrdenDev')).toHaveLength(1);
    expect(app.shop.sent('AgregaImagenOrdenDev')).toEqual(
      ['a', 'b', 'a', 'b'].map((imagen) => ({ id_usuario: 5, token: 77, id_devolucion: 31, imagen })),
    );
    expect(app.navigation.openModal).toHaveBeenCalledOnce();
    await wizard.leave();
    await wizard.enter();
    expect(wizard.texts('li .button')).toEqual(['Devolver']);
  });

  it('keeps the other of two unfinished refunds of one product', async () => {
    // The two share order, product and quantity and differ only in their number. If the finished
    // refund 31 were removed by its product, 32 would go with it, and its photo would never be
    // sent.
    const unfinished = (refundOrderId: number): RefundItem => ({
      ...newItem(),
      refundOrderId,
      refundComment: 'Rota',
      refundPictures: [{ image: 'a', isSent: false }],
    });
    const session = TestBed.inject(SessionService);
    await session.storeItem('quobi-refunds', [unfinished(31), unfinished(32)]);
    app.shop.on('AgregaImagenOrdenDev', null);
    await (await open(unfinished(31))).send();
    const kept = await firstValueFrom(session.getItem('quobi-refunds'));
    expect(kept).toMatchObject([{ refundOrderId: 32 }]);
  });

  it('goes on with the photos that are missing after the app was closed during the upload', async () => {
    // The second upload gets no answer, as if the app had been closed at that point. The first was
    // marked and stored right after its own answer, so only 'b' is left to send.
    app.shop
      .on('AgregarOrdenDev', [{ id_devolucion: 31 }])
      .on('AgregaImagenOrdenDev', null, lateResponse().response)
      .on('ConsultaOC', [{ id_ordencompra: 8 }])
      .on('ConsultaDetOC', [{ articulo: 'A1', cantidad: 3 }]);
    await (await open({ ...newItem(), refundComment: 'Rota' }, 'a', 'b')).send();

    const wizard = await openScreen(RefundWizardPage);
    await wizard.press('Continuar');
    expect(app.navigation.push.mock.lastCall).toMatchObject([
      'RefundWizardPicturePage',
      { item: { refundOrderId: 31, refundPictures: [{ isSent: true }, { isSent: false }] } },
    ]);
  });

  // The shop's entry for the refund of `newItem`: 2 units of A1 from order 8, whose number comes
  // as text.
  const earlier = { id_devolucion: 31, id_ordencompra: '8', articulo: 'A1', cantidad: 2 };
  // Each case gives the listed rows, the resulting refund number, the count of creation requests
  // and changes to the item. The first `send` gets no usable answer, so the second searches the
  // list. A row of 1 unit is not the requested refund of 2: in the first case the next row
  // matches, while in the third nothing does, and a second creation yields 32. If the list cannot
  // be loaded, nothing more is sent, as that might create the refund twice.
  it.each<[string, Row[] | Error, number | undefined, number, object?]>([
    ['listed', [{ ...earlier, cantidad: 1 }, earlier], 31, 1],
    [
      'listed without the zeros of its code',
      [{ ...earlier, articulo: 12 }],
      31,
      1,
      { productCode: '0012', key: '12' },
    ],
    ['not listed', [{ ...earlier, cantidad: 1 }], 32, 2],
    ['list not loaded', failure, undefined, 1],
  ])(
    'repeats an unanswered request only if the shop does not list its refund: %s',
    async (_, rows, number, requests, product = {}) => {
      app.shop.on('AgregarOrdenDev', failure, [{ id_devolucion: 32 }]).on('ConsultaDetOrdDev', rows);
      const item = { ...newItem(), ...product, refundComment: 'Rota' };
      const { send } = await open(item);
      await send();
      await send();
      expect(item.refundOrderId).toBe(number);
      expect(app.shop.sent('AgregarOrdenDev')).toHaveLength(requests);
    },
  );

  // A plain failure leaves open whether the shop created the refund, so the item stays stored and
  // the list is searched first. The 404 is a clear refusal: no refund can exist, and the stored
  // entry goes.
  it.each([
    [
      'keeps the entries of an unanswered request, and searches for its refund before the next',
      failure,
      'Rota',
      1,
    ],
    [
      'drops the entries of a refused request, and searches for no refund',
      new RequestError(404, 'Not returnable'),
      undefined,
      0,
    ],
  ])('%s; offers the line while it has units left', async (_, response, refundComment, searches) => {
    // At first 3 - 1 = 2 units are left, which holds the quantity at 2 despite two presses. At the
    // last visit 3 - 3 = 0 are left, and the line is no longer offered, even with a request
    // unanswered.
    const line = { articulo: 'A1', cantidad: 3 };
    app.shop
      .on('AgregarOrdenDev', response)
      .on('ConsultaDetOrdDev', [{ id_devolucion: 7 }])
      .on('ConsultaOC', [{ id_ordencompra: 8 }])
      .on('ConsultaDetOC', [{ ...line, cant_devuelta: 1 }], [{ ...line, cant_devuelta: 3 }]);
    await (await open({ ...newItem(), refundComment: 'Rota' }, 'a')).send();

    const wizard = await openScreen(RefundWizardPage);
    for (const label of ['Más', 'Más', 'Devolver']) await wizard.press(label);
    const [, { item }] = app.navigation.push.mock.lastCall as [string, { item: RefundItem }];
    expect([item.refundQuantity, item.refundComment]).toEqual([2, refundComment]);
    // After the refusal the wizard starts without a comment, and the form is not sent without one.
    item.refundComment = 'Rota';
    await (await open(item)).send();
    expect(app.shop.sent('ConsultaDetOrdDev')).toHaveLength(searches);

    await wizard.leave();
    await wizard.enter();
    expect(wizard.texts('app-list-state')[0]).toContain('No cuentas con productos');
  });

  it('finds the refund of an unanswered request also when only another line of the same product is left', async () => {
    const line = { articulo: 'A1', cantidad: 2 };
    // Both lines are product A1 of order 8. The first has its 2 units returned, so the wizard can
    // offer only the second, and the unanswered request has to come along with it. Otherwise the
    // next `send` would create another refund instead of finding 31.
    app.shop
      .on('AgregarOrdenDev', failure)
      .on('ConsultaDetOrdDev', [earlier])
      .on('ConsultaOC', [{ id_ordencompra: 8 }])
      .on('ConsultaDetOC', [{ ...line, cant_devuelta: 2 }, line]);
    await (await open({ ...newItem(), refundComment: 'Rota' })).send();

    const wizard = await openScreen(RefundWizardPage);
    await wizard.press('Devolver');
    const [, { item }] = app.navigation.push.mock.lastCall as [string, { item: RefundItem }];
    item.refundComment = 'Rota';
    await (await open(item)).send();
    expect(item.refundOrderId).toBe(31);
    expect(app.shop.sent('AgregarOrdenDev')).toHaveLength(1);
  });

  it('does not take an earlier refund of the same line for an unanswered one, also after a new sign-in', async () => {
    const created = [{ id_devolucion: 31 }];
    app.shop
      .on('AgregarOrdenDev', created, failure, [{ id_devolucion: 32 }])
      .on('ConsultaDetOrdDev', [earlier]);
    await (await open({ ...newItem(), refundComment: 'Rota' })).send();
    // The reset ends the session, but the numbers of created refunds are stored under a lasting
    // key. The listed refund 31 fits the second request in product and quantity, and is passed
    // over only because its number is known. So the next request goes out and yields 32.
    await TestBed.inject(SessionService).reset();
    signIn({ token: 78 });

    const item = { ...newItem(), refundComment: 'Otra' };
    const { send } = await open(item);
    await send();
    await send();
    expect(item.refundOrderId).toBe(32);
  });

  it('removes one of two equal photos, and ignores a cancelled camera', async () => {
    const item = newItem();
    // The images are equal, so a removal that went by their content would take both.
    const { screen } = await open(item, 'a', 'a');
    pick.mockRejectedValueOnce(new Error('cancelled'));
    await screen.press('Galería de Fotos');
    await screen.press('Quitar foto 2');
    expect(pick).toHaveBeenLastCalledWith('gallery', { size: 600, quality: 25 });
    expect(item.refundPictures).toHaveLength(1);
    expect(app.dialogs.toasts).toEqual([]);
  });
});

it('lists six months of refunds, one entry per row, and distinguishes a failure from an empty list', async () => {
  const row = {
    id_devolucion: 31,
    articulo: '0100',
    fecha: '2023-08-05',
    descripcion: 'Taza',
    cantidad: 2,
    id_ordencompra: 8,
  };
  // Answers for four loads in turn: the first visit, the retry, the return to the app and the
  // second visit.
  app.shop.on(
    'ConsultaDetOrdDev',
    failure,
    [row, row],
    // A list may give a code as a number, without its zero.
    [{ ...row, id_devolucion: 32 }, { ...row, articulo: 100, estado: 'Aprobada' }, row],
    [{ id_devolucion: '' }],
  );
  const screen = await openScreen(RefundListPage);
  await screen.press(RETRY);
  await screen.press('Devolución # 31');
  // Six months before 31 August would be 31 February. `Date` carries the surplus over: February
  // 2023 has 28 days, which makes it 3 March.
  expect(app.shop.requests[0]?.fields).toMatchObject({
    fecini: `${+new Date(2023, 2, 3, 10)}`,
    fecfin: `${Date.now()}`,
  });
  // Two identical rows remain two entries, and a press opens one of them alone. The row names no
  // state, so that line ends after its label.
  expect(screen.texts('li')).toHaveLength(2);
  expect(screen.texts('li p')).toEqual([
    'Fecha de solicitud: 05/08/2023',
    'Producto: Taza',
    'Cantidad devuelta: 2',
    'Pedido No.: 8',
    'Estado:',
  ]);

  // The return to the app loads the list anew. The opened refund now stands second and has the
  // code 100 instead of '0100', yet it stays open, while the other entry with number 31 stays
  // closed.
  TestBed.inject(Events).publish(AppConfig.event.APP_PLATFORM_RESUME, 61_000);
  await settle();
  expect(screen.texts('li span, li p:last-child')).toEqual([
    ...['Devolución # 32', 'Devolución # 31', 'Estado: Aprobada', 'Devolución # 31'],
  ]);

  await screen.leave();
  await screen.enter();
  expect(screen.texts('app-list-state')[0]).toContain('No encontramos información');
});

it('opens a policy once it has a text, and keeps that text', async () => {
  // The first press gets no rows, so it opens nothing and keeps nothing. The second gets the text
  // and the third uses it again: three presses, two requests for the details, two pages opened.
  app.shop
    .on('ConsultaTemasDev', [{ id_tema: 3, descripcion: 'Plazos' }])
    .on(
      'ConsultaDetTemasDev',
      [],
      [
        {},
        { descripcion: '', detalle: 'Uno' },
        { descripcion: 'Dos' },
        { descripcion: ' ', detalle: 'Tres' },
      ],
    );
  const screen = await openScreen(HelpListPage, { kind: 'policies' });
  for (let presses = 0; presses < 3; presses++) await screen.press('Plazos');
  expect(app.shop.addresses).toEqual([
    'ConsultaTemasDev?id_usuario=5&token=77&id_tema=',
    ...Array(2).fill('ConsultaDetTemasDev?id_usuario=5&token=77&id_tema=3'),
  ]);
  // The empty row adds nothing. Where the description is blank the detail is taken, and a
  // description without a detail stands for itself.
  expect(app.navigation.push.mock.calls).toEqual(
    Array(2).fill(['InformationPage', { information: 'Uno<br>Dos<br>Tres', title: 'Plazos' }]),
  );
});
