import { inject, Injectable } from '@angular/core';
import { AppConfig } from '@/config/config';
import { PurchaseLog } from '@/modules/orders/providers/purchase-log';
import { ProfileService } from '@/modules/profile/providers/profile-service';
import { UniqueIdService } from '@/modules/security/providers/unique-id-service';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { Device } from '@/platform/device';
import { clean } from '@/util/clean';

const { DEVICE_UNIQUE_ID, DEVICE_UNIQUE_ID_REGISTERED } = AppConfig.session;

declare module '@/modules/session/model/session-keys' {
  interface SessionAttributes {
    [AppConfig.session.DEVICE_UNIQUE_ID_REGISTERED]: boolean;
  }
}

/** Registers the customer's phone with the shop: for its purchase lock, and for its notifications. */
@Injectable({ providedIn: 'root' })
export class PhoneRegistration {
  private readonly device = inject(Device);
  private readonly profile = inject(ProfileService);
  private readonly purchaseLog = inject(PurchaseLog);
  private readonly sessionManager = inject(SessionManagerService);
  private readonly uniqueIds = inject(UniqueIdService);

  /** Once a session; what failed is tried again at the next call. */
  async storeUniqueDeviceID(): Promise<void> {
    if (!this.sessionManager.isAuthenticated()) {
      this.sessionManager.set(DEVICE_UNIQUE_ID_REGISTERED, false);
      return;
    }
    if (this.sessionManager.get(DEVICE_UNIQUE_ID_REGISTERED)) return;

    const isCurrent = this.sessionManager.getSession().watch();
    try {
      const { uuid } = await this.device.info();
      if (!isCurrent()) return;
      this.sessionManager.set(DEVICE_UNIQUE_ID, uuid);
      const registered = await this.uniqueIds.registerUUID(uuid);
      if (isCurrent()) this.sessionManager.set(DEVICE_UNIQUE_ID_REGISTERED, registered);
    } catch (error) {
      console.error(clean(error));
    }
  }

  /** Stores the phone's push registration with the customer's account. */
  async updateUserFirebaseToken(): Promise<void> {
    if (!this.sessionManager.isAuthenticated()) return;
    const { userId } = this.sessionManager.getSession().toModel();
    const step = `[PUSH_NOTIFICATION] STORE TOKEN ${userId}`;
    const deviceToken = this.sessionManager.getPushNotificationDeviceId();
    if (!deviceToken) {
      const cause = this.sessionManager.getPushNotificationDeviceErr();
      this.purchaseLog.addSimpleLog(
        `${step} - ERROR`,
        cause ?? 'NO HAY TOKEN, NO HAY PERMISOS PARA ENVIAR PUSH NOTIFICATION',
      );
      return;
    }
    try {
      if (await this.profile.note({ deviceToken })) this.purchaseLog.addSimpleLog(`${step} `, String(userId));
    } catch (error) {
      this.purchaseLog.addSimpleLog(`${step} - ERROR`, JSON.stringify(clean(error)));
    }
  }
}
