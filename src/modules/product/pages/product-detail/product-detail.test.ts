import { TestBed } from '@angular/core/testing';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { AppConfig } from '@/config/config';
import { RESTConfig } from '@/config/rest-config';
import { settings } from '@/config/settings';
import { Product } from '@/modules/catalogue/model/product';
import { ProductDetailInstallmentDetailPage } from '@/modules/product/pages/product-detail-installment-detail/product-detail-installment-detail';
import { TileActions } from '@/modules/product/providers/tile-actions';
import { Share } from '@/platform/share';
import { openScreen, settle, setUpApp, signIn, TestApp, TestScreen } from '@/testing/app';
import { at } from '@/testing/at';
import { withoutLayout } from '@/testing/layout';
import { lateResponse } from '@/testing/shop';
import { Events } from '@/util/events';
import { textOf } from '@/util/texts';
import { ProductDetailPage } from './product-detail';
import { ProductHistory } from './record/product-history';

const PRODUCT = RESTConfig.WS_CONSULT_ARTICLES;
const PLANS = 'ConsultaCuotasDetXArt';
const VARIANTS = RESTConfig.WS_CONSULT_GROUPS;
const row = (more: object = {}) => [
  { articulo: 'A1', descripcion: 'Tableta', precio: 120_000, tasacero: 'S', ...more },
];
const plan = (cuota: number) => [{ id_det_config: cuota, cuota }];

let app: TestApp;
let screen: TestScreen<ProductDetailPage>;
const open = async (params: object = { productCode: 'A1' }) =>
  (screen = await openScreen(ProductDetailPage, params));
const installments = () => screen.texts('product-installments :is(p, button)');
const openOther = async (code: string) => {
  screen.fixture.debugElement.injector.get(ProductHistory).open(code, {});
  await settle();
};

withoutLayout();
beforeEach(() => {
  app = setUpApp();
  signIn();
  app.shop
    .on(PRODUCT, ({ articulo }) => row({ articulo }))
    .on(VARIANTS, [])
    .on('ConsultaCuotas', [{ id_config: 1 }])
    .on(PLANS, plan(12));
});

it("offers neither the purchase nor installments before today's price has loaded", async () => {
  const late = lateResponse();
  app.shop.on(PRODUCT, late.response);
  await open({ product: { productCode: 'A1', price: 60_000, isInstallmentAvailable: 'S' } });
  expect(screen.element.textContent).not.toContain('AGREGAR AL CARRITO');
  expect(installments()).toEqual([]);

  late.give(row());
  await settle();
  expect(screen.element.textContent).toContain('AGREGAR AL CARRITO');
  await screen.press('Ver opciones disponibles');
  const sheet = await openScreen(
    ProductDetailInstallmentDetailPage,
    at(app.navigation.openModal.mock.calls, 0)[1] as object,
  );
  expect(sheet.texts('td strong')).toEqual(['₡10,000']);
});

it.each([
  [150_000, '₡120,000 Antes ₡150,000'],
  [120_000, '₡120,000'],
])('tells a screen reader which of two prices is the old one: preciosd %i', async (preciosd, prices) => {
  app.shop.on(PRODUCT, row({ preciosd }));
  await open();
  expect(screen.texts('product-summary app-price')[0]?.replace(/\s+/g, ' ')).toBe(prices);
});

it('names the plans of the product shown, or says that it has none', async () => {
  app.shop.on(PLANS, ({ codarticulo }) => (codarticulo === 'A1' ? plan(12) : []));
  await open();
  expect(installments()[0]).toBe('PAGO EN CUOTAS HASTA 12 MESES CON:');
  await openOther('B2');
  expect(installments()).toEqual(['PAGO EN CUOTAS', 'Valor no disponible', 'Ver opciones disponibles']);
});

it.each([
  ['ConsultaCuotas', [{ id_config: 1 }]],
  [PLANS, plan(12)],
])('offers a retry when %s fails', async (resource, rows) => {
  app.shop.on(resource, new Error('failed'), rows);
  await open();
  expect(installments()).toEqual([
    'PAGO EN CUOTAS',
    textOf('messages.noAnswer'),
    'Presiona para reintentar.',
  ]);
  await screen.press('Presiona para reintentar.');
  expect(installments()).toEqual(['PAGO EN CUOTAS HASTA 12 MESES CON:', 'Ver opciones disponibles']);
});

