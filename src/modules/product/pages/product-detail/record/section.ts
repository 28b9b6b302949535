import { computed, signal, untracked } from '@angular/core';
import { defer, lastValueFrom, Observable, tap } from 'rxjs';
import { PATIENCE_MS } from '@/util/wait';

/** A part of the screen that is loaded on its own. Its value stays while it loads again. */
export class Section<T> {
  readonly value = signal<T | undefined>(undefined);
  readonly state = signal<'waiting' | 'loading' | 'ready' | 'failed'>('waiting');
  /** Whether the request takes, or took, longer than `PATIENCE_MS`. After that time no placeholder shows. */
  readonly isLate = signal(false);
  /** Whether the placeholder stands. */
  readonly isAwaited = computed(() => !this.isLate() && ['waiting', 'loading'].includes(this.state()));
  private loading?: Promise<void>;

  /** `request` receives the present value, for lists that grow. */
  constructor(private readonly request: (present?: T) => Observable<T>) {}

  /** Resolves when the request has ended, also in a failure. A call meanwhile joins the running request. */
  load(): Promise<void> {
    return (this.loading ??= this.fetch().finally(() => (this.loading = undefined)));
  }

  private async fetch(): Promise<void> {
    this.state.set('loading');
    this.isLate.set(false);
    const patience = setTimeout(() => this.isLate.set(true), PATIENCE_MS);
    try {
      const responses = defer(() => this.request(untracked(this.value)));
      await lastValueFrom(responses.pipe(tap((value) => this.value.set(value))));
      this.state.set('ready');
    } catch {
      this.state.set('failed');
    } finally {
      clearTimeout(patience);
    }
  }
}
