import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { AisleSource, tabsInOrder } from '@/modules/listings/model/aisle';
import { Analytics } from '@/platform/analytics/analytics';
import { setUpApp, signIn, TestApp } from '@/testing/app';
import { at } from '@/testing/at';
import { Aisles, HomeAisle } from './aisles';

let app: TestApp;

async function open(kind: string): Promise<AisleSource> {
  await TestBed.inject(Aisles).open({ kind, code: 4, title: 'Casa', tabs: [], sectionId: 6 } as HomeAisle);
  return (at(app.navigation.push.mock.calls, 0)[1] as { source: AisleSource }).source;
}

beforeEach(() => {
  vi.useFakeTimers();
  app = setUpApp();
  signIn();
});
afterEach(() => vi.useRealTimers());

it.each([
  [
    'supermarket',
    'RE ZIVOR',
    'ConsultaArtsXSeccionPag',
    'token=77&id_usuario=5&id_pasillo=4&id_seccion=#&seccion=#',
  ],
  ['category', 'CATEGORIAS', 'ConsultaArtsXCFPag', 'id_usuario=5&token=77&categoria=4&familia=#&subfamilia='],
  [
    'templateCategory',
    'CATEGORIAS',
    'ConsultaArtsXGrupoSecPag',
    'id_usuario=5&token=77&id_grupo=4&grupo=4&id_seccion=#&seccion=#',
  ],
  [
    'templatePromotion',
    'PLANTILLA PROMOS',
    'ConsultaArtsXPasSeccion',
    'id_usuario=5&token=77&id_seccion=6&id_pasillo=4&id_pestana=#',
  ],
])(
  'asks the shop for a run of sections of a %s, and reports the view',
  async (kind, lobby, resource, query) => {
    const reportView = vi.spyOn(TestBed.inject(Analytics), 'reportView').mockReturnValue();
    app.shop.on(resource, []);
    await firstValueFrom((await open(kind)).retrievePage(['1', '2'], 3));
    expect(app.shop.addresses).toEqual([
      `${resource}?${query.replaceAll('#', '1%2C2%2C')}&pagina=3&registros=50`,
    ]);
    await vi.advanceTimersByTimeAsync(1000);
    expect(reportView.mock.calls).toEqual([[{ name: `Lobby de ${lobby} - Pasillo Casa` }]]);
  },
);

it('keeps a page of the supermarket under its aisle', async () => {
  app.shop.on('ConsultaArtsXPasilloPag', [{ articulo: 'A', pasillo: '99', seccion: '1', deseo: 'N' }]);
  const source = await open('supermarket');
  await firstValueFrom(source.retrievePage('1', 1));
  expect(await firstValueFrom(source.retrievePage('1', 1))).toMatchObject([{ tabGroup: '4' }]);
  expect(app.shop.requests).toHaveLength(1);
});

it.each([
  ['templateCategory', 'ConsultaArtsXGrupoSecPag', { id_grupo: '004', id_seccion: '01' }],
  ['templatePromotion', 'ConsultaArtsXPasSeccion', { id_pasillo: '004', id_pestana: '01' }],
])('finds the section of a product of a %s by an id with leading zeros', async (kind, resource, ids) => {
  app.shop.on(resource, [{ articulo: 'A', ...ids }]);
  const section = at(tabsInOrder([{ id: '01', description: 'Cocina' }], 'id'), 0);
  const products = await firstValueFrom((await open(kind)).retrievePage([section.code], 1));
  expect(products).toMatchObject([{ tabGroup: '4', tabSection: section.key }]);
});
