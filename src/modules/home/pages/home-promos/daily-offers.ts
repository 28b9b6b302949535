import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { Picture } from '@/components/picture/picture';
import { Price } from '@/components/price/price';
import { Slide } from '@/components/slider/slide';
import { Slider } from '@/components/slider/slider';
import { Product } from '@/modules/catalogue/model/product';
import { TileActions } from '@/modules/product/providers/tile-actions';
import { formatPercentage } from '@/util/amount';

/** The offers of the day, one at a time. */
@Component({
  selector: 'app-daily-offers',
  imports: [Picture, Price, Slide, Slider],
  templateUrl: './daily-offers.html',
  styleUrl: './daily-offers.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DailyOffers {
  protected readonly actions = inject(TileActions);
  protected readonly formatPercentage = formatPercentage;

  /** Undefined while they load. */
  readonly offers = input.required<readonly Product[] | undefined>();
  /** The tag on each of several offers. */
  readonly heading = input<string | null>();
  readonly isClassic = input(false);
}
