import { inject, Injectable } from '@angular/core';
import { concat, defer, forkJoin, last, map, Observable, of, switchMap, takeUntil, tap, timer } from 'rxjs';
import { AppConfig } from '@/config/config';
import { RESTConfig } from '@/config/rest-config';
import { dealOf, Notification, NotificationMapper } from '@/modules/notifications/model/notification';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { ShopClient } from '@/modules/session/providers/shop-client';
import { Events } from '@/util/events';
import { StringUtils } from '@/util/string-utils';
import { OffersService } from './offers-service';

const { app, event } = AppConfig;

/** The session's attributes that hold the three lists. */
const GENERAL_NOTIFICATIONS = 'quobi-generalNotifications';
const ORDERS_NOTIFICATIONS = 'quobi-ordersNotifications';
const DEALS_NOTIFICATIONS = 'quobi-dealsNotifications';
const LISTS = [GENERAL_NOTIFICATIONS, ORDERS_NOTIFICATIONS, DEALS_NOTIFICATIONS] as const;

declare module '@/modules/session/model/session-keys' {
  interface SessionAttributes {
    [GENERAL_NOTIFICATIONS]: Notification[];
    [ORDERS_NOTIFICATIONS]: Notification[];
    [DEALS_NOTIFICATIONS]: Notification[];
  }
}

/** The shop's notices to the signed-in customer. They are fetched once a session and kept in memory. */
@Injectable({ providedIn: 'root' })
export class NotificationService {
  private readonly events = inject(Events);
  private readonly offers = inject(OffersService);
  private readonly sessionManager = inject(SessionManagerService);
  private readonly shop = inject(ShopClient);

  private readonly sessionEnd = this.events.on(event.SESSSION_RESET);
  private downloaded = false;

  constructor() {
    this.sessionEnd.subscribe(() => {
      this.downloaded = false;
      this.updateUnreadCounter();
    });
  }

  /** Fetches the notices if that is still to do, and then publishes how many are unread. */
  downloadNotifications(): void {
    if (!this.sessionManager.isAuthenticated()) return;
    const download = this.downloaded ? timer(2000) : concat(this.download(), timer(1000));
    this.downloaded = true;
    download.pipe(last(), takeUntil(this.sessionEnd)).subscribe({
      next: () => this.updateUnreadCounter(),
      // The next call tries again.
      error: () => (this.downloaded = false),
    });
  }

  updateUnreadCounter(): void {
    const unread = LISTS.flatMap((key) => this.sessionManager.get(key) ?? []).filter(
      ({ read }) => read === app.defaultNO,
    );
    this.events.publish(event.NOTIFICATIONS_PROCESSED, unread.length);
  }

  /** One list after the other: what the customer is looking at comes first. */
  private download(): Observable<unknown> {
    const store = (key: (typeof LISTS)[number]) =>
      tap((notices: Notification[]) => this.sessionManager.set(key, notices));
    return concat(
      this.getNotifications(RESTConfig.WS_CHECK_NOTIFICATION).pipe(store(GENERAL_NOTIFICATIONS)),
      this.getNotifications(RESTConfig.WS_CONSULT_NOTIFICATION_ORDERS).pipe(store(ORDERS_NOTIFICATIONS)),
      this.getDeals().pipe(store(DEALS_NOTIFICATIONS)),
    );
  }

  /** The notices of the last month. */
  private getNotifications(resource: string): Observable<Notification[]> {
    return defer(() => {
      const now = new Date();
      const finishDate = now.getTime();
      const startDate = now.setMonth(now.getMonth() - 1);
      return this.shop.list(resource, NotificationMapper, { startDate, finishDate });
    }).pipe(map((notices) => notices.filter(({ uniqueId }) => StringUtils.isNotEmpty(uniqueId))));
  }

  /** The shop's offers, each with its products. */
  private getDeals(): Observable<Notification[]> {
    return this.offers.getOffers().pipe(
      map((offers) => offers.filter(({ offerId }) => StringUtils.isNotEmpty(offerId))),
      switchMap((offers) =>
        offers.length === 0
          ? of([])
          : forkJoin(
              offers.map((offer) =>
                this.offers
                  .getOfferDetail(offer.offerId)
                  .pipe(map((details) => ({ ...dealOf(offer), details }))),
              ),
            ),
      ),
    );
  }
}
