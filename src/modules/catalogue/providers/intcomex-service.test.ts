import { provideHttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { beforeEach, expect, it, vi } from 'vitest';
import { NativeHttp } from '@/platform/native-http';
import { IntcomexService, orderStock } from './intcomex-service';

const get = vi.fn();
let service: IntcomexService;

beforeEach(() => {
  vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  TestBed.configureTestingModule({
    providers: [provideHttpClient(), { provide: NativeHttp, useValue: { get } }],
  });
  service = TestBed.inject(IntcomexService);
  get.mockReset();
});

it.each([
  [{ status: 200, body: { InStock: 7 } }, 7, false],
  [{ status: 200, body: { data: { INSTOCK: 3 } } }, 3, false],
  [{ status: 200, body: { InStock: 0, data: { INSTOCK: 3 } } }, 3, false],
  [{ status: 200, body: { InStock: 0 } }, 0, false],
  [{ status: 200, body: 'no JSON' }, 0, true],
  [{ status: 202, body: { InStock: 7 } }, 0, true],
  [{ error: 'offline' }, 0, true],
])('reads the stock from %o', async (reply, inv, failed) => {
  get.mockImplementation(() => ('error' in reply ? Promise.reject(reply) : Promise.resolve(reply)));
  const result = await firstValueFrom(service.getProductDataIntComex('S1', 'P1', 'line', null, 4));
  expect(result).toEqual({ inv, failed, detail: 'line', product: null, idx: 4 });
});

it.each<[unknown, ReturnType<typeof orderStock>]>([
  [[{ InStock: 5 }, {}], 'available'],
  [[{ InStock: 5 }, { InStock: 0 }], 'short'],
  [[{ InStock: 5, overRange: true }], 'short'],
  [{ status: 'success', data: [{ overRange: false }] }, 'available'],
  [{ status: 'success', data: [{ overRange: true }] }, 'short'],
  [{ status: 'success', data: [{ InStock: -1 }] }, 'short'],
  [{ status: 'error', data: [{ InStock: 5 }] }, 'unknown'],
  [{ status: 'success' }, 'unknown'],
  [[], 'unknown'],
  [null, 'unknown'],
])('reads the order stock from %o', (answer, stock) => expect(orderStock(answer)).toBe(stock));

it.each(['javascript:alert(1)', 'file:///etc/passwd', 'data:text/html,x', '/API/CerrarSesion', ''])(
  'fetches no story from "%s"',
  async (url) => {
    await expect(service.getProductStoryFromHtml(url)).rejects.toThrow();
    expect(get).not.toHaveBeenCalled();
  },
);
