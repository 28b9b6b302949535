import { TestBed } from '@angular/core/testing';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { AppConfig } from '@/config/config';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { Camera } from '@/platform/camera';
import { openScreen, settle, setUpApp, signIn } from '@/testing/app';
import { lateResponse } from '@/testing/shop';
import { Events } from '@/util/events';
import { md5 } from '@/util/md5';
import { EditRegionPage } from './address/edit-region/edit-region';
import { CloseAccountPage } from './close-account/close-account';
import { EditAvatarPage } from './edit-avatar/edit-avatar';
import { EditEmailPage } from './edit-email/edit-email';
import { EditPasswordPage } from './edit-password/edit-password';
import { EditProfilePage } from './edit-profile/edit-profile';
import { EditProfileIdentificationPage } from './edit-profile-identification/edit-profile-identification';

const NOT_SAVED = 'No pudimos guardar la informacion';
const record = {
  correo: 'ana@correo.test',
  nombre: 'Ana',
  primerapellido: 'Mora',
  identificacion: '112340567',
  telefono: '88112233',
  fechanac: 671846400000,
};
const principal = () => TestBed.inject(SessionManagerService).getPrincipal();

function setUp() {
  const app = setUpApp();
  app.shop.on('ConsultaMaestra', [record]).on('ModificarUsuario', { estado: 0 });
  signIn({ email: record.correo });
  return app;
}

beforeEach(() => void vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] }));
afterEach(() => vi.useRealTimers());

it('sends untouched values as stored, once for two presses, and closes one screen', async () => {
  const { shop, dialogs, navigation } = setUp();
  const screen = await openScreen(EditProfilePage);
  await screen.fill({ Teléfono: '70001111' });
  await screen.press('Guardar');
  await screen.press('Guardar');
  expect(navigation.pop).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(500);

  expect(shop.sent('ModificarUsuario')).toMatchObject([
    { ...record, telefono: '7000-1111', tipo_identificacion: 'F', genero: 'O', huella: 'N', pais: 'CR' },
  ]);
  expect(principal()).toMatchObject({ userId: 5, token: 77, phone: '7000-1111' });
  expect(dialogs.toasts).toEqual(['Datos guardados']);
  expect(navigation.pop).toHaveBeenCalledOnce();

  await openScreen(EditProfilePage);
  expect(shop.sent('ConsultaMaestra')).toHaveLength(1);
});

it.each([
  ['+506 8888 7777', '8888-7777', '8888-7777'],
  ['8888 7777', '8888-7777', '8888 7777'],
  ['+1 (305) 555-1234', '+1 (305) 555-1234', '+1 (305) 555-1234'],
])('shows the stored phone %s as %s, and sends %s', async (telefono, shown, sent) => {
  const { shop } = setUp();
  shop.on('ConsultaMaestra', [{ ...record, telefono, identificacion: '1 1234 0567' }]);
  const screen = await openScreen(EditProfilePage);
  expect(screen.field('Teléfono').value).toBe(shown);
  await screen.press('Guardar');
  expect(shop.sent('ModificarUsuario')).toMatchObject([{ telefono: sent, identificacion: '1 1234 0567' }]);
});

it.each([
  ['a day as the birthday', Date.UTC(1991, 3, 17, 6), '17 ABR 1991'],
  ['no birthday for an account that has the moment of its registration', 1_798_772_938_123, '(SELECCIONE)'],
])('shows %s', async (_, fechanac, shown) => {
  const { shop } = setUp();
  shop.on('ConsultaMaestra', [{ ...record, fechanac }]);
  const screen = await openScreen(EditProfilePage);
  expect(screen.texts('app-picker .entry')).toEqual([shown]);
  await screen.press('Guardar');
  expect(shop.sent('ModificarUsuario')).toMatchObject([{ fechanac }]);
});

