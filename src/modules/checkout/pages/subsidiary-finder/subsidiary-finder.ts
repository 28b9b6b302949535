/*
 * Shows a sheet of provinces or cantons that the typed text narrows down, and hands the tapped row
 * back to its opener. The opener supplies the rows and says which of the two fields to show. The
 * result travels through the overlay: a tap closes it with that row, while the sheet itself has a
 * null selection as its result.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, signal } from '@angular/core';
import { FinderSearch } from '@/components/finder-search/finder-search';
import { Sheet } from '@/components/sheet/sheet';
import { Subsidiary } from '@/modules/orders/model/subsidiary';
import { Overlay } from '@/platform/navigation/overlay';
import { Phone } from '@/platform/phone';
import { StringUtils } from '@/util/string-utils';

/** The provinces or cantons that have postal branches. It closes with the one tapped. */
@Component({
  selector: 'page-subsidiary-finder',
  imports: [FinderSearch, Sheet],
  template: `
    <app-sheet [heading]="title()" [closing]="isIOS ? 'Cerrar' : undefined" [result]="{ selection: null }">
      <app-finder-search (typed)="search.set($event)" />
      @for (row of shown(); track row) {
        <button class="list-row" type="button" (click)="overlay.close({ selection: row })">
          {{ row[type()] }}
        </button>
      }
    </app-sheet>
  `,
  styles: `
    app-sheet {
      --sheet-padding: 0px;
    }

    .list-row {
      border-bottom: 1px solid var(--color-line);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SubsidiaryFinderPage {
  protected readonly isIOS = inject(Phone).isIOS;

  readonly title = input<string>();
  /**
   * Names the field of each row that is both displayed and searched.
   */
  readonly type = input.required<'province' | 'canton'>();
  readonly list = input.required<readonly Subsidiary[]>();
  readonly overlay = new Overlay<{ selection: Subsidiary | null }>();

  protected readonly search = signal('');
  protected readonly shown = computed(() => {
    // An empty search shows the list as it was given, in the same order.
    if (StringUtils.isEmpty(this.search())) return this.list();
    const spellings = StringUtils.spellings(this.search());
    // A phone's keyboard adds a space after a suggested word. With a space after each name, its last word matches too.
    const nameOf = (row: Subsidiary) => `${row[this.type()] ?? ''} `.toLowerCase();
    // One matching spelling is enough, anywhere in the name: "ala" is found in "alajuela ". The
    // comparison is case-sensitive, which is why the names are put in lower case first.
    return this.list().filter((row) => spellings.some((spelling) => nameOf(row).includes(spelling)));
  });
}
