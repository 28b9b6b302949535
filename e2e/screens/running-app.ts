import type { Locator, Page } from '@playwright/test';
import { expect } from '../shop';

type Opening = 'push' | 'setRoot' | 'openModal';

/** What the test uses of the app's `Navigation`. */
type Navigation = Record<Opening, (name: string, params?: object) => Promise<unknown>> & {
  screens: Record<string, { load(): Promise<{ ɵcmp: { selectors: string[][] } }> }>;
  inputs(name: string, params?: object): object;
  openAddress(address: string): Promise<void>;
  popToRoot(move: object): Promise<void>;
};

declare global {
  interface Window {
    app: { navigation: Navigation; /** The parameters of each screen so far. */ opened: Map<string, object> };
  }
}

/**
 * Runs the release build and gives a test access to its `Navigation`, which opens any screen by its name. Some screens
 * can be reached in no other way, as no control and no address leads to them.
 */
export class RunningApp {
  constructor(private readonly page: Page) {}

  async start(): Promise<void> {
    await this.page.goto('/');
    await expect(this.page.locator('page-home-flex app-product-tile').first()).toBeVisible();
    await this.page.evaluate(async () => {
      // The release build has no global variable for the class, but one of the loaded scripts exports it.
      const scripts = performance.getEntriesByType('resource').filter(({ name }) => name.endsWith('.js'));
      const modules: object[] = await Promise.all(scripts.map(({ name }) => import(name)));
      const { prototype } = modules.flatMap(Object.values).find((value) => value?.prototype?.openAddress);
      const { openAddress, inputs } = prototype as Navigation;

      // A change of the address makes the app call `openAddress`, with the instance as `this`.
      const navigation = await new Promise<Navigation>((resolve) => {
        prototype.openAddress = function (this: Navigation) {
          prototype.openAddress = openAddress;
          resolve(this);
        };
        location.hash = '#/';
      });
      window.app = { navigation, opened: new Map() };
      // The app calls `inputs` for every screen that it opens.
      navigation.inputs = (name, params = {}) => {
        window.app.opened.set(name, params);
        return inputs.call(navigation, name, params);
      };
    });
  }

  screenNames(): Promise<string[]> {
    return this.page.evaluate(() => Object.keys(window.app.navigation.screens));
  }

  async goHome(): Promise<void> {
    await this.page.evaluate(() => window.app.navigation.popToRoot({ animated: false }));
  }

  async open(how: Opening, name: string, params?: object): Promise<void> {
    await this.page.evaluate((move) => void window.app.navigation[move.how](move.name, move.params), {
      how,
      name,
      params,
    });
  }

  /** With the parameters that the app last gave to another screen. */
  async pushLike(twin: string, name: string): Promise<void> {
    await this.page.evaluate(
      (move) => void window.app.navigation.push(move.name, window.app.opened.get(move.twin)),
      { twin, name },
    );
  }

  /** Waits until the screen has been opened under this very name and is the one that the customer sees. */
  async shown(name: string): Promise<Locator> {
    await expect
      .poll(() => this.page.evaluate((name) => window.app.opened.has(name), name), `${name} is opened`)
      .toBe(true);
    const selector = await this.page.evaluate(
      async (name) => (await window.app.navigation.screens[name]?.load())?.ɵcmp.selectors[0]?.[0],
      name,
    );
    const screens = this.page.locator(`${selector}:visible`);
    const findInView = () =>
      screens.evaluateAll((all) =>
        all.findLastIndex((screen) => {
          const { x, y, width, height } = screen.getBoundingClientRect();
          // A modal's own box may be as large as the page, and its content a sheet at the bottom.
          const frame = screen.closest('ion-modal') ?? screen;
          return frame.contains(document.elementFromPoint(x + width / 2, y + height / 2));
        }),
      );
    await expect(this.page.locator('ion-nav > .ion-page:not(.ion-page-hidden)')).toHaveCount(1);
    let index = -1;
    await expect.poll(async () => (index = await findInView()), `${name} is in front`).not.toBe(-1);
    return screens.nth(index);
  }
}
