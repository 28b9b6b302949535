/*
 * Shows the notification it is given: the message in a row, and the products below it in a grid of
 * tiles. The products are computed from the notification, so a new one refreshes both. Without a
 * notification only the header and the title remain.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { Header } from '@/components/header/header';
import { Icon } from '@/components/icon/icon';
import { settings } from '@/config/settings';
import { canBeShown } from '@/modules/datasets/data-set';
import { Notification } from '@/modules/notifications/model/notification';
import { TileGrid } from '@/modules/product/components/tile-grid/tile-grid';
import { useScreen } from '@/platform/navigation/use-screen';

/**
 * One deal with the products that came with it. Not in use: a tap on a deal shows its products in `ProductListingPage`.
 */
@Component({
  selector: 'page-deal-detail',
  imports: [Header, Icon, IonContent, TileGrid],
  template: `
    <app-header />
    <h1 class="title-bar">NOVEDADES Y PROMOS</h1>
    <ion-content>
      @if (notification(); as item) {
        <div class="list">
          <p class="list-row">
            <app-icon [name]="item.read === 'S' ? 'tag' : 'bell'" />
            <span>
              @if (item.read !== 'S') {
                <span class="visually-hidden">Sin leer:</span>
              }
              <b>{{ item.message }}</b>
            </span>
          </p>
        </div>
        <app-tile-grid [products]="products()" [badge]="badge" />
      }
    </ion-content>
  `,
  styles: '.list { margin: var(--space-m) var(--space-m) 0; }',
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NotificationDeailsDetailPage {
  /**
   * In the template a `read` other than 'S', a missing one included, counts as unread and gives
   * the bell and the hidden label.
   */
  readonly notification = input<Notification>();

  /**
   * A missing notification and one without `details` both end as an empty array, so the grid gets
   * a list either way. Rows that `canBeShown` rejects are dropped here, before the grid sees them.
   */
  protected readonly products = computed(() => this.notification()?.details?.filter(canBeShown) ?? []);
  protected readonly badge = settings.promotionBadge;

  constructor() {
    // Called for what it sets up; its result is not needed here.
    useScreen();
  }
}
