import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { afterEach, beforeEach, expect, it, Mock, vi } from 'vitest';
import { AppConfig } from '@/config/config';
import { RESTConfig } from '@/config/rest-config';
import { PaymentTurn } from '@/modules/ledger/providers/payment-turn';
import { LoginService } from '@/modules/security/providers/login-service';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { Analytics } from '@/platform/analytics/analytics';
import { FacebookAnalytics } from '@/platform/analytics/facebook-analytics';
import { ScreenOrientation } from '@/platform/display/screen-orientation';
import { SplashScreen } from '@/platform/display/splash-screen';
import { TextZoom } from '@/platform/display/text-zoom';
import { Phone } from '@/platform/phone';
import { setUpApp } from '@/testing/app';
import { TestShop } from '@/testing/shop';
import { Events } from '@/util/events';
import { AfterStart } from './after-start';
import { HomeOpener } from './home-opener';
import { PushSetup } from './push-setup';
import { StartSequence } from './start-sequence';

const { CONNECTION_ESTABLISHED } = AppConfig.event;

/** What happened, in its order. */
let steps: string[];
let answers: Subject<boolean>[];
let history: Mock;
let isBusy: Mock;
let shop: TestShop;
const phone = {
  iosVersion: NaN,
  ready: async () => undefined,
  pause: new Subject<void>(),
  resume: new Subject<void>(),
};

const start = async () => {
  await TestBed.inject(StartSequence).run();
  await vi.advanceTimersByTimeAsync(0);
};
const answer = async (valid: boolean) => {
  answers.at(-1)?.next(valid);
  await vi.advanceTimersByTimeAsync(0);
};

beforeEach(() => {
  vi.useFakeTimers();
  // Every pause is as short as it can be.
  vi.spyOn(Math, 'random').mockReturnValue(0);
  steps = [];
  answers = [];
  phone.iosVersion = NaN;
  const silent = new Proxy({}, { get: () => async () => undefined });
  const open = (customerKnown: Promise<void>) => void customerKnown.then(() => steps.push('home'));
  const app = setUpApp(
    { provide: HomeOpener, useValue: { open } },
    { provide: Phone, useValue: phone },
    ...[AfterStart, Analytics, FacebookAnalytics, PushSetup, ScreenOrientation, SplashScreen, TextZoom].map(
      (provide) => ({ provide, useValue: silent }),
    ),
  );
  const { navigation } = app;
  ({ shop } = app);
  ({ history, isBusy } = navigation);
  // A phone that has just woken up does not reach the shop at first.
  shop.on(RESTConfig.WS_LOBBY_SECTIONS, new Error('offline'), [{ id_seccion: 1 }]);
  shop.on(RESTConfig.WS_PRODUCT_CATEGORIES, []).on(RESTConfig.WS_CONSULT_ATTRIBUTES, []);
  navigation.setRoot.mockImplementation(async (name) => (steps.push(String(name)), true));
  const session = TestBed.inject(SessionManagerService).getSession();
  for (const step of ['restore', 'reset'] as const) {
    vi.spyOn(session, step).mockImplementation(async () => (steps.push(step), true));
  }
  vi.spyOn(TestBed.inject(LoginService), 'checkIfTokenIsValid').mockImplementation(() => {
    const answer = new Subject<boolean>();
    answers.push(answer);
    return answer;
  });
});

afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

it('restores the session, and ends one that the shop no longer knows before the home opens', async () => {
  await start();
  expect(steps).toEqual(['restore']);
  await answer(false);
  expect(steps).toEqual(['restore', 'reset', 'home']);
});

it('starts anew each time the network returns, without repeating a session check that is still under way', async () => {
  await start();
  TestBed.inject(Events).publish(CONNECTION_ESTABLISHED);
  await answer(true);
  expect(steps).toEqual(['restore', 'StartupPage', 'home', 'home']);

  TestBed.inject(Events).publish(CONNECTION_ESTABLISHED);
  await vi.advanceTimersByTimeAsync(0);
  await answer(true);
  expect(steps.slice(4)).toEqual(['StartupPage', 'restore', 'home']);
});

/** Leaves the app for so long, and comes back to it. */
const sleep = async (hours: number) => {
  phone.pause.next();
  vi.setSystemTime(Date.now() + hours * 3_600_000);
  phone.resume.next();
  await vi.advanceTimersByTimeAsync(1000);
};

it('starts anew after a night, once the shop answers, the home stays the only screen and no payment runs', async () => {
  await start();
  await answer(true);
  steps = [];
  history.mockResolvedValue(['HomeFlexPage', 'ProductDetailPage']);
  await sleep(8);
  let end = () => undefined as void;
  void TestBed.inject(PaymentTurn).take(() => new Promise<void>((resolve) => (end = resolve)));
  history.mockResolvedValue(['HomeFlexPage']);
  await sleep(1);
  expect(shop.sent(RESTConfig.WS_LOBBY_SECTIONS)).toHaveLength(0);

  end();
  await vi.advanceTimersByTimeAsync(15_999);
  expect([steps, shop.sent(RESTConfig.WS_LOBBY_SECTIONS).length]).toEqual([[], 2]);
  await vi.advanceTimersByTimeAsync(1);
  await answer(true);
  await sleep(1);
  expect(steps).toEqual(['StartupPage', 'restore', 'home']);
});

it.each([
  ['the shop has no sections', () => shop.on(RESTConfig.WS_LOBBY_SECTIONS, [])],
  ['the categories cannot be loaded', () => shop.on(RESTConfig.WS_PRODUCT_CATEGORIES, new Error('offline'))],
  ['a screen is just opening', () => isBusy.mockReturnValue(true)],
])('keeps the old home, and asks the shop less and less often, while %s', async (_, hinder) => {
  await start();
  await answer(true);
  steps = [];
  shop.on(RESTConfig.WS_LOBBY_SECTIONS, [{ id_seccion: 1 }]);
  history.mockResolvedValue(['HomeFlexPage']);
  hinder();
  await sleep(8);
  await vi.advanceTimersByTimeAsync(3_600_000);
  expect(steps).toEqual([]);
  expect(shop.sent(RESTConfig.WS_LOBBY_SECTIONS).length).toBeLessThan(20);

  isBusy.mockReturnValue(false);
  shop.on(RESTConfig.WS_LOBBY_SECTIONS, [{ id_seccion: 1 }]).on(RESTConfig.WS_PRODUCT_CATEGORIES, []);
  await vi.advanceTimersByTimeAsync(300_000);
  expect(steps).toEqual(['StartupPage', 'restore']);
});

it('asks nothing without a network, until it returns', async () => {
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
  await start();
  await vi.advanceTimersByTimeAsync(10_000);
  expect(steps).toEqual(['OfflinePage']);
  TestBed.inject(Events).publish(CONNECTION_ESTABLISHED);
  await vi.advanceTimersByTimeAsync(0);
  await answer(true);
  expect(steps).toEqual(['OfflinePage', 'StartupPage', 'restore', 'home']);
});

it.each([
  [12.1, ['VersionCheckPage', 'restore']],
  [12.2, ['restore', 'home']],
])('on iOS %d goes through %o', async (version, expected) => {
  phone.iosVersion = version;
  await start();
  await answer(true);
  expect(steps).toEqual(expected);
});
