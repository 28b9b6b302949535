import {
  afterRenderEffect,
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  ElementRef,
  inject,
  input,
  model,
  output,
  signal,
  Type,
  untracked,
  viewChild,
  viewChildren,
  ViewContainerRef,
} from '@angular/core';
import { ListState } from '@/components/list-state/list-state';
import { Skeleton } from '@/components/skeleton/skeleton';
import { Navigation } from '@/platform/navigation/navigation';
import { HomeTab } from './home-tabs';

type Moment = 'ionViewWillEnter' | 'ionViewDidEnter' | 'ionViewWillLeave' | 'ionViewDidLeave';
type TabScreen = Partial<Record<Moment, () => void>>;

/** A tab counts as chosen when no more than this part of it is still to come. */
const NEARLY_THERE = 0.1;

/**
 * A strip of titles and their screens side by side; a tap on a title or a swipe changes the tab. A tab's
 * screen is made when the tab first shows, and stays. It is told of its moments only when the tab changes.
 */
@Component({
  selector: 'app-tab-pager',
  imports: [ListState, Skeleton],
  templateUrl: './tab-pager.html',
  styleUrl: './tab-pager.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TabPager {
  private readonly navigation = inject(Navigation);

  readonly tabs = input.required<readonly HomeTab[]>();
  readonly index = model(0);

  /** The tab's screen is there and has been told that it shows. */
  readonly entered = output<HomeTab>();
  /** The title of the tab that shows was tapped. */
  readonly tappedAgain = output();

  private readonly strip = viewChild.required<ElementRef<HTMLElement>>('strip');
  private readonly panes = viewChild.required<ElementRef<HTMLElement>>('panes');
  private readonly places = viewChildren('place', { read: ViewContainerRef });

  protected readonly screens = signal<ReadonlyMap<HomeTab, TabScreen>>(new Map());
  /** The screen of the tab that shows could not be loaded. */
  protected readonly failed = signal(false);
  private shown?: TabScreen;
  private changes = 0;

  constructor() {
    const tab = computed(() => this.tabs().at(this.index()));
    afterRenderEffect(() => {
      if (tab()) untracked(() => this.change());
    });
    inject(DestroyRef).onDestroy(() => this.changes++);
  }

  protected choose(index: number): void {
    if (index === this.index()) this.tappedAgain.emit();
    else this.index.set(index);
  }

  protected followSwipe(): void {
    const place = this.place();
    if (Math.abs(place - Math.round(place)) < NEARLY_THERE) this.index.set(Math.round(place));
  }

  protected async change(): Promise<void> {
    const change = ++this.changes;
    const index = this.index();
    const tab = this.tabs()[index];
    this.moveTo(index);
    this.tell('ionViewWillLeave', 'ionViewDidLeave');
    this.shown = undefined;
    this.failed.set(false);

    if (!this.screens().has(tab)) {
      const component = await this.navigation.load(tab.pageName);
      // The customer has gone on to another tab meanwhile.
      if (change !== this.changes) return;
      if (!component) {
        this.failed.set(true);
        return;
      }
      const screen = this.places()[index].createComponent(component as Type<TabScreen>);
      this.screens.update((screens) => new Map(screens).set(tab, screen.instance));
      screen.changeDetectorRef.detectChanges();
    }
    this.shown = this.screens().get(tab);
    this.tell('ionViewWillEnter', 'ionViewDidEnter');
    this.entered.emit(tab);
  }

  private tell(...moments: Moment[]): void {
    moments.forEach((moment) => this.shown?.[moment]?.());
  }

  /** The tab at the left edge, with the part of it that has gone past. */
  private place(): number {
    const { scrollLeft, clientWidth } = this.panes().nativeElement;
    return scrollLeft / clientWidth;
  }

  private moveTo(index: number): void {
    const panes = this.panes().nativeElement;
    // A swipe brings its tab home by itself.
    if (Math.round(this.place()) !== index) panes.scrollLeft = index * panes.clientWidth;

    const strip = this.strip().nativeElement;
    const title = strip.children[index] as HTMLElement;
    const left = title.offsetLeft - (strip.clientWidth - title.offsetWidth) / 2;
    strip.scrollTo({ left, behavior: 'smooth' });
  }
}
