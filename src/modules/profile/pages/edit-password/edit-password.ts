import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { NonNullableFormBuilder, ReactiveFormsModule } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { TranslateService } from '@ngx-translate/core';
import { Editor } from '@/components/editor/editor';
import { ProfileHeader } from '@/components/editor/profile-header';
import { Field } from '@/components/form/field';
import { check, FormChecks } from '@/components/form/form-checks';
import { PasswordPolicy } from '@/components/form/password-policy';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { UserService } from '@/modules/security/providers/user-service';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { md5 } from '@/util/md5';
import { PressGuard } from '@/util/press-guard';

/** Sets a new password. Only its digest leaves the phone, and neither is kept. */
@Component({
  selector: 'page-edit-password',
  imports: [Field, IonContent, PasswordPolicy, ProfileHeader, ReactiveFormsModule],
  templateUrl: './edit-password.html',
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EditPasswordPage {
  private readonly users = inject(UserService);
  private readonly view = inject(ViewUtils);
  private readonly texts = inject(TranslateService);
  private readonly editor = new Editor();
  private readonly checks = new FormChecks();
  private readonly restrictions = new PressGuard();

  protected readonly email = inject(SessionManagerService).getPrincipal()?.email;
  protected readonly form = inject(NonNullableFormBuilder).group({ password: '', repeated: '' });

  protected async save(): Promise<void> {
    const { password, repeated } = this.form.controls;
    const isEntered = this.checks.pass(
      check.filled([password, repeated]),
      check.that(password.value.trim() === repeated.value.trim(), 'messages.passwordDoesNotMatch', repeated),
    );
    if (!isEntered) return;
    const problem = check.password(password);
    // This toast stays until it is closed, so further presses add no second one.
    if (problem)
      return this.restrictions.run(() => this.view.presentClosableToast(this.texts.instant(problem.message)));

    const request = { email: this.email, password: md5(password.value) };
    await this.editor.save(() => this.users.changeUserPassword(request), {
      question: 'messages.passwordConfirmation',
    });
  }
}