it('undoes nothing that was changed on the web site meanwhile, on a form that was left open either', async () => {
  const { shop } = setUp();
  const screen = await openScreen(EditProfilePage);
  await screen.fill({ Nombre: 'Eva' });
  const changed = { correo: 'eva@correo.test', telefono: '7000-1111', primerapellido: 'Soto' };
  shop.on('ConsultaMaestra', [{ ...record, ...changed }]);
  TestBed.inject(Events).publish(AppConfig.event.APP_PLATFORM_RESUME, 61_000);
  await screen.press('Guardar');
  const name = { nombre: 'EVA', primerapellido: 'SOTO' };
  expect(shop.sent('ModificarUsuario')).toMatchObject([{ ...record, ...changed, ...name }]);
});

it('changes the country and nothing else', async () => {
  const { shop } = setUp();
  shop.on('assets/geozone/countries.json', [{ countryName: 'Panama', countryCode: 'PA' }]);
  const screen = await openScreen(EditRegionPage);
  await screen.press('Guardar');
  await vi.advanceTimersByTimeAsync(500);
  await screen.fill({ 'Pais/Región': 'Panama' });
  await screen.press('Guardar');
  const unset = { genero: null, huella: null, envianotificaciones: null, idpaypal: null };
  expect(shop.sent('ModificarUsuario')).toMatchObject([
    { ...record, ...unset, pais: 'CR' },
    { ...record, ...unset, pais: 'PA' },
  ]);
});

it('empties nothing of the account when a press comes before its record', async () => {
  const { shop } = setUp();
  const late = lateResponse();
  shop.on('ConsultaMaestra', late.response, [{ ...record, pais: 'PA' }]);
  const screen = await openScreen(EditRegionPage);
  await screen.press('Guardar');
  expect(shop.sent('ModificarUsuario')).toMatchObject([{ ...record, pais: 'PA' }]);
  late.give([{ ...record, pais: 'NI' }]);
  await settle();
  expect(principal()?.country).toBe('PA');
});

it('fills the form before the indicator goes', async () => {
  const { dialogs } = setUp();
  const phones: unknown[] = [];
  const dismiss = async () =>
    void phones.push(document.querySelector<HTMLInputElement>('[autocomplete=tel-national]')?.value);
  vi.spyOn(dialogs, 'loading').mockResolvedValue({ dismiss });
  await openScreen(EditProfilePage);
  expect(phones).toEqual(['8811-2233']);
});

it('tells that the record could not be read, and loses nothing of it by a save', async () => {
  const { shop, dialogs } = setUp();
  shop.on('ConsultaMaestra', new Error('failed'), new Error('failed'), [
    { ...record, segundoapellido: 'SOTO', genero: 'F', nombre_factura: 'ANA MORA' },
  ]);
  const screen = await openScreen(EditProfilePage);
  expect(dialogs).toMatchObject({ toasts: ['¿Tienes conexión de internet?'], indicators: 0 });
  await screen.fill({
    Nombre: 'Eva',
    '1er. Apellido': 'Mora',
    Identificación: '112340567',
    Teléfono: '70001111',
  });
  await screen.press('Guardar');
  expect([shop.sent('ModificarUsuario'), dialogs.toasts.at(-1)]).toEqual([[], NOT_SAVED]);
  await screen.press('Guardar');
  expect(shop.sent('ModificarUsuario')).toMatchObject([
    {
      nombre: 'EVA',
      segundoapellido: 'SOTO',
      genero: 'F',
      fechanac: record.fechanac,
      nombre_factura: 'ANA MORA',
    },
  ]);
});

