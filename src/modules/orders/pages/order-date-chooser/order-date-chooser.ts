import 'cally';
import { ChangeDetectionStrategy, Component, computed, CUSTOM_ELEMENTS_SCHEMA, signal } from '@angular/core';
import { Icon } from '@/components/icon/icon';
import { Sheet } from '@/components/sheet/sheet';
import { DateRange } from '@/modules/orders/model/date-range';
import { ignoreSecondTap } from '@/platform/navigation/double-tap';
import { Overlay } from '@/platform/navigation/overlay';
import { DateUtils, MONTH_LABELS } from '@/util/date-utils';

const FIRST_YEAR = 2015;

/**
 * A calendar on which the customer taps the first and the last day of a range. Days pass to and from it as
 * "YYYY-MM-DD": its own dates are in UTC, a day off in the evening.
 */
@Component({
  selector: 'page-order-date-chooser',
  imports: [Icon, Sheet],
  templateUrl: './order-date-chooser.html',
  styleUrl: './order-date-chooser.scss',
  schemas: [CUSTOM_ELEMENTS_SCHEMA],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OrdersDateChooserPage {
  readonly overlay = new Overlay<{ result: DateRange }>();

  protected readonly months = MONTH_LABELS;
  protected readonly firstDay = `${FIRST_YEAR}-01-01`;
  private readonly now = new Date();
  protected readonly today = DateUtils.toISODate(this.now);
  protected readonly years = Array.from(
    { length: this.now.getFullYear() - FIRST_YEAR + 1 },
    (_, index) => this.now.getFullYear() - index,
  );

  /** A day of the month that shows. */
  protected readonly focusedDay = signal(this.today);
  protected readonly shown = computed(() => DateUtils.parseISODate(this.focusedDay()));
  /** "first/last"; empty until both days have been tapped. */
  protected readonly dateRange = signal('');

  protected isAhead(year: number, month: number): boolean {
    return new Date(year, month) > this.now;
  }

  protected show(year: number, month: number): void {
    this.focusedDay.set(this.isAhead(year, month) ? this.today : DateUtils.toISODate(new Date(year, month)));
  }

  protected begin(): void {
    // The second tap of a double tap would make the first day the last one, too.
    ignoreSecondTap();
    this.dateRange.set('');
  }

  protected setDate(): void {
    const [from, to] = this.dateRange().split('/').map(DateUtils.parseISODate);
    if (from && to) void this.overlay.close({ result: { from, to } });
  }
}
