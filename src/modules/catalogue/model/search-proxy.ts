import {
  asBoolean,
  asCode,
  asFlag,
  asKey,
  asList,
  asNumber,
  asRecord,
  asTexts,
  Field,
  fromRows,
  fromWire,
  isUnreadableNumber,
  readText,
  readTexts,
  ReplyTable,
  rowOf,
} from '@/util/wire';

interface AnyOf {
  values: string[];
  operator: 'OR';
}

export interface SearchRequest {
  q: string;
  priceRange: { min: number; max: number };
  hitsPerPage: number;
  brands?: AnyOf | Record<string, never>;
  categories?: AnyOf;
  families_id?: AnyOf;
  /** Chosen values of the facet "_tags", or the text "descuento". */
  tags?: string[] | string;
  /** By the name of the attribute. */
  attributes?: Record<string, AnyOf>;
  sortBy?: 'price' | 'discount' | 'name';
  sortOrder?: 'asc' | 'desc';
}

export interface SearchResponse {
  success: boolean;
  results: {
    hits: SearchHit[];
    nbHits: number;
    facets: SearchFacet[];
    /** Names this search in the events that follow it. */
    queryID: string;
  };
}

export interface SearchFacet {
  /** "brand", "categories", "families_id", "_tags", or "attributes." and the attribute's name. */
  title: string;
  label: string;
  /** The values with their numbers of hits. */
  items: { key: string; value: number }[];
}

/** A product that the search has found. */
export interface SearchHit {
  objectID: string;
  /** That of its product. */
  key: string;
  name: string;
  gallery?: string[];
  price?: number | null;
  /** 0 or absent without a discount. */
  discountPrice?: number | null;
  discountPercentage?: number | null;
  stock?: number | null;
  isGrouped?: string | null;
  groupAttribute?: string | null;
  brand?: string | null;
  families_id?: string[];
}

export interface SearchRecommendationRequest {
  objectID: string;
  numberOfResults: number;
  /** An empty record when there are none. */
  brands: string[] | Record<string, never>;
  families_id: string[] | Record<string, never>;
}

export interface SearchRecommendationResponse {
  hits: SearchHit[];
}

/** Reports to the search what the customer did with a product that it found. */
export interface SearchEvent {
  userToken: string;
  objectID?: string;
  objectIDs?: string[];
  queryID: string | null;
}

/** Names a product whose stock the search is to lower; further fields are passed on as they are. */
export interface StockItem {
  objectID: string;
}

export type StockDecrease = { product: string } & (
  { success: true; response: unknown } | { success: false; error: string; status: number }
);

const hit: ReplyTable<SearchHit> = {
  objectID: asCode('objectID'),
  key: asKey('objectID'),
  name: 'name',
  gallery: asTexts('gallery'),
  price: asNumber('price'),
  discountPrice: asNumber('discountPrice'),
  discountPercentage: asNumber('discountPercentage'),
  stock: asNumber('stock'),
  isGrouped: asFlag('isGrouped'),
  groupAttribute: 'groupAttribute',
  brand: 'brand',
  // One id comes without a list around it.
  families_id: { name: 'families_id', read: (ids) => readTexts([ids].flat()) },
};

/** Skips the hits whose price cannot be shown. */
const hits: Field<SearchHit[]> = {
  name: 'hits',
  read: (rows) =>
    fromRows(rows, rowOf)
      .filter(({ price, discountPrice }) => ![price, readText(discountPrice)].some(isUnreadableNumber))
      .map((row) => fromWire(row, hit)),
};

const search: ReplyTable<SearchResponse> = {
  success: asBoolean('success'),
  results: asRecord('results', {
    hits,
    nbHits: asNumber('nbHits'),
    facets: asList('facets', {
      title: 'title',
      label: 'label',
      items: asList('items', { key: 'key', value: asNumber('value') }),
    }),
    queryID: 'queryID',
  }),
};

export const readSearchResponse = (response: unknown) => fromWire(response, search);

export const readRecommendations = (response: unknown) =>
  fromWire<SearchRecommendationResponse>(response, { hits });
