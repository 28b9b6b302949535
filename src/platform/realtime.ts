import { inject, Injectable } from '@angular/core';
import { AppConfig } from '@/config/config';
import { within } from '@/util/within';
import { Phone } from './phone';

const { reverb } = AppConfig;
const JOIN_MS = 15_000;
/**
 * How long a silent connection is waited for. One that is given up loses what is sent until it is made anew: the first
 * notices soon that a phone's sleep has cut it without a word, the second outlasts a network that only stands still.
 */
const PONG_TIMEOUTS_MS = [5_000, 30_000];

/**
 * A connection that is cut is made again by itself, and the channel joined again. There are two, so that an event may
 * come twice.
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
    // An iPhone cuts the connections of an app in the background without a word. What the shop has sent since the return
    // is lost until that is noticed, or comes over the other connection where nothing was cut.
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
