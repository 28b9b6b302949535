import { inject, Injectable } from '@angular/core';
import { catchError, finalize, firstValueFrom, map, of, takeUntil } from 'rxjs';
import { AppConfig } from '@/config/config';
import { RESTConfig } from '@/config/rest-config';
import { isUnread, Notification, NotificationMapper } from '@/modules/notifications/model/notification';
import { ShopClient } from '@/modules/session/providers/shop-client';
import { Events } from '@/util/events';
import { DEALS_NOTIFICATIONS, NoticeList, NotificationService } from './notification-service';

/** Tells the shop which notices the customer has seen. */
@Injectable({ providedIn: 'root' })
export class ReadMarks {
  private readonly notifications = inject(NotificationService);
  private readonly shop = inject(ShopClient);

  private readonly sessionEnd = inject(Events).on(AppConfig.event.SESSSION_RESET);
  private readonly underWay = new Set<Notification>();

  /** Marks all unread notices of the list at once. One whose mark fails stays unread for the next time. */
  async markAllAsRead(key: NoticeList): Promise<void> {
    const notices = this.notifications.getStoredNotifications(key) ?? [];
    const unread = notices.filter((notice) => isUnread(notice) && !this.underWay.has(notice));
    await Promise.all(unread.map((notice) => this.mark(key, notice)));
  }

  private async mark(key: NoticeList, notice: Notification): Promise<void> {
    const resource =
      key === DEALS_NOTIFICATIONS
        ? RESTConfig.WS_MARK_NOTIFICATION_OFFER
        : RESTConfig.WS_MARK_NOTIFICATION_AS_READ;
    this.underWay.add(notice);
    const response = this.shop.list(resource, NotificationMapper, notice).pipe(
      map(() => true),
      catchError(() => of(false)),
      takeUntil(this.sessionEnd),
      finalize(() => this.underWay.delete(notice)),
    );
    const isMarked = await firstValueFrom(response, { defaultValue: false });
    const notices = this.notifications.getStoredNotifications(key);
    if (!isMarked || !notices) return;
    this.notifications.storeNotifications(
      key,
      notices.map((other) => (other.uniqueId === notice.uniqueId ? { ...other, read: 'S' } : other)),
    );
  }
}
