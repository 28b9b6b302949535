import { UpperCasePipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { Icon, IconName } from '@/components/icon/icon';

/** Rows that each lead on: categories, families, recent terms. */
@Component({
  selector: 'search-rows',
  imports: [Icon, UpperCasePipe],
  template: `
    @for (row of rows(); track $index) {
      <button class="list-row" type="button" (click)="chosen.emit(row)">
        <app-icon [name]="icon()" />
        <span>{{ row.description | uppercase }}</span>
        <app-icon name="forward" />
      </button>
    }
  `,
  styles: `
    :host {
      display: block;
      font-size: var(--text-s);
    }

    button + button {
      border-top: 1px solid var(--color-line);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SearchRows<Row extends { description: string }> {
  readonly rows = input.required<readonly Row[]>();
  readonly icon = input.required<IconName>();

  readonly chosen = output<Row>();
}
