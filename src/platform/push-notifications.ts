import { inject, Injectable } from '@angular/core';
import { registerPlugin } from '@capacitor/core';
import type { PluginListenerHandle } from '@capacitor/core';
import type { FCMPlugin } from '@capacitor-community/fcm';
import { settings } from '@/config/settings';
import { wait } from '@/util/wait';
import { Phone } from './phone';
import { ifPossible } from './plugin';

const firebase = registerPlugin<FCMPlugin>('FCM');

/**
 * Android's channel for messages that name no other. It has to exist before the first message arrives. Otherwise
 * Firebase creates this channel without banners, and the app cannot change that afterwards.
 */
const CHANNEL = { id: 'fcm_fallback_notification_channel', name: settings.appName, importance: 4 } as const;

/** The native projects configure who may send to the app, and how a notification shows while the app is open. */
@Injectable({ providedIn: 'root' })
export class PushNotifications {
  private readonly phone = inject(Phone);

  /** Resolves to the registration id of this phone. */
  async register(): Promise<string> {
    const { PushNotifications: push } = await this.load();
    let listeners: PluginListenerHandle[] = [];
    try {
      if (this.phone.isIOS) await push.requestPermissions();
      else await ifPossible(() => push.createChannel(CHANNEL));
      const id = await new Promise<string>((resolve, reject) => {
        Promise.all([
          push.addListener('registration', ({ value }) => resolve(value)),
          push.addListener('registrationError', ({ error }) => reject(new Error(error))),
        ])
          .then((added) => {
            listeners = added;
            return push.register();
          })
          .catch(reject);
      });
      // On iOS that is Apple's id, and the shop sends through Firebase.
      return this.phone.isIOS ? (await firebase.getToken()).token : id;
    } finally {
      listeners.forEach((listener) => void listener.remove());
    }
  }

  /**
   * Ends the registration and resolves to the id of a new one: whoever knows the old id no longer reaches this phone.
   * The plugins respond before it has ended, and give out the old id until then.
   */
  async renew(old: string): Promise<string> {
    const { PushNotifications: push } = await this.load();
    // `unregister` would keep Firebase's id on iOS, and Apple's as well.
    await (this.phone.isIOS ? firebase.refreshToken() : push.unregister());
    let id = old;
    for (let tries = 0; id === old && tries < 30; tries++) {
      await wait(1000);
      id = await this.register();
    }
    return id;
  }

  /** Resolves to whether the customer allows them. Who has allowed them already is not asked. */
  async requestPermission(): Promise<boolean> {
    const permission = await ifPossible(async () =>
      (await this.load()).PushNotifications.requestPermissions(),
    );
    return permission?.receive === 'granted';
  }

  /** Only once the phone is registered. */
  async subscribe(topic: string): Promise<void> {
    await ifPossible(async () => console.debug((await firebase.subscribeTo({ topic })).message));
  }

  /** Without Firebase's file, registering would crash the app on Android. */
  private async load() {
    const file = this.phone.isIOS ? settings.pushIosFile : settings.pushAndroidFile;
    if (!file) throw new Error('Push notifications have no settings');
    return import('@capacitor/push-notifications');
  }
}
