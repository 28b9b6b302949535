/*
 * Drives the sheet for an invoice's receiver against a fake shop that answers the name look-up.
 * `open` signs in, shows the page with a stored user, and returns a way to submit and a spy on
 * closing. The tests then fill in fields, save, and check the toasts, the requests and the result.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { openScreen, settle, setUpApp, signIn } from '@/testing/app';
import { lateResponse } from '@/testing/shop';
import { EditProfileFEPage } from './edit-profile-fe';

const user = {
  feIdentificationType: 'F',
  feIdentification: '01-1234-0567',
  feFullName: 'ANA',
  feEmail: 'a@b.c',
};

async function open() {
  const app = setUpApp();
  signIn();
  const screen = await openScreen(EditProfileFEPage, { user });
  const { overlay } = screen.fixture.componentInstance;
  vi.spyOn(overlay, 'isOpen', 'get').mockReturnValue(true);
  const save = async () => {
    screen.element.querySelector('form')?.dispatchEvent(new Event('submit'));
    // The submit event gives no promise to wait for, so the clock moves on half a second and
    // pending promises get their turn.
    await vi.advanceTimersByTimeAsync(500);
  };
  return { ...app, screen, save, closed: vi.spyOn(overlay, 'close') };
}

beforeEach(() => void vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] }));
afterEach(() => vi.useRealTimers());

it('closes with the registered name, and stays for a number that has none', async () => {
  const { shop, dialogs, screen, save, closed } = await open();
  expect(screen.field('Nombre').value).toBe('ANA');
  // The answers are used in order: the empty name brings the toast, the second name closes the
  // sheet.
  shop.on('ConsultaNombreXID', [{ Nombre: '' }], [{ Nombre: 'LUIS MORA' }]);
  await screen.fill({ 'No. DE ID.': '207650431' });
  await save();
  expect(dialogs.toasts).toEqual(['El número de identificación ingresado es inválido.']);
  await screen.fill({ 'No. DE ID.': '207650432' });
  await save();
  expect(shop.sent('ConsultaNombreXID')[1]).toMatchObject({ identificacion: '207650432' });
  expect(closed).toHaveBeenCalledExactlyOnceWith({
    result: { ...user, feIdentification: '2-0765-0432', feFullName: 'LUIS MORA' },
  });
});

it('does not mark a number as wrong after a failed look-up, and keeps the stored name for the stored number', async () => {
  const { shop, dialogs, screen, save, closed } = await open();
  // A failure tells nothing about the number, so the field must not be marked. The second answer
  // arrives, but without a name.
  shop.on('ConsultaNombreXID', new Error('failed'), [{}]);
  await screen.fill({ 'No. DE ID.': '207650432' });
  await save();
  expect(dialogs.toasts).toEqual(['¿Tienes conexión de internet?']);
  expect(screen.field('No. DE ID.').ariaInvalid).toBe('false');

  // The stored '01-1234-0567' without its dashes and leading zero, so 'ANA' still belongs to it.
  await screen.fill({ 'No. DE ID.': '112340567' });
  await save();
  expect(closed.mock.calls).toMatchObject([[{ result: { feFullName: 'ANA' } }]]);
});

it("refuses a person's number for a company", async () => {
  const { shop, dialogs, screen, save } = await open();
  shop.on('ConsultaNombreXID', [{ Nombre: 'ANA MORA' }]);
  // The number has ten digits if its leading zero counts, so counting them as typed would let it
  // pass.
  await screen.fill({ 'TIPO DE ID.': 'CÉDULA JURÍDICA', 'No. DE ID.': '01-1234-0567' });
  await save();
  expect([dialogs.toasts, shop.requests]).toEqual([
    ['La Cédula Jurídica debe estar compuesta por 10 dígitos'],
    [],
  ]);
});

it('drops a name that arrives after its number has left the form', async () => {
  const { shop, dialogs, screen, save, closed } = await open();
  const late = lateResponse();
  shop.on('ConsultaNombreXID', late.response);
  const leaveNumber = () => screen.field('No. DE ID.').dispatchEvent(new Event('blur'));
  leaveNumber();
  // The stored name is still in the form, so leaving the number asks for nothing.
  expect(shop.requests).toEqual([]);
  await screen.fill({ 'No. DE ID.': '207650432' });
  leaveNumber();
  // Type and number change while the answer is pending. A passport's name is typed by hand, so
  // saving makes no second request.
  await screen.fill({ 'TIPO DE ID.': 'PASAPORTE', 'No. DE ID.': 'ab1' });
  late.give([{ Nombre: 'ANA MORA' }]);
  await settle();
  await save();
  expect(shop.requests).toHaveLength(1);
  // Had the late name been filled in, the sheet would have closed instead of asking for one.
  expect(dialogs.toasts).toEqual(['Por favor ingresa tu nombre de manera correcta']);

  await screen.fill({ Nombre: 'jo' });
  await save();
  expect(closed.mock.calls).toMatchObject([[{ result: { feIdentification: 'AB1', feFullName: 'JO' } }]]);
});
