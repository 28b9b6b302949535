import { Component, inject, input } from '@angular/core';
import { Icon } from '@/components/icon/icon';
import { Navigation } from '@/platform/navigation/navigation';

/** The frame of a modal screen that covers the lower part of the phone; its height is `--sheet-height`. */
@Component({
  selector: 'app-sheet',
  imports: [Icon],
  template: `
    <header>
      <h1>{{ heading() }}</h1>
      @if (closing()) {
        <button class="closing" type="button" (click)="navigation.closeModal()">{{ closing() }}</button>
      } @else {
        <button class="icon-button" type="button" aria-label="Cerrar" (click)="navigation.closeModal()">
          <app-icon name="close" />
        </button>
      }
    </header>
    <div><ng-content /></div>
  `,
  styleUrl: './sheet.scss',
})
export class Sheet {
  protected readonly navigation = inject(Navigation);

  readonly heading = input<string | null>();
  /** The text of the close button, where it is not a cross. */
  readonly closing = input<string>();
}
