import { inject, Injectable } from '@angular/core';
import { catchError, defer, firstValueFrom, map, Observable, of } from 'rxjs';
import { AppConfig } from '@/config/config';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { SocialAuthData } from '@/modules/security/model/social-auth-data';
import { User } from '@/modules/session/model/user';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { SessionService } from '@/modules/session/providers/session-service';
import { FacebookAnalytics } from '@/platform/facebook-analytics';
import { Device } from '@/platform/device';
import { ErrorService } from '@/util/error-service';
import { Events } from '@/util/events';
import { SocialNetwork, SocialNetworks } from './social-networks';
import { UserService } from './user-service';

const { app, err, event, rootParams } = AppConfig;

/** Registers customers, signs them in and out, and tells at the start whether a session may stay. */
@Injectable({ providedIn: 'root' })
export class LoginService {
  private readonly users = inject(UserService);
  private readonly session = inject(SessionService);
  private readonly sessionManager = inject(SessionManagerService);
  private readonly networks = inject(SocialNetworks);
  private readonly device = inject(Device);
  private readonly facebook = inject(FacebookAnalytics);
  private readonly events = inject(Events);
  private readonly errors = inject(ErrorService);
  private readonly viewUtils = inject(ViewUtils);

  isAccountValid(user: User): Observable<User> {
    return this.users.verifyIfExistsAccount(user);
  }

  /** Creates the account; the customer is not signed in by it. */
  signup(user: User): Observable<true> {
    return this.users.registerUser(user).pipe(
      catchError((cause) => {
        throw this.failure(err.CONNECTIVITY_ERROR, cause);
      }),
      map((registered) => {
        if (!registered?.userId) throw this.failure(err.USER_CANNOT_BE_CREATED_ERROR);
        return true;
      }),
    );
  }

  /** Delivers null when e-mail or password are wrong. */
  loginWithEmail(email: string, passwordDigest: string): Observable<User | null> {
    return defer(async () => {
      const before = this.customerId();
      const user = await this.authenticate(email, passwordDigest);
      if (!user?.userId || this.customerId() !== before) return null;
      user.email = email;
      await this.startSession(user, app.loginMethodEmail);
      return user;
    });
  }

  loginWithGoogle(): Observable<User | null> {
    return this.loginWith(this.networks.google);
  }

  /** Delivers null when the customer closed Facebook's dialog. */
  loginWithFacebook(): Observable<User | null> {
    return this.loginWith(this.networks.facebook);
  }

  loginWithApple(): Observable<User | null> {
    return this.loginWith(this.networks.apple);
  }

  /** Whether the restored session may stay: its social network, if any, and the shop still know it. */
  checkIfTokenIsValid(): Observable<boolean> {
    return defer(async () => {
      const principal = this.session.getPrincipal();
      if (!principal || !this.session.isAuthenticated()) return false;
      if (!(await this.isKnownToNetwork(principal))) return false;
      return firstValueFrom(this.users.checkTokenStatus(principal.userId ?? null, this.session.getToken()));
    }).pipe(catchError(() => of(false)));
  }

  /** Delivers false, and changes nothing on the phone, when the shop could not close the session. */
  logout(user: User): Observable<boolean> {
    return defer(() => {
      this.session.removeItem(rootParams.localSearchTermsLog).subscribe({ error: () => undefined });
      return this.viewUtils.whileLoading(() => this.closeSession(user));
    });
  }

  private async authenticate(email: string, password: string): Promise<User | null> {
    try {
      const { model, platform } = await this.device.info();
      const user = {
        email,
        password,
        accessMethod: app.loginMethodEmail,
        country: app.defaultCountry,
        currency: app.defaultCurrency,
        model,
        platform,
      };
      return await firstValueFrom(this.users.authUser(user));
    } catch (cause) {
      throw this.failure(err.CONNECTIVITY_ERROR, cause);
    }
  }

  private loginWith(network: SocialNetwork): Observable<User | null> {
    return defer(() => this.viewUtils.whileLoading(() => this.signInWith(network)));
  }

  private async signInWith(network: SocialNetwork): Promise<User | null> {
    const before = this.customerId();
    let account: SocialAuthData;
    try {
      account = await firstValueFrom(network.service.login());
    } catch (failure) {
      const code = network.refusal(failure);
      if (code === null) return null;
      throw this.failure(code, failure);
    }
    if (!account.successful) throw this.failure(err.SOCIAL_NETWORK_CANNOT_COMPLETE_SIGN);
    try {
      return await this.enter(network, account, before);
    } catch (cause) {
      throw this.failure(err.SOCIAL_NETWORK_CANNOT_COMPLETE_SIGN, cause);
    }
  }

