/*
 * Runs the promotions page in its three kinds against a scripted shop and checks what it shows,
 * which requests it sends and what it pushes to the navigation. The setup signs a customer in and
 * gives every kind its default answers; a test then replaces single answers, before or after it
 * opens the page. Several answers given for one resource serve successive requests, and the last
 * one repeats. Leaving and entering the screen stands for a further visit, which is how the tests
 * tell a refresh from a first load.
 */
import { TestBed } from '@angular/core/testing';
import { beforeEach, expect, it, vi } from 'vitest';
import { AppConfig } from '@/config/config';
import { RESTConfig } from '@/config/rest-config';
import { DataSet, DataSetItem } from '@/modules/datasets/data-set';
import { openScreen, settle, setUpApp, signIn, TestApp } from '@/testing/app';
import { at } from '@/testing/at';
import { productRows, section } from '@/testing/home';
import { withoutTimeAndLayout } from '@/testing/layout';
import { lateResponse } from '@/testing/shop';
import { Events } from '@/util/events';
import { HomePromosPage } from './home-promos';

/**
 * Builds an aisle row as the shop sends it. Ids may be text or numbers, so the tests cover both.
 */
const aisle = (id_pasillopromo: string | number, nombre: string, orden: number, visible = 'S') => ({
  id_pasillopromo,
  nombre,
  orden,
  visible,
});

let app: TestApp;

const open = (kind: string) => openScreen(HomePromosPage, { section, kind });

withoutTimeAndLayout();
beforeEach(() => {
  app = setUpApp();
  signIn();
  // The type arrives under either of two parameter names, depending on the resource. Type '2', the
  // daily offers, gets 31 rows, one more than the 30 that the template tab keeps. The others get
  // three rows that end two seconds after the request, because this function runs anew for each
  // one.
  const promoted = ({ tipo, tipo_seccion }: Record<string, unknown>) =>
    (tipo ?? tipo_seccion) === '2'
      ? productRows(31, 100)
      : productRows(3, 1, { finalizapromo: Date.now() + 2000 });
  app.shop
    .on(
      'ConsultaTipoPromociones',
      [1, 2, 3].map((type) => ({ tipo_promo: type, descripcion: `Tipo ${type}` })),
    )
    .on('ConsultaPromociones', promoted)
    .on('ConsultaPromocionesIni', promoted)
    .on('ConsultaPasillosPromo', [
      aisle('7', 'Hogar', 3),
      aisle('8', 'Oculto', 1, 'N'),
      aisle('9', '', 1),
      aisle(0, 'Todo', 5),
      aisle('4', 'Ropa', 0),
    ])
    .on('ConsultaImagXPasilloPromo', null)
    .on('ConsultaTipoSeccion', [{ tipo_seccion: 1, descripcion: 'Hoy' }])
    .on('ConsultaArtsSecTipo', promoted)
    .on('ConsultaPasillosSeccion', [
      { id_pasillo: 0, descripcion: 'Todo' },
      { id_pasillo: 3, descripcion: 'Sala', imagen: 'sala.png' },
    ]);
});

// Each row names the kind of tab, the button to press, the parameters that the listing must
// receive and the request that its data set must then make.
it.each([
  [
    'plain',
    'VER MÁS',
    { title: 'Tipo 1', activateTimers: true },
    /^ConsultaPromociones\?.*registros=50.*tipo=1&/,
  ],
  [
    'plain',
    'Todo',
    { title: 'Todas las promociones', showQuickAccessButton: true },
    /^ConsultaPromociones\?.*tipo=3&/,
  ],
  [
    'plain',
    'Hogar',
    { title: 'Hogar' },
    /^ConsultaArtsXPasPromo\?token=77&id_usuario=5&id_pasillopromo=7&pagina=1&registros=50$/,
  ],
  [
    'template',
    'VER MÁS',
    { title: 'Hoy', activateTimers: true },
    /id_seccion=6.*tipo_seccion=1&pagina=1&registros=2$/,
  ],
  ['template', 'Todo', { title: 'Todas las promociones' }, /id_seccion=6.*tipo_seccion=3&/],
  ['classic', 'VER MÁS', { title: 'Promos por tiempo limitado' }, /^ConsultaPromociones\?.*tipo=1&/],
  ['classic', 'TODAS LAS PROMOCIONES', { title: 'Todas las promociones' }, /^ConsultaPromociones\?.*tipo=3&/],
])('on the %s tab "%s" opens its listing', async (kind, button, listing, request) => {
  await (await open(kind)).press(button);
  expect(app.navigation.push.mock.calls).toMatchObject([['ProductListingPage', listing]]);
  // The navigation is a mock, so no listing page exists to load the data. The test fetches it here
  // to see the request.
  await (at(app.navigation.push.mock.calls, 0)[1] as { dataSet: DataSet<DataSetItem> }).dataSet.fetch();
  expect(app.shop.addresses.at(-1)).toMatch(request);
});

