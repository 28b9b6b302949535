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

/** Without Facebook's SDK, the events go to the console. */
const plugin = registerPlugin<Plugin>('FacebookAnalytics', {
  web: { logEvent: async ({ event, params }: AppEvent) => console.debug('App event', event, params) },
});

@Injectable({ providedIn: 'root' })
export class FacebookAnalytics {
  /** Logs an app event. */
  log(event: string, params: AppEvent['params'] = {}): void {
    void attempt(() => plugin.logEvent({ event, params }));
  }

  /** Logs an app event about a product. */
  logProduct(
    event: string,
    { productCode, description }: { productCode: string; description: string },
  ): void {
    this.log(event, { fb_content_id: `${productCode} ${description}`, fb_content_type: 'Producto' });
  }
}
