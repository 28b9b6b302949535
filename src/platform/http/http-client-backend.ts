import {
  FetchBackend,
  HttpBackend,
  HttpErrorResponse,
  HttpEvent,
  HttpRequest,
  HttpResponse,
} from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { catchError, defer, map, Observable, throwError } from 'rxjs';
import { AppConfig } from '@/config/config';
import { takeEarlyResponse } from './early-requests';
import { fromPhone, parsed, RawResponse } from './http-plugin';
import { HTTP_PLUGIN } from './native-http';

/**
 * On a phone, `HttpClient` reaches other origins through the native client. Capacitor's replacement of `fetch`
 * would too, but it passes on no time limit and turns an empty response into a text. What the start has asked
 * for already is not requested again.
 */
@Injectable()
export class HttpClientBackend implements HttpBackend {
  private readonly webView = inject(FetchBackend);
  private readonly plugin = inject(HTTP_PLUGIN);

  handle(request: HttpRequest<unknown>): Observable<HttpEvent<unknown>> {
    const { plugin } = this;
    const { method, urlWithParams: url, body } = request;
    const early = method === 'GET' ? takeEarlyResponse(url) : undefined;
    if (early) return read(request, () => early);
    if (!plugin || !/^https?:/.test(url)) return this.webView.handle(request);

    const headers: Record<string, string> = { Accept: 'application/json, text/plain, */*' };
    if (body) headers['Content-Type'] = 'application/json';
    request.headers.keys().forEach((name) => (headers[name] = request.headers.get(name) ?? ''));
    const data = body ? JSON.stringify(body) : undefined;
    const timeoutMs = Number(headers['timeout']) || AppConfig.app.timeout;
    return read(request, () => fromPhone(plugin, { method, url, data, headers, timeoutMs }));
  }
}

/** The events that `HttpClient` expects for a response. */
function read(
  { urlWithParams: url, responseType }: HttpRequest<unknown>,
  response: () => Promise<RawResponse>,
): Observable<HttpEvent<unknown>> {
  return defer(response).pipe(
    catchError((error: unknown) => throwError(() => new HttpErrorResponse({ url, status: 0, error }))),
    map(({ status, text }) => {
      const value = responseType === 'json' ? parsed(text) : text;
      const isUnreadable = responseType === 'json' && value === text;
      if (status >= 200 && status < 300 && !isUnreadable)
        return new HttpResponse({ url, status, body: value });
      // eslint-disable-next-line @typescript-eslint/only-throw-error -- `HttpClient` fails with nothing else
      throw new HttpErrorResponse({ url, status, error: value });
    }),
  );
}
