import { booleanAttribute, ChangeDetectionStrategy, Component, input } from '@angular/core';
import { Unavailable } from '@/components/unavailable/unavailable';

/** The wide button that submits its form. While `busy` it shows a spinner and ignores presses. */
@Component({
  selector: 'app-submit',
  imports: [Unavailable],
  template: `
    <button class="button" type="submit" [unavailable]="disabled() || busy()" [attr.aria-busy]="busy()">
      <ng-content />
    </button>
  `,
  styleUrl: './submit.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class Submit {
  readonly busy = input(false);
  readonly disabled = input(false, { transform: booleanAttribute });
}
