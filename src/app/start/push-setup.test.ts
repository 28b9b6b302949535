import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { PushNotifications } from '@/platform/push-notifications';
import { Store } from '@/platform/storage/store';
import { settle, setUpApp, signIn } from '@/testing/app';
import { PushSetup } from './push-setup';

it("replaces the phone's push id when a customer signs out, and keeps it when a guest's session ends", async () => {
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

it.each([
  ['replaced', async () => 'ana'],
  ['read', () => Promise.reject(new Error('no service'))],
])(
  'replaces the push id at the next start, only once, if it could not be %s when the customer signed out',
  async (_what, register) => {
    const push = { register: vi.fn(register), renew: vi.fn(async () => 'ana'), subscribe: vi.fn() };
    const { store } = setUpApp({ provide: PushNotifications, useValue: push });
    await TestBed.inject(PushSetup).pushSetup();
    signIn();
    await TestBed.inject(SessionManagerService).getSession().reset();
    await settle();

    TestBed.resetTestingModule();
    setUpApp({ provide: PushNotifications, useValue: push }, { provide: Store, useValue: store });
    push.register.mockResolvedValue('ana');
    push.renew.mockReset().mockResolvedValue('next');
    const start = TestBed.inject(PushSetup);
    await Promise.all([start.pushSetup(), start.pushSetup()]);
    expect(push.renew.mock.calls).toEqual([['ana']]);
    expect(TestBed.inject(SessionManagerService).getPushNotificationDeviceId()).toBe('next');

    push.register.mockResolvedValue('next');
    await start.pushSetup();
    expect(push.renew).toHaveBeenCalledOnce();
  },
);
