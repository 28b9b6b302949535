import { inject, Injectable, Type } from '@angular/core';
import type { ModalOptions } from '@ionic/core/components';
import { Dialogs, openDialogs } from '@/platform/dialogs';
import { ifPossible } from '@/platform/plugin';
import { clean } from '@/util/clean';
import { succeeds } from '@/util/succeeds';
import { textOf } from '@/util/texts';
import { BackButton } from './back-button';
import { followBrowserBack } from './browser-back';
import { whileMarked } from './press-mark';
import { ScreenDelegate } from './screen-delegate';
import { followWithFocus } from './screen-focus';
import { Exact, ParamsOf, ResultOf, SCREEN_NEEDS, ScreenName, SCREENS, segmentOf } from './screens';
import { pauseTaps } from './tap-pause';

export interface Move {
  animated?: boolean;
  /** False sends the home to its first tab when the customer returns to it. The latest move that names it decides. */
  keepHomeTab?: boolean;
}

/** The parameters may be left out where the screen requires none. */
export type Arguments<N extends ScreenName, Options = Move> =
  Partial<ParamsOf<N>> extends ParamsOf<N>
    ? [params?: Exact<ParamsOf<N>>, options?: Options]
    : [params: ParamsOf<N>, options?: Options];

type Content = 'component' | 'componentProps';
type Stack = HTMLIonNavElement;

/**
 * The stack of screens. A screen is opened by its name, and its parameters arrive in its inputs.
 *
 * On every change of the stack the lifecycle hooks run in this order: new screen created, old
 * `ionViewWillLeave`, new `ionViewWillEnter`, old `ionViewDidLeave`, new `ionViewDidEnter`, removed screens
 * destroyed. A covered screen runs its leave hooks once more before it is removed. Modals, alerts and toasts run
 * no hook of the screen below them.
 *
 * A screen whose needs are not met is never shown: a move towards it leads to the home.
 */
@Injectable({ providedIn: 'root' })
export class Navigation {
  private readonly screens = inject(SCREENS);
  private readonly needs = inject(SCREEN_NEEDS);
  private readonly dialogs = inject(Dialogs);
  private readonly backButton = inject(BackButton);
  private readonly delegate = inject(ScreenDelegate);

  private readonly opening = new Set<ScreenName>();
  private leaving?: Promise<void>;
  private keepHomeTab = true;
  private rootChanges = 0;
  /** By the inputs of each view: one component may be on the stack under several names. */
  private readonly names = new WeakMap<object, ScreenName>();
  private attached!: (stack: Stack) => void;
  private readonly stack = new Promise<Stack>((resolve) => (this.attached = resolve));

  /** Called once by the root component with the element that shows the stack. */
  attach(stack: Stack): void {
    stack.delegate = this.delegate;
    stack.addEventListener('ionViewDidEnter', dispatchAfterLeave, { capture: true });
    followWithFocus(stack);
    this.backButton.otherwise = () => this.leave();
    followBrowserBack(() => this.isBusy() || stack.childElementCount > 1);
    this.attached(stack);
  }

  /** Opens a screen on top and resolves to whether it did. A second press while it is opening is ignored. */
  async push<N extends ScreenName>(name: N, ...[params, move]: Arguments<N>): Promise<boolean> {
    return !!(await this.open(name, params, async (component, inputs) =>
      (await this.stack).push(component, inputs, this.transition(move)),
    ));
  }

  /** Makes a new instance of the screen the only one on the stack. Of two such calls the later one wins. */
  async setRoot<N extends ScreenName>(name: N, ...[params]: Arguments<N, never>): Promise<boolean> {
    const replaced = this.replaceRoot(name, params);
    const stack = await this.stack;
    void pauseTaps(stack.querySelectorAll<HTMLElement>(':scope > *'), succeeds(replaced));
    return replaced;
  }

  /**
   * Closes the screen in front, or as many as `screens` says. A further call does nothing until they are closed, so a
   * double press does not close the screen below, too.
   */
  pop({ screens = 1, ...move }: Move & { screens?: number } = {}): Promise<void> {
    const choose = (names: ScreenName[]) => Math.max(names.length - 1 - screens, 0);
    return (this.leaving ??= whileMarked(() => this.popToIndex(choose, move)).finally(
      () => (this.leaving = undefined),
    ));
  }

  /** Resolves when the first screen shows again; at once when nothing lies above it. */
  popToRoot(move?: Move): Promise<void> {
    return whileMarked(() => this.popToIndex(() => 0, move));
  }

  /**
   * Removes the screens between the first one and the one in front. The customer sees no change, but the next step back
   * leads to the first screen.
   */
  async dropCovered(): Promise<void> {
    const stack = await this.stack;
    const covered = (await stack.getLength()) - 2;
    if (covered > 0) await stack.removeIndex(1, covered);
  }

  /** The screens on the stack, the first one first. */
  async history(): Promise<ScreenName[]> {
    const stack = await this.stack;
    const views = await Promise.all(
      Array.from({ length: await stack.getLength() }, (_, index) => stack.getByIndex(index)),
    );
    return views.flatMap((view) => this.names.get(view?.params as object) ?? []);
  }

  /** Whether the side menu or a dialog is open, or a screen on its way. */
  isBusy(): boolean {
    const isMenuOpen = !!document.querySelector('ion-menu.show-menu');
    return this.opening.size > 0 || isMenuOpen || openDialogs().length > 0;
  }

