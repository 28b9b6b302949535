import { inject, Injectable, InjectionToken } from '@angular/core';
import { Capacitor, CapacitorHttp, HttpOptions } from '@capacitor/core';
import { defer, firstValueFrom, map, Observable, timeout } from 'rxjs';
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
  method: string;
  url: string;
  data?: string;
  headers: Record<string, string>;
  timeoutMs: number;
}

type RawResponse = { status: number; text: string };

type PluginResponse = { status: number; data: unknown; headers?: Record<string, string> };

type Plugin = (options: HttpOptions) => Promise<PluginResponse>;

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
    const { status, text } = await firstValueFrom(response.pipe(timeout(request.timeoutMs))).catch(
      (cause: unknown) => {
        throw new RequestError(0, errorText(cause));
      },
    );
    if (status < 200 || status > 299) throw new RequestError(status, text);
    return { status, body: parsed(text) };
  }
}

export const fromPhone = (
  plugin: Plugin,
  { timeoutMs, headers, ...request }: Request,
): Observable<RawResponse> =>
  defer(() =>
    plugin({
      ...request,
      headers: { 'Cache-Control': 'no-cache', ...headers },
      connectTimeout: timeoutMs,
      readTimeout: timeoutMs,
    }),
  ).pipe(map((response) => ({ status: response.status, text: bodyText(response) })));

/** The body as it was sent: the plugin parses whatever calls itself JSON, each system in its own way. */
function bodyText({ data = '', headers = {} }: PluginResponse): string {
  if (typeof data !== 'string') return JSON.stringify(data);
  const header = (name: string) => Object.entries(headers).find(([key]) => key.toLowerCase() === name)?.[1];
  if (!data || !header('content-type')?.includes('application/json')) return data;
  const length = Number(header('content-length'));
  // Android takes the quotes off a JSON text, and leaves a broken body as it is.
  if (Capacitor.getPlatform() === 'android') {
    const isBroken = length
      ? length === new Blob([data]).size
      : /^\s*[<[{]/.test(data) && !data.includes('\\"');
    return isBroken ? data : `"${data}"`;
  }
  // For an empty or broken body, iOS returns its parser's complaint, in English or in the app's language.
  if (!/^(The data|No se|Los datos) .*\bformato?\b/.test(data)) return JSON.stringify(data);
  return length > 0 ? data : '';
}

/** The plugin's web implementation fails on an empty response of type JSON, and has no time limit. */
const fromBrowser = ({ method, url, data, headers }: Request): Observable<RawResponse> =>
  fromFetch(url, {
    method,
    headers,
    body: data,
    cache: 'no-store',
    selector: async (response) => ({ status: response.status, text: await response.text() }),
  });

/** A value when the text is JSON, else the text; null when it is empty. */
export function parsed(text: string): unknown {
  try {
    return text === '' ? null : JSON.parse(text);
  } catch {
    return text;
  }
}
