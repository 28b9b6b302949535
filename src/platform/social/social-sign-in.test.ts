import { TestBed } from '@angular/core/testing';
import { afterEach, expect, it, vi } from 'vitest';
import { settings } from '@/config/settings';
import { Phone } from '@/platform/phone';
import { SOCIAL_LOGIN, SocialSignIn } from './social-sign-in';

const original = { ...settings };

function setUp(system: 'browser' | 'ios' | 'android' = 'browser') {
  const plugin = {
    initialize: vi.fn(),
    login: vi.fn().mockResolvedValue({ result: { accessToken: null, profile: { userID: '1' } } }),
    logout: vi.fn(),
    providerSpecificCall: vi.fn(),
    getAuthorizationCode: vi.fn().mockResolvedValue({ accessToken: 't' }),
    isLoggedIn: vi.fn(),
  };
  TestBed.configureTestingModule({
    providers: [
      { provide: SOCIAL_LOGIN, useValue: { plugin, isNative: system !== 'browser' } },
      { provide: Phone, useValue: { isIOS: system === 'ios', isAndroid: system === 'android' } },
    ],
  });
  return { plugin, networks: TestBed.inject(SocialSignIn) };
}

afterEach(() => {
  Object.assign(settings, original);
  vi.restoreAllMocks();
});

it('initialises each network on its own, once, and again after a failure', async () => {
  const { plugin, networks } = setUp();
  plugin.initialize.mockRejectedValueOnce(new Error('Failed to initialize Facebook provider'));
  await expect(networks.signIn('facebook')).rejects.toThrow('Failed to initialize');

  for (const network of ['google', 'facebook', 'google'] as const) await networks.signIn(network);
  expect(plugin.initialize.mock.calls.map(([options]) => Object.keys(options))).toEqual([
    ['facebook'],
    ['google'],
    ['facebook'],
  ]);
});

it('initialises no network on a phone that lacks its settings', async () => {
  Object.assign(settings, { facebookAppId: '1', facebookClientToken: '', googleIosClientId: '' });
  const { plugin, networks } = setUp('ios');
  await expect(networks.signIn('google')).rejects.toMatchObject({ status: 10 });
  await expect(networks.signIn('facebook')).rejects.toMatchObject({ status: 10 });
  expect(plugin.initialize).not.toHaveBeenCalled();

  await networks.signIn('apple');
  expect(plugin.initialize.mock.calls).toEqual([[{ apple: {} }]]);
});

it('leaves a Google sign-in on Android to the shop, as asking for an expired one would end it', async () => {
  const { plugin, networks } = setUp('android');
  expect(await networks.isSignedIn('google')).toBe(true);
  expect(plugin.isLoggedIn).not.toHaveBeenCalled();
});

it('signs nobody out whose Facebook account is only being read yet, or whose network cannot be asked', async () => {
  const { plugin, networks } = setUp();
  plugin.isLoggedIn.mockResolvedValueOnce({ isLoggedIn: false }).mockResolvedValue({ isLoggedIn: true });
  expect(await networks.isSignedIn('facebook')).toBe(true);

  plugin.isLoggedIn.mockRejectedValue(new Error('The Internet connection appears to be offline.'));
  expect(await networks.isSignedIn('google')).toBe(true);
});

it.each([
  ['ios', ['facebook#requestTracking']],
  ['android', []],
] as const)('gets the token of a Facebook account on %s', async (system, calls) => {
  const { plugin, networks } = setUp(system);
  vi.spyOn(networks, 'initialize').mockResolvedValue();
  expect(await networks.signIn('facebook')).toMatchObject({
    accessToken: { token: 't' },
    profile: { userID: '1' },
  });
  expect(plugin.providerSpecificCall.mock.calls.map(([{ call }]) => call)).toEqual(calls);
});

it.each([
  ['Google Sign-In cancelled by user', 16, 'USER_CANCELLED', true],
  [
    'Google Sign-In failed: Google Cloud OAuth is not configured for this installed build ([28444] …)',
    10,
    undefined,
    true,
  ],
  ['Google Sign-In failed: [8] Unknown error', 8, undefined, true],
  ['Google Sign-In failed: [16] Account reauth failed. The plugin cleared …', null, undefined, true],
  [
    'Error retrieving access token: com.google.android.gms.common.api.ApiException: 17: API',
    17,
    undefined,
    true,
  ],
  ['Google Sign-In failed: No credentials available', null, undefined, true],
  ['La conexión a Internet parece estar desactivada.', 7, undefined, false],
])('reads "%s" as the status %s', async (message, status, code, online) => {
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(online);
  const { plugin, networks } = setUp();
  plugin.login.mockRejectedValue(Object.assign(new Error(message), { code }));
  await expect(networks.signIn('google')).rejects.toMatchObject({ message, status });
});
