import { TestBed } from '@angular/core/testing';
import { beforeEach, expect, it, vi } from 'vitest';
import { AppConfig } from '@/config/config';
import { HomeMiSuperService } from '@/modules/home/providers/home-mi-super-service';
import { openScreen, settle, setUpApp, TestApp } from '@/testing/app';
import { section } from '@/testing/home';
import { withoutTimeAndLayout } from '@/testing/layout';
import { lateResponse } from '@/testing/shop';
import { Events } from '@/util/events';
import { textOf } from '@/util/texts';
import { HomeMiSuperPage } from './home-mi-super';

const AISLES = [
  { id_pasillo: 7, nombre: 'Lácteos', visible: 'S', orden: '2' },
  { id_pasillo: 8, nombre: 'Oculto', visible: 'N', orden: 1 },
  { id_pasillo: 9, nombre: 'Frutas', visible: 'S' },
];
const SECTIONS = [
  { id_seccion: 71, nombre: 'Leche', visible: 'S', orden: 0 },
  { id_seccion: 72, nombre: 'Oculta', visible: 'N' },
];

let app: TestApp;

const openTab = () => openScreen(HomeMiSuperPage, { section });

async function preload(): Promise<void> {
  TestBed.inject(HomeMiSuperService).performGroupsInitLazy();
  await settle();
}

withoutTimeAndLayout();
beforeEach(() => {
  app = setUpApp();
  app.shop
    .on('CARRUSELPRINCIPAL', [])
    .on('ConsultaPasillos', AISLES)
    .on('ConsultaImagenesXPasillo', null)
    .on('ConsultaSecXPasillo', SECTIONS);
});

it('shows the visible aisles in their order, reads the sections of each once, and opens one', async () => {
  await preload();
  const tab = await openTab();
  expect(tab.texts('app-aisle-tile')).toEqual(['Frutas', 'Lácteos']);
  await tab.press('Lácteos');
  expect(app.shop.sent('ConsultaSecXPasillo')).toMatchObject([{ id_pasillo: '9' }, { id_pasillo: '7' }]);
  expect(app.navigation.push.mock.calls).toMatchObject([
    [
      'ProductTabbedVornOnDemandListingPage',
      { title: 'Lácteos', tabs: [{ code: '71', name: 'Leche', order: 1 }], navbarColor: '#6b4a9e' },
    ],
  ]);
});

it('opens an aisle with the sections that the shop has by the latest list of aisles', async () => {
  const tab = await openTab();
  app.shop.on('ConsultaSecXPasillo', [{ id_seccion: 73, nombre: 'Quesos', visible: 'S' }]);
  await preload();
  await tab.press('Lácteos');
  expect(app.shop.sent('ConsultaPasillos')).toHaveLength(2);
  expect(app.navigation.push.mock.calls).toMatchObject([
    ['ProductTabbedVornOnDemandListingPage', { tabs: [{ code: '73' }] }],
  ]);
});

it('asks for the sections of its aisles only while it shows', async () => {
  const tab = await openTab();
  await tab.leave();
  await preload();
  expect(app.shop.sent('ConsultaSecXPasillo')).toHaveLength(2);
  await tab.enter();
  expect(app.shop.sent('ConsultaSecXPasillo')).toHaveLength(4);
});

it("does not open with yesterday's aisles once the app has started anew", async () => {
  await preload();
  app.shop.on('ConsultaPasillos', new Error('down'));
  TestBed.inject(Events).publish(AppConfig.event.SESSSION_RESTORE, Date.now());
  expect((await openTab()).texts('app-aisle-tile, app-list-state p')).toEqual([textOf('messages.noAnswer')]);
});

it.each([
  ['No encontramos información de productos.', 'ConsultaPasillos', [{ id_pasillo: '' }], AISLES],
  [textOf('messages.noAnswer'), 'ConsultaPasillos', new Error('down'), AISLES],
])('says "%s" when %s responds with %j, and offers a retry', async (message, resource, bad, good) => {
  app.shop.on(resource, bad);
  const tab = await openTab();
  expect(tab.texts('app-list-state p')).toEqual([message]);
  app.shop.on(resource, good);
  await tab.press('Presiona para reintentar.');
  expect(tab.texts('app-aisle-tile')).toHaveLength(2);
});

it('shows aisles whose pictures are lost, asks again at the next visit, and keeps those that it has', async () => {
  app.shop.on(
    'ConsultaImagenesXPasillo',
    lateResponse().response,
    [{ url: 'a.png' }],
    [{ url: 'a.png' }],
    [{ url: 'a.png' }],
    new Error('lost'),
  );
  const tab = await openTab();
  await vi.advanceTimersByTimeAsync(10_000);
  await settle();
  const pictures = () => tab.element.querySelectorAll('app-aisle-tile img[src="a.png"]');
  expect([tab.texts('app-aisle-tile').length, pictures().length]).toEqual([2, 1]);
  await tab.leave();
  await tab.enter();
  expect(pictures()).toHaveLength(2);
  await preload();
  expect(pictures()).toHaveLength(2);
});

it('keeps its tiles when a later load fails, and asks again for sections that have failed', async () => {
  app.shop.on('ConsultaPasillos', AISLES, new Error('down')).on('ConsultaSecXPasillo', new Error('down'));
  const tab = await openTab();
  await preload();
  expect(tab.texts('app-aisle-tile')).toHaveLength(2);
  app.shop.on('ConsultaSecXPasillo', SECTIONS);
  await tab.press('Frutas');
  expect(app.navigation.push).toHaveBeenCalledOnce();
});
