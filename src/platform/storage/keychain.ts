import { Injectable } from '@angular/core';
import { within } from '@/util/within';
import { hasSecureStorage, load, readSecurely } from './keychain-plugin';

/** The start asks first, and takes a customer for a guest when a slow phone does not answer in time. */
const FIRST_LIMIT_MS = 20_000;
/** A payment waits for the answer, and the system's service that gives it may be stuck. */
const LIMIT_MS = 10_000;

/** JSON values in the phone's keychain or keystore. A browser has no such place. */
@Injectable({ providedIn: 'root' })
export class Keychain {
  readonly isAvailable = hasSecureStorage();
  private limit = FIRST_LIMIT_MS;

  get(key: string): Promise<unknown> {
    return this.inTime(readSecurely(key));
  }

  set(key: string, value: unknown): Promise<void> {
    return this.inTime(this.write(key, JSON.stringify(value ?? null)));
  }

  keys(): Promise<string[]> {
    return this.inTime(load().then(({ SecureStorage }) => SecureStorage.keys()));
  }

  remove(key: string): Promise<void> {
    return this.inTime(load().then(({ SecureStorage }) => SecureStorage.removeItem(key)));
  }

  private inTime<T>(answer: Promise<T>): Promise<T> {
    const { limit } = this;
    this.limit = LIMIT_MS;
    return within(limit, answer);
  }

  private async write(key: string, text: string): Promise<void> {
    const { SecureStorage, KeychainAccess } = await load();
    // Lets the app write while an iPhone is locked, as when a bank's answer comes late. Backups do not copy the value
    // to another phone.
    await SecureStorage.setDefaultKeychainAccess(KeychainAccess.afterFirstUnlockThisDeviceOnly);
    await SecureStorage.setItem(key, text);
  }
}
