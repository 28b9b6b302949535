/*
 * Shows the customer's notices in three tabs and decides which one is in front at first. The
 * choice rests on the notices already stored when the page is created; only then is a refresh
 * started, beginning with the chosen tab's list. While the page is shown, it also lets a swipe
 * open the side menu.
 */
import { ChangeDetectionStrategy, Component, effect, inject, signal } from '@angular/core';
import { Header } from '@/components/header/header';
import { QuickAccess } from '@/components/quick-access/quick-access';
import { Tab, TabPager } from '@/components/tab-pager/tab-pager';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { isUnread } from '@/modules/notifications/model/notification';
import {
  DEALS_NOTIFICATIONS,
  GENERAL_NOTIFICATIONS,
  NoticeList,
  NotificationService,
  ORDERS_NOTIFICATIONS,
} from '@/modules/notifications/providers/notification-service';
import { Menu } from '@/platform/navigation/menu';
import { Navigation } from '@/platform/navigation/navigation';
import { useScreen } from '@/platform/navigation/use-screen';

/**
 * The position in this array is the tab's index: firstUnreadTab returns it, and the constructor
 * uses it to look up the list to refresh. When several tabs hold unread notices, the earlier one
 * wins.
 */
const tabs: readonly (Tab & { list: NoticeList })[] = [
  { title: 'NOTICIAS', screen: 'NotificationGeneralPage', list: GENERAL_NOTIFICATIONS },
  { title: 'NOVEDADES Y PROMOS', screen: 'NotificationDealsPage', list: DEALS_NOTIFICATIONS },
  { title: 'PEDIDOS', screen: 'NotificationOrdersPage', list: ORDERS_NOTIFICATIONS },
];

/** The customer's notices in three tabs. It opens on the first one that holds something unread. */
@Component({
  selector: 'page-notification-center',
  imports: [Header, QuickAccess, TabPager],
  template: `
    <app-header>
      <button class="text-button" type="button" (click)="navigation.push('NotificationSetupPage')">
        Configurar
      </button>
    </app-header>
    <h1 class="title-bar">Notificaciones</h1>
    <app-tab-pager [tabs]="tabs" [(index)]="index" />
    <i class="edge"></i>
    <app-quick-access (chosen)="viewUtils.handleNavigation($event)" />
  `,
  // A swipe that starts here is the side menu's, not the tabs'.
  styles: '.edge { position: absolute; bottom: 0; left: 0; width: 16px; height: 75%; touch-action: pan-y; }',
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NotificationCenterPage {
  private readonly menu = inject(Menu);
  private readonly notifications = inject(NotificationService);
  protected readonly navigation = inject(Navigation);
  protected readonly viewUtils = inject(ViewUtils);

  protected readonly tabs = tabs;
  /**
   * Has to stay below the notifications field, which firstUnreadTab reads, as fields are
   * initialised in order. It is worked out once, so notices that arrive later do not move the
   * customer to another tab.
   */
  protected readonly index = signal(this.firstUnreadTab());

  constructor() {
    // New notices may have come while the app was in use.
    void this.notifications.refresh(tabs[this.index()]?.list);
    // useScreen is called here, while the page is being constructed, and the effect below follows
    // the signal it returns.
    const { isShown } = useScreen();
    // The flag belongs to the menu, which outlives this page. The cleanup runs before each new run
    // and when the page is destroyed, so the swipe does not stay enabled for other screens.
    effect((onCleanup) => {
      this.menu.opensBySwipe.set(isShown());
      onCleanup(() => this.menu.opensBySwipe.set(false));
    });
  }

  /**
   * A list that is not stored yet counts as having nothing unread. If only PEDIDOS has an unread
   * notice, the result is 2; if no tab has one, findIndex gives -1, which becomes 0, the first
   * tab.
   */
  private firstUnreadTab(): number {
    const index = tabs.findIndex(({ list }) =>
      this.notifications.getStoredNotifications(list)?.some(isUnread),
    );
    return Math.max(index, 0);
  }
}
