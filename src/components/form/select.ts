import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { Icon } from '@/components/icon/icon';
import { controlState } from './control-state';

export interface SelectOption<T> {
  value: T;
  label: string;
}

let count = 0;

/**
 * One of a few options, chosen in the phone's own list.
 *
 * ```html
 * <app-select label="GÉNERO" [control]="form.controls.gender" [options]="[{ value: 'M', label: 'HOMBRE' }]" />
 * ```
 */
@Component({
  selector: 'app-select',
  imports: [Icon, ReactiveFormsModule],
  template: `
    <div
      class="box"
      [class.filled]="isChosen()"
      [class.invalid]="state().invalid"
      [class.locked]="state().disabled"
    >
      <label [for]="id">{{ label() }}</label>
      <select
        class="entry"
        [id]="id"
        [formControl]="control()"
        [attr.autocomplete]="autocomplete()"
        [attr.aria-invalid]="!!state().invalid"
        (change)="chosen.emit(control().value)"
      >
        @for (option of options(); track option.value) {
          <option [ngValue]="option.value">{{ option.label }}</option>
        }
      </select>
      <app-icon name="down" />
    </div>
  `,
  styleUrl: './select.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class Select<T> {
  readonly control = input.required<FormControl<T>>();
  readonly label = input.required<string>();
  readonly options = input.required<readonly SelectOption<T>[]>();
  readonly autocomplete = input<string>();

  /** Emits for the customer's choices, not for values that are set by code. */
  readonly chosen = output<T>();

  protected readonly id = `select-${count++}`;
  protected readonly state = controlState(this.control);
  /** An option may stand for no choice yet: it says what the label does. */
  protected readonly isChosen = computed(() => {
    this.state();
    const { value } = this.control();
    return this.options().some((option) => option.value === value && option.label !== this.label());
  });
}
