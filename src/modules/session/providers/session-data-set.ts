import { inject, InjectionToken, Injector, ProviderToken } from '@angular/core';
import { defer, from, identity, map, Observable, of, switchMap, tap } from 'rxjs';
import { SessionDataSet } from '@/modules/session/model/session-data-set';
import { SessionLists } from '@/modules/session/model/session-keys';
import { confirmEmpty } from '@/util/confirm-empty';
import { SessionService } from './session-service';

/** One list of the session. It is kept in memory alone, since every start asks the shop for it anew. */
class LoadedDataSet<T> implements SessionDataSet<T> {
  private list?: T[];
  private reloads = 0;
  /** Reloads up to this number are no longer kept: a newer list has come, or they have been cleared. */
  private outdated = 0;

  constructor(
    private readonly id: string,
    private readonly load: () => Observable<T[]>,
  ) {}

  getId(): string {
    return this.id;
  }

  getDataSet(reload: boolean): Observable<T[]> {
    // Each caller gets records of its own, which it may change.
    return defer(() => (reload || !this.list?.length ? this.reload() : of(structuredClone(this.list))));
  }

  updateDataSet(change: (list: T[]) => T[]): void {
    const turn = ++this.reloads;
    if (this.list) this.keep(turn, change(this.list));
  }

  setDataSet(list: T[]): void {
    this.keep(++this.reloads, list);
  }

  clearDataSet(): void {
    this.outdated = this.reloads;
    this.list = undefined;
  }

  private reload(): Observable<T[]> {
    const turn = ++this.reloads;
    return this.load().pipe(tap((list) => this.keep(turn, structuredClone(list))));
  }

  private keep(turn: number, list: T[]): void {
    if (turn <= this.outdated) return;
    this.outdated = turn;
    this.list = list;
  }
}

interface Source<Service, T> {
  /** Imported with the first load, so that no start waits for the code of addresses and cards. */
  service: () => ProviderToken<Service> | Promise<ProviderToken<Service>>;
  load: (service: Service, session: SessionService) => Observable<T[]>;
  /** Whether a row holds anything: the shop may say "nothing" with a blank one. */
  isFilled: (row: T) => boolean;
  /**
   * Whether the home waits for this list. An empty first response then counts. All other lists are requested a second
   * time after an empty response.
   */
  isForHome?: boolean;
  /** Adds to a row what lists show of it, before it is kept. */
  decorate?: (row: T) => T;
}

/** Declares a list of the session. `Startup` registers it with the session manager. */
export function sessionDataSet<Id extends keyof SessionLists, Service>(
  id: Id,
  { service, load, isFilled, isForHome, decorate = (row) => row }: Source<Service, SessionLists[Id]>,
): InjectionToken<SessionDataSet<SessionLists[Id]>> {
  return new InjectionToken(id, {
    providedIn: 'root',
    factory: () => {
      const injector = inject(Injector);
      const session = inject(SessionService);
      return new LoadedDataSet(id, () =>
        from(Promise.resolve(service())).pipe(
          switchMap((type) => load(injector.get(type), session)),
          map((rows) => rows.filter(isFilled).map(decorate)),
          isForHome ? identity : confirmEmpty(),
        ),
      );
    },
  });
}
