/** An attribute by which a search is narrowed, with its values and which of them are chosen. */
export interface FilterCriteria {
  id: string | null;
  description: string | null;
  details: FilterDetail[];
}

export interface FilterDetail {
  /** The attribute's. */
  id: string | null;
  description: string | null;
  selected?: boolean;
}
