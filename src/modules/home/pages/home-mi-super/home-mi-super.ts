import { ChangeDetectionStrategy, Component, DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { filter, Subscription, timer } from 'rxjs';
import { ListState } from '@/components/list-state/list-state';
import { Skeleton } from '@/components/skeleton/skeleton';
import { AppConfig } from '@/config/config';
import { MiSuperGroup } from '@/modules/home/model/mi-super';
import { AisleTile } from '@/modules/home/pages/tab-screen/aisle-tile';
import { TabBanner } from '@/modules/home/pages/tab-screen/tab-banner';
import { TabScreen } from '@/modules/home/pages/tab-screen/tab-screen';
import { Aisles } from '@/modules/home/providers/aisles';
import { HomeMiSuperService } from '@/modules/home/providers/home-mi-super-service';
import { TileActions } from '@/modules/product/providers/tile-actions';

/** How long the tab waits for the home to begin the background load. */
const LATEST_START_MS = 3000;

/** The supermarket's aisles, which the home loads in the background. */
@Component({
  selector: 'page-home-mi-super',
  imports: [AisleTile, IonContent, ListState, Skeleton, TabBanner],
  template: `
    <ion-content>
      <app-tab-banner [keepPlace]="tiles().length > 0" />
      @if (tiles().length) {
        <div class="tiles">
          @for (tile of tiles(); track tile.aisle.code) {
            <app-aisle-tile [name]="tile.aisle.name" [pictures]="tile.pictures" (opened)="open(tile.aisle)" />
          }
        </div>
      } @else if (isFetchingData()) {
        <div class="tiles"><app-skeleton /></div>
      } @else {
        <app-list-state icon="albums" retry (retried)="retry()">
          No encontramos información de productos.
        </app-list-state>
      }
    </ion-content>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HomeMiSuperPage extends TabScreen {
  private readonly actions = inject(TileActions);
  private readonly aisles = inject(Aisles);
  private readonly destroyRef = inject(DestroyRef);
  private readonly supermarket = inject(HomeMiSuperService);

  protected readonly tiles = signal<readonly { aisle: MiSuperGroup; pictures: string[] }[]>([]);
  protected readonly isFetchingData = signal(true);

  /** Once the tab has read the sections, its tiles stay as they are until it is entered again. */
  private hasReadSections = false;
  private reading?: Subscription;

  constructor() {
    super();
    this.events
      .on(AppConfig.event.LOBBY_MISUPER_LAZY_LOADED)
      .pipe(
        filter(() => !this.hasReadSections),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.takeAisles());
    // The home downloads the code of that load first, which may fail.
    timer(LATEST_START_MS)
      .pipe(
        filter(() => !this.supermarket.hasLazyLoadingBegun()),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.supermarket.performGroupsInitLazy());
  }

  override ionViewWillEnter(): void {
    super.ionViewWillEnter();
    this.hasReadSections = false;
    if (this.reading?.closed !== false) this.takeAisles();
  }

  protected retry(): void {
    this.isFetchingData.set(true);
    if (this.supermarket.hasLazyLoadingFailed()) this.supermarket.performGroupsInitLazy();
    else this.takeAisles();
  }

  protected open({ code, name: title, sections: tabs }: MiSuperGroup): void {
    void this.actions.presses.run(() =>
      this.aisles.open({ kind: 'supermarket', code, title, tabs, color: this.color() }),
    );
  }

  /** A failure leaves the tiles that there are. A background load that has not ended yet calls again. */
  private takeAisles(): void {
    if (this.supermarket.hasLazyLoadingFailed()) this.isFetchingData.set(false);
    if (!this.supermarket.isLazyLoadingDone()) return;
    this.reading?.unsubscribe();
    const known = this.supermarket.getGroups();
    if (known.length > 0) return this.show(known);

    this.isFetchingData.set(true);
    this.reading = this.supermarket
      .performGroupsSectionsLazyInit()
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe({
        next: (aisles) => {
          this.hasReadSections = true;
          this.show(aisles);
        },
        error: () => this.isFetchingData.set(false),
      });
  }

  private show(aisles: readonly MiSuperGroup[]): void {
    this.tiles.set(
      aisles.map((aisle) => ({ aisle, pictures: aisle.images.flatMap(({ url }) => url || []) })),
    );
  }
}