  /** Signs in at the shop, where an unknown e-mail first gets its account. `existent` is false when the shop refuses. */
  private async enter(
    { method, name, authenticate }: SocialNetwork,
    account: SocialAuthData,
    before: number | null,
  ): Promise<User | null> {
    const { email, accessToken, imageUrl } = account;
    const { existent } = await firstValueFrom(this.isAccountValid({ email }));
    const asked: User = existent ? { email } : this.registration(method, account);
    if (!existent) await firstValueFrom(this.signup(asked));

    const user = await firstValueFrom(
      authenticate({ ...asked, accessMethod: method, socialNetworkUserId: accessToken }),
    );
    if (!user?.userId) return { ...asked, existent: false };
    if (existent && imageUrl) await this.changePicture(user, imageUrl);
    if (method === app.loginMethodApple) user.appleToken = accessToken;

    if (this.customerId() !== before) return null;
    await this.startSession(user, method);
    if (!existent) {
      const registered = { fb_registration_method: name };
      setTimeout(() => this.facebook.log('fb_mobile_complete_registration', registered), 1000);
    }
    return user;
  }

  private registration(method: string, account: SocialAuthData): User {
    return {
      email: account.email,
      name: account.name,
      firstSurname: account.lastName,
      gender: app.defaultGender,
      birthDate: app.defaultDate,
      accessMethod: method,
      socialNetworkUserId: method === app.loginMethodApple ? null : account.accessToken,
      pictureType: 'url',
      picture: account.imageUrl,
      country: app.defaultCountry,
      currency: app.defaultCurrency,
      fingerPrintValidation: app.defaultNO,
      pushNotifications: app.defaultNO,
      deviceToken: this.sessionManager.getPushNotificationDeviceId(),
    };
  }

  private async changePicture(user: User, picture: string): Promise<void> {
    user.picture = picture;
    const { userId, token } = user;
    await firstValueFrom(this.users.modifyUserImage({ userId, token, picture })).catch(() => false);
  }

  /** Every sign-in ends here. What cannot be stored does not stop it. */
  private async startSession(user: User, method: string): Promise<void> {
    const earlier = this.customerId();
    if (earlier !== null && earlier !== user.userId) await firstValueFrom(this.session.reset());

    user.deviceToken = this.sessionManager.getPushNotificationDeviceId();
    this.session.setPrincipal(user);
    const writes = [this.session.save(), this.session.storeItem(rootParams.loginMethod, method)];
    if (method === app.loginMethodApple) {
      writes.push(this.session.storeItem(app.loginMethodAppleToken, user.appleToken));
    }
    await Promise.allSettled(writes.map((write) => firstValueFrom(write)));

    user.existent = true;
    this.events.publish(event.AUTH_SESSSION_STARTED, { principal: user, time: Date.now() });
  }

  private async closeSession(user: User): Promise<boolean> {
    const { userId, token } = user;
    try {
      await firstValueFrom(this.users.closeUserSession({ userId, token }));
    } catch {
      return false;
    }
    if (this.customerId() !== userId) return true;

    const method = await this.loginMethod().catch(() => null);
    this.networks.of(method)?.service.logout().subscribe();
    if (await firstValueFrom(this.session.reset())) {
      const principal = this.session.getPrincipal();
      this.events.publish(event.AUTH_SESSSION_FINISHED, { principal, time: Date.now() });
    }
    return true;
  }

  private loginMethod(): Promise<string | null> {
    return firstValueFrom(this.session.getItem<string>(rootParams.loginMethod));
  }

  private async isKnownToNetwork(principal: User): Promise<boolean> {
    const network = this.networks.of(await this.loginMethod());
    if (network === this.networks.apple) return this.isKnownToApple(principal);
    return !network || (await firstValueFrom(network.service.checkIfTokenIsValid())).successful;
  }

  /** The shop keeps the token of the account's latest sign-in; it must be the one that this phone got. */
  private async isKnownToApple(principal: User): Promise<boolean> {
    if (!(await firstValueFrom(this.session.getItem(app.loginMethodAppleToken)))) return false;
    try {
      const { appleToken } = await firstValueFrom(this.users.getUser(principal));
      return (
        !!appleToken &&
        (await firstValueFrom(this.networks.apple.service.checkIfTokenIsValid(appleToken))).successful
      );
    } catch {
      this.sessionManager.set('userInfoUpdated', false);
      return false;
    }
  }

  private customerId(): number | null {
    return this.session.getPrincipal()?.userId ?? null;
  }

  private failure(code: string, cause?: unknown): Error {
    return this.errors.handle('LoginService', code, cause);
  }
}
