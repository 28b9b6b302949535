import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { beforeEach, expect, it } from 'vitest';
import { setUpApp, signIn } from '@/testing/app';
import { TestShop } from '@/testing/shop';
import { UserService } from './user-service';

let shop: TestShop;
let users: UserService;

beforeEach(() => {
  ({ shop } = setUpApp());
  signIn();
  users = TestBed.inject(UserService);
});

it.each([
  [{ correo: ' ana@correo.test ', login_RS: 'S' }, true, 'facebook'],
  [{ correo: 'Ana@Correo.test', login_RS: 'N' }, true, 'email'],
  [{ correo: 'ana@correo.test.cr' }, false, 'email'],
  [{ correo: '' }, false, 'email'],
  [null, false, 'email'],
])('takes %j for an account: %s', async (row, existent, accessMethod) => {
  shop.on('ExisteCorreo', row);
  expect(await firstValueFrom(users.verifyIfExistsAccount({ email: 'ana@correo.test ' }))).toEqual({
    existent,
    accessMethod,
    userId: null,
    token: null,
    mustChangePassword: null,
  });
});

it.each([
  [[{ Nombre: 'ANA MORA' }], 'ANA MORA'],
  [[{ Nombre: ' ' }], null],
  [[], null],
])('reads the register that answers %j: %s', async (rows, name) => {
  shop.on('ConsultaNombreXID', rows);
  expect(await firstValueFrom(users.searchPersonNameById('101110111'))).toBe(name);
});

it.each([
  ['01-0234-0567', '102340567'],
  ['010234 0567', '102340567'],
  ['3-101-123456', '3101123456'],
  ['155820123456', '155820123456'],
])('asks the register, for the stored number %s, about %s', async (stored, identificacion) => {
  shop.on('ConsultaNombreXID', []);
  await firstValueFrom(users.searchPersonNameById(stored));
  expect(shop.sent('ConsultaNombreXID')).toMatchObject([{ identificacion }]);
});

it('takes a blank record for none, as saving it would wipe the account', async () => {
  shop.on('ConsultaMaestra', [{ correo: '', nombre: ' ', fechanac: '', huella: '', forzar_login: '' }]);
  await expect(firstValueFrom(users.getUser())).rejects.toThrow('Error de webservice');
});

it('saves a record under its own credentials, and under those of the session when it has none', async () => {
  shop.on('ModificarUsuario', {});
  await users.modifyUser({ userId: 4, token: 1 });
  await users.modifyUser({ name: 'Ana' });
  expect(shop.sent('ModificarUsuario')).toMatchObject([
    { id_usuario: 4, token: 1 },
    { id_usuario: 5, token: 77 },
  ]);
});

it.each([
  ['CambiarPassword', () => users.changeUserPassword({})],
  ['ModificarUsuario', () => users.modifyUser({})],
  ['NavegacionUsuario', () => users.trackUserNavigation({ article: 'A1' })],
  ['InactivarUsuario', () => users.inactiveUser()],
])('fails when %s responds without a body', async (resource, write) => {
  shop.on(resource, null);
  await expect(write()).rejects.toThrow('Error de webservice');
  expect(shop.sent(resource)).toHaveLength(1);
});
