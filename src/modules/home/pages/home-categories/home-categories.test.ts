import { TestBed } from '@angular/core/testing';
import { beforeEach, expect, it } from 'vitest';
import { AppConfig } from '@/config/config';
import { openScreen, settle, setUpApp, signIn, TestApp } from '@/testing/app';
import { productRows, section } from '@/testing/home';
import { withoutTimeAndLayout } from '@/testing/layout';
import { lateResponse } from '@/testing/shop';
import { Events } from '@/util/events';
import { HomeCategoriesPage } from './home-categories';

let app: TestApp;

withoutTimeAndLayout();
beforeEach(() => {
  app = setUpApp();
  app.shop
    .on('Categorias', [{ id_categoria: '10', descripcion: 'Hogar' }])
    .on('ConsultaArtsXCategoriaIni', productRows(2))
    .on('GrupoSeccion', [{ id_grupo: 14, descripcion: 'Ropa' }]);
});

it('asks for the families of a category until it has them, once after each start', async () => {
  app.shop.on('Familias', new Error('down'), [{ id_familia: '1', nombre: 'Sala', pasillo_visible: 'S' }]);
  const screen = await openScreen(HomeCategoriesPage, { section });
  await screen.press('VER MÁS');
  expect(app.navigation.push).not.toHaveBeenCalled();
  expect(app.dialogs.toasts).toEqual(['¿Tienes conexión de internet?']);

  await screen.press('VER MÁS');
  await screen.press('VER MÁS');
  expect(app.shop.sent('Familias')).toHaveLength(2);
  const listing = { title: 'Hogar', tabs: [{ code: '1', name: 'Sala' }], navbarColor: '#6b4a9e' };
  expect(app.navigation.push.mock.calls.map(([, params]) => params)).toMatchObject([listing, listing]);

  TestBed.inject(Events).publish(AppConfig.event.SESSSION_RESTORE, Date.now());
  await screen.press('VER MÁS');
  expect(app.shop.sent('Familias')).toHaveLength(3);
});

it('opens no aisle over another tab', async () => {
  const late = lateResponse();
  app.shop.on('Familias', late.response);
  const screen = await openScreen(HomeCategoriesPage, { section });
  await screen.press('VER MÁS');
  await screen.leave();
  late.give([]);
  await settle();
  expect(app.navigation.push).not.toHaveBeenCalled();
});

it('offers a retry above categories that have no products, where it is seen', async () => {
  app.shop.on('ConsultaArtsXCategoriaIni', [], productRows(2));
  const screen = await openScreen(HomeCategoriesPage, { section });
  expect(screen.texts('h2, app-list-state p')).toEqual([
    'No encontramos productos para las categorías.',
    'Hogar',
  ]);
  await screen.press('Presiona para reintentar.');
  expect(screen.texts('.name, app-list-state')).toEqual(['Producto 1', 'Producto 2']);
});

it('distinguishes a failure from a shop without categories', async () => {
  app.shop.on('Categorias', new Error('down'));
  const screen = await openScreen(HomeCategoriesPage, { section });
  expect(screen.texts('app-list-state p')).toEqual([
    'No pudimos descargar la información.¿Tienes conexión de internet?',
  ]);
});

it('shows the groups of a template before their products, and keeps both when a reload fails', async () => {
  const late = lateResponse();
  signIn();
  app.shop.on('ConsultaArtsXGrupoSecIni', late.response);
  const screen = await openScreen(HomeCategoriesPage, { section, isTemplate: true });
  expect(screen.texts('h2, .name')).toEqual(['Ropa']);
  expect(app.shop.addresses).toEqual([
    'GrupoSeccion?id_usuario=5&token=77&id_seccion=6',
    'ConsultaArtsXGrupoSecIni?id_usuario=5&token=77&id_grupo=14&grupo=14&id_seccion=6&seccion=6&pagina=1&registros=2',
  ]);

  late.give(productRows(1));
  await settle();
  app.shop.on('GrupoSeccion', new Error('down'));
  TestBed.inject(Events).publish(AppConfig.event.LOBBY_CATEGORIES_READY, []);
  await settle();
  expect(app.shop.sent('GrupoSeccion')).toHaveLength(2);
  expect(screen.texts('h2, .name, app-list-state')).toEqual(['Ropa', 'Producto 1']);
});
