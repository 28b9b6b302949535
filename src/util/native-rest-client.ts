import { inject, Injectable } from '@angular/core';
import { defer, map, Observable } from 'rxjs';
import { RESTConfig } from '@/config/rest-config';
import { NativeFailure, NativeHttp, NativeReply } from '@/platform/native-http';
import { clean } from './clean';
import { ErrorService } from './error-service';
import { firstRow, withQuery } from './rest-client';

/** Requests through the phone's own HTTP client. A failure is the text that it reports. */
@Injectable({ providedIn: 'root' })
export class NativeRESTClient {
  private readonly nativeHttp = inject(NativeHttp);
  private readonly errors = inject(ErrorService);

  get(resource: string, query?: string): Observable<unknown> {
    const url = withQuery(`${RESTConfig.ENDPOINT}/${resource}`, query);
    return this.send(url, async () => {
      const reply = await this.nativeHttp.get(url);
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
        const { status, error } = failure as NativeFailure;
        this.log(url, 'ERROR', status, 'ERROR', error);
        throw error;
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
