/*
 * Tells the customer which system version the app needs at least, and offers no button or link to
 * go on. It borrows the styles of the offline page, so a change there shows here too.
 */
import { Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { Phone } from '@/platform/phone';

/** The phone's system is too old for the app. There is no way on from here. */
@Component({
  selector: 'app-version-check',
  imports: [IonContent],
  template: `
    <ion-content>
      <div class="middle">
        <img src="assets/images/general/logo-horizontal.png" alt="Quobi" width="208" height="60" />
        <p>
          La app no es compatible con la versión actual<br />de su sistema operativo.<br /><br />
          Debe contar con {{ oldest }} o superior.
        </p>
        <svg viewBox="0 0 24 24" width="80" height="80" fill="currentColor" aria-hidden="true">
          <path
            d="M12 2a10 10 0 1 0 0 20 10 10 0 0 0 0-20Zm5 13.5h-4.5l1.2 2-1.3.8-1.7-2.8H7V14h2.8l2.4-4.1-1-1.7 1.3-.8.6 1 .6-1 1.3.8L11.5 14H17Z"
          />
        </svg>
      </div>
    </ion-content>
  `,
  styleUrl: '../offline/offline.scss',
})
export class VersionCheckPage {
  /**
   * Display text only; no version is compared here. On iOS the sentence ends in "iOS 12.2 o
   * superior."
   */
  protected readonly oldest = inject(Phone).isIOS ? 'iOS 12.2' : 'Android 6';
}
