import { inject, Injectable, signal } from '@angular/core';
import { concat, defer, forkJoin, last, map, Observable, of, switchMap, takeUntil, tap, timer } from 'rxjs';
import { AppConfig } from '@/config/config';
import { RESTConfig } from '@/config/rest-config';
import {
  dealOf,
  isUnread,
  Notification,
  NotificationMapper,
} from '@/modules/notifications/model/notification';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { ShopClient } from '@/modules/session/providers/shop-client';
import { Events } from '@/util/events';
import { StringUtils } from '@/util/string-utils';
import { OffersService } from './offers-service';

const { event } = AppConfig;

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
  }
}

const aMonthBefore = (now: Date) => now.setMonth(now.getMonth() - 1);
const startOfMonth = (now: Date) => new Date(now.getFullYear(), now.getMonth()).getTime();

/** The shop's notices to the signed-in customer. They are fetched once a session and kept in memory. */
@Injectable({ providedIn: 'root' })
export class NotificationService {
  private readonly events = inject(Events);
  private readonly offers = inject(OffersService);
  private readonly sessionManager = inject(SessionManagerService);
  private readonly shop = inject(ShopClient);

  private readonly sessionEnd = this.events.on(event.SESSSION_RESET);
  private readonly state = signal<'idle' | 'started' | 'failed'>('idle');
  private readonly count = signal(0);

  /** How many notices were unread at the last count, for the badges. */
  readonly unread = this.count.asReadonly();
  /** What has become of this session's download. */
  readonly status = this.state.asReadonly();

  constructor() {
    this.sessionEnd.subscribe(() => {
      this.state.set('idle');
      this.updateUnreadCounter();
    });
  }

  /** Fetches the notices if that is still to do, also after a failure, and then counts the unread ones. */
  downloadNotifications(): void {
    if (!this.sessionManager.isAuthenticated()) return;
    const isRetry = this.state() === 'failed';
    const download = this.state() === 'started' ? timer(2000) : concat(this.download(), timer(1000));
    this.state.set('started');
    download.pipe(last(), takeUntil(this.sessionEnd)).subscribe({
      next: () => this.updateUnreadCounter(),
      error: () => {
        this.state.set('failed');
        // A list that keeps failing must not hide the news in the others.
        if (isRetry) this.updateUnreadCounter();
      },
    });
  }

  /** Null until the list has arrived. Templates and computed signals follow it. */
  getStoredNotifications(key: NoticeList): Notification[] | null {
    return this.sessionManager.get(key);
  }

  storeNotifications(key: NoticeList, notices: Notification[]): void {
    this.sessionManager.set(key, notices);
  }

  updateUnreadCounter(): void {
    const unread = LISTS.flatMap((key) => this.getStoredNotifications(key) ?? []).filter(isUnread);
    this.count.set(unread.length);
  }

  /** The points that the customer has earned in this calendar month. */
  getNotificationPoints(): Observable<Notification[]> {
    return this.query(RESTConfig.WS_CONSULT_NOTIFICATION_POINTS, startOfMonth, '1');
  }

  getNotificationOffers(): Observable<Notification[]> {
    return this.query(RESTConfig.WS_CONSULT_NOTIFICATION_OFFERS, aMonthBefore);
  }

  /** One list after the other: what the customer is looking at comes first. */
  private download(): Observable<unknown> {
    const store = (key: NoticeList) =>
      tap((notices: Notification[]) => this.storeNotifications(key, notices));
    return concat(
      this.query(RESTConfig.WS_CHECK_NOTIFICATION, aMonthBefore).pipe(store(GENERAL_NOTIFICATIONS)),
      this.query(RESTConfig.WS_CONSULT_NOTIFICATION_ORDERS, aMonthBefore).pipe(store(ORDERS_NOTIFICATIONS)),
      this.getDeals().pipe(store(DEALS_NOTIFICATIONS)),
    );
  }

  /** The notices from `since` until now. */
  private query(resource: string, since: (now: Date) => number, type?: string): Observable<Notification[]> {
    return defer(() => {
      const finishDate = Date.now();
      const startDate = since(new Date(finishDate));
      return this.shop.list(resource, NotificationMapper, { startDate, finishDate, type });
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
