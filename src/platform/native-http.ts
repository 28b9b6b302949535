import { inject, Injectable, InjectionToken } from '@angular/core';
import { Capacitor, CapacitorHttp, HttpOptions } from '@capacitor/core';
import { defer, firstValueFrom, Observable, timeout } from 'rxjs';
import { fromFetch } from 'rxjs/fetch';
import { errorText, RequestError } from '@/util/request-error';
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

interface Request {
  method: 'GET' | 'POST';
  url: string;
  data?: string;
  headers: Record<string, string>;
  timeoutMs: number;
}

type RawResponse = { status: number; data: unknown };

type Plugin = (options: HttpOptions) => Promise<RawResponse>;

/** Capacitor's HTTP client on a phone; null in a browser. */
export const HTTP_PLUGIN = new InjectionToken<Plugin | null>('HTTP_PLUGIN', {
  factory: () => (Capacitor.isNativePlatform() ? (options) => CapacitorHttp.request(options) : null),
});

export const JSON_HEADERS = { Accept: 'application/json', 'Content-Type': 'application/json' };

/** Requests outside the web view, free of cross-origin rules on a phone. They reject with a `RequestError`. */
@Injectable({ providedIn: 'root' })
export class NativeHttp {
  private readonly plugin = inject(HTTP_PLUGIN);

  get(url: string, options: NativeOptions = {}): Promise<NativeReply> {
    const { params, headers = {}, timeoutMs = timeLimits.read } = options;
    const query = params ? `?${StringUtils.objectToQueryString(params)}` : '';
    return this.request({ method: 'GET', url: url + query, headers, timeoutMs });
  }

  post(url: string, body: unknown, options: NativeOptions = {}): Promise<NativeReply> {
    const { headers, timeoutMs = timeLimits.upload } = options;
    // iOS serializes an object only for "application/json", and refuses it for "text/json".
    const data = JSON.stringify(body);
    return this.request({ method: 'POST', url, data, headers: { ...JSON_HEADERS, ...headers }, timeoutMs });
  }

  private async request(request: Request): Promise<NativeReply> {
    const response = this.plugin ? fromPhone(this.plugin, request) : fromBrowser(request);
    const { status, data } = await firstValueFrom(response.pipe(timeout(request.timeoutMs))).catch(
      (cause: unknown) => {
        throw new RequestError(0, errorText(cause));
      },
    );
    if (status < 200 || status > 299) throw new RequestError(status, errorText(data));
    return { status, body: parsed(data) };
  }
}

const fromPhone = (plugin: Plugin, { timeoutMs, headers, ...request }: Request): Observable<RawResponse> =>
  defer(() =>
    plugin({
      ...request,
      headers: { 'Cache-Control': 'no-cache', ...headers },
      connectTimeout: timeoutMs,
      readTimeout: timeoutMs,
    }),
  );

/** The plugin's web implementation fails on an empty response of type JSON, and has no time limit. */
const fromBrowser = ({ method, url, data, headers }: Request): Observable<RawResponse> =>
  fromFetch(url, {
    method,
    headers,
    body: data,
    cache: 'no-store',
    selector: async (response) => ({ status: response.status, data: await response.text() }),
  });

/** The plugin returns JSON parsed or as text, depending on the response's headers. */
function parsed(data: unknown): unknown {
  if (typeof data !== 'string') return data ?? null;
  try {
    return data === '' ? null : JSON.parse(data);
  } catch {
    return data;
  }
}
