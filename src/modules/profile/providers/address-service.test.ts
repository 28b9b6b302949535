/*
 * Checks how delivery addresses travel between the app and the shop. Rows under the shop's Spanish
 * names have to come back as addresses in the app's own form, and an address has to go out as one
 * query string. Both tests run signed in as user 7 with token 99, script the shop's answer, and
 * then compare the requests that it recorded.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { beforeEach, expect, it } from 'vitest';
import { setUpApp, signIn } from '@/testing/app';
import { TestShop } from '@/testing/shop';
import { AddressService } from './address-service';

let shop: TestShop;
let addresses: AddressService;

beforeEach(() => {
  ({ shop } = setUpApp());
  signIn({ userId: 7, token: 99 });
  addresses = TestBed.inject(AddressService);
});

it('lists one address a row, with null for what the row lacks', async () => {
  // The rows mix types: the second has its id as text and its codes as numbers. Province 1 is
  // padded to "01", while canton 112 keeps its three digits.
  shop.on('ConsultaDireccionEnvio', [
    { id_direccion: 3, direccion: 'Calle 1', predeterminada: 'S', barrio: '00' },
    { id_direccion: '4', mensaje: 'ok', provincia: 1, canton: 112, telefono: 88887777 },
  ]);
  expect(await firstValueFrom(addresses.getShippingAddress())).toMatchObject([
    { directionId: 3, direction: 'Calle 1', default: 'S', ward: '00', message: null },
    { directionId: 4, direction: null, message: 'ok', province: '01', canton: '112', phone: '88887777' },
  ]);
  expect(shop.addresses).toEqual([
    'ConsultaDireccionEnvio?id_usuario=7&id_direccion=&token=99&pais=&provincia=&canton=&distrito=&barrio=' +
      '&direccion=&codigopostal=&telefono=&predeterminada=',
  ]);
});

it('sends the whole address under the credentials of the session', async () => {
  shop.on('AgregarDireccion', [{ id_direccion: 5 }]);
  const added = await addresses.addShippingAddress({
    ...{ country: 'CR', province: '01', canton: '112', district: '01', ward: '00' },
    ...{ direction: 'Frente a "La Ñ" & 50 m', phone: '88887777', default: 'N', zone: null },
  });
  // The direction must be encoded, or its "&" would end the parameter early.
  expect(shop.addresses).toEqual([
    'AgregarDireccion?id_usuario=7&id_direccion=&token=99&pais=CR&provincia=01&canton=112&distrito=01&barrio=00' +
      '&direccion=Frente%20a%20%22La%20%C3%91%22%20%26%2050%20m&codigopostal=&telefono=88887777&predeterminada=N',
  ]);
  expect(added.directionId).toBe(5);
});
