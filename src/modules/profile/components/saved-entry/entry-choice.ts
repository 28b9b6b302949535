import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { Card } from '@/modules/profile/model/card';
import { isDefault } from '@/modules/profile/model/is-default';

/** The card of a saved address or payment option, as one of several to choose from. */
@Component({
  selector: 'app-entry-choice',
  template: `
    <button type="button" [attr.aria-pressed]="checked()" (click)="chosen.emit()">
      <span class="content"><ng-content /></span>
      <i class="radio"></i>
      @if (isDefault(entry())) {
        <span class="default">Predeterminada</span>
      }
    </button>
  `,
  styleUrl: './entry-choice.scss',
  host: { '[class.checked]': 'checked()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EntryChoice {
  readonly checked = input.required<boolean>();
  readonly entry = input.required<Pick<Card, 'default'>>();

  protected readonly isDefault = isDefault;

  readonly chosen = output();
}
