import { inject, Injectable } from '@angular/core';
import { defer, firstValueFrom, map, Observable } from 'rxjs';
import { AppConfig } from '@/config/config';
import { settings } from '@/config/settings';
import { SocialAuthData } from '@/modules/security/model/social-auth-data';
import { User } from '@/modules/session/model/user';
import { SocialSignIn } from '@/platform/social/social-sign-in';

const { defaultCountry, defaultCurrency, defaultNO, loginMethodFacebook } = AppConfig.app;

@Injectable({ providedIn: 'root' })
export class SocialFacebookService {
  private readonly networks = inject(SocialSignIn);

  /** Not successful without Facebook's token, as on an iPhone whose owner does not want to be tracked. */
  async login(): Promise<SocialAuthData> {
    const { accessToken, profile } = await this.networks.signIn('facebook');
    if (!accessToken || !profile.userID) return { successful: false };
    const user = await firstValueFrom(this.getUserInfo(profile.userID, accessToken.token));
    return {
      successful: true,
      accessToken: user.socialNetworkUserId,
      imageUrl: user.picture,
      name: user.name,
      lastName: user.firstSurname,
      email: user.email,
    };
  }

  /** The account in the shop's terms. Facebook gives one name, which is cut into name and surname. */
  getUserInfo(userId: string, accessToken: string): Observable<User> {
    return defer(() =>
      this.networks.facebookProfile(['name', 'picture', 'gender', 'birthday', 'email']),
    ).pipe(
      map((profile) => {
        if (!profile.email) throw new Error('The Facebook account has no e-mail address');
        const [name, surname] = profile.name?.split(/\s+/).filter(Boolean) ?? [];
        const cut = !profile.first_name && surname;
        return {
          name: cut ? name : profile.name,
          firstSurname: cut ? surname : profile.first_name,
          secondSurname: profile.last_name,
          email: profile.email.toLowerCase(),
          accessMethod: loginMethodFacebook,
          socialNetworkUserId: accessToken,
          pictureType: 'url',
          picture: `${settings.facebookGraphBase}/${userId}/picture?width=512&height=512`,
          country: defaultCountry,
          currency: defaultCurrency,
          fingerPrintValidation: defaultNO,
          pushNotifications: defaultNO,
        };
      }),
    );
  }

  checkIfTokenIsValid(): Observable<SocialAuthData> {
    return defer(() => this.networks.isSignedIn('facebook')).pipe(map((successful) => ({ successful })));
  }

  logout(): Promise<boolean> {
    return this.networks.signOut('facebook');
  }
}
