import { inject, Injectable } from '@angular/core';
import { registerPlugin } from '@capacitor/core';
import type { PluginListenerHandle } from '@capacitor/core';
import { Phone } from './phone';
import { attempt } from './plugin';

interface Topics {
  subscribeTo(options: { topic: string }): Promise<{ message: string }>;
}

const topics = registerPlugin<Topics>('FCM');

const load = async () => await import('@capacitor/push-notifications');

/** The native projects configure who may send to the app, and how a notification shows while the app is open. */
@Injectable({ providedIn: 'root' })
export class PushNotifications {
  private readonly phone = inject(Phone);

  /** Resolves to the registration id of this phone. */
  async register(): Promise<string> {
    const { PushNotifications: push } = await load();
    let listeners: PluginListenerHandle[] = [];
    try {
      // On Android, `createChannel` requests the permission.
      if (this.phone.isIOS) await push.requestPermissions();
      return await new Promise<string>((resolve, reject) => {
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
    } finally {
      listeners.forEach((listener) => void listener.remove());
    }
  }

  async isPermitted(): Promise<boolean> {
    const permission = await attempt(async () => (await load()).PushNotifications.checkPermissions());
    return permission?.receive === 'granted';
  }

  /** Creates the channel that Android shows notifications through, and resolves to whether the customer allows them. */
  async createChannel(): Promise<boolean> {
    const permission = await attempt(async () => {
      const { PushNotifications: push } = await load();
      // Messages that name no channel go to this one.
      await push.createChannel({ id: 'fcm_fallback_notification_channel', name: 'Quobi', importance: 4 });
      return push.requestPermissions();
    });
    return permission?.receive === 'granted';
  }

  async subscribe(topic: string): Promise<void> {
    await attempt(async () => console.debug((await topics.subscribeTo({ topic })).message));
  }
}
