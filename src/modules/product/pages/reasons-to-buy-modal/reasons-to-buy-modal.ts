import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { Sheet } from '@/components/sheet/sheet';
import { ShopHtml } from '@/components/shop-html/shop-html';
import { ReasonToBuy } from '@/modules/catalogue/model/maker-content';

/** The maker's reasons to buy the product. */
@Component({
  selector: 'page-reasons-to-buy-modal',
  imports: [Sheet, ShopHtml],
  templateUrl: './reasons-to-buy-modal.html',
  styleUrl: './reasons-to-buy-modal.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ReasonsToBuyModalPage {
  readonly reasons = input<readonly ReasonToBuy[]>();
}
