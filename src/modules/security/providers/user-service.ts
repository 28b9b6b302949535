import { inject, Injectable } from '@angular/core';
import { catchError, map, Observable, of } from 'rxjs';
import { RESTConfig } from '@/config/rest-config';
import {
  PassChangeMapper,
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
  UserinactivationMapper,
} from '@/modules/security/model/session-mappers';
import { User } from '@/modules/session/model/user';
import { SessionModel } from '@/modules/session/model/session-model';
import { NativeRESTClient } from '@/util/native-rest-client';
import { RESTClient } from '@/util/rest-client';
import { StringUtils } from '@/util/string-utils';
import { required } from '@/util/wire';

const FAILED = 'Error de webservice';

/** The shop's account resources. Each stream delivers once; a failed request is the REST client's failure. */
@Injectable({ providedIn: 'root' })
export class UserService {
  private readonly rest = inject(RESTClient);
  private readonly nativeRest = inject(NativeRESTClient);

  registerUser(user: User): Observable<User | null> {
    return this.rest.getRecord(RESTConfig.WS_SECURITY_REGISTRATION, RegistrationMapper, user);
  }

  /** `existent` tells whether the shop has an account with the e-mail. */
  verifyIfExistsAccount(user: User): Observable<User> {
    return this.rest
      .getFirst(RESTConfig.WS_SECURITY_EXIST_ACCOUNT, ValidateAccountMapper.convertModelToRequest(user))
      .pipe(map((row) => ValidateAccountMapper.convertResponseToModel(row, user)));
  }

  authUser(user: User): Observable<User | null> {
    return this.signIn(RESTConfig.WS_SECURITY_AUTH, user);
  }

  authUserForSocialNetwork(user: User): Observable<User | null> {
    return this.signIn(RESTConfig.WS_SECURITY_AUTH_SOCIAL_NETWORK, user);
  }

  authUserForAppleNetwork(user: User): Observable<User | null> {
    return this.signIn(RESTConfig.WS_SECURITY_AUTH_APPLE_NETWORK, user);
  }

  changeUserPassword(user: User): Observable<Outcome> {
    return this.rest
      .getFirst(RESTConfig.WS_SECURITY_CHANGE_USER_PASSWORD, PassChangeMapper.convertModelToRequest(user))
      .pipe(map(required(PassChangeMapper.convertResponseToModel, FAILED)));
  }

  sendPasswordEmail(user: Partial<SessionModel>): Observable<void> {
    const query = PassChangeMapper.convertSendEmailModelToRequest(user);
    return this.rest
      .getFirst(RESTConfig.WS_SECURITY_CHANGE_USER_PASSWORD_EMAIL, query)
      .pipe(map(() => undefined));
  }

  /** The master data, without the session's user id and token. A blank record fails: saved, it would wipe the account. */
  getUser(session: Partial<SessionModel>): Observable<User> {
    return this.rest
      .getFirst(RESTConfig.WS_SECURITY_GET_USER, UserMapper.convertModelToRequest(session))
      .pipe(
        map((row) => {
          const user = UserMapper.convertResponseToModel(row);
          if (Object.values(user).every(StringUtils.isEmpty)) throw new Error(FAILED);
          return user;
        }),
      );
  }

  /** The name that belongs to an identification number; null when there is none. */
  searchPersonNameById(
    userId: number | null,
    token: number | null,
    identification: string,
  ): Observable<string | null> {
    const query = UserMapper.convertSearchIdModelToRequest(userId, token, identification);
    return this.rest
      .getFirst(RESTConfig.WS_SEARCH_ID, query)
      .pipe(map((row) => (row as { Nombre?: string } | null)?.Nombre || null));
  }

  modifyUser(user: User): Observable<User> {
    return this.nativeRest
      .post(RESTConfig.WS_SECURITY_MODIFY_USER, UserModifyMapper.convertModelToRequest(user))
      .pipe(map(required(UserModifyMapper.convertResponseToModel, FAILED)));
  }

  /** Delivers whether the picture was saved. */
  modifyUserImage(user: User | null): Observable<boolean> {
    if (!user) return of(true);
    return this.nativeRest
      .post(RESTConfig.WS_SECURITY_MODIFY_USER_IMAGE, UserModifyMapper.convertImageModelToRequest(user))
      .pipe(map(Boolean));
  }

  inactiveUser(session: SessionModel): Observable<Outcome> {
    return this.rest
      .getFirst(
        RESTConfig.WS_SECURITY_USER_INACTIVATION,
        UserinactivationMapper.convertModelToRequest(session),
      )
      .pipe(map(required(UserinactivationMapper.convertResponseToModel, FAILED)));
  }

  closeUserSession(session: Partial<SessionModel>): Observable<Outcome> {
    return this.rest
      .get(RESTConfig.WS_CLOSE_SESSION_USER, CloseSessionMapper.convertModelToRequest(session))
      .pipe(
        map((rows) => (Array.isArray(rows) ? rows[0] : null)),
        map(required(CloseSessionMapper.convertResponseToModel, FAILED)),
      );
  }

  /** Whether the shop still knows the session; a failed request counts as no. */
  checkTokenStatus(userId: number | null, token: number | null): Observable<boolean> {
    return this.rest
      .getFirst(RESTConfig.WS_SESSION_STATUS, SessionStatusMapper.convertModelToRequest({ userId, token }))
      .pipe(
        map((status) => status === 'A'),
        catchError(() => of(false)),
      );
  }

  private signIn(resource: string, user: User): Observable<User | null> {
    return this.rest.getRecord(resource, AuthMapper, user);
  }
}
