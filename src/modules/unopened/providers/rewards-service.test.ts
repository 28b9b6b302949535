/*
 * Runs the set-up of the rewards twice, first with a row of promotions and then with a failing
 * request, and compares the session and the downloads after each.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { AppConfig } from '@/config/config';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { Files } from '@/platform/storage/files';
import { settle, setUpApp } from '@/testing/app';
import { RewardsService } from './rewards-service';

const { REWARDS_CONFIGURATION, REWARDS_LOADED } = AppConfig.session;

it('stores the banner of each active promotion, and forgets all after a failure', async () => {
  // One rejected download must spoil neither the other banner nor the loaded state.
  const download = vi.fn(async (url: string) =>
    url === 'broken' ? Promise.reject(new Error('404')) : undefined,
  );
  const files = {
    download,
    // Every file seems to be there already, so a download happens only if the old file is
    // replaced.
    exists: async () => true,
    remove: vi.fn(async () => undefined),
    pictureAddress: async () => 'file',
  };
  // `recomendarunamigo` has a lower-case 's', and its banner 'friend' is not among the downloads
  // expected below. The product code 0 is to become null, and the family 7 the text '7'.
  const row = {
    ...{ enviogratis: 'S', enviogratisbanner: 'truck', articuloEG: 0, id_familiaEG: 7 },
    ...{ tarjetaregalo: 'S', tarjetaregalobanner: 'broken' },
    ...{ recomendarunamigo: 's', recomendarunamigobanner: 'friend' },
    ...{ descuentoproximacompra: 'S', descuentocontimercarrito: 'S' },
  };
  setUpApp({ provide: Files, useValue: files }).shop.on('ConsultaActPromociones', [row], new Error('down'));
  const session = TestBed.inject(SessionManagerService);

  await TestBed.inject(RewardsService).performRewardsInit();
  await settle();
  expect(session.get(REWARDS_CONFIGURATION)).toMatchObject({
    promosQty: 3,
    freeShippingShowProductCode: null,
    freeShippingShowFamilyId: '7',
  });
  // A file name joins the cache id 'promoCarrusel', the promotion and 'Banner.jpg'.
  expect(download.mock.calls).toEqual([
    ['broken', 'promoCarruselgiftCardBanner.jpg'],
    ['truck', 'promoCarruselfreeShippingBanner.jpg'],
  ]);
  expect(session.get(REWARDS_LOADED)).toBe(true);

  await TestBed.inject(RewardsService).performRewardsInit();
  // The failure has to wipe what the first run stored, not leave old promotions standing.
  expect([session.get(REWARDS_CONFIGURATION), session.get(REWARDS_LOADED)]).toEqual([null, false]);
});
