import { inject, Injectable } from '@angular/core';
import { firstValueFrom, Observable } from 'rxjs';
import { NO_CONNECTION } from '@/config/messages';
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
      const found = await this.viewUtils.whileLoading(() => firstValueFrom(aisle), '').catch(() => null);
      if (!isWanted()) return;
      if (found) await this.aisles.open(found);
      else void this.viewUtils.presentToast(NO_CONNECTION);
    });
  }
}
