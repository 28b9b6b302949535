import { inject, Injectable } from '@angular/core';
import { StoreRating } from '@/platform/store-rating';
import { textOf } from '@/util/texts';
import { VersionService } from './version-service';
import { ViewUtils } from './view-utils';

/** Nothing is bought with an outdated version of the app. */
@Injectable({ providedIn: 'root' })
export class RequiredUpdate {
  private readonly appStore = inject(StoreRating);
  private readonly versions = inject(VersionService);
  private readonly viewUtils = inject(ViewUtils);

  /** When there is a newer version, the customer is offered the way to it. */
  async isUpToDate(): Promise<boolean> {
    if (!this.versions.isOutdated) return true;
    const question = textOf('messages.doenloadVersionAlert');
    if (await this.viewUtils.showConfirm(question)) this.appStore.openForUpdate();
    return false;
  }
}
