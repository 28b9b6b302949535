import { inject, Injectable } from '@angular/core';
import { registerPlugin } from '@capacitor/core';
import type { InAppReviewPlugin } from '@capacitor-community/in-app-review';
import { settings } from '@/config/settings';
import { Phone } from './phone';
import { ifPossible } from './plugin';
import { SystemBrowser } from './system-browser';

const review = registerPlugin<InAppReviewPlugin>('InAppReview');

const { androidPackageId, appStoreUrl, iosStoreId, playStoreUrl } = settings;

/** The app in the phone's store, where customers rate and update it. */
@Injectable({ providedIn: 'root' })
export class StoreRating {
  private readonly phone = inject(Phone);
  private readonly browser = inject(SystemBrowser);

  /** Asks for a rating within the app. The system may decide to show nothing, and does not say. */
  async requestReview(): Promise<void> {
    await ifPossible(() => review.requestReview());
  }

  /** Opens the store itself, on Android. */
  openForRating(): void {
    void this.browser.open(`market://details?id=${androidPackageId}`);
  }

  openForUpdate(): void {
    void this.browser.open(
      this.phone.isIOS
        ? `${appStoreUrl}/cr/app/id${iosStoreId}`
        : `${playStoreUrl}/store/apps/details?id=${androidPackageId}`,
    );
  }
}
