import { inject, Injectable } from '@angular/core';
import { firstValueFrom, Observable } from 'rxjs';
import { AppConfig } from '@/config/config';
import { AppRateService } from '@/modules/core/providers/app-rate-service';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { Phone } from '@/platform/phone';
import { StoreRating } from '@/platform/store-rating';
import { DAY_MS } from '@/util/date-utils';
import { textOf } from '@/util/texts';
import { wait } from '@/util/wait';
import { PromptQueue } from './prompt-queue';

declare module '@/modules/session/model/session-keys' {
  interface StoredLastingValues {
    mustRate: typeof AppConfig.app.defaultNO;
    /** An ISO date. */
    lastRateShown: string;
  }
}

const WEEK = 7 * DAY_MS;

const orNull = <T>(value: Observable<T>) => firstValueFrom(value).catch(() => null);

/**
 * Asks for a rating in the phone's store. On Android, the customer is asked at most once a week, until they agree. On
 * an iPhone they are asked only once, because iOS does not tell whether they have rated the app.
 */
@Injectable({ providedIn: 'root' })
export class RatingPrompt {
  private readonly phone = inject(Phone);
  private readonly prompts = inject(PromptQueue);
  private readonly rates = inject(AppRateService);
  private readonly sessionManager = inject(SessionManagerService);
  private readonly store = inject(StoreRating);
  private readonly viewUtils = inject(ViewUtils);

  private readonly session = this.sessionManager.getSession();
  private checking?: Promise<void>;

  /** A start that follows closely on another asks no second time. */
  checkSoon(): Promise<void> {
    return (this.checking ??= this.check().finally(() => (this.checking = undefined)));
  }

  private async check(): Promise<void> {
    if ((await orNull(this.session.getItem('mustRate'))) === AppConfig.app.defaultNO) return;
    await wait(5000);
    const lastShown = await orNull(this.session.getItem('lastRateShown'));
    await wait(2000);
    const userId = this.sessionManager.getPrincipal()?.userId;
    if (!userId || (lastShown && Date.now() - Date.parse(lastShown) <= WEEK)) return;
    if (!(await orNull(this.rates.checkAppRate()))) return;
    await this.prompts.show(() => this.ask());
  }

  private async ask(): Promise<void> {
    if (this.phone.isIOS) {
      void this.store.requestReview();
      this.remember(true);
      return;
    }
    const rated = await this.viewUtils.ask({
      header: textOf('messages.rateAppTitle'),
      message: textOf('messages.rateApp'),
      accept: 'Calificar ahora',
      decline: 'No',
      backdropDismiss: false,
    });
    this.remember(rated);
    if (rated) this.store.openForRating();
  }

  private remember(rated: boolean): void {
    void this.session.storeItem('lastRateShown', new Date().toISOString());
    if (rated) void this.session.storeItem('mustRate', AppConfig.app.defaultNO);
  }
}
