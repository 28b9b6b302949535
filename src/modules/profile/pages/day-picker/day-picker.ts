import { ChangeDetectionStrategy, Component, computed, inject, input, OnInit } from '@angular/core';
import { NonNullableFormBuilder, ReactiveFormsModule } from '@angular/forms';
import { Select } from '@/components/form/select';
import { Submit } from '@/components/form/submit';
import { Sheet } from '@/components/sheet/sheet';
import { Overlay } from '@/platform/navigation/overlay';
import { MONTH_LABELS } from '@/util/date-utils';

const range = (from: number, to: number) =>
  Array.from({ length: to - from + 1 }, (_, index) => ({ value: from + index, label: String(from + index) }));

const partsOf = (date: Date) => ({
  day: date.getDate(),
  month: date.getMonth(),
  year: date.getFullYear(),
});

/**
 * Chooses a day between two others that lie a year or more apart. All of them are local midnights, and it closes with
 * that of the chosen one.
 */
@Component({
  selector: 'page-day-picker',
  imports: [ReactiveFormsModule, Select, Sheet, Submit],
  template: `
    <app-sheet [heading]="heading()" closing="Cancelar">
      <form [formGroup]="form" (ngSubmit)="close()">
        <app-select
          label="Día"
          [control]="form.controls.day"
          [options]="days"
          (chosen)="choose({ day: $event })"
        />
        <app-select
          label="Mes"
          [control]="form.controls.month"
          [options]="months"
          (chosen)="choose({ month: $event })"
        />
        <app-select
          label="Año"
          [control]="form.controls.year"
          [options]="years()"
          (chosen)="choose({ year: $event })"
        />
        <app-submit>OK</app-submit>
      </form>
    </app-sheet>
  `,
  styles: `
    app-sheet {
      --sheet-height: auto;
    }

    form {
      display: grid;
      grid-template-columns: 12fr 14fr 15fr;
      gap: var(--space-s);
    }

    app-submit {
      grid-column: 1 / -1;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DayPickerPage implements OnInit {
  readonly heading = input.required<string>();
  readonly day = input.required<Date>();
  readonly first = input.required<Date>();
  readonly last = input.required<Date>();
  readonly overlay = new Overlay<number>();

  protected readonly form = inject(NonNullableFormBuilder).group({ day: 1, month: 0, year: 0 });
  protected readonly days = range(1, 31);
  protected readonly months = MONTH_LABELS.map((label, value) => ({ value, label }));
  protected readonly years = computed(() =>
    range(this.first().getFullYear(), this.last().getFullYear()).reverse(),
  );
  /** The customer's last choices. The form may show another day: a chosen 31 is 30 in April, and 31 again in May. */
  private wanted = this.form.getRawValue();

  ngOnInit(): void {
    const [day, first, last] = [this.day(), this.first(), this.last()];
    this.choose(partsOf(day < first ? first : day > last ? last : day));
  }

  protected choose(part: Partial<typeof this.wanted>): void {
    this.wanted = { ...this.wanted, ...part };
    const { day, month, year } = this.wanted;
    // Takes the month's last day if the month is too short for the chosen day.
    const inYear = (year: number) =>
      new Date(year, month, Math.min(day, new Date(year, month + 1, 0).getDate()));
    const date = inYear(year);
    // A date before `first` moves to the next year, and a date after `last` to the year before.
    const move = date < this.first() ? 1 : date > this.last() ? -1 : 0;
    this.form.setValue(partsOf(inYear(year + move)));
  }

  protected close(): void {
    const { year, month, day } = this.form.getRawValue();
    void this.overlay.close(new Date(year, month, day).getTime());
  }
}
