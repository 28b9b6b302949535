import { inject, Injectable, signal } from '@angular/core';
import { catchError, defer, from, map, Observable, of } from 'rxjs';
import { AppConfig } from '@/config/config';
import { User } from '@/modules/session/model/user';
import { SessionModel } from '@/modules/session/model/session-model';
import { Store } from '@/platform/store';
import { Events } from '@/util/events';
import { StringUtils } from '@/util/string-utils';

const { principal: PRINCIPAL } = AppConfig.rootParams;
const { defaultProfileImage, defaultProfileImageType, loginMethodAppleToken } = AppConfig.app;

const isSignedIn = (user: User | null): boolean => (user?.token ?? 0) > 0 && (user?.userId ?? 0) > 0;

/** The signed-in customer, and what the app keeps on the phone. */
@Injectable({ providedIn: 'root' })
export class SessionService {
  private readonly store = inject(Store);
  private readonly events = inject(Events);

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
    this.save().subscribe();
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

  /** Delivers whether the principal was stored. */
  save(): Observable<boolean> {
    return defer(() => this.storeItem(PRINCIPAL, this.user())).pipe(catchError(() => of(false)));
  }

  storeItem(key: string, value: unknown): Observable<true> {
    return defer(() => this.store.set(key, value)).pipe(map(() => true as const));
  }

  getItem<T>(key: string): Observable<T | null> {
    return defer(() => this.store.get(key)).pipe(map((value) => value as T | null));
  }

  removeItem(key: string): Observable<void> {
    return defer(() => this.store.remove(key));
  }

  /** Forgets the customer and what the phone keeps of the session; false when the phone cannot say what it keeps. */
  reset(): Observable<boolean> {
    return defer(() => {
      this.user.set(null);
      this.token = 0;
      this.events.publish(AppConfig.event.SESSSION_RESET, Date.now());
      return from(this.store.keys());
    }).pipe(
      map((keys) => {
        keys
          .filter((key) => key.includes('quobi') || key === loginMethodAppleToken)
          .forEach((key) => this.storeItem(key, null).subscribe({ error: () => undefined }));
        return true;
      }),
      catchError(() => of(false)),
    );
  }

  /** Delivers whether a customer was signed in when the app was last used; if so, they are again. */
  restore(): Observable<boolean> {
    return defer(() => {
      this.user.set(null);
      this.events.publish(AppConfig.event.SESSSION_RESTORE, Date.now());
      return this.getItem<User>(PRINCIPAL);
    }).pipe(
      map((user) => {
        if (isSignedIn(user)) this.setPrincipal(user);
        return this.isAuthenticated();
      }),
      catchError(() => of(false)),
    );
  }
}
