import { Injectable } from '@angular/core';
import type { ConnectionStatus } from '@capacitor/network';
import { distinctUntilChanged, map, Observable } from 'rxjs';
import { NetUtils } from '@/util/net-utils';
import { eventsOf } from './plugin';

export interface NetworkChange {
  kind: 'online' | 'offline';
  /** "wifi", "cellular", "none" or "unknown". */
  connectionType: string;
}

@Injectable({ providedIn: 'root' })
export class Network {
  /** Emits when the connection is established and when it is lost. */
  readonly changes: Observable<NetworkChange> = eventsOf<ConnectionStatus>(async (callback) => {
    const wasOffline = NetUtils.isOffline();
    const { Network: plugin } = await import('@capacitor/network');
    const listener = await plugin.addListener('networkStatusChange', callback);
    // The plugin does not report what has changed while it was loading.
    if (NetUtils.isOffline() !== wasOffline) callback(await plugin.getStatus());
    return listener;
  }).pipe(
    map(({ connected, connectionType }) => ({
      kind: connected ? ('online' as const) : ('offline' as const),
      connectionType,
    })),
    // Android also reports every change in signal strength.
    distinctUntilChanged((before, now) => before.kind === now.kind),
  );
}
