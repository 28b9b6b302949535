import { Injectable } from '@angular/core';
import { registerPlugin } from '@capacitor/core';
import { AppConfig } from '@/config/config';
import { settings } from '@/config/settings';
import { attempt } from './plugin';

export type NetworkName = 'google' | 'facebook' | 'apple';

/** An account as its network hands it over. */
export interface SocialAccount {
  accessToken: { token: string; userId?: string } | null;
  idToken: string | null;
  profile: {
    email?: string | null;
    givenName?: string | null;
    familyName?: string | null;
    imageUrl?: string | null;
  };
}

/** What Facebook's graph tells of the account that is signed in. */
export interface FacebookProfile {
  name?: string | null;
  first_name?: string | null;
  last_name?: string | null;
  email?: string | null;
}

interface Provider {
  provider: NetworkName;
}

/** What the app uses of the phone's sign-in plugin. */
export interface SocialLogin {
  initialize(options: object): Promise<void>;
  login(options: Provider & { options: object }): Promise<{ result: SocialAccount }>;
  isLoggedIn(options: Provider): Promise<{ isLoggedIn: boolean }>;
  logout(options: Provider): Promise<void>;
  providerSpecificCall(call: {
    call: 'facebook#getProfile';
    options: { fields: string[] };
  }): Promise<{ profile: FacebookProfile }>;
}

/** In a browser, a choice of test accounts takes the networks' place. */
const plugin = registerPlugin<SocialLogin>('SocialLogin', {
  web: async () => new (await import('./account-chooser')).AccountChooser(),
});

/** What is asked of the account, and the failure by which each network tells that its dialog was closed. */
const networks = {
  google: { options: {}, cancelled: 16 },
  facebook: { options: { permissions: ['public_profile', 'email'] }, cancelled: { errorCode: '4201' } },
  apple: { options: { scopes: ['name', 'email'] }, cancelled: 1001 },
};

/** Signing in with an account of Google, Facebook or Apple. */
@Injectable({ providedIn: 'root' })
export class SocialSignIn {
  private initialized?: Promise<void>;

  async signIn(network: NetworkName): Promise<SocialAccount> {
    const { options, cancelled } = networks[network];
    await this.initialize();
    try {
      return (await plugin.login({ provider: network, options })).result;
    } catch (failure) {
      throw (failure as { code?: unknown }).code === 'USER_CANCELLED' ? cancelled : failure;
    }
  }

  /** Whether an earlier sign-in still holds; the customer is not asked. */
  async isSignedIn(network: NetworkName): Promise<boolean> {
    const answer = await attempt(async () => {
      await this.initialize();
      return plugin.isLoggedIn({ provider: network });
    });
    return answer?.isLoggedIn ?? false;
  }

  /** Delivers whether the network let go of the customer. */
  async signOut(network: NetworkName): Promise<boolean> {
    const answer = await attempt(async () => {
      await this.initialize();
      await plugin.logout({ provider: network });
      return true;
    });
    return answer ?? false;
  }

  async facebookProfile(fields: string[]): Promise<FacebookProfile> {
    return (await plugin.providerSpecificCall({ call: 'facebook#getProfile', options: { fields } })).profile;
  }

  private initialize(): Promise<void> {
    return (this.initialized ??= plugin.initialize({
      google: { webClientId: AppConfig.app.googleWebClientID, iOSClientId: settings.googleIosClientId },
      facebook: { appId: settings.facebookAppId, clientToken: settings.facebookClientToken },
      apple: { clientId: settings.appleClientId, redirectUrl: settings.appleRedirectUrl },
    }));
  }
}
