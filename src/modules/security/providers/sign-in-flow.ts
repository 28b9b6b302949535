import { DestroyRef, inject, signal } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { AppConfig } from '@/config/config';
import { ProductService } from '@/modules/catalogue/providers/product-service';
import { VersionService } from '@/modules/core/providers/version-service';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { NEW_ACCOUNT } from '@/modules/security/model/new-account';
import { User } from '@/modules/session/model/user';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { FacebookAnalytics } from '@/platform/analytics/facebook-analytics';
import { Device } from '@/platform/device';
import { Navigation } from '@/platform/navigation/navigation';
import { NetworkName } from '@/platform/social/social-account';
import { Events } from '@/util/events';
import { NetUtils } from '@/util/net-utils';
import { PressGuard } from '@/util/press-guard';
import { MessageKey, textOf } from '@/util/texts';
import { LoginService } from './login-service';
import { SecurityQuestionsService } from './security-questions-service';
import { SignInRules, Step } from './sign-in-screens';

const { app, event, session } = AppConfig;

const networks = {
  google: { login: 'loginWithGoogle', refusal: 'messages.googleUserCannotBeVerified' },
  facebook: { login: 'loginWithFacebook', refusal: 'messages.fbUserCannotBeVerified' },
  apple: { login: 'loginWithApple', refusal: 'messages.appleUserCannotBeVerified' },
} as const;

type Way = keyof SignInRules['loads'];

interface Credentials {
  email: string;
  /** The digest. */
  password: string;
}

/** Ends a press with a toast. */
class Stop extends Error {}

/** For a `catch`: without a message, the failure's own is told. */
const stop = (message?: MessageKey) => (failure: Error) => {
  throw new Stop(message ? textOf(message) : failure.message);
};

/**
 * The way from a sign-in or sign-up screen to the home. A screen creates its own, where it is constructed.
 * One press runs at a time, and every refusal or failure ends in a toast.
 */
export class SignInFlow {
  private readonly destroyRef = inject(DestroyRef);
  private readonly device = inject(Device);
  private readonly events = inject(Events);
  private readonly facebook = inject(FacebookAnalytics);
  private readonly login = inject(LoginService);
  private readonly navigation = inject(Navigation);
  private readonly products = inject(ProductService);
  private readonly questions = inject(SecurityQuestionsService);
  private readonly sessionManager = inject(SessionManagerService);
  private readonly versions = inject(VersionService);
  private readonly viewUtils = inject(ViewUtils);

  private readonly presses = new PressGuard();
  private indicator?: HTMLIonLoadingElement;
  /**
   * The last sign-in that worked on this screen. If a later step fails, the next press with the same entries goes on
   * from there, without a second sign-in.
   */
  private opened?: Credentials & { token: number | null };

  readonly isBusy = this.presses.isBusy;
  /** Whether an e-mail that was to be registered turned out to have an account. */
  readonly hasFoundAccount = signal(false);

  constructor(private readonly rules: () => SignInRules) {}

  lacksNetwork(step: Step): boolean {
    return this.rules().needsNetwork.includes(step) && NetUtils.isOffline();
  }

  /** `read` checks the form and returns its entries; nothing when it is refused. */
  signIn(read: () => Credentials | undefined): Promise<void> {
    return this.enter(read, (entries) => this.authenticate(entries, 'messages.loginError'));
  }

  /** `read` checks the form and returns the new account, which is then signed in; nothing when it is refused. */
  async signUp(read: () => (User & Credentials) | undefined): Promise<void> {
    let isNew = true;
    await this.enter(read, async (entries) => {
      isNew = await this.register(entries);
      // An earlier press may have created the account although its answer was lost: then the password fits.
      await this.authenticate(entries, isNew ? 'messages.loginError' : 'messages.accountAlreadyExists');
    });
    if (!isNew) this.hasFoundAccount.set(true);
  }

  /**
   * Signs in with Google, Facebook or Apple. Each press opens the network's dialog again, as the customer may choose
   * another account there.
   */
  signInWith(network: NetworkName): Promise<void> {
    const { login, refusal } = networks[network];
    return this.press(async () => {
      this.requireNetwork(network);
      const tellsFailure = network !== 'apple' || this.rules().tellsAppleFailure;
      const user = await this.login[login]().catch(stop(tellsFailure ? undefined : refusal));
      if (!user?.existent) throw new Stop(textOf(refusal));
      await this.goOn('social');
    });
  }

  /** Opens the home for a guest. A customer who is still signed in is signed out first. */
  goToGuestHome(): Promise<void> {
    return this.press(async () => {
      if (this.sessionManager.isAuthenticated() && !(await this.login.logout()))
        throw new Stop(textOf('messages.closeSessionProblem'));
      await this.goToHome();
    });
  }

  private press(step: () => Promise<void>): Promise<void> {
    return this.presses.run(async () => {
      try {
        await step().finally(() => this.uncover());
      } catch (failure) {
        if (!(failure instanceof Stop)) throw failure;
        void this.viewUtils.presentToast(failure.message);
      }
    });
  }

  private enter<E extends Credentials>(
    read: () => E | undefined,
    openSession: (entries: E) => Promise<void>,
  ): Promise<void> {
    return this.press(async () => {
      const entries = read();
      if (!entries) return;
      if (!this.hasOpened(entries)) {
        await openSession(entries);
        const { email, password } = entries;
        this.opened = { email, password, token: this.sessionManager.getToken() };
      }
      await this.goOn('email');
    });
  }

