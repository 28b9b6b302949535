import { Injectable } from '@angular/core';
import { within } from '@/util/within';
import { hasSecureStorage, load, readSecurely } from './secure-storage';

/** A payment waits for the answer, and the system's service that gives it may be stuck. */
const inTime = <T>(answer: Promise<T>): Promise<T> => within(10_000, answer);

/** JSON values in the phone's keychain or keystore. A browser has no such place. */
@Injectable({ providedIn: 'root' })
export class SecureStore {
  readonly isAvailable = hasSecureStorage();

  get(key: string): Promise<unknown> {
    return inTime(readSecurely(key));
  }

  set(key: string, value: unknown): Promise<void> {
    return inTime(this.write(key, JSON.stringify(value ?? null)));
  }

  keys(): Promise<string[]> {
    return inTime(load().then(({ SecureStorage }) => SecureStorage.keys()));
  }

  remove(key: string): Promise<void> {
    return inTime(load().then(({ SecureStorage }) => SecureStorage.removeItem(key)));
  }

  private async write(key: string, text: string): Promise<void> {
    const { SecureStorage, KeychainAccess } = await load();
    // On an iPhone, also while it is locked, as when a bank answers late. No backup takes it to another phone.
    await SecureStorage.setDefaultKeychainAccess(KeychainAccess.afterFirstUnlockThisDeviceOnly);
    await SecureStorage.setItem(key, text);
  }
}
