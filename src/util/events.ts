import { Injectable } from '@angular/core';
import { Observable, Subject } from 'rxjs';
import { AppConfig } from '@/config/config';

/**
 * What an event carries, by its name. The area that publishes an event declares its payload beside the
 * record it hands over: `declare module './events' { interface EventPayloads { 'the-name': Payload } }`.
 * An event that is not declared carries nothing.
 */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type
export interface EventPayloads {}

export type EventName =
  (typeof AppConfig.event)[keyof typeof AppConfig.event] | Extract<keyof EventPayloads, string>;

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
