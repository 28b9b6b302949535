import { Injectable } from '@angular/core';
import { registerPlugin } from '@capacitor/core';
import { attempt } from './plugin';

interface AppEvent {
  event: string;
  params: Record<string, string | number>;
}

interface Plugin {
  logEvent(event: AppEvent): Promise<void>;
}

/** Where Facebook's SDK is not there, the console shows what it would have been told. */
const plugin = registerPlugin<Plugin>('FacebookAnalytics', {
  web: { logEvent: async ({ event, params }: AppEvent) => console.debug('App event', event, params) },
});

@Injectable({ providedIn: 'root' })
export class FacebookAnalytics {
  /** Tells Facebook what the customer did. */
  log(event: string, params: AppEvent['params'] = {}): void {
    void attempt(() => plugin.logEvent({ event, params }));
  }

  /** Tells Facebook what the customer did with a product. */
  logProduct(
    event: string,
    { productCode, description }: { productCode: string; description: string },
  ): void {
    this.log(event, { fb_content_id: `${productCode} ${description}`, fb_content_type: 'Producto' });
  }
}
