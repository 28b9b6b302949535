import { inject, Injectable } from '@angular/core';
import { OpenOrder } from '@/modules/cart/providers/open-order';
import { NotificationService } from '@/modules/notifications/providers/notification-service';
import { UserService } from '@/modules/security/providers/user-service';
import { User } from '@/modules/session/model/user';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';

/** After a sign-in, the customer's whole record takes the place of the few fields that came with it. */
@Injectable({ providedIn: 'root' })
export class CustomerRecord {
  private readonly cart = inject(OpenOrder);
  private readonly notifications = inject(NotificationService);
  private readonly sessionManager = inject(SessionManagerService);
  private readonly users = inject(UserService);

  initUserData(signedIn: User | null): void {
    const { userId, token } = this.sessionManager.getSession().toModel();
    const isCurrent = this.sessionManager.getSession().watch();
    // Until then the principal holds the sign-in's few fields, also for a customer who was signed in before.
    this.sessionManager.clear('userInfoUpdated');
    this.users.getUser().subscribe({
      next: (record) => {
        if (!isCurrent() || !userId || !token) return;
        const deviceToken = this.sessionManager.getPushNotificationDeviceId();
        // A screen may have read the record and saved a change of it while this answer was on its way.
        const latest = this.sessionManager.get('userInfoUpdated')
          ? this.sessionManager.getPrincipal()
          : record;
        const user: User = { ...latest, userId, token, appleToken: signedIn?.appleToken };
        if (deviceToken) {
          user.deviceToken = deviceToken;
          this.users.modifyUser(user).catch(() => undefined);
        }
        void this.cart.fetchActiveOrder();
        this.sessionManager.set('userInfoUpdated', true);
        this.sessionManager.getSession().updatePrincipal(user);
        void this.notifications.downloadNotifications();
      },
      error: () => {
        if (isCurrent()) this.sessionManager.set('userInfoUpdated', false);
      },
    });
  }
}
