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
import { Phone } from './phone';
import { ifPossible } from './plugin';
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
  google: { provider: 'google', options: {} },
  facebook: { provider: 'facebook', options: { permissions: ['public_profile', 'email'] } },
  apple: { provider: 'apple', options: { scopes: ['name', 'email'] } },
};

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
      return (await this.plugin.login(logins[network])).result as SocialAccount;
    } catch (failure) {
      if (failure instanceof SocialSignInError) throw failure;
      const error = failure as SocialLoginError;
      throw new SocialSignInError(error.message, statusOf(error));
    }
  }

  /** Whether an earlier sign-in still holds; no dialog is shown. */
  async isSignedIn(network: NetworkName): Promise<boolean> {
    const result = await ifPossible(async () => {
      await this.initialize(network);
      if (network !== 'google' || !this.isNative || !this.phone.isAndroid)
        return this.plugin.isLoggedIn({ provider: network });
      // Google's token lasts an hour. This renews it, where `isLoggedIn` would sign the customer out.
      await this.plugin.refresh(logins.google);
      return { isLoggedIn: true };
    });
    return result?.isLoggedIn ?? false;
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

  /** The settings that the network needs on this system, and no others. */
  private settingsOf(network: NetworkName): NonNullable<InitializeOptions[NetworkName]> {
    const { isIOS } = this.phone;
    switch (network) {
      case 'google':
        return isIOS
          ? { iOSClientId: settings.googleIosClientId }
          : { webClientId: AppConfig.app.googleWebClientID };
      case 'facebook':
        return { appId: settings.facebookAppId, clientToken: settings.facebookClientToken };
      case 'apple':
        return isIOS ? {} : { clientId: settings.appleClientId, redirectUrl: settings.appleRedirectUrl };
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
  const status = /\[(\d{1,2})\]|: (\d{1,2}):/.exec(message);
  if (status) return Number(status[1] ?? status[2]);
  return navigator.onLine ? null : SignInStatus.networkError;
}
