/*
 * Receives a heading, an icon and a resource of rows, and reports the chosen row to the parent.
 * The parent creates the resource; nothing here starts a request of its own. `Row` ties the output
 * to the rows passed in, so the parent gets its own type back.
 */
import { ChangeDetectionStrategy, Component, inject, input, output, ResourceRef } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IconName } from '@/components/icon/icon';
import { ListState } from '@/components/list-state/list-state';
import { QuickAccess } from '@/components/quick-access/quick-access';
import { TextPipe } from '@/components/text/text';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { SearchRows } from '@/modules/search/components/search-rows/search-rows';

/** All below the header of a screen that lists one level of the catalogue. */
@Component({
  selector: 'search-catalogue-level',
  imports: [IonContent, ListState, QuickAccess, SearchRows, TextPipe],
  templateUrl: './catalogue-level.html',
  styleUrl: './catalogue-level.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CatalogueLevel<Row extends { description: string }> {
  readonly heading = input.required<string>();
  readonly icon = input.required<IconName>();
  /**
   * The resource rather than its value, so that loading and failure can be told from an empty
   * level.
   */
  readonly rows = input.required<ResourceRef<Row[] | undefined>>();

  readonly chosen = output<Row>();

  protected readonly viewUtils = inject(ViewUtils);
}
