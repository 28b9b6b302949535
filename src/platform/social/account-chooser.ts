import { ActionSheetController } from '@ionic/angular/action-sheet-controller';
import type { FacebookProfile, SocialAccount, NetworkName } from './social-account';
import { testAccounts } from './test-accounts';

type Account = (typeof testAccounts)[number];

const names = { google: 'Google', facebook: 'Facebook', apple: 'Apple' };
const storeKey = (network: NetworkName) => `${network}-account`;

/** Stands in for the sign-in plugin in a browser: offers test accounts, a simulated failure and a way to cancel. */
export class AccountChooser {
  private readonly sheets = new ActionSheetController();

  initialize(): Promise<void> {
    return Promise.resolve();
  }

  async login({ provider }: { provider: NetworkName }): Promise<{ result: SocialAccount }> {
    const account = await this.choose(names[provider]);
    localStorage.setItem(storeKey(provider), account.id);
    const { id, email, givenName, familyName } = account;
    return {
      result: {
        accessToken: { token: `${provider}-${id}` },
        idToken: ['{}', JSON.stringify({ sub: id, email }), provider].map(btoa).join('.'),
        profile: { userID: id, email, givenName, familyName },
      },
    };
  }

  isLoggedIn({ provider }: { provider: NetworkName }): Promise<{ isLoggedIn: boolean }> {
    return Promise.resolve({ isLoggedIn: localStorage.getItem(storeKey(provider)) !== null });
  }

  logout({ provider }: { provider: NetworkName }): Promise<void> {
    localStorage.removeItem(storeKey(provider));
    return Promise.resolve();
  }

  getAuthorizationCode({ provider }: { provider: NetworkName }): Promise<{ accessToken: string }> {
    return Promise.resolve({ accessToken: `${provider}-${localStorage.getItem(storeKey(provider))}` });
  }

  providerSpecificCall(): Promise<{ profile: FacebookProfile }> {
    const account = testAccounts.find(({ id }) => id === localStorage.getItem(storeKey('facebook')));
    if (!account) return Promise.reject(new Error('Nobody is signed in'));
    return Promise.resolve({
      profile: { name: `${account.givenName} ${account.familyName}`, email: account.email },
    });
  }

  private async choose(network: string): Promise<Account> {
    const sheet = await this.sheets.create({
      header: `Elige una cuenta de ${network}`,
      buttons: [
        ...testAccounts.map((data) => ({
          text: `${data.givenName} ${data.familyName} (${data.email})`,
          data,
        })),
        { text: 'Simular un fallo', role: 'destructive' },
        { text: 'Cancelar', role: 'cancel' },
      ],
    });
    // Like a phone's own dialog, it lies above everything, the loading indicator included.
    sheet.style.zIndex = '50000';
    await sheet.present();
    const { data, role } = await sheet.onDidDismiss<Account>();
    if (role === 'destructive') throw new Error(`${network} did not answer`);
    if (!data) throw Object.assign(new Error('Cancelled'), { code: 'USER_CANCELLED' });
    return data;
  }
}
