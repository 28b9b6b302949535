import { ChangeDetectionStrategy, Component, computed, inject, input, signal, OnInit } from '@angular/core';
import { NonNullableFormBuilder, ReactiveFormsModule } from '@angular/forms';
import { Select } from '@/components/form/select';
import { Submit } from '@/components/form/submit';
import { Sheet } from '@/components/sheet/sheet';
import { Overlay } from '@/platform/navigation/overlay';
import { birthDay, MONTHS } from './birth-day';

const FIRST_YEAR = 1950;

const range = (from: number, to: number, label: (value: number) => string = String) =>
  Array.from({ length: to - from + 1 }, (_, index) => ({ value: from + index, label: label(from + index) }));

/** A day between 1950 and today. It closes with the local midnight of that day. */
@Component({
  selector: 'page-birth-date',
  imports: [ReactiveFormsModule, Select, Sheet, Submit],
  template: `
    <app-sheet heading="CUMPLEAÑOS" closing="Cancelar">
      <form [formGroup]="form" (ngSubmit)="overlay.close(chosen().getTime())">
        <app-select label="Día" [control]="form.controls.day" [options]="days()" (chosen)="adjust()" />
        <app-select label="Mes" [control]="form.controls.month" [options]="months()" (chosen)="adjust()" />
        <app-select label="Año" [control]="form.controls.year" [options]="years" (chosen)="adjust()" />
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
      grid-template-columns: 4fr 5fr 5fr;
      gap: var(--space-s);
    }

    app-submit {
      grid-column: 1 / -1;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BirthDatePage implements OnInit {
  private readonly today = new Date(new Date().setHours(0, 0, 0, 0));

  readonly birthDate = input<number | null>();
  readonly overlay = new Overlay<number>();

  protected readonly form = inject(NonNullableFormBuilder).group({ day: 1, month: 0, year: FIRST_YEAR });
  protected readonly chosen = signal(this.today);
  protected readonly years = range(FIRST_YEAR, this.today.getFullYear()).reverse();
  protected readonly months = computed(() =>
    range(0, this.lastDay(this.chosen().getFullYear(), 11).getMonth(), (month) => MONTHS[month]),
  );
  protected readonly days = computed(() =>
    range(1, this.lastDay(this.chosen().getFullYear(), this.chosen().getMonth()).getDate()),
  );

  ngOnInit(): void {
    const day = birthDay(this.birthDate()) ?? this.today;
    this.choose(Math.max(day.getFullYear(), FIRST_YEAR), day.getMonth(), day.getDate());
  }

  protected adjust(): void {
    const { year, month, day } = this.form.getRawValue();
    this.choose(year, month, day);
  }

  /** A day that its month does not have, or that lies ahead, becomes the last one before it. */
  private choose(year: number, month: number, day: number): void {
    const date = earlier(new Date(year, month, day), this.lastDay(year, month));
    this.chosen.set(date);
    this.form.setValue({ day: date.getDate(), month: date.getMonth(), year: date.getFullYear() });
  }

  private lastDay(year: number, month: number): Date {
    return earlier(new Date(year, month + 1, 0), this.today);
  }
}

const earlier = (first: Date, second: Date): Date => (first < second ? first : second);
