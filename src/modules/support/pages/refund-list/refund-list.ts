import { DatePipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject, signal, WritableSignal } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { map, Observable } from 'rxjs';
import { Header } from '@/components/header/header';
import { Icon } from '@/components/icon/icon';
import { ListState } from '@/components/list-state/list-state';
import { rereadWhenBack } from '@/modules/core/providers/reread-when-back';
import { lastSixMonths } from '@/modules/orders/model/date-range';
import { RefundOrder } from '@/modules/support/model/refund';
import { RefundService } from '@/modules/support/providers/refund-service';
import { useScreen } from '@/platform/navigation/use-screen';
import { confirmEmpty } from '@/util/confirm-empty';

interface Entry {
  id: symbol;
  refund: RefundOrder;
  show: WritableSignal<boolean>;
}

/** The customer's recent refunds; each unfolds to its state. */
@Component({
  selector: 'page-refund-list',
  imports: [DatePipe, Header, Icon, IonContent, ListState],
  templateUrl: './refund-list.html',
  styleUrl: './refund-list.scss',
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RefundListPage {
  private readonly refunds = inject(RefundService);
  private readonly screen = useScreen();

  protected readonly list = rxResource({
    params: () => this.screen.visits() || undefined,
    stream: () => this.fetchRefunds(),
  });

  constructor() {
    rereadWhenBack(this.screen.isShown, this.list, () => this.fetchRefunds());
  }

  private fetchRefunds(): Observable<Entry[]> {
    // What is unfolded stays so when the list is read again. A refund may have several rows, even equal ones.
    const former = new Set(this.list.hasValue() ? this.list.value() : []);
    const toEntry = (refund: RefundOrder): Entry => {
      const same = [...former].find((entry) => entry.refund.refundId === refund.refundId);
      if (same) former.delete(same);
      return same ? { ...same, refund } : { id: Symbol(), refund, show: signal(false) };
    };
    const { from, to } = lastSixMonths();
    return this.refunds.getRefundOrderList({ startDate: from.getTime(), finishDate: to.getTime() }).pipe(
      map((rows) => rows.filter(({ refundId }) => refundId).map(toEntry)),
      confirmEmpty(),
    );
  }
}
