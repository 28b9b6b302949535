import { inject, Injectable } from '@angular/core';
import { customerChanges } from '@/modules/home/providers/customer-changes';
import { HomeCategoriesDataSet } from '@/modules/home/providers/home-categories-data-set';
import { HomeMiSuperService } from '@/modules/home/providers/home-mi-super-service';
import { Events } from '@/util/events';

const FRESH_MS = 10 * 60 * 1000;

export type Preload = 'aisles' | 'categories';

/**
 * What the home loads ahead of its tabs. That takes dozens of requests, so a return to the home repeats them only after
 * ten minutes. A tab that lacks something when it shows loads it itself.
 */
@Injectable({ providedIn: 'root' })
export class Preloads {
  private readonly aisles = inject(HomeMiSuperService);
  private readonly categories = inject(HomeCategoriesDataSet);

  /** When each was last loaded for this customer. */
  private loadedAt: Partial<Record<Preload, number>> = {};

  constructor() {
    customerChanges(inject(Events)).subscribe(() => (this.loadedAt = {}));
  }

  load(preload: Preload): void {
    const now = Date.now();
    if (now - (this.loadedAt[preload] ?? 0) < FRESH_MS) return;
    this.loadedAt[preload] = now;
    if (preload === 'aisles') this.aisles.performGroupsInitLazy();
    else this.categories.load();
  }
}
