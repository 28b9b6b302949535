import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { NonNullableFormBuilder, ReactiveFormsModule } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { Field } from '@/components/form/field';
import { check, FormChecks } from '@/components/form/form-checks';
import { PasswordPolicy } from '@/components/form/password-policy';
import { ProfileEditor } from '@/modules/profile/components/profile-editor/profile-editor';
import { ProfileHeader } from '@/modules/profile/components/profile-header/profile-header';
import { UserService } from '@/modules/security/providers/user-service';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { md5 } from '@/util/md5';

/** Sets a new password. Only its digest leaves the phone, and neither is kept. */
@Component({
  selector: 'page-edit-password',
  imports: [Field, IonContent, PasswordPolicy, ProfileHeader, ReactiveFormsModule],
  templateUrl: './edit-password.html',
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EditPasswordPage {
  private readonly sessionManager = inject(SessionManagerService);
  private readonly users = inject(UserService);
  private readonly editor = new ProfileEditor();
  private readonly checks = new FormChecks();

  protected readonly email = computed(() => this.sessionManager.getPrincipal()?.email);
  protected readonly form = inject(NonNullableFormBuilder).group({ password: '', repeated: '' });

  /** The address that the password goes with may have been changed on the web site. */
  ionViewWillEnter(): Promise<void> {
    return this.editor.read();
  }

  protected async save(): Promise<void> {
    const { password, repeated } = this.form.controls;
    if (!this.checks.pass(check.newPassword(password, repeated))) return;

    // With this, `save` reads the record again first. The shop may have refused the address that this phone shows, or
    // another phone may have changed it. The password could then go to another customer's account.
    this.sessionManager.clear('userInfoUpdated');
    const digest = md5(password.value);
    const change = () => this.users.changeUserPassword({ email: this.email(), password: digest });
    await this.editor.save(change, { question: 'messages.passwordConfirmation' });
  }
}