it('loads the aisles and the daily offers once, the rest at every visit', async () => {
  const screen = await open('plain');
  expect(screen.texts('app-aisle-tile')).toEqual(['Ropa', 'Hogar', 'Todo']);
  await screen.leave();
  await screen.enter();
  const resources = [
    'ConsultaPasillosPromo',
    'ConsultaPromociones',
    'ConsultaPromocionesIni',
    'ConsultaTipoPromociones',
  ];
  // In the order of the names above: aisles, daily offers, ending offers, titles. The page
  // refreshes the aisles as well, yet their provider sends no second request.
  expect(resources.map((resource) => app.shop.sent(resource).length)).toEqual([1, 1, 2, 2]);
});

it('shows the aisles while their pictures are still to come, and waits for none that never do', async () => {
  // The first aisle's pictures stay pending, while the other two aisles get 'a.png'. Hence three
  // tiles but two pictures at the end, and no fourth request at the second visit.
  app.shop.on('ConsultaImagXPasilloPromo', lateResponse().response, [{ url: 'a.png' }]);
  const screen = await open('plain');
  await screen.leave();
  await screen.enter();
  expect(app.shop.sent('ConsultaImagXPasilloPromo')).toHaveLength(3);
  expect(screen.texts('app-aisle-tile')).toHaveLength(3);
  await vi.advanceTimersByTimeAsync(10_000);
  await settle();
  expect(screen.element.querySelectorAll('app-aisle-tile img[src="a.png"]')).toHaveLength(2);
});

it('shows an aisle whose pictures are lost without them, and asks for those alone at the next visit', async () => {
  // The first of three picture requests fails and the later ones succeed. The next visit repeats
  // that one alone, which makes four requests in total.
  app.shop.on('ConsultaImagXPasilloPromo', new Error('lost'), [{ url: 'a.png' }]);
  const screen = await open('plain');
  const pictures = () =>
    [...screen.element.querySelectorAll('app-aisle-tile img')].filter((one) => one.matches('[src="a.png"]'));
  expect([screen.texts('app-aisle-tile').length, pictures().length]).toEqual([3, 2]);
  expect(screen.texts('app-list-state')).toEqual([]);
  await screen.leave();
  await screen.enter();
  expect(pictures()).toHaveLength(3);
  expect(app.shop.sent('ConsultaImagXPasilloPromo')).toHaveLength(4);
});

it("shows today's aisles once the app has started anew", async () => {
  await open('plain');
  app.shop.on('ConsultaPasillosPromo', [aisle('5', 'Jardín', 1)]);
  // The aisles are otherwise requested once and kept, so this event is what lets the second page
  // show the new row.
  TestBed.inject(Events).publish(AppConfig.event.SESSSION_RESTORE, Date.now());
  expect((await open('plain')).texts('app-aisle-tile')).toEqual(['Jardín']);
});

it('shows the aisles of the classic tab in their order from the first visit on', async () => {
  expect((await open('classic')).texts('app-aisle-tile')).toEqual(['Ropa', 'Hogar']);
});

it('keeps what it showed when a refresh fails, and refreshes when the home returns to it', async () => {
  const screen = await open('plain');
  const shown = screen.texts('h2, .name');
  for (const resource of ['ConsultaTipoPromociones', 'ConsultaPromocionesIni'])
    app.shop.on(resource, new Error('down'));
  await screen.leave();
  await screen.enter();
  expect(screen.texts('h2, .name, app-list-state')).toEqual(shown);

  app.shop.on('ConsultaPromocionesIni', productRows(1, 500));
  // Stands for a return to the tab without `ionViewWillEnter`. The refresh that failed has ended
  // by now, so the blocks accept a new one.
  TestBed.inject(Events).publish(AppConfig.event.FLEX_HOME_TAB_CHANGED, {
    color: '',
    activeSectionId: section.sectionId,
    tabType: section.type,
    template: null,
    templateType: null,
  });
  await settle();
  expect(screen.texts('app-product-tile .name')).toEqual(['Producto 500']);
});

