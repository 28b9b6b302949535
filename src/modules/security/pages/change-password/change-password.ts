import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { NonNullableFormBuilder, ReactiveFormsModule } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { Editor } from '@/components/form/editor';
import { Field } from '@/components/form/field';
import { check, FormChecks } from '@/components/form/form-checks';
import { PasswordPolicy } from '@/components/form/password-policy';
import { Submit } from '@/components/form/submit';
import { RecoveryHeader } from '@/modules/security/pages/sign-in/recovery-header';
import { UserService } from '@/modules/security/providers/user-service';
import { User } from '@/modules/session/model/user';
import { Navigation } from '@/platform/navigation/navigation';
import { md5 } from '@/util/md5';

/** Sets a new password for an account whose security question has been answered. It signs nobody in. */
@Component({
  selector: 'page-change-password',
  imports: [Field, IonContent, PasswordPolicy, ReactiveFormsModule, RecoveryHeader, Submit],
  templateUrl: './change-password.html',
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ChangePasswordPage {
  private readonly navigation = inject(Navigation);
  private readonly users = inject(UserService);

  readonly user = input.required<User>();
  readonly inApp = input(false);

  private readonly checks = new FormChecks();
  protected readonly editor = new Editor();
  protected readonly form = inject(NonNullableFormBuilder).group({ password1: '', password2: '' });

  protected async save(): Promise<void> {
    const { password1, password2 } = this.form.controls;
    if (!this.checks.pass(check.newPassword(password1, password2))) return;
    const change = { email: this.user().email, password: md5(password1.value) };
    await this.editor.save(() => this.users.changeUserPassword(change), {
      question: 'messages.passwordConfirmation',
      close: () => this.navigation.popToRoot(),
    });
  }
}
