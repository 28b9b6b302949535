import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { expect, it, vi } from 'vitest';
import { installPhone } from '@/testing/phone';
import { Network, NetworkChange } from './network';

const wifi = { connected: true, connectionType: 'wifi' };
const none = { connected: false, connectionType: 'none' };
const online = { kind: 'online', connectionType: 'wifi' };
const phone = installPhone({ Network: { getStatus: wifi } });

it('emits once when the connection is lost or back, while someone listens', async () => {
  const emitted: NetworkChange[] = [];
  const subscription = TestBed.inject(Network).changes.subscribe((change) => emitted.push(change));

  await expect.poll(() => phone.isListening('Network', 'networkStatusChange')).toBe(true);
  for (const status of [wifi, none, none, wifi, wifi]) phone.emit('Network', 'networkStatusChange', status);
  expect(emitted).toEqual([{ kind: 'offline', connectionType: 'none' }, online]);

  subscription.unsubscribe();
  phone.emit('Network', 'networkStatusChange', none);
  expect(emitted).toHaveLength(2);
});

it('emits also what changes before the phone has begun to report', async () => {
  const onLine = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
  const change = firstValueFrom(TestBed.inject(Network).changes);
  onLine.mockReturnValue(true);
  expect(await change).toEqual(online);
  onLine.mockRestore();
});
