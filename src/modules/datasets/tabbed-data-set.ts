import { Product } from '@/modules/catalogue/model/product';
import { DataSet, DataSetItem } from './data-set';

/** The products of an aisle (the group) or of one of its tabs (the section). */
export abstract class TabbedDataSet<T extends DataSetItem = Product> extends DataSet<T> {
  private groupCode: string | null = null;
  private sectionCode: string | null = null;

  setGroupCode(groupCode: string | null): void {
    this.groupCode = groupCode;
  }

  getGroupCode(): string | null {
    return this.groupCode;
  }

  setSectionCode(sectionCode: string | null): void {
    this.sectionCode = sectionCode;
  }

  getSectionCode(): string | null {
    return this.sectionCode;
  }

  protected override onSnapshot(): () => void {
    const { groupCode, sectionCode } = this;
    return () => Object.assign(this, { groupCode, sectionCode });
  }
}
