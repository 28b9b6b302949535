import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { Sheet } from '@/components/sheet/sheet';
import { ShopHtml } from '@/components/shop-html/shop-html';
import { InformationGroup } from '@/modules/product/model/attributes';

/** What the shop says about a product's delivery, payment, warranty or return. */
@Component({
  selector: 'page-product-detail-banner-modal',
  imports: [Sheet, ShopHtml],
  template: `
    <app-sheet [heading]="bannerData()?.attribute">
      @for (detail of bannerData()?.details; track $index) {
        <app-shop-html [html]="detail.characteristicDescription" />
      }
    </app-sheet>
  `,
  styleUrl: './product-detail-banner-modal.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductDetailBannerModalPage {
  readonly bannerData = input<InformationGroup>();
}
