import { Injectable } from '@angular/core';
import { Product } from '@/modules/products/model/product';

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

type Lists = Record<string, Product[]>;

/** Without a prototype, any text is a safe key. */
const emptyRecord = () => Object.create(null);

/** Keeps products in memory: by aisle (the group) and tab (the section), and as whole result pages. */
export abstract class CachingService {
  private cache: Record<string, Lists> = emptyRecord();
  private pages: Lists = emptyRecord();

  /** A product that the section already holds is ignored. */
  add(groupName: string, sectionName: string, item: Product): void {
    this.sectionWithout(item, groupName, sectionName)?.push(item);
  }

  insertTop(groupName: string, sectionName: string, item: Product): void {
    this.sectionWithout(item, groupName, sectionName)?.unshift(item);
  }

  cleanSection(groupName: string, sectionName: string): void {
    this.openGroup(groupName)[sectionName] = [];
  }

  /** Keeps the last 20 products. */
  shrinkSection(groupName: string, sectionName: string): void {
    const section = this.openGroup(groupName)[sectionName] ?? [];
    section.splice(0, section.length - 20);
  }

  /** Keeps the last 100 products of more than 200. */
  shrink(groupName: string, sectionName: string, onShrink?: () => void): void {
    const section = this.openGroup(groupName)[sectionName] ?? [];
    if (section.length <= 200) return;
    onShrink?.();
    section.splice(0, section.length - 100);
  }

  get(groupName?: string, sectionName?: string): Product[] {
    if (!groupName) return [];
    return sectionName ? this.getSection(groupName, sectionName) : this.getGroup(groupName);
  }

  getSection(groupName: string, sectionName: string): Product[] {
    return [...(this.cache[groupName]?.[sectionName] ?? [])];
  }

  getGroup(groupName: string): Product[] {
    return Object.values(this.cache[groupName] ?? {}).flat();
  }

  /** One entry for each tab, by index; none when nothing was ever filed under the group. */
  asTabEntrySet(tabs: readonly Omit<TabEntry, 'group' | 'list'>[], groupName: string): TabEntry[] {
    if (!this.cache[groupName]) return [];
    return tabs
      .map(({ code, name, index, order, reference }) => {
        const list = this.getSection(groupName, code);
        return { group: groupName, code, name, list, index, order, reference };
      })
      .sort((one, other) => one.index - other.index);
  }

  /** Keeps the list itself: later changes to it show in the cache. */
  addPage(key: string, list: Product[]): void {
    this.pages[key] = list;
  }

  getPage(key: string): Product[] | undefined {
    return this.pages[key];
  }

  /** Leaves the result pages. */
  clearCache(): void {
    this.cache = emptyRecord();
  }

  clear(): void {
    this.clearCache();
    this.pages = emptyRecord();
  }

  /** Shares the sections and pages of the other cache. */
  protected copy(other: CachingService): void {
    this.cache = Object.assign(emptyRecord(), other.cache);
    this.pages = Object.assign(emptyRecord(), other.pages);
  }

  private openGroup(groupName: string): Lists {
    return (this.cache[groupName] ??= emptyRecord());
  }

  /** The section that the product may join; none when it is there already. */
  private sectionWithout(item: Product, groupName: string, sectionName: string): Product[] | undefined {
    const section = (this.openGroup(groupName)[sectionName] ??= []);
    return section.some(({ productCode }) => productCode === item.productCode) ? undefined : section;
  }
}

@Injectable({ providedIn: 'root' })
export class CategoryCachingService extends CachingService {}

@Injectable({ providedIn: 'root' })
export class MiSuperCachingService extends CachingService {}

@Injectable({ providedIn: 'root' })
export class CategoryTemplateCachingService extends CachingService {}

@Injectable({ providedIn: 'root' })
export class PromosTemplateCachingService extends CachingService {}

@Injectable({ providedIn: 'root' })
export class TransientCachingService extends CachingService {
  loadFrom(other: CachingService): void {
    this.copy(other);
  }
}
