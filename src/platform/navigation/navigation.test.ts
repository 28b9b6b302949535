/*
 * Runs the navigation service against a real Ionic stack, with a small table of screens that
 * differ in what they need and how they load. Before each test of the stack, `start` builds the
 * app, attaches the stack and makes `HomePage` the root. The tests then move about and compare
 * `history()`, the return values or the state of a button with what they expect. The last test
 * calls `start` itself with `Dialogs`, since it opens a real modal.
 */
import {
  ChangeDetectionStrategy,
  Component,
  CUSTOM_ELEMENTS_SCHEMA,
  ElementRef,
  input,
  viewChild,
} from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { afterAll, beforeEach, describe, expect, it } from 'vitest';
import { SessionService } from '@/modules/session/providers/session-service';
import { Dialogs } from '@/platform/dialogs';
import { settle, setUpApp, signIn, TestApp } from '@/testing/app';
import { nextFrame, wait } from '@/util/wait';
import { provideIonic } from './ionic';
import { Navigation } from './navigation';
import { Overlay } from './overlay';
import { screen, SCREENS } from './screens';

/** `setRoot` blocks taps until an animation frame. That frame has to run before the page of the test is removed. */
afterAll(() => nextFrame());

let created: number;

/**
 * The button shows the `name` input and closes the overlay with that same value, so one string
 * proves both that parameters arrive and that a result comes back.
 */
