import { ChangeDetectionStrategy, Component, input, output, signal } from '@angular/core';
import { Icon } from '@/components/icon/icon';
import { stepStarts } from '@/util/press-guard';

/** The screens that the button leads to. */
const shortcuts = {
  SearchCategoriesPage: { icon: 'categories', label: 'Categorías' },
  LiveSearchPage: { icon: 'search', label: 'Buscar' },
  CartPage: { icon: 'cart', label: 'Carrito' },
  Root: { icon: 'home', label: 'Inicio' },
} as const;

export type Shortcut = keyof typeof shortcuts;

/** The round button at the bottom right that opens shortcuts upwards. Its bar stands after the screen's content. */
@Component({
  selector: 'app-quick-access',
  imports: [Icon],
  template: `
    <button
      class="fab icon-button"
      type="button"
      aria-label="Accesos rápidos"
      [attr.aria-expanded]="open()"
      (click)="toggle()"
    >
      <app-icon [name]="open() ? 'close' : 'apps'" />
    </button>
    @if (open()) {
      <div>
        @for (name of to(); track name) {
          <button
            class="icon-button"
            type="button"
            [attr.aria-label]="shortcuts[name].label"
            (click)="choose(name)"
          >
            <app-icon [name]="shortcuts[name].icon" />
          </button>
        }
      </div>
    }
  `,
  styleUrl: './quick-access.scss',
  host: { class: 'action-bar' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class QuickAccess {
  /** From the nearest to the farthest. */
  readonly to = input<readonly Shortcut[]>(['SearchCategoriesPage', 'LiveSearchPage', 'CartPage', 'Root']);
  readonly chosen = output<Shortcut>();

  protected readonly shortcuts = shortcuts;
  protected readonly open = signal(false);

  protected toggle(): void {
    // Closes the toast that may be open, as it would cover the shortcuts.
    stepStarts.next();
    this.open.update((isOpen) => !isOpen);
  }

  protected choose(name: Shortcut): void {
    this.open.set(false);
    this.chosen.emit(name);
  }
}
