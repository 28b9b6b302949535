import { Injectable } from '@angular/core';
import { Product } from '@/modules/catalogue/model/product';

/** A tab of an aisle with its products. */
export interface TabEntry {
  group: string;
  code: string;
  name: string;
  list: Product[];
  index: number;
  order: number;
  reference: string;
}

/** Keeps products in memory: by aisle (the group) and tab (the section), and as whole result pages. */
export abstract class CachingService {
  private readonly groups = new Map<string, Map<string, Product[]>>();
  private readonly pages = new Map<string, Product[]>();

  /** A product that the section already holds is ignored. */
  add(groupName: string, sectionName: string, item: Product): void {
    const section = this.open(groupName, sectionName);
    if (!holds(section, item)) section.push(item);
  }

  insertTop(groupName: string, sectionName: string, item: Product): void {
    const section = this.open(groupName, sectionName);
    if (!holds(section, item)) section.unshift(item);
  }

  cleanSection(groupName: string, sectionName: string): void {
    this.open(groupName, sectionName).length = 0;
  }

  /** Keeps the last 100 products of more than 200. */
  shrink(groupName: string, sectionName: string, onShrink?: () => void): void {
    const section = this.open(groupName, sectionName);
    if (section.length <= 200) return;
    onShrink?.();
    section.splice(0, section.length - 100);
  }

  /** One entry for each tab, by index; none when nothing was ever filed under the group. */
  asTabEntrySet(tabs: readonly Omit<TabEntry, 'group' | 'list'>[], groupName: string): TabEntry[] {
    const sections = this.groups.get(groupName);
    if (!sections) return [];
    return tabs
      .map(({ code, name, index, order, reference }) => {
        const list = [...(sections.get(code) ?? [])];
        return { group: groupName, code, name, list, index, order, reference };
      })
      .sort((one, other) => one.index - other.index);
  }

  /** Keeps the list itself: later changes to it show in the cache. */
  addPage(key: string, list: Product[]): void {
    this.pages.set(key, list);
  }

  getPage(key: string): Product[] | undefined {
    return this.pages.get(key);
  }

  /** Leaves the result pages. */
  clearCache(): void {
    this.groups.clear();
  }

  clear(): void {
    this.clearCache();
    this.pages.clear();
  }

  private open(groupName: string, sectionName: string): Product[] {
    const sections = this.groups.get(groupName) ?? new Map<string, Product[]>();
    const section = sections.get(sectionName) ?? [];
    this.groups.set(groupName, sections.set(sectionName, section));
    return section;
  }
}

const holds = (section: Product[], { productCode }: Product): boolean =>
  section.some((item) => item.productCode === productCode);

@Injectable({ providedIn: 'root' })
export class CategoryCachingService extends CachingService {}

@Injectable({ providedIn: 'root' })
export class MiSuperCachingService extends CachingService {}

@Injectable({ providedIn: 'root' })
export class CategoryTemplateCachingService extends CachingService {}

@Injectable({ providedIn: 'root' })
export class PromosTemplateCachingService extends CachingService {}
