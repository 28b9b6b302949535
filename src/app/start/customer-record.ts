import { inject, Injectable } from '@angular/core';
import { OpenOrder } from '@/modules/cart/providers/open-order';
import { NotificationService } from '@/modules/notifications/providers/notification-service';
import { ProfileService } from '@/modules/profile/providers/profile-service';
import { User } from '@/modules/session/model/user';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';

/** After a sign-in, the customer's whole record takes the place of the few fields that came with it. */
@Injectable({ providedIn: 'root' })
export class CustomerRecord {
  private readonly cart = inject(OpenOrder);
  private readonly notifications = inject(NotificationService);
  private readonly profile = inject(ProfileService);
  private readonly sessionManager = inject(SessionManagerService);

  async initUserData(signedIn: User | null): Promise<void> {
    // Until then the principal holds the sign-in's few fields, also for a customer who was signed in before.
    this.sessionManager.set('userInfoUpdated', false);
    try {
      await this.profile.read();
    } catch {
      return;
    }
    void this.cart.fetchActiveOrder();
    void this.notifications.downloadNotifications();
    const deviceToken = this.sessionManager.getPushNotificationDeviceId();
    this.profile.note({ deviceToken, appleToken: signedIn?.appleToken }).catch(() => undefined);
  }
}
