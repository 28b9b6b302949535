import type { Locator, Page } from '@playwright/test';
import { button, front, pressBack, tap } from './app';
import { expect, test } from './shop';

const HOUSE = 'Para la casa nueva';
const BIRTHDAY = 'Cumpleaños de Mateo';

const card = (page: Page, name: string) => front(page).getByRole('region', { name });
const tiles = (within: Locator) => within.locator('app-product-tile');
const choose = (page: Page, name: string) => tap(button(page.locator('ion-action-sheet'), name));
const answer = (page: Page, name: string) => tap(button(page.locator('ion-alert'), name));

async function openLists(page: Page): Promise<void> {
  await tap(button(page, 'Menú'));
  await tap(page.locator('ion-menu').getByRole('button', { name: 'Lista de Deseos' }).first());
  await expect(page.getByText('MIS LISTAS DE DESEOS')).toBeVisible();
}

test('a customer creates, renames and deletes a list', async ({ page, shop }) => {
  await shop.signIn('nueva@quobi.test', 'Nueva123');
  await page.goto('/#/wishlist');
  await tap(button(page, 'AQUÍ'));
  await page.getByLabel('Nombre').fill('Viaje');
  await tap(button(page, 'Guardar'));
  await expect(card(page, 'Viaje')).toContainText('Tu lista se encuentra vacia.');

  await tap(button(page, 'Opciones de la lista'));
  await choose(page, 'Modificar');
  await expect(page.getByLabel('Nombre')).toHaveValue('Viaje');
  await page.getByLabel('Nombre').fill('Playa');
  await page.getByLabel('Descripción').fill('Para enero');
  await page.keyboard.press('Enter');
  await expect(card(page, 'Playa')).toContainText('Para enero');

  await tap(button(page, 'Opciones de la lista'));
  await choose(page, 'Eliminar');
  await answer(page, 'Aceptar');
  await expect(page.getByText('No tienes Listas de Deseos.')).toBeVisible();
});

test('the first heart makes a list, and goes out when that list is deleted', async ({ page, shop }) => {
  await shop.signIn('nueva@quobi.test', 'Nueva123');
  await page.goto('/');
  const tile = tiles(page.locator('page-home-suggested')).first();
  await tap(button(tile, 'Agregar a lista'));
  await tap(button(page, 'Guardar'));
  await expect(page.getByText("Guardado en 'Mi Lista'")).toBeVisible();
  await expect(button(tile, 'Remover de lista')).toBeVisible();

  await openLists(page);
  await expect(tiles(card(page, 'Mi Lista'))).toHaveCount(1);
  await tap(button(page, 'Opciones de la lista'));
  await choose(page, 'Eliminar');
  await answer(page, 'Aceptar');
  await expect(page.getByText('No tienes Listas de Deseos.')).toBeVisible();
  await tap(button(front(page), 'Atrás'));
  await expect(button(tile, 'Agregar a lista')).toBeVisible();
});

test('a product moves to another list, and stays where it is when that fails', async ({ page, shop }) => {
  await shop.signIn();
  await shop.steer({ resource: 'AgregarArtsListaDeseos', fail: 500 });
  await page.goto('/#/wishlist');
  const move = async () => {
    await tap(button(tiles(card(page, BIRTHDAY)).first(), 'Opciones'));
    await choose(page, 'Mover a otra lista');
    await tap(page.getByRole('radio', { name: HOUSE }));
    await answer(page, 'OK');
  };
  await move();
  await expect(page.getByText('¿Tienes conexión de internet?')).toBeVisible();
  expect(await shop.requests('EliminaArtsListaDeseos')).toEqual([]);

  await move();
  await expect(button(card(page, HOUSE), '3 productos más')).toBeAttached();
  await expect(tiles(card(page, BIRTHDAY))).toHaveCount(1);
});

test('a product leaves the whole list by its cross or by its own heart', async ({ page, shop }) => {
  await shop.signIn();
  await page.goto('/#/wishlist');
  await tap(button(page, '2 productos más'));
  const rows = page.locator('page-wishlist-detail li');
  await expect(rows).toHaveCount(6);
  await tap(rows.first().getByRole('button', { name: 'Eliminar' }));
  await answer(page, 'Eliminar');
  await expect(rows).toHaveCount(5);

  await tap(rows.first().getByRole('button').first());
  await tap(button(page.locator('product-summary'), 'Remover de lista'));
  await expect(page.getByText('Producto eliminado')).toBeVisible();
  await tap(button(front(page), 'Cerrar'));
  await expect(rows).toHaveCount(4);

  await expect(page.locator('page-product-detail')).toHaveCount(0);
  await pressBack(page);
  await expect(tiles(card(page, HOUSE))).toHaveCount(4);
  await expect(card(page, HOUSE)).not.toContainText('productos más');
});

test('a guest shares a product from its tile and from its screen', async ({ page }) => {
  const opened: string[] = [];
  await page.exposeFunction('open', (address: string) => opened.push(decodeURIComponent(address)));
  await page.goto('/');
  const tile = tiles(front(page)).first();
  const name = (await tile.locator('.name').textContent()) ?? '';
  const price = (await tile.locator('app-price').textContent())?.match(/[\d,]+/)?.[0] ?? '';

  await tap(button(tile, 'Opciones'));
  await expect(page.locator('ion-action-sheet button')).toHaveText([
    'Guardar para luego',
    'Compartir',
    'Productos similares',
  ]);
  await choose(page, 'Compartir');
  await choose(page, 'Compartir por WhatsApp');
  await expect.poll(() => opened).toHaveLength(1);
  expect(opened[0]).toContain(`*"${name}"* a tan solo *₡${price.replaceAll(',', '')}* colones.`);
  expect(opened[0]).toMatch(/https:\/\/tienda\.quobi\.test\/\d+$/);

  await tap(tile.getByRole('button', { name }));
  await tap(button(front(page), 'Compartir'));
  await choose(page, 'Compartir por Email');
  await expect.poll(() => opened).toHaveLength(2);
  expect(opened[1]).toContain(`"${name}" a tan solo ${price} colones.`);
});
