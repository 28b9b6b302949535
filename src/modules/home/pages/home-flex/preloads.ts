import { inject, Injectable } from '@angular/core';
import { HomeCategoriesDataSet } from '@/modules/home/providers/home-categories-data-set';
import { HomeMiSuperService } from '@/modules/home/providers/home-mi-super-service';

/** What the home loads ahead of its tabs. */
@Injectable({ providedIn: 'root' })
export class Preloads {
  readonly aisles = inject(HomeMiSuperService);
  readonly categories = inject(HomeCategoriesDataSet);
}
