import { Injectable } from '@angular/core';
import { hasSecureStorage, load, readSecurely } from './secure-storage';

/** JSON values in the phone's keychain or keystore. A browser has no such place. */
@Injectable({ providedIn: 'root' })
export class SecureStore {
  readonly isAvailable = hasSecureStorage();

  get(key: string): Promise<unknown> {
    return readSecurely(key);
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
