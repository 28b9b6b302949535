import { inject, Injectable } from '@angular/core';
import { Subject } from 'rxjs';
import { AppConfig } from '@/config/config';
import { PaymentTurn } from '@/modules/ledger/providers/payment-turn';
import { Navigation } from '@/platform/navigation/navigation';
import { ScreenName } from '@/platform/navigation/screens';
import { Events } from '@/util/events';
import { NetUtils } from '@/util/net-utils';
import { growingPause, wait } from '@/util/wait';
import { HomeLists, LoadLists } from './home-lists';

const { event } = AppConfig;

/** After this time away, offers have ended, prices have changed, and the shop may require another version. */
const OUTDATED_MS = 2 * 60 * 60 * 1000;

const PASSING_MS = 1000;
const RETRY_MS = 15_000;
/** From then on, the pause between two attempts grows no more. */
const MOST_FAILURES = 5;

const HOMES: ScreenName[] = ['HomeFlexPage', 'HomePage'];

/**
 * Replaces the home with a new one after the app was in the background for a long time. The old home stays until the
 * shop has sent the lists for the new one, and while the customer uses another screen, a dialog or the side menu.
 */
@Injectable({ providedIn: 'root' })
export class OutdatedHome {
  private readonly lists = inject(HomeLists);
  private readonly navigation = inject(Navigation);
  private readonly payments = inject(PaymentTurn);

  private isOutdated = false;
  private retry?: ReturnType<typeof setTimeout>;
  /** How often in a row the shop has not given a new home its lists. */
  private failures = 0;

  /** Emits when the app is to start anew, with what gives the new home its lists. */
  readonly replacements = new Subject<LoadLists>();

  constructor() {
    const events = inject(Events);
    events.on(event.APP_PLATFORM_RESUME).subscribe((away) => {
      this.isOutdated ||= away > OUTDATED_MS;
      void this.replace();
    });
    // On this event the app starts anew, and opens a new home.
    events.on(event.CONNECTION_ESTABLISHED).subscribe(() => (this.isOutdated = false));
    // A phone that has just woken up mostly has no network yet.
    window.addEventListener('online', () => void this.replace());
  }

  /** Called whenever an outdated home may have become the only screen. */
  async replace(): Promise<void> {
    clearTimeout(this.retry);
    if (!this.isOutdated || NetUtils.isOffline()) return;
    const lists = (await this.isAlone()) && (await this.readLists());
    // On the way from one screen to another, the home may show for a moment.
    if (lists) await wait(PASSING_MS);
    if (!this.isOutdated) return;
    if (lists && (await this.isAlone())) {
      this.isOutdated = false;
      this.replacements.next(lists);
      return;
    }
    // Nothing tells when the shop answers again or a dialog closes.
    clearTimeout(this.retry);
    this.retry = setTimeout(() => void this.replace(), growingPause(RETRY_MS, this.failures));
  }

  private async readLists(): Promise<LoadLists | null> {
    const lists = await this.lists.readAhead().catch(() => null);
    this.failures = lists ? 0 : Math.min(this.failures + 1, MOST_FAILURES);
    return lists;
  }

  private async isAlone(): Promise<boolean> {
    await this.payments.idle();
    const screens = await this.navigation.history();
    return screens.length === 1 && screens.every((name) => HOMES.includes(name)) && !this.navigation.isBusy();
  }
}
