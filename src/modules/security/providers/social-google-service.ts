import { inject, Injectable } from '@angular/core';
import { defer, map, Observable } from 'rxjs';
import { SocialAuthData } from '@/modules/security/model/social-auth-data';
import { SocialSignIn } from '@/platform/social/social-sign-in';

@Injectable({ providedIn: 'root' })
export class SocialGoogleService {
  private readonly networks = inject(SocialSignIn);

  /** Not successful without Google's token, which an Android phone may lack: the shop lets nobody in without it. */
  async login(): Promise<SocialAuthData> {
    const { accessToken, profile } = await this.networks.signIn('google');
    if (!accessToken?.token) return { successful: false };
    if (!profile.email) throw new Error('The Google account has no e-mail address');
    const imageUrl = profile.imageUrl?.trim();
    return {
      successful: true,
      accessToken: accessToken.token,
      imageUrl: imageUrl ? `${imageUrl}?sz=512` : null,
      name: profile.givenName,
      lastName: profile.familyName,
      email: profile.email.toLowerCase(),
    };
  }

  checkIfTokenIsValid(): Observable<SocialAuthData> {
    return defer(() => this.networks.isSignedIn('google')).pipe(map((successful) => ({ successful })));
  }

  logout(): Promise<boolean> {
    return this.networks.signOut('google');
  }
}
