/*
 * Fills a form from the user whom the opener passes in, lets the customer correct it and add a
 * password, and sends the whole to `LoginService.signup`. `signUp` checks the fields and hands
 * over to `performSocialSignup`, which merges the user, the form and the device's details into one
 * request. A failure is shown as a toast and keeps the page open for another try; a success makes
 * `SignupResultPage` the new root.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  inject,
  input,
  OnInit,
} from '@angular/core';
import { NonNullableFormBuilder, ReactiveFormsModule } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { Field } from '@/components/form/field';
import { check, FormChecks } from '@/components/form/form-checks';
import { PasswordPolicy } from '@/components/form/password-policy';
import { Submit } from '@/components/form/submit';
import { Header } from '@/components/header/header';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { LoginService } from '@/modules/security/providers/login-service';
import { User } from '@/modules/session/model/user';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { Device } from '@/platform/device';
import { Navigation } from '@/platform/navigation/navigation';
import { md5 } from '@/util/md5';
import { PressGuard } from '@/util/press-guard';

/**
 * Registers someone whom a social network has named, with a password of their own. It does not sign them in. Not in
 * use: `LoginPage` and `SignupPage` register such a customer without a further question.
 */
@Component({
  selector: 'page-signup-social-completion',
  imports: [Field, Header, IonContent, PasswordPolicy, ReactiveFormsModule, Submit],
  templateUrl: './signup-social-completion.html',
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SignupSocialCompletionPage implements OnInit {
  private readonly destroyRef = inject(DestroyRef);
  private readonly device = inject(Device);
  private readonly login = inject(LoginService);
  private readonly navigation = inject(Navigation);
  private readonly sessionManager = inject(SessionManagerService);
  private readonly viewUtils = inject(ViewUtils);

  /** What the network knows; the fields that the form lacks are registered as they are. */
  readonly user = input<User>();

  private readonly checks = new FormChecks();
  protected readonly presses = new PressGuard();
  /**
   * Gives 'google' or 'facebook' when the user came by that network, and undefined for another
   * method or no user.
   */
  protected readonly avatar = computed(() =>
    ['google', 'facebook'].find((name) => name === this.user()?.accessMethod),
  );
  protected readonly form = inject(NonNullableFormBuilder).group({
    name: '',
    firstSurname: '',
    secondSurname: '',
    email: '',
    password: '',
  });

  /**
   * An input has its value only by now, not yet in the constructor. A missing user or field
   * becomes '', and the password is left for the customer to type.
   */
  ngOnInit(): void {
    for (const field of ['name', 'firstSurname', 'secondSurname', 'email'] as const)
      this.form.controls[field].setValue(this.user()?.[field] ?? '');
  }

  /**
   * Ionic calls this once the page is out of view, which need not destroy it. The reset keeps a
   * typed password from waiting there; in this non-nullable form it restores ''.
   */
  ionViewDidLeave(): void {
    this.form.controls.password.reset();
  }

  protected signUp(): Promise<void> {
    return this.presses.run(async () => {
      const { name, firstSurname, email, password } = this.form.controls;
      // `secondSurname` is not among the required fields, so it may stay blank.
      const isValid = this.checks.pass(
        check.filled([name, firstSurname, email, password]),
        check.email(email),
        check.password(password, { closable: true }),
      );
      if (isValid) await this.performSocialSignup();
    });
  }

  private async performSocialSignup(): Promise<void> {
    // Read before the first await, so that neither later typing nor the reset on leaving changes
    // what is sent.
    const entries = this.form.getRawValue();
    const { model, platform, uuid } = await this.device.info();
    try {
      // Later entries win: the form's values replace the user's, the digest replaces the typed
      // password, and `phone` is null even if the user has one.
      await this.login.signup({
        ...this.user(),
        ...entries,
        password: md5(entries.password),
        model,
        platform,
        uuid,
        phone: null,
        deviceToken: this.sessionManager.getPushNotificationDeviceId(),
      });
    } catch (failure) {
      void this.viewUtils.presentToast((failure as Error).message);
      return;
    }
    // A page destroyed while the request ran must not replace the root of wherever the customer is
    // now.
    if (!this.destroyRef.destroyed) await this.navigation.setRoot('SignupResultPage');
  }
}
