import { inject, Injectable } from '@angular/core';
import { AppConfig } from '@/config/config';
import { Store } from '@/platform/storage/store';
import { readTexts } from '@/util/wire';

const KEY = AppConfig.rootParams.errorLog;
/** How many of the first lines were written for earlier customers. */
const HIDDEN = `${KEY}Hidden`;

/** The error log on the phone: lines of text, oldest first. */
@Injectable({ providedIn: 'root' })
export class ErrorLog {
  private readonly store = inject(Store);
  private waiting: string[] = [];
  private nextWrite?: Promise<void>;
  private lastWrite = Promise.resolve();

  async read(): Promise<string[]> {
    return readTexts(await this.store.get(KEY));
  }

  /** The lines that whoever holds the phone now may see. */
  async readVisible(): Promise<string[]> {
    await this.lastWrite;
    return (await this.read()).slice(Number(await this.store.get(HIDDEN)) || 0);
  }

  /** Keeps the lines so far from the next customer's eyes; they stay stored. */
  hideAll(): void {
    this.lastWrite = this.lastWrite
      .then(async () => {
        const { length } = await this.read();
        if (length > 0) await this.store.set(HIDDEN, length);
      })
      .catch(() => undefined);
  }

  /** Resolves once the line is stored, or lost because the store has failed. */
  append(line: string): Promise<void> {
    this.waiting.push(line);
    // The list is written whole: lines that come while it is being written go out together.
    this.nextWrite ??= this.lastWrite = this.lastWrite.then(() => this.write());
    return this.nextWrite;
  }

  private async write(): Promise<void> {
    const lines = this.waiting;
    this.waiting = [];
    this.nextWrite = undefined;
    try {
      await this.store.set(KEY, [...(await this.read()), ...lines]);
    } catch {
      // A full or broken store costs the lines and nothing else.
    }
  }
}
