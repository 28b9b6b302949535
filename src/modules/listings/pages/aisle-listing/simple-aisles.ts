import { computed, signal } from '@angular/core';
import { Aisle, codesOf, unlessEnded } from './aisle';
import { AisleSection } from './aisle-section';
import { TabbedDataSet } from './tabbed-data-set';

/** One section at a time. */
export class SingleSectionAisle extends Aisle {
  private readonly dataSet = signal<TabbedDataSet | undefined>(undefined);

  readonly shown = this.sections.asReadonly();

  below(): TabbedDataSet | undefined {
    return unlessEnded(this.dataSet());
  }

  isEmpty({ size }: AisleSection): boolean {
    return size === 0 && !this.below();
  }

  protected begin(section: AisleSection): TabbedDataSet {
    const dataSet = this.newDataSet(section.tab.code);
    this.sections.set([section]);
    this.dataSet.set(dataSet);
    return dataSet;
  }
}

/** Shows all sections. The first request covers all of them; after a tap on a tab, only that section is requested. */
export class WholeAisle extends Aisle {
  private readonly dataSet = signal<TabbedDataSet | undefined>(undefined);

  readonly shown = computed(() => (this.sections().some(({ size }) => size > 0) ? this.sections() : []));

  /** Returns the latest data set for two sections: the last one, and the one that holds the data set's last product. */
  below(section: AisleSection): TabbedDataSet | undefined {
    const dataSet = unlessEnded(this.dataSet());
    const last = dataSet?.list().at(-1);
    const isAtSection = last && dataSet?.sectionOf(last) === section.tab.key;
    return isAtSection || section === this.sections().at(-1) ? dataSet : undefined;
  }

  isEmpty({ size }: AisleSection): boolean {
    return size === 0 && this.dataSet()?.status() !== 'loading';
  }

  protected begin({ tab }: AisleSection): TabbedDataSet {
    if (this.sections().length === 0) this.sections.set(this.newSections());
    const dataSet = this.newDataSet(this.tapped() === undefined ? codesOf(this.sections()) : tab.code);
    this.dataSet.set(dataSet);
    return dataSet;
  }
}
