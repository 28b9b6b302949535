import { beforeEach, expect, it, vi } from 'vitest';
import { Share } from '@/platform/share';
import { openScreen, setUpApp, signIn, TestApp } from '@/testing/app';
import { RefFriendPage } from './ref-friend';

const HOUR = 3_600_000;
const open = vi.fn<Share['open']>();
let app: TestApp;

beforeEach(() => {
  open.mockReset().mockResolvedValue(true);
  app = setUpApp({ provide: Share, useValue: { open } });
  // The code has two answers, served in turn: ANA1 on opening, ANA2 at the next request.
  app.shop
    .on('ConsultaCodigoRA', [{ CodRA: 'ANA1' }], [{ CodRA: 'ANA2' }])
    .on('ConsultaMontoRA', [{ MonRA: 5000 }])
    .on('ConsultaTyC_IA', [{}])
    .on('ConsultaCuponesRA', [{ Cupon: '' }])
    .on('ActualizaCodIA', [{ estado: '0' }]);
  signIn();
});

it('counts the days of each coupon that ends, rounded up, and skips blank rows', async () => {
  // 36 hours are 1.5 days and round up to 2. Minus 12 hours are -0.5 and give 0, and minus 49
  // hours are about -2.04 and give -2.
  const coupons = [36, -12, -49].map((hours) => ({ Cupon: 'C', Vence: Date.now() + hours * HOUR }));
  // D has an expiry of 0, so it is listed without days, which makes four codes but three counts.
  app.shop.on('ConsultaCuponesRA', [...coupons, { Cupon: 'D', Vence: 0 }, { Cupon: ' ' }, { Cupon: 0 }, {}]);
  const screen = await openScreen(RefFriendPage);
  expect(screen.texts('li b')).toEqual(['2 días', '0 días', '-2 días']);
  expect(screen.texts('li strong')).toEqual(['C', 'C', 'C', 'D']);
});

it('shares the code once the shop has accepted it, and then shows the next one', async () => {
  const screen = await openScreen(RefFriendPage);
  await screen.press('Compartir');
  expect(app.shop.addresses).toContain('ActualizaCodIA?id_usuario=5&cupon=ANA1&token=77');
  expect(open).toHaveBeenCalledExactlyOnceWith({
    subject: 'Obtenga ¢5000 de descuento en Quobi',
    text: expect.stringContaining('\n\nCódigo Descuento:  ANA1\n\n'),
  });
  expect(screen.texts('.code')).toEqual(['ANA2']);
});

// Only a status of zero counts as accepted. The blank one matters because `Number('')` is 0 in
// JavaScript and could pass for success.
it.each([[[{ estado: 1 }]], [[{ estado: '' }]], [[]], [new Error('down')]])(
  'shares nothing after the response %o',
  async (answer) => {
    app.shop.on('ActualizaCodIA', answer);
    await (await openScreen(RefFriendPage)).press('Compartir');
    expect(open).not.toHaveBeenCalled();
    expect(app.dialogs.questions).toEqual([expect.stringContaining('problema al intentar compartir')]);
  },
);

it('offers nothing to copy or share until there is a code', async () => {
  // A blank code is treated like none, so the retry button is the only one left in the content.
  app.shop.on('ConsultaCodigoRA', [{ CodRA: '' }]);
  expect((await openScreen(RefFriendPage)).texts('ion-content button')).toEqual([
    'Presiona para reintentar.',
  ]);
});
