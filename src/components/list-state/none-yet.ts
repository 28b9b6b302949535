import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { ListState } from './list-state';

const kinds = {
  addresses: { name: 'direcciones de envío', one: 'una', animation: 'route_dir' },
  paymentOptions: { name: 'métodos de pago', one: 'uno', animation: 'card' },
  wishLists: { name: 'Listas de Deseos', one: 'una', animation: 'wishlist' },
};

/** What stands in the place of a list that the customer has not begun yet, with the way to its first entry. */
@Component({
  selector: 'app-none-yet',
  imports: [ListState],
  template: `
    <app-list-state [animation]="'assets/lottie/' + kind().animation + '.json'">
      No tienes {{ kind().name }}.
      @if (!withoutLink()) {
        Presiona <button class="text-button" type="button" (click)="add.emit()">AQUÍ</button> para incluir
        {{ kind().one }}.
      }
    </app-list-state>
  `,
  // A full touch target that does not push the words of its sentence apart.
  styles: 'button { margin: -11px calc(-1 * var(--space-m)); }',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NoneYet {
  readonly of = input.required<keyof typeof kinds>();
  readonly withoutLink = input(false);

  readonly add = output();

  protected readonly kind = computed(() => kinds[this.of()]);
}
