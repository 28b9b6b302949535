/*
 * Works as a chain in which each step needs the one before it: the switch, the question, the
 * request, and last the change to the login page. The whole chain runs as a single press of the
 * editor, so the wait for the customer's answer is part of it.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { FormControl } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { Editor } from '@/components/form/editor';
import { Toggle } from '@/components/form/toggle';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { ProfileHeader } from '@/modules/profile/components/profile-header/profile-header';
import { LoginService } from '@/modules/security/providers/login-service';
import { Navigation } from '@/platform/navigation/navigation';

/** Closes the account for good, after a switch and a question. */
@Component({
  selector: 'page-close-account',
  imports: [IonContent, ProfileHeader, Toggle],
  templateUrl: './close-account.html',
  styles: '.button { margin-top: var(--space-m); }',
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CloseAccountPage {
  private readonly login = inject(LoginService);
  private readonly navigation = inject(Navigation);
  private readonly viewUtils = inject(ViewUtils);
  private readonly editor = new Editor();

  protected readonly isConfirmed = new FormControl(false, { nonNullable: true });

  protected close(): Promise<void> {
    return this.editor.presses.run(async () => {
      // The switch comes first, so no question appears while it is off. Either refusal ends the
      // press before a request is made.
      if (!this.isConfirmed.value || !(await this.viewUtils.showConfirm())) return;
      // Without a truthy outcome of `send` the customer stays on this page.
      if (await this.editor.send(() => this.login.closeAccount())) await this.navigation.setRoot('LoginPage');
    });
  }
}
