import { DatePipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { Icon } from '@/components/icon/icon';
import { Picture } from '@/components/picture/picture';
import { ProductRecommendation } from '@/modules/catalogue/model/product-recommendation';

/** What a customer says about a product. */
@Component({
  selector: 'app-review',
  imports: [DatePipe, Icon, Picture],
  templateUrl: './review.html',
  styleUrl: './review.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class Review {
  readonly review = input.required<ProductRecommendation>();
}
