import { HttpBackend, HttpClient, provideHttpClient, withFetch } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { Capacitor } from '@capacitor/core';
import { firstValueFrom } from 'rxjs';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { requestEarly } from './early-requests';
import { HttpClientBackend } from './http-client-backend';
import { HTTP_PLUGIN } from './native-http';

const url = 'https://shop.test/API/Registro';
const JSON_TYPE = { 'Content-Type': 'application/json; charset=utf-8' };
const COMPLAINT = 'The data couldn’t be read because it isn’t in the correct format.';
const plugin = vi.fn();
let http: HttpClient;

beforeEach(() => {
  plugin.mockReset().mockResolvedValue({ status: 200, data: [], headers: JSON_TYPE });
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(withFetch()),
      { provide: HttpBackend, useClass: HttpClientBackend },
      { provide: HTTP_PLUGIN, useValue: plugin },
    ],
  });
  http = TestBed.inject(HttpClient);
});

afterEach(() => vi.restoreAllMocks());

it('answers the first request to an address with the response requested before Angular ran, unless that failed', async () => {
  const fetching = vi.spyOn(globalThis, 'fetch');
  fetching
    .mockResolvedValueOnce(new Response('[{"early":1}]'))
    .mockRejectedValueOnce(new TypeError('offline'));
  requestEarly('https://shop.test/API/Categorias?token=');
  requestEarly(url);
  plugin.mockResolvedValue({ status: 200, data: [{ late: 1 }], headers: JSON_TYPE });
  await new Promise((resolve) => setTimeout(resolve));

  const categories = http.get('https://shop.test/API/Categorias', { params: { token: '' } });
  expect(await firstValueFrom(categories)).toEqual([{ early: 1 }]);
  expect(await firstValueFrom(categories)).toEqual([{ late: 1 }]);
  expect(await firstValueFrom(http.get(url))).toEqual([{ late: 1 }]);
});

it('gives the plugin the body, the headers and the time limit of the request', async () => {
  await firstValueFrom(http.post(url, { amount: 5 }, { headers: { Authorization: 'Bearer t' } }));
  expect(plugin.mock.calls[0]?.[0]).toMatchObject({
    method: 'POST',
    url,
    data: '{"amount":5}',
    headers: { Authorization: 'Bearer t', 'Content-Type': 'application/json', 'Cache-Control': 'no-cache' },
    connectTimeout: 40_000,
    readTimeout: 40_000,
  });
});

it.each([
  ['android', 'no body', { data: '' }, { body: null }],
  ['android', 'a text with escapes', { data: 'dijo \\"s\\u00ed\\"' }, { body: 'dijo "sí"' }],
  ['android', 'JSON that breaks off', { data: '[{"id":' }, { status: 200 }],
  [
    'android',
    'JSON under another type',
    { data: '[1]', headers: { 'content-type': 'text/plain' } },
    { body: [1] },
  ],
  ['android', 'JSON within a text', { data: '{\\"id\\":1}' }, { body: '{"id":1}' }],
  ['android', 'a web page that calls itself JSON', { data: '<p>Bad gateway</p>' }, { status: 200 }],
  [
    'android',
    'bare words',
    { data: 'Falló', headers: { ...JSON_TYPE, 'content-length': '6' } },
    { status: 200 },
  ],
  ['android', 'a web page', { data: '<html>', headers: { 'content-type': 'text/html' } }, { status: 200 }],
  ['ios', 'no body', { data: COMPLAINT }, { body: null }],
  ['ios', 'a text of digits', { data: '0123' }, { body: '0123' }],
  [
    'ios',
    'broken JSON',
    { data: COMPLAINT, headers: { ...JSON_TYPE, 'content-length': '7' } },
    { status: 200 },
  ],
  ['ios', 'a refusal', { status: 401, data: { error: 'token' } }, { status: 401 }],
])('on %s, a response gives the same result as in a browser: %s', async (platform, _, response, outcome) => {
  vi.spyOn(Capacitor, 'getPlatform').mockReturnValue(platform);
  plugin.mockResolvedValue({ status: 200, headers: JSON_TYPE, ...response });
  const result = await firstValueFrom(http.get(url)).then(
    (body) => ({ body }),
    ({ status }) => ({ status }),
  );
  expect(result).toEqual(outcome);
});
