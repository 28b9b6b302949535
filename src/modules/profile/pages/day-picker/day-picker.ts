import {
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  input,
  linkedSignal,
  OnInit,
} from '@angular/core';
import { NonNullableFormBuilder, ReactiveFormsModule } from '@angular/forms';
import { Select } from '@/components/form/select';
import { Submit } from '@/components/form/submit';
import { Sheet } from '@/components/sheet/sheet';
import { Overlay } from '@/platform/navigation/overlay';
import { MONTH_LABELS } from '@/util/date-utils';

const range = (from: number, to: number, label: (value: number) => string = String) =>
  Array.from({ length: to - from + 1 }, (_, index) => ({ value: from + index, label: label(from + index) }));

/** Chooses a day between two others. All of them are local midnights, and it closes with that of the chosen one. */
@Component({
  selector: 'page-day-picker',
  imports: [ReactiveFormsModule, Select, Sheet, Submit],
  template: `
    <app-sheet [heading]="heading()" closing="Cancelar">
      <form [formGroup]="form" (ngSubmit)="overlay.close(chosen().getTime())">
        <app-select label="Día" [control]="form.controls.day" [options]="days()" (chosen)="adjust()" />
        <app-select label="Mes" [control]="form.controls.month" [options]="months()" (chosen)="adjust()" />
        <app-select label="Año" [control]="form.controls.year" [options]="years()" (chosen)="adjust()" />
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
  protected readonly chosen = linkedSignal(() => this.within(this.day()));
  protected readonly years = computed(() =>
    range(this.first().getFullYear(), this.last().getFullYear()).reverse(),
  );
  protected readonly months = computed(() => {
    const year = this.chosen().getFullYear();
    const [from, to] = [new Date(year, 0, 1), new Date(year, 11, 31)].map((day) =>
      this.within(day).getMonth(),
    );
    return range(from, to, (month) => MONTH_LABELS[month]);
  });
  protected readonly days = computed(() => {
    const [year, month] = [this.chosen().getFullYear(), this.chosen().getMonth()];
    const [from, to] = [new Date(year, month, 1), new Date(year, month + 1, 0)].map((day) =>
      this.within(day).getDate(),
    );
    return range(from, to);
  });

  ngOnInit(): void {
    this.show(this.chosen());
  }

  /** A day that its month does not have becomes the month's last one. */
  protected adjust(): void {
    const { year, month, day } = this.form.getRawValue();
    this.chosen.set(this.within(earlier(new Date(year, month, day), new Date(year, month + 1, 0))));
    this.show(this.chosen());
  }

  private show(date: Date): void {
    this.form.setValue({ day: date.getDate(), month: date.getMonth(), year: date.getFullYear() });
  }

  private within(day: Date): Date {
    return day < this.first() ? this.first() : earlier(day, this.last());
  }
}

const earlier = (first: Date, second: Date): Date => (first < second ? first : second);
