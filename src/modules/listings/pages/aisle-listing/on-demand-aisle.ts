import { computed, signal } from '@angular/core';
import { AppConfig } from '@/config/config';
import { copyHeart, Product } from '@/modules/catalogue/model/product';
import { Aisle, codesOf, unlessEnded } from './aisle';
import { AisleSection } from './aisle-section';
import { TabbedDataSet } from './tabbed-data-set';

const PRELOAD_DELAY = 1000;

/**
 * All sections in one list that grows at both ends.
 *
 * Downwards it is fed by the run, one query over the opened section and all after it, and at the end of each
 * section by that section's own pages. Upwards, after a jump, the earlier sections are read one after the other.
 */
export class OnDemandAisle extends Aisle {
  private readonly run = signal<TabbedDataSet | undefined>(undefined);
  /** The data set of each section's own pages, by the section's index. */
  private readonly own = signal<readonly TabbedDataSet[]>([]);
  /** The first page of the whole aisle. After a jump it fills the earlier sections without a request. */
  private firstPage: readonly Product[] = [];
  private preloadTimer?: ReturnType<typeof setTimeout>;

  private readonly opened = computed(() => this.tapped() ?? 0);

  /** The earlier section that is being read; those before it wait, so that the list has no gap. -1 without one. */
  private readonly top = computed(() => {
    let index = this.opened() - 1;
    while (index >= 0 && this.own().at(index)?.hasEnded()) index--;
    return index;
  });

  readonly shown = computed(() => {
    const sections = this.sections().slice(Math.max(this.top(), 0));
    const shown = sections.filter(({ size, index }) => size > 0 || index === this.tapped());
    // Until something shows, the first section carries the placeholders and goes on asking.
    return shown.length === 0 && unlessEnded(this.run()) ? sections.slice(0, 1) : shown;
  });

  below(section: AisleSection): TabbedDataSet | undefined {
    if (section.index < this.opened()) return undefined;
    const run = unlessEnded(this.run());
    if (run && this.awaitsFirstPage(section, run)) return run;
    const own = this.isEmpty(section) ? undefined : unlessEnded(this.own().at(section.index));
    return own ?? (section === this.shown().at(-1) ? run : undefined);
  }

  isEmpty({ size, index }: AisleSection): boolean {
    return size === 0 && !(unlessEnded(this.run()) && unlessEnded(this.own().at(index)));
  }

  override close(): void {
    clearTimeout(this.preloadTimer);
    super.close();
  }

  override onHeartChanged(product: Product): void {
    super.onHeartChanged(product);
    copyHeart(product, this.firstPage);
  }

  protected begin(index: number): TabbedDataSet {
    this.sections.set(this.newSections());
    this.own.set([]);
    const run = this.newDataSet(codesOf(this.sections().slice(index)));
    this.run.set(run);
    return run;
  }

  protected override onOpened(firstPage: readonly Product[]): void {
    const opened = this.opened();
    const sections = this.sections();
    if (opened === 0) this.firstPage = firstPage;
    for (const section of sections.slice(0, opened))
      section.append(this.firstPage.filter((product) => this.run()?.sectionOf(product) === section.tab.code));

    // Where the run brings a section, it brings that section's first page.
    const comesInRun = ({ index, size }: AisleSection) => index > opened || (index === opened && size > 0);
    this.own.set(
      sections.map((section) =>
        this.newDataSet(section.tab.code, comesInRun(section) && !this.source.sectionsFromPage1 ? 2 : 1),
      ),
    );

    const own = this.own()[opened];
    this.preloadTimer = setTimeout(() => {
      const isUntouched = own.status() === 'idle' && own.list().length === 0;
      if (isUntouched && this.below(sections[opened]) === own) own.clearAndPreset();
    }, PRELOAD_DELAY);
  }

  protected override dataSetAbove(): TabbedDataSet | undefined {
    return this.top() < 0 ? undefined : this.own().at(this.top());
  }

  protected override file(
    dataSet: TabbedDataSet,
    products: readonly Product[],
    how?: 'append' | 'insertTop',
  ): void {
    const total = () => this.sections().reduce((sum, { size }) => sum + size, 0);
    const before = total();
    super.file(dataSet, products, how);
    if (dataSet === this.run() && total() === before && this.isBehind(dataSet, products)) this.skipAhead();
  }

  /** A section that the run has only begun would skip the rest of its first page if it went on by itself. */
  private awaitsFirstPage({ tab, size, index }: AisleSection, run: TabbedDataSet): boolean {
    const last = run.list().at(-1);
    const isInRun = !!last && run.sectionOf(last) === tab.code;
    return isInRun && size < AppConfig.app.defaultPageSize && this.own().at(index)?.firstPage !== 1;
  }

  /** Whether a page without news only repeats a section's own pages, in a run that comes section by section. */
  private isBehind(run: TabbedDataSet, page: readonly Product[]): boolean {
    const known = codesOf(this.sections());
    const codes = run.list().map((product) => run.sectionOf(product));
    const stretches = codes.filter((code, index) => code !== codes[index - 1]);
    const isGrouped = new Set(stretches).size === stretches.length;
    return isGrouped && page.some((product) => known.includes(run.sectionOf(product) ?? ''));
  }

  /** A new run over the sections that have not begun spares reading a long section twice. */
  private skipAhead(): void {
    const waiting = this.sections().filter(({ index, size }) => index >= this.opened() && size === 0);
    this.run()?.reset();
    this.run.set(waiting.length > 0 ? this.newDataSet(codesOf(waiting)) : undefined);
  }
}
