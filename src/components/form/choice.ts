import { booleanAttribute, ChangeDetectionStrategy, Component, input, output } from '@angular/core';

/**
 * A row with a radio button; the rows of one `name` form a group. The screen keeps the choice.
 *
 * ```html
 * <div class="list" role="radiogroup" aria-label="Motivo">
 *   @for (reason of reasons(); track reason.id) {
 *     <app-choice name="reason" [checked]="reason === chosen()" (chosen)="chosen.set(reason)">
 *       {{ reason.text }}
 *     </app-choice>
 *   }
 * </div>
 * ```
 */
@Component({
  selector: 'app-choice',
  template: `
    <label>
      <input
        type="radio"
        [name]="name()"
        [checked]="checked()"
        [disabled]="disabled()"
        (click)="chosen.emit()"
      />
      <span><ng-content /></span>
    </label>
  `,
  styleUrl: './toggle.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class Choice {
  readonly name = input.required<string>();
  readonly checked = input.required<boolean>();
  readonly disabled = input(false, { transform: booleanAttribute });

  /** Emits on every tap, also on the row that is checked already. */
  readonly chosen = output();
}
