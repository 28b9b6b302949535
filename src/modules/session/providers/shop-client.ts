import { inject, Injectable } from '@angular/core';
import { defer, firstValueFrom, map, Observable } from 'rxjs';
import { SessionModel } from '@/modules/session/model/session-model';
import { RESTClient } from '@/platform/http/rest-client';
import { ListMapper, optional, RecordMapper, required, withoutBlankEnd } from '@/util/wire';
import { SessionService } from './session-service';

/** What a caller says of a request. The credentials are added, unless it names others. */
export type Request<R> = Omit<R, keyof SessionModel> & Partial<SessionModel>;

/**
 * The shop's REST API as services use it. Each request carries the credentials that hold when it is sent,
 * as far as its mapper has names for them. What a response without a body means is the choice of the method:
 * no rows (`list`), no record (`find`), a failure (`record`, `write`, `writeRow`) or a success (`send`).
 */
@Injectable({ providedIn: 'root' })
export class ShopClient {
  private readonly rest = inject(RESTClient);
  private readonly session = inject(SessionService);

  /** One record per row. */
  list<R, T>(resource: string, mapper: ListMapper<R, T>, request?: Request<R>): Observable<T[]> {
    const read = (rows: unknown) => mapper.convertResponseListToModelList(withoutBlankEnd(rows));
    return this.everyRow(resource, { ...mapper, convertResponseListToModelList: read }, request);
  }

  /** One record per row, also for the blank one in which the list may end. */
  everyRow<R, T>(resource: string, mapper: ListMapper<R, T>, request?: Request<R>): Observable<T[]> {
    return defer(() => this.rest.get(resource, this.query(mapper, request))).pipe(
      map(mapper.convertResponseListToModelList),
    );
  }

  /** The first row. */
  record<R, T>(
    resource: string,
    mapper: RecordMapper<R, T>,
    request?: Request<R>,
    emptyMessage?: string,
  ): Observable<T> {
    const read = required(mapper.convertResponseToModel, emptyMessage);
    return this.first(resource, mapper, request).pipe(map(read));
  }

  /** The first row, or null. */
  find<R, T>(resource: string, mapper: RecordMapper<R, T>, request?: Request<R>): Observable<T | null> {
    return this.first(resource, mapper, request).pipe(map(optional(mapper.convertResponseToModel)));
  }

  /** Sends a change at once. Without a body nobody knows whether it was made. */
  write<R, T>(
    resource: string,
    mapper: RecordMapper<R, T>,
    request?: Request<R>,
    emptyMessage?: string,
  ): Promise<T> {
    return firstValueFrom(this.record(resource, mapper, request, emptyMessage));
  }

  /** Sends a change that only a row confirms: an empty list rejects. */
  async writeRow<R, T>(
    resource: string,
    mapper: ListMapper<R, T>,
    request?: Request<R>,
    emptyMessage?: string,
  ): Promise<T> {
    const rows = await firstValueFrom(this.list(resource, mapper, request));
    return required((row: T) => row, emptyMessage)(rows.at(0));
  }

  /** Sends a change that any response confirms. */
  async send<R, T>(resource: string, mapper: RecordMapper<R, T>, request?: Request<R>): Promise<void> {
    await firstValueFrom(this.first(resource, mapper, request));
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
