/*
 * Presses the filter screen's buttons and checks the request that follows, the listing that opens,
 * or the step back. `open` prepares the app with an empty search answer and three criteria, so
 * each test starts with nothing selected.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { BackButton } from '@/platform/navigation/back-button';
import { openScreen, settle, setUpApp } from '@/testing/app';
import { SearchFilterPage } from './search-filter';

const FILTERED = 'ConsultaArtsXAtribBusqueda';

/**
 * All values of a criterion carry its id. Without values, as in `criterion('3')`, `details` is
 * empty, and the first test expects no heading for it.
 */
const criterion = (id: string, ...values: string[]) => ({
  id,
  description: `Atributo ${id}`,
  details: values.map((description) => ({ id, description })),
});

async function open() {
  const app = setUpApp();
  app.shop.on(FILTERED, []);
  const screen = await openScreen(SearchFilterPage, {
    filter: { criterion: 'mesa', searchPaginationId: 'B9' },
    filterCriterias: [criterion('12', 'Rojo', 'Azul'), criterion('3'), criterion('7', 'Grande')],
  });
  return { ...app, screen };
}

it('searches with the values in the order of the list, and with one order', async () => {
  const { screen, shop, navigation } = await open();
  expect(screen.texts('h2')).toEqual(['ORDENAR POR:', 'Atributo 12:', 'Atributo 7:']);
  // GRANDE is pressed first but still comes last in the request, which follows the list. The
  // second order replaces MARCA.
  for (const label of ['GRANDE', 'AZUL', 'ROJO', 'MARCA', 'CALIFICACIÓN (DE 5 A 0)', 'Aplicar'])
    await screen.press(label);
  expect(shop.sent(FILTERED)).toMatchObject([
    {
      id_atributo: '12$Rojo$12$Azul$7$Grande$',
      ordenar: 'CALIFICACION_DESC',
      resultado: 'mesa',
      id_busqueda: 'B9',
    },
  ]);
  // Three values and one order make the quantity 4.
  expect(navigation.push.mock.calls).toMatchObject([
    ['ProductListingFilteredPage', { showBackFiltersButtonQty: 4 }, { animated: false }],
  ]);
});

it('goes back without a request when nothing is chosen', async () => {
  const { screen, shop, navigation } = await open();
  // Clearing undoes the presses before it, and the second MARCA undoes the first, so the count is
  // 0 when applying.
  for (const label of ['ROJO', 'COLOR', 'Limpiar filtros', 'MARCA', 'MARCA', 'Aplicar'])
    await screen.press(label);
  expect([shop.requests.length, navigation.pop.mock.calls.length]).toEqual([0, 1]);
});

it("searches with the chosen filters at the first press of the phone's back button, and goes back at the second", async () => {
  const { screen, navigation } = await open();
  await screen.press('ROJO');
  // The first press pushes the results without a pop. The second pops and pushes nothing more.
  for (const pops of [0, 1]) {
    TestBed.inject(BackButton).press();
    await settle();
    expect([navigation.push.mock.calls.length, navigation.pop.mock.calls.length]).toEqual([1, pops]);
  }
});
