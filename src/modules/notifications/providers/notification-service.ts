import { computed, inject, Injectable } from '@angular/core';
import {
  catchError,
  defaultIfEmpty,
  defer,
  firstValueFrom,
  forkJoin,
  map,
  Observable,
  of,
  switchMap,
} from 'rxjs';
import { RESTConfig } from '@/config/rest-config';
import { Offer } from '@/modules/catalogue/model/offer';
import {
  dealOf,
  isUnread,
  Notification,
  NotificationMapper,
} from '@/modules/notifications/model/notification';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { ShopClient } from '@/modules/session/providers/shop-client';
import { StringUtils } from '@/util/string-utils';
import { OffersService } from './offers-service';

/** The session's attributes that hold the three lists. */
export const GENERAL_NOTIFICATIONS = 'quobi-generalNotifications';
export const ORDERS_NOTIFICATIONS = 'quobi-ordersNotifications';
export const DEALS_NOTIFICATIONS = 'quobi-dealsNotifications';
const LISTS = [GENERAL_NOTIFICATIONS, ORDERS_NOTIFICATIONS, DEALS_NOTIFICATIONS] as const;

export type NoticeList = (typeof LISTS)[number];

declare module '@/modules/session/model/session-keys' {
  interface SessionAttributes {
    [GENERAL_NOTIFICATIONS]: Notification[];
    [ORDERS_NOTIFICATIONS]: Notification[];
    [DEALS_NOTIFICATIONS]: Notification[];
    notificationsDownload: 'started' | 'failed';
  }
}

const aMonthBefore = (now: Date) => now.setMonth(now.getMonth() - 1);
const startOfMonth = (now: Date) => new Date(now.getFullYear(), now.getMonth()).getTime();

/** The shop's notices to the signed-in customer. They are fetched once a session and kept in memory. */
@Injectable({ providedIn: 'root' })
export class NotificationService {
  private readonly offers = inject(OffersService);
  private readonly sessionManager = inject(SessionManagerService);
  private readonly shop = inject(ShopClient);

  /** What has become of this session's download. */
  readonly status = computed(() => this.sessionManager.get('notificationsDownload') ?? 'idle');
  /** How many notices are unread, for the badges. */
  readonly unread = computed(
    () => LISTS.flatMap((key) => this.getStoredNotifications(key) ?? []).filter(isUnread).length,
  );

  /** Fetches the notices if that is still to do, also after a failure. What the customer is looking at comes first. */
  async downloadNotifications(): Promise<void> {
    if (!this.sessionManager.isAuthenticated() || this.status() === 'started') return;
    const isCurrent = this.sessionManager.getSession().watch();
    const fetch = async (key: NoticeList, list: Observable<Notification[]>) => {
      const notices = await firstValueFrom(list);
      if (!isCurrent()) throw new Error('The session has ended');
      this.storeNotifications(key, notices);
    };
    this.sessionManager.set('notificationsDownload', 'started');
    try {
      await fetch(GENERAL_NOTIFICATIONS, this.query(RESTConfig.WS_CHECK_NOTIFICATION, aMonthBefore));
      await fetch(ORDERS_NOTIFICATIONS, this.query(RESTConfig.WS_CONSULT_NOTIFICATION_ORDERS, aMonthBefore));
      await fetch(DEALS_NOTIFICATIONS, this.getDeals());
    } catch {
      if (isCurrent()) this.sessionManager.set('notificationsDownload', 'failed');
    }
  }

  /** Null until the list has arrived. Templates and computed signals follow it. */
  getStoredNotifications(key: NoticeList): Notification[] | null {
    return this.sessionManager.get(key);
  }

  storeNotifications(key: NoticeList, notices: Notification[]): void {
    this.sessionManager.set(key, notices);
  }

  /** The points that the customer has earned in this calendar month. */
  getNotificationPoints(): Observable<Notification[]> {
    return this.query(RESTConfig.WS_CONSULT_NOTIFICATION_POINTS, startOfMonth, '1');
  }

  /** Nothing calls it. */
  getNotificationOffers(): Observable<Notification[]> {
    return this.query(RESTConfig.WS_CONSULT_NOTIFICATION_OFFERS, aMonthBefore);
  }

  /** The notices from `since` until now. */
  private query(resource: string, since: (now: Date) => number, type?: string): Observable<Notification[]> {
    return defer(() => {
      const finishDate = Date.now();
      const startDate = since(new Date(finishDate));
      return this.shop.list(resource, NotificationMapper, { startDate, finishDate, type });
    }).pipe(map((notices) => notices.filter(({ uniqueId }) => StringUtils.isNotEmpty(uniqueId))));
  }

  /** The shop's offers, each with its products. One whose products cannot be read has none. */
  private getDeals(): Observable<Notification[]> {
    const withProducts = (offer: Offer) =>
      this.offers.getOfferDetail(offer.offerId).pipe(
        catchError(() => of([])),
        map((details) => ({ ...dealOf(offer), details })),
      );
    return this.offers.getOffers().pipe(
      map((offers) => offers.filter(({ offerId }) => StringUtils.isNotEmpty(offerId))),
      switchMap((offers) => forkJoin(offers.map(withProducts))),
      defaultIfEmpty([]),
    );
  }
}
