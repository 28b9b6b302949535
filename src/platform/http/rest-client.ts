import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { AsyncSubject, catchError, defer, map, Observable } from 'rxjs';
import { AppConfig } from '@/config/config';
import { RESTConfig } from '@/config/rest-config';
import { ErrorService } from '@/platform/errors/error-service';
import { asError } from '@/util/request-error';

export const withQuery = (url: string, query?: string): string => (query ? `${url}?${query}` : url);

/** The first row of a list; any other reply, an empty list too, as it came. */
export const firstRow = (reply: unknown): unknown =>
  Array.isArray(reply) && reply.length > 0 ? reply[0] : reply;

/**
 * Which client to take:
 *
 * - `ShopClient` for the shop's resources. It adds the credentials and maps the rows.
 * - `RESTClient` for the few that take no credentials, and for the shop's second API ("Velmora").
 * - `NativeRESTClient` for what the shop takes as a POST (pictures, log lines, the changed profile).
 * - `NativeHttp` for other hosts, with headers and a time limit of the request's own. The search, the distributor's
 *   orders and SINPE Móvil use `HttpClient` itself or `RESTClient`.
 * - `GatewayClient` for the card gateway.
 *
 * Whatever moves money is sent by a `PaymentMethod` alone.
 */

/**
 * Requests through Angular's `HttpClient`. Each is sent on subscription and emits the response's body once, null for an
 * empty one. It fails with a `RequestError`, or with RxJS's `TimeoutError`.
 */
@Injectable({ providedIn: 'root' })
export class RESTClient {
  private readonly http = inject(HttpClient);
  private readonly errors = inject(ErrorService);

  get(resource: string, query?: string): Observable<unknown> {
    return this.getWeb(`${RESTConfig.ENDPOINT}/${resource}`, query);
  }

  getFirst(resource: string, query?: string): Observable<unknown> {
    return this.get(resource, query).pipe(map(firstRow));
  }

  getVelmora(resource: string, query?: string): Observable<unknown> {
    return this.getWeb(`${RESTConfig.VELMORA_ENDPOINT}/${resource}`, query);
  }

  getWeb(address: string, query?: string): Observable<unknown> {
    const url = withQuery(address, query);
    // Most writes of the shop are GETs: an answer out of a cache would be a write that never happened.
    return this.send(this.http.get<unknown>(url, { cache: 'no-store' }), url);
  }

  post(resource: string, body: object): Observable<unknown> {
    return this.postExternal(`${RESTConfig.ENDPOINT}/${resource}`, body);
  }

  postExternal(url: string, body: object, headers?: Record<string, string>): Observable<unknown> {
    return this.send(this.http.post<unknown>(url, body, { headers }), url);
  }

  /** The request runs to its end, and a failure is logged, even when the caller has stopped listening. */
  private send(request: Observable<unknown>, loggedUrl: string): Observable<unknown> {
    return defer(() => {
      const reply = new AsyncSubject<unknown>();
      request
        .pipe(
          catchError((failure: unknown) => {
            throw asError(this.errors.handleWS('RESTClient', AppConfig.err.HTTP_ERROR, failure, loggedUrl));
          }),
        )
        .subscribe(reply);
      return reply;
    });
  }
}
