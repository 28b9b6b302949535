import { ChangeDetectionStrategy, Component, DestroyRef, inject, input, OnInit, signal } from '@angular/core';
import { NonNullableFormBuilder, ReactiveFormsModule } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { firstValueFrom } from 'rxjs';
import { Choice } from '@/components/form/choice';
import { Field } from '@/components/form/field';
import { check, FormChecks } from '@/components/form/form-checks';
import { Submit } from '@/components/form/submit';
import { Header } from '@/components/header/header';
import { AppConfig } from '@/config/config';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { SecurityUserQuestion } from '@/modules/security/model/security-question';
import { LoginService } from '@/modules/security/providers/login-service';
import { SecurityQuestionsService } from '@/modules/security/providers/security-questions-service';
import { UserService } from '@/modules/security/providers/user-service';
import { User } from '@/modules/session/model/user';
import { Navigation } from '@/platform/navigation/navigation';
import { PressGuard } from '@/util/press-guard';
import { textOf } from '@/util/texts';

/** What to tell, or the question to ask. */
type NextStep = { message: string; mailed?: true } | { user: User; question: SecurityUserQuestion };

/** Begins the recovery of a password, by security question or by e-mail. What it learns stays in memory. */
@Component({
  selector: 'page-forgot-password',
  imports: [Choice, Field, Header, IonContent, ReactiveFormsModule, Submit],
  templateUrl: './forgot-password.html',
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ForgotPasswordPage implements OnInit {
  private readonly destroyRef = inject(DestroyRef);
  private readonly login = inject(LoginService);
  private readonly navigation = inject(Navigation);
  private readonly questions = inject(SecurityQuestionsService);
  private readonly users = inject(UserService);
  private readonly viewUtils = inject(ViewUtils);

  readonly defaultEmail = input<string>();
  /** Whether the recovery began on `LoginFrontPage`. */
  readonly inApp = input(false);

  private readonly checks = new FormChecks();
  protected readonly presses = new PressGuard();
  protected readonly form = inject(NonNullableFormBuilder).group({ email: '' });
  protected readonly recoveryOption = signal<'P' | 'E'>('P');

  ngOnInit(): void {
    this.form.setValue({ email: this.defaultEmail() ?? '' });
  }

  protected continue(): Promise<void> {
    return this.presses.run(async () => {
      const { email } = this.form.controls;
      if (!this.checks.pass(check.filled([email]), check.email(email))) return;
      const next = await this.viewUtils
        .whileLoading(() => this.validateUser(email.value.replace(/\s/g, '').toLowerCase()), '')
        .catch((): NextStep => ({ message: textOf('messages.noAnswer') }));
      if (this.destroyRef.destroyed) return;

      if ('question' in next) {
        await this.navigation.push('ForgotPasswordQuestionPage', { ...next, inApp: this.inApp() });
      } else {
        void this.viewUtils.presentToast(next.message);
        if (next.mailed) await this.navigation.pop();
      }
    });
  }

  private async validateUser(email: string): Promise<NextStep> {
    const { existent, userId, token, accessMethod } = await firstValueFrom(
      this.login.isAccountValid({ email }),
    );
    if (!existent) return { message: textOf('messages.accountDoesNotExists') };
    if (accessMethod !== AppConfig.app.loginMethodEmail)
      return { message: textOf('messages.accointIsFromRRSS') };
    const user = { email, userId, token, accessMethod };
    if (this.recoveryOption() === 'P') return this.useSecretQuestion(user);
    await this.users.sendPasswordEmail(user);
    return { message: textOf('messages.passwordEmailSent'), mailed: true };
  }

  private async useSecretQuestion(user: User): Promise<NextStep> {
    const own = await firstValueFrom(
      this.questions.getUserQuestion({ userId: user.userId, token: user.token }),
    );
    const catalogue = own ? await firstValueFrom(this.questions.getSecurityQuestions()) : [];
    const question = catalogue.find(({ id }) => id === own?.questionId);
    if (!own || !question) return { message: textOf('messages.noSecurityQuestionDefinedUseEmail') };
    return { user, question: { ...own, question } };
  }
}
