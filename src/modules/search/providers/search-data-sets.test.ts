import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { beforeEach, expect, it } from 'vitest';
import { CarruselImageMapper } from '@/modules/catalogue/model/carrusel-image';
import { ProductPages } from '@/modules/catalogue/providers/product-pages';
import { setUpApp, signIn } from '@/testing/app';
import { fetchPage, found, lastQuery } from '@/testing/data-set';
import { TestShop } from '@/testing/shop';
import { SearchBannerDataSet, SearchFamilyDataSet } from './search-data-sets';
import { SearchEngine } from './search-engine';

let shop: TestShop;
let pages: ProductPages;

beforeEach(() => {
  ({ shop } = setUpApp());
  pages = TestBed.inject(ProductPages);
});

it('lists a category, and ends at a row that names no product', async () => {
  const FAMILY = 'ConsultaArtsXCFS';
  const family = new SearchFamilyDataSet(pages, { categoryCode: '10', familyCode: '1001' });
  expect(await fetchPage(shop, family, FAMILY)).toBe('categoria=10 familia=1001 pagina=1 registros=50');
  await fetchPage(shop, family, FAMILY, new Error('down'));
  expect([family.status(), family.list().length]).toEqual(['failed', 2]);
  expect(await fetchPage(shop, family, FAMILY, [{ articulo: '' }])).toContain('pagina=2');
  expect([family.status(), family.list().length]).toEqual(['ended', 2]);
});

it.each([
  [
    { showBrand: 'Kelvix', showList: 'verano' },
    'ConsultaMarcaArtsBanner',
    'pagina=1 id_lista=verano marca=Kelvix',
  ],
  [{ showList: 'verano' }, 'ConsultaListaArtsBanner', 'pagina=1 id_lista=verano'],
  [{ showProvider: '402' }, 'ConsultaProvArtsBanner', 'pagina=1 id_proveedor=402'],
])('lists what the banner %o leads to', async (target, resource, query) => {
  const banner = { ...CarruselImageMapper.convertResponseToModel({}), ...target };
  expect(await fetchPage(shop, new SearchBannerDataSet(pages, banner), resource)).toBe(query);
});

it('emits a failure of the search engine as its value', async () => {
  signIn({ userId: 12 });
  shop.on('LupaArtsV2', found('a'), new Error('down'));
  const search = TestBed.inject(SearchEngine).search('mesa', 1, null, {
    priceRange: { lower: 0, upper: 5000 },
  });
  expect(await firstValueFrom(search)).toMatchObject([{ productCode: 'a' }]);
  expect(await firstValueFrom(search)).toMatchObject({ status: 500 });
  expect(lastQuery(shop, 'LupaArtsV2')).toBe(
    'id_usuario=12 criterio=mesa pagina=1 registros=50 ordenar=MARCA precio_ini=0 precio_fin=5000',
  );
});
