import { inject, Injectable, Injector } from '@angular/core';
import { catchError, defer, firstValueFrom, Observable, of } from 'rxjs';
import { AppConfig } from '@/config/config';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { NEW_ACCOUNT } from '@/modules/security/model/new-account';
import { SocialAuthData } from '@/modules/security/model/social-auth-data';
import { User } from '@/modules/session/model/user';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { SessionService } from '@/modules/session/providers/session-service';
import { FacebookAnalytics } from '@/platform/analytics/facebook-analytics';
import { Device } from '@/platform/device';
import { ErrorService } from '@/platform/errors/error-service';
import { timeLimits } from '@/platform/http/native-http';
import { ifPossible } from '@/platform/plugin';
import { NetworkName } from '@/platform/social/social-account';
import { Events } from '@/util/events';
import { isUnanswered, wasTurnedDown } from '@/util/request-error';
import { succeeds } from '@/util/succeeds';
import { timeLimit } from '@/util/within';
import type { SocialNetwork, SocialNetworks } from './social-networks';
import { UserService } from './user-service';

const { app, err, event, rootParams } = AppConfig;

declare module '@/modules/session/model/session-keys' {
  interface StoredLastingValues {
    [AppConfig.rootParams.loginMethod]: string;
  }
}

/** Registers customers, signs them in and out, and checks at the start whether a session may stay. */
@Injectable({ providedIn: 'root' })
export class LoginService {
  private readonly users = inject(UserService);
  private readonly session = inject(SessionService);
  private readonly sessionManager = inject(SessionManagerService);
  private readonly injector = inject(Injector);
  private readonly device = inject(Device);
  private readonly facebook = inject(FacebookAnalytics);
  private readonly events = inject(Events);
  private readonly errors = inject(ErrorService);
  private readonly viewUtils = inject(ViewUtils);

  /** Whether this session has asked to close the account and got no answer. */
  private mayBeClosed = () => false;

  isAccountValid(user: User): Observable<User> {
    return this.users.verifyIfExistsAccount(user);
  }

  /** Creates the account; the customer is not signed in by it. */
  async signup(user: User): Promise<void> {
    const registered = await this.users.registerUser(user).catch((cause: unknown) => {
      throw this.failure(err.CONNECTIVITY_ERROR, cause);
    });
    if (!registered?.userId) throw this.failure(err.USER_CANNOT_BE_CREATED_ERROR);
  }

  /** Resolves to null when e-mail or password are wrong. */
  async loginWithEmail(email: string, passwordDigest: string): Promise<User | null> {
    const before = this.customerId();
    const user = await this.authenticate(email, passwordDigest);
    if (!user?.userId || this.customerId() !== before) return null;
    user.email = email;
    await this.startSession(user, app.loginMethodEmail);
    return user;
  }

  loginWithGoogle(): Promise<User | null> {
    return this.loginWith('google');
  }

  /** Resolves to null when the customer closed Facebook's dialog. */
  loginWithFacebook(): Promise<User | null> {
    return this.loginWith('facebook');
  }

  loginWithApple(): Promise<User | null> {
    return this.loginWith('apple');
  }

  /**
   * Emits whether the restored session is still valid at the shop, and at the social network if it began there. Without
   * an answer within ten seconds, the session counts as valid.
   */
  checkIfTokenIsValid(): Observable<boolean> {
    return defer(async () => {
      if (!this.session.isAuthenticated()) return false;
      if (!(await this.isKnownToNetwork())) return false;
      return firstValueFrom(this.users.checkTokenStatus());
    }).pipe(
      timeLimit(timeLimits.read),
      catchError((failure: unknown) => of(isUnanswered(failure))),
    );
  }

  /** Resolves to false if the shop has not ended the session. The customer then stays signed in. */
  logout(): Promise<boolean> {
    void this.session.removeItem(rootParams.localSearchTermsLog);
    return this.viewUtils.whileLoading(() => this.closeSession());
  }

