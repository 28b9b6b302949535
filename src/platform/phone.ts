import { inject, Injectable } from '@angular/core';
import { App } from '@capacitor/app';
import { Platform } from '@ionic/angular/platform';
import { eventsOf } from './plugin';

/** The phone that the app runs on. A browser counts as the kind of phone that its user agent names. */
@Injectable({ providedIn: 'root' })
export class Phone {
  private readonly platform = inject(Platform);

  readonly isIOS = this.platform.is('ios');
  readonly isAndroid = this.platform.is('android');
  /** Such as 16.4; not a number elsewhere. The start cannot wait for a plugin to tell it. */
  readonly iosVersion = parseFloat(
    / OS ([\d_]+) like Mac/.exec(navigator.userAgent)?.[1]?.replace('_', '.') ?? '',
  );

  /** The app went to the background, or came back from there. */
  readonly pause = eventsOf((callback) => App.addListener('pause', callback));
  readonly resume = eventsOf((callback) => App.addListener('resume', callback));

  async ready(): Promise<void> {
    await this.platform.ready();
  }
}