it('lets a purchase go on only once identification and phone are saved', async () => {
  const { shop, dialogs } = setUp();
  shop.on('ModificarUsuario', new Error('failed'), { estado: 0 });
  const screen = await openScreen(EditProfileIdentificationPage);
  const { overlay } = screen.fixture.componentInstance;
  vi.spyOn(overlay, 'isOpen', 'get').mockReturnValue(true);
  const close = vi.spyOn(overlay, 'close').mockResolvedValue();
  const save = async (entries: Record<string, string>) => {
    await screen.fill(entries);
    await screen.press('Guardar');
    await vi.advanceTimersByTimeAsync(500);
  };

  await save({ 'TIPO DE ID.': 'CÉDULA JURÍDICA' });
  await save({ Identificación: '3101123456', Teléfono: '70001111' });
  expect(close).not.toHaveBeenCalled();
  expect(principal()?.identification).toBe(record.identificacion);

  await save({});
  expect(dialogs.toasts).toEqual(['Por favor ingrese los datos solicitados', NOT_SAVED, 'Datos guardados']);
  expect(shop.sent('ModificarUsuario')[1]).toMatchObject({
    ...record,
    tipo_identificacion: 'J',
    identificacion: '3-101-123456',
    telefono: '7000-1111',
    idpaypal: 'N',
  });
  expect(principal()?.identification).toBe('3-101-123456');
  expect(close).toHaveBeenCalledExactlyOnceWith({ result: 'S' });
});

it.each<[Record<string, string>, string]>([
  [{ Nombre: ' ', Identificación: '' }, 'Digita tu nombre y apellido'],
  [{ Identificación: '', Teléfono: '' }, 'Digita tu número de identificación'],
  [{ Identificación: '1234', Teléfono: '' }, 'Ingrese un número de teléfono correcto'],
  [{ Identificación: '1234', Teléfono: '8' }, 'La Cédula de Identidad debe estar compuesta por 9 dígitos'],
])('refuses the profile %o', async (entries, message) => {
  const { shop, dialogs } = setUp();
  const screen = await openScreen(EditProfilePage);
  await screen.fill(entries);
  await screen.press('Guardar');
  expect(dialogs.toasts).toEqual([message]);
  expect(shop.sent('ModificarUsuario')).toEqual([]);
});

it.each(['ConsultaMaestra', 'ModificarUsuario'])(
  'keeps a late %s from the next customer',
  async (resource) => {
    const { shop, navigation } = setUp();
    const late = lateResponse();
    shop.on(resource, late.response);
    const screen = await openScreen(EditProfilePage);
    await screen.press('Guardar');
    await screen.leave();
    signIn({ userId: 6, token: 78, name: 'Luis' });
    late.give([record]);
    await vi.advanceTimersByTimeAsync(500);
    expect(principal()).toMatchObject({ userId: 6, name: 'Luis' });
    expect(navigation.pop).not.toHaveBeenCalled();
  },
);

it('changes the e-mail, trimmed and in lower case, only once the shop has answered', async () => {
  const { shop, dialogs } = setUp();
  shop.on('ModificarUsuario', new Error('failed'), { estado: 0 });
  const screen = await openScreen(EditEmailPage);
  await screen.fill({ Nuevo: ' Nueva@Correo.test ', 'Confirmar correo electrónico': 'Nueva@Correo.test' });
  await screen.press('Guardar');
  expect([dialogs.toasts, dialogs.indicators, principal()?.email]).toEqual([[NOT_SAVED], 0, record.correo]);
  await screen.press('Guardar');
  expect(shop.sent('ModificarUsuario')[1]).toMatchObject({ ...record, correo: 'nueva@correo.test' });
  expect(principal()?.email).toBe('nueva@correo.test');
});

it('sends the digest of a password that is repeated, valid and confirmed, and keeps neither', async () => {
  const { shop, dialogs } = setUp();
  shop.on('CambiarPassword', [{ estado: 0 }]);
  const screen = await openScreen(EditPasswordPage);
  dialogs.willPress('Cancelar', 'Aceptar');
  for (const [first, second] of [
    ['a', 'b'],
    ['a', 'a'],
    ['Secreta1', 'Secreta1'],
    ['Secreta2', 'Secreta2'],
  ] as const) {
    await screen.fill({ 'Nueva contraseña': first, 'Confirmar contraseña': second });
    await screen.press('Guardar');
  }
  expect(dialogs.toasts).toEqual([
    'Las contraseñas no coinciden',
    expect.stringContaining('entre 7 y 12'),
    'Datos guardados',
  ]);
  expect(shop.sent('CambiarPassword')).toEqual([{ correo: record.correo, password: md5('Secreta2') }]);
  expect(principal()?.password).toBeUndefined();
});

