import { ChangeDetectionStrategy, Component, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { Icon } from '@/components/icon/icon';

/** The field that stays above a list of places and narrows it. */
@Component({
  selector: 'app-finder-search',
  imports: [Icon, TranslatePipe],
  template: `
    <app-icon name="search" />
    <input
      #entry
      type="search"
      autocomplete="off"
      autocorrect="off"
      [placeholder]="'general.search' | translate"
      [attr.aria-label]="'general.search' | translate"
      (input)="typed.emit(entry.value)"
    />
  `,
  styleUrl: './finder-search.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FinderSearch {
  readonly typed = output<string>();
}
