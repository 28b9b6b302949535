import { inject } from '@angular/core';
import { Editor } from '@/components/form/editor';
import { ProfileService } from '@/modules/profile/providers/profile-service';
import { User } from '@/modules/session/model/user';
import { SessionService } from '@/modules/session/providers/session-service';

/** For a screen that shows the customer's record. */
export class ProfileEditor<Result = never> extends Editor<Result> {
  private readonly profile = inject(ProfileService);
  private readonly session = inject(SessionService);

  /**
   * When the record cannot be read, `show` gets what the phone knows of it. The fields are filled before the indicator
   * goes: a finger must not find them empty.
   */
  async read(show?: (user: User) => void): Promise<void> {
    const fill = async () => {
      await this.profile.read().catch(() => undefined);
      show?.({ ...this.session.getPrincipal() });
    };
    await (this.profile.isComplete() ? fill() : this.cover(fill));
    if (!this.profile.isComplete() && this.screen.isShown()) this.viewUtils.tell('messages.noAnswer');
  }
}
