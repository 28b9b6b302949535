/*
 * Checks how `ViewUtils` turns closed dialogs into answers, and how it stops guests. The first
 * group replaces the dialogs with hand-made ones and runs on a fake clock, so that a wait of
 * minutes takes no time. The second uses the test app's dialogs, where the button to press is
 * chosen before the question appears.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom, Subject } from 'rxjs';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { Dialogs } from '@/platform/dialogs';
import { Navigation } from '@/platform/navigation/navigation';
import { setUpApp, signIn } from '@/testing/app';
import { at } from '@/testing/at';
import { ViewUtils } from './view-utils';

/** A dialog that stays until it is dismissed. */
function dialog() {
  const closing = new Subject<{ role?: string }>();
  // Subscribes right away, because a `Subject` does not repeat a role for those who come later. As
  // a promise, it also answers listeners that arrive after the dismissal.
  const closed = firstValueFrom(closing);
  return {
    dismiss: vi.fn(async (_data?: unknown, role?: string) => closing.next({ role })),
    onWillDismiss: () => closed,
    onDidDismiss: () => closed,
  };
}

describe('ViewUtils', () => {
  let view: ViewUtils;
  let shown: ReturnType<typeof dialog>[];

  beforeEach(() => {
    vi.useFakeTimers();
    shown = [];
    // `push` returns the new length, so the index is that of the dialog just added: 1 - 1 = 0 for
    // the first.
    const show = vi.fn(async () => shown[shown.push(dialog()) - 1]);
    setUpApp({ provide: Dialogs, useValue: { alert: show } }, { provide: Navigation, useValue: {} });
    view = TestBed.inject(ViewUtils);
  });

  // Without this, the sign-in tests below would run on the fake clock.
  afterEach(() => vi.useRealTimers());

  it.each([
    ['yes', true],
    ['cancel', false],
    ['backdrop', false],
  ])('takes a question closed by "%s" for %s', async (role, answer) => {
    const confirmed = view.showConfirm();
    // The dialog is created asynchronously, so there may be nothing to dismiss straight after the
    // call.
    await expect.poll(() => shown).toHaveLength(1);
    await at(shown, 0).dismiss(undefined, role);
    expect(await confirmed).toBe(answer);
  });

  // Acceptance comes through at once, a refusal half a second after the press. Without a press,
  // the question counts as refused after 300,000 ms, five minutes.
  it.each([
    { role: 'yes', accepted: true, answered: 0 },
    { role: 'cancel', accepted: false, answered: 500 },
    { role: 'timeout', accepted: false, answered: 300_000 },
  ])('answers a timed question with $role after $answered ms', async ({ role, accepted, answered }) => {
    const start = Date.now();
    // The time is taken when the answer arrives, since the clock is moved far beyond it below.
    // `Date.now` follows the fake clock too.
    const answer = view.showYesNoConfirmWithTO('¿Sí?', 0).then((given) => [given, Date.now() - start]);

    // Moving the clock by nothing still lets waiting promises run, which brings up the dialog.
    await vi.advanceTimersByTimeAsync(0);
    if (role !== 'timeout') await at(shown, 0).dismiss(undefined, role);
    // Goes ten seconds past the five minutes, enough for every row.
    await vi.advanceTimersByTimeAsync(310_000);
    expect(await answer).toEqual([accepted, answered]);
  });
});

describe('requireSignIn', () => {
  it('lets a customer through without a question', async () => {
    const { dialogs } = setUpApp();
    signIn();
    expect(await TestBed.inject(ViewUtils).requireSignIn('registerToAddToCart')).toBe(true);
    expect(dialogs.questions).toEqual([]);
  });

  // The same reason appears with both of its buttons where accepting and refusing differ.
  it.each([
    ['registerToAddToCart', 'Ingresa aquí', true],
    ['registerToSavedProducts', 'Ingresa aquí', true],
    ['registerToWishList', 'Cerrar', false],
    ['wishCreateAccount', 'Aceptar', true],
    ['wishCreateAccount', 'Cancelar', false],
  ] as const)('stops a guest with %s; "%s" opens the sign-up: %s', async (reason, button, opens) => {
    const { dialogs, navigation } = setUpApp();
    const comeBack = vi.fn();
    dialogs.willPress(button);

    // False even when the sign-up opens: the caller must stop, and its work can go on later
    // through `comeBack`.
    expect(await TestBed.inject(ViewUtils).requireSignIn(reason, comeBack)).toBe(false);
    // A text that still contains `messages.` would be a key that was never looked up.
    expect(dialogs.questions).toEqual([expect.not.stringContaining('messages.')]);
    expect(navigation.push.mock.calls).toEqual(
      opens ? [['SignupFrontPage', { flags: 'hideRegisration' }]] : [],
    );
    // The callback is kept for after the sign-up, not run now. A guest who declines leaves none
    // behind.
    expect(TestBed.inject(SessionManagerService).getRedirectCallback()).toBe(opens ? comeBack : null);
    expect(comeBack).not.toHaveBeenCalled();
  });
});
