import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { Header } from '@/components/header/header';
import { Tab, TabPager } from '@/components/tab-pager/tab-pager';
import { AppConfig } from '@/config/config';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { useScreen } from '@/platform/navigation/use-screen';

/** The order that the history has selected: its summary and its tracking. */
@Component({
  selector: 'page-order-detail',
  imports: [Header, TabPager],
  template: `
    <app-header />
    @if (orderId()) {
      <h1 class="title-bar">Pedido #{{ orderId() }}</h1>
      <app-tab-pager [tabs]="tabs" />
    }
  `,
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OrderDetailPage {
  private readonly sessionManager = inject(SessionManagerService);

  protected readonly orderId = computed(
    () => this.sessionManager.get(AppConfig.order.SELECTED_ORDER)?.order.orderId,
  );
  protected readonly tabs: Tab[] = [
    { title: 'Detalle', screen: 'OrderInfoPage' },
    { title: 'Seguimiento', screen: 'OrderTrackingPage' },
  ];

  constructor() {
    useScreen();
  }
}
