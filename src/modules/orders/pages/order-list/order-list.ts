/*
 * Lists a customer's orders for a chosen range of days, or for the last six months when none is
 * chosen. The user, the visit and the range decide when the resource loads, and fetchOrders builds
 * the request from the range and the kind of list. Each order is wrapped in a ListedOrder, which
 * can load its lines later and is handed on to the next screen. A reread passes lines that have
 * already loaded to the new wrappers, so that cards do not lose their pictures.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, linkedSignal } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { map, Observable } from 'rxjs';
import { ListState } from '@/components/list-state/list-state';
import { Near } from '@/components/near/near';
import { QuickAccess } from '@/components/quick-access/quick-access';
import { AppConfig } from '@/config/config';
import { rereadWhenBack } from '@/modules/core/providers/reread-when-back';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { boundsOf, DateRange, lastSixMonths, rangeLabel } from '@/modules/orders/model/date-range';
import { ListedOrder } from '@/modules/orders/model/listed-order';
import { OrderPlaceholder } from '@/modules/orders/pages/order-placeholder';
import { PurchaseOrderService } from '@/modules/orders/providers/purchase-order-service';
import { ProfileHeader } from '@/modules/profile/components/profile-header/profile-header';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { Navigation } from '@/platform/navigation/navigation';
import { useScreen } from '@/platform/navigation/use-screen';
import { confirmEmpty } from '@/util/confirm-empty';
import { textOf } from '@/util/texts';
import { OrderCard } from './order-card';

const { DELIVERED, RECEIVED_STATUS } = AppConfig.order;

const HISTORY_VIEW = { name: 'Pantalla de Historial de Pedidos', facebook: { id: 'Historial de Pedidos' } };

/** The customer's orders of a range of days: all that were placed, or the delivered ones to review. */
@Component({
  selector: 'page-order-list',
  imports: [IonContent, ListState, Near, OrderCard, OrderPlaceholder, ProfileHeader, QuickAccess],
  templateUrl: './order-list.html',
  styleUrl: './order-list.scss',
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OrderListPage {
  private readonly navigation = inject(Navigation);
  private readonly purchaseOrders = inject(PurchaseOrderService);
  private readonly sessionManager = inject(SessionManagerService);
  protected readonly viewUtils = inject(ViewUtils);
  private readonly screen = useScreen({ analytics: () => (this.isHistory() ? HISTORY_VIEW : undefined) });

  readonly kind = input.required<'history' | 'reviews'>();

  protected readonly isHistory = computed(() => this.kind() === 'history');
  private readonly userId = computed(() => this.sessionManager.getPrincipal()?.userId);
  /** The history loads once, the orders to review on every return. */
  private readonly visit = computed(() => (this.isHistory() ? 1 : this.screen.visits()));

  /** It ends with the customer's session. */
  private readonly chosenRange = linkedSignal<unknown, DateRange | undefined>({
    source: this.userId,
    // A change of the user id runs this again and clears the range, so the next customer does not
    // start with the range of the one before.
    computation: () => undefined,
  });

  protected readonly dateLabel = computed(() => {
    const range = this.chosenRange();
    return range ? rangeLabel(range) : textOf('messages.lastSixMonths');
  });

  protected readonly orderList = rxResource({
    // Undefined keeps the resource from loading, as when no user is signed in. So a missing range
    // needs a value of its own, 'recent'. The visit is read here so that a new visit to the
    // reviews loads them again even though the range is the same.
    params: () => (this.userId() && this.visit() ? (this.chosenRange() ?? 'recent') : undefined),
    stream: () => this.fetchOrders(),
  });

  constructor() {
    // Uses the same fetchOrders as the resource, so a reread keeps the chosen range and the
    // filters.
    rereadWhenBack(this.screen.isShown, this.orderList, () => this.fetchOrders());
  }

  protected async openCalendar(): Promise<void> {
    const answer = await this.navigation.openModal('OrdersDateChooserPage');
    // No answer means that the calendar was closed without a choice; the range then stays as it
    // is.
    if (answer) this.chosenRange.set(answer.result);
  }

  protected showDetails(order: ListedOrder): void {
    // The load starts before the push and is not waited for. The next screen gets the same object
    // and sees the lines arrive, or can ask for them again after a failure.
    order.loadDetails();
    void this.navigation.push(this.isHistory() ? 'OrderDetailPage' : 'ReviewOrderDetailPage', { order });
  }

  private fetchOrders(): Observable<ListedOrder[]> {
    // The six months are worked out at each request, so a list that stays open for days does not
    // keep an old range.
    const range = this.chosenRange() ?? lastSixMonths();
    const search = { orderStatus: this.isHistory() ? null : DELIVERED, ...boundsOf(range) };
    // Taken before the request goes out, because these orders hold the lines to carry over. A list
    // that failed or has not loaded counts as empty.
    const shown = this.orderList.hasValue() ? this.orderList.value() : [];
    // Runs when the answer arrives, so lines that loaded in the meantime are carried over too. An
    // order that was not on the list gets undefined and starts without lines.
    const linesOf = (id: unknown) => shown.find(({ order }) => order.orderId === id)?.details();
    return this.purchaseOrders.getPurchaseOrders(search).pipe(
      map((orders) =>
        orders
          .filter(({ orderId, orderStatus }) => orderId && orderStatus !== RECEIVED_STATUS)
          .map((order) => {
            // Preparing this request sends nothing yet: a list of twenty orders does not cause
            // twenty more requests. The ListedOrder holds it until its lines are asked for.
            const request = this.purchaseOrders.getPurchaseOrderDetail(order);
            return new ListedOrder(order, request, linesOf(order.orderId));
          }),
      ),
      confirmEmpty(),
    );
  }
}
