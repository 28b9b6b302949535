/*
 * Drives the notification settings screen against a fake shop: switches are tapped, "Guardar" is
 * pressed, and the saved text, the toasts and the return to the previous screen are checked. The
 * default answers set up before each test hold deliberately odd rows, and single tests replace the
 * answers for reading or saving.
 */
import { beforeEach, expect, it } from 'vitest';
import { openScreen, settle, setUpApp, signIn, TestApp, TestScreen } from '@/testing/app';
import { lateResponse } from '@/testing/shop';
import { NotificationSetupPage } from './notification-setup';

const READ = 'ConsultaConfNotif';
const SAVE = 'ModificaConfNotif';

let app: TestApp;

/**
 * Gives the switches in page order: the three types first, "Desactivar todas" last.
 */
const switches = ({ element }: TestScreen<unknown>) =>
  [...element.querySelectorAll('input')].map(({ checked }) => checked);

// Of these settings only "1$S" switches a listed type on. "2$s" has a small letter, "3$S$1" has
// three parts and "3" only one, while type 9 is not in the list. The fourth type, with an empty
// id, gets no switch.
beforeEach(() => {
  app = setUpApp();
  app.shop
    .on(
      'ConsultaTipoNotificaciones',
      ['1', 2, 3, ''].map((id) => ({ id_tiponotificacion: id, descripcion: `Tipo ${id}` })),
    )
    .on(READ, [{ notificacionespn: true, notificacionespd: 0, configuracion: '1$S,2$s,3$S$1,3,9$S,' }])
    .on(SAVE, [{ estado: 1 }]);
  signIn();
});

it("saves every type of the list, and the shop's own settings as they came", async () => {
  const screen = await openScreen(NotificationSetupPage);
  await screen.press('Guardar');
  // The true and the 0 return as "true" and "0", and the two settings that the shop did not send
  // go back empty. The entry for type 9 is dropped, because the text is rebuilt from the listed
  // types.
  expect(app.shop.addresses.at(-1)).toBe(
    `${SAVE}?id_usuario=5&token=77&notificacionespn=true&notificacionespd=0&notificacionespp=&notificacionespyp=&configuracion=1%24S%2C2%24N%2C3%24N%2C`,
  );
  expect(app.navigation.pop).toHaveBeenCalledOnce();
});

it('turns "Desactivar todas" off at the first tap on a type, and chooses the type only at the second', async () => {
  const screen = await openScreen(NotificationSetupPage);
  const tap = async (label: string) => {
    screen.field(label).click();
    await settle();
    return switches(screen);
  };
  // Type 1 was on and goes off with the others. Lifting the block at the next tap does not bring
  // it back.
  expect(await tap('Desactivar todas las notificaciones')).toEqual([false, false, false, true]);
  expect(await tap('Tipo 2')).toEqual([false, false, false, false]);
  expect(await tap('Tipo 2')).toEqual([false, true, false, false]);
});

it('saves a switch that is changed before the shop has answered', async () => {
  const late = lateResponse();
  app.shop.on(SAVE, late.response, [{ estado: 1 }]);
  const screen = await openScreen(NotificationSetupPage);
  await screen.press('Guardar');
  // This tap falls after the first save was sent and before it is answered. The page then finds
  // that its switches differ from what it sent and saves once more, but goes back only once.
  screen.field('Tipo 2').click();
  late.give([{ estado: 1 }]);
  await settle();
  expect(app.shop.sent(SAVE).map(({ configuracion }) => configuracion)).toEqual([
    '1$S,2$N,3$N,',
    '1$S,2$S,3$N,',
  ]);
  expect(app.navigation.pop).toHaveBeenCalledOnce();
});

it('reads again in place of saving after a failed read, and stays after a failed save', async () => {
  app.shop.on(READ, new Error('down'), [{ configuracion: '3$S,' }]).on(SAVE, new Error('down'));
  const screen = await openScreen(NotificationSetupPage);
  // With nothing read, the press only starts a new read, which succeeds and switches on type 3.
  // Nothing may be sent to the shop yet.
  await screen.press('Guardar');
  await settle();
  expect(app.shop.sent(SAVE)).toEqual([]);
  expect(switches(screen)).toEqual([false, false, true, false]);

  // Now there are settings to save, but the save fails: the customer gets a message and stays on
  // the screen.
  await screen.press('Guardar');
  expect(app.dialogs.toasts).toEqual(['No pudimos guardar la informacion']);
  expect(app.navigation.pop).not.toHaveBeenCalled();
});
