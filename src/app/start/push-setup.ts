import { inject, Injectable } from '@angular/core';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { Phone } from '@/platform/phone';
import { PushNotifications } from '@/platform/push-notifications';
import { Events } from '@/util/events';
import { errorText } from '@/util/request-error';

const TOPIC = 'doved';

/** Registers the phone for the shop's notifications. */
@Injectable({ providedIn: 'root' })
export class PushSetup {
  private readonly phone = inject(Phone);
  private readonly push = inject(PushNotifications);
  private readonly sessionManager = inject(SessionManagerService);

  constructor() {
    inject(Events)
      .on('security-customer-left')
      .subscribe(() => void this.renew());
  }

  pushSetup(): Promise<void> {
    return this.take(this.push.register());
  }

  /** Asks for the permission where the phone has not given it, and registers again. */
  async permiso(): Promise<void> {
    const permitted =
      this.phone.isIOS || (await this.push.isPermitted()) || (await this.push.createChannel());
    if (permitted) await this.pushSetup();
  }

  /** The shop knows the former customer's phone by its id, and sends their notices there. */
  private renew(): Promise<void> {
    const id = this.sessionManager.getPushNotificationDeviceId();
    this.sessionManager.setPushNotificationDeviceId(null);
    return this.take(this.push.renew(id));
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
