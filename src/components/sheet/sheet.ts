import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { Icon } from '@/components/icon/icon';
import { Overlay } from '@/platform/navigation/overlay';

/** The frame of a modal screen that covers the lower part of the phone; its height is `--sheet-height`. */
@Component({
  selector: 'app-sheet',
  imports: [Icon],
  template: `
    <header>
      <h1>{{ heading() }}</h1>
      @if (closing()) {
        <button
          class="closing"
          type="button"
          [attr.aria-label]="closingLabel()"
          (click)="overlay.close(result())"
        >
          {{ closing() }}
        </button>
      } @else {
        <button class="icon-button" type="button" aria-label="Cerrar" (click)="overlay.close(result())">
          <app-icon name="close" />
        </button>
      }
    </header>
    <div tabindex="0"><ng-content /></div>
  `,
  styleUrl: './sheet.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class Sheet {
  protected readonly overlay = new Overlay<unknown>();

  readonly heading = input<string | null>();
  /** The text of the close button, where it is not a cross. */
  readonly closing = input<string>();
  /** What a screen reader says in place of that text. */
  readonly closingLabel = input<string>();
  /** What the close button hands back to the opener. */
  readonly result = input<unknown>();
}
