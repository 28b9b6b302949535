/*
 * Shows a page with a button for the terms, the version from the configuration and the phone's
 * identifier. The first two are there at once, while the identifier is loaded through `Device`
 * after the page is created and fills its row when it arrives. A tap on the terms goes directly
 * from the template to `TermsConditionsService`.
 */
import { ChangeDetectionStrategy, Component, inject, resource } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { Header } from '@/components/header/header';
import { Icon } from '@/components/icon/icon';
import { AppConfig } from '@/config/config';
import { TermsConditionsService } from '@/modules/core/providers/terms-conditions-service';
import { Device } from '@/platform/device';
import { useScreen } from '@/platform/navigation/use-screen';

/** About the app: its terms, its version, and the phone's identifier, which the customer service asks for. */
@Component({
  selector: 'page-settings',
  imports: [Header, Icon, IonContent],
  template: `
    <app-header heading="Acerca de Quobi" />
    <ion-content>
      <div class="screen-body">
        <h2 class="group-title">General</h2>
        <div class="list">
          <button class="list-row" type="button" (click)="terms.showTerms()">
            <span>Términos y Condiciones</span><app-icon name="forward" />
          </button>
          <p class="list-row">VERSIÓN: {{ version }}</p>
          <p class="list-row">
            <span
              >T.I.: <b>{{ phone.hasValue() ? phone.value().uuid : '' }}</b></span
            >
          </p>
        </div>
      </div>
    </ion-content>
  `,
  styles: 'b { font-weight: inherit; user-select: all; }',
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SettingsPage {
  private readonly device = inject(Device);
  protected readonly terms = inject(TermsConditionsService);

  protected readonly version = AppConfig.app.version;
  /**
   * The template asks `hasValue()` before it reads `value()`, so the row shows an empty text while
   * the identifier is loading or when it could not be loaded.
   */
  protected readonly phone = resource({ loader: () => this.device.info() });

  constructor() {
    useScreen();
  }
}
