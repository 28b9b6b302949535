import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { Overlay } from '@/platform/navigation/overlay';

/** The checkout's dialog for errors and warnings. */
@Component({
  selector: 'page-payment-message',
  template: `
    @if (!withoutPicture()) {
      <img src="assets/images/icons/telefono.gif" alt="logo" width="90" height="90" />
    }
    <h1>{{ title() || 'Error' }}</h1>
    <p>{{ text() }}</p>
    <button class="button" type="button" (click)="overlay.close()">Cerrar</button>
  `,
  styleUrl: './payment-message.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PaymentMessagePage {
  /** Plain text, in which "<br>" breaks the line. */
  readonly message = input.required<string>();
  readonly title = input<string>();
  readonly withoutPicture = input(false);

  readonly overlay = new Overlay();
  protected readonly text = computed(() => this.message().replaceAll('<br>', '\n'));
}
