import { ChangeDetectionStrategy, Component } from '@angular/core';

/** The place of orders, or of what belongs to one, while they load. */
@Component({
  selector: 'order-placeholder',
  template: '<i class="skeleton"></i><i class="skeleton"></i><i class="skeleton"></i>',
  styles: `
    :host {
      display: grid;
      gap: var(--space-m);
      padding: var(--space-l);
      border-radius: var(--radius-m);
      background: var(--color-surface);
    }

    i {
      height: 20px;
      border-radius: var(--radius-s);

      &:last-child {
        width: 60%;
      }
    }
  `,
  host: { role: 'progressbar', 'aria-label': 'Cargando' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OrderPlaceholder {}
