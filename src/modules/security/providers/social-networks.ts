import { inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { AppConfig } from '@/config/config';
import { SocialAuthData } from '@/modules/security/model/social-auth-data';
import { User } from '@/modules/session/model/user';
import { SignInStatus, SocialSignInError } from '@/platform/social/social-sign-in';
import { SocialAppleService } from './social-apple-service';
import { SocialFacebookService } from './social-facebook-service';
import { SocialGoogleService } from './social-google-service';
import { UserService } from './user-service';

const { app, err } = AppConfig;

/** What one network does differently from the others when a customer signs in with it. */
export interface SocialNetwork {
  /** The login method under which the phone remembers the sign-in. */
  method: string;
  name: string;
  service: {
    login(): Promise<SocialAuthData>;
    checkIfTokenIsValid(appleToken?: string): Observable<SocialAuthData>;
    logout(): Promise<boolean>;
  };
  authenticate(user: User): Promise<User | null>;
  /** The error code of a failed sign-in; null when the customer has just closed the dialog. */
  errorCode(failure: unknown): string | null;
}

/** Error codes by the status codes of Google's sign-in. */
const googleFailures: Record<string, string | undefined> = {
  17: err.SOCIAL_NETWORK_CANNOT_COMPLETE_SIGN_API_NOT_CONNECTED,
  16: err.SOCIAL_NETWORK_CANNOT_COMPLETE_SIGN_CANCELED,
  10: err.SOCIAL_NETWORK_CANNOT_COMPLETE_SIGN_DEVELOPER_ERROR,
  13: err.SOCIAL_NETWORK_CANNOT_COMPLETE_SIGN_ERROR,
  8: err.SOCIAL_NETWORK_CANNOT_COMPLETE_SIGN_INTERNAL_ERROR,
  14: err.SOCIAL_NETWORK_CANNOT_COMPLETE_SIGN_INTERRUPTED,
  5: err.SOCIAL_NETWORK_CANNOT_COMPLETE_SIGN_INVALID_ACCOUNT,
  7: err.SOCIAL_NETWORK_CANNOT_COMPLETE_SIGN_NETWORK_ERROR,
  6: err.SOCIAL_NETWORK_CANNOT_COMPLETE_SIGN_RESOLUTION_REQUIRED,
  3: err.SOCIAL_NETWORK_CANNOT_COMPLETE_SIGN_SERVICE_DISABLED,
  2: err.SOCIAL_NETWORK_CANNOT_COMPLETE_SIGN_SERVICE_VERSION_UPDATE_REQUIRED,
  4: err.SOCIAL_NETWORK_CANNOT_COMPLETE_SIGN_SIGN_IN_REQUIRED,
  15: err.SOCIAL_NETWORK_CANNOT_COMPLETE_SIGN_TIMEOUT,
};

const statusOf = (failure: unknown) => (failure instanceof SocialSignInError ? failure.status : null);

@Injectable({ providedIn: 'root' })
export class SocialNetworks {
  private readonly users = inject(UserService);

  readonly google: SocialNetwork = {
    method: app.loginMethodGoogle,
    name: 'Google',
    service: inject(SocialGoogleService),
    authenticate: (user) => this.users.authUserForSocialNetwork(user),
    errorCode: (failure) =>
      googleFailures[String(statusOf(failure))] ?? err.SOCIAL_NETWORK_CANNOT_COMPLETE_SIGN,
  };

  readonly facebook: SocialNetwork = {
    method: app.loginMethodFacebook,
    name: 'Facebook',
    service: inject(SocialFacebookService),
    authenticate: (user) => this.users.authUserForSocialNetwork(user),
    errorCode: (failure) =>
      statusOf(failure) === SignInStatus.cancelled ? null : err.FB_CANNOT_COMPLETE_SIGN,
  };

  readonly apple: SocialNetwork = {
    method: app.loginMethodApple,
    name: 'Apple',
    service: inject(SocialAppleService),
    authenticate: (user) => this.users.authUserForAppleNetwork(user),
    errorCode: () => err.SOCIAL_NETWORK_CANNOT_COMPLETE_SIGN,
  };

  /** The network behind a stored login method; none for a sign-in by e-mail. */
  of(method: string | null): SocialNetwork | undefined {
    return [this.google, this.facebook, this.apple].find((network) => network.method === method);
  }
}
