/*
 * Collects an identification and a phone number in a sheet and stores them in the profile. On
 * entering, the editor reads the record, from which `fill` takes the starting values. Saving
 * checks the form, hands it to the profile service and closes the overlay with `defaultYES` as its
 * result.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { NonNullableFormBuilder, ReactiveFormsModule } from '@angular/forms';
import { Field } from '@/components/form/field';
import { check, FormChecks } from '@/components/form/form-checks';
import { IdentificationField } from '@/components/form/identification-field';
import { Submit } from '@/components/form/submit';
import { Sheet } from '@/components/sheet/sheet';
import { AppConfig } from '@/config/config';
import { fillUntouched, ProfileEditor } from '@/modules/profile/components/profile-editor/profile-editor';
import { ProfileService } from '@/modules/profile/providers/profile-service';
import { User } from '@/modules/session/model/user';
import { Phone } from '@/platform/phone';
import { typesWithLongResidence, usualType } from '@/util/identification';
import { withoutCountryCode } from '@/util/phone-number';

const { defaultYES } = AppConfig.app;

/** Asks before a purchase for the identification and the phone that its invoice and its delivery need. */
@Component({
  selector: 'page-edit-profile-identification',
  imports: [Field, IdentificationField, ReactiveFormsModule, Sheet, Submit],
  templateUrl: './edit-profile-identification.html',
  styleUrl: '../../components/profile-editor/sheet-form.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EditProfileIdentificationPage {
  private readonly profile = inject(ProfileService);
  private readonly checks = new FormChecks();
  /**
   * The arrow function puts off the use of `form`, which is set only after this field.
   */
  protected readonly editor = new ProfileEditor<{ result: typeof defaultYES }>((user) => this.fill(user));
  protected readonly isIOS = inject(Phone).isIOS;

  readonly overlay = this.editor.overlay;

  /**
   * `save` gives this same list to the identification check. With two lists, a type could be
   * chosen and then refused.
   */
  protected readonly types = typesWithLongResidence;
  /**
   * The names of the controls matter beyond the form: `save` passes its raw value on as it is.
   */
  protected readonly form = inject(NonNullableFormBuilder).group({
    identificationType: usualType,
    identification: '',
    phone: '',
  });

  ionViewWillEnter(): Promise<void> {
    return this.editor.read();
  }

  protected async save(): Promise<void> {
    const { identificationType: type, identification, phone } = this.form.controls;
    // The type is not among the fields that must be filled, since it starts as `usualType` and
    // `fill` never empties it.
    const isValid = this.checks.pass(
      check.filled([identification, phone]),
      check.identification(type, identification, this.types),
      check.phone(phone),
    );
    if (!isValid) return;
    await this.editor.save(() => this.profile.saveWithDefaults(this.form.getRawValue()), {
      // The editor gets the closing as a function, so that the sheet ends with a result for its
      // opener and not before the editor calls it.
      close: () => this.editor.close({ result: defaultYES }),
    });
  }

  /**
   * Turns the record into values that the form can hold. A type of '  ' is trimmed to '', which
   * `||` replaces with `usualType` and `??` would keep. A missing number becomes an empty string,
   * and the phone goes in without its country code.
   */
  private fill(user: User): void {
    fillUntouched(this.form, {
      identificationType: user.identificationType?.trim() || usualType,
      identification: user.identification ?? '',
      phone: withoutCountryCode(user.phone),
    });
  }
}
