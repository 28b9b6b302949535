import { TestBed } from '@angular/core/testing';
import { afterEach, expect, it } from 'vitest';
import { settings } from '@/config/settings';
import { installPhone } from '@/testing/phone';
import { PushNotifications } from './push-notifications';

afterEach(() => Object.assign(settings, { pushAndroidFile: '' }));

it('resolves to the registration id of the phone, or why there is none', async () => {
  settings.pushAndroidFile = 'google-services.json';
  const phone = installPhone({
    PushNotifications: { register: null, checkPermissions: { receive: 'denied' } },
  });
  const push = TestBed.inject(PushNotifications);
  const called = () => phone.calls.filter(({ method }) => method === 'register').length;

  const registered = push.register();
  await expect.poll(called).toBe(1);
  phone.emit('PushNotifications', 'registration', { value: 'id-1' });
  expect(await registered).toBe('id-1');

  const refused = push.register();
  await expect.poll(called).toBe(2);
  phone.emit('PushNotifications', 'registrationError', { error: 'no service' });
  await expect(refused).rejects.toEqual(new Error('no service'));

  expect(await push.isPermitted()).toBe(false);
});
