import { ChangeDetectionStrategy, Component, DestroyRef, inject, input } from '@angular/core';
import { NonNullableFormBuilder, ReactiveFormsModule } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { Field } from '@/components/form/field';
import { check, FormChecks } from '@/components/form/form-checks';
import { Submit } from '@/components/form/submit';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { SecurityUserQuestion } from '@/modules/security/model/security-question';
import { RecoveryHeader } from '@/modules/security/pages/sign-in/recovery-header';
import { User } from '@/modules/session/model/user';
import { Navigation } from '@/platform/navigation/navigation';
import { PressGuard } from '@/util/press-guard';
import { StringUtils } from '@/util/string-utils';
import { wait } from '@/util/wait';

/** Every attempt takes this long, which slows down guessing. */
const ATTEMPT_MS = 1000;

/** Asks the account's security question. The shop has sent its answer along, so it is compared here. */
@Component({
  selector: 'page-forgot-password-question',
  imports: [Field, IonContent, ReactiveFormsModule, RecoveryHeader, Submit],
  template: `
    <app-recovery-header heading="Pregunta secreta" [inApp]="inApp()" />
    <ion-content>
      @if (question().question; as asked) {
        <form class="form" [formGroup]="form" (ngSubmit)="resetPassword()">
          <h2 class="group-title">{{ asked.description }}</h2>
          <app-field
            label="Respuesta"
            kind="answer"
            placeholder="Respuesta secreta"
            [control]="form.controls.answer"
          />
          <app-submit [busy]="presses.isBusy()">Validar</app-submit>
        </form>
      }
    </ion-content>
  `,
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ForgotPasswordQuestionPage {
  private readonly destroyRef = inject(DestroyRef);
  private readonly navigation = inject(Navigation);
  private readonly viewUtils = inject(ViewUtils);

  readonly user = input.required<User>();
  readonly question = input.required<SecurityUserQuestion>();
  readonly inApp = input(false);

  private readonly checks = new FormChecks();
  protected readonly presses = new PressGuard();
  protected readonly form = inject(NonNullableFormBuilder).group({ answer: '' });

  protected resetPassword(): Promise<void> {
    return this.presses.run(async () => {
      const { answer } = this.form.controls;
      if (!this.checks.pass(check.filled([answer]))) return;
      const isRight = StringUtils.isSame(answer.value, this.question().answer);
      await this.viewUtils.whileLoading(() => wait(ATTEMPT_MS), '');
      if (this.destroyRef.destroyed) return;
      if (this.checks.pass(check.that(isRight, 'messages.securityQuestionAnswerNotValid', answer)))
        await this.navigation.push('ChangePasswordPage', { user: this.user(), inApp: this.inApp() });
    });
  }
}
