import { TestBed } from '@angular/core/testing';
import { EMPTY, Subject } from 'rxjs';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { AppConfig } from '@/config/config';
import { LoginService } from '@/modules/security/providers/login-service';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { Analytics } from '@/platform/analytics';
import { FacebookAnalytics } from '@/platform/facebook-analytics';
import { Device } from '@/platform/device';
import { Phone } from '@/platform/phone';
import { ScreenOrientation } from '@/platform/screen-orientation';
import { SplashScreen } from '@/platform/splash-screen';
import { TextZoom } from '@/platform/text-zoom';
import { setUpApp } from '@/testing/app';
import { Events } from '@/util/events';
import { PushSetup } from './push-setup';
import { RatingPrompt } from './rating-prompt';
import { StartSequence } from './start-sequence';
import { UpdatePrompt } from './update-prompt';

const { CONNECTION_ESTABLISHED, BOOTSTRAP_SERVICES_READY } = AppConfig.event;

/** What happened, in its order. */
let steps: string[];
let answers: Subject<boolean>[];
let isShown: Promise<boolean>;
const phone = { isIOS: false, isAndroid: false, ready: async () => undefined, pause: EMPTY, resume: EMPTY };
const device = { info: vi.fn() };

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
  steps = [];
  answers = [];
  isShown = Promise.resolve(true);
  Object.assign(phone, { isIOS: false });
  const silent = new Proxy({}, { get: () => async () => undefined });
  const { navigation } = setUpApp(
    { provide: Phone, useValue: phone },
    { provide: Device, useValue: device },
    ...[
      Analytics,
      FacebookAnalytics,
      PushSetup,
      RatingPrompt,
      ScreenOrientation,
      SplashScreen,
      TextZoom,
      UpdatePrompt,
    ].map((provide) => ({ provide, useValue: silent })),
  );
  navigation.setRoot.mockImplementation((name) => (steps.push(String(name)), isShown));
  const session = TestBed.inject(SessionManagerService).getSession();
  for (const step of ['restore', 'reset'] as const) {
    vi.spyOn(session, step).mockImplementation(async () => (steps.push(step), true));
  }
  vi.spyOn(TestBed.inject(LoginService), 'checkIfTokenIsValid').mockImplementation(
    () => answers[answers.push(new Subject()) - 1],
  );
  TestBed.inject(Events)
    .on(BOOTSTRAP_SERVICES_READY)
    .subscribe(() => steps.push('ready'));
});

afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

it('restores the session, and ends one that the shop no longer knows before it says who the customer is', async () => {
  await start();
  expect(steps).toEqual(['StartupPage', 'restore']);
  await answer(false);
  expect(steps).toEqual(['StartupPage', 'restore', 'reset', 'ready']);
});

it('gives every return of the network a new start-up screen, which a start under way serves as well', async () => {
  await start();

  let show = (_: boolean) => undefined as void;
  isShown = new Promise((resolve) => (show = resolve));
  TestBed.inject(Events).publish(CONNECTION_ESTABLISHED);
  await answer(true);
  expect(steps).toEqual(['StartupPage', 'restore', 'StartupPage']);
  show(true);
  await vi.advanceTimersByTimeAsync(5000);
  expect(steps).toEqual(['StartupPage', 'restore', 'StartupPage', 'ready']);

  TestBed.inject(Events).publish(CONNECTION_ESTABLISHED);
  await vi.advanceTimersByTimeAsync(0);
  await answer(true);
  expect(steps.slice(4)).toEqual(['StartupPage', 'restore', 'ready']);
});

it('asks nothing without a network, until it returns', async () => {
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
  await start();
  await vi.advanceTimersByTimeAsync(10_000);
  expect(steps).toEqual(['OfflinePage']);
  TestBed.inject(Events).publish(CONNECTION_ESTABLISHED);
  await vi.advanceTimersByTimeAsync(0);
  expect(steps).toEqual(['OfflinePage', 'StartupPage', 'restore']);
});

it.each([
  ['12.1', 'VersionCheckPage'],
  ['12.2', 'StartupPage'],
  ['', 'StartupPage'],
])('on iOS %o shows %s', async (version, screen) => {
  Object.assign(phone, { isIOS: true });
  device.info.mockResolvedValue({ version });
  await start();
  expect(steps[0]).toBe(screen);
});
