import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  signal,
  viewChild,
} from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonMenu } from '@ionic/angular/ion-menu';
import { Picture } from '@/components/picture/picture';
import { ShopHtml } from '@/components/shop-html/shop-html';
import { TextPipe } from '@/components/text/text';
import { AppConfig } from '@/config/config';
import { OpenOrder } from '@/modules/cart/providers/open-order';
import { ProductHistoryDataSet } from '@/modules/catalogue/providers/product-data-sets';
import { ProductPages } from '@/modules/catalogue/providers/product-pages';
import { NotificationService } from '@/modules/notifications/providers/notification-service';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { Menu } from '@/platform/navigation/menu';
import { Navigation } from '@/platform/navigation/navigation';
import { Events } from '@/util/events';
import { entries, Entry, Open, shortcuts } from './entries';

const { event } = AppConfig;

/** The way to every screen that is not on the home. What it offers follows who is signed in. */
@Component({
  selector: 'app-side-menu',
  imports: [IonContent, IonMenu, Picture, ShopHtml, TextPipe],
  templateUrl: './side-menu.html',
  styleUrl: './side-menu.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SideMenu {
  private readonly events = inject(Events);
  private readonly pages = inject(ProductPages);
  private readonly navigation = inject(Navigation);
  private readonly sessionManager = inject(SessionManagerService);
  private readonly menu = viewChild.required(IonMenu);
  private atRest = Promise.resolve();
  private comeToRest?: () => void;
  protected readonly opensBySwipe = inject(Menu).opensBySwipe;
  protected readonly isOpen = signal(false);

  protected readonly authenticated = computed(() => this.sessionManager.isAuthenticated());
  protected readonly user = computed(() => this.sessionManager.getPrincipal());
  protected readonly name = computed(() => this.user()?.name?.toUpperCase());
  protected readonly defaultPicture = AppConfig.app.defaultProfileImage;
  protected readonly totalNotificationsUnread = inject(NotificationService).unread;

  protected readonly referral = inject(OpenOrder).referral;
  protected readonly shortcuts = shortcuts;

  protected readonly entries = computed(() =>
    entries.filter(
      ({ shownTo, text }) =>
        (!shownTo || shownTo === (this.authenticated() ? 'customer' : 'guest')) &&
        (text !== 'sidebar.discounts' || this.referral().active),
    ),
  );

  constructor() {
    const { arrived } = inject(Menu);
    afterNextRender(() => arrived(this.menu()));
  }

  protected willMove(): void {
    this.atRest = new Promise((resolve) => (this.comeToRest = resolve));
  }

  protected didMove(isOpen: boolean): void {
    this.isOpen.set(isOpen);
    this.comeToRest?.();
  }

  protected async close(): Promise<void> {
    // The menu refuses to close while it slides in, or back after half a push, which would lose a quick press.
    await this.atRest;
    await this.menu().close();
  }

  /** The screen opens while the menu slides out. */
  protected async choose(open: Entry['open']): Promise<void> {
    await this.atRest;
    if (!this.isOpen()) return;
    // Of two presses while the menu slides in, only the first opens its screen.
    this.isOpen.set(false);
    void this.menu().close();
    await (typeof open === 'string' ? this[open]() : this.openCustomPage(open));
  }

  private async openCustomPage(open: Open): Promise<void> {
    // Published only once the home is covered, since its tabs empty their lists on it.
    if (await open(this.navigation, { keepHomeTab: false }))
      this.events.publish(event.SIDEBAR_MENU_OPTION_REQUESTED);
  }

  private async openActiveHome(): Promise<void> {
    this.events.publish(event.SIDEBAR_MENU_OPTION_REQUESTED);
    await this.navigation.popToRoot();
    this.events.publish(event.FLEX_HOME_INITIALIZE);
  }

  private async openProductoHistoryPage(): Promise<void> {
    const dataSet = new ProductHistoryDataSet(this.pages);
    await this.navigation.push(
      'ProductListingPage',
      { dataSet, title: 'Productos Vistos Recientemente' },
      { keepHomeTab: false },
    );
  }
}