it("keeps one lender's plans when the request for another's fails", async () => {
  app.shop.on('ConsultaCuotas', [{ id_config: 1 }, { id_config: 2 }]).on(PLANS, new Error('failed'), plan(6));
  await open();
  expect(installments()).toContain('PAGO EN CUOTAS HASTA 6 MESES CON:');
  expect(installments()).toContain('Presiona para reintentar.');
});

it('offers a retry in the place of "Agregar al carrito" when a chosen colour cannot be read', async () => {
  const colours = [{ criteriogrupo: 1, itemsagrupados: '|A1|rojo||B2|azul||', valoragrupa: '' }];
  let isDown = true;
  app.shop
    .on('ConsultaAtributos', [{ id_atributo: 1, atributo: 'Color' }])
    .on(VARIANTS, colours)
    .on(PRODUCT, ({ articulo }) => (isDown && articulo === 'B2' ? new Error('failed') : row({ articulo })));
  await open();
  const buttons = () => screen.texts('product-variants-card button, product-variants-card ~ div button');
  await screen.press('azul');
  expect(buttons()).toEqual(['rojo', 'azul', 'Presiona para reintentar.']);
  isDown = false;
  await screen.press('Presiona para reintentar.');
  expect(buttons()).toEqual(['rojo', 'azul', '', '', 'Agregar al carrito']);
});

it('announces the name and price of a chosen colour, and of a product that was opened by its code alone', async () => {
  const late = lateResponse();
  app.shop
    .on('ConsultaAtributos', [{ id_atributo: 1, atributo: 'Color' }])
    .on(VARIANTS, [{ criteriogrupo: 1, itemsagrupados: '|A1|rojo||B2|azul||', valoragrupa: '' }])
    .on(PRODUCT, ({ articulo }) => row({ articulo, descripcion: `Tableta ${articulo}` }));
  const announced = () =>
    screen.texts('p.visually-hidden[role=status]').map((text) => text.replace(/\s+/g, ' '));
  await open({ product: { productCode: 'A1' } });
  expect(announced()).toEqual(['']);
  await screen.press('azul');
  expect(announced()).toEqual(['Tableta B2 ₡120,000']);
  await screen.press('rojo');
  expect(announced()).toEqual(['Tableta A1 ₡120,000']);

  // The quantity begins anew with each colour.
  const units = () => screen.texts('app-quantity [role=status]');
  await screen.press('Más');
  expect(units()).toEqual(['2']);
  await screen.press('azul');
  expect(units()).toEqual(['1']);

  app.shop.on(PRODUCT, late.response);
  await open();
  expect(announced()).toEqual(['']);
  late.give(row());
  await settle();
  expect(announced()).toEqual(['Tableta ₡120,000']);
});

it('names the tiles that only their pictures tell apart', async () => {
  const kinds = ['garantia', 'envio', null, 'banner-3.png'];
  app.shop.on(
    RESTConfig.WS_CONSULT_DET_ART_BANNER,
    kinds.map((Descripcion) => ({ Imagen: 'tile.png', Descripcion })),
  );
  await open();
  const tiles = [...screen.element.querySelectorAll('product-reasons-card div button')];
  expect(tiles.map(({ ariaLabel }) => ariaLabel)).toEqual([
    'Más información: garantía',
    'Más información: envío',
    'Más información',
    'Más información',
  ]);
});

it.each([
  ['sells a product without variants', 'N', true],
  ['does not sell a product that has variants', 'S', false],
])('%s while the variants cannot be loaded', async (_, grupo, isSold) => {
  app.shop.on(PRODUCT, row({ grupo })).on(VARIANTS, new Error('failed'), []);
  await open();
  const isOffered = () => screen.texts('button').includes('Agregar al carrito');
  expect(isOffered()).toBe(isSold);
  await screen.press('Presiona para reintentar.');
  expect(isOffered()).toBe(true);
});

it('says of a product that the shop no longer has that it is not available, and offers neither it nor a retry', async () => {
  app.shop.on(PRODUCT, []).on(VARIANTS, new Error('unknown'));
  await open({ product: { productCode: 'A1', description: 'Tableta', price: 60_000 } });
  expect(screen.texts('h1, app-price, app-list-state')).toEqual([
    'Tableta',
    'Este producto no está disponible.',
  ]);
  expect(screen.texts('ion-content button')).toEqual(['']);
});

