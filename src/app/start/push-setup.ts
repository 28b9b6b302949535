import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { Phone } from '@/platform/phone';
import { PushNotifications } from '@/platform/push-notifications';
import { Events } from '@/util/events';
import { errorText } from '@/util/request-error';

const TOPIC = 'doved';
const FORMER_ID = 'formerPushId';

declare module '@/modules/session/model/session-keys' {
  interface StoredValues {
    /** Under which the shop knows the phone of the last customer who has left it. */
    [FORMER_ID]: string;
  }
}

/** Registers the phone for the shop's notifications. */
@Injectable({ providedIn: 'root' })
export class PushSetup {
  private readonly phone = inject(Phone);
  private readonly push = inject(PushNotifications);
  private readonly sessionManager = inject(SessionManagerService);
  private readonly session = this.sessionManager.getSession();
  private renewal?: Promise<string>;

  constructor() {
    inject(Events)
      .on('security-customer-left')
      .subscribe(() => {
        const id = this.sessionManager.getPushNotificationDeviceId();
        this.sessionManager.setPushNotificationDeviceId(null);
        void this.take(this.renew(id));
      });
  }

  pushSetup(): Promise<void> {
    return this.take(this.register());
  }

  /** Asks for the permission where the phone has not given it, and registers again. */
  async permiso(): Promise<void> {
    const permitted =
      this.phone.isIOS || (await this.push.isPermitted()) || (await this.push.createChannel());
    if (permitted) await this.pushSetup();
  }

  /** An id that could not be ended when its customer left is ended now. */
  private async register(): Promise<string> {
    const id = await this.push.register();
    const former = await firstValueFrom(this.session.getItem(FORMER_ID)).catch(() => null);
    return id === former ? this.renew(id) : id;
  }

  /** The shop sends the former customer's notices to the phone for as long as its id holds. */
  private async renew(known: string | null): Promise<string> {
    const id = known ?? (await this.push.register());
    void this.session.storeItem(FORMER_ID, id);
    return (this.renewal ??= this.push.renew(id).finally(() => (this.renewal = undefined)));
  }

  private async take(registration: Promise<string>): Promise<void> {
    try {
      this.sessionManager.setPushNotificationDeviceId(await registration);
      await this.push.subscribe(TOPIC);
    } catch (error) {
      this.sessionManager.setPushNotificationDeviceIdError(JSON.stringify(errorText(error)));
    }
  }
}
