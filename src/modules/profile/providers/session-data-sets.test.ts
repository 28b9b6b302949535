/*
 * Checks which rows of the shop's answers reach the app's lists of addresses and payment options,
 * and how they are decorated there. Each test scripts the raw rows and reads the list through
 * SessionManagerService, so the mapping, the filter and the display fields are tested together.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { expect, it, vi } from 'vitest';
import { AppConfig } from '@/config/config';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { setUpApp } from '@/testing/app';

const { DELIVERY_ADDRESS, PAYMENT_OPTION } = AppConfig.session;

const list = (id: typeof DELIVERY_ADDRESS | typeof PAYMENT_OPTION) =>
  firstValueFrom(TestBed.inject(SessionManagerService).getDataSet(id));

it('skips an address that has neither number nor direction, whatever its flags', async () => {
  // An id of "" or 0 counts as none, and a direction of one blank as empty, so the first two rows
  // drop out. Either an id or a direction is enough to stay.
  setUpApp().shop.on('ConsultaDireccionEnvio', [
    { id_direccion: '', direccion: ' ', predeterminada: 'N', pais: 'CR' },
    { id_direccion: 0, predeterminada: 'S' },
    { id_direccion: '3' },
    { direccion: 'Casa' },
  ]);
  expect(await list(DELIVERY_ADDRESS)).toMatchObject([{ directionId: 3 }, { direction: 'Casa' }]);
});

it('skips a payment option that has neither number, card number nor issuer, whatever its flags', async () => {
  // The number 42 is padded to 0042. A row with just an id stays too, and its mask then ends
  // without digits.
  setUpApp().shop.on('ConsultaTarjeta', [
    { id_tarjeta: '', numerotarjeta: '', emisortarjeta: ' ', tarjetapredeterminada: 'N', saveFlag: true },
    { id_tarjeta: 0, numerotarjeta: 0, emisortarjeta: '', tarjetapredeterminada: 'S' },
    { id_tarjeta: 3 },
    { numerotarjeta: 1234 },
    { numerotarjeta: 42 },
    { emisortarjeta: 'cash' },
  ]);
  expect(await list(PAYMENT_OPTION)).toMatchObject([
    { cardId: 3, cardNumberMask: 'XXXX-XXXX-XXXX-' },
    { cardNumber: '1234' },
    { cardNumber: '0042', cardNumberMask: 'XXXX-XXXX-XXXX-0042' },
    { issuer: 'cash' },
  ]);
});

it('serves the response of the shop when the store can be neither read nor written', async () => {
  const { shop, store } = setUpApp();
  // Both directions fail, so the list can come only from the shop's answer.
  vi.spyOn(store, 'get').mockRejectedValue(new Error('broken'));
  vi.spyOn(store, 'set').mockRejectedValue(new Error('broken'));
  shop.on('ConsultaDireccionEnvio', [{ id_direccion: 3 }]);
  expect(await list(DELIVERY_ADDRESS)).toMatchObject([{ directionId: 3 }]);
});
