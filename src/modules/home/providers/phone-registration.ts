import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { AppConfig } from '@/config/config';
import { PurchaseOrderService } from '@/modules/orders/providers/purchase-order-service';
import { UniqueIdService } from '@/modules/security/providers/unique-id-service';
import { UserService } from '@/modules/security/providers/user-service';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { Device } from '@/platform/device';
import { clean } from '@/util/clean';

const { DEVICE_UNIQUE_ID, DEVICE_UNIQUE_ID_REGISTERED, DEVICE_UNIQUE_ID_TYPE, DEVICE_UNIQUE_ID_TYPE_UUID } =
  AppConfig.session;

declare module '@/modules/session/model/session-keys' {
  interface SessionAttributes {
    [AppConfig.session.DEVICE_UNIQUE_ID_REGISTERED]: boolean;
  }
}

/** Registers the customer's phone with the shop: for its purchase lock, and for its notifications. */
@Injectable({ providedIn: 'root' })
export class PhoneRegistration {
  private readonly device = inject(Device);
  private readonly logs = inject(PurchaseOrderService);
  private readonly sessionManager = inject(SessionManagerService);
  private readonly uniqueIds = inject(UniqueIdService);
  private readonly users = inject(UserService);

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
      this.sessionManager.set(DEVICE_UNIQUE_ID_TYPE, DEVICE_UNIQUE_ID_TYPE_UUID);
      const registered = await this.uniqueIds.registerUUID(uuid);
      if (isCurrent()) this.sessionManager.set(DEVICE_UNIQUE_ID_REGISTERED, registered);
    } catch (error) {
      console.error(clean(error));
    }
  }

  /** Stores the phone's push registration with the customer's account. */
  async updateUserFirebaseToken(): Promise<void> {
    const { userId, token } = this.sessionManager.getSession().toModel();
    if (!userId || !token) return;

    const isCurrent = this.sessionManager.getSession().watch();
    const step = `[PUSH_NOTIFICATION] STORE TOKEN ${userId}`;
    const deviceToken = this.sessionManager.getPushNotificationDeviceId();
    if (!deviceToken) {
      const cause = this.sessionManager.getPushNotificationDeviceErr();
      this.logs.addSimpleLog(
        `${step} - ERROR`,
        String(cause ?? 'NO HAY TOKEN, NO HAY PERMISOS PARA ENVIAR PUSH NOTIFICATION'),
      );
      return;
    }
    try {
      // The record is saved as a whole, and the phone's copy may be old or hold the sign-in's few fields only.
      const before = this.sessionManager.getPrincipal();
      const record = await firstValueFrom(this.users.getUser());
      // The answer lacks a change that a screen has saved while it was on its way.
      const now = this.sessionManager.getPrincipal();
      const isChanged = isCurrent() && now !== before && this.sessionManager.get('userInfoUpdated');
      await this.users.modifyUser({ ...(isChanged ? now : record), userId, token, deviceToken });
      const principal = this.sessionManager.getPrincipal();
      if (!principal || !isCurrent()) return;
      this.sessionManager.getSession().updatePrincipal({ ...principal, deviceToken });
      this.logs.addSimpleLog(`${step} `, String(userId));
    } catch (error) {
      this.logs.addSimpleLog(`${step} - ERROR`, JSON.stringify(clean(error)));
    }
  }
}
