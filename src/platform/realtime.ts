import { Injectable } from '@angular/core';
import { AppConfig } from '@/config/config';
import { within } from '@/util/within';

const { reverb } = AppConfig;
const JOIN_MS = 15_000;

/** A connection that is cut is made again by itself, and the channel joined again. */
export interface Channel {
  on(event: string, listener: (payload: unknown) => void): void;
  close(): void;
}

/** The shop's realtime server. Its client is loaded with the first channel. */
@Injectable({ providedIn: 'root' })
export class Realtime {
  /** Resolves once the channel's events arrive; rejects when it cannot be joined. */
  async join(name: string): Promise<Channel> {
    const { default: Pusher } = await import('pusher-js');
    const client = new Pusher(reverb.REVERB_APP_KEY, {
      cluster: '',
      wsHost: reverb.REVERB_HOST,
      wsPort: reverb.REVERB_PORT,
      wssPort: reverb.REVERB_PORT,
      forceTLS: reverb.REVERB_SCHEME === 'https',
      enabledTransports: [...reverb.enabledTransports],
      // A phone's sleep may cut a connection without a word, and what is sent until that is noticed is lost.
      activityTimeout: 10_000,
      pongTimeout: 5_000,
    });
    const channel = client.subscribe(name);
    const close = () => {
      channel.unbind_all();
      client.disconnect();
    };

    const joined = new Promise((resolve, reject) => {
      const fail = () => reject(new Error('The realtime channel cannot be joined'));
      channel.bind('pusher:subscription_succeeded', resolve).bind('pusher:subscription_error', fail);
      // A dead server gives no subscription error.
      client.connection.bind('unavailable', fail).bind('failed', fail);
    });
    try {
      await within(JOIN_MS, joined);
    } catch (failure) {
      close();
      throw failure;
    }

    return {
      on: (event, listener) => void channel.bind(event, listener),
      close,
    };
  }
}
