import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { Header } from '@/components/header/header';
import { Navigation } from '@/platform/navigation/navigation';
import { PressGuard } from '@/util/press-guard';

/**
 * Confirms a new account, and leads to the sign-in. It opens only from `SignupSocialCompletionPage`. Not in use:
 * `SignupPage` signs a new customer in at once.
 */
@Component({
  selector: 'page-signup-result',
  imports: [Header],
  template: `
    <app-header heading="Registro" leading="none" />
    <main>
      <img src="assets/images/svg/icon-success-outline.svg" alt="" width="120" height="120" />
      <h2>!Tu cuenta ha sido creada!</h2>
      <p>Ingresa con tu usuario.</p>
    </main>
    <footer class="action-bar">
      <button class="button" type="button" (click)="goToMain()">Entrar</button>
    </footer>
  `,
  styleUrl: './signup-result.scss',
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SignupResultPage {
  private readonly navigation = inject(Navigation);
  private readonly presses = new PressGuard();

  protected goToMain(): Promise<void> {
    return this.presses.run(() => this.navigation.setRoot('LoginPage'));
  }
}
