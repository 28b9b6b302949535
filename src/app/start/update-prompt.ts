import { inject, Injectable } from '@angular/core';
import { VersionService } from '@/modules/core/providers/version-service';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { StoreRating } from '@/platform/store-rating';
import { textOf } from '@/util/texts';
import { wait } from '@/util/wait';
import { PromptQueue } from './prompt-queue';

/** Offers the customer a newer version of the app. */
@Injectable({ providedIn: 'root' })
export class UpdatePrompt {
  private readonly prompts = inject(PromptQueue);
  private readonly store = inject(StoreRating);
  private readonly versions = inject(VersionService);
  private readonly viewUtils = inject(ViewUtils);

  private isUpdateMessageVisible = false;

  checkSoon(): void {
    setTimeout(() => {
      this.versions.isUpdateAvailable().subscribe({
        next: (available) => {
          if (available) void this.offer();
        },
        error: () => undefined,
      });
    }, 5000);
  }

  private async offer(): Promise<void> {
    if (this.isUpdateMessageVisible) return;
    this.isUpdateMessageVisible = true;
    await wait(4000);
    const isAccepted = await this.prompts.show(() =>
      this.viewUtils.showYesNoConfirmWithTO(textOf('messages.newVersionAlert'), 2000),
    );
    this.isUpdateMessageVisible = false;
    if (isAccepted) this.store.openForUpdate();
  }
}
