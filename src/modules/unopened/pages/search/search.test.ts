import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { FacebookAnalytics } from '@/platform/analytics/facebook-analytics';
import { openScreen, settle, setUpApp, signIn } from '@/testing/app';
import { SearchPage } from './search';

it('opens a listing for every search, and remembers each term that found something once', async () => {
  const { shop, store, navigation } = setUpApp();
  signIn();
  shop.on('BusquedaArts', ({ criterio }) => (criterio === 'xyz' ? [] : [{ articulo: 'a' }]));
  const log = vi.spyOn(TestBed.inject(FacebookAnalytics), 'log');
  const screen = await openScreen(SearchPage);
  for (const text of ['tv', ' tv ', 'xyz', 'TV']) {
    await screen.fill({ '': text });
    screen.field('').dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter' }));
    await settle();
  }

  expect(navigation.push).toHaveBeenCalledTimes(4);
  expect(await store.get('$searchTermLog')).toEqual(['tv', 'TV']);
  expect(shop.sent('NavDescUsuario').map(({ descripcion }) => descripcion)).toEqual(['tv', 'tv', 'TV']);
  expect(log.mock.calls.map(([, params]) => params?.['fb_success'])).toEqual(['1', '1', '0', '1']);

  await screen.leave();
  await screen.enter();
  await screen.press('TV');
  expect(shop.sent('BusquedaArts').at(-1)).toMatchObject({ criterio: 'tv', ordenar: 'MARCA', pagina: '1' });
});
