import { Injectable } from '@angular/core';
import { Capacitor, CapacitorHttp } from '@capacitor/core';
import { defer, firstValueFrom, Observable, timeout } from 'rxjs';
import { fromFetch } from 'rxjs/fetch';
import { StringUtils } from '@/util/string-utils';

/** How long a native request may take, in milliseconds. */
export const timeLimits = { read: 10_000, upload: 60_000, payment: 90_000 } as const;

export interface NativeOptions {
  params?: object;
  headers?: Record<string, string>;
  timeoutMs?: number;
}

/** The body is a value when it is JSON, else its text; null when it is empty. */
export interface NativeReply {
  status: number;
  body: unknown;
}

/** The status is 0 when no answer came, for want of a network or of time; the request may have arrived all the same. */
export interface NativeFailure {
  status: number;
  error: string;
}

interface Request {
  method: 'GET' | 'POST';
  url: string;
  data?: unknown;
  headers: Record<string, string>;
  timeoutMs: number;
}

type Answer = { status: number; data: unknown };

/** Requests past the web view, to which no cross-origin rules apply on a phone. They reject with a `NativeFailure`. */
@Injectable({ providedIn: 'root' })
export class NativeHttp {
  get(url: string, options: NativeOptions = {}): Promise<NativeReply> {
    const query = options.params ? `?${StringUtils.objectToQueryString(options.params)}` : '';
    return this.request({ method: 'GET', url: url + query, ...settle(options, timeLimits.read) });
  }

  post(url: string, body: unknown, options: NativeOptions = {}): Promise<NativeReply> {
    return this.request({ method: 'POST', url, data: body, ...settle(options, timeLimits.upload) });
  }

  private async request(request: Request): Promise<NativeReply> {
    const answer = Capacitor.isNativePlatform() ? fromPhone(request) : fromBrowser(request);
    const { status, data } = await firstValueFrom(answer.pipe(timeout(request.timeoutMs))).catch(
      (cause: unknown) => {
        throw failure(0, cause instanceof Error ? cause.message : cause);
      },
    );
    if (status < 200 || status > 299) throw failure(status, data);
    return { status, body: parsed(data) };
  }
}

const settle = ({ headers, timeoutMs }: NativeOptions, limit: number) => ({
  headers: { Accept: 'application/json', 'Content-Type': 'application/json', ...headers },
  timeoutMs: timeoutMs ?? limit,
});

const fromPhone = ({ timeoutMs, headers, ...request }: Request): Observable<Answer> =>
  defer(() =>
    CapacitorHttp.request({
      ...request,
      headers: { 'Cache-Control': 'no-cache', ...headers },
      connectTimeout: timeoutMs,
      readTimeout: timeoutMs,
    }),
  );

/** The plugin's own browser side fails on an empty reply that calls itself JSON, and knows no time limit. */
const fromBrowser = ({ method, url, data, headers }: Request): Observable<Answer> =>
  fromFetch(url, {
    method,
    headers,
    body: data === undefined ? undefined : JSON.stringify(data),
    cache: 'no-store',
    selector: async (response) => ({ status: response.status, data: await response.text() }),
  });

const failure = (status: number, error: unknown): NativeFailure => ({
  status,
  error: typeof error === 'string' ? error : (JSON.stringify(error) ?? ''),
});

/** The phone hands JSON over as a value or as text, by the reply's headers. */
function parsed(data: unknown): unknown {
  if (typeof data !== 'string') return data ?? null;
  try {
    return data === '' ? null : JSON.parse(data);
  } catch {
    return data;
  }
}
