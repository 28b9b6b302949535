import { Injectable } from '@angular/core';
import { Capacitor } from '@capacitor/core';

// The plugin is a proxy that answers to `then` as well, so no promise may resolve to it.
const load = () => import('@aparajita/capacitor-secure-storage');

/** JSON values in the phone's keychain or keystore. A browser has no such place. */
@Injectable({ providedIn: 'root' })
export class SecureStore {
  readonly isAvailable = Capacitor.isNativePlatform() && Capacitor.isPluginAvailable('SecureStorage');

  async get(key: string): Promise<unknown> {
    return JSON.parse((await (await load()).SecureStorage.getItem(key)) ?? 'null');
  }

  async set(key: string, value: unknown): Promise<void> {
    await (await load()).SecureStorage.setItem(key, JSON.stringify(value ?? null));
  }

  async keys(): Promise<string[]> {
    return (await load()).SecureStorage.keys();
  }

  async remove(key: string): Promise<void> {
    await (await load()).SecureStorage.removeItem(key);
  }
}
