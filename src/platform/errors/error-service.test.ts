import { TestBed } from '@angular/core/testing';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { Store } from '@/platform/storage/store';
import { setUpApp } from '@/testing/app';
import { ErrorLog } from './error-log';
import { ErrorService } from './error-service';

describe('ErrorService', () => {
  let errors: ErrorService;
  const lines = async () => {
    const log = TestBed.inject(ErrorLog);
    await log.append('end');
    return (await log.read()).slice(0, -1);
  };

  beforeEach(() => {
    vi.useFakeTimers({ toFake: ['Date'], now: new Date(2024, 2, 7, 9, 5, 3) });
    vi.spyOn(console, 'log').mockReturnValue();
    setUpApp();
    errors = TestBed.inject(ErrorService);
  });

  afterEach(() => {
    vi.useRealTimers();
    vi.restoreAllMocks();
  });

  it('writes its three kinds of lines, in the order of the calls and without secrets', async () => {
    const failure = { status: 500, message: 'https://shop.test/API/Auth?password=0a1b', token: 5 };

    expect(errors.handle('LoginService', '016').message).toBe('Operación cancelada por el usuario.');
    expect(errors.handle('LoginService', '998', { token: 5, reason: 'x' }).message).toBe('error.998');
    expect(errors.handleWS('RESTClient', '999', failure, 'https://shop.test/API/Auth?password=0a1b')).toBe(
      failure,
    );
    errors.log('REQ token=5');

    expect(await lines()).toEqual([
      '[ERROR] LoginService : Operación cancelada por el usuario.',
      '[ERROR] LoginService : error.998 [{"reason":"x"}] ',
      '[ERROR] [7/3/2024 9:5] RESTClient: https://shop.test/API/Auth  [error.999]  ' +
        '{"status":500,"message":"https://shop.test/API/Auth"} ',
      '[INFO] [7/3/2024 9:5:3] REQ token=***',
    ]);
  });

  it('still answers when a failure cannot be written down', async () => {
    const circle: Record<string, unknown> = {};
    circle['self'] = circle;

    expect(errors.handle('LoginService', '016', circle).message).toBe('Operación cancelada por el usuario.');
    expect(errors.handleWS('RESTClient', '999', circle, 'Auth')).toBe(circle);
    expect(await lines()).toEqual([]);
  });

  it('loses a line when the store fails, not the lines after it', async () => {
    vi.spyOn(TestBed.inject(Store), 'set').mockRejectedValueOnce(new Error('full'));
    const log = TestBed.inject(ErrorLog);
    await log.append('lost');
    void log.append('first');
    void log.append('second');

    expect(await lines()).toEqual(['first', 'second']);
  });
});
