import { Injectable } from '@angular/core';
import { Observable, Subject } from 'rxjs';
import { AppConfig } from '@/config/config';

/**
 * What an event carries, declared by the area that publishes it, beside the record that it hands over:
 *
 *   declare module '@/util/events' {
 *     interface EventPayloads {
 *       [AppConfig.event.THE_NAME]: Payload;
 *     }
 *   }
 *
 * An event that is not declared carries nothing.
 */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type
export interface EventPayloads {}

export type EventName = (typeof AppConfig.event)[keyof typeof AppConfig.event];

export type EventPayload<N extends EventName> = N extends keyof EventPayloads ? EventPayloads[N] : void;

/** The app's named events. Listeners run at once, in the order in which they subscribed. */
@Injectable({ providedIn: 'root' })
export class Events {
  private readonly subjects = new Map<EventName, Subject<unknown>>();

  publish<N extends EventName>(
    name: N,
    ...payload: EventPayload<N> extends void ? [] : [EventPayload<N>]
  ): void {
    this.subjects.get(name)?.next(payload[0]);
  }

  /** A screen ends its subscription with itself: `events.on(name).pipe(takeUntilDestroyed())`. */
  on<N extends EventName>(name: N): Observable<EventPayload<N>> {
    let subject = this.subjects.get(name);
    if (!subject) {
      subject = new Subject();
      this.subjects.set(name, subject);
    }
    return subject.asObservable() as Observable<EventPayload<N>>;
  }
}
