import { DataSet, DataSetItem } from './data-set';

/** The items of an aisle (the group) or of one of its tabs (the section). */
export abstract class TabbedDataSet<T extends DataSetItem> extends DataSet<T> {
  constructor(
    readonly groupCode: string,
    readonly sectionCode: string | null = null,
  ) {
    super();
  }
}
