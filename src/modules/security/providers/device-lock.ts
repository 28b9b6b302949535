import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { AppConfig } from '@/config/config';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { UniqueIdService } from './unique-id-service';

/** Whether the shop bars this phone from buying. A lost answer counts as a bar, so it is asked for once more. */
@Injectable({ providedIn: 'root' })
export class DeviceLock {
  private readonly sessionManager = inject(SessionManagerService);
  private readonly uniqueIds = inject(UniqueIdService);
  private readonly viewUtils = inject(ViewUtils);

  /** Undefined while the phone has no id, or nobody has asked. */
  private isLocked?: boolean;
  private question?: Promise<void>;

  /**
   * Call it when a screen opens, so that the answer is there before the customer buys. Calls at the same time share one
   * request.
   */
  ask(): Promise<void> {
    this.question ??= this.read().finally(() => (this.question = undefined));
    return this.question;
  }

  /**
   * Resolves to whether the phone may buy. Call it when the customer buys. Unless the last answer was yes, it asks the
   * shop once more: the answer may have been lost, or the shop may have unlocked the phone since.
   */
  async letsBuy(): Promise<boolean> {
    if (this.question) await this.viewUtils.whileLoading(() => this.ask());
    if (this.isLocked !== false) await this.viewUtils.whileLoading(() => this.ask());
    return !this.isLocked;
  }

  private async read(): Promise<void> {
    const id = this.sessionManager.get(AppConfig.session.DEVICE_UNIQUE_ID);
    if (id) this.isLocked = await firstValueFrom(this.uniqueIds.verifyIfUUIDsLocked(id));
  }
}