it("reads the e-mail address from the customer's record before a password is changed, if the sign-in gave none", async () => {
  const { shop, dialogs } = setUp();
  shop.on('ConsultaMaestra', new Error('failed'), new Error('failed'), [record]).on('CambiarPassword', [{}]);
  signIn();
  const screen = await openScreen(EditPasswordPage);
  await screen.fill({ 'Nueva contraseña': 'Secreta1', 'Confirmar contraseña': 'Secreta1' });
  dialogs.willPress('Aceptar', 'Aceptar');
  await screen.press('Guardar');
  expect([shop.sent('CambiarPassword'), dialogs.toasts.at(-1)]).toEqual([[], NOT_SAVED]);
  await screen.press('Guardar');
  expect(shop.sent('CambiarPassword')).toMatchObject([{ correo: record.correo }]);
});

it('sets the password of the address that the shop has, not of one that it has refused', async () => {
  const { shop, dialogs } = setUp();
  shop.on('CambiarPassword', [{ estado: 0 }]);
  const email = await openScreen(EditEmailPage);
  await email.fill({ Nuevo: 'luis@correo.test', 'Confirmar correo electrónico': 'luis@correo.test' });
  await email.press('Guardar');
  expect(principal()?.email).toBe('luis@correo.test');

  const screen = await openScreen(EditPasswordPage);
  await screen.fill({ 'Nueva contraseña': 'Secreta1', 'Confirmar contraseña': 'Secreta1' });
  dialogs.willPress('Aceptar');
  await screen.press('Guardar');
  expect(shop.sent('CambiarPassword')).toMatchObject([{ correo: record.correo }]);
});

it('tells of a photo that cannot be had, and saves one even when the record cannot be read', async () => {
  const { shop, dialogs } = setUp();
  shop.on('ConsultaMaestra', new Error('failed')).on('ModificaImagen', { estado: 0 });
  vi.spyOn(TestBed.inject(Camera), 'pick')
    .mockRejectedValueOnce(new Error('User cancelled photos app'))
    .mockRejectedValueOnce(new Error("Couldn't take photo because the process was canceled."))
    .mockRejectedValueOnce(new Error('Not decoded'))
    .mockResolvedValue('data:image/jpeg;base64,AA');
  const screen = await openScreen(EditAvatarPage);
  await screen.press('Galería de Fotos');
  await screen.press('Cámara');
  expect(dialogs.toasts).toEqual([]);
  await screen.press('Cámara');
  expect(dialogs.toasts.splice(0)).toEqual(['No pudimos obtener la foto. Intenta de nuevo o elige otra.']);
  await screen.press('Cámara');
  await screen.press('Guardar');
  expect(shop.sent('ModificaImagen')).toMatchObject([{ imagen: 'data:image/jpeg;base64,AA' }]);
  expect(dialogs.toasts).toEqual(['Datos guardados']);
});

it('closes the account after the switch and the question, even when the sign-out is refused', async () => {
  const { shop, dialogs, navigation } = setUp();
  shop.on('InactivarUsuario', new Error('failed'), [{ estado: 0 }]).on('CerrarSesion', new Error('refused'));
  const screen = await openScreen(CloseAccountPage);
  await screen.press('Eliminar mi cuenta');
  expect(dialogs.questions).toEqual([]);

  screen.field('Confirmación').click();
  await settle();
  dialogs.willPress('Aceptar', 'Aceptar');
  await screen.press('Eliminar mi cuenta');
  expect(principal()).not.toBeNull();
  await screen.press('Eliminar mi cuenta');
  expect(principal()).toBeNull();
  expect(dialogs.toasts).toEqual([NOT_SAVED]);
  expect(navigation.setRoot).toHaveBeenCalledExactlyOnceWith('LoginPage');
});
