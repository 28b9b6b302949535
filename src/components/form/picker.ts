import { booleanAttribute, ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { Icon } from '@/components/icon/icon';

/**
 * A field whose value is chosen on another screen.
 *
 * ```html
 * <app-picker label="Cantón" [value]="canton()?.name" placeholder="(SELECCIONE)" (opened)="selectCanton()" />
 * ```
 */
@Component({
  selector: 'app-picker',
  imports: [Icon],
  template: `
    <button
      class="box"
      type="button"
      [class.filled]="value() || placeholder()"
      [class.invalid]="invalid()"
      [class.locked]="disabled()"
      [disabled]="disabled()"
      [attr.aria-invalid]="invalid()"
      (click)="opened.emit()"
    >
      <span class="label">{{ label() }}</span>&ngsp;
      <span class="entry" [class.empty]="!value()">{{ value() || placeholder() }}</span>
      <app-icon name="forward" />
    </button>
  `,
  styleUrl: './select.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class Picker {
  readonly label = input.required<string>();
  readonly value = input<string | null>();
  readonly placeholder = input<string>();
  readonly disabled = input(false, { transform: booleanAttribute });
  /** Outlines the field in red. */
  readonly invalid = input(false);

  readonly opened = output();
}
