/*
 * Hands one `ProductRecommendation` to its template, which has a date pipe, icons and lazily
 * loaded pictures at its disposal; it emits nothing itself.
 */
import { DatePipe } from '@angular/common';
import { Component, input } from '@angular/core';
import { Icon } from '@/components/icon/icon';
import { Picture } from '@/components/picture/picture';
import { ProductRecommendation } from '@/modules/products/model/product-recommendation';

/** What a customer says about a product. */
@Component({
  selector: 'app-review',
  imports: [DatePipe, Icon, Picture],
  templateUrl: './review.html',
  styleUrl: './review.scss',
})
export class Review {
  readonly review = input.required<ProductRecommendation>();
}
