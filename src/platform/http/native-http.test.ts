import { TestBed } from '@angular/core/testing';
import { Capacitor, type HttpOptions } from '@capacitor/core';
import { beforeEach, expect, it, vi } from 'vitest';
import { RESTConfig } from '@/config/rest-config';
import { clean } from '@/util/clean';
import { HTTP_PLUGIN, NativeHttp } from './native-http';

const url = 'https://lender.test/charge';
const plugin = vi.fn(async (_options: HttpOptions) => ({ status: 200, data: '{}' }));
let http: NativeHttp;

beforeEach(() => {
  plugin.mockClear();
  TestBed.configureTestingModule({ providers: [{ provide: HTTP_PLUGIN, useValue: plugin }] });
  http = TestBed.inject(NativeHttp);
});

it('gives the plugin JSON text for a post as "text/json"', async () => {
  await http.post(url, { amount: 5 }, { headers: { 'Content-Type': 'text/json' } });
  expect(plugin.mock.calls[0]?.[0]).toMatchObject({
    data: '{"amount":5}',
    headers: { Accept: 'application/json', 'Content-Type': 'text/json' },
  });
});

it('adds no header to a GET but the one against caches', async () => {
  await http.get(url);
  expect(plugin.mock.calls[0]?.[0].headers).toEqual({ 'Cache-Control': 'no-cache' });
});

it('keeps no connection open to a host that takes charges, on which Android could repeat one', async () => {
  await http.get(RESTConfig.WS_GREENPAY_SETUP_3DS);
  await http.post(RESTConfig.WS_INSTALLMENT_PAY_BAC_SALE, {});
  for (const [{ headers }] of plugin.mock.calls) expect(headers).toMatchObject({ Connection: 'close' });
});

it.each([
  ['ios', 0],
  ['android', 1],
])('on %s, a page of any host sets no cookies for the shop', async (platform, calls) => {
  vi.spyOn(Capacitor, 'getPlatform').mockReturnValue(platform);
  vi.spyOn(window, 'fetch').mockImplementation(() => Promise.resolve(new Response('{}')));
  await http.get(url, { isForeign: true });
  expect(plugin).toHaveBeenCalledTimes(calls);
});

it('rejects with an Error that is logged as its status and text', async () => {
  plugin.mockResolvedValueOnce({ status: 402, data: 'Rechazada' });
  const failure = await http.post(url, {}).catch((error: unknown) => error);
  expect(failure).toBeInstanceOf(Error);
  expect(clean(failure)).toEqual({ status: 402, error: 'Rechazada' });
});

it.each(['{"status":"504"}', '{"statusCode":504,"result":{"status":"fail"}}'])(
  'rejects a response with the status 200 if its body has a status from 500 on: %s',
  async (data) => {
    plugin.mockResolvedValueOnce({ status: 200, data });
    await expect(http.post(url, {})).rejects.toMatchObject({ status: 504 });
  },
);
