import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { Header } from '@/components/header/header';
import { Cancellation } from '@/modules/checkout/providers/cancellation';

/** The bar, the heading and the forward button around a step of the checkout. */
@Component({
  selector: 'app-step-frame',
  imports: [Header, IonContent],
  template: `
    <app-header [heading]="name()">
      @if (progress() !== 'start') {
        <button class="text-button" type="button" (click)="cancellation.cancel()">Cancelar</button>
      }
    </app-header>
    <ion-content>
      <div class="screen-body">
        <header>
          <h2><ng-content select="[slot=heading]" /></h2>
          @if (subheading()) {
            <p>{{ subheading() }}</p>
          }
          <img alt="" [src]="'assets/images/cart/top-line-' + progress() + '.svg'" />
        </header>
        <ng-content />
      </div>
    </ion-content>
    <footer class="action-bar">
      <button class="button" type="button" (click)="next.emit()">{{ action() }}</button>
    </footer>
  `,
  styleUrl: './step-frame.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StepFrame {
  protected readonly cancellation = inject(Cancellation);

  readonly name = input.required<string>();
  readonly subheading = input<string>();
  /** The first step has no "Cancelar": its back arrow ends the purchase. */
  readonly progress = input<'start' | 'middle' | 'end'>('middle');
  readonly action = input('Siguiente');

  readonly next = output();
}