it('keeps the title of a block that a later response does not name', async () => {
  const screen = await open('plain');
  // The id is text here and a number in the setup, yet both lead to the same title. The answer
  // names type 1 only, so 'Tipo 3' has to survive from the first one.
  app.shop.on('ConsultaTipoPromociones', [{ tipo_promo: '1', descripcion: 'Hoy' }]);
  await screen.leave();
  await screen.enter();
  expect(screen.texts('h2')).toEqual(['Hoy', 'Tipo 3']);
});

it('counts down to the end and no further, and stands still out of sight', async () => {
  const screen = await open('plain');
  const after = async (ms: number) => {
    await vi.advanceTimersByTimeAsync(ms);
    await settle();
    return screen.texts('.countdown')[0];
  };
  // The offers end after 2000 ms. The readings fall at 0, 1000 and 3000 ms, so the last one is
  // past the end.
  expect([await after(0), await after(1000), await after(2000)]).toEqual(['00:02', '00:01', 'EXPIRADO']);
  await screen.leave();
  await screen.enter();
  await screen.leave();
  // The second visit brought new rows that end two seconds after their request. A clock still
  // running out of sight would read 'EXPIRADO' after these five seconds.
  expect(await after(5000)).toBe('00:02');
});

it("cuts a template's blocks to size, and shows an aisle's own picture when its others fail", async () => {
  const screen = await open('template');
  await vi.advanceTimersByTimeAsync(200);
  // Three ending offers are cut to two, and below the 31 daily offers are cut to 30 slides.
  expect(screen.texts('app-product-tile').length).toBe(2);
  // Only the offers near the one in front are made.
  expect([screen.texts('.swiper-slide').length, screen.texts('.offer').length]).toEqual([30, 11]);
  expect(screen.element.querySelector('[aria-label=Sala] img')?.getAttribute('src')).toBe('sala.png');
  expect(screen.texts('app-list-state')).toEqual([]);
});

it('has no aisles when the shop says so with a row of blanks and zeros', async () => {
  app.shop.on('ConsultaPasillosSeccion', [{ id_pasillo: 0, descripcion: '', imagen: null }]);
  const screen = await open('template');
  expect(screen.texts('app-aisle-tile, app-list-state p')).toEqual([
    'No encontramos información de productos.',
  ]);
});

it('leaves the tiles alone while a refresh brings the same pictures', async () => {
  const pictures = [{ url: 'a.png' }, { url: 'b.png' }];
  const late = lateResponse();
  // The template tab has two aisles, so the first visit uses up the first two answers and the
  // requests of the second visit stay pending.
  app.shop.on(RESTConfig.WS_LOBBY_PROMO_IMAGES_BY_GROUP, pictures, pictures, late.response);
  const screen = await open('template');
  const slider = () => screen.element.querySelector('[aria-label=Sala] app-slider > *');
  // Keeps the element itself, since a slider that was built anew would look the same and could
  // only be told apart by identity.
  const shown = slider();
  await screen.leave();
  await screen.enter();
  expect([!!shown, slider() === shown]).toEqual([true, true]);
  late.give(pictures);
  await settle();
  expect(slider() === shown).toBe(true);
});

it('retries only the block that has failed; a single offer has a tag of its own', async () => {
  app.shop.on('ConsultaPromociones', new Error('down'), productRows(1));
  const screen = await open('plain');
  expect(screen.texts('app-list-state p')).toEqual(['¿Tienes conexión de internet?']);
  // Emptied so that the count below covers the retry alone.
  app.shop.addresses.length = 0;
  await screen.press('Presiona para reintentar.');
  expect(app.shop.addresses).toHaveLength(1);
  expect(screen.texts('.tag, app-list-state')).toEqual(['OFERTA DEL DÍA']);
});
