import type { PluginListenerHandle } from '@capacitor/core';
import { Observable } from 'rxjs';
import { clean } from '@/util/clean';

/** Calls a plugin; resolves to undefined where it is missing or fails. */
export async function ifPossible<T>(call: () => Promise<T>): Promise<T | undefined> {
  try {
    return await call();
  } catch (error) {
    // That a browser lacks the plugin is no news.
    if ((error as { code?: unknown } | null)?.code !== 'UNIMPLEMENTED') console.debug(clean(error));
    return undefined;
  }
}

/** A plugin's events, for as long as someone subscribes; none where the plugin is missing. */
export function eventsOf<T = void>(
  listen: (callback: (event: T) => void) => Promise<PluginListenerHandle>,
): Observable<T> {
  return new Observable((subscriber) => {
    const listening = ifPossible(() => listen((event) => subscriber.next(event)));
    return () => void ifPossible(async () => (await listening)?.remove());
  });
}
