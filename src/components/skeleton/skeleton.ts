import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';

/** The places of product tiles that are still to come; it stands in the grid of the tiles. */
@Component({
  selector: 'app-skeleton',
  template: `
    @for (tile of tiles(); track $index) {
      <div><i></i><i></i></div>
    }
  `,
  styleUrl: './skeleton.scss',
  host: { 'aria-hidden': 'true' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class Skeleton {
  readonly count = input(6);
  protected readonly tiles = computed(() => [...Array(this.count()).keys()]);
}
