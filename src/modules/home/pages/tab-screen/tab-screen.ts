import { computed, DestroyRef, Directive, inject, input, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { filter, Observable } from 'rxjs';
import { AppConfig } from '@/config/config';
import { settings } from '@/config/settings';
import { HomeSection } from '@/modules/catalogue/model/home-section';
import { colorOf, TabEvent, TabSettings } from '@/modules/home/model/tab-settings';
import { customerChanges } from '@/modules/home/providers/customer-changes';
import { ScrollTopHandler } from '@/platform/display/scroll-top-handler';
import { Phone } from '@/platform/phone';
import { Events } from '@/util/events';

const { event } = AppConfig;

/**
 * The screen in a tab of the home. Its template is an `ion-content` that begins with the `app-tab-banner`;
 * its products stand in an `app-tile-grid`, its pictures in an `app-carousel`.
 */
@Directive({ host: { '[style.--tab-color]': 'color()', '[style.--banner-shape]': 'bannerShape' } })
export abstract class TabScreen {
  readonly section = input.required<HomeSection>();

  protected readonly bannerShape = settings.bannerShape;
  protected readonly color = computed(() => colorOf(this.section()));
  protected readonly events = inject(Events);
  private readonly destroyed = inject(DestroyRef);
  private readonly phone = inject(Phone);
  private readonly content = viewChild(IonContent);
  private scroller?: ScrollTopHandler;
  private isNew = true;
  protected isChosen = false;

  constructor() {
    this.on(event.FLEX_HOME_CURRENT_TAB_TABBED).subscribe(() => this.scrollToTop());
  }

  ionViewWillEnter(): void {
    this.isChosen = true;
    // A new screen is at its top; reading the scroll position would only delay its first paint.
    if (!this.isNew) this.scrollToTop();
    this.isNew = false;
  }

  ionViewWillLeave(): void {
    this.isChosen = false;
  }

  /** An event of the home, when it concerns this screen's tab. */
  protected on(name: TabEvent): Observable<TabSettings> {
    return this.events.on(name).pipe(
      filter((tab) => this.isChosen && tab.activeSectionId === this.section().sectionId),
      takeUntilDestroyed(this.destroyed),
    );
  }

  /** A customer has signed in or out while this tab is the chosen one. */
  protected onCustomerChanged(): Observable<unknown> {
    return customerChanges(this.events).pipe(
      filter(() => this.isChosen),
      takeUntilDestroyed(this.destroyed),
    );
  }

  protected scrollToTop(): void {
    const content = this.content();
    if (content) void (this.scroller ??= new ScrollTopHandler(content, this.phone)).scrollTop();
  }
}
