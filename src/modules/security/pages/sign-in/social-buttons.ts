/*
 * Offers the sign-in with a social network but leaves the sign-in itself to the parent: a tap only
 * emits the network's name through `chosen`. The Apple button is there on iOS alone, and
 * `appleRow` turns it from an icon into a wide button with a text.
 */
import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { Phone } from '@/platform/phone';
import { NetworkName } from '@/platform/social/social-account';

/** Google and Facebook, and on iOS Apple. */
@Component({
  selector: 'app-social-buttons',
  template: `
    <p>ó mediante</p>
    <button type="button" (click)="chosen.emit('google')">
      <img src="assets/images/social/google.svg" alt="Google" width="28" height="28" />
    </button>
    <button type="button" (click)="chosen.emit('facebook')">
      <img src="assets/images/social/facebook.svg" alt="Facebook" width="28" height="28" />
    </button>
    @if (isIOS) {
      <button type="button" [class.wide]="appleRow()" (click)="chosen.emit('apple')">
        <img src="assets/images/social/apple.svg" [alt]="appleRow() ? '' : 'Apple'" width="28" height="28" />
        @if (appleRow()) {
          Entrar con Apple
        }
      </button>
    }
  `,
  styleUrl: './social-buttons.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SocialButtons {
  /**
   * Read once when the component is created, so a plain field is enough under OnPush.
   */
  protected readonly isIOS = inject(Phone).isIOS;

  /** Gives Apple a row of its own, with a text. */
  readonly appleRow = input(false);

  readonly chosen = output<NetworkName>();
}
