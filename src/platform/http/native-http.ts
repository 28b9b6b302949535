import { inject, Injectable, InjectionToken } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { defer, firstValueFrom, Observable } from 'rxjs';
import { fromFetch } from 'rxjs/fetch';
import { errorText, RequestError } from '@/util/request-error';
import { StringUtils } from '@/util/string-utils';
import { readNumber, rowOf } from '@/util/wire';
import { timeLimit } from '@/util/within';
import { fromPhone, parsed, phonePlugin, Plugin, RawResponse, Request } from './http-plugin';

/** How long a native request may take, in milliseconds. */
export const timeLimits = { read: 10_000, upload: 60_000, payment: 90_000 } as const;

export interface NativeOptions {
  params?: object;
  headers?: Record<string, string>;
  timeoutMs?: number;
  /** The host is neither the shop's nor a partner's: its cookies must not reach them. */
  isForeign?: boolean;
}

/** The body is a value when it is JSON, else its text; null when it is empty. */
export interface NativeReply {
  status: number;
  body: unknown;
}

/** Null in a browser. */
export const HTTP_PLUGIN = new InjectionToken<Plugin | null>('HTTP_PLUGIN', { factory: phonePlugin });

export const JSON_HEADERS = { Accept: 'application/json', 'Content-Type': 'application/json' };

/** Requests outside the web view, free of cross-origin rules on a phone. They reject with a `RequestError`. */
@Injectable({ providedIn: 'root' })
export class NativeHttp {
  private readonly plugin = inject(HTTP_PLUGIN);

  get(url: string, options: NativeOptions = {}): Promise<NativeReply> {
    const { params, headers = {}, timeoutMs = timeLimits.read, isForeign } = options;
    const query = params ? `?${StringUtils.objectToQueryString(params)}` : '';
    // On an iPhone, requests to foreign hosts use `fetch`, since Capacitor's replacement of it stores cookies for their
    // own host only. The plugin would let foreign hosts set cookies for the shop, and the shop refuses every request
    // that brings too many.
    const plugin = isForeign && Capacitor.getPlatform() === 'ios' ? null : this.plugin;
    return this.request({ method: 'GET', url: url + query, headers, timeoutMs }, plugin);
  }

  post(url: string, body: unknown, options: NativeOptions = {}): Promise<NativeReply> {
    const { headers, timeoutMs = timeLimits.upload } = options;
    // iOS serializes an object only for "application/json", and refuses it for "text/json".
    const data = JSON.stringify(body);
    return this.request({ method: 'POST', url, data, headers: { ...JSON_HEADERS, ...headers }, timeoutMs });
  }

  private async request(request: Request, plugin = this.plugin): Promise<NativeReply> {
    const response = plugin ? defer(() => fromPhone(plugin, request)) : fromBrowser(request);
    const { status, text } = await firstValueFrom(response.pipe(timeLimit(request.timeoutMs))).catch(
      (cause: unknown) => {
        throw new RequestError(0, errorText(cause));
      },
    );
    if (status < 200 || status > 299) throw new RequestError(status, text);
    const body = parsed(text);
    // A proxy may respond with status 200 although the service has failed, and name the service's status in the body.
    const { status: inner, statusCode } = rowOf(body);
    const passedOn = [inner, statusCode].map((code) => readNumber(code) ?? 0).find((code) => code >= 500);
    if (passedOn) throw new RequestError(passedOn, text);
    return { status, body };
  }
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