describe('after a long time away', () => {
  const comeBack = async (away: number) => {
    TestBed.inject(Events).publish(AppConfig.event.APP_PLATFORM_RESUME, away);
    await settle();
  };
  const shown = () => screen.texts('app-price, product-gallery > p, app-quantity [role=status]');
  const button = () => [...screen.element.querySelectorAll('product-purchase-card .button')].at(0);

  it('shows and sells at the price of today, and what was known until that is there', async () => {
    const late = lateResponse();
    app.shop.on(PRODUCT, row({ udsdisponibles: 0 }), new Error('down'), late.response);
    await open({ product: { productCode: 'A1' } });
    await screen.press('Más');
    await comeBack(59_000);
    const before = ['Este producto no está disponible.', '₡120,000', '2'];
    expect([app.shop.sent(PRODUCT).length, shown()]).toEqual([1, before]);

    await comeBack(61_000);
    expect([app.dialogs.toasts, shown()]).toEqual([[textOf('messages.noAnswer')], before]);
    await comeBack(5000);
    expect([button()?.ariaDisabled, shown()]).toEqual(['true', before]);
    late.give(row({ precio: 150_000, udsdisponibles: 4 }));
    await settle();
    expect([button()?.ariaDisabled, shown()]).toEqual([null, ['₡150,000', '2']]);
    expect(app.shop.sent(`${settings.shopWebBase}/api/search/v1/view`)).toHaveLength(1);
  });

  it('shows no price that was on its way before the app was left', async () => {
    const [early, late] = [lateResponse(), lateResponse()];
    app.shop.on(PRODUCT, early.response, late.response);
    await open();
    await comeBack(61_000);
    early.give(row({ precio: 100 }));
    await settle();
    expect(screen.texts('product-summary app-price')).toEqual([]);
    late.give(row({ precio: 200 }));
    await settle();
    expect(screen.texts('product-summary app-price')).toEqual(['₡200']);
  });

  it.each([
    ['tells a customer who has stayed', () => undefined, 1],
    ['does not tell a customer who has closed the screen', () => (screen.fixture.destroy(), settle()), 0],
    ['does not tell a customer who has gone back to the previous product', () => screen.press('Cerrar'), 0],
  ])('%s that the product could not be loaded', async (_, move, toasts) => {
    const late = lateResponse();
    await open();
    await openOther('B2');
    app.shop.on(PRODUCT, late.response, row());
    await comeBack(61_000);
    await move();
    late.give(new Error('down'));
    await settle();
    expect(app.dialogs.toasts).toHaveLength(toasts);
  });

  it('has no old price for a chosen colour and for the product behind this one either', async () => {
    let precio = 100;
    app.shop
      .on('ConsultaAtributos', [{ id_atributo: 1, atributo: 'Color' }])
      .on(VARIANTS, [{ criteriogrupo: 1, itemsagrupados: '|A1|rojo||B2|azul||', valoragrupa: '' }])
      .on(PRODUCT, ({ articulo }) => row({ articulo, precio }));
    await open();
    await openOther('C3');
    precio = 200;
    await comeBack(61_000);
    expect(screen.texts('product-summary app-price')).toEqual(['₡200']);
    await screen.press('Cerrar');
    expect(screen.texts('product-summary app-price')).toEqual(['₡200']);
    await screen.press('azul');
    expect(screen.texts('product-summary app-price')).toEqual(['₡200']);
  });
});

it('keeps the chosen quantity while what stands above it is requested again', async () => {
  app.shop.on(PRODUCT, row({ max_venta: 2 })).on(RESTConfig.WS_PRODUCT_IMAGES, new Error('offline'), []);
  await open();
  const field = () => screen.element.querySelector('app-quantity input') as HTMLInputElement;
  await screen.press('Más');
  await screen.press('Presiona para reintentar.');
  expect(field().value).toBe('2');
  await openOther('B2');
  expect(field().value).toBe('1');
  // Above the limit, too, it can be lowered.
  field().value = '4';
  field().dispatchEvent(new Event('input'));
  await settle();
  await screen.press('Menos');
  expect(field().value).toBe('3');
});

it('lets the customer save, buy and open products while a heart waits for the shop', async () => {
  app.shop.on(RESTConfig.WS_CONSULT_LIST_USER, lateResponse().response);
  app.shop.on(PRODUCT, row({ max_venta: 0 }));
  await open();
  await screen.press('Agregar a lista');
  await screen.press('Agregar al carrito');
  expect(app.dialogs.toasts).toEqual(['Ya compraste la cantidad máxima permitida para este producto']);
  await screen.press('Guardar para luego');
  expect(app.shop.sent(RESTConfig.WS_ADD_PRODUCTS_SAVED)).toHaveLength(1);

  const [tiles, product] = [TestBed.inject(TileActions), { productCode: 'B2' } as Product];
  tiles.changeHeart(product);
  await settle();
  tiles.openProduct(product);
  expect(app.navigation.push).toHaveBeenCalledOnce();
});

