import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { installPhone } from '@/testing/phone';
import { Network, NetworkChange } from './network';

it('emits once when the connection is lost or back, while someone listens', async () => {
  const phone = installPhone({ Network: {} });
  const emitted: NetworkChange[] = [];
  const subscription = TestBed.inject(Network).changes.subscribe((change) => emitted.push(change));
  const wifi = { connected: true, connectionType: 'wifi' };
  const online = { kind: 'online', connectionType: 'wifi' };

  await expect.poll(() => (phone.emit('Network', 'networkStatusChange', wifi), emitted)).toEqual([online]);
  phone.emit('Network', 'networkStatusChange', { connected: false, connectionType: 'none' });
  phone.emit('Network', 'networkStatusChange', wifi);
  expect(emitted).toEqual([online, { kind: 'offline', connectionType: 'none' }, online]);

  subscription.unsubscribe();
  phone.emit('Network', 'networkStatusChange', { connected: false, connectionType: 'none' });
  expect(emitted).toHaveLength(3);
});
