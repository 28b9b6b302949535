import { inject, Injectable } from '@angular/core';
import { defer, map, Observable } from 'rxjs';
import { RESTConfig } from '@/config/rest-config';
import { ErrorService } from '@/platform/errors/error-service';
import { JSON_HEADERS, NativeHttp, NativeReply } from '@/platform/http/native-http';
import { clean } from '@/util/clean';
import { RequestError } from '@/util/request-error';
import { firstRow, withQuery } from './rest-client';

/** Requests through the phone's own HTTP client. They fail with a `RequestError`, which logs as its text alone. */
@Injectable({ providedIn: 'root' })
export class NativeRESTClient {
  private readonly nativeHttp = inject(NativeHttp);
  private readonly errors = inject(ErrorService);

  get(resource: string, query?: string): Observable<unknown> {
    const url = withQuery(`${RESTConfig.ENDPOINT}/${resource}`, query);
    return this.send(url, async () => {
      const reply = await this.nativeHttp.get(url, { headers: JSON_HEADERS });
      this.log(url, 'OK', reply.status, 'BODY', reply.body);
      return reply;
    });
  }

  getFirst(resource: string, query?: string): Observable<unknown> {
    return this.get(resource, query).pipe(map(firstRow));
  }

  post(resource: string, body: object): Observable<unknown> {
    return this.postResource(`${RESTConfig.ENDPOINT}/${resource}`, body);
  }

  postResource(url: string, body: object): Observable<unknown> {
    return this.send(url, () => this.nativeHttp.post(url, body));
  }

  private send(url: string, request: () => Promise<NativeReply>): Observable<unknown> {
    return defer(async () => {
      try {
        return (await request()).body;
      } catch (failure) {
        if (!(failure instanceof RequestError)) throw failure;
        const { status, error } = failure;
        this.log(url, 'ERROR', status, 'ERROR', error);
        throw new RequestError(status, error, error);
      }
    });
  }

  private log(url: string, result: string, status: number, label: string, content: unknown): void {
    const cleaned = clean(content ?? '');
    const text = JSON.stringify(typeof cleaned === 'string' ? cleaned : JSON.stringify(cleaned));
    this.errors.log(
      `LLAMANDO WEBSERVICE: ${url.split('?')[0]}   [   Resultado ${result}   ] ` +
        `[   STATUS: ${status}   ]  [   ${label}: ${text}   ]`,
    );
  }
}
