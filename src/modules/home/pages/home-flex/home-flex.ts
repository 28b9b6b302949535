import {
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  inject,
  Injector,
  signal,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { catchError, debounceTime, EMPTY, filter, merge, switchMap, take, timer } from 'rxjs';
import { Header } from '@/components/header/header';
import { Icon } from '@/components/icon/icon';
import { ListState } from '@/components/list-state/list-state';
import { Skeleton } from '@/components/skeleton/skeleton';
import { TabPager } from '@/components/tab-pager/tab-pager';
import { AppConfig } from '@/config/config';
import { CartButton } from '@/modules/cart/components/cart-button/cart-button';
import { PurchaseCountdown } from '@/modules/cart/providers/purchase-countdown';
import { CategoryCachingService, MiSuperCachingService } from '@/modules/catalogue/providers/caching-service';
import { TabEvent } from '@/modules/home/model/tab-settings';
import { HaltedSession } from '@/modules/home/providers/halted-session';
import { HomeFavsDataSet } from '@/modules/home/providers/home-data-sets';
import { PhoneRegistration } from '@/modules/home/providers/phone-registration';
import { NotificationService } from '@/modules/notifications/providers/notification-service';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { Hearts } from '@/modules/wish-lists/providers/hearts';
import { Analytics } from '@/platform/analytics/analytics';
import { Navigation } from '@/platform/navigation/navigation';
import { useScreen } from '@/platform/navigation/use-screen';
import { Events } from '@/util/events';
import { HomeTab, tabsOf } from './home-tabs';
import type { Preload } from './preloads';

const { app, event, session } = AppConfig;

/** The first screen of the shop: a tab for each section that the shop lists. */
@Component({
  selector: 'page-home-flex',
  imports: [CartButton, Header, Icon, ListState, Skeleton, TabPager],
  templateUrl: './home-flex.html',
  styleUrl: './home-flex.scss',
  host: { class: 'ion-page', '[style.background-color]': 'tabColor()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HomeFlexPage {
  private readonly analytics = inject(Analytics);
  private readonly countdown = inject(PurchaseCountdown);
  private readonly destroyRef = inject(DestroyRef);
  private readonly events = inject(Events);
  private readonly favourites = inject(HomeFavsDataSet);
  private readonly haltedSession = inject(HaltedSession);
  private readonly hearts = inject(Hearts);
  private readonly injector = inject(Injector);
  private readonly navigation = inject(Navigation);
  private readonly notifications = inject(NotificationService);
  private readonly phone = inject(PhoneRegistration);
  private readonly sessionManager = inject(SessionManagerService);

  protected readonly event = event;
  protected readonly sections = signal<'loading' | 'failed' | 'read'>('loading');
  protected readonly tabs = signal<readonly HomeTab[]>([]);
  protected readonly activeIndex = signal(0);
  private readonly activeTab = computed(() => this.tabs().at(this.activeIndex()));
  protected readonly tabColor = computed(() => this.activeTab()?.color ?? app.defaultTabColor);

  protected readonly totalNotificationsUnread = this.notifications.unread;

  /** The tab whose screen shows. Events for a tab whose screen is still loading wait for it. */
  private shownTab?: HomeTab;
  private readonly pendingEvents = new Set<TabEvent>();

  constructor() {
    const { isShown } = useScreen({ browserBar: this.tabColor });
    this.loadSections();
    // A new home follows a start or a sign-in, after which the cached prices and hearts may be wrong.
    inject(MiSuperCachingService).clear();
    inject(CategoryCachingService).clear();

    this.events
      .on(event.FLEX_HOME_INITIALIZE)
      .pipe(takeUntilDestroyed())
      .subscribe(() => {
        this.returnToFirstTab();
        // `ionViewWillEnter` does not run for a tab that is already chosen. This event brings that tab to its top.
        this.publishToTab(event.FLEX_HOME_CURRENT_TAB_TABBED);
      });
    this.events
      .on(event.HOME_MAIN_TAB_WILL_ENTER)
      .pipe(take(1), takeUntilDestroyed())
      .subscribe(() => this.after(1000, () => this.reportView()));
    merge(
      this.events.on(event.ITEM_CHANGED_IN_CART_LIST),
      this.events.on(event.ITEM_CHANGED_IN_SAVED_LIST),
      // A favourite that loses its heart on its own tab stays there, so that a slip can be undone.
      this.events
        .on(event.ITEM_CHANGED_IN_WISHLIST_LIST)
        .pipe(
          filter(
            ({ product }) =>
              this.hearts.has(product) || !isShown() || this.activeTab()?.screen !== 'HomeFavsPage',
          ),
        ),
    )
      // A wish list that is deleted changes all its products in one go.
      .pipe(debounceTime(0), takeUntilDestroyed())
      .subscribe(() => void this.reloadFavs());
  }

  ionViewWillEnter(): void {
    void this.phone.storeUniqueDeviceID();
    this.countdown.leaveCheckout();

    if (this.navigation.takeKeepHomeTab()) return;
    this.returnToFirstTab();
  }

  ionViewDidEnter(): void {
    this.preload(2000, 'aisles');
    this.preload(4000, 'categories');
    void this.haltedSession.check();
    if (this.sessionManager.isAuthenticated()) {
      this.after(4000, () => void this.notifications.downloadNotifications());
      this.after(8000, () => void this.phone.updateUserFirebaseToken());
    }
    this.publishToTab(event.FLEX_HOME_CURRENT_TAB_GAIN_FOCUS);
  }

  ionViewWillLeave(): void {
    this.publishToTab(event.FLEX_HOME_CURRENT_TAB_LOST_FOCUS);
  }

  protected loadSections(reload = false): void {
    this.sections.set('loading');
    this.sessionManager
      .getDataSet(session.HOME_SECTIONS, reload)
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe({
        next: (sections) => {
          this.tabs.set(tabsOf(sections));
          this.sections.set('read');
        },
        error: () => this.sections.set('failed'),
      });
  }

  /** The customer has chosen another tab. */
  protected selectTab(index: number): void {
    this.activeIndex.set(index);
    this.after(1000, () => {
      this.reportView();
      if (!this.sessionManager.isAuthenticated()) return;
      this.after(3000, () => void this.notifications.downloadNotifications());
    });
  }

  protected onTabEntered(tab: HomeTab): void {
    this.shownTab = tab;
    const names = new Set([event.FLEX_HOME_TAB_CHANGED, ...this.pendingEvents]);
    this.pendingEvents.clear();
    names.forEach((name) => this.publishToTab(name));
  }

  protected publishToTab(name: TabEvent): void {
    const tab = this.activeTab();
    if (!tab || tab !== this.shownTab) {
      this.pendingEvents.add(name);
      return;
    }
    const { sectionId: activeSectionId, type: tabType, template, templateType } = tab.params.section;
    this.events.publish(name, { color: tab.color, activeSectionId, tabType, template, templateType });
  }

  protected async openSearchLive(): Promise<void> {
    if (await this.navigation.push('LiveSearchPage')) this.publishCovered();
  }

  protected onCartOpened(): void {
    this.publishCovered();
  }

  protected openNotificationsPage(): void {
    void this.navigation.push('NotificationCenterPage', {}, { keepHomeTab: false });
  }

  /** Published only once the home is covered, since the tabs empty their lists on it. */
  private publishCovered(): void {
    this.events.publish(event.SIDEBAR_MENU_OPTION_REQUESTED);
  }

  private returnToFirstTab(): void {
    if (this.activeIndex() === 0) this.publishToTab(event.FLEX_HOME_TAB_CHANGED);
    else this.activeIndex.set(0);
  }

  private async reloadFavs(): Promise<void> {
    this.favourites.reset();
    if (await this.favourites.fetch()) this.publishToTab(event.FLEX_HOME_RESPONSE_TO_FAVS_CHANGE);
  }

  private reportView(): void {
    const name = this.activeTab()?.title;
    if (name) this.analytics.reportView({ name: `Lobby de ${name}`, facebook: { id: name, type: 'Lobby' } });
  }

  /**
   * Loads data for other tabs after a delay. `./preloads` is imported only then, to keep it out of the app's first
   * download. If the import fails, the next visit to the home repeats it.
   */
  private preload(ms: number, what: Preload): void {
    timer(ms)
      .pipe(
        switchMap(() => import('./preloads')),
        catchError(() => EMPTY),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe(({ Preloads }) => this.injector.get(Preloads).load(what));
  }

  /** Runs the step later, unless the home is gone by then. */
  private after(ms: number, step: () => void): void {
    timer(ms).pipe(takeUntilDestroyed(this.destroyRef)).subscribe(step);
  }
}