  /** Closes the account and signs out. */
  async closeAccount(): Promise<void> {
    const isCurrent = this.session.watch();
    try {
      await this.users.inactiveUser();
    } catch (failure) {
      if (!wasTurnedDown(failure)) this.mayBeClosed = isCurrent;
      // The account counts as closed if a request to close it got no answer and the session has ended since. The end of
      // the session alone proves nothing: it may have another reason.
      if (!this.mayBeClosed() || (await firstValueFrom(this.users.checkTokenStatus()))) throw failure;
    }
    if (!isCurrent()) return;
    // The shop may refuse this for an account that is closed.
    await succeeds(this.users.closeUserSession());
    if (isCurrent()) await this.endSession();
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
      return await this.users.authUser(user);
    } catch (cause) {
      throw this.failure(err.CONNECTIVITY_ERROR, cause);
    }
  }

  private loginWith(name: NetworkName): Promise<User | null> {
    return this.viewUtils.whileLoading(async () => this.signInWith((await this.networks())[name]));
  }

  private async signInWith(network: SocialNetwork): Promise<User | null> {
    const before = this.customerId();
    let account: SocialAuthData;
    try {
      account = await network.service.login();
    } catch (failure) {
      const code = network.errorCode(failure);
      if (code === null) return null;
      throw this.failure(code, failure);
    }
    if (!account.successful) throw this.failure(err.SOCIAL_NETWORK_CANNOT_COMPLETE_SIGN);
    try {
      return await this.signInAtShop(network, account, before);
    } catch (cause) {
      throw this.failure(err.SOCIAL_NETWORK_CANNOT_COMPLETE_SIGN, cause);
    }
  }

  /** Signs in at the shop, where an unknown e-mail first gets its account. `existent` is false when the shop refuses. */
  private async signInAtShop(
    { method, name, authenticate }: SocialNetwork,
    account: SocialAuthData,
    before: number | null,
  ): Promise<User | null> {
    const { email, accessToken, imageUrl } = account;
    const { existent } = await firstValueFrom(this.isAccountValid({ email }));
    const request: User = existent ? { email } : this.registration(method, account);
    if (!existent) await this.signup(request);

    const user = await authenticate({ ...request, accessMethod: method, socialNetworkUserId: accessToken });
    if (!user?.userId) return { ...request, existent: false };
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
      ...NEW_ACCOUNT,
      email: account.email,
      name: account.name,
      firstSurname: account.lastName,
      birthDate: app.defaultDate,
      accessMethod: method,
      socialNetworkUserId: method === app.loginMethodApple ? null : account.accessToken,
      pictureType: 'url',
      picture: account.imageUrl,
      deviceToken: this.sessionManager.getPushNotificationDeviceId(),
    };
  }

  private async changePicture(user: User, picture: string): Promise<void> {
    user.picture = picture;
    const { userId, token } = user;
    await this.users.modifyUserImage({ userId, token, picture }).catch(() => false);
  }

  /** Every sign-in ends here. What cannot be stored does not stop it. */
  private async startSession(user: User, method: string): Promise<void> {
    await this.session.endOther(user);

    user.deviceToken = this.sessionManager.getPushNotificationDeviceId();
    this.session.setPrincipal(user);
    const writes: Promise<unknown>[] = [
      this.session.save(),
      this.session.storeItem(rootParams.loginMethod, method),
    ];
    if (method === app.loginMethodApple) {
      writes.push(this.session.storeItem(app.loginMethodAppleToken, user.appleToken ?? null));
    }
    await Promise.allSettled(writes);

    user.existent = true;
    this.events.publish(event.AUTH_SESSSION_STARTED, { principal: user, time: Date.now() });
  }

  private async closeSession(): Promise<boolean> {
    const userId = this.customerId();
    try {
      await this.users.closeUserSession();
    } catch {
      // The shop also refuses if the session has already ended, as after a sign-out whose answer was lost. Then the
      // customer is signed out here, too.
      if (await firstValueFrom(this.users.checkTokenStatus())) return false;
    }
    if (this.customerId() === userId) await this.endSession();
    return true;
  }

  private async endSession(): Promise<void> {
    const method = await this.loginMethod();
    const network = await ifPossible(() => this.networkOf(method));
    void network?.service.logout();
    // It may lead to a screen of this customer, and must not run after the sign-in of the next one.
    this.sessionManager.setRedirectCallback(null);
    if (await this.session.reset()) {
      const principal = this.session.getPrincipal();
      this.events.publish(event.AUTH_SESSSION_FINISHED, { principal, time: Date.now() });
    }
  }

  /** Null also when the store cannot be read: then the shop alone says whether the session holds. */
  private loginMethod(): Promise<string | null> {
    return firstValueFrom(this.session.getItem(rootParams.loginMethod)).catch(() => null);
  }

  private async isKnownToNetwork(): Promise<boolean> {
    const network = await this.networkOf(await this.loginMethod());
    if (network?.method === app.loginMethodApple) return this.isKnownToApple(network);
    return !network || (await firstValueFrom(network.service.checkIfTokenIsValid())).successful;
  }

  /** The shop keeps the token of the account's latest sign-in; it must be the one that this phone got. */
  private async isKnownToApple({ service }: SocialNetwork): Promise<boolean> {
    if (!(await firstValueFrom(this.session.getItem(app.loginMethodAppleToken)))) return false;
    const { appleToken } = await firstValueFrom(this.users.getUser());
    return !!appleToken && (await firstValueFrom(service.checkIfTokenIsValid(appleToken))).successful;
  }

  /** Loaded on demand: most starts need none of them. */
  private async networks(): Promise<SocialNetworks> {
    return this.injector.get((await import('./social-networks')).SocialNetworks);
  }

  private async networkOf(method: string | null): Promise<SocialNetwork | undefined> {
    return method && method !== app.loginMethodEmail ? (await this.networks()).of(method) : undefined;
  }

  private customerId(): number | null {
    return this.session.getPrincipal()?.userId ?? null;
  }

  private failure(code: string, cause?: unknown): Error {
    return this.errors.handle('LoginService', code, cause);
  }
}
