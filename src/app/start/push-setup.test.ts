import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { PushNotifications } from '@/platform/push-notifications';
import { settle, setUpApp, signIn } from '@/testing/app';
import { PushSetup } from './push-setup';

it("gives the phone another id when a customer's session ends, and none while a guest's does", async () => {
  const push = { register: async () => 'ana', renew: vi.fn(async () => 'next'), subscribe: vi.fn() };
  setUpApp({ provide: PushNotifications, useValue: push });
  const sessionManager = TestBed.inject(SessionManagerService);
  await TestBed.inject(PushSetup).pushSetup();
  await sessionManager.getSession().reset();
  expect(sessionManager.getPushNotificationDeviceId()).toBe('ana');

  signIn();
  await sessionManager.getSession().reset();
  await settle();
  expect(push.renew.mock.calls).toEqual([['ana']]);
  expect(sessionManager.getPushNotificationDeviceId()).toBe('next');
  expect(push.subscribe).toHaveBeenCalledTimes(2);
});
