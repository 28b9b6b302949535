import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { beforeEach, describe, expect, it } from 'vitest';
import { RESTConfig } from '@/config/rest-config';
import { ShippingAddress } from '@/modules/profile/model/shipping-address';
import { AddressService } from './address-service';

const session = { userId: 7, token: 99 };

describe('AddressService', () => {
  let addresses: AddressService;
  let http: HttpTestingController;

  beforeEach(() => {
    TestBed.configureTestingModule({
      providers: [provideHttpClient(), provideHttpClientTesting(), provideTranslateService()],
    });
    addresses = TestBed.inject(AddressService);
    http = TestBed.inject(HttpTestingController);
  });

  it('lists one address a row, with null for what the row lacks', async () => {
    const list = firstValueFrom(addresses.getShippingAddress(session));
    const query =
      'id_usuario=7&id_direccion=&token=99&pais=&provincia=&canton=&distrito=&barrio=&direccion=' +
      '&codigopostal=&telefono=&predeterminada=';
    http.expectOne(`${RESTConfig.ENDPOINT}/ConsultaDireccionEnvio?${query}`).flush([
      { id_direccion: 3, direccion: 'Calle 1', predeterminada: 'S', barrio: '00' },
      { id_direccion: 4, mensaje: 'ok' },
    ]);
    expect(await list).toMatchObject([
      { directionId: 3, direction: 'Calle 1', default: 'S', ward: '00', message: null },
      { directionId: 4, direction: null, message: 'ok' },
    ]);
  });

  it('sends the whole address under the credentials of the session', async () => {
    const address: ShippingAddress = {
      ...{ userId: 1, token: 1, country: 'CR', province: '01', canton: '112', district: '01', ward: '00' },
      ...{ direction: 'Frente a "La Ñ" & 50 m', phone: '88887777', default: 'N', zone: null },
    };
    const added = firstValueFrom(addresses.addShippingAddress(session, address));
    const query =
      'id_usuario=7&id_direccion=&token=99&pais=CR&provincia=01&canton=112&distrito=01&barrio=00' +
      '&direccion=Frente%20a%20%22La%20%C3%91%22%20%26%2050%20m&codigopostal=&telefono=88887777&predeterminada=N';
    http.expectOne(`${RESTConfig.ENDPOINT}/AgregarDireccion?${query}`).flush([{ id_direccion: 5 }]);
    expect((await added).directionId).toBe(5);
    expect(address).toMatchObject(session);
  });
});
