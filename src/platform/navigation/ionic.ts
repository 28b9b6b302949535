import { EnvironmentProviders, provideAppInitializer } from '@angular/core';
import { initialize, IonicConfig } from '@ionic/core/components';
import { defineCustomElement as defineNav } from '@ionic/core/components/ion-nav.js';

/**
 * Sets up Ionic. Ionic's own provider would add its router, which the app does not use, and its dialogs, which the app
 * loads later, to the first download.
 */
export function provideIonic(config: IonicConfig): EnvironmentProviders {
  return provideAppInitializer(() => {
    document.documentElement.classList.add('ion-ce');
    initialize(config);
    defineNav();
  });
}
