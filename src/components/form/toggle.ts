import { booleanAttribute, ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';

/**
 * A row with a switch, or with a `checkbox`. Its text stands between its tags.
 *
 * ```html
 * <app-toggle [control]="form.controls.isDefault">PREDETERMINADA</app-toggle>
 * ```
 */
@Component({
  selector: 'app-toggle',
  imports: [ReactiveFormsModule],
  template: `
    <label>
      <span><ng-content /></span>
      <input
        type="checkbox"
        [class.switch]="!checkbox()"
        [attr.role]="checkbox() ? null : 'switch'"
        [formControl]="control()"
        (change)="changed.emit(control().value)"
      />
    </label>
  `,
  styleUrl: './toggle.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class Toggle {
  readonly control = input.required<FormControl<boolean>>();
  readonly checkbox = input(false, { transform: booleanAttribute });

  /** Emits for the customer's taps, not for values that are set by code. */
  readonly changed = output<boolean>();
}
