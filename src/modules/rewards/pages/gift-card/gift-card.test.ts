/*
 * Drives the gift card composer through its rendered screen, with the shop, the dialogs and the
 * navigation replaced by the test app. `beforeEach` sets up one design and one amount and signs
 * in, and `compose` then opens the screen and fills it in. The cases cover what is handed to the
 * next page, the refusals with their messages, the checks of phone and app version, and the retry
 * after a failed or useless offer.
 */
import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { beforeEach, expect, it, vi } from 'vitest';
import { AppConfig } from '@/config/config';
import { RESTConfig } from '@/config/rest-config';
import { VersionService } from '@/modules/core/providers/version-service';
import { UniqueIdService } from '@/modules/security/providers/unique-id-service';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { openScreen, settle, setUpApp, signIn, TestApp, TestScreen } from '@/testing/app';
import { at } from '@/testing/at';
import { withoutTimeAndLayout } from '@/testing/layout';
import { GiftCardPage } from './gift-card';

const DESIGNS = [{ id_tipotarjetaregalo: 'TR4', imagen: 'four.jpg' }];
/**
 * The keys are the labels on the screen. Together with the default amount these entries pass the
 * form's checks, so each refusal below changes one thing.
 */
const FILLED = { PARA: 'luis@correo.test', DE: 'Ana' };

let app: TestApp;
let screen: TestScreen<GiftCardPage>;

withoutTimeAndLayout();
beforeEach(() => {
  app = setUpApp();
  app.shop
    .on(RESTConfig.WS_GIFT_CARD, DESIGNS)
    .on(RESTConfig.WS_GIFT_CARD_TYPE, [{ descripcion: 'Diez mil', monto: '10000' }]);
  signIn();
});

/**
 * An empty `amount` clicks nothing and leaves the selected amount at 0, while leaving the argument
 * out or passing undefined selects 'Diez mil'.
 */
async function compose(entries: Record<string, string>, amount = 'Diez mil') {
  screen = await openScreen(GiftCardPage);
  await screen.fill(entries);
  if (amount) screen.field(amount).click();
}

it('hands over the design with what was entered and a fresh code at each press', async () => {
  // A message of blanks only has to arrive as null, as expected below.
  await compose({ ...FILLED, MENSAJE: '  ' });
  await screen.press('VISTA PREVIA');
  await screen.press('COMPRAR AHORA');
  // `setUTCHours` gives 06:00 UTC of the current UTC day, which is midnight at UTC-6. At 20:00 on
  // 4 March in Costa Rica it is 02:00 UTC on 5 March, so the expected day is 5 March.
  const selectedGifCard = {
    giftCardId: 'TR4',
    amount: 10_000,
    email: FILLED.PARA,
    name: 'Ana',
    description: null,
    // Costa Rica's midnight, wherever the phone is.
    deliveryDate: new Date().setUTCHours(6, 0, 0, 0),
  };
  const { calls } = app.navigation.push.mock;
  // `toMatchObject` ignores fields that are not listed, among them the redemption code.
  expect(calls).toMatchObject([
    ['GiftCardConfirmPage', { selectedGifCard }],
    ['GiftCardCheckoutPage', { selectedGifCard }],
  ]);
  // Both presses send the same design and entries, so what tells the two apart is the code.
  expect(at(calls, 0)[1]).not.toEqual(at(calls, 1)[1]);
});

it.each([
  ['without an amount', FILLED, '', 'Por favor especifique el monto de la tarjeta de regalo'],
  [
    'when "Otro monto" is left empty',
    FILLED,
    'Otro monto',
    'Por favor especifique el monto de la tarjeta de regalo',
  ],
  [
    "without the sender's name",
    { ...FILLED, DE: '  ' },
    undefined,
    'Por favor ingrese los datos requeridos del formulario',
  ],
  [
    'when the e-mail address is not valid',
    { ...FILLED, PARA: 'luis@correo.test.' },
    undefined,
    'Por favor ingrese el correo de destinatario de manera correcta',
  ],
])('opens no next screen %s', async (_, entries, amount, toast) => {
  await compose(entries, amount);
  // Choosing "Otro monto" starts a prompt through the same press guard as the button, so that has
  // to come to rest before the next press.
  await settle();
  await screen.press('COMPRAR AHORA');
  expect([app.dialogs.toasts, app.navigation.push.mock.calls]).toEqual([[toast], []]);
});

it('opens no next screen on a phone that the shop has barred, nor while an update of the app is due', async () => {
  const session = TestBed.inject(SessionManagerService);
  session.set(AppConfig.session.DEVICE_UNIQUE_ID, 'phone-1');
  vi.spyOn(TestBed.inject(UniqueIdService), 'verifyIfUUIDsLocked').mockReturnValue(of(true));
  await compose(FILLED);
  // As long as the composer's delay before it asks about the phone, so the answer is there before
  // the press.
  await vi.advanceTimersByTimeAsync(3000);
  await screen.press('COMPRAR AHORA');
  expect(app.dialogs.toasts).toEqual(['En este momento el servicio no se encuentra disponible (ERR001)']);

  // The update check comes before the one of the phone, so the second press leads to the question
  // about updating although the phone is still barred.
  TestBed.inject(VersionService).isOutdated = true;
  await screen.press('VISTA PREVIA');
  expect(app.dialogs.questions).toEqual([expect.stringContaining('¿Deseas actualizar?')]);
  expect(app.navigation.push).not.toHaveBeenCalled();
});

it('asks once more at the press when the answer about the phone was lost', async () => {
  TestBed.inject(SessionManagerService).set(AppConfig.session.DEVICE_UNIQUE_ID, 'phone-1');
  // The answers are served in turn: the timed check uses up the error, and the press gets the
  // active phone.
  app.shop.on(RESTConfig.WS_QUERY_IMEI, new Error('lost'), [{ estado: 'ACTIVO' }]);
  await compose(FILLED);
  await vi.advanceTimersByTimeAsync(3000);
  await screen.press('COMPRAR AHORA');
  expect([app.dialogs.toasts, app.navigation.push.mock.calls.length]).toEqual([[], 1]);
});

it.each([[new Error('down')], [[{ id_tipotarjetaregalo: '' }]]])(
  'offers to try again when the response to the request for designs is %o',
  async (answer) => {
    // The first answer is either a failure or a row with a blank id, which the page drops, so both
    // leave no design to choose. The second answer serves the retry.
    app.shop.on(RESTConfig.WS_GIFT_CARD, answer, DESIGNS);
    screen = await openScreen(GiftCardPage);
    await screen.press('Presiona para reintentar.');
    await settle();
    expect(screen.texts('h2')).toContain('Escoge tu diseño');
  },
);
