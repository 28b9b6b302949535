import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { AppConfig } from '@/config/config';
import { followedBy } from '@/modules/profile/model/invoice-receiver';
import { UserService } from '@/modules/security/providers/user-service';
import { User } from '@/modules/session/model/user';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { SessionService } from '@/modules/session/providers/session-service';
import { StringUtils } from '@/util/string-utils';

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

  /** Whether the whole record has been read in this session. */
  isComplete(): boolean {
    return !!this.sessionManager.get('userInfoUpdated');
  }

  async read(): Promise<void> {
    const isCurrent = this.session.watch();
    const record = await firstValueFrom(this.users.getUser());
    // Another read may have come first, and a change have been saved since.
    if (!isCurrent() || this.isComplete()) return;
    this.sessionManager.set('userInfoUpdated', true);
    this.session.updatePrincipal({ ...record, ...this.session.toModel() });
  }

  /** Sends the whole record with these changes. */
  save(changes: User): Promise<void> {
    return this.change(changes, (user) => this.users.modifyUser(user));
  }

  /** Sends the whole record with these changes, and with the defaults of the settings that it lacks. */
  saveWithDefaults(changes: User): Promise<void> {
    const user = { ...this.session.getPrincipal(), ...changes };
    const missing = Object.entries(defaults).filter(([field]) =>
      StringUtils.isEmpty(user[field as keyof User]),
    );
    return this.save({ ...changes, ...Object.fromEntries(missing) });
  }

  savePicture(picture: string): Promise<void> {
    return this.change({ picture }, async (user) => {
      if (!(await this.users.modifyUserImage(user))) throw new Error('The picture was not saved');
    });
  }

  private async change(wanted: User, send: (user: User) => Promise<unknown>): Promise<void> {
    const isCurrent = this.session.watch();
    const changes = { ...followedBy(this.session.getPrincipal() ?? {}, wanted), ...wanted };
    await send({ ...this.session.getPrincipal(), ...changes });
    if (isCurrent()) this.session.updatePrincipal({ ...this.session.getPrincipal(), ...changes });
  }
}
