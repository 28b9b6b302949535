import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { AppConfig } from '@/config/config';
import { receiverChanges } from '@/modules/profile/model/invoice-receiver';
import { UserService } from '@/modules/security/providers/user-service';
import { User } from '@/modules/session/model/user';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { SessionService } from '@/modules/session/providers/session-service';
import { backAfterLong, restartWhenBack } from '@/platform/outdated';
import { StringUtils } from '@/util/string-utils';
import { PATIENCE_MS, waitAtMost } from '@/util/wait';

const { app } = AppConfig;

const defaults: User = {
  gender: app.defaultGender,
  pushNotifications: app.defaultNO,
  paypalCode: app.defaultNO,
  fingerPrintValidation: app.defaultNO,
  pictureType: app.defaultProfileImageType,
  picture: app.defaultProfileImage,
  country: app.defaultCountry,
  currency: app.defaultCurrency,
};

/** The customer's own record. The principal changes only once the shop has answered, and only in its own session. */
@Injectable({ providedIn: 'root' })
export class ProfileService {
  private readonly users = inject(UserService);
  private readonly session = inject(SessionService);
  private readonly sessionManager = inject(SessionManagerService);

  private readonly asOfToday = restartWhenBack();
  private lastChange = Promise.resolve();

  constructor() {
    // The customer may have changed it on the web site, and the next save would undo that.
    backAfterLong().subscribe(() => this.sessionManager.clear('userInfoUpdated'));
  }

  /** Whether the whole record has been read in this session, and since the app was away for long. */
  isComplete(): boolean {
    return !!this.sessionManager.get('userInfoUpdated');
  }

  /** Asks the shop unless the record is complete. */
  async read(): Promise<void> {
    if (this.isComplete()) return;
    const isCurrent = this.session.watch();
    const record = await firstValueFrom(this.users.getUser().pipe(this.asOfToday));
    if (!isCurrent()) throw new Error('The session has ended');
    // Another read may have come first, and a change have been saved since.
    if (this.isComplete()) return;
    this.sessionManager.set('userInfoUpdated', true);
    this.session.updatePrincipal({ ...record, ...this.session.toModel() });
  }

  /** Sends the whole record with these changes. It is read first: what the phone lacked of it would go out empty. */
  async save(changes: User): Promise<void> {
    await this.read();
    await this.change(changes, (user) => this.users.modifyUser(user));
  }

  /**
   * Saves what the app has found out without the customer, such as the token for push notifications. Resolves to false,
   * and sends nothing, if the shop already has it.
   */
  async note(facts: User): Promise<boolean> {
    await this.read();
    const record = this.session.getPrincipal();
    const news = Object.entries(facts).filter(
      ([fact, value]) => value && value !== record?.[fact as keyof User],
    );
    if (news.length > 0) await this.save(Object.fromEntries(news));
    return news.length > 0;
  }

  /** Sends the whole record with these changes, and with the defaults of the settings that it lacks. */
  async saveWithDefaults(changes: User): Promise<void> {
    await this.read();
    const user = { ...this.session.getPrincipal(), ...changes };
    const missing = Object.entries(defaults).filter(([field]) =>
      StringUtils.isEmpty(user[field as keyof User]),
    );
    await this.save({ ...changes, ...Object.fromEntries(missing) });
  }

  savePicture(picture: string): Promise<void> {
    return this.change({ picture }, async (user) => {
      if (!(await this.users.modifyUserImage(user))) throw new Error('The picture was not saved');
    });
  }

  /** One after the other: each change takes the whole record along, and would undo one that is still on its way. */
  private change(wanted: User, send: (user: User) => Promise<unknown>): Promise<void> {
    const isCurrent = this.session.watch();
    const change = waitAtMost(PATIENCE_MS, this.lastChange).then(async () => {
      if (!isCurrent()) throw new Error('The session has ended');
      const changes = { ...receiverChanges(this.session.getPrincipal() ?? {}, wanted), ...wanted };
      await send({ ...this.session.getPrincipal(), ...changes });
      if (isCurrent()) this.session.updatePrincipal({ ...this.session.getPrincipal(), ...changes });
    });
    this.lastChange = change.catch(() => undefined);
    return change;
  }
}
