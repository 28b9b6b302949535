import { Observable } from 'rxjs';

/** A named list of the session: loaded once, then served from the phone until the session ends. */
export interface SessionDataSet<T = unknown> {
  getId(): string;
  /** Emits the list once; with `reload`, always from the shop. */
  getDataSet(reload: boolean): Observable<T[]>;
  clearDataSet(): void;
}