  private hasOpened({ email, password }: Credentials): boolean {
    const { opened } = this;
    return (
      opened?.email === email &&
      opened.password === password &&
      opened.token === this.sessionManager.getToken()
    );
  }

  private async authenticate({ email, password }: Credentials, refusal: MessageKey): Promise<void> {
    await this.cover();
    const user = await this.login.loginWithEmail(email, password).catch(stop('messages.loginProblem'));
    if (!user?.existent) throw new Stop(textOf(refusal));
  }

  /** Creates the account. Resolves to false, and creates none, if the e-mail already has one. */
  private async register(entries: User): Promise<boolean> {
    await this.cover();
    const [{ existent }, { model, platform, uuid }] = await Promise.all([
      firstValueFrom(this.login.isAccountValid(entries)),
      this.device.info(),
    ]).catch(stop('messages.registrationProblem'));
    if (existent) return false;

    const user: User = {
      ...entries,
      ...NEW_ACCOUNT,
      model,
      platform,
      uuid,
      accessMethod: app.loginMethodEmail,
      deviceToken: this.sessionManager.getPushNotificationDeviceId(),
    };
    await this.login.signup(user).catch(stop());
    if (this.rules().reportsRegistration) setTimeout(() => this.reportRegistration(), 1000);
    return true;
  }

  private reportRegistration(): void {
    this.facebook.log('fb_mobile_complete_registration', {
      fb_registration_method: 'Email',
      fb_value: 0,
      fb_currency: app.defaultCurrency,
      value: 0,
      currency: app.defaultCurrency,
    });
  }

  private async goOn(way: Way): Promise<void> {
    const { loads, redirect } = this.rules();
    const skipsQuestion =
      way === 'social' || (redirect === 'insteadOfQuestion' && !!this.sessionManager.getRedirectCallback());
    await this.performLoginInit(loads[way]);
    const asksQuestion = !skipsQuestion && !(await this.checkSecurityQuestion());
    if (!this.destroyRef.destroyed) await (asksQuestion ? this.goToQuestion() : this.goToHome());
  }

  /** Loads what `signInScreens` names for this screen. The home reloads its own lists when a session begins. */
  private async performLoginInit(loads: SignInRules['loads'][Way]): Promise<void> {
    if (loads.includes('version')) this.versions.isUpdateAvailable().subscribe({ error: () => undefined });
    if (!loads.includes('sections')) return;
    await this.cover();
    const steps: Promise<unknown>[] = [this.chooseHome()];
    if (loads.includes('carousel')) steps.push(this.loadCarousel());
    // Only `LoginFrontPage` loads the carousel. It returns to a home that is already open, so one of the two answers is
    // enough: the sign-in stops only if both requests fail.
    await Promise.any(steps).catch(stop('messages.serviceError'));
  }

  /** The sign-out has cleared the pictures of the home. */
  private async loadCarousel(): Promise<void> {
    const images = await firstValueFrom(this.products.getGlobalCarrusel({ anonymous: true }));
    this.sessionManager.set(session.GLOBAL_CARRUSEL, images);
    this.sessionManager.set(session.GLOBAL_CARRUSEL_LOADED, true);
    this.events.publish(event.GLOBAL_CARRUSEL_CHANGED);
  }

  /** A failed read counts as no question: the question's screen reads again before it saves. */
  private async checkSecurityQuestion(): Promise<boolean> {
    await this.cover();
    return !!(await firstValueFrom(this.questions.getUserQuestion()).catch(() => null));
  }

  private async goToQuestion(): Promise<void> {
    const { question } = this.rules();
    if (question === 'aboveHome') {
      await this.uncover();
      // The home must not show in between, where the customer would begin to press.
      if (await this.navigation.push('ChangeSecurityQuestionInAppPage')) await this.navigation.dropCovered();
    } else {
      await this.chooseHome();
      await this.uncover();
      await this.navigation.setRoot(
        'ChangeSecurityQuestionPage',
        question === 'enforced' ? { enforce: true } : {},
      );
    }
  }

  private async goToHome(): Promise<void> {
    const { home, redirect } = this.rules();
    this.requireNetwork('home');
    if (home === 'replace') {
      await this.navigation.setRoot(await this.chooseHome());
      return;
    }
    const comeBack = redirect && this.sessionManager.getRedirectCallback();
    if (comeBack) this.sessionManager.setRedirectCallback(null);
    await this.uncover();
    await this.navigation.popToRoot({ animated: !comeBack });
    comeBack?.();
  }

  /** Without sections the classic home shows. The choice is kept for the screens that lead home later. */
  private async chooseHome(): Promise<'HomeFlexPage' | 'HomePage'> {
    await this.cover();
    const { length } = await firstValueFrom(this.sessionManager.getDataSet(session.HOME_SECTIONS)).catch(
      stop('messages.serviceError'),
    );
    this.sessionManager.set(session.FLEX_HOME_ACTIVE, length > 0);
    return length ? 'HomeFlexPage' : 'HomePage';
  }

  private requireNetwork(step: Step): void {
    if (this.lacksNetwork(step)) throw new Stop(textOf('messages.connectionError'));
  }

  /** One indicator serves all requests of a press. */
  private async cover(): Promise<void> {
    this.indicator ??= await this.viewUtils.showLoading('');
  }

  private async uncover(): Promise<void> {
    const { indicator } = this;
    this.indicator = undefined;
    await indicator?.dismiss();
  }
}
