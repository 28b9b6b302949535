/*
 * Keeps no text of its own: the parent passes `text` in and has to store what `typed` emits and
 * pass it back, or the button for clearing would not follow the field. Clearing goes the same way,
 * as an empty text. Enter first closes the keyboard and then emits `confirmed`.
 */
import { ChangeDetectionStrategy, Component, ElementRef, input, output, viewChild } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { Icon } from '@/components/icon/icon';

/** The field under the header of a search screen. */
@Component({
  selector: 'search-bar',
  imports: [Icon, TranslatePipe],
  template: `
    <label>
      <app-icon name="search" />
      <input
        #field
        type="search"
        enterkeyhint="search"
        autocomplete="off"
        autocorrect="on"
        autocapitalize="off"
        [attr.aria-label]="'general.searchInput' | translate"
        [placeholder]="'general.searchInput' | translate"
        [value]="text()"
        (input)="typed.emit(field.value)"
        (keydown.enter)="closeKeyboard(); confirmed.emit()"
      />
    </label>
    @if (text()) {
      <button class="text-button" type="button" (click)="typed.emit(''); focus()">
        {{ 'general.clear' | translate }}
      </button>
    }
  `,
  styleUrl: './search-bar.scss',
  host: { role: 'search' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SearchBar {
  readonly text = input.required<string>();

  /** Emits the text at every change by the customer. */
  readonly typed = output<string>();
  /**
   * Carries no text, as the parent already has it from the last `typed`.
   */
  readonly confirmed = output();

  private readonly field = viewChild.required<ElementRef<HTMLInputElement>>('field');

  /**
   * Clearing needs this because the pressed button disappears with the text.
   */
  focus(): void {
    this.field().nativeElement.focus();
  }

  closeKeyboard(): void {
    this.field().nativeElement.blur();
  }
}
