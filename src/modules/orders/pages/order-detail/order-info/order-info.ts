/*
 * Shows what is known of one order and fills in the rest from three lookups: the saved address,
 * the freight and the payment card. Each lookup reads a whole list and picks the row whose id the
 * order carries. A lookup that finds nothing gives undefined and not an error, so one failure does
 * not disturb the others. The order itself is an input and is not loaded here.
 */
import { DatePipe, UpperCasePipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { catchError, map, Observable, of, switchMap } from 'rxjs';
import { ListState } from '@/components/list-state/list-state';
import { Picture } from '@/components/picture/picture';
import { TitledCard } from '@/components/titled-card/titled-card';
import { AppConfig } from '@/config/config';
import { OrderTotals } from '@/modules/orders/components/order-totals/order-totals';
import { ListedLine, ListedOrder } from '@/modules/orders/model/listed-order';
import { paymentSummary } from '@/modules/orders/model/payment-summary';
import { productOf } from '@/modules/orders/model/purchase-order-detail';
import { OrderPlaceholder } from '@/modules/orders/pages/order-placeholder';
import { FreightService } from '@/modules/orders/providers/freight-service';
import { ShippingAddress } from '@/modules/profile/model/shipping-address';
import { GeoZoneService } from '@/modules/profile/providers/geo-zone-service';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { useMoney } from '@/modules/session/providers/use-money';
import { Navigation } from '@/platform/navigation/navigation';
import { DateUtils } from '@/util/date-utils';
import { StringUtils } from '@/util/string-utils';

const { DELIVERY_ADDRESS, PAYMENT_OPTION } = AppConfig.session;

/**
 * Finds a row by its id. Emits undefined when the row is missing or the request fails: the screen then shows the
 * order's own fields.
 */
function rowById<T>(rows: Observable<T[]>, key: keyof T, id: unknown): Observable<T | undefined> {
  // An id that is empty, null or 0 finds nothing, so it cannot match a row whose own key is just
  // as empty. A failed request becomes one undefined value, which keeps the resources built on
  // this out of their error state.
  return rows.pipe(
    map((list) => (id ? list.find((row) => row[key] === id) : undefined)),
    catchError(() => of(undefined)),
  );
}

/** An order's lines and amounts, where it goes and how it was paid. */
@Component({
  selector: 'page-order-info',
  imports: [
    DatePipe,
    IonContent,
    ListState,
    OrderPlaceholder,
    OrderTotals,
    Picture,
    TitledCard,
    UpperCasePipe,
  ],
  templateUrl: './order-info.html',
  styleUrl: './order-info.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OrderInfoPage {
  private readonly freights = inject(FreightService);
  private readonly navigation = inject(Navigation);
  private readonly sessionManager = inject(SessionManagerService);
  private readonly zones = inject(GeoZoneService);

  readonly order = input.required<ListedOrder>();

  protected readonly money = useMoney({ spaced: true });
  protected readonly record = computed(() => this.order().order);
  protected readonly isCCRDeliveredOrder = computed(() =>
    StringUtils.isNotEmpty(this.record().ccrSubsidiaryName),
  );
  /**
   * The record's own amounts plus a flag for untaxed products. The flag is undefined until the
   * lines are there, and only a tax of exactly 0 sets it: a line with no tax value does not count.
   */
  protected readonly amounts = computed(() => {
    const lines = this.order().details();
    return { ...this.record(), hasExcentProducts: lines?.some(({ tax }) => tax === 0) };
  });
  protected readonly deliveryDateLabel = computed(() => {
    const { deliveryDate } = this.record();
    // A missing date is passed on as it is, because new Date(null) would give a day in 1970.
    return deliveryDate && DateUtils.getLongDateFormat(new Date(deliveryDate));
  });

  /**
   * An order with a ccrSubsidiaryName goes to that branch, so no saved address is looked up for
   * it. The stream has no params, so it runs once and does not follow later changes of the order.
   */
  protected readonly selectedAddress = rxResource({
    stream: () => (this.isCCRDeliveredOrder() ? of(undefined) : this.fetchAddress()),
  });
  protected readonly selectedFreight = rxResource({
    stream: () => rowById(this.freights.consultFreight(), 'freightId', this.record().freightId),
  });
  private readonly selectedCard = rxResource({
    stream: () => rowById(this.sessionManager.refreshDataSet(PAYMENT_OPTION), 'cardId', this.record().cardId),
  });
  /**
   * Computed first without a card, then again once selectedCard has its row. An unknown card stays
   * undefined, and the summary then rests on the record alone.
   */
  protected readonly payment = computed(() => paymentSummary(this.record(), this.selectedCard.value()));

  protected openProduct(line: ListedLine): void {
    void this.navigation.push('ProductDetailPage', { product: productOf(line) });
  }

  /**
   * Two checks precede the place names: the id has to be among the saved addresses, and wentTo has
   * to accept that address. If either fails, the result is undefined and no place names are
   * requested.
   */
  private fetchAddress() {
    return rowById(
      this.sessionManager.refreshDataSet(DELIVERY_ADDRESS),
      'directionId',
      this.record().addressId,
    ).pipe(
      switchMap((address) => (address && this.wentTo(address) ? this.withPlace(address) : of(undefined))),
    );
  }

  /**
   * Whether the order went to this saved address. The customer may have edited the address since, so the order's own
   * address text has to contain it. An order without such a text counts as sent there.
   */
  private wentTo({ direction }: ShippingAddress): boolean {
    const { addressDescription: own } = this.record();
    // With the order text "Escazú, Calle 5, casa 2", a saved direction " Calle 5, casa 2 " matches
    // after trimming, while "Calle 6" does not. The comparison is case-sensitive, and a saved
    // address without a direction matches only when the order has no text.
    return StringUtils.isEmpty(own) || (!!direction && !!own?.includes(direction.trim()));
  }

  /**
   * Names ['A', 'B', 'C'] with the direction "Calle 5" give "C, B, A, Calle 5"; empty parts leave
   * no stray comma. The error is caught before the map, so when the names fail to load, the
   * direction and the phone still show.
   */
  private withPlace(address: ShippingAddress) {
    return this.zones.loadPlaceNames(address).pipe(
      catchError(() => of<string[]>([])),
      map((names) => ({
        text: [...names.reverse(), address.direction].filter(Boolean).join(', '),
        phone: address.phone,
      })),
    );
  }
}
