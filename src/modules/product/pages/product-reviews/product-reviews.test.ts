import { expect, it } from 'vitest';
import { RESTConfig } from '@/config/rest-config';
import { RecommendationMapper } from '@/modules/catalogue/model/product-recommendation';
import { openScreen, setUpApp, signIn } from '@/testing/app';
import { ProductReviewsPage } from './product-reviews';

const product = { productCode: '77' };

it('shows what it was given and asks for nothing', async () => {
  const { shop } = setUpApp();
  const reviews = RecommendationMapper.convertResponseListToModelList([
    { articulo: '77', nombre: 'Ana', estrellas: 3, detalle: '<b>Bueno</b>', fecha: '2026-05-09' },
    { articulo: '77', nombre: 'Luis', fecha: 0 },
  ]);
  const screen = await openScreen(ProductReviewsPage, { product, reviews });
  expect(screen.texts('app-review strong')).toEqual(['Ana', 'Luis']);
  expect(screen.texts('app-review p')).toEqual(['<b>Bueno</b>', '']);
  expect(screen.texts('.full')).toHaveLength(3);
  expect(screen.texts('app-review time')).toEqual(['09/05/2026', '']);
  expect(shop.requests).toEqual([]);
});

it('loads on each visit, and skips only rows without name, stars and text', async () => {
  const rows = [{ nombre: 'Ana' }, { estrellas: 4 }, { detalle: 'Bueno' }, { articulo: '77', nombre: ' ' }];
  const { shop } = setUpApp();
  shop.on(RESTConfig.WS_CONSULT_RECOMMENDATION, rows, [{ nombre: 'Luis' }]);
  signIn();
  const screen = await openScreen(ProductReviewsPage, { product });
  expect(screen.texts('app-review')).toHaveLength(3);
  expect(shop.requests).toMatchObject([{ fields: { token: '77', id_usuario: '', articulo: '77' } }]);

  await screen.leave();
  await screen.enter();
  expect(screen.texts('app-review strong')).toEqual(['Luis']);
});

it('distinguishes a failure from a product without reviews', async () => {
  setUpApp().shop.on(RESTConfig.WS_CONSULT_RECOMMENDATION, new Error('failed'), [{ articulo: '' }]);
  const screen = await openScreen(ProductReviewsPage, { product });
  expect(screen.texts('app-list-state')[0]).toContain('¿Tienes conexión de internet?');

  await screen.press('Presiona para reintentar.');
  expect(screen.texts('app-list-state')).toEqual(['Este producto aún no tiene recomendaciones.']);
});
