import { inject } from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import { Editor } from '@/components/form/editor';
import { ProfileService } from '@/modules/profile/providers/profile-service';
import { User } from '@/modules/session/model/user';
import { SessionService } from '@/modules/session/providers/session-service';

/** For a screen that shows the customer's record. */
export class ProfileEditor<Result = never> extends Editor<Result> {
  private readonly profile = inject(ProfileService);
  private readonly session = inject(SessionService);

  /** `show` leaves as they are the fields that the customer has changed: it runs again before they are saved. */
  constructor(private readonly show?: (user: User) => void) {
    super();
  }

  /**
   * When the record cannot be read, `show` gets what the phone knows of it. The fields are filled before the indicator
   * goes: a finger must not find them empty.
   */
  async read(): Promise<void> {
    const fill = async () => {
      await this.profile.read().catch(() => undefined);
      this.fill();
    };
    await (this.profile.isComplete() ? fill() : this.cover(fill));
    if (!this.profile.isComplete() && this.screen.isShown()) this.viewUtils.tell('messages.noAnswer');
  }

  /** `write` finds in the untouched fields what the shop has by now, which may be newer than what they showed. */
  override save(...[write, options]: Parameters<Editor['save']>): Promise<void> {
    const writeAnew = async () => {
      await this.profile.read();
      this.fill();
      await write();
    };
    return super.save(writeAnew, options);
  }

  private fill(): void {
    this.show?.({ ...this.session.getPrincipal() });
  }
}

/** Fills the fields that the customer has not changed. */
export function fillUntouched<T extends Record<string, FormControl<string>>>(
  form: FormGroup<T>,
  values: Record<keyof T, string>,
): void {
  for (const [name, control] of Object.entries(form.controls)) {
    if (control.pristine) control.reset(values[name]);
  }
}
