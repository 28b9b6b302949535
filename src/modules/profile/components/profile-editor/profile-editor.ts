import { inject } from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import { Editor } from '@/components/form/editor';
import { ProfileService } from '@/modules/profile/providers/profile-service';
import { User } from '@/modules/session/model/user';
import { SessionService } from '@/modules/session/providers/session-service';

/** An `Editor` for a screen that shows the customer's record. */
export class ProfileEditor<Result = never> extends Editor<Result> {
  private readonly profile = inject(ProfileService);
  private readonly session = inject(SessionService);

  /** `show` fills the form. It also runs before each save, so it must not overwrite what the customer has changed. */
  constructor(private readonly show?: (user: User) => void) {
    super();
  }

  /** Reads the record and fills the form. Without a response, the form shows what the phone has of the record. */
  async read(): Promise<void> {
    // Fills the form before the loading indicator closes, so that the customer does not type into empty fields.
    const fill = async () => {
      await this.profile.read().catch(() => undefined);
      this.fill();
    };
    await (this.profile.isComplete() ? fill() : this.cover(fill));
    if (!this.profile.isComplete() && this.screen.isShown()) this.viewUtils.tell('messages.noAnswer');
  }

  /**
   * Before it saves, reads the record again if it may be outdated, and refills the fields that the customer has not
   * changed: their old values would undo a change made on the web site.
   */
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
