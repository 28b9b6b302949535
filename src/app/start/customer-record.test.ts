import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { beforeEach, expect, it, vi } from 'vitest';
import { OpenOrder } from '@/modules/cart/providers/open-order';
import { NotificationService } from '@/modules/notifications/providers/notification-service';
import { UserService } from '@/modules/security/providers/user-service';
import { User } from '@/modules/session/model/user';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { SessionService } from '@/modules/session/providers/session-service';
import { settle, setUpApp } from '@/testing/app';
import { CustomerRecord } from './customer-record';

const ana: User = { userId: 5, token: 77, appleToken: 'apple' };
const [initialize, downloadNotifications, modifyUser] = [vi.fn(), vi.fn(), vi.fn().mockResolvedValue({})];
let record: Subject<User>;
let session: SessionService;
let sessionManager: SessionManagerService;

beforeEach(() => {
  vi.clearAllMocks();
  record = new Subject();
  setUpApp();
  vi.spyOn(TestBed.inject(OpenOrder), 'fetchActiveOrder').mockImplementation(initialize);
  vi.spyOn(TestBed.inject(NotificationService), 'downloadNotifications').mockImplementation(
    downloadNotifications,
  );
  vi.spyOn(TestBed.inject(UserService), 'getUser').mockReturnValue(record);
  vi.spyOn(TestBed.inject(UserService), 'modifyUser').mockImplementation(modifyUser);
  session = TestBed.inject(SessionService);
  sessionManager = TestBed.inject(SessionManagerService);
  session.setPrincipal(ana);
  void TestBed.inject(CustomerRecord).initUserData(ana);
});

it('makes the whole record the principal, under the session that the customer signed in with', async () => {
  sessionManager.setPushNotificationDeviceId('phone-1');
  record.next({ userId: 0, token: 0, name: 'Ana' });
  await settle();
  const whole = { ...ana, name: 'Ana', deviceToken: 'phone-1' };
  expect(session.getPrincipal()).toMatchObject(whole);
  expect(modifyUser).toHaveBeenCalledWith(expect.objectContaining(whole));
  expect(sessionManager.get('userInfoUpdated')).toBe(true);
  expect(initialize).toHaveBeenCalled();
  expect(downloadNotifications).toHaveBeenCalled();
});

it.each([
  ['has signed out', null],
  ['is another', { userId: 6, token: 78 }],
  ['has signed in anew', { userId: 5, token: 79 }],
])('drops a record that comes when the customer %s', async (_, now) => {
  session.setPrincipal(now);
  record.next({ name: 'Ana' });
  await settle();
  expect(session.getPrincipal()).toBe(now);
  expect(initialize).not.toHaveBeenCalled();
  expect(sessionManager.get('userInfoUpdated')).toBe(false);
});

it('keeps a change that was saved before the record came', async () => {
  sessionManager.setPushNotificationDeviceId('phone-1');
  sessionManager.set('userInfoUpdated', true);
  session.setPrincipal({ ...ana, name: 'Beatriz' });
  record.next({ name: 'Ana' });
  await settle();
  expect(session.getPrincipal()?.name).toBe('Beatriz');
  expect(modifyUser).toHaveBeenCalledWith(expect.objectContaining({ name: 'Beatriz' }));
});

it('keeps the customer as they are when the record cannot be read', () => {
  record.error(new Error('down'));
  expect(session.getPrincipal()).toBe(ana);
  expect(sessionManager.get('userInfoUpdated')).toBe(false);
});
