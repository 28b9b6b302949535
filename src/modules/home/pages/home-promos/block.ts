import { computed, linkedSignal, Signal } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { finalize, Observable } from 'rxjs';

/** A part of a screen that loads by itself. A refresh that fails leaves what the last one has brought. */
export interface Block<T> {
  /** Undefined until the first response. */
  readonly value: Signal<T | undefined>;
  readonly isLoading: Signal<boolean>;
  readonly hasFailed: Signal<boolean>;
  /** Does nothing while a request is running. */
  refresh(): void;
}

/** Begins at once, and anew whenever its source changes. */
export function createBlock<S, T>(source: Signal<S>, read: (source: S) => Observable<T>): Block<T> {
  // A request counts as running until its last response: the first one may be followed by pictures.
  let isRunning = false;
  const request = rxResource({
    params: source,
    stream: ({ params }) => {
      isRunning = true;
      return read(params).pipe(finalize(() => (isRunning = false)));
    },
  });
  const value = linkedSignal<{ from: S; latest?: T }, T | undefined>({
    source: () => ({ from: source(), latest: request.hasValue() ? request.value() : undefined }),
    computation: ({ from, latest }, previous) =>
      latest ?? (previous?.source.from === from ? previous.value : undefined),
  });
  return {
    value: value.asReadonly(),
    isLoading: request.isLoading,
    hasFailed: computed(() => !!request.error()),
    refresh: () => void (isRunning || request.reload()),
  };
}
