import { Injectable } from '@angular/core';
import type { ConnectionStatus } from '@capacitor/network';
import { distinctUntilChanged, map, Observable } from 'rxjs';
import { eventsOf } from './plugin';

export interface NetworkChange {
  kind: 'online' | 'offline';
  /** "wifi", "cellular", "none" or "unknown". */
  connectionType: string;
}

@Injectable({ providedIn: 'root' })
export class Network {
  /** Tells when the connection is established and when it is lost. */
  readonly changes: Observable<NetworkChange> = eventsOf<ConnectionStatus>(async (tell) =>
    (await import('@capacitor/network')).Network.addListener('networkStatusChange', tell),
  ).pipe(
    map(({ connected, connectionType }) => ({
      kind: connected ? ('online' as const) : ('offline' as const),
      connectionType,
    })),
    // Android also tells of every change in the strength of the signal.
    distinctUntilChanged((before, now) => before.kind === now.kind),
  );
}
