import { ChangeDetectionStrategy, Component, DestroyRef, inject, input } from '@angular/core';
import { NonNullableFormBuilder, ReactiveFormsModule } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { TranslateService } from '@ngx-translate/core';
import { Field } from '@/components/form/field';
import { check, FormChecks } from '@/components/form/form-checks';
import { PasswordPolicy } from '@/components/form/password-policy';
import { Submit } from '@/components/form/submit';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { RecoveryHeader } from '@/modules/security/pages/sign-in/recovery-header';
import { UserService } from '@/modules/security/providers/user-service';
import { User } from '@/modules/session/model/user';
import { Navigation } from '@/platform/navigation/navigation';
import { md5 } from '@/util/md5';
import { PressGuard } from '@/util/press-guard';
import { wait } from '@/util/wait';

/** Sets a new password for an account whose security question has been answered. It signs nobody in. */
@Component({
  selector: 'page-change-password',
  imports: [Field, IonContent, PasswordPolicy, ReactiveFormsModule, RecoveryHeader, Submit],
  templateUrl: './change-password.html',
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ChangePasswordPage {
  private readonly destroyRef = inject(DestroyRef);
  private readonly navigation = inject(Navigation);
  private readonly texts = inject(TranslateService);
  private readonly users = inject(UserService);
  private readonly viewUtils = inject(ViewUtils);

  readonly user = input.required<User>();
  readonly inApp = input(false);

  private readonly checks = new FormChecks();
  protected readonly presses = new PressGuard();
  protected readonly form = inject(NonNullableFormBuilder).group({ password1: '', password2: '' });

  protected save(): Promise<void> {
    return this.presses.run(async () => {
      const { password1, password2 } = this.form.controls;
      if (!this.checks.pass(check.newPassword(password1, password2))) return;
      if (!(await this.viewUtils.showConfirm(this.texts.instant('messages.passwordConfirmation')))) return;

      const change = { email: this.user().email, password: md5(password1.value) };
      const isSaved = await this.viewUtils
        .whileLoading(() => this.users.changeUserPassword(change), '')
        .catch(() => false);
      this.viewUtils.tell(isSaved ? 'messages.dataSaved' : 'messages.dataNotSaved');
      if (!isSaved) return;
      await wait(500);
      if (!this.destroyRef.destroyed) await this.navigation.popToRoot();
    });
  }
}
