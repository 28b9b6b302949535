import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { Sheet } from '@/components/sheet/sheet';
import { FeatureGroup } from '@/modules/catalogue/model/maker-content';

/** The maker's technical data of a product. */
@Component({
  selector: 'page-product-detail-techspecs',
  imports: [Sheet],
  templateUrl: './product-detail-techspecs.html',
  styleUrl: './product-detail-techspecs.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductDetailTechspecsPage {
  readonly specs = input<readonly FeatureGroup[]>();
}