@Component({
  selector: 'page-any',
  template: '<button type="button" (click)="overlay.close(name())">{{ name() }}</button>',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class AnyPage {
  readonly name = input<string>();
  readonly overlay = new Overlay<string>();

  constructor() {
    // Counts constructed instances, which shows whether a screen was created even if it never
    // reached the stack.
    created++;
  }
}

@Component({
  selector: 'app-stack',
  schemas: [CUSTOM_ELEMENTS_SCHEMA],
  template: '<ion-nav #stack />',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class Stack {
  readonly stack = viewChild.required('stack', { read: ElementRef });
}

/**
 * One component stands behind all names that load, so `history()` can tell the views apart only by
 * the inputs object recorded for each.
 */
const load = async () => AnyPage;
const screens = {
  HomePage: screen(load, { byAddress: false }),
  HelpPage: screen(load),
  ItemPage: screen(load, { needs: ['parameters'] }),
  MyOrdersPage: screen(load, { needs: ['customer'] }),
  PayPage: screen(load, { needs: ['customer', 'purchase'] }),
  SlowPage: screen(() => new Promise<typeof AnyPage>((resolve) => setTimeout(resolve, 20, AnyPage))),
  UnreachablePage: { load: () => Promise.reject(new Error('offline')) },
};

type Open = (name: keyof typeof screens, params?: object, options?: object) => Promise<unknown>;
type Opener = 'push' | 'setRoot' | 'openModal';
/**
 * The service's own signatures accept only names declared in `Screens`; these looser ones take the
 * names of the table above.
 */
let navigation: Omit<Navigation, Opener> & Record<Opener, Open>;
let app: TestApp;

/** Starts the real service on Ionic's real stack, with the screens above in place of the app's. */
async function start(...providers: Parameters<typeof setUpApp>): Promise<void> {
  created = 0;
  app = setUpApp(
    provideIonic({ animated: false }),
    Navigation,
    { provide: SCREENS, useValue: screens },
    ...providers,
  );
  const fixture = TestBed.createComponent(Stack);
  // The required `viewChild` has no value before the first change detection, and reading it on the
  // next line would throw.
  fixture.detectChanges();
  // `setRoot` waits for the promise that `attach` resolves, so without this call it would never
  // finish.
  TestBed.inject(Navigation).attach(fixture.componentInstance.stack().nativeElement);
  navigation = TestBed.inject(Navigation) as never;
  await navigation.setRoot('HomePage');
}

describe('the stack', () => {
  beforeEach(() => start());

  // Each row is turned away for another reason: `ItemPage` needs parameters, `MyOrdersPage` a
  // customer, `PayPage` a purchase as well, and `HomePage` has `byAddress: false`.
  it.each([
    ['#/item', true],
    ['#/my-orders', false],
    ['#/pay', true],
    ['#/home', true],
  ])('leads from %s to the home without creating the screen (signed in: %s)', async (address, signedIn) => {
    if (signedIn) signIn();
    await navigation.push('HelpPage');
    // Opening `HelpPage` has already counted one instance.
    created = 0;
    await navigation.openAddress(address);
    expect(await navigation.history()).toEqual(['HomePage']);
    expect(created).toBe(0);
  });

  it('opens an address whose needs are met, and ignores an unknown one', async () => {
    signIn();
    await navigation.openAddress('#/my-orders');
    await navigation.openAddress('#/nothing');
    expect(await navigation.history()).toEqual(['HomePage', 'MyOrdersPage']);
  });

  // With four screens, `pop` aims at index 4 - 1 - 1 = 2, `MyOrdersPage`. Once signed out, its
  // need fails and the stack goes to index 0 instead.
  it.each([
    [false, ['HomePage', 'HelpPage', 'MyOrdersPage']],
    [true, ['HomePage']],
  ])(
    'goes back to a screen of the customer only while there is one (signed out: %s)',
    async (out, history) => {
      signIn();
      for (const name of ['HelpPage', 'MyOrdersPage', 'ItemPage'] as const) await navigation.push(name);
      if (out) TestBed.inject(SessionService).setPrincipal(null);
      await navigation.pop();
      expect(await navigation.history()).toEqual(history);
    },
  );

  it('takes a double press for one', async () => {
    await navigation.push('HelpPage');
    // The second push finds the name still in `opening` and gives up; the second pop gets the
    // promise of the first.
    await Promise.all([navigation.push('ItemPage'), navigation.push('ItemPage')]);
    await Promise.all([navigation.pop(), navigation.pop()]);
    expect(await navigation.history()).toEqual(['HomePage', 'HelpPage']);
  });

  it.each(['SlowPage', 'UnreachablePage'] as const)(
    'leaves the pressed button marked until %s shows or has failed',
    async (name) => {
      // The button has to be in the document, because a capturing click listener there records
      // which one was pressed.
      const button = document.body.appendChild(document.createElement('button'));
      const pushes: Promise<unknown>[] = [];
      button.onclick = () => pushes.push(navigation.push(name));
      button.click();
      button.click();
      // The ignored second push settles first, while the first still holds the mark.
      await pushes[1];
      expect(button.className).toBe('pressed');
      await pushes[0];
      expect(button.className).toBe('');
    },
  );

  it('is busy while a screen is on its way', async () => {
    const push = navigation.push('SlowPage');
    // Read without awaiting the push: the name enters `opening` synchronously.
    const isBusy = navigation.isBusy();
    await push;
    expect([isBusy, navigation.isBusy()]).toEqual([true, false]);
  });

  it('drops what lies between the first screen and the one in front', async () => {
    await navigation.push('HelpPage');
    await navigation.push('ItemPage');
    await navigation.dropCovered();
    // Two screens are left by now, so the count to remove is 2 - 2 = 0 and nothing happens.
    await navigation.dropCovered();
    expect(await navigation.history()).toEqual(['HomePage', 'ItemPage']);
  });

  it('tells whether the screen in front, or a tab in it, has been left, also for one that covers it', async () => {
    const hasLeftTab = await navigation.watchFront();
    // This event does not bubble, so only a capturing listener on the screen's element notices it.
    document.querySelector('page-any button')?.dispatchEvent(new CustomEvent('ionViewWillLeave'));
    expect(hasLeftTab()).toBe(true);
    await navigation.push('HelpPage');
    const hasLeftHelp = await navigation.watchFront();
    expect(hasLeftHelp()).toBe(false);
    await navigation.push('ItemPage');
    const hasLeftItem = await navigation.watchFront();
    expect([hasLeftHelp(), hasLeftItem()]).toEqual([true, false]);
    await navigation.pop();
    expect(hasLeftItem()).toBe(true);
  });

  it('ends on the latest root, whichever code arrives last', async () => {
    // Each call takes a higher number. When `SlowPage` has loaded, its number is no longer the
    // latest, so it is dropped.
    await Promise.all([navigation.setRoot('SlowPage'), navigation.setRoot('HelpPage')]);
    expect(await navigation.history()).toEqual(['HelpPage']);
  });

  it('keeps the tab of the home, unless a move that took place says no', async () => {
    // Already at the root, this returns before the flag is stored.
    await navigation.popToRoot({ keepHomeTab: false });
    expect(navigation.takeKeepHomeTab()).toBe(true);
    await navigation.push('HelpPage', {}, { keepHomeTab: false });
    await navigation.pop();
    // Taking the flag resets it to true, hence the different second answer.
    expect([navigation.takeKeepHomeTab(), navigation.takeKeepHomeTab()]).toEqual([false, true]);
  });

  it('stays where it is when a screen cannot be loaded, and says so', async () => {
    expect(await navigation.push('UnreachablePage')).toBe(false);
    expect(app.dialogs.toasts).toEqual(['¿Tienes conexión de internet?']);
    expect(await navigation.history()).toEqual(['HomePage']);
  });
});

it('shows a screen with its parameters in a modal, and resolves to its result', async () => {
  await start(Dialogs);
  // Not awaited, as it resolves only after the modal has been dismissed.
  const result = navigation.openModal('ItemPage', { name: 'Talla 38' });
  // No finger can press it before it stands still.
  const button = () => document.querySelector<HTMLElement>('ion-modal:not(.sliding) button');
  await expect.poll(async () => (await settle(), button()?.textContent)).toBe('Talla 38');
  expect(navigation.isBusy()).toBe(true);
  button()?.click();
  expect(await result).toBe('Talla 38');
  // A closed dialog blocks taps on the controls below it for half a second. That timer has to run out before the page
  // of the test is removed.
  await wait(500);
});
