import { TestBed } from '@angular/core/testing';
import { afterEach, beforeEach, expect, it } from 'vitest';
import { settings } from '@/config/settings';
import { installPhone } from '@/testing/phone';
import { Phone } from './phone';

const firebaseIds: string[] = [];
const phone = installPhone({
  PushNotifications: {
    register: null,
    unregister: null,
    requestPermissions: { receive: 'denied' },
    createChannel: null,
  },
  FCM: {
    refreshToken: null,
    getToken: {
      get token() {
        return firebaseIds.shift();
      },
    },
  },
});
// The plugins look for the phone when they are imported.
const { PushNotifications } = await import('./push-notifications');

const called = () => phone.calls.map(({ plugin, method }) => `${plugin}.${method}`);
/** Resolves once the app has registered so many times. */
const registered = (times: number) =>
  expect
    .poll(() => called().filter((call) => call === 'PushNotifications.register'), { timeout: 5000 })
    .toHaveLength(times);

beforeEach(() => Object.assign(settings, { pushAndroidFile: 'file', pushIosFile: 'file' }));
afterEach(() => {
  Object.assign(settings, { pushAndroidFile: '', pushIosFile: '' });
  phone.calls.length = 0;
});

it('resolves to the registration id of the phone, or why there is none', async () => {
  const push = TestBed.inject(PushNotifications);

  const id = push.register();
  await registered(1);
  expect(called()).toEqual(['PushNotifications.createChannel', 'PushNotifications.register']);
  phone.emit('PushNotifications', 'registration', { value: 'id-1' });
  expect(await id).toBe('id-1');

  const refused = push.register();
  await registered(2);
  phone.emit('PushNotifications', 'registrationError', { error: 'no service' });
  await expect(refused).rejects.toEqual(new Error('no service'));

  expect(await push.requestPermission()).toBe(false);
});

it.each([
  ['Android', 'PushNotifications.unregister', ['old', 'new']],
  ['iOS', 'FCM.refreshToken', ["Apple's", "Apple's"]],
])('on %s, ends a registration by %s, and waits for another id', async (system, end, values) => {
  firebaseIds.push('old', 'new');
  TestBed.configureTestingModule({
    providers: [{ provide: Phone, useValue: { isIOS: system === 'iOS' } }],
  });
  const renewed = TestBed.inject(PushNotifications).renew('old');
  for (const [index, value] of values.entries()) {
    await registered(index + 1);
    phone.emit('PushNotifications', 'registration', { value });
  }
  expect(await renewed).toBe('new');
  expect(called()[0]).toBe(end);
});
