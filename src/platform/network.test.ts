import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { installPhone } from '@/testing/phone';
import { Network, NetworkChange } from './network';

it('tells once that the connection is lost or back, while someone listens', async () => {
  const phone = installPhone({ Network: {} });
  const told: NetworkChange[] = [];
  const subscription = TestBed.inject(Network).changes.subscribe((change) => told.push(change));
  const wifi = { connected: true, connectionType: 'wifi' };
  const online = { kind: 'online', connectionType: 'wifi' };

  await expect.poll(() => (phone.emit('Network', 'networkStatusChange', wifi), told)).toEqual([online]);
  phone.emit('Network', 'networkStatusChange', { connected: false, connectionType: 'none' });
  phone.emit('Network', 'networkStatusChange', wifi);
  expect(told).toEqual([online, { kind: 'offline', connectionType: 'none' }, online]);

  subscription.unsubscribe();
  phone.emit('Network', 'networkStatusChange', { connected: false, connectionType: 'none' });
  expect(told).toHaveLength(3);
});
