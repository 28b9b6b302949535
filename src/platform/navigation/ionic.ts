import { EnvironmentProviders, provideAppInitializer } from '@angular/core';
import { initialize, IonicConfig } from '@ionic/core/components';
import { defineCustomElement as defineNav } from '@ionic/core/components/ion-nav.js';

/**
 * Ionic as this app uses it. Its own provider brings its router and its dialogs
 * into the first download: a third of it, for what the app has no use for or loads on demand.
 */
export function provideIonic(config: IonicConfig): EnvironmentProviders {
  return provideAppInitializer(() => {
    document.documentElement.classList.add('ion-ce');
    initialize(config);
    defineNav();
  });
}
