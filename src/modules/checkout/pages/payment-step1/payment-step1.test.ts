/*
 * Checks that the default address, accepted as it stands, reaches the log of the first payment
 * step. Of the two rows answered only "Casa" has predeterminada "S", so it is the address shown
 * after the poll. The press must open the second step, and the logged JSON must carry the id 12 of
 * that row.
 */
import { expect, test } from 'vitest';
import { openScreen, settle, setUpApp, signIn } from '@/testing/app';
import { answerCart, lineRow, loadCart } from '@/testing/cart';
import { PaymentStep1Page } from './payment-step1';

test('the order is logged with the address that goes with it', async () => {
  const { shop, navigation } = setUpApp();
  signIn();
  answerCart(shop, [lineRow('A', 1)]);
  shop.on('assets/geozone/wards.json', []).on('ConsultaDireccionEnvio', [
    { id_direccion: 11, direccion: 'Oficina', predeterminada: 'N' },
    { id_direccion: 12, direccion: 'Casa', predeterminada: 'S' },
  ]);
  await loadCart();
  const screen = await openScreen(PaymentStep1Page);
  await expect.poll(async () => (await settle(), screen.texts('app-address'))).toEqual(['Casa']);
  await screen.press('Siguiente');
  await expect.poll(() => navigation.push.mock.calls).toEqual([['PaymentStep2Page']]);

  const log = shop
    .sent('RegistraErrorBitacora')
    .find(({ funcionalidad }) => /PASO1$/.test(String(funcionalidad)));
  expect(JSON.parse(String(log?.['trama']))).toMatchObject({ addressId: 12 });
});