it.each([
  ['stayed', () => undefined, 1],
  ['left', () => screen.leave(), 0],
  ['opened another product', () => openOther('B2'), 0],
])(
  "heeds the distributor's late response only for a customer who is still there: %s",
  async (_, move, toasts) => {
    const late = lateResponse();
    app.shop.on(PRODUCT, row({ externo: 'S' })).on(RESTConfig.WS_CONSULT_EXTERNAL_ARTICLES, late.response);
    await open();
    await screen.press('Agregar al carrito');
    const button = [...screen.element.querySelectorAll('product-purchase-card .button')].at(0);
    expect([button?.ariaBusy, app.dialogs.indicators]).toEqual(['true', 0]);
    await move();
    late.give({ InStock: 0 });
    await settle();
    expect(app.dialogs.toasts).toHaveLength(toasts);
  },
);

it.each([
  ['N', ['Este producto no está disponible.']],
  ['S', []],
])("goes by the shop's own count only for its own products: externo %s", async (externo, notices) => {
  app.shop.on(PRODUCT, row({ externo, udsdisponibles: 0 }));
  await open();
  expect(screen.texts('product-gallery > p')).toEqual(notices);
});

it.each([
  ['shows late information about payment to a customer who has stayed', () => undefined, 1],
  ['does not show late information about payment to a customer who has left', () => screen.leave(), 0],
])('%s', async (_, move, modals) => {
  const late = lateResponse();
  app.shop
    .on(RESTConfig.WS_CONSULT_DET_ART_BANNER, [{ Imagen: 'pago.png', Descripcion: 'pago' }])
    .on(RESTConfig.WS_PRODUCT_ATTRIBUTES_INFO, late.response);
  await open();
  await screen.press('Más información');
  expect(app.dialogs.indicators).toBe(1);
  await move();
  late.give([]);
  await settle();
  expect(app.navigation.openModal).toHaveBeenCalledTimes(modals);
});

it('shows the placeholder when none of the pictures exists', async () => {
  const [small, large] = ['https://i.test/thumbnail.jpg', 'https://i.test/a.jpg'];
  app.shop.on(RESTConfig.WS_PRODUCT_IMAGES, [{ imagen: `${small};${large}`, imagenes: 2 }]);
  await open();
  const picture = screen.element.querySelector('product-gallery img');
  const shown = [1, 2, 3].map(() => {
    picture?.dispatchEvent(new Event('error'));
    return picture?.getAttribute('src');
  });
  const placeholder = AppConfig.app.imageLoaderFallbackUrl;
  expect(shown).toEqual([small, placeholder, placeholder]);
});

it('shows reviews that do not name their product', async () => {
  app.shop.on(RESTConfig.WS_CONSULT_RECOMMENDATION, [{ nombre: 'Ana' }, { articulo: 'A1', estrellas: '' }]);
  await open();
  expect(screen.texts('app-review strong')).toEqual(['Ana']);
});

it('reports a view to the search again on each return, but not on the one from its reviews', async () => {
  const view = `${settings.shopWebBase}/api/search/v1/view`;
  app.shop.on(RESTConfig.WS_CONSULT_RECOMMENDATION, Array(5).fill({ nombre: 'Ana' }));
  await open({ product: { productCode: 'A1' } });
  await screen.press('Ver más');
  for (const views of [1, 2]) {
    await screen.leave();
    await screen.enter();
    expect(app.shop.sent(view)).toHaveLength(views);
  }
});

it('attaches to a mail the pictures that the shop names after the press', async () => {
  const late = lateResponse();
  app.shop
    .on(RESTConfig.WS_PRODUCT_IMAGES, late.response)
    .on(RESTConfig.WS_PARAM_SHARE_URL, ['https://q.test/']);
  const viaEmail = vi.spyOn(TestBed.inject(Share), 'viaEmail').mockResolvedValue();
  await open();
  app.dialogs.willPress('Compartir por Email');
  await screen.press('Compartir');
  late.give([{ imagen: 'https://i.test/a.jpg', imagenes: 1 }]);
  await settle();
  const [mail] = at(viaEmail.mock.calls, 0);
  expect(await mail.pictures).toEqual(['https://i.test/a.jpg']);
});
