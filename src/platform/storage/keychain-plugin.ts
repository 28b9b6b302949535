import { Capacitor } from '@capacitor/core';

// The plugin is a proxy that answers to `then` as well, so no promise may resolve to it.
export const load = () => import('@aparajita/capacitor-secure-storage');

export const hasSecureStorage = (): boolean =>
  Capacitor.isNativePlatform() && Capacitor.isPluginAvailable('SecureStorage');

export async function readSecurely(key: string): Promise<unknown> {
  return JSON.parse((await (await load()).SecureStorage.getItem(key)) ?? 'null');
}