  /** Resolves to a test whether the customer has since left the screen that is now in front, or the tab in it. */
  async watchFront(): Promise<() => boolean> {
    const front = await (await this.stack).getActive();
    let hasLeft = false;
    // A tab's own event does not bubble.
    front?.element?.addEventListener('ionViewWillLeave', () => (hasLeft = true), {
      once: true,
      capture: true,
    });
    return () => hasLeft;
  }

  /** Asked by the home each time it shows again. */
  takeKeepHomeTab(): boolean {
    const keep = this.keepHomeTab;
    this.keepHomeTab = true;
    return keep;
  }

  /**
   * Opens the screen that the page's address names, now and whenever it changes. Called once the home shows:
   * before that the session is unknown, and an address must not lead past a start that has failed.
   */
  followAddress(): void {
    window.addEventListener('hashchange', this.takeAddress);
    this.takeAddress();
  }

  /** "#/faqs" opens `FAQsPage`. An address that names no screen changes nothing. */
  async openAddress(address: string): Promise<void> {
    const segment = address.replace(/^#?\//, '');
    const names = Object.keys(this.screens) as ScreenName[];
    const name = names.find((name) => segmentOf(name, this.screens[name]) === segment);
    if (!name) return;
    const { byAddress = true, needs } = this.screens[name];
    if (!byAddress || needs?.includes('parameters')) await this.popToRoot({ keepHomeTab: false });
    else
      await this.open(name, {}, async (component, inputs) =>
        (await this.stack).push(component, inputs, this.transition({ keepHomeTab: false })),
      );
  }

  /** Resolves to the modal's result once it is gone; to undefined after the back button or a tap outside. */
  openModal<N extends ScreenName>(
    name: N,
    ...[params, options]: Arguments<N, Omit<ModalOptions, Content>>
  ): Promise<ResultOf<N> | undefined> {
    return this.open(name, params, async (component, componentProps, endMark) => {
      const modal = await this.dialogs.modal({ ...options, component, componentProps });
      endMark();
      return (await modal.onDidDismiss<ResultOf<N>>()).data;
    });
  }

  /** A screen's component, for those that are shown inside another screen. A failure shows a toast. */
  async load(name: ScreenName): Promise<Type<unknown> | undefined> {
    try {
      return await this.screens[name].load();
    } catch (error) {
      console.error(clean(error));
      await ifPossible(() =>
        this.dialogs.toast({ message: textOf('messages.noAnswer'), duration: 3000, position: 'bottom' }),
      );
      return undefined;
    }
  }

  /** The values for the inputs of a screen's component. */
  inputs(name: ScreenName, params?: unknown): Record<string, unknown> {
    const inputs = { ...(params as object | undefined), ...this.screens[name].preset };
    this.names.set(inputs, name);
    return inputs;
  }

  /** The address is removed, so that it works a second time and a reload does not open it again. */
  private readonly takeAddress = (): void => {
    const { hash, pathname, search } = location;
    if (!hash) return;
    history.replaceState(history.state, '', pathname + search);
    void this.openAddress(hash);
  };

  private async open<T>(
    name: ScreenName,
    params: unknown,
    show: (component: Type<unknown>, inputs: Record<string, unknown>, endMark: () => void) => Promise<T>,
  ): Promise<T | undefined> {
    if (this.opening.has(name)) return undefined;
    this.opening.add(name);
    try {
      return await whileMarked(async (endMark) => {
        const component = await this.loadIfAllowed(name);
        return component && (await show(component, this.inputs(name, params), endMark));
      });
    } finally {
      this.opening.delete(name);
    }
  }

  private async replaceRoot(name: ScreenName, params: unknown): Promise<boolean> {
    const change = ++this.rootChanges;
    const component = await this.loadIfAllowed(name);
    if (!component || change !== this.rootChanges) return false;
    return (await this.stack).setRoot(component, this.inputs(name, params), { animated: false });
  }

  private async loadIfAllowed(name: ScreenName): Promise<Type<unknown> | undefined> {
    if (this.mayShow(name)) return this.load(name);
    await this.popToRoot({ keepHomeTab: false });
    return undefined;
  }

  private mayShow(name: ScreenName): boolean {
    return (this.screens[name].needs ?? []).every((need) => need === 'parameters' || this.needs[need]());
  }

  private async popToIndex(choose: (names: ScreenName[]) => number, move?: Move): Promise<void> {
    const names = await this.history();
    const index = choose(names);
    const name = names[index];
    if (!name || index === names.length - 1) return;
    const stack = await this.stack;
    if (this.mayShow(name)) await stack.popTo(index, this.transition(move));
    else await stack.popTo(0, this.transition({ ...move, keepHomeTab: false }));
  }

  private transition({ animated = true, keepHomeTab = this.keepHomeTab }: Move = {}): { animated: boolean } {
    this.keepHomeTab = keepHomeTab;
    return { animated };
  }

  private async leave(): Promise<void> {
    if (await (await this.stack).canGoBack()) await this.pop();
    else await this.backButton.leaveApp();
  }
}

/** Ionic fires the new screen's `ionViewDidEnter` before the old one's `ionViewDidLeave`; this swaps them. */
function dispatchAfterLeave(event: Event): void {
  const target = event.target as Element;
  // The screens in tabs send the same event, already in order.
  if (target.parentElement !== event.currentTarget || postponed.has(event)) return;
  event.stopImmediatePropagation();
  const again = new CustomEvent(event.type, { bubbles: false });
  postponed.add(again);
  queueMicrotask(() => target.dispatchEvent(again));
}
const postponed = new WeakSet<Event>();
