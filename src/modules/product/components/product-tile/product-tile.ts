import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  input,
  output,
} from '@angular/core';
import { Picture } from '@/components/picture/picture';
import { Price } from '@/components/price/price';
import { Product } from '@/modules/catalogue/model/product';
import { Hearts } from '@/modules/wish-lists/providers/hearts';
import { formatPercentage } from '@/util/amount';

/** A product in a grid or a carousel. Lists hold hundreds: plain elements, and no timer or stream of its own. */
@Component({
  selector: 'app-product-tile',
  imports: [Picture, Price],
  templateUrl: './product-tile.html',
  styleUrl: './product-tile.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductTile {
  private readonly hearts = inject(Hearts);
  protected readonly formatPercentage = formatPercentage;

  readonly product = input.required<Product>();
  /** The time left of its promotion; the screen's one timer writes it. */
  readonly countdown = input<string>();
  /** The picture beside the price of a product with an icon, where it is not the icon itself. */
  readonly badge = input<string>();
  /** Stands in the place of the line that says when the product is available again. */
  readonly notice = input<string>();
  /** For a list that holds only tiles near the screen: WebKit would load each picture no sooner than it can be seen. */
  readonly eager = input(false, { transform: booleanAttribute });
  readonly withoutHeart = input(false, { transform: booleanAttribute });
  readonly withoutMenu = input(false, { transform: booleanAttribute });

  protected readonly isWished = computed(() => this.hearts.has(this.product()));

  readonly opened = output();
  readonly heart = output();
  readonly menu = output();
}
