import { inject, Injectable } from '@angular/core';
import { AppConfig } from '@/config/config';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { Dialogs, Question } from '@/platform/dialogs';
import { Navigation } from '@/platform/navigation/navigation';
import { Phone } from '@/platform/phone';
import { NetUtils } from '@/util/net-utils';
import { MessageKey, textOf } from '@/util/texts';
import { wait } from '@/util/wait';

const TOAST_MS = 5000;

/** A key of the `messages` group of the texts. */
export type SignInReason =
  'registerToAddToCart' | 'registerToSavedProducts' | 'registerToWishList' | 'wishCreateAccount';

export interface MenuEntry {
  text: string;
  /** From "ionicons/icons". iOS shows none. */
  icon: string;
  run: () => unknown;
}

/**
 * Alerts, toasts, loading indicators and common moves between screens. A question resolves to its answer; closed by a
 * tap outside or by the back button, it counts as answered with "Cancelar" or "No".
 */
@Injectable({ providedIn: 'root' })
export class ViewUtils {
  private readonly dialogs = inject(Dialogs);
  private readonly navigation = inject(Navigation);
  private readonly phone = inject(Phone);
  private readonly sessionManager = inject(SessionManagerService);

  /** Resolves once the alert has closed. */
  async showAlert(message: string, label = 'OK'): Promise<void> {
    await this.ask({ message, accept: label });
  }

  showConfirm(
    message = textOf('messages.confirmAction'),
    accept = 'Aceptar',
    options?: Partial<Question>,
  ): Promise<boolean> {
    return this.ask({ message, accept, decline: 'Cancelar', ...options });
  }

  showYesNoDialog(message: string, header?: string): Promise<boolean> {
    return this.ask({ header, message, accept: 'Si', decline: 'No' });
  }

  /** Asks a guest to sign in. */
  showAuthDialog(message: string): Promise<boolean> {
    return this.ask({ message, accept: 'Ingresa aquí', decline: 'Cerrar' });
  }

  /** A question that closes by itself after a while. A "No" resolves 500 ms after the press. */
  async showYesNoConfirmWithTO(
    message = textOf('messages.confirmAction'),
    timeoutMs?: number,
  ): Promise<boolean> {
    const alert = await this.dialogs.alert({ message, accept: 'Si', decline: 'No', backdropDismiss: false });
    const closeAfter = timeoutMs || AppConfig.app.popUpAutoCloseTO;
    const timer = setTimeout(() => alert.dismiss(undefined, 'timeout'), closeAfter);
    const { role } = await alert.onWillDismiss();
    clearTimeout(timer);
    if (role === 'cancel') await wait(500);
    return role === 'yes';
  }

  /** A sheet of actions without a title. Resolves once it has closed; the chosen action runs on from there. */
  async showMenu(entries: readonly MenuEntry[]): Promise<void> {
    const sheet = await this.dialogs.actionSheet({
      cssClass: 'avatar-action-sheet',
      buttons: entries.map((entry) => ({
        text: entry.text,
        icon: this.phone.isIOS ? undefined : entry.icon,
        data: entry,
      })),
    });
    (await sheet.onDidDismiss<MenuEntry>()).data?.run();
  }

  /** Shows one of the app's messages in a toast; `values` fill its placeholders. */
  tell(message: MessageKey, values?: Record<string, string | number>): void {
    void this.presentToast(textOf(message, values));
  }

  /** Whether the phone is online; the customer is told when it is not. */
  requireNetwork(): boolean {
    if (!NetUtils.isOffline()) return true;
    this.tell('messages.connectionError');
    return false;
  }

  /** Resolves once the toast has closed. */
  async presentToast(message: string, duration = TOAST_MS): Promise<void> {
    const toast = await this.dialogs.toast({ message, duration: duration || TOAST_MS, position: 'bottom' });
    await toast.onDidDismiss();
  }

  async presentClosableToast(message: string, label = 'OK'): Promise<void> {
    const toast = await this.dialogs.toast({ message, buttons: [{ text: label, role: 'cancel' }] });
    await toast.onDidDismiss();
  }

  /** The caller dismisses it. */
  showLoading(message = textOf('messages.pleaseWait')): Promise<HTMLIonLoadingElement> {
    return this.dialogs.loading({ message });
  }

  /** Covers the screen until the work has ended. Its outcome comes once the indicator is gone. */
  async whileLoading<T>(work: () => Promise<T>, message?: string): Promise<T> {
    const loader = await this.showLoading(message);
    try {
      return await work();
    } finally {
      await loader.dismiss();
    }
  }

  /**
   * "Root" leads back to the home, which then returns to its first tab. Any other screen is opened directly
   * above the home. Resolves when the screen shows.
   */
  async handleNavigation(
    name: 'Root' | 'CartPage' | 'LiveSearchPage' | 'SearchCategoriesPage',
  ): Promise<void> {
    await this.navigation.popToRoot(name === 'Root' ? { keepHomeTab: false } : { animated: false });
    if (name !== 'Root') await this.navigation.push(name, {}, { animated: false });
  }

  /**
   * Resolves to whether a customer is signed in. A guest is asked to sign in, with the text of `reason`;
   * `comeBack` runs once they have.
   */
  async requireSignIn(reason: SignInReason, comeBack?: () => void): Promise<boolean> {
    if (this.sessionManager.isAuthenticated()) return true;
    const message = textOf(`messages.${reason}`);
    const wanted = reason === 'wishCreateAccount' ? this.showConfirm(message) : this.showAuthDialog(message);
    if (await wanted) await this.goToRegistration(comeBack);
    return false;
  }

  /** Leads to the sign-up screen; `comeBack` runs once the customer has signed in there. */
  async goToRegistration(comeBack?: () => void): Promise<void> {
    this.sessionManager.setRedirectCallback(comeBack ?? null);
    await this.navigation.push('SignupFrontPage', { flags: 'hideRegisration' });
  }

  /** Resolves to whether the customer has accepted. */
  async ask(question: Question): Promise<boolean> {
    const alert = await this.dialogs.alert(question);
    return (await alert.onDidDismiss()).role === 'yes';
  }
}
