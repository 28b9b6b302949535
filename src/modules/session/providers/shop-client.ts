import { inject, Injectable } from '@angular/core';
import { defer, firstValueFrom, map, Observable } from 'rxjs';
import { SessionModel } from '@/modules/session/model/session-model';
import { RESTClient } from '@/platform/rest-client';
import { ListMapper, optional, RecordMapper, required, withoutBlankEnd } from '@/util/wire';
import { SessionService } from './session-service';

/** What a caller says of a request. The credentials are added, unless it names others. */
export type Request<R> = Omit<R, keyof SessionModel> & Partial<SessionModel>;

/**
 * The shop's REST API as services use it. Each request carries the credentials that hold when it is sent,
 * as far as its mapper has names for them.
 */
@Injectable({ providedIn: 'root' })
export class ShopClient {
  private readonly rest = inject(RESTClient);
  private readonly session = inject(SessionService);

  /** One record per row; a response without a body is an empty list. */
  list<R, T>(resource: string, mapper: ListMapper<R, T>, request?: Request<R>): Observable<T[]> {
    const read = (rows: unknown) => mapper.convertResponseListToModelList(withoutBlankEnd(rows));
    return this.everyRow(resource, { ...mapper, convertResponseListToModelList: read }, request);
  }

  /** The same for the lists that show the blank row in which they may end. */
  everyRow<R, T>(resource: string, mapper: ListMapper<R, T>, request?: Request<R>): Observable<T[]> {
    return defer(() => this.rest.get(resource, this.query(mapper, request))).pipe(
      map(mapper.convertResponseListToModelList),
    );
  }

  /** The first row; a response without a body fails. */
  record<R, T>(resource: string, mapper: RecordMapper<R, T>, request?: Request<R>): Observable<T> {
    return this.first(resource, mapper, request).pipe(map(required(mapper.convertResponseToModel)));
  }

  /** The first row, for the few resources that say "none" with no body. */
  find<R, T>(resource: string, mapper: RecordMapper<R, T>, request?: Request<R>): Observable<T | null> {
    return this.first(resource, mapper, request).pipe(map(optional(mapper.convertResponseToModel)));
  }

  /** Sends a change at once. A response without a body rejects: nobody knows whether it was made. */
  write<R, T>(resource: string, mapper: RecordMapper<R, T>, request?: Request<R>): Promise<T> {
    return firstValueFrom(this.record(resource, mapper, request));
  }

  /** Sends a change that the shop need not answer: without a body it was made, too. */
  async send<R, T>(resource: string, mapper: RecordMapper<R, T>, request?: Request<R>): Promise<void> {
    await firstValueFrom(this.find(resource, mapper, request));
  }

  private first<R, T>(
    resource: string,
    mapper: RecordMapper<R, T>,
    request?: Request<R>,
  ): Observable<unknown> {
    return defer(() => this.rest.getFirst(resource, this.query(mapper, request)));
  }

  private query<R>(mapper: { convertModelToRequest: (request: R) => string }, request?: Request<R>): string {
    return mapper.convertModelToRequest({ ...this.session.toModel(), ...request } as R);
  }
}
