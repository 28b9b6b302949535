import { HttpBackend } from '@angular/common/http';
import { EnvironmentProviders, Provider, Type } from '@angular/core';
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { vi } from 'vitest';
import { appConfig } from '@/app/app.config';
import { Startup } from '@/app/start/startup';
import { User } from '@/modules/session/model/user';
import { SessionService } from '@/modules/session/providers/session-service';
import { Device } from '@/platform/device';
import { Dialogs } from '@/platform/dialogs';
import { NativeHttp } from '@/platform/http/native-http';
import { Navigation } from '@/platform/navigation/navigation';
import { Hook, setUpScreen } from '@/platform/navigation/screen-delegate';
import { ScreenName, SCREENS } from '@/platform/navigation/screens';
import { Store } from '@/platform/storage/store';
import { TestDialogs } from './dialogs';
import { TestShop } from './shop';
import { TestStore } from './store';

/**
 * The real app with its texts and services, and fakes for all that lies outside it: the shop, the store,
 * dialogs and the stack of screens. `providers` replace whatever else a test has to control.
 */
export function setUpApp(...providers: (Provider | EnvironmentProviders)[]) {
  const shop = new TestShop();
  const dialogs = new TestDialogs();
  const store = new TestStore();
  const navigation = testNavigation();
  const device = {
    info: async () => ({ model: 'Pixel', platform: 'android', version: '14', uuid: 'phone-1' }),
  };
  TestBed.configureTestingModule({
    providers: [
      ...appConfig.providers,
      { provide: HttpBackend, useValue: shop.backend },
      { provide: NativeHttp, useValue: shop.native },
      { provide: Dialogs, useValue: dialogs },
      { provide: Store, useValue: store },
      { provide: Navigation, useValue: navigation },
      { provide: Device, useValue: device },
      ...providers,
    ],
  });
  TestBed.inject(Startup).onStart();
  return { shop, dialogs, store, navigation };
}

export type TestApp = ReturnType<typeof setUpApp>;

/** Makes a customer the principal: user 5 with token 77, unless `user` says otherwise. */
export function signIn(user: User = {}): void {
  TestBed.inject(SessionService).setPrincipal({ userId: 5, token: 77, ...user });
}

/** Lets every response that the shop has given reach its caller, under real and fake timers. */
export async function settle(): Promise<void> {
  // Some services are imported with their first request.
  await vi.dynamicImportSettled();
  if (vi.isFakeTimers()) await vi.advanceTimersByTimeAsync(0);
  else await new Promise((resolve) => setTimeout(resolve));
  TestBed.tick();
}

/** Creates a screen with its parameters and runs the hooks with which it comes to the front. */
export async function openScreen<C>(component: Type<C>, params: object = {}): Promise<TestScreen<C>> {
  const fixture = TestBed.createComponent(component);
  setUpScreen(fixture.componentRef, params);
  fixture.detectChanges();
  const screen = new TestScreen(fixture);
  await screen.enter();
  return screen;
}

export class TestScreen<C> {
  readonly element: HTMLElement;

  constructor(readonly fixture: ComponentFixture<C>) {
    this.element = fixture.nativeElement;
  }

  enter(): Promise<void> {
    return this.run('ionViewWillEnter', 'ionViewDidEnter');
  }

  leave(): Promise<void> {
    return this.run('ionViewWillLeave', 'ionViewDidLeave');
  }

  /** The trimmed text of each element that matches. */
  texts(selector: string): string[] {
    return [...this.element.querySelectorAll(selector)].map((found) => found.textContent.trim());
  }

  /** Presses the button with this text or accessible name. */
  async press(label: string): Promise<void> {
    const button = [...this.element.querySelectorAll('button')].find((button) =>
      [button.textContent.trim(), button.getAttribute('aria-label')].includes(label),
    );
    if (!button) throw new Error(`There is no button "${label}"`);
    button.click();
    await settle();
  }

  /** The field or select with this label. */
  field(label: string): HTMLInputElement {
    const found = [...this.element.querySelectorAll('label')].find((one) => one.textContent.trim() === label);
    if (!found?.control) throw new Error(`There is no field "${label}"`);
    return found.control as HTMLInputElement;
  }

  /** Types each text into the field with that label; in a select, chooses the option with that text. */
  async fill(entries: Record<string, string>): Promise<void> {
    for (const [label, text] of Object.entries(entries)) {
      const field: HTMLInputElement | HTMLSelectElement = this.field(label);
      if (field instanceof HTMLSelectElement) {
        field.selectedIndex = [...field.options].findIndex((option) => option.text === text);
      } else field.value = text;
      field.dispatchEvent(new InputEvent('input', { bubbles: true }));
      field.dispatchEvent(new Event('change', { bubbles: true }));
      await settle();
    }
  }

  private async run(...hooks: Hook[]): Promise<void> {
    for (const hook of hooks) this.element.dispatchEvent(new CustomEvent(hook));
    TestBed.tick();
    await settle();
  }
}

function testNavigation() {
  const move = <T>(result: T) => vi.fn(async (..._args: unknown[]) => result);
  return {
    push: move(true),
    setRoot: move(true),
    pop: move(undefined),
    popToRoot: move(undefined),
    dropCovered: move(undefined),
    openModal: move<unknown>(undefined),
    history: move<string[]>([]),
    isBusy: vi.fn(() => false),
    watchFront: move<() => boolean>(() => false),
    followAddress: vi.fn(),
    load: async (name: ScreenName) => TestBed.inject(SCREENS)[name].load?.(),
    inputs: (name: ScreenName, params?: object) => ({ ...params, ...TestBed.inject(SCREENS)[name].preset }),
    takeKeepHomeTab: vi.fn(() => false),
  };
}
