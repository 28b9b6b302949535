/*
 * Signs a customer out once the session manager reports a halted session: `check` waits for the
 * alert, then logs out and makes the login page the root.
 */
import { inject, Injectable } from '@angular/core';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { LoginService } from '@/modules/security/providers/login-service';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { Navigation } from '@/platform/navigation/navigation';
import { textOf } from '@/util/texts';

/** The shop can end a customer's session; they see an alert and sign in again. */
@Injectable({ providedIn: 'root' })
export class HaltedSession {
  private readonly login = inject(LoginService);
  private readonly navigation = inject(Navigation);
  private readonly sessionManager = inject(SessionManagerService);
  private readonly viewUtils = inject(ViewUtils);

  async check(): Promise<void> {
    if (!this.sessionManager.isSessionHalted()) return;
    await this.viewUtils.showAlert(textOf('messages.sessionExpired'));
    // Without a principal there is nobody to log out, so the check ends with the alert.
    if (!this.sessionManager.getPrincipal()) return;
    // The root changes only after a successful logout; otherwise the customer stays on the page
    // and gets a message.
    if (await this.login.logout()) void this.navigation.setRoot('LoginPage');
    else this.viewUtils.tell('messages.closeSessionProblem');
  }
}
