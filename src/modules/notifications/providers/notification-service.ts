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
  tap,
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
import { refreshWhenBack } from '@/platform/outdated';
import { confirmEmpty } from '@/util/confirm-empty';
import { StringUtils } from '@/util/string-utils';
import { OffersService } from './offers-service';

/** The session's attributes that hold the three lists. */
export const GENERAL_NOTIFICATIONS = 'quobi-generalNotifications';
export const ORDERS_NOTIFICATIONS = 'quobi-ordersNotifications';
export const DEALS_NOTIFICATIONS = 'quobi-dealsNotifications';
const LISTS = [GENERAL_NOTIFICATIONS, ORDERS_NOTIFICATIONS, DEALS_NOTIFICATIONS] as const;

export type NoticeList = (typeof LISTS)[number];

type ListStatus = 'awaited' | 'read' | 'failed';

declare module '@/modules/session/model/session-keys' {
  interface SessionAttributes {
    [GENERAL_NOTIFICATIONS]: Notification[];
    [ORDERS_NOTIFICATIONS]: Notification[];
    [DEALS_NOTIFICATIONS]: Notification[];
    noticesRead: Partial<Record<NoticeList, ListStatus>>;
  }
}

const aMonthBefore = (now: Date) => now.setMonth(now.getMonth() - 1);
const startOfMonth = (now: Date) => new Date(now.getFullYear(), now.getMonth()).getTime();

/** The shop's notices to the signed-in customer, in lists that are kept in memory. */
@Injectable({ providedIn: 'root' })
export class NotificationService {
  private readonly offers = inject(OffersService);
  private readonly sessionManager = inject(SessionManagerService);
  private readonly shop = inject(ShopClient);

  /** The latest offers, with their products, and whether the session in which they came still runs. */
  private known = { isCurrent: () => false, deals: [] as Notification[] };

  private readonly requests: Record<NoticeList, () => Observable<Notification[]>> = {
    [GENERAL_NOTIFICATIONS]: () => this.query(RESTConfig.WS_CHECK_NOTIFICATION, aMonthBefore),
    [ORDERS_NOTIFICATIONS]: () => this.query(RESTConfig.WS_CONSULT_NOTIFICATION_ORDERS, aMonthBefore),
    [DEALS_NOTIFICATIONS]: () => this.getDeals(),
  };

  /** The latest request for each list, for callers that want a list while it is on its way. */
  private readonly pending = new Map<NoticeList, Promise<void>>();

  /** How many notices are unread, for the badges. */
  readonly unread = computed(
    () => LISTS.flatMap((key) => this.getStoredNotifications(key) ?? []).filter(isUnread).length,
  );

  constructor() {
    // A customer who comes back because of a push notification looks for its notice in these lists.
    refreshWhenBack(
      () => this.awaited().length === 0,
      () => this.refresh(),
    );
  }

  /**
   * Reads all lists again, beginning with `first`. While a request is still running, reads only the lists that are not
   * read yet. The old notices stay until the response, and after a failure.
   */
  async refresh(first?: NoticeList): Promise<void> {
    if (this.awaited().length === 0) this.sessionManager.clear('noticesRead');
    await this.downloadNotifications(first);
  }

  /** Reads the lists that have not been read yet, one after the other, beginning with `first`. */
  async downloadNotifications(first: NoticeList = GENERAL_NOTIFICATIONS): Promise<void> {
    for (const key of new Set([...this.awaited(), first, ...LISTS])) await this.download(key);
  }

  /** Reads one list, unless it has been read. A call while the list is on its way waits for the running request. */
  async download(key: NoticeList): Promise<void> {
    const status = this.statusOf(key);
    if (status === 'awaited') return this.pending.get(key);
    if (status === 'read' || !this.sessionManager.isAuthenticated()) return;
    const request = this.read(key);
    this.pending.set(key, request);
    return request;
  }

  /** After a failure, the list stays as it was. */
  private async read(key: NoticeList): Promise<void> {
    const isCurrent = this.sessionManager.getSession().watch();
    this.setStatus(key, 'awaited');
    const notices = await firstValueFrom(this.requests[key]().pipe(confirmEmpty())).catch(() => null);
    if (!isCurrent()) return;
    if (notices) this.storeNotifications(key, this.withMarks(key, notices));
    this.setStatus(key, notices ? 'read' : 'failed');
  }

  /** What has become of the latest attempt to read the list. */
  statusOf(key: NoticeList): ListStatus | undefined {
    return this.sessionManager.get('noticesRead')?.[key];
  }

  /** Null until the list has arrived. Templates and computed signals that call this follow the list. */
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

  /** Returns the notices about offers. No screen uses this request of the shop yet. */
  getNotificationOffers(): Observable<Notification[]> {
    return this.query(RESTConfig.WS_CONSULT_NOTIFICATION_OFFERS, aMonthBefore);
  }

  private awaited(): NoticeList[] {
    return LISTS.filter((key) => this.statusOf(key) === 'awaited');
  }

  private setStatus(key: NoticeList, status: ListStatus): void {
    this.sessionManager.set('noticesRead', { ...this.sessionManager.get('noticesRead'), [key]: status });
  }

  /**
   * Marks the notices as read that the customer has read while the list was on its way. The response may still have
   * them as unread.
   */
  private withMarks(key: NoticeList, notices: Notification[]): Notification[] {
    const marked = this.getStoredNotifications(key)?.filter(({ read }) => read === 'S') ?? [];
    const ids = new Set(marked.map(({ uniqueId }) => uniqueId));
    return notices.map((notice) => (ids.has(notice.uniqueId) ? { ...notice, read: 'S' } : notice));
  }

  /** The notices from `since` until the end of the day: the phone's clock may be slow. */
  private query(resource: string, since: (now: Date) => number, type?: string): Observable<Notification[]> {
    return defer(() => {
      const startDate = since(new Date());
      const finishDate = new Date().setHours(23, 59, 59, 999);
      return this.shop.list(resource, NotificationMapper, { startDate, finishDate, type });
    }).pipe(map((notices) => notices.filter(({ uniqueId }) => StringUtils.isNotEmpty(uniqueId))));
  }

  /** Reads the offers, and the products of each new offer. Known products are kept, as these responses are large. */
  private getDeals(): Observable<Notification[]> {
    const isCurrent = this.sessionManager.getSession().watch();
    const known = this.known.isCurrent() ? this.known.deals : [];
    const withProducts = (offer: Offer) => {
      const details = known.find(({ uniqueId }) => uniqueId === offer.offerId)?.details;
      const products = details
        ? of(details)
        : this.offers.getOfferDetail(offer.offerId).pipe(catchError(() => of(undefined)));
      return products.pipe(map((details) => ({ ...dealOf(offer), details })));
    };
    return this.offers.getOffers().pipe(
      map((offers) => offers.filter(({ offerId }) => StringUtils.isNotEmpty(offerId))),
      switchMap((offers) => forkJoin(offers.map(withProducts))),
      defaultIfEmpty([]),
      tap((deals) => (this.known = { isCurrent, deals })),
    );
  }
}
