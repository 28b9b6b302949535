/*
 * Keeps the address on record, the new one and its repetition in one form. The editor's callback
 * fills in the first, and saving sends the new address through the same editor once the checks
 * have passed.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { NonNullableFormBuilder, ReactiveFormsModule } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { Field } from '@/components/form/field';
import { check, FormChecks } from '@/components/form/form-checks';
import { ProfileEditor } from '@/modules/profile/components/profile-editor/profile-editor';
import { ProfileHeader } from '@/modules/profile/components/profile-header/profile-header';
import { ProfileService } from '@/modules/profile/providers/profile-service';

/** Changes the e-mail address, with which the customer also signs in. */
@Component({
  selector: 'page-edit-email',
  imports: [Field, IonContent, ProfileHeader, ReactiveFormsModule],
  templateUrl: './edit-email.html',
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EditEmailPage {
  private readonly profile = inject(ProfileService);
  /**
   * Patches `current` alone, so a late record does not wipe what has been typed. `form` is set
   * further down, so the callback must not run before the page is constructed.
   */
  private readonly editor = new ProfileEditor(({ email }) => this.form.patchValue({ current: email ?? '' }));
  private readonly checks = new FormChecks();

  protected readonly form = inject(NonNullableFormBuilder).group({
    current: '',
    email: '',
    repeated: '',
  });

  ionViewWillEnter(): Promise<void> {
    return this.editor.read();
  }

  protected async save(): Promise<void> {
    const { email, repeated } = this.form.controls;
    // The two are compared as typed, capitals included.
    const isValid = this.checks.pass(
      check.filled([email, repeated]),
      check.email(email),
      check.email(repeated),
      check.that(email.value === repeated.value, 'messages.emailDoesNotMatch', repeated),
    );
    if (isValid) await this.editor.save(() => this.profile.save({ email: email.value.toLowerCase() }));
  }
}
