import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { beforeEach, expect, it, vi } from 'vitest';
import { makerPart, OrderStock, orderStock } from '@/modules/catalogue/model/distributor';
import { NativeHttp } from '@/platform/http/native-http';
import { setUpApp } from '@/testing/app';
import { IntcomexService } from './intcomex-service';

const get = vi.fn();
let service: IntcomexService;

beforeEach(() => {
  vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  setUpApp({ provide: NativeHttp, useValue: { get } });
  service = TestBed.inject(IntcomexService);
  get.mockReset();
});

it.each([
  [{ status: 200, body: { InStock: 7 } }, 7],
  [{ status: 200, body: { data: { INSTOCK: 3 } } }, 3],
  [{ status: 200, body: { InStock: 0, data: { INSTOCK: 3 } } }, 3],
  [{ status: 200, body: { InStock: 0 } }, 0],
  [{ status: 200, body: { InStock: '0', data: { INSTOCK: '3' } } }, 3],
  [{ status: 200, body: { InStock: 'muchos' } }, null],
  [{ status: 200, body: 'no JSON' }, null],
  [{ status: 202, body: { InStock: 7 } }, null],
  [{ error: 'offline' }, null],
])('reads the stock from %o', async (reply, units) => {
  get.mockImplementation(() =>
    'error' in reply ? Promise.reject(new Error(reply.error)) : Promise.resolve(reply),
  );
  expect(await firstValueFrom(service.getProductDataIntComex({ sku: 'S1', provider: 'P1' }))).toBe(units);
});

it.each<[unknown, OrderStock['outcome']]>([
  [[{ InStock: 5 }, {}], 'available'],
  [[{ InStock: 5 }, { InStock: 0 }], 'short'],
  [[{ InStock: 5, overRange: true }], 'short'],
  [{ status: 'success', data: [{ overRange: false }] }, 'available'],
  [{ status: 'success', data: [{ overRange: true }] }, 'short'],
  [{ status: 'success', data: [{ InStock: -1 }] }, 'short'],
  [[null, { InStock: '5', overRange: 'true' }], 'short'],
  [{ status: 'error', data: [{ InStock: 5 }] }, 'unknown'],
  [{ status: 'success' }, 'unknown'],
  [[], 'unknown'],
  [null, 'unknown'],
])('reads the order stock from %o', (answer, stock) => expect(orderStock(answer).outcome).toBe(stock));

it.each([
  [
    { Mpn: 'M1', Brand: { Description: 'Sol' }, InStock: 0 },
    { part: 'M1', brand: 'Sol' },
  ],
  [{ data: { INSTOCK: 2, MPN: 'M1', BRAND: 'Sol' } }, { part: 'M1', brand: 'Sol' }],
  [{ data: { Mpn: 501, Brand: { Description: 'Sol' } } }, { part: '501', brand: 'Sol' }],
  [{ data: { INSTOCK: 0, MPN: 'M1', BRAND: 'Sol' } }, null],
  [{ status: 0, error: 'offline' }, null],
  [null, null],
])('finds the maker in %o', (record, maker) => expect(makerPart(record)).toEqual(maker));

it("gives the maker's content its types, whatever has arrived", async () => {
  const data = {
    GeneralInfo: { BrandPartCode: 501, GeneratedBulletPoints: { Values: ['Liviana', null, 4] } },
    FeaturesGroups: [{ Features: [{ PresentationValue: 12 }] }],
    ReasonsToBuy: 'ninguna',
  };
  get
    .mockResolvedValueOnce({ body: { msg: 'OK', data } })
    .mockResolvedValueOnce({ body: { msg: 'Error', data } });
  const content = service.getProductIcecat('501', 'Sol');
  expect(await firstValueFrom(content)).toMatchObject({
    GeneralInfo: { BrandPartCode: '501', GeneratedBulletPoints: { Values: ['Liviana', '4'] } },
    FeaturesGroups: [{ Features: [{ PresentationValue: '12' }] }],
    ReasonsToBuy: [],
    ProductStory: [],
  });
  expect(await firstValueFrom(content)).toBeNull();
});

it.each(['javascript:alert(1)', 'file:///etc/passwd', 'data:text/html,x', '/API/CerrarSesion', ''])(
  'fetches no story from "%s"',
  async (url) => {
    await expect(service.getProductStoryFromHtml(url)).rejects.toThrow();
    expect(get).not.toHaveBeenCalled();
  },
);
