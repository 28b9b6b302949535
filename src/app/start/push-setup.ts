import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { AppConfig } from '@/config/config';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { Phone } from '@/platform/phone';
import { PushNotifications } from '@/platform/push-notifications';
import { Events } from '@/util/events';
import { errorText } from '@/util/request-error';

const TOPIC = 'doved';
const MUST_END_ID = 'mustEndPushId';

declare module '@/modules/session/model/session-keys' {
  interface StoredLastingValues {
    /** Whether the phone may still have the id under which the shop knows a customer who has left. */
    [MUST_END_ID]: boolean;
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
      .on(AppConfig.event.CUSTOMER_LEFT)
      .subscribe(() => {
        this.sessionManager.setPushNotificationDeviceId(null);
        void this.session.storeItem(MUST_END_ID, true);
        void this.pushSetup();
      });
  }

  pushSetup(): Promise<void> {
    return this.take(this.register());
  }

  /** Asks for the permission where the phone has not given it, and registers again. */
  async permiso(): Promise<void> {
    if (this.phone.isIOS || (await this.push.requestPermission())) await this.pushSetup();
  }

  /**
   * Resolves to the phone's push id. After a sign-out, the phone gets a new id, since the shop still sends the former
   * customer's notifications to the old one. If that fails, the next start tries again.
   */
  private async register(): Promise<string> {
    const id = await this.push.register();
    const mustEnd = await firstValueFrom(this.session.getItem(MUST_END_ID)).catch(() => null);
    return mustEnd ? (this.renewal ??= this.renew(id).finally(() => (this.renewal = undefined))) : id;
  }

  private async renew(old: string): Promise<string> {
    const id = await this.push.renew(old);
    if (id !== old) void this.session.removeItem(MUST_END_ID);
    return id;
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
