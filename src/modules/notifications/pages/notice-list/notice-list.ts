import { DatePipe } from '@angular/common';
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  ElementRef,
  inject,
  input,
  linkedSignal,
  OnInit,
} from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { Icon } from '@/components/icon/icon';
import { ListState } from '@/components/list-state/list-state';
import { Picture } from '@/components/picture/picture';
import { ShopHtml } from '@/components/shop-html/shop-html';
import { settings } from '@/config/settings';
import { isUnread, Notification } from '@/modules/notifications/model/notification';
import { NotificationDealsDataSet } from '@/modules/notifications/providers/notification-deals-data-set';
import {
  DEALS_NOTIFICATIONS,
  GENERAL_NOTIFICATIONS,
  NotificationService,
  ORDERS_NOTIFICATIONS,
} from '@/modules/notifications/providers/notification-service';
import { OffersService } from '@/modules/notifications/providers/offers-service';
import { ReadMarks } from '@/modules/notifications/providers/read-marks';
import { Navigation } from '@/platform/navigation/navigation';
import { pauseTaps } from '@/platform/navigation/tap-pause';
import { useScreen } from '@/platform/navigation/use-screen';
import { succeeds } from '@/util/succeeds';

const lists = {
  general: GENERAL_NOTIFICATIONS,
  deals: DEALS_NOTIFICATIONS,
  orders: ORDERS_NOTIFICATIONS,
} as const;

/** A list counts as seen once it has been in front for so long. */
const SEEN_AFTER_MS = 500;

/** A tab of the notification centre. */
@Component({
  selector: 'page-notice-list',
  imports: [DatePipe, Icon, IonContent, ListState, Picture, ShopHtml],
  templateUrl: './notice-list.html',
  styleUrl: './notice-list.scss',
  host: { class: 'ion-page', '[style.--banner-shape]': 'bannerShape' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NoticeListPage implements OnInit {
  private readonly marks = inject(ReadMarks);
  private readonly navigation = inject(Navigation);
  private readonly offers = inject(OffersService);
  protected readonly service = inject(NotificationService);
  private readonly screen = useScreen();
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  protected readonly bannerShape = settings.bannerShape;

  readonly kind = input.required<keyof typeof lists>();

  protected readonly list = computed(() => lists[this.kind()]);
  protected readonly notifications = computed(() => this.service.getStoredNotifications(this.list()));
  /** A notice is marked as read long before a screen reader comes to it: it is heard to be unread until the next visit. */
  protected readonly unread = linkedSignal<readonly Notification[], readonly Notification['uniqueId'][]>({
    source: () => (this.screen.isShown() && this.notifications()) || [],
    computation: (notices, previous) =>
      notices
        .filter((notice) => isUnread(notice) || previous?.value.includes(notice.uniqueId))
        .map(({ uniqueId }) => uniqueId),
  });

  constructor() {
    effect((onCleanup) => {
      if (!this.screen.isShown() || !this.notifications()) return;
      const timer = setTimeout(() => void this.marks.markAllAsRead(this.list()), SEEN_AFTER_MS);
      onCleanup(() => clearTimeout(timer));
    });
  }

  ngOnInit(): void {
    // The notification centre loads the lists one after the other. The list of a tab that the customer opens does not
    // wait for its turn, and is requested again if its last request has failed.
    void this.service.download(this.list());
  }

  /**
   * A picture of another shape than its placeholder moves the notices below it. Its own notice and those below it
   * ignore taps until half a second after the picture is drawn, so that no tap opens the wrong notice.
   */
  protected async pauseWhereMoved(picture: HTMLImageElement): Promise<void> {
    if (picture.naturalWidth / picture.naturalHeight === this.bannerShape) return;
    const notices = [...this.host.querySelectorAll('article')];
    const moved = notices.slice(notices.findIndex((notice) => notice.contains(picture)));
    await pauseTaps(moved, succeeds(picture.decode()));
    await pauseTaps(moved);
  }

  protected async fireOpenOffer({ uniqueId }: Notification, press: Event): Promise<void> {
    if (this.kind() !== 'deals') return;
    // A tap anywhere on the card opens the offer's products, so the browser must not follow a link in the text.
    press.preventDefault();
    const dataSet = new NotificationDealsDataSet(this.offers, uniqueId);
    await this.navigation.push('ProductListingPage', { dataSet, title: 'NOVEDADES Y PROMOS' });
  }
}
