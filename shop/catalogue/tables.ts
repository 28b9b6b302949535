/**
 * How the tables in `data/` are written. Lists are texts with ", " between their values. What a
 * category or family says holds for everything below it, unless that says otherwise.
 */
export interface Traits {
  brands?: string;
  /** Models or lines; each belongs to one brand. */
  lines?: string;
  /** Sizes, each with the factor on the price where it has one: "900 g, 1,8 kg x1.9". */
  sizes?: string;
  /** The attribute that the size is, such as "Pantalla". */
  sizeIs?: string;
  /** Each product comes in all of these: `{ Color: "negro, azul" }`, or with two, in each colour and size. */
  variants?: Record<string, string>;
  /** Technical attributes and the values they may have; '' takes an inherited one away. */
  specs?: Record<string, string>;
  /** Descriptions, each of which suits all of them. */
  pitch?: string[];
  taxPercent?: 0 | 1 | 13;
  season?: string;
  /** Sold from a distributor's stock now and then. */
  external?: boolean;
  /** Products, or groups of variants, in each subfamily. */
  count?: number;
}

export interface SubfamilyTable extends Traits {
  name: string;
  /** A line for each kind of product: icon, price, name. */
  items: string;
}

export interface FamilyTable extends Traits {
  name: string;
  subfamilies: SubfamilyTable[];
}

export interface CategoryTable extends Traits {
  name: string;
  /** The codes of its products begin with this, or else with the category's. */
  prefix?: string;
  icon: string;
  colour: string;
  /** Its families are also aisles of the supermarket. */
  supermarket?: boolean;
  families: FamilyTable[];
}
