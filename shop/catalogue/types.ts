/** What the shop sells, as the catalogue keeps it; `productRow` makes the wire's row of it. */
export interface Product {
  /** Digits, such as "100245". */
  code: string;
  name: string;
  /** The name without size, colour and the like: the same for all forms of a product. */
  model: string;
  details: string;
  brand: string;
  /** Code of the supplier. */
  provider: string;
  category: Category;
  family: Family;
  subfamily: Subfamily;

  /** Colones with tax, before any discount. */
  listPrice: number;
  /** Whole percent; 0 without a discount. */
  discount: number;
  taxPercent: 0 | 1 | 13;
  promotion?: Promotion;

  /** Units at the start; what customers take is the world's. */
  stock: number;
  /** Days until it is back, where that is known. */
  backInDays: number;
  /** Most units for one customer. */
  limit?: number;

  attributes: Attribute[];
  variants?: VariantGroup;
  season?: Season;
  /** The article code of a distributor that sells it from its own stock. */
  externalSku?: string;
  zeroInterest: boolean;

  badge?: { effect: string; colour: string };
  /** HTML above the product. */
  promoText?: string;
  /** HTML under the quantity. */
  quantityText?: string;

  reviews: Review[];
  picture: Drawing;
}

/** How a product is drawn. */
export interface Drawing {
  icon: string;
  /** Colour behind it, with "#". */
  ground: string;
  /** Colour of the thing itself, in words, where it comes in several. */
  tint?: string;
  /** Pictures in its gallery. */
  views: number;
}

/** Codes are digits; a subfamily's begins with its family's, a family's with its category's. */
export interface Category {
  code: string;
  name: string;
  icon: string;
  colour: string;
  /** Its families are aisles of the supermarket, their subfamilies the sections. */
  supermarket: boolean;
  families: Family[];
}

export interface Family {
  code: string;
  name: string;
  icon: string;
  subfamilies: Subfamily[];
}

export interface Subfamily {
  code: string;
  name: string;
}

export interface Attribute {
  id: number;
  name: string;
  value: string;
}

/** Products that differ in one attribute, such as the colour, or in several. */
export interface VariantGroup {
  /** What listings show under each of them: "3 colores". */
  label: string;
  members: { product: Product; differences: Attribute[] }[];
}

/** 1 ends soon and shows a countdown, 2 is an offer of the day, 3 any other. */
export interface Promotion {
  type: 1 | 2 | 3;
  /** How long it runs from the start of the shop; then it begins anew. Absent, it has no end. */
  hours?: number;
}

export interface Season {
  id: number;
  name: string;
  description: string;
  icon: string;
  colour: string;
  shape?: { width: number; height: number };
}

export interface Review {
  name: string;
  stars: number;
  text: string;
  /** Days before the start of the shop. */
  daysAgo: number;
}

/** A tab of the home. */
export interface HomeSection {
  id: number;
  name: string;
  /** Hexadecimal digits without "#"; texts on it are white. */
  colour: string;
  kind?: string;
  /** The kind of a section that is laid out from a template. */
  template?: 'PROMOCIONES' | 'CATEGORIAS';
  /** Whose products it shows, where its kind does not say so. */
  categories?: string[];
  hidden?: boolean;
}

/** A drawn picture that is no product's: a banner, a tile, a badge. */
export interface Poster {
  headline?: string;
  /** A smaller line below. */
  text?: string;
  /** Without any, the headline alone stands in the middle, as in a logo. */
  icons: readonly string[];
  /** Ground colour, with "#". */
  colour: string;
  width?: number;
  height?: number;
}

export interface Banner {
  id: string;
  picture: Poster;
  /** What a tap opens; nothing where it is empty. */
  target: {
    product?: string;
    list?: string;
    brand?: string;
    provider?: string;
    category?: string;
    family?: string;
    subfamily?: string;
  };
}
