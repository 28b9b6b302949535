import { computed, signal } from '@angular/core';
import { Product } from '@/modules/catalogue/model/product';
import { Aisle, codesOf, unlessEnded } from './aisle';
import { AisleSection } from './aisle-section';
import { TabbedDataSet } from './tabbed-data-set';

const PRELOAD_DELAY = 1000;

/**
 * All sections in one list that grows at both ends. It opens with one page over the opened section and all after
 * it; from then on each section reads its own pages. After a jump the earlier sections load upwards.
 */
export class OnDemandAisle extends Aisle {
  /** The own pages of each section, by its index; none for a section that is known to be empty. */
  private readonly own = signal<readonly (TabbedDataSet | undefined)[]>([]);
  /** The first page of the whole aisle. After a jump it fills the earlier sections without a request. */
  private firstPage: readonly Product[] = [];
  private preloadTimer?: ReturnType<typeof setTimeout>;

  private readonly opened = computed(() => this.tapped() ?? 0);

  /** The earlier section that is being read; those before it wait, so that the list has no gap. -1 without one. */
  private readonly top = computed(() => this.own().slice(0, this.opened()).findLastIndex(unlessEnded));

  readonly shown = computed(() => {
    const sections = this.sections();
    // The first section that may have products shows before they have come, with placeholders in their place.
    const first = sections.find((section) => section.index >= this.opened() && !this.isEmpty(section));
    return sections
      .slice(Math.max(this.top(), 0))
      .filter((section) => section.size > 0 || section === first || section.index === this.tapped());
  });

  /** Returns the section's own data set until that has ended, then those of the hidden sections that follow. */
  below(section: AisleSection): TabbedDataSet | undefined {
    if (section.index < this.opened()) return undefined;
    const next = this.shown().find(({ index }) => index > section.index);
    return this.own().slice(section.index, next?.index).find(unlessEnded);
  }

  isEmpty({ size, index }: AisleSection): boolean {
    return size === 0 && !unlessEnded(this.own().at(index));
  }

  override close(): void {
    clearTimeout(this.preloadTimer);
    super.close();
  }

  protected begin({ index }: AisleSection): TabbedDataSet {
    this.sections.set(this.newSections());
    this.own.set([]);
    return this.newDataSet(codesOf(this.sections().slice(index)));
  }

  protected override onOpened(run: TabbedDataSet, firstPage: readonly Product[]): void {
    const opened = this.opened();
    const sections = this.sections();
    if (opened === 0) this.firstPage = firstPage;
    for (const section of sections.slice(0, opened))
      section.append(this.firstPage.filter((product) => run.sectionOf(product) === section.tab.key));

    // A section without products counts as empty only if the shop has no further page, and each product of the first
    // page names its section.
    const isComplete = run.hasEnded() && firstPage.every((product) => run.sectionOf(product) !== null);
    this.own.set(
      sections.map(({ tab, index, size }) =>
        index >= opened && size === 0 && isComplete ? undefined : this.newDataSet(tab.code),
      ),
    );
    const own = this.own()[opened];
    this.preloadTimer = setTimeout(() => {
      if (own?.status() === 'idle' && own.list().length === 0) own.clearAndPreset();
    }, PRELOAD_DELAY);
  }

  protected override dataSetAbove(): TabbedDataSet | undefined {
    return this.top() < 0 ? undefined : this.own()[this.top()];
  }
}
