import { inject, Injectable } from '@angular/core';
import { AppConfig } from '@/config/config';
import { within } from '@/util/within';
import { Phone } from './phone';

const { reverb } = AppConfig;
const JOIN_MS = 15_000;
/**
 * How long each of two parallel connections waits for the server's answer to a ping before it connects again. While it
 * reconnects, it misses the shop's events. The first soon notices that a phone's sleep has cut it. The second
 * survives a slow network.
 */
const PONG_TIMEOUTS_MS = [5_000, 30_000];

/**
 * Two connections receive the same events, so a listener may get an event twice. Each connection that is cut is
 * restored, and joins the channel again.
 */
export interface Channel {
  on(event: string, listener: (payload: unknown) => void): void;
  close(): void;
}

/** The shop's realtime server. Its client is loaded with the first channel. */
@Injectable({ providedIn: 'root' })
export class Realtime {
  private readonly phone = inject(Phone);

  /** Resolves once the channel's events arrive; rejects when it cannot be joined. */
  async join(name: string): Promise<Channel> {
    const { default: Pusher } = await import('pusher-js');
    const clients = PONG_TIMEOUTS_MS.map(
      (pongTimeout) =>
        new Pusher(reverb.REVERB_APP_KEY, {
          cluster: '',
          wsHost: reverb.REVERB_HOST,
          wsPort: reverb.REVERB_PORT,
          wssPort: reverb.REVERB_PORT,
          forceTLS: reverb.REVERB_SCHEME === 'https',
          enabledTransports: [...reverb.enabledTransports],
          activityTimeout: 10_000,
          pongTimeout,
        }),
    );
    const channels = clients.map((client) => client.subscribe(name));
    // An iPhone may have cut both connections in the background, without an event. The first is renewed at once. The
    // second stays, as it may still work, and receives what the first misses meanwhile.
    const returns = this.phone.resume.subscribe(() => {
      clients[0]?.disconnect();
      clients[0]?.connect();
    });
    const close = () => {
      returns.unsubscribe();
      channels.forEach((channel) => channel.unbind_all());
      clients.forEach((client) => client.disconnect());
    };

    const joins = channels.map(
      (channel) =>
        new Promise((resolve, reject) => {
          channel.bind('pusher:subscription_succeeded', resolve).bind('pusher:subscription_error', reject);
          // A dead server gives no subscription error.
          channel.pusher.connection.bind('unavailable', reject).bind('failed', reject);
        }),
    );
    try {
      await within(JOIN_MS, Promise.any(joins));
    } catch (cause) {
      close();
      throw new Error('The realtime channel cannot be joined', { cause });
    }

    return {
      on: (event, listener) => channels.forEach((channel) => channel.bind(event, listener)),
      close,
    };
  }
}
