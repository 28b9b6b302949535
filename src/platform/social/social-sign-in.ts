import { inject, Injectable, InjectionToken } from '@angular/core';
import { Capacitor, registerPlugin } from '@capacitor/core';
import type {
  InitializeOptions,
  LoginOptions,
  SocialLoginError,
  SocialLoginPlugin,
} from '@capgo/capacitor-social-login';
import { AppConfig } from '@/config/config';
import { settings } from '@/config/settings';
import { Phone } from '@/platform/phone';
import { ifPossible } from '@/platform/plugin';
import { wait } from '@/util/wait';
import { FacebookProfile, NetworkName, SocialAccount } from './social-account';

/** In a browser, a choice of test accounts takes the networks' place. */
const plugin = registerPlugin<SocialLoginPlugin>('SocialLogin', {
  web: async () => new (await import('./account-chooser')).AccountChooser(),
});

/** Not the plugin itself: it has a method of every name, so Angular would call its `ngOnDestroy`. */
export const SOCIAL_LOGIN = new InjectionToken('SocialLogin', {
  factory: () => ({ plugin, isNative: Capacitor.isNativePlatform() }),
});

const logins: Record<NetworkName, LoginOptions> = {
  // Unasked, iOS would sign in whoever used Google here last.
  google: { provider: 'google', options: { forcePrompt: true } },
  facebook: { provider: 'facebook', options: { permissions: ['public_profile', 'email'] } },
  apple: { provider: 'apple', options: {} },
};

const STILL_READING_MS = 1000;

/** Status codes of Google's sign-in, which serve for the other networks too. */
export const SignInStatus = { networkError: 7, developerError: 10, cancelled: 16 };

export class SocialSignInError extends Error {
  constructor(
    message: string,
    readonly status: number | null,
  ) {
    super(message);
  }
}

/** Signing in with an account of Google, Facebook or Apple. */
@Injectable({ providedIn: 'root' })
export class SocialSignIn {
  private readonly plugin = inject(SOCIAL_LOGIN).plugin;
  private readonly isNative = inject(SOCIAL_LOGIN).isNative;
  private readonly phone = inject(Phone);
  private readonly initialized = new Set<NetworkName>();

  /** Rejects with a `SocialSignInError`. */
  async signIn(network: NetworkName): Promise<SocialAccount> {
    try {
      await this.initialize(network);
      if (network === 'facebook') return await this.signInWithFacebook();
      return (await this.plugin.login(logins[network])).result as SocialAccount;
    } catch (failure) {
      if (failure instanceof SocialSignInError) throw failure;
      const error = failure as SocialLoginError;
      throw new SocialSignInError(error.message, statusOf(error));
    }
  }

  /**
   * Resolves to whether an earlier sign-in with Google, Facebook or Apple is still valid, and to true when they give no
   * answer. Shows no dialog.
   */
  async isSignedIn(network: NetworkName): Promise<boolean> {
    // On Android, Google's token lasts an hour, and only a dialog could renew it.
    if (network === 'google' && this.isNative && this.phone.isAndroid) return true;
    const ask = async () => (await this.plugin.isLoggedIn({ provider: network })).isLoggedIn;
    const isKnown = await ifPossible(async () => {
      await this.initialize(network);
      // On Android, Facebook's SDK still reads the account from the disk when it says that it is ready.
      return (await ask()) || (await wait(STILL_READING_MS).then(ask));
    });
    // Google renews an old sign-in on an iPhone, which fails on a weak signal.
    return isKnown ?? true;
  }

  /** Resolves to whether the network has signed the customer out. */
  async signOut(network: NetworkName): Promise<boolean> {
    const signedOut = await ifPossible(async () => {
      await this.initialize(network);
      await this.plugin.logout({ provider: network });
      return true;
    });
    return signedOut ?? false;
  }

  async facebookProfile(fields: string[]): Promise<FacebookProfile> {
    return (await this.plugin.providerSpecificCall({ call: 'facebook#getProfile', options: { fields } }))
      .profile;
  }

  /** Each network on its own: the plugin gives up at the first one that fails. A failure is tried again. */
  async initialize(network: NetworkName): Promise<void> {
    if (this.initialized.has(network)) return;
    const options = this.settingsOf(network);
    if (this.isNative && Object.values(options).includes('')) {
      throw new SocialSignInError(`The sign-in with ${network} has no settings`, SignInStatus.developerError);
    }
    await this.plugin.initialize({ [network]: options });
    this.initialized.add(network);
  }

  private async signInWithFacebook(): Promise<SocialAccount> {
    // Facebook refuses another account than the last one that nobody signed out.
    await this.plugin.logout({ provider: 'facebook' });
    // Facebook gives an iPhone a token only when the customer allows tracking.
    if (this.isNative && this.phone.isIOS)
      await this.plugin.providerSpecificCall({ call: 'facebook#requestTracking', options: {} });
    const { profile } = (await this.plugin.login(logins.facebook)).result as SocialAccount;
    // On Android the plugin leaves the token out of the account.
    const { accessToken } = await this.plugin.getAuthorizationCode({ provider: 'facebook' });
    return { accessToken: accessToken ? { token: accessToken } : null, idToken: null, profile };
  }

  /** The settings that the network needs on this system, and no others. */
  private settingsOf(network: NetworkName): NonNullable<InitializeOptions[NetworkName]> {
    switch (network) {
      case 'google':
        return this.phone.isIOS
          ? { iOSClientId: settings.googleIosClientId }
          : { webClientId: AppConfig.app.googleWebClientID };
      case 'facebook':
        return { appId: settings.facebookAppId, clientToken: settings.facebookClientToken };
      case 'apple':
        return {};
    }
  }
}

/**
 * The plugin has a code for a closed dialog only. On Android, Google's status stands in the message, as "[7]" or
 * "7:"; on iOS the message is a localised text without one.
 */
function statusOf({ code, message }: SocialLoginError): number | null {
  if (code === 'USER_CANCELLED') return SignInStatus.cancelled;
  if (/OAuth is not configured|Client ID is not set/.test(message)) return SignInStatus.developerError;
  const match = /\[(\d{1,2})\]|: (\d{1,2}):/.exec(message);
  const status = Number(match?.[1] ?? match?.[2]);
  // Google also says 16 of an account that it refuses.
  if (status && status !== SignInStatus.cancelled) return status;
  return navigator.onLine ? null : SignInStatus.networkError;
}
