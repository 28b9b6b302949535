import { TestBed } from '@angular/core/testing';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { PaymentTurn } from '@/modules/ledger/providers/payment-turn';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { setUpApp, TestApp } from '@/testing/app';
import { PromptQueue } from './prompt-queue';

let app: TestApp;
let shown: string[];
let answer: () => void;

beforeEach(() => {
  vi.useFakeTimers();
  app = setUpApp();
  shown = [];
});

afterEach(() => vi.useRealTimers());

const show = (name: string) =>
  TestBed.inject(PromptQueue).show(() => {
    shown.push(name);
    return new Promise<void>((resolve) => (answer = resolve));
  });

it.each([
  [
    'types',
    () => {
      const field = document.body.appendChild(document.createElement('input'));
      field.focus();
      return () => field.remove();
    },
  ],
  [
    'answers one dialog after another',
    () => {
      // Between two of them, none is open.
      app.navigation.isBusy.mockImplementation(() => Date.now() % 1000 < 500);
      return () => app.navigation.isBusy.mockReturnValue(false);
    },
  ],
  [
    'pays',
    () => {
      let end = () => {};
      void TestBed.inject(PaymentTurn).take(() => new Promise<void>((resolve) => (end = resolve)));
      return () => end();
    },
  ],
  [
    'is in the checkout',
    () => {
      const manager = TestBed.inject(SessionManagerService);
      manager.setCheckoutProcessStarted(true);
      return () => manager.setCheckoutProcessStarted(false);
    },
  ],
])('waits while the customer %s', async (_, begin) => {
  const end = begin();
  void show('Actualizar');
  await vi.advanceTimersByTimeAsync(60_000);
  expect(shown).toEqual([]);
  end();
  await vi.advanceTimersByTimeAsync(1250);
  expect(shown).toEqual(['Actualizar']);
});

it('shows the next prompt after the answer to the last', async () => {
  void show('Calificar');
  void show('Actualizar');
  await vi.advanceTimersByTimeAsync(10_000);
  expect(shown).toEqual(['Calificar']);
  answer();
  await vi.advanceTimersByTimeAsync(1000);
  expect(shown).toEqual(['Calificar', 'Actualizar']);
});
