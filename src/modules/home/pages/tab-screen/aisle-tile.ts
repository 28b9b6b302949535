import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { Picture } from '@/components/picture/picture';
import { Slide } from '@/components/slider/slide';
import { Slider } from '@/components/slider/slider';
import { TileActions } from '@/modules/product/providers/tile-actions';
import { NumberUtils } from '@/util/number-utils';

/** An aisle in a grid of tiles: its pictures in turn, and its name. */
@Component({
  selector: 'app-aisle-tile',
  imports: [Picture, Slide, Slider],
  template: `
    <button type="button" [class.whole]="!hasCaption()" [attr.aria-label]="name()" (click)="opened.emit()">
      @if (slides().length > 1) {
        <app-slider loop [interval]="interval()" [playing]="!actions.isBusy()">
          <img *appSlide="let picture of slides()" [appPicture]="picture" alt="" />
        </app-slider>
      } @else {
        <img [appPicture]="slides().at(0)" alt="" />
      }
      @if (hasCaption()) {
        <span>{{ name() }}</span>
      }
    </button>
  `,
  styleUrl: './aisle-tile.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AisleTile {
  protected readonly actions = inject(TileActions);

  readonly name = input.required<string>();
  readonly pictures = input.required<readonly (string | null)[]>();
  /** Whether the name shows below the pictures. A tile without pictures always shows its name. */
  readonly captioned = input(true);
  readonly longestInterval = input(10_000);

  readonly opened = output();

  /** A refresh that brings the same pictures does not make the slider anew. */
  protected readonly slides = computed(() => this.pictures(), {
    equal: (some, others) => String(some) === String(others),
  });

  protected readonly hasCaption = computed(() => this.captioned() || this.slides().length === 0);

  /** Drawn for each tile, so that neighbours do not turn together. */
  protected readonly interval = computed(() =>
    NumberUtils.randomIntFromInterval(2000, this.longestInterval()),
  );
}
