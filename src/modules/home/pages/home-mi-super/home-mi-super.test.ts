import { TestBed } from '@angular/core/testing';
import { beforeEach, expect, it, vi } from 'vitest';
import { HomeMiSuperService } from '@/modules/home/providers/home-mi-super-service';
import { openScreen, settle, setUpApp, TestApp } from '@/testing/app';
import { section } from '@/testing/home';
import { withoutTimeAndLayout } from '@/testing/layout';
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

it('waits for the background load, reads the sections of the visible aisles once, and opens one', async () => {
  const tab = await openTab();
  expect(tab.texts('.tiles app-skeleton')).toHaveLength(1);
  await preload();
  expect(tab.texts('app-aisle-tile')).toEqual(['Lácteos', 'Frutas']);
  await tab.leave();
  await tab.enter();
  expect(tab.texts('app-aisle-tile')).toEqual(['Frutas', 'Lácteos']);
  expect(app.shop.sent('ConsultaSecXPasillo')).toMatchObject([{ id_pasillo: '7' }, { id_pasillo: '9' }]);

  await tab.press('Lácteos');
  expect(app.navigation.push.mock.calls).toMatchObject([
    [
      'ProductTabbedVornOnDemandListingPage',
      { title: 'Lácteos', tabs: [{ code: '71', name: 'Leche', order: 1 }], navbarColor: '#6b4a9e' },
      { keepHomeTab: true },
    ],
  ]);
});

it.each([
  ['no aisle', 'ConsultaPasillos', [{ id_pasillo: '' }], AISLES],
  ['a failed list', 'ConsultaPasillos', new Error('down'), AISLES],
  ['failed pictures', 'ConsultaImagenesXPasillo', new Error('down'), []],
  ['failed sections', 'ConsultaSecXPasillo', new Error('down'), SECTIONS],
])('offers a retry after %s, also when that was before the tab opened', async (_, resource, bad, good) => {
  app.shop.on(resource, bad, good);
  await preload();
  const tab = await openTab();
  expect(tab.texts('app-list-state p')).toEqual(['No encontramos información de productos.']);
  await tab.press('Presiona para reintentar.');
  expect(tab.texts('app-aisle-tile')).toHaveLength(2);
});

it.each([
  ['never begins the background load', false],
  ['has begun it meanwhile', true],
])('gets its aisles with one request when the home %s', async (_, isBegun) => {
  const tab = await openTab();
  if (isBegun) await preload();
  await vi.advanceTimersByTimeAsync(3000);
  await settle();
  expect(tab.texts('app-aisle-tile')).toHaveLength(2);
  expect(app.shop.sent('ConsultaPasillos')).toHaveLength(1);
});

it('keeps its tiles when a later load fails', async () => {
  app.shop.on('ConsultaPasillos', AISLES, new Error('down'));
  await preload();
  const tab = await openTab();
  await tab.leave();
  await preload();
  await tab.enter();
  expect(tab.texts('app-aisle-tile')).toHaveLength(2);
});
