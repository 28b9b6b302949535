import { DestroyRef, Directive, inject, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { filter, Observable } from 'rxjs';
import { AppConfig } from '@/config/config';
import { TabEvent, TabSettings } from '@/modules/home/model/tab-settings';
import { Phone } from '@/platform/phone';
import { Events } from '@/util/events';
import { ScrollTopHandler } from '@/util/scroll-top-handler';

const { event } = AppConfig;

/**
 * The screen in a tab of the home. Its template is an `ion-content` that begins with the `app-tab-banner`;
 * its products stand in an `app-tile-grid`, its pictures in an `app-carousel`.
 */
@Directive()
export abstract class TabScreen {
  protected readonly events = inject(Events);
  private readonly destroyed = inject(DestroyRef);
  private readonly phone = inject(Phone);
  private readonly content = viewChild(IonContent);
  private scroller?: ScrollTopHandler;
  private isNew = true;
  protected isShown = false;

  constructor() {
    this.on(event.FLEX_HOME_CURRENT_TAB_TABBED).subscribe(() => this.scrollToTop());
  }

  ionViewWillEnter(): void {
    this.isShown = true;
    // A new screen is at its top; to ask the browser would only hold up its first picture.
    if (!this.isNew) this.scrollToTop();
    this.isNew = false;
  }

  ionViewWillLeave(): void {
    this.isShown = false;
  }

  /** Every tab screen hears of every tab; this tells whether the tab is of its kind. */
  protected abstract isOwnTab(tab: TabSettings): boolean;

  /** What the home tells its tabs, when it is about this screen. */
  protected on(name: TabEvent): Observable<TabSettings> {
    return this.events.on(name).pipe(
      filter((tab) => this.isShown && this.isOwnTab(tab)),
      takeUntilDestroyed(this.destroyed),
    );
  }

  protected scrollToTop(): void {
    const content = this.content();
    if (content) void (this.scroller ??= new ScrollTopHandler(content, this.phone)).scrollTop();
  }
}
