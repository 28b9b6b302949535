import { Observable } from 'rxjs';

/** A named list of the session: loaded once, then served from memory until it is cleared. */
export interface SessionDataSet<T = unknown> {
  getId(): string;
  /** Emits the list once; with `reload`, always from the shop. */
  getDataSet(reload: boolean): Observable<T[]>;
  /** Changes the list on the phone without asking the shop. An empty one is loaded again when it is next needed. */
  updateDataSet(change: (list: T[]) => T[]): void;
  /** Keeps a list that the caller has just read from the shop. */
  setDataSet(list: T[]): void;
  clearDataSet(): void;
}
