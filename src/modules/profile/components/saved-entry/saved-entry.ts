import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { Icon } from '@/components/icon/icon';
import { Card } from '@/modules/profile/model/card';
import { isDefault } from '@/modules/profile/model/is-default';

/** The card of a saved address or payment option, with the buttons that edit and remove it. */
@Component({
  selector: 'app-saved-entry',
  imports: [Icon],
  template: `
    <div class="content"><ng-content /></div>
    @if (isDefault(entry())) {
      <p class="default">Predeterminada</p>
    }
    <div class="actions">
      <button class="icon-button" type="button" aria-label="Editar" (click)="edit.emit()">
        <app-icon name="edit" />
      </button>
      <button class="icon-button" type="button" aria-label="Eliminar" (click)="remove.emit()">
        <app-icon name="close" />
      </button>
    </div>
  `,
  styleUrl: './saved-entry.scss',
  host: { role: 'article' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SavedEntry {
  readonly entry = input.required<Pick<Card, 'default'>>();

  protected readonly isDefault = isDefault;

  readonly edit = output();
  readonly remove = output();
}
