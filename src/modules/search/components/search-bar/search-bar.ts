import { ChangeDetectionStrategy, Component, ElementRef, input, output, viewChild } from '@angular/core';
import { Icon } from '@/components/icon/icon';
import { TextPipe } from '@/components/text/text';
import { restoreFocus } from '@/platform/navigation/screen-focus';

/** The field under the header of a search screen. */
@Component({
  selector: 'search-bar',
  imports: [Icon, TextPipe],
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
        [attr.aria-label]="'general.searchInput' | text"
        [placeholder]="'general.searchInput' | text"
        [value]="text()"
        (input)="typed.emit(field.value)"
        (keydown.enter)="closeKeyboard(); confirmed.emit()"
      />
    </label>
    @if (text()) {
      <button class="text-button" type="button" (click)="typed.emit(''); focus()">
        {{ 'general.clear' | text }}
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
  readonly confirmed = output();

  private readonly field = viewChild.required<ElementRef<HTMLInputElement>>('field');

  focus(): void {
    this.field().nativeElement.focus();
  }

  closeKeyboard(): void {
    this.field().nativeElement.blur();
    restoreFocus();
  }
}
