import type { PluginListenerHandle } from '@capacitor/core';
import { Observable } from 'rxjs';
import { clean } from '@/util/clean';

/** Asks a phone service. Where it is missing or fails, the app goes on without an answer. */
export async function attempt<T>(ask: () => Promise<T>): Promise<T | undefined> {
  try {
    return await ask();
  } catch (error) {
    console.debug(clean(error));
    return undefined;
  }
}

/** A phone service's events, for as long as someone listens; none where the service is missing. */
export function eventsOf<T = void>(
  listen: (tell: (event: T) => void) => Promise<PluginListenerHandle>,
): Observable<T> {
  return new Observable((subscriber) => {
    const listening = attempt(() => listen((event) => subscriber.next(event)));
    return () => void attempt(async () => (await listening)?.remove());
  });
}
