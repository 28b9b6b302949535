import { TestBed } from '@angular/core/testing';
import { toastController } from '@ionic/core/components';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { setUpApp } from '@/testing/app';
import { Dialogs } from './dialogs';

/** The messages on the screen. */
let shown: unknown[];

beforeEach(() => {
  shown = [];
  vi.useFakeTimers();
  vi.spyOn(toastController, 'create').mockImplementation(async ({ message } = {}) => {
    const dismiss = async () => (shown = shown.filter((other) => other !== message)).length >= 0;
    const present = async () => void shown.push(message);
    return { present, dismiss, onDidDismiss: () => new Promise(() => undefined) } as never;
  });
});

afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

it('shows one toast at a time, each long enough to be read, and repeats none that is still to be read', async () => {
  setUpApp();
  const dialogs = TestBed.runInInjectionContext(() => new Dialogs());
  const paid = 'Recibimos su pago. La orden 4711 va en camino.';
  for (const message of [paid, 'Datos guardados', paid]) void dialogs.toast({ message });
  await vi.dynamicImportSettled();
  await vi.advanceTimersByTimeAsync(2000);
  expect(shown).toEqual([paid]);
  await vi.advanceTimersByTimeAsync(1000);
  expect(shown).toEqual(['Datos guardados']);

  await vi.advanceTimersByTimeAsync(5000);
  void dialogs.toast({ message: 'Datos guardados' });
  await vi.advanceTimersByTimeAsync(0);
  expect(shown).toEqual(['Datos guardados']);
});
