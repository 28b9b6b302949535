import { TestBed } from '@angular/core/testing';
import { toastController } from '@ionic/core/components';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { setUpApp } from '@/testing/app';
import { PressGuard } from '@/util/press-guard';
import { Dialogs } from './dialogs';

/** The messages on the screen. */
let shown: unknown[];

beforeEach(() => {
  shown = [];
  vi.useFakeTimers();
  vi.spyOn(toastController, 'create').mockImplementation(async ({ message } = {}) => {
    let close: () => void;
    const closed = new Promise<void>((resolve) => (close = resolve));
    const dismiss = async () => {
      shown = shown.filter((other) => other !== message);
      close();
    };
    const present = async () => void shown.push(message);
    const methods = { present, dismiss, onDidDismiss: () => closed };
    return Object.assign(document.createElement('ion-toast'), { message, ...methods });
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

it('takes a message away when the next attempt begins, which may say the same at once', async () => {
  setUpApp();
  const dialogs = TestBed.runInInjectionContext(() => new Dialogs());
  const attempt = async (message?: string) => {
    void new PressGuard().run(async () => message && (await dialogs.toast({ message })));
    await vi.dynamicImportSettled();
    await vi.advanceTimersByTimeAsync(0);
    return shown;
  };
  expect(await attempt('No pudimos cerrar tu sesion')).toEqual(['No pudimos cerrar tu sesion']);
  expect(await attempt('No pudimos cerrar tu sesion')).toEqual(['No pudimos cerrar tu sesion']);
  expect(await attempt()).toEqual([]);
});
