import { DatePipe, UpperCasePipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { map, Observable } from 'rxjs';
import { Icon } from '@/components/icon/icon';
import { ListState } from '@/components/list-state/list-state';
import { AppConfig } from '@/config/config';
import { rereadWhenBack } from '@/modules/core/providers/reread-when-back';
import { PurchaseOrder } from '@/modules/orders/model/purchase-order';
import { PurchaseOrderTrackingEntry } from '@/modules/orders/model/tracking';
import { OrderPlaceholder } from '@/modules/orders/pages/order-placeholder';
import { PurchaseOrderService } from '@/modules/orders/providers/purchase-order-service';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { useScreen } from '@/platform/navigation/use-screen';
import { confirmEmpty } from '@/util/confirm-empty';

const isFilled = ({ trackingStatus, trackingStatusDescription, comment }: PurchaseOrderTrackingEntry) =>
  !!(trackingStatus || trackingStatusDescription || comment);

/** The steps that the selected order has been through, as the shop or the postal service reports them. */
@Component({
  selector: 'page-order-tracking',
  imports: [DatePipe, Icon, IonContent, ListState, OrderPlaceholder, UpperCasePipe],
  templateUrl: './order-tracking.html',
  styleUrl: './order-tracking.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OrderTrackingPage {
  private readonly purchaseOrders = inject(PurchaseOrderService);
  private readonly order = inject(SessionManagerService).get(AppConfig.order.SELECTED_ORDER)?.order;

  protected readonly isPostal = this.order?.deliveryCompany === 'CCR';
  protected readonly tracking = rxResource({
    params: () => this.order,
    stream: ({ params: order }) => this.read(order),
  });

  constructor() {
    const { order } = this;
    if (order) rereadWhenBack(useScreen().isShown, this.tracking, () => this.read(order));
  }

  private read(order: PurchaseOrder): Observable<PurchaseOrderTrackingEntry[]> {
    const entries = this.isPostal
      ? this.purchaseOrders.trackPurchaseOrderViaCCR(order)
      : this.purchaseOrders.trackPurchaseOrder(order);
    return entries.pipe(
      map((entries) => entries.filter(isFilled)),
      confirmEmpty(),
    );
  }
}
