import { inject, Injectable } from '@angular/core';
import {
  ProductAttributeSessionDataSetService,
  ProductCategorySessionDataSetService,
  ProductUserCategorySessionDataSetService,
} from '@/modules/catalogue/providers/session-data-sets';
import { HomeSectionSessionDataSetService } from '@/modules/home/providers/session-data-sets';
import {
  DeliveryAddressSessionDataSetService,
  PaymentOptionSessionDataSetService,
} from '@/modules/profile/providers/session-data-sets';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { WishlistSessionDataSetService } from '@/modules/wish-lists/providers/session-data-sets';

/** Registers the lists of the session, before it is first restored. */
@Injectable({ providedIn: 'root' })
export class Startup {
  private readonly sessionManager = inject(SessionManagerService);
  private readonly dataSets = [
    inject(DeliveryAddressSessionDataSetService),
    inject(PaymentOptionSessionDataSetService),
    inject(ProductCategorySessionDataSetService),
    inject(ProductUserCategorySessionDataSetService),
    inject(WishlistSessionDataSetService),
    inject(ProductAttributeSessionDataSetService),
    inject(HomeSectionSessionDataSetService),
  ];

  onStart(): void {
    this.dataSets.forEach((dataSet) => this.sessionManager.registerDataSet(dataSet));
  }
}
