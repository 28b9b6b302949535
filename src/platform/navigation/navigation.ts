import { inject, Injectable, reflectComponentType, Type } from '@angular/core';
import type { ModalOptions } from '@ionic/angular';
import { modalController } from '@ionic/core/components';
import { NO_CONNECTION } from '@/config/messages';
import { Dialogs } from '@/platform/dialogs';
import { attempt } from '@/platform/plugin';
import { BackButton } from './back-button';
import { SCREENS, segmentOf } from './screens';

export type Params = Record<string, unknown>;

interface Animated {
  animated?: boolean;
}

type Stack = HTMLIonNavElement;

const NOT_AVAILABLE = 'Esta sección aún no está disponible.';

/**
 * The stack of screens. Screens are opened by name with a map of parameters, which arrive in their inputs.
 *
 * A screen is told of its moments through the methods `ionViewWillEnter`, `ionViewDidEnter`,
 * `ionViewWillLeave` and `ionViewDidLeave`. On every change of the stack the order is: new screen created,
 * old will leave, new will enter, old did leave, new did enter, removed screens destroyed. One that was
 * covered is told once more that it leaves before it is removed. Modals, alerts and toasts fire none of the
 * moments of the screen below them.
 */
@Injectable({ providedIn: 'root' })
export class Navigation {
  private readonly screens = inject(SCREENS);
  private readonly dialogs = inject(Dialogs);
  private readonly backButton = inject(BackButton);

  private readonly opening = new Set<string>();
  private leaving?: Promise<void>;
  private readonly names = new WeakMap<object, string>();
  private attached!: (stack: Stack) => void;
  private readonly stack = new Promise<Stack>((resolve) => (this.attached = resolve));

  /** Called once by the root component with the element that shows the stack. */
  attach(stack: Stack): void {
    stack.addEventListener('ionViewDidEnter', deliverAfterLeave, { capture: true });
    this.backButton.otherwise = () => this.leave();
    window.addEventListener('hashchange', () => this.openAddress(location.hash));
    this.attached(stack);
  }

  /**
   * Opens a screen on top. A second press that asks for a screen while it is still opening is ignored.
   * The result tells whether the screen was opened.
   */
  async push(name: string, params: Params = {}, options: Animated = {}): Promise<boolean> {
    if (this.opening.has(name)) return false;
    this.opening.add(name);
    try {
      const screen = await this.load(name);
      if (!screen) return false;
      return await (await this.stack).push(screen, accepted(screen, params), { animated: true, ...options });
    } finally {
      this.opening.delete(name);
    }
  }

  /** Makes a new instance of the screen the only one on the stack. */
  async setRoot(name: string, params: Params = {}): Promise<boolean> {
    const screen = await this.load(name);
    if (!screen) return false;
    return (await this.stack).setRoot(screen, accepted(screen, params), { animated: false });
  }

  /** A second press while the screen is still leaving does not take the one below it along. */
  pop(options: Animated = {}): Promise<void> {
    const leave = async () => {
      const stack = await this.stack;
      if (await stack.canGoBack()) await stack.pop(options);
    };
    return (this.leaving ??= leave().finally(() => (this.leaving = undefined)));
  }

  /** Settles when the first screen shows again; it is settled at once when nothing lies above it. */
  async popToRoot(options: Animated = {}): Promise<void> {
    const stack = await this.stack;
    if (await stack.canGoBack()) await stack.popToRoot(options);
  }

  /** Goes back to the lowest screen of that name; without one, nothing happens. */
  async popTo(name: string, options: Animated = {}): Promise<void> {
    const stack = await this.stack;
    for (let index = 0; index < (await stack.getLength()); index++) {
      const view = await stack.getByIndex(index);
      if (view && this.names.get(view.component as object) === name) {
        await stack.popTo(index, options);
        return;
      }
    }
  }

  /** Opens the screen that an address names: "#/faqs" opens `FAQsPage`. */
  async openAddress(address: string): Promise<boolean> {
    const segment = address.replace(/^#?\//, '');
    const found = Object.entries(this.screens).find(([name, screen]) => segmentOf(name, screen) === segment);
    return !!found && this.push(found[0]);
  }

  /**
   * Shows a screen as a modal dialog and delivers what it closes with, once it is gone; nothing when it was
   * closed by the back button or a tap outside.
   */
  async openModal<R = unknown>(
    name: string,
    params: Params = {},
    options: Partial<ModalOptions> = {},
  ): Promise<R | undefined> {
    if (this.opening.has(name)) return undefined;
    this.opening.add(name);
    try {
      const component = await this.load(name);
      if (!component) return undefined;
      const componentProps = accepted(component, params);
      const modal = await this.dialogs.modal({ ...options, component, componentProps });
      return (await modal.onDidDismiss<R>()).data;
    } finally {
      this.opening.delete(name);
    }
  }

  /** Closes the modal dialog on top with a result. */
  async closeModal(result?: unknown): Promise<void> {
    if (await modalController.getTop()) await modalController.dismiss(result);
  }

  /** Whether there is such a screen yet. */
  has(name: string): boolean {
    return name in this.screens;
  }

  /** A screen's component, for those that are shown inside another screen. A failure is told to the customer. */
  async load(name: string): Promise<Type<unknown> | undefined> {
    try {
      const screen = await this.screens[name]?.load();
      if (screen) this.names.set(screen, name);
      else await this.tell(NOT_AVAILABLE);
      return screen;
    } catch (error) {
      console.error(error);
      await this.tell(NO_CONNECTION);
      return undefined;
    }
  }

  private async tell(message: string): Promise<void> {
    await attempt(() => this.dialogs.toast({ message, duration: 3000, position: 'bottom' }));
  }

  private async leave(): Promise<void> {
    if (await (await this.stack).canGoBack()) await this.pop();
    else await this.backButton.leaveApp();
  }
}

/** The framework tells the new screen before the old one; held back until the old one has been told. */
function deliverAfterLeave(event: Event): void {
  const { target } = event;
  if (!target || delivered.has(event)) return;
  event.stopImmediatePropagation();
  const again = new CustomEvent(event.type, { bubbles: false });
  delivered.add(again);
  queueMicrotask(() => target.dispatchEvent(again));
}
const delivered = new WeakSet<Event>();

/** Callers hand every screen the same few parameters; a screen gets those it has inputs for. */
function accepted(screen: Type<unknown>, params: Params): Params {
  const inputs = new Set(reflectComponentType(screen)?.inputs.map((input) => input.templateName));
  return Object.fromEntries(Object.entries(params).filter(([name]) => inputs.has(name)));
}
