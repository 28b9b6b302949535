import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { expect, it, vi } from 'vitest';
import { installPhone } from '@/testing/phone';
import { Network, NetworkChange } from './network';

const wifi = { connected: true, connectionType: 'wifi' };
const online = { kind: 'online', connectionType: 'wifi' };
const phone = installPhone({ Network: { getStatus: wifi } });

it('emits once when the connection is lost or back, while someone listens', async () => {
  const emitted: NetworkChange[] = [];
  const subscription = TestBed.inject(Network).changes.subscribe((change) => emitted.push(change));

  await expect.poll(() => (phone.emit('Network', 'networkStatusChange', wifi), emitted)).toEqual([online]);
  phone.emit('Network', 'networkStatusChange', { connected: false, connectionType: 'none' });
  phone.emit('Network', 'networkStatusChange', wifi);
  expect(emitted).toEqual([online, { kind: 'offline', connectionType: 'none' }, online]);

  subscription.unsubscribe();
  phone.emit('Network', 'networkStatusChange', { connected: false, connectionType: 'none' });
  expect(emitted).toHaveLength(3);
});

it('emits also what changes before the phone has begun to report', async () => {
  const onLine = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
  const change = firstValueFrom(TestBed.inject(Network).changes);
  onLine.mockReturnValue(true);
  expect(await change).toEqual(online);
  onLine.mockRestore();
});
