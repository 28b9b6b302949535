import { HttpErrorResponse } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { firstValueFrom, TimeoutError } from 'rxjs';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { RESTConfig } from '@/config/rest-config';
import { ErrorService } from '@/platform/errors/error-service';
import { setUpApp } from '@/testing/app';
import { RequestError } from '@/util/request-error';
import { RESTClient } from './rest-client';

describe('RESTClient', () => {
  const handleWS = vi.fn((_reporter: string, _code: string, failure: unknown) => failure);
  let client: RESTClient;
  let shop: HttpTestingController;

  beforeEach(() => {
    vi.useFakeTimers();
    handleWS.mockClear();
    setUpApp(provideHttpClientTesting());
    vi.spyOn(TestBed.inject(ErrorService), 'handleWS').mockImplementation(handleWS);
    client = TestBed.inject(RESTClient);
    shop = TestBed.inject(HttpTestingController);
  });

  afterEach(() => {
    shop.verify();
    vi.useRealTimers();
  });

  it('bypasses every cache, with a query only when there is one', () => {
    client.get('Categorias', '').subscribe();
    client.getVelmora('TraeTipoEntUsr', 'id_usuario=5').subscribe();

    expect(shop.expectOne(`${RESTConfig.ENDPOINT}/Categorias`).request.cache).toBe('no-store');
    shop.expectOne(`${RESTConfig.VELMORA_ENDPOINT}/TraeTipoEntUsr?id_usuario=5`);
  });

  it.each([
    [[{ id: 1 }, { id: 2 }], { id: 1 }],
    [[], []],
    [{ id: 3 }, { id: 3 }],
    [null, null],
  ])('takes of the reply %j the first row %j', async (reply, first) => {
    const row = firstValueFrom(client.getFirst('ConsultaVersion'));
    shop.expectOne(() => true).flush(reply);
    expect(await row).toEqual(first);
  });

  it('fails with the HTTP error, logged once', async () => {
    const reply = firstValueFrom(client.get('Categorias', 'token=5')).catch((error) => error);
    shop.expectOne(() => true).flush('', { status: 500, statusText: 'Error' });

    const failure = (await reply) as RequestError;
    expect(failure).toBeInstanceOf(RequestError);
    expect(failure.status).toBe(500);
    const url = `${RESTConfig.ENDPOINT}/Categorias?token=5`;
    expect(handleWS.mock.calls).toEqual([['RESTClient', '000', expect.any(HttpErrorResponse), url]]);
    expect(JSON.stringify(failure)).toBe(JSON.stringify(handleWS.mock.calls[0]?.[2]));
  });

  it('gives up after the time limit with an error of its own', () => {
    const failed = vi.fn();
    client.post('AgregaOC', {}).subscribe({ error: failed });
    client.postExternal('https://bank.test/token', {}, { timeout: '5000' }).subscribe({ error: failed });
    client.postExternal('https://bank.test/token', {}, { timeout: 'abc' }).subscribe({ error: failed });

    vi.advanceTimersByTime(5000);
    expect(failed).toHaveBeenCalledTimes(1);
    vi.advanceTimersByTime(34999);
    expect(failed).toHaveBeenCalledTimes(1);
    vi.advanceTimersByTime(1);
    expect(failed).toHaveBeenCalledTimes(3);
    expect(failed.mock.calls.every(([failure]) => failure instanceof TimeoutError)).toBe(true);
    shop.match(() => true);
  });

  it('lets a request run to its end when its caller has gone', () => {
    client.get('EliminarTarjeta').subscribe().unsubscribe();

    const request = shop.expectOne(() => true);
    expect(request.cancelled).toBe(false);
    request.flush('', { status: 500, statusText: 'Error' });
    expect(handleWS).toHaveBeenCalledOnce();
  });
});
