import { inject, Injectable, signal } from '@angular/core';
import { defer, firstValueFrom, Observable } from 'rxjs';
import { AppConfig } from '@/config/config';
import { SESSION_PREFIX, StoredValues } from '@/modules/session/model/session-keys';
import { SessionModel } from '@/modules/session/model/session-model';
import { isSignedIn, User } from '@/modules/session/model/user';
import { ErrorLog } from '@/platform/errors/error-log';
import { Keychain } from '@/platform/storage/keychain';
import { Store } from '@/platform/storage/store';
import { Events } from '@/util/events';
import { StringUtils } from '@/util/string-utils';
import { succeeds } from '@/util/succeeds';

const { principal: PRINCIPAL, localSearchTermsLog: RECENT_SEARCHES } = AppConfig.rootParams;
const { defaultProfileImage, defaultProfileImageType, loginMethodAppleToken } = AppConfig.app;

/** Lets a caller leave a write unawaited without causing an unhandled rejection. */
function handled(write: Promise<void>): Promise<void> {
  write.catch(() => undefined);
  return write;
}

/** The signed-in customer, and what the app keeps on the phone. */
@Injectable({ providedIn: 'root' })
export class SessionService {
  private readonly store = inject(Store);
  private readonly keychain = inject(Keychain);
  private readonly events = inject(Events);
  private readonly errorLog = inject(ErrorLog);

  /** Views follow it, also when the customer's record was changed in place. */
  private readonly user = signal<User | null>(null, { equal: () => false });
  private token: number | null = null;

  /** In memory only; `save` stores it. */
  setPrincipal(user: User | null): void {
    if (user) {
      this.token = user.token ?? null;
      if (StringUtils.isEmpty(user.pictureType)) user.pictureType = defaultProfileImageType;
      if (StringUtils.isEmpty(user.picture)) user.picture = defaultProfileImage;
    }
    this.user.set(user);
  }

  updatePrincipal(user: User): void {
    this.setPrincipal(user);
    void this.save();
  }

  getPrincipal(): User | null {
    return this.user();
  }

  isAuthenticated(): boolean {
    return isSignedIn(this.user());
  }

  getToken(): number | null {
    return this.token;
  }

  toModel(): SessionModel {
    const user = this.user();
    return user ? { userId: user.userId ?? null, token: this.token } : { userId: null, token: null };
  }

  /** Returns a test of whether the present session still runs, for what must not outlive it. */
  watch(): () => boolean {
    const { userId, token } = this.toModel();
    return () => {
      const now = this.toModel();
      return now.userId === userId && now.token === token;
    };
  }

  /** Resolves to whether the principal was stored. */
  save(): Promise<boolean> {
    const user = this.user();
    const mark = this.keychain.isAvailable && this.storeItem(PRINCIPAL, { userId: user?.userId });
    return succeeds(Promise.all([mark, this.write(user)]));
  }

  /** Rejects when the value will not survive a restart. `void storeItem(…)` ignores that. */
  storeItem<K extends keyof StoredValues>(key: K, value: StoredValues[K] | null): Promise<void> {
    return handled(this.store.set(key, value));
  }

  getItem<K extends keyof StoredValues>(key: K): Observable<StoredValues[K] | null> {
    return defer(() => this.store.get(key) as Promise<StoredValues[K] | null>);
  }

  removeItem(key: keyof StoredValues): Promise<void> {
    return handled(this.store.remove(key));
  }

  /**
   * Forgets the customer and the session's stored values. What is stored after the call stays, so that a start
   * need not wait. Resolves to false when the store cannot be read.
   */
  async reset(user = this.user()): Promise<boolean> {
    // `reset` also runs when the app starts with nobody signed in. Then a guest keeps their recent searches, and a
    // customer whose record the phone could not read may be signed in again at the next start.
    if (user) {
      // On a phone, this entry only says whose record the keychain holds. Without the entry, that record signs nobody
      // in, even if the keychain cannot be changed.
      void this.removeItem(PRINCIPAL);
      if (this.keychain.isAvailable) void succeeds(this.keychain.remove(PRINCIPAL));
      // Each of these tokens opens a session by itself.
      void succeeds(this.write({ ...user, token: null, socialNetworkUserId: null, appleToken: null }));
      void this.removeItem(loginMethodAppleToken);
      void this.removeItem(RECENT_SEARCHES);
      this.errorLog.hideAll();
      this.events.publish(AppConfig.event.CUSTOMER_LEFT);
    }
    this.user.set(null);
    this.token = 0;
    this.events.publish(AppConfig.event.SESSSION_RESET, Date.now());
    return succeeds(this.store.removeAll(SESSION_PREFIX));
  }

  /** Ends the session of any other customer than this one, also when the phone could not restore it. */
  async endOther({ userId }: User): Promise<void> {
    const last = this.user() ?? (await firstValueFrom(this.getItem(PRINCIPAL)).catch(() => null));
    // The record of a customer who has signed out stays, with the token null.
    if (last && last.token !== null && last.userId !== userId) await this.reset(last);
  }

  /** Resolves to whether a customer was signed in when the app was last used; if so, they are again. */
  async restore(): Promise<boolean> {
    const present = this.user();
    this.user.set(null);
    this.events.publish(AppConfig.event.SESSSION_RESTORE, Date.now());

    // `restore` also runs when the connection returns. If the store cannot be read then, the customer stays signed in.
    const user = await this.storedPrincipal().catch(() => present);
    if (isSignedIn(user)) this.setPrincipal(user);
    return this.isAuthenticated();
  }

  /** On a phone the store only marks whose record there is: iOS keeps its keychain when the app is removed. */
  private async storedPrincipal(): Promise<User | null> {
    const stored = await firstValueFrom(this.getItem(PRINCIPAL));
    if (!stored || !this.keychain.isAvailable) return stored;
    const user = (await this.keychain.get(PRINCIPAL)) as User | null;
    // iOS gives null when the keychain cannot be read. A keychain that fails to write may still hold the record of an
    // earlier customer.
    if (!user || (stored.userId && stored.userId !== user.userId))
      throw new Error('The keychain does not have the customer');
    return user;
  }

  private write(record: User | null): Promise<void> {
    return this.keychain.isAvailable
      ? this.keychain.set(PRINCIPAL, record)
      : this.storeItem(PRINCIPAL, record);
  }
}
