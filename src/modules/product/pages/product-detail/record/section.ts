import { signal, untracked } from '@angular/core';
import { defer, lastValueFrom, Observable, tap } from 'rxjs';

/** A part of the screen that is loaded on its own. What it has stays while more is asked for. */
export class Section<T> {
  readonly value = signal<T | undefined>(undefined);
  readonly state = signal<'waiting' | 'loading' | 'ready' | 'failed'>('waiting');
  private loading?: Promise<void>;

  /** `ask` is told what is there already, for lists that grow. */
  constructor(private readonly ask: (present?: T) => Observable<T>) {}

  /** Settles when the answer is there or has failed. Asked again meanwhile, it waits for the same answer. */
  load(): Promise<void> {
    return (this.loading ??= this.fetch().finally(() => (this.loading = undefined)));
  }

  private async fetch(): Promise<void> {
    this.state.set('loading');
    try {
      const answers = defer(() => this.ask(untracked(this.value)));
      await lastValueFrom(answers.pipe(tap((value) => this.value.set(value))));
      this.state.set('ready');
    } catch {
      this.state.set('failed');
    }
  }
}
