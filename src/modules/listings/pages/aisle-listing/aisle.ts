import { computed, Signal, signal } from '@angular/core';
import { Product } from '@/modules/catalogue/model/product';
import { AisleSource, ListingTab, Sections } from '@/modules/listings/model/aisle';
import { AisleSection } from './aisle-section';
import { TabbedDataSet } from './tabbed-data-set';

/**
 * An aisle as a listing shows it: sections, each with its products. A subclass says which sections show and which
 * data set feeds each; the screen says when an end of one comes near.
 */
export abstract class Aisle {
  readonly tabs: readonly ListingTab[];

  protected readonly sections = signal<readonly AisleSection[]>([]);
  private readonly dataSets = new Set<TabbedDataSet>();
  private readonly state = {
    status: signal<'loading' | 'failed' | 'open'>('loading'),
    tapped: signal<number | undefined>(undefined),
    steps: signal(0),
  };

  /** Whether the first page is loading, has failed or shows. */
  readonly status = this.state.status.asReadonly();
  /** The index of the tab that the customer has jumped to. */
  readonly tapped = this.state.tapped.asReadonly();
  /** Counts the loaded pages, also empty ones. After each, the screen loads another if the list's end is still near. */
  readonly steps = this.state.steps.asReadonly();

  abstract readonly shown: Signal<readonly AisleSection[]>;
  /** What continues the list above its first section. */
  readonly above: Signal<TabbedDataSet | undefined> = computed(() => this.dataSetAbove());

  constructor(
    protected readonly source: AisleSource,
    tabs: readonly ListingTab[],
  ) {
    const named = tabs.filter(({ code }) => code?.trim());
    this.tabs = named
      .filter((tab, index) => named.findIndex(({ key }) => key === tab.key) === index)
      .sort((one, other) => one.order - other.order);
  }

  /** What continues the list at the end of a section. */
  abstract below(section: AisleSection): TabbedDataSet | undefined;

  /** Whether the section is known to have no products. */
  abstract isEmpty(section: AisleSection): boolean;

  /** Sets up the sections, and gives the data set whose first page opens the list. */
  protected abstract begin(first: AisleSection): TabbedDataSet;

  /** Loads the list from a tapped tab, or from its beginning. Resolves to whether the list now shows. */
  async open(tapped?: number): Promise<boolean> {
    this.close();
    this.state.tapped.set(tapped);
    const first = this.newSections().at(tapped ?? 0);
    this.state.status.set(first ? 'loading' : 'open');
    if (!first) return true;

    const dataSet = this.begin(first);
    const products = await dataSet.nextProducts(false);
    if (!products) return false;
    if (dataSet.hasFailed()) {
      this.state.status.set('failed');
      return false;
    }
    this.file(dataSet, products, 'append');
    this.onOpened(dataSet, products);
    this.state.status.set('open');
    return true;
  }

  /** Loads what follows the section's last product. Resolves to whether a page has come. */
  next(section: AisleSection): Promise<boolean> {
    return this.step(this.below(section), 'append');
  }

  /** Loads what precedes the first product of the list. */
  previous(): Promise<boolean> {
    return this.step(this.above(), 'insertTop');
  }

  /** Drops every request. */
  close(): void {
    this.dataSets.forEach((dataSet) => dataSet.reset());
    this.dataSets.clear();
  }

  protected onOpened(_dataSet: TabbedDataSet, _firstPage: readonly Product[]): void {}

  protected dataSetAbove(): TabbedDataSet | undefined {
    return undefined;
  }

  protected newSections(): AisleSection[] {
    return this.tabs.map((tab, index) => new AisleSection(tab, index));
  }

  protected newDataSet(sections: Sections): TabbedDataSet {
    const dataSet = new TabbedDataSet(this.source, sections);
    this.dataSets.add(dataSet);
    return dataSet;
  }

  /** Puts each product under its own heading. */
  private file(dataSet: TabbedDataSet, products: readonly Product[], how: 'append' | 'insertTop'): void {
    for (const section of this.sections())
      section[how](products.filter((product) => dataSet.sectionOf(product) === section.tab.key));
  }

  private async step(dataSet: TabbedDataSet | undefined, how: 'append' | 'insertTop'): Promise<boolean> {
    if (!dataSet || dataSet.status() === 'loading') return false;
    const products = await dataSet.nextProducts();
    if (!products || dataSet.hasFailed()) return false;
    this.file(dataSet, products, how);
    this.state.steps.update((steps) => steps + 1);
    return true;
  }
}

export const codesOf = (sections: readonly AisleSection[]): string[] => sections.map(({ tab }) => tab.code);

export const unlessEnded = (dataSet?: TabbedDataSet): TabbedDataSet | undefined =>
  dataSet?.hasEnded() ? undefined : dataSet;
