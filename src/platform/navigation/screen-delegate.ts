import {
  ApplicationRef,
  ComponentRef,
  createComponent,
  EnvironmentInjector,
  inject,
  Injectable,
  Type,
} from '@angular/core';
import type { FrameworkDelegate } from '@ionic/core/components';

const HOOKS = ['ionViewWillEnter', 'ionViewDidEnter', 'ionViewWillLeave', 'ionViewDidLeave'] as const;

export type Hook = (typeof HOOKS)[number];

/** Sets a new screen's inputs, and has the lifecycle events on its element call its hooks. */
export function setUpScreen(
  screen: ComponentRef<unknown>,
  inputs: object = {},
  classes: string[] = [],
): void {
  const element = screen.location.nativeElement as HTMLElement;
  for (const [name, value] of Object.entries(inputs)) screen.setInput(name, value);
  element.classList.add(...classes);
  const instance = screen.instance as Partial<Record<Hook, () => void>>;
  for (const hook of HOOKS) {
    element.addEventListener(hook, () => {
      if (!screen.hostView.destroyed) instance[hook]?.();
    });
  }
}

/**
 * Creates the screens of the stack and of modals for Ionic. Ionic's own delegate for Angular would bring its form
 * controls, and with them Angular's forms, into the first download.
 */
@Injectable({ providedIn: 'root' })
export class ScreenDelegate implements FrameworkDelegate {
  private readonly app = inject(ApplicationRef);
  private readonly environmentInjector = inject(EnvironmentInjector);
  private readonly screens = new WeakMap<HTMLElement, ComponentRef<unknown>>();

  async attachViewToDom(
    container: HTMLElement,
    component: Type<unknown>,
    inputs?: object,
    classes?: string[],
  ): Promise<HTMLElement> {
    const screen = createComponent(component, { environmentInjector: this.environmentInjector });
    const element = screen.location.nativeElement as HTMLElement;
    setUpScreen(screen, inputs, classes);
    this.screens.set(element, screen);
    container.append(element);
    this.app.attachView(screen.hostView);
    screen.changeDetectorRef.detectChanges();
    return element;
  }

  async removeViewFromDom(_container: HTMLElement, element: HTMLElement): Promise<void> {
    this.screens.get(element)?.destroy();
  }
}
