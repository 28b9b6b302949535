/*
 * Lays out the provider's pages as slides and hands each tap to the parent through a two-way
 * signal. A slide is a grid of three rows by eight columns, so it has room for 24 emojis.
 */
import { ChangeDetectionStrategy, Component, inject, model } from '@angular/core';
import { Slide } from '@/components/slider/slide';
import { Slider } from '@/components/slider/slider';
import { EmojiProvider } from '@/modules/unopened/providers/emoji-provider';

/** Appends the tapped emoji to the text that it is bound to. */
@Component({
  selector: 'app-emoji-picker',
  imports: [Slide, Slider],
  template: `
    <app-slider pager>
      <div *appSlide="let page of pages">
        @for (emoji of page; track emoji) {
          <button type="button" (click)="text.set(text() + emoji)">{{ emoji }}</button>
        }
      </div>
    </app-slider>
  `,
  styles: `
    :host {
      display: block;
      padding-top: 5px;
    }

    div {
      display: grid;
      grid-template: repeat(3, 1fr) / repeat(8, 1fr);
      height: 195px;
      padding-bottom: var(--space-xxl);
      font-size: var(--text-xxl);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EmojiPickerComponent {
  /**
   * Setting it also updates the parent's bound value, so the parent needs no handler of its own.
   */
  readonly text = model.required<string>();

  /**
   * Read once, on creation. The template tracks emojis by their value, which calls for distinct
   * ones within a page.
   */
  protected readonly pages = inject(EmojiProvider).getEmojis();
}
