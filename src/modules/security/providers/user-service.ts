import { inject, Injectable } from '@angular/core';
import { catchError, firstValueFrom, map, Observable, of, tap } from 'rxjs';
import { AppConfig } from '@/config/config';
import { RESTConfig } from '@/config/rest-config';
import {
  PassChangeMapper,
  PasswordEmailMapper,
  PersonNameMapper,
  RegistrationMapper,
  UserMapper,
  UserModifyMapper,
  ValidateAccountMapper,
} from '@/modules/security/model/account-mappers';
import {
  AuthMapper,
  CloseSessionMapper,
  Outcome,
  SessionStatusMapper,
} from '@/modules/security/model/session-mappers';
import { UserNavigation, UserNavigationMapper } from '@/modules/security/model/user-navigation';
import { User } from '@/modules/session/model/user';
import { SessionService } from '@/modules/session/providers/session-service';
import { ShopClient } from '@/modules/session/providers/shop-client';
import { timeLimits } from '@/platform/http/native-http';
import { NativeRESTClient } from '@/platform/http/native-rest-client';
import { registeredNumber } from '@/util/identification';
import { isUnanswered } from '@/util/request-error';
import { StringUtils } from '@/util/string-utils';
import { required } from '@/util/wire';
import { timeLimit } from '@/util/within';

const { defaultYES, loginMethodEmail, loginMethodFacebook } = AppConfig.app;
/** The account resources have a message of their own for a response without a body. */
const FAILED = 'Error de webservice';

/** The shop's account resources. A `User` that holds credentials is sent with these, any other with the session's. */
@Injectable({ providedIn: 'root' })
export class UserService {
  private readonly shop = inject(ShopClient);
  private readonly nativeRest = inject(NativeRESTClient);
  private readonly session = inject(SessionService);

  registerUser(user: User): Promise<User | null> {
    return firstValueFrom(this.shop.find(RESTConfig.WS_SECURITY_REGISTRATION, RegistrationMapper, user));
  }

  /** `existent` is true when the shop has an account with the e-mail. Every social account reads as Facebook's. */
  verifyIfExistsAccount({ email }: User): Observable<User> {
    return this.shop.find(RESTConfig.WS_SECURITY_EXIST_ACCOUNT, ValidateAccountMapper, { email }).pipe(
      map((account) => ({
        existent: StringUtils.isSame(account?.email, email),
        accessMethod: account?.isSocial === defaultYES ? loginMethodFacebook : loginMethodEmail,
        userId: account?.userId ?? null,
        token: account?.token ?? null,
        mustChangePassword: account?.mustChangePassword ?? null,
      })),
    );
  }

  authUser(user: User): Promise<User | null> {
    return this.signIn(RESTConfig.WS_SECURITY_AUTH, user);
  }

  authUserForSocialNetwork(user: User): Promise<User | null> {
    return this.signIn(RESTConfig.WS_SECURITY_AUTH_SOCIAL_NETWORK, user);
  }

  authUserForAppleNetwork(user: User): Promise<User | null> {
    return this.signIn(RESTConfig.WS_SECURITY_AUTH_APPLE_NETWORK, user);
  }

  changeUserPassword(user: User): Promise<Outcome> {
    return this.shop.write(RESTConfig.WS_SECURITY_CHANGE_USER_PASSWORD, PassChangeMapper, user, FAILED);
  }

  /** For the account that `verifyIfExistsAccount` found. */
  sendPasswordEmail({ userId, token }: User): Promise<void> {
    const account = { userId, token };
    return this.shop.send(RESTConfig.WS_SECURITY_CHANGE_USER_PASSWORD_EMAIL, PasswordEmailMapper, account);
  }

  /** The master data, without the session's user id and token. A blank record fails: saved, it would wipe the account. */
  getUser(): Observable<User> {
    return this.shop.record(RESTConfig.WS_SECURITY_GET_USER, UserMapper, {}, FAILED).pipe(
      tap((user) => {
        if (Object.values(user).every(StringUtils.isEmpty)) throw new Error(FAILED);
      }),
    );
  }

  /** The name that belongs to an identification number; null when there is none. */
  searchPersonNameById(identification: string | null | undefined): Observable<string | null> {
    return this.shop
      .find(RESTConfig.WS_SEARCH_ID, PersonNameMapper, { identification: registeredNumber(identification) })
      .pipe(map((person) => person?.name?.trim() || null));
  }

  async modifyUser(user: User): Promise<User> {
    const body = UserModifyMapper.convertModelToRequest({ ...this.session.toModel(), ...user });
    const response = await firstValueFrom(this.nativeRest.post(RESTConfig.WS_SECURITY_MODIFY_USER, body));
    return required(UserModifyMapper.convertResponseToModel, FAILED)(response);
  }

  /** Resolves to whether the picture was saved. */
  async modifyUserImage(user: User | null): Promise<boolean> {
    if (!user) return true;
    const body = UserModifyMapper.convertImageModelToRequest({ ...this.session.toModel(), ...user });
    return !!(await firstValueFrom(this.nativeRest.post(RESTConfig.WS_SECURITY_MODIFY_USER_IMAGE, body)));
  }

  inactiveUser(): Promise<Outcome> {
    return this.shop.write(RESTConfig.WS_SECURITY_USER_INACTIVATION, CloseSessionMapper, {}, FAILED);
  }

  /** Nothing calls it. Logs a visited screen or product. */
  trackUserNavigation(visit: UserNavigation): Promise<UserNavigation> {
    return this.shop.write(RESTConfig.WS_USER_NAVIGATION, UserNavigationMapper, visit, FAILED);
  }

  closeUserSession(): Promise<Outcome> {
    return this.shop.writeRow(RESTConfig.WS_CLOSE_SESSION_USER, CloseSessionMapper, {}, FAILED);
  }

  /** Emits whether the session is still valid. Without an answer from the shop, it counts as valid. */
  checkTokenStatus(): Observable<boolean> {
    return this.shop.find(RESTConfig.WS_SESSION_STATUS, SessionStatusMapper).pipe(
      timeLimit(timeLimits.read),
      map((status) => status === 'A'),
      catchError((failure: unknown) => of(isUnanswered(failure))),
    );
  }

  private signIn(resource: string, user: User): Promise<User | null> {
    return firstValueFrom(this.shop.find(resource, AuthMapper, user));
  }
}
