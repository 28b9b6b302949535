import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { NonNullableFormBuilder, ReactiveFormsModule } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { Field } from '@/components/form/field';
import { check, FormChecks } from '@/components/form/form-checks';
import { Submit } from '@/components/form/submit';
import { Header } from '@/components/header/header';
import { TermsConditionsService } from '@/modules/core/providers/terms-conditions-service';
import { SocialButtons } from '@/modules/security/pages/sign-in/social-buttons';
import { SignInFlow } from '@/modules/security/providers/sign-in-flow';
import { signInScreens } from '@/modules/security/providers/sign-in-screens';
import { BackButton } from '@/platform/navigation/back-button';
import { Navigation } from '@/platform/navigation/navigation';
import { useScreen } from '@/platform/navigation/use-screen';
import { md5 } from '@/util/md5';

/**
 * The sign-in form: `LoginPage` is the first screen of an app that starts over, `LoginFrontPage` follows a
 * sign-out, and `LoginInAppPage` opens from the side menu. `signInScreens` says where each of them leads.
 */
@Component({
  selector: 'page-login',
  imports: [Field, Header, IonContent, ReactiveFormsModule, SocialButtons, Submit],
  templateUrl: './login.html',
  styleUrl: './login.scss',
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LoginPage {
  private readonly backButton = inject(BackButton);
  private readonly navigation = inject(Navigation);
  protected readonly terms = inject(TermsConditionsService);

  readonly variant = input.required<'LoginPage' | 'LoginFrontPage' | 'LoginInAppPage'>();

  private readonly checks = new FormChecks();
  private readonly isFront = computed(() => this.variant() === 'LoginFrontPage');
  protected readonly flow = new SignInFlow(() => signInScreens[this.variant()]);
  protected readonly form = inject(NonNullableFormBuilder).group({ email: '', password: '' });

  constructor() {
    // After a sign-out the phone's button must not lead back by accident.
    useScreen({ back: () => this.isFront() || this.backButton.otherwise() });
  }

  /** Empties the form here, and not when the screen opens: by then, the customer may already be typing. */
  ionViewDidLeave(): void {
    this.form.reset();
  }

  protected performEmailLogin(): Promise<void> {
    return this.flow.signIn(() => {
      const { email, password } = this.form.controls;
      const isValid = this.checks.pass(
        check.that(!this.flow.lacksNetwork('email'), 'messages.connectionError'),
        check.filled([email, password]),
        check.email(email),
      );
      if (!isValid) return undefined;
      email.setValue(email.value.toLowerCase());
      return { email: email.value, password: md5(password.value) };
    });
  }

  protected openRecovery(): void {
    const defaultEmail = this.form.controls.email.value;
    void this.navigation.push('ForgotPasswordPage', { defaultEmail, inApp: this.isFront() });
  }

  protected openSignup(): void {
    void this.navigation.push(this.isFront() ? 'SignupFrontPage' : 'SignupPage');
  }
}
