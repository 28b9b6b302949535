import { inject, Injectable } from '@angular/core';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { Phone } from '@/platform/phone';
import { PushNotifications } from '@/platform/push-notifications';
import { errorText } from '@/util/request-error';

const TOPIC = 'doved';

/** Registers the phone for the shop's notifications. */
@Injectable({ providedIn: 'root' })
export class PushSetup {
  private readonly phone = inject(Phone);
  private readonly push = inject(PushNotifications);
  private readonly sessionManager = inject(SessionManagerService);

  async pushSetup(): Promise<void> {
    try {
      this.sessionManager.setPushNotificationDeviceId(await this.push.register());
      await this.push.subscribe(TOPIC);
    } catch (error) {
      this.sessionManager.setPushNotificationDeviceIdError(JSON.stringify(errorText(error)));
    }
  }

  /** Asks for the permission where the phone has not given it, and registers again. */
  async permiso(): Promise<void> {
    const permitted =
      this.phone.isIOS || (await this.push.isPermitted()) || (await this.push.createChannel());
    if (permitted) await this.pushSetup();
  }
}
