import { NgTemplateOutlet } from '@angular/common';
import {
  afterRenderEffect,
  ChangeDetectionStrategy,
  Component,
  ComponentRef,
  computed,
  contentChild,
  DestroyRef,
  ElementRef,
  inject,
  input,
  model,
  output,
  signal,
  TemplateRef,
  untracked,
  viewChild,
  viewChildren,
  ViewContainerRef,
} from '@angular/core';
import { ListState } from '@/components/list-state/list-state';
import { TabStrip } from '@/components/tab-strip/tab-strip';
import { Navigation } from '@/platform/navigation/navigation';
import { Hook, setUpScreen } from '@/platform/navigation/screen-delegate';
import { ScreenRef } from '@/platform/navigation/screens';

/** `{ title: 'PEDIDOS', screen: 'NotificationOrdersPage' }`, with `params` where the screen has inputs. */
export type Tab = ScreenRef & { title: string };

/** A tab counts as chosen when no more than this part of it is still to come. */
const NEARLY_THERE = 0.1;
/** A slow phone fires scroll events late: up to this long after the last touch movement, they belong to the swipe. */
const SWIPE_MS = 2000;

/**
 * A strip of titles and their screens side by side; a tap on a title or a swipe changes the tab. A tab's
 * screen is created when the tab first shows, and stays. Its lifecycle hooks run only when the tab changes.
 * An `ng-template` between the tags shows in a tab whose screen is not there yet.
 */
@Component({
  selector: 'app-tab-pager',
  imports: [ListState, NgTemplateOutlet, TabStrip],
  templateUrl: './tab-pager.html',
  styleUrl: './tab-pager.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TabPager<T extends Tab = Tab> {
  private readonly navigation = inject(Navigation);

  /** Tabs are compared by reference: an equal copy is another tab, and gets a new screen. */
  readonly tabs = input.required<readonly T[]>();
  readonly index = model(0);

  /** Emits after the enter hooks of the tab's screen. */
  readonly entered = output<T>();
  /** The title of the tab that shows was tapped. */
  readonly tappedAgain = output();

  protected readonly titles = computed(() => this.tabs().map(({ title }) => title));
  protected readonly placeholder = contentChild(TemplateRef);
  private readonly panes = viewChild.required<ElementRef<HTMLElement>>('panes');
  private readonly places = viewChildren('place', { read: ViewContainerRef });

  protected readonly screens = signal<ReadonlyMap<T, ComponentRef<unknown>>>(new Map());
  /** The screen of the tab that shows could not be loaded. */
  protected readonly failed = signal(false);
  private shown?: ComponentRef<unknown>;
  private changes = 0;
  private lastPlace = 0;
  private lastSwipe = 0;
  /** The customer has tapped a title since the last swipe. `follow` then undoes the rest of the swipe's scrolling. */
  private isSwipeOver = false;

  constructor() {
    const tab = computed(() => this.tabs().at(this.index()));
    afterRenderEffect(() => {
      if (tab()) untracked(() => void this.change());
    });
    inject(DestroyRef).onDestroy(() => this.changes++);
    const noteSwipe = () => {
      this.lastSwipe = Date.now();
      this.isSwipeOver = false;
    };
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // Native listeners, as Angular's are not passive and would delay the scrolling. Not `pointercancel`, which an
    // iPhone does not fire for a swipe that begins on a button.
    host.addEventListener('touchmove', noteSwipe, { passive: true });
    host.addEventListener('touchstart', () => this.stopNear(this.lastPlace), { passive: true });
  }

  protected choose(index: number): void {
    this.isSwipeOver = true;
    if (index === this.index()) this.tappedAgain.emit();
    else this.index.set(index);
  }

  protected isWithinSwipe(index: number): boolean {
    return Math.abs(index - this.index()) <= 1;
  }

  /** Selects the tab that a swipe has brought into view, and undoes scrolling that the customer has not asked for. */
  protected follow(): void {
    const place = this.place();
    // A slider in a tab has its next slides beyond the edge of the screen. When the Tab key or a screen reader reaches
    // such a slide, the browser scrolls the panes to it in one step.
    const isJump = Math.abs(place - this.lastPlace) > 1 - NEARLY_THERE;
    const isUndone = Date.now() - this.lastSwipe > SWIPE_MS ? isJump : this.isSwipeOver;
    this.lastPlace = isUndone ? this.index() : place;
    if (isUndone) this.moveTo(this.index());
    else if (Math.abs(place - Math.round(place)) < NEARLY_THERE) this.index.set(Math.round(place));
  }

  protected async change(): Promise<void> {
    const index = this.index();
    const tab = this.tabs().at(index);
    if (!tab) return;
    const change = ++this.changes;
    // A new pager is at its first tab; reading its place would force a layout before the first paint.
    const isPlaced = index === 0 && change === 1;
    // A swipe snaps into place by itself.
    if (!isPlaced && Math.round(this.place()) !== index) this.moveTo(index);
    this.runHooks('ionViewWillLeave', 'ionViewDidLeave');
    this.shown = undefined;
    this.failed.set(false);

    if (!this.screens().has(tab)) {
      const component = await this.navigation.load(tab.screen);
      const place = this.places().at(index);
      // The customer has gone on to another tab meanwhile, or the tab is gone.
      if (change !== this.changes || !place) return;
      if (!component) {
        this.failed.set(true);
        return;
      }
      const screen = place.createComponent(component);
      setUpScreen(screen, this.navigation.inputs(tab.screen, tab.params), ['ion-page']);
      this.screens.update((screens) =>
        new Map([...screens].filter(([tab]) => this.tabs().includes(tab))).set(tab, screen),
      );
    }
    this.shown = this.screens().get(tab);
    this.runHooks('ionViewWillEnter', 'ionViewDidEnter');
    this.entered.emit(tab);
  }

  /** Fires the events that Ionic fires for a screen on the stack. */
  private runHooks(...hooks: Hook[]): void {
    const screen = this.shown;
    if (!screen || screen.hostView.destroyed) return;
    for (const hook of hooks)
      (screen.location.nativeElement as HTMLElement).dispatchEvent(new CustomEvent(hook));
  }

  /** Returns the scroll position counted in tabs, such as 1.5 halfway between the second and the third. */
  private place(): number {
    const { scrollLeft, clientWidth } = this.panes().nativeElement;
    // On an iPhone, the first tab can be pulled away from the left edge, which gives a negative `scrollLeft`.
    return Math.max(0, scrollLeft) / clientWidth;
  }

  private moveTo(index: number): void {
    this.stopNear(index);
    const panes = this.panes().nativeElement;
    panes.scrollLeft = index * panes.clientWidth;
  }

  /**
   * Lets the scrolling stop only at the tabs next to `place`. In Chromium, a strong flick would otherwise skip a tab.
   */
  private stopNear(place: number): void {
    const panes = [...this.panes().nativeElement.children];
    // While a swipe is still moving, `place` lies between two tabs. The next swipe may then lead one tab further.
    for (const [at, pane] of panes.entries())
      pane.classList.toggle('beyond', Math.abs(at - place) > 2 - NEARLY_THERE);
  }
}
