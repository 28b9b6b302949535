import type { Store } from '@/platform/storage/store';

/** The phone's store, in memory. */
export class TestStore implements Pick<Store, 'get' | 'set' | 'remove' | 'removeAll' | 'keys'> {
  readonly values = new Map<string, string>();

  async get(key: string): Promise<unknown> {
    return JSON.parse(this.values.get(key) ?? 'null');
  }

  async set(key: string, value: unknown): Promise<void> {
    this.values.set(key, JSON.stringify(value ?? null));
  }

  async remove(key: string): Promise<void> {
    this.values.delete(key);
  }

  async removeAll(prefix: string): Promise<void> {
    for (const key of this.values.keys()) if (key.startsWith(prefix)) this.values.delete(key);
  }

  async keys(): Promise<string[]> {
    return [...this.values.keys()];
  }
}
