import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { RESTConfig } from '@/config/rest-config';
import { openScreen, settle, setUpApp } from '@/testing/app';
import { SearchCategoriesFamilyPage } from './search-categories-family';
import { SearchCategoriesSubFamilyPage } from './search-categories-subfamily';

const category = { categoryCode: '1', categoryName: 'Hogar' };

beforeEach(() => void vi.useFakeTimers());
afterEach(() => vi.useRealTimers());

it('lists the products of a family without subfamilies, and the subfamilies of any other', async () => {
  const { shop, navigation } = setUpApp();
  shop.on(RESTConfig.WS_SEARCH_FAMILIES, [
    { id_familia: '11', descripcion: 'Camas', pasillo_visible: 'S', tercer_nivel: 'N' },
    { id_familia: '12', descripcion: 'Mesas', pasillo_visible: 'S' },
  ]);
  const screen = await openScreen(SearchCategoriesFamilyPage, category);
  await screen.press('CAMAS');
  await screen.press('MESAS');
  expect(navigation.push.mock.calls).toMatchObject([
    ['ProductListingPage', { title: 'Camas' }],
    ['SearchCategoriesSubFamilyPage', { ...category, familyCode: '12', familyName: 'Mesas' }],
  ]);
});

it('offers a retry when no answer comes, and keeps an empty answer as such', async () => {
  setUpApp().shop.on(RESTConfig.WS_SEARCH_SUBFAMILIES, new Promise(() => undefined), [{ id_subfamilia: '' }]);
  const screen = await openScreen(SearchCategoriesSubFamilyPage, {
    ...category,
    familyCode: '12',
    familyName: 'Mesas',
  });
  await vi.advanceTimersByTimeAsync(40_000);
  await settle();
  expect(screen.texts('app-list-state')[0]).toContain('No pudimos descargar la información.');

  await screen.press('Presiona para reintentar.');
  await vi.advanceTimersByTimeAsync(60_000);
  await settle();
  expect(screen.texts('app-list-state')).toEqual(['No encontramos información para esta sección.']);
});
