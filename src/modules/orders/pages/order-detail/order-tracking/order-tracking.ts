/*
 * Reads the tracking steps of one order from one of two services, chosen by the order's delivery
 * company. The resource does the first load, and rereadWhenBack gets the same read method for
 * loads after a return to the screen, so both apply the same filter and the same check of an empty
 * answer.
 */
import { DatePipe, UpperCasePipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { map, Observable } from 'rxjs';
import { Icon } from '@/components/icon/icon';
import { ListState } from '@/components/list-state/list-state';
import { rereadWhenBack } from '@/modules/core/providers/reread-when-back';
import { ListedOrder } from '@/modules/orders/model/listed-order';
import { PurchaseOrderTrackingEntry } from '@/modules/orders/model/tracking';
import { OrderPlaceholder } from '@/modules/orders/pages/order-placeholder';
import { PurchaseOrderService } from '@/modules/orders/providers/purchase-order-service';
import { useScreen } from '@/platform/navigation/use-screen';
import { confirmEmpty } from '@/util/confirm-empty';

/**
 * One filled field of the three is enough to keep an entry; an entry with none of them has nothing
 * to tell and is dropped.
 */
const isFilled = ({ trackingStatus, trackingStatusDescription, comment }: PurchaseOrderTrackingEntry) =>
  !!(trackingStatus || trackingStatusDescription || comment);

/** The steps that an order has been through, as the shop or the postal service reports them. */
@Component({
  selector: 'page-order-tracking',
  imports: [DatePipe, Icon, IonContent, ListState, OrderPlaceholder, UpperCasePipe],
  templateUrl: './order-tracking.html',
  styleUrl: './order-tracking.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OrderTrackingPage {
  private readonly purchaseOrders = inject(PurchaseOrderService);

  readonly order = input.required<ListedOrder>();

  /**
   * The comparison is exact: any other company, or none, takes the shop's own tracking.
   */
  protected readonly isPostal = computed(() => this.order().order.deliveryCompany === 'CCR');
  protected readonly tracking = rxResource({ stream: () => this.read() });

  constructor() {
    rereadWhenBack(useScreen().isShown, this.tracking, () => this.read());
  }

  /**
   * Builds a new request on each call, so a reread asks the service again. The blank entries go
   * before confirmEmpty, so that an answer made up of blank entries reaches it as an empty list
   * and not as a filled one.
   */
  private read(): Observable<PurchaseOrderTrackingEntry[]> {
    const { order } = this.order();
    const entries = this.isPostal()
      ? this.purchaseOrders.trackPurchaseOrderViaCCR(order)
      : this.purchaseOrders.trackPurchaseOrder(order);
    return entries.pipe(
      map((entries) => entries.filter(isFilled)),
      confirmEmpty(),
    );
  }
}
