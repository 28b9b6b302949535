import { inject, Injectable } from '@angular/core';
import { jwtDecode } from 'jwt-decode';
import { catchError, firstValueFrom, map, Observable, of } from 'rxjs';
import { AppConfig } from '@/config/config';
import { SocialAuthData } from '@/modules/security/model/social-auth-data';
import { SessionService } from '@/modules/session/providers/session-service';
import { SocialAccount } from '@/platform/social/social-account';
import { SocialSignIn } from '@/platform/social/social-sign-in';

const NAMES = 'APPLE_LOGIN_INFO';
const { loginMethodAppleToken } = AppConfig.app;

declare module '@/modules/session/model/session-keys' {
  interface StoredLastingValues {
    /** E-mail, given name and family name, joined by "|". */
    [NAMES]: string;
  }
}

@Injectable({ providedIn: 'root' })
export class SocialAppleService {
  private readonly networks = inject(SocialSignIn);
  private readonly session = inject(SessionService);

  async login(): Promise<SocialAuthData> {
    const { idToken, profile } = await this.networks.signIn('apple');
    const email = emailOf(idToken);
    return {
      successful: true,
      accessToken: idToken,
      imageUrl: null,
      email,
      ...(await this.names(email, profile)),
    };
  }

  /** Whether the token is that of the latest sign-in on this phone. */
  checkIfTokenIsValid(token?: string): Observable<SocialAuthData> {
    return this.session.getItem(loginMethodAppleToken).pipe(
      map((stored) => ({ successful: !!stored && stored === token })),
      catchError(() => of({ successful: false })),
    );
  }

  /** Apple is not contacted; the phone forgets how it signed in. */
  logout(): Promise<boolean> {
    void this.session.storeItem(AppConfig.rootParams.loginMethod, null);
    void this.session.storeItem(loginMethodAppleToken, null);
    return Promise.resolve(true);
  }

  /** Apple sends an account's name at its first sign-in only, so the phone keeps it for the later ones. */
  private async names(email: string, { givenName, familyName }: SocialAccount['profile']) {
    if (givenName?.trim()) {
      void this.session.storeItem(NAMES, [email, givenName, familyName ?? ''].join('|'));
      return { name: givenName, lastName: familyName };
    }
    const stored = await firstValueFrom(this.session.getItem(NAMES)).catch(() => null);
    const [owner, name, lastName] = stored?.split('|') ?? [];
    return owner === email ? { name, lastName } : { name: '', lastName: '' };
  }
}

function emailOf(idToken: string | null): string {
  const { email } = jwtDecode<{ email?: string }>(idToken ?? '');
  if (!email) throw new Error('The Apple account has no e-mail address');
  return email.toLowerCase();
}
