import { inject, Injectable } from '@angular/core';
import { jwtDecode } from 'jwt-decode';
import { catchError, defer, map, Observable, of, switchMap } from 'rxjs';
import { AppConfig } from '@/config/config';
import { SocialAuthData } from '@/modules/security/model/social-auth-data';
import { SessionService } from '@/modules/session/providers/session-service';
import { SocialAccount, SocialSignIn } from '@/platform/social-sign-in';

const NAMES = 'APPLE_LOGIN_INFO';
const { loginMethodAppleToken } = AppConfig.app;

@Injectable({ providedIn: 'root' })
export class SocialAppleService {
  private readonly networks = inject(SocialSignIn);
  private readonly session = inject(SessionService);

  login(): Observable<SocialAuthData> {
    return defer(() => this.networks.signIn('apple')).pipe(
      switchMap((account) => {
        const email = emailOf(account.idToken);
        return this.names(email, account.profile).pipe(
          map((names) => ({
            successful: true,
            accessToken: account.idToken,
            imageUrl: null,
            email,
            ...names,
          })),
        );
      }),
    );
  }

  /** Whether the token is that of the latest sign-in on this phone. */
  checkIfTokenIsValid(token?: string): Observable<SocialAuthData> {
    return this.session.getItem<string>(loginMethodAppleToken).pipe(
      map((stored) => ({ successful: !!stored && stored === token })),
      catchError(() => of({ successful: false })),
    );
  }

  /** Apple is not told; the phone forgets how it signed in. */
  logout(): Observable<true> {
    return defer(() => {
      for (const key of [AppConfig.rootParams.loginMethod, loginMethodAppleToken]) {
        this.session.storeItem(key, null).subscribe({ error: () => undefined });
      }
      return of(true as const);
    });
  }

  /** Apple tells an account's name at its first sign-in only, so the phone keeps it for the later ones. */
  private names(email: string, profile: SocialAccount['profile']) {
    const { givenName, familyName } = profile;
    if (givenName?.trim()) {
      return this.session
        .storeItem(NAMES, [email, givenName, familyName ?? ''].join('|'))
        .pipe(map(() => ({ name: givenName, lastName: familyName })));
    }
    return this.session.getItem<string>(NAMES).pipe(
      map((stored) => {
        const [owner, name, lastName] = stored?.split('|') ?? [];
        return owner === email ? { name, lastName } : { name: '', lastName: '' };
      }),
    );
  }
}

function emailOf(idToken: string | null): string {
  const { email } = jwtDecode<{ email?: string }>(idToken ?? '');
  if (!email) throw new Error('The Apple account has no e-mail address');
  return email.toLowerCase();
}
