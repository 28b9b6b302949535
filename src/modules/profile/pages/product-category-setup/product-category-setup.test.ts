import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { AppConfig } from '@/config/config';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { openScreen, settle, setUpApp, signIn } from '@/testing/app';
import { ProductCategorySetupPage } from './product-category-setup';

const categories = [
  { id_categoria: '01', descripcion: 'Hogar' },
  { id_categoria: '03', descripcion: 'Bebés' },
];

function setUp() {
  const app = setUpApp();
  app.shop.on('Categorias', categories).on('CategoriasPreferidas', [{ id_categoria: 1 }]);
  app.shop.on('AgregarCategoria', [{}]).on('EliminarCategoria', [{}]);
  const changes = () =>
    app.shop.requests
      .filter(({ resource }) => resource.endsWith('Categoria'))
      .map(({ resource, fields }) => `${resource} ${fields['id_categoria']}`);
  return { ...app, changes };
}

it('sends what differs from the last save, and again what failed', async () => {
  const { shop, dialogs, navigation, changes } = setUp();
  shop.on('EliminarCategoria', new Error('failed'), [{}]);
  signIn();
  const screen = await openScreen(ProductCategorySetupPage);
  for (const label of ['Hogar', 'Bebés', 'Guardar', 'Guardar', 'Bebés', 'Guardar', 'Guardar'])
    await screen.press(label);
  expect(changes()).toEqual([
    'EliminarCategoria 01',
    'AgregarCategoria 03',
    'EliminarCategoria 01',
    'EliminarCategoria 03',
  ]);
  expect(dialogs.toasts).toEqual([
    'No pudimos guardar la informacion',
    'Preferencias actualizadas',
    'Preferencias actualizadas',
  ]);
  expect(navigation.pop).toHaveBeenCalledOnce();
});

it('offers a guest the sign-up, and sends the marks only after it', async () => {
  const { shop, dialogs, navigation, changes } = setUp();
  const screen = await openScreen(ProductCategorySetupPage);
  dialogs.willPress('Ingresa aquí');
  for (const label of ['Bebés', 'Guardar']) await screen.press(label);
  expect(navigation.push).toHaveBeenCalledWith('SignupFrontPage', { flags: 'hideRegisration' });
  expect(changes()).toEqual([]);

  // The home that follows reads the categories again, which may then be written without zeros in front.
  shop.on('Categorias', [{ id_categoria: '3', descripcion: 'Bebés' }]);
  await TestBed.inject(SessionManagerService).reloadDataSet(AppConfig.session.PRODUCT_CATEGORY);
  signIn();
  await settle();
  await screen.press('Guardar');
  expect(changes()).toEqual(['AgregarCategoria 3']);
});
