/*
 * Shows one tile for each aisle of the supermarket and opens the tabs of the one that is tapped.
 * The service's `groups` signal drives the page: the template chooses between an error, an empty
 * notice and the grid, and `tiles` turns the groups into what the grid draws. While the screen is
 * in view, an effect asks for the sections of these aisles, and a tap later calls the same service
 * method with the same code. Entering the view, or the tab gaining focus, requests the groups
 * again only if something is missing.
 */
import { ChangeDetectionStrategy, Component, computed, effect, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { asyncScheduler, map, subscribeOn } from 'rxjs';
import { ListState } from '@/components/list-state/list-state';
import { Skeleton } from '@/components/skeleton/skeleton';
import { AppConfig } from '@/config/config';
import { MiSuperGroup } from '@/modules/home/model/mi-super';
import { AisleOpener } from '@/modules/home/pages/tab-screen/aisle-opener';
import { AisleTile } from '@/modules/home/pages/tab-screen/aisle-tile';
import { TabBanner } from '@/modules/home/pages/tab-screen/tab-banner';
import { TabScreen } from '@/modules/home/pages/tab-screen/tab-screen';
import { HomeMiSuperService } from '@/modules/home/providers/home-mi-super-service';
import { useScreen } from '@/platform/navigation/use-screen';

const { event } = AppConfig;

/** The supermarket's aisles. */
@Component({
  selector: 'page-home-mi-super',
  imports: [AisleTile, IonContent, ListState, Skeleton, TabBanner],
  template: `
    <ion-content>
      <app-tab-banner [keepPlace]="tiles().length > 0" />
      @let aisles = supermarket.groups();
      @if (aisles === 'failed') {
        <app-list-state icon="sync" retry (retried)="supermarket.performGroupsInitLazy()" />
      } @else if (aisles !== 'loading' && aisles.length === 0) {
        <app-list-state icon="albums" retry (retried)="supermarket.performGroupsInitLazy()">
          No encontramos información de productos.
        </app-list-state>
      } @else {
        <div class="tiles">
          @for (tile of tiles(); track tile.aisle.code) {
            <app-aisle-tile [name]="tile.aisle.name" [pictures]="tile.pictures" (opened)="open(tile.aisle)" />
          } @empty {
            <app-skeleton />
          }
        </div>
      }
    </ion-content>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HomeMiSuperPage extends TabScreen {
  private readonly opener = inject(AisleOpener);
  private readonly screen = useScreen();
  protected readonly supermarket = inject(HomeMiSuperService);

  protected readonly tiles = computed(() => {
    const aisles = this.supermarket.groups();
    if (typeof aisles === 'string') return [];
    return aisles.map((aisle) => ({ aisle, pictures: (aisle.images ?? []).flatMap(({ url }) => url || []) }));
  });

  constructor() {
    super();
    this.on(event.FLEX_HOME_CURRENT_TAB_GAIN_FOCUS).subscribe(() => this.loadMissing());
    // Requests the sections of all aisles in advance, so that a tapped aisle opens at once.
    effect(() => {
      // Read before the tiles, so that a hidden screen ends the effect here and new tiles start no
      // requests until it is in view.
      if (!this.screen.isShown()) return;
      for (const { aisle } of this.tiles())
        this.supermarket
          .getGroupSections(aisle.code)
          // Each request starts in a task of its own, so that taps do not wait for all of them.
          .pipe(subscribeOn(asyncScheduler))
          // A request that has failed is repeated when the customer taps the aisle.
          .subscribe({ error: () => undefined });
    });
  }

  override ionViewWillEnter(): void {
    super.ionViewWillEnter();
    this.loadMissing();
  }

  protected open({ code, name: title }: MiSuperGroup): void {
    // Nothing is subscribed to here; the opener receives the observable. The colour is read when
    // the tabs arrive, not at the tap.
    const aisle = this.supermarket
      .getGroupSections(code)
      .pipe(map((tabs) => ({ kind: 'supermarket', code, title, tabs, color: this.color() }) as const));
    this.opener.open(aisle, this.screen.isShown);
  }

  private loadMissing(): void {
    const tiles = this.tiles();
    // An aisle with an empty list of pictures counts as complete. One whose list is absent or null
    // makes the whole set of groups load again.
    if (tiles.length === 0 || tiles.some(({ aisle }) => !aisle.images))
      this.supermarket.performGroupsInitLazy();
  }
}
