/*
 * Shows one placed order under a heading with its number, split over two tabs. The order comes in
 * as an input and goes unchanged to both tab screens, so neither has to fetch it. Without an
 * authenticated session the header stands alone.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { Header } from '@/components/header/header';
import { Tab, TabPager } from '@/components/tab-pager/tab-pager';
import { ListedOrder } from '@/modules/orders/model/listed-order';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { useScreen } from '@/platform/navigation/use-screen';

/** A placed order: its summary and its tracking. */
@Component({
  selector: 'page-order-detail',
  imports: [Header, TabPager],
  template: `
    <app-header />
    @if (sessionManager.isAuthenticated()) {
      <h1 class="title-bar">Pedido #{{ order().order.orderId }}</h1>
      <app-tab-pager [tabs]="tabs()" />
    }
  `,
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OrderDetailPage {
  protected readonly sessionManager = inject(SessionManagerService);

  readonly order = input.required<ListedOrder>();

  protected readonly tabs = computed<Tab[]>(() => {
    // Both tabs share this object. Its key has to match the required order input of OrderInfoPage
    // and OrderTrackingPage.
    const params = { order: this.order() };
    return [
      { title: 'Detalle', screen: 'OrderInfoPage', params },
      { title: 'Seguimiento', screen: 'OrderTrackingPage', params },
    ];
  });

  constructor() {
    useScreen();
  }
}
