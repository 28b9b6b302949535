/*
 * Shows one sign-up form in three variants and checks what the customer typed before `SignInFlow`
 * gets it. `variant` picks the screens that the flow leads to, the order of the checks and the
 * rule for the password. On submit, `signUp` hands the flow a callback that runs `isValid` and
 * then builds the data to register. Once the flow has found an account for the e-mail, the effect
 * in the constructor leads the customer to the link to the sign-in, which `goToLogin` serves.
 */
import {
  afterRenderEffect,
  ChangeDetectionStrategy,
  Component,
  computed,
  ElementRef,
  inject,
  input,
  viewChild,
} from '@angular/core';
import { NonNullableFormBuilder, ReactiveFormsModule } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { Field } from '@/components/form/field';
import { check, FormChecks } from '@/components/form/form-checks';
import { IdentificationField } from '@/components/form/identification-field';
import { PasswordPolicy } from '@/components/form/password-policy';
import { Submit } from '@/components/form/submit';
import { Header } from '@/components/header/header';
import { settings } from '@/config/settings';
import { TermsConditionsService } from '@/modules/core/providers/terms-conditions-service';
import { SocialButtons } from '@/modules/security/pages/sign-in/social-buttons';
import { SignInFlow } from '@/modules/security/providers/sign-in-flow';
import { signInScreens } from '@/modules/security/providers/sign-in-screens';
import { Navigation } from '@/platform/navigation/navigation';
import { typesWithLongResidence, usualType } from '@/util/identification';
import { md5 } from '@/util/md5';

/**
 * The sign-up form. `LoginPage` opens it as `SignupPage`. `LoginFrontPage`, the side menu and other places for guests
 * open it as `SignupFrontPage`. No screen opens `SignupInAppPage`. `signInScreens` says where each of them leads.
 */
@Component({
  selector: 'page-signup',
  imports: [
    Field,
    Header,
    IdentificationField,
    IonContent,
    PasswordPolicy,
    ReactiveFormsModule,
    SocialButtons,
    Submit,
  ],
  templateUrl: './signup.html',
  styleUrl: './signup.scss',
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SignupPage {
  private readonly navigation = inject(Navigation);
  protected readonly terms = inject(TermsConditionsService);

  readonly variant = input.required<'SignupPage' | 'SignupFrontPage' | 'SignupInAppPage'>();
  /**
   * "hideRegisration" comes from openers that are not a sign-in screen. It hides the link to the sign-in until the
   * e-mail turns out to have an account.
   */
  readonly flags = input<string | readonly string[]>();

  /**
   * Undefined while the template renders no such element, which is why the effect checks for it.
   */
  private readonly loginLink = viewChild<ElementRef<HTMLElement>>('loginLink');
  private readonly checks = new FormChecks();
  protected readonly isFront = computed(() => this.variant() === 'SignupFrontPage');
  protected readonly isInApp = computed(() => this.variant() === 'SignupInAppPage');
  /**
   * `includes` works on both shapes of `flags`: in a string it looks for the text anywhere, in a
   * list for a whole entry.
   */
  protected readonly hideRegisration = computed(() => !!this.flags()?.includes('hideRegisration'));
  protected readonly types = typesWithLongResidence;
  protected readonly contact = settings.customerServiceEmail;
  /**
   * The screens are looked up through a function because `variant` is a required input: reading it
   * while the fields are set up would throw.
   */
  protected readonly flow = new SignInFlow(() => signInScreens[this.variant()]);
  protected readonly form = inject(NonNullableFormBuilder).group({
    name: '',
    firstSurname: '',
    secondSurname: '',
    identificationType: usualType,
    identification: '',
    email: '',
    password: '',
    confirmation: '',
  });

  constructor() {
    // Runs after rendering, because the link may enter the page only through the same change that
    // reports the account.
    afterRenderEffect(() => {
      const link = this.flow.hasFoundAccount() && this.loginLink()?.nativeElement;
      if (!link) return;
      // This also closes the keyboard that may lie over it.
      link.focus({ preventScroll: true });
      // Focus was told not to scroll, so this call alone decides the position. The `?.` covers
      // environments without the method, such as jsdom.
      link.scrollIntoView?.({ block: 'center' });
    });
  }

  ionViewDidLeave(): void {
    // Ionic can keep a page alive under the next one, so the password would otherwise stay in the
    // form. The builder is non-nullable, so the field returns to '' and not to null.
    this.form.controls.password.reset();
  }

  protected signUp(): Promise<void> {
    return this.flow.signUp(() => {
      if (!this.isValid()) return undefined;
      const { email } = this.form.controls;
      email.setValue(email.value.toLowerCase());
      const { name, firstSurname, secondSurname, identificationType, identification, password } =
        this.form.getRawValue();
      // Picks the fields by name, so the repeated password stays out of the result.
      const person = { name, firstSurname, secondSurname, identificationType, identification };
      return { ...person, email: email.value, password: md5(password) };
    });
  }

  protected goToLogin(): void {
    // Without the flag, the first two variants count on the sign-in lying below them in the stack,
    // so going back is enough. Otherwise a sign-in page has to be pushed.
    const isBelow = !this.isInApp() && !this.hideRegisration();
    void (isBelow ? this.navigation.pop() : this.navigation.push('LoginInAppPage'));
  }

  private isValid(): boolean {
    const { name, firstSurname, identificationType, identification, email, password, confirmation } =
      this.form.controls;
    const network = check.that(!this.flow.lacksNetwork('email'), 'messages.connectionError');
    const number = check.identification(identificationType, identification, this.types);
    const required = [name, firstSurname, email, password];
    // The front variant puts the connection ahead of the identification, the others do the
    // reverse. Both results exist by now, so only their place in the list differs.
    return this.checks.pass(
      // If only the repeated password is empty, the customer reads that the passwords differ.
      check.filled(required) && check.filled([...required, confirmation]),
      check.email(email),
      check.password(password, this.isInApp() ? {} : { duration: 10_000 }),
      check.that(confirmation.value === password.value, 'messages.passwordsDontMatch', confirmation),
      ...(this.isFront() ? [network, number] : [number, network]),
    );
  }
}
