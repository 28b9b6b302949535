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

  /** Ahead of the press, which then rarely has to wait. One that runs is joined. */
  ask(): Promise<void> {
    this.question ??= this.read().finally(() => (this.question = undefined));
    return this.question;
  }

  /** At the press. The shop may have come to know the phone since, or its answer may have been lost. */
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
