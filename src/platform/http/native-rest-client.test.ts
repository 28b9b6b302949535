import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { RESTConfig } from '@/config/rest-config';
import { ErrorService } from '@/platform/errors/error-service';
import { JSON_HEADERS, NativeHttp } from '@/platform/http/native-http';
import { setUpApp } from '@/testing/app';
import { NativeRESTClient } from './native-rest-client';

describe('native requests', () => {
  const log = vi.fn();
  const answer = vi.fn<typeof fetch>();
  const url = `${RESTConfig.ENDPOINT}/LiberaDetalle`;

  beforeEach(() => {
    log.mockClear();
    answer.mockReset();
    vi.stubGlobal('fetch', answer);
    setUpApp(NativeHttp);
    vi.spyOn(TestBed.inject(ErrorService), 'log').mockImplementation(log);
  });

  afterEach(() => {
    vi.unstubAllGlobals();
    vi.useRealTimers();
  });

  it('logs a read without its query and without secrets', async () => {
    answer.mockResolvedValue(new Response('[{"estado":"A","token":5}]'));
    const client = TestBed.inject(NativeRESTClient);

    expect(await firstValueFrom(client.getFirst('LiberaDetalle', 'token=5'))).toEqual({
      estado: 'A',
      token: 5,
    });
    expect(answer.mock.calls[0]).toMatchObject([
      `${url}?token=5`,
      { method: 'GET', cache: 'no-store', headers: JSON_HEADERS },
    ]);
    expect(log.mock.calls).toEqual([
      [
        `LLAMANDO WEBSERVICE: ${url}   [   Resultado OK   ] [   STATUS: 200   ]  ` +
          String.raw`[   BODY: "[{\"estado\":\"A\"}]"   ]`,
      ],
    ]);
  });

  it('fails with the text of the answer', async () => {
    answer.mockResolvedValue(new Response('Servicio caído', { status: 503 }));
    const client = TestBed.inject(NativeRESTClient);

    const failure = await firstValueFrom(client.post('LiberaDetalle', {})).catch((error: unknown) => error);
    expect(failure).toBeInstanceOf(Error);
    expect(failure).toMatchObject({ status: 503, error: 'Servicio caído', message: 'Servicio caído' });
    expect(JSON.stringify(failure)).toBe('"Servicio caído"');
    expect(log.mock.calls).toEqual([
      [
        `LLAMANDO WEBSERVICE: ${url}   [   Resultado ERROR   ] [   STATUS: 503   ]  ` +
          '[   ERROR: "Servicio caído"   ]',
      ],
    ]);
  });

  it.each([
    ['{"id":1}', { id: 1 }],
    ['OK', 'OK'],
    ['', null],
  ])('reads the body %j as %j', async (text, body) => {
    answer.mockResolvedValue(new Response(text, { headers: { 'Content-Type': 'application/json' } }));
    expect(await TestBed.inject(NativeHttp).post(url, { a: 1 })).toEqual({ status: 200, body });
    expect(answer.mock.calls[0]?.[1]?.body).toBe('{"a":1}');
  });

  it('waits as long as the request says, and then fails with status 0', async () => {
    vi.useFakeTimers();
    answer.mockReturnValue(new Promise(() => undefined));
    const failed = vi.fn();
    TestBed.inject(NativeHttp).post(url, {}, { timeoutMs: 90_000 }).catch(failed);

    await vi.advanceTimersByTimeAsync(89_999);
    expect(failed).not.toHaveBeenCalled();
    await vi.advanceTimersByTimeAsync(1);
    expect(failed).toHaveBeenCalledWith(expect.objectContaining({ status: 0 }));
  });
});
