import { ChangeDetectionStrategy, Component, output } from '@angular/core';
import { Icon } from '@/components/icon/icon';
import { TextPipe } from '@/components/text/text';

/** The field that stays above a list of places and narrows it. */
@Component({
  selector: 'app-finder-search',
  imports: [Icon, TextPipe],
  template: `
    <app-icon name="search" />
    <input
      #entry
      type="search"
      autocomplete="off"
      autocorrect="off"
      [placeholder]="'general.search' | text"
      [attr.aria-label]="'general.search' | text"
      (input)="typed.emit(entry.value)"
    />
  `,
  styleUrl: './finder-search.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FinderSearch {
  readonly typed = output<string>();
}
