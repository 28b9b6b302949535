import { inject, Injectable } from '@angular/core';
import { firstValueFrom, Observable, tap } from 'rxjs';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { Aisles, HomeAisle } from '@/modules/home/providers/aisles';
import { TileActions } from '@/modules/product/providers/tile-actions';

/** Opens an aisle whose sections the shop has to be asked for first. */
@Injectable({ providedIn: 'root' })
export class AisleOpener {
  private readonly actions = inject(TileActions);
  private readonly aisles = inject(Aisles);
  private readonly viewUtils = inject(ViewUtils);

  /** `isWanted` says whether the tab that asked still shows when the response arrives. */
  open(aisle: Observable<HomeAisle>, isWanted: () => boolean): void {
    void this.actions.presses.run(async () => {
      const found: { aisle?: HomeAisle } = {};
      const response = firstValueFrom(aisle.pipe(tap((aisle) => (found.aisle = aisle)))).catch(() => null);
      // If the sections are in memory, the response has already set `found.aisle`, and no loading indicator shows.
      if (!found.aisle) await this.viewUtils.whileLoading(() => response, '');
      if (!isWanted()) return;
      if (found.aisle) await this.aisles.open(found.aisle);
      else this.viewUtils.tell('messages.noAnswer');
    });
  }
}
