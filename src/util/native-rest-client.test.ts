import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { RESTConfig } from '@/config/rest-config';
import { NativeHttp } from '@/platform/native-http';
import { ErrorService } from './error-service';
import { NativeRESTClient } from './native-rest-client';

describe('native requests', () => {
  const log = vi.fn();
  const answer = vi.fn<typeof fetch>();
  const url = `${RESTConfig.ENDPOINT}/LiberaDetalle`;

  beforeEach(() => {
    log.mockClear();
    answer.mockReset();
    vi.stubGlobal('fetch', answer);
    TestBed.configureTestingModule({ providers: [{ provide: ErrorService, useValue: { log } }] });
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
    expect(answer.mock.calls[0]).toMatchObject([`${url}?token=5`, { method: 'GET', cache: 'no-store' }]);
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

    await expect(firstValueFrom(client.post('LiberaDetalle', {}))).rejects.toBe('Servicio caído');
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
  ])('hands over the body %j as %j', async (text, body) => {
    answer.mockResolvedValue(new Response(text, { headers: { 'Content-Type': 'application/json' } }));
    expect(await TestBed.inject(NativeHttp).post(url, { a: 1 })).toEqual({ status: 200, body });
    expect(answer.mock.calls[0][1]?.body).toBe('{"a":1}');
  });

  it('waits as long as the request says, and tells no answer from a refusal', async () => {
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
