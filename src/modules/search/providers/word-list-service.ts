import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { catchError, concatMap, forkJoin, map, Observable, of } from 'rxjs';
import { RESTConfig } from '@/config/rest-config';
import { WordList } from '@/modules/search/model/word-list';
import { SessionService } from '@/modules/session/providers/session-service';

declare module '@/modules/session/model/session-keys' {
  interface StoredLastingValues {
    /** When the word list was last downloaded, as an ISO date. */
    UltimaSincronizacion: string;
    Dicccionario: string;
    Aff: string;
  }
}

const AFFIXES = 'assets/dic/es_CR.aff';

const dayOf = (date: Date): number => Date.UTC(date.getFullYear(), date.getMonth(), date.getDate());

/** The shop's word list, downloaded once a calendar day and kept on the phone in between. */
@Injectable({ providedIn: 'root' })
export class WordListService {
  private readonly http = inject(HttpClient);
  private readonly session = inject(SessionService);

  /** Emits undefined when there is none to be had: searching works without it. */
  load(): Observable<WordList | undefined> {
    return this.storedToday().pipe(
      concatMap((text) => (text === null ? this.download() : of(text))),
      concatMap((text) => WordList.prepare(text)),
      catchError(() => of(undefined)),
    );
  }

  private storedToday(): Observable<string | null> {
    return forkJoin([
      this.session.getItem('UltimaSincronizacion'),
      this.session.getItem('Dicccionario'),
    ]).pipe(
      map(([date, text]) => (dayOf(new Date(date ?? 0)) >= dayOf(new Date()) ? text : null)),
      catchError(() => of(null)),
    );
  }

  private download(): Observable<string> {
    return this.read(RESTConfig.WS_SEARCH_WORDS).pipe(
      concatMap((words) =>
        this.read(AFFIXES).pipe(
          map((affixes) => {
            void this.session.storeItem('UltimaSincronizacion', new Date().toISOString());
            void this.session.storeItem('Dicccionario', words);
            void this.session.storeItem('Aff', affixes);
            return words;
          }),
        ),
      ),
    );
  }

  private read(address: string): Observable<string> {
    return this.http.get(address, { responseType: 'text', cache: 'no-store' });
  }
}
