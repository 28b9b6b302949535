import { Injectable } from '@angular/core';
import type { ConnectionStatus } from '@capacitor/network';
import { defer, distinctUntilChanged, map, Observable, skip, startWith } from 'rxjs';
import { NetUtils } from '@/util/net-utils';
import { eventsOf } from './plugin';

export interface NetworkChange {
  kind: 'online' | 'offline';
  /** "wifi", "cellular", "none" or "unknown". */
  connectionType: string;
}

const reports = eventsOf<ConnectionStatus>(async (callback) => {
  const { Network: plugin } = await import('@capacitor/network');
  const listener = await plugin.addListener('networkStatusChange', callback);
  // The plugin does not report what has changed while it was loading.
  callback(await plugin.getStatus());
  return listener;
});

@Injectable({ providedIn: 'root' })
export class Network {
  /** Emits when the connection is established and when it is lost. */
  readonly changes: Observable<NetworkChange> = defer(() =>
    reports.pipe(
      startWith<ConnectionStatus>({ connected: !NetUtils.isOffline(), connectionType: 'unknown' }),
      // Android also reports every change in signal strength.
      distinctUntilChanged((before, now) => before.connected === now.connected),
      skip(1),
      map(({ connected, connectionType }) => ({
        kind: connected ? ('online' as const) : ('offline' as const),
        connectionType,
      })),
    ),
  );
}
