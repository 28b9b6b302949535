import { inject, Injectable, signal } from '@angular/core';
import { firstValueFrom, merge, Observable, of } from 'rxjs';
import { AppConfig } from '@/config/config';
import { SessionDataSet } from '@/modules/session/model/session-data-set';
import { SessionAttributes, SessionLists } from '@/modules/session/model/session-keys';
import { User } from '@/modules/session/model/user';
import { backAfterLong } from '@/platform/outdated';
import { Events } from '@/util/events';
import { SessionService } from './session-service';

const { app, event, session } = AppConfig;

/** What the customer may have changed on the web site. The shop's own lists are read again with each new home. */
const CUSTOMER_LISTS = [session.DELIVERY_ADDRESS, session.PAYMENT_OPTION, session.WISH_LIST];

const currencySymbols = new Map<string, string>([
  [app.currencyUSD, app.currencyUSDSymbol],
  [app.currencyEUR, app.currencyEURSymbol],
]);

/** Everything that belongs to the session: the customer, its lists, and what screens hand to one another. */
@Injectable({ providedIn: 'root' })
export class SessionManagerService {
  private readonly session = inject(SessionService);
  private readonly attributes = signal<Partial<SessionAttributes>>({});
  private readonly dataSets = new Map<string, SessionDataSet>();
  private readonly checkoutProcessStarted = signal(false);
  private redirectCallback: (() => void) | null = null;
  private pushNotificationDeviceId: string | null = null;
  private pushNotificationDeviceErr: string | null = null;

  constructor() {
    const events = inject(Events);
    merge(
      events.on(event.SESSSION_RESET),
      events.on(event.SESSSION_RESTORE),
      events.on(event.AUTH_SESSSION_FINISHED),
    ).subscribe(() => this.resetAll());
    backAfterLong().subscribe(() => CUSTOMER_LISTS.forEach((id) => this.dataSets.get(id)?.clearDataSet()));
  }

  getSession(): SessionService {
    return this.session;
  }

  getPrincipal(): User | null {
    return this.session.getPrincipal();
  }

  isAuthenticated(): boolean {
    return this.session.isAuthenticated();
  }

  getToken(): number | null {
    return this.session.getToken();
  }

  set<K extends keyof SessionAttributes>(key: K, value: SessionAttributes[K]): void {
    this.attributes.update((attributes) => ({ ...attributes, [key]: value }));
  }

  /** Templates and computed signals that call this follow the value. */
  get<K extends keyof SessionAttributes>(key: K): SessionAttributes[K] | null {
    return this.attributes()[key] ?? null;
  }

  clear(key: keyof SessionAttributes): void {
    this.attributes.update((attributes) => ({ ...attributes, [key]: undefined }));
  }

  /** Returns the value and removes it. */
  pull<K extends keyof SessionAttributes>(key: K): SessionAttributes[K] | null {
    const value = this.get(key);
    this.clear(key);
    return value;
  }

  registerDataSet(dataSet: SessionDataSet): void {
    this.dataSets.set(dataSet.getId(), dataSet);
  }

  getDataSet<Id extends keyof SessionLists>(id: Id, reload = false): Observable<SessionLists[Id][]> {
    return this.dataSet(id)?.getDataSet(reload) ?? of([]);
  }

  refreshDataSet<Id extends keyof SessionLists>(id: Id): Observable<SessionLists[Id][]> {
    return this.getDataSet(id, true);
  }

  setDataSet<Id extends keyof SessionLists>(id: Id, list: SessionLists[Id][]): void {
    this.dataSet(id)?.setDataSet(list);
  }

  /**
   * Reads a list again after a change at the shop. When that fails it resolves to null, and `mend` makes the change in
   * the list that is in memory.
   */
  async reloadDataSet<Id extends keyof SessionLists>(
    id: Id,
    mend?: (list: SessionLists[Id][]) => SessionLists[Id][],
  ): Promise<SessionLists[Id][] | null> {
    try {
      return await firstValueFrom(this.refreshDataSet(id));
    } catch {
      if (mend) this.dataSet(id)?.updateDataSet(mend);
      return null;
    }
  }

  getCurrencySymbol(): string {
    return currencySymbols.get(this.getPrincipal()?.currency ?? '') ?? app.currencyCRCSymbol;
  }

  /** Whether the shop has ended the customer's session. */
  isSessionHalted(): boolean {
    return this.getPrincipal()?.forceLogout === app.defaultYES;
  }

  isCheckoutProcessStarted(): boolean {
    return this.checkoutProcessStarted();
  }

  setCheckoutProcessStarted(started: boolean): void {
    this.checkoutProcessStarted.set(started);
  }

  /** What to run once a sign-in inside the app has succeeded. */
  setRedirectCallback(callback: (() => void) | null): void {
    this.redirectCallback = callback;
  }

  getRedirectCallback(): (() => void) | null {
    return this.redirectCallback;
  }

  setPushNotificationDeviceId(id: string | null): void {
    this.pushNotificationDeviceId = id;
  }

  getPushNotificationDeviceId(): string | null {
    return this.pushNotificationDeviceId;
  }

  setPushNotificationDeviceIdError(error: string): void {
    this.pushNotificationDeviceErr = error;
  }

  getPushNotificationDeviceErr(): string | null {
    return this.pushNotificationDeviceErr;
  }

  private dataSet<Id extends keyof SessionLists>(id: Id) {
    return this.dataSets.get(id) as SessionDataSet<SessionLists[Id]> | undefined;
  }

  private resetAll(): void {
    this.attributes.set({});
    this.dataSets.forEach((dataSet) => dataSet.clearDataSet());
  }
}
