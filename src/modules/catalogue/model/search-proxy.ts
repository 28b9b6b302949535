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
  name: string;
  gallery?: string[] | null;
  price?: number | null;
  /** 0 or absent without a discount. */
  discountPrice?: number | null;
  discountPercentage?: number | null;
  stock?: number | null;
  isGrouped?: string | null;
  groupAttribute?: string | null;
  brand?: string | null;
  families_id?: string | string[] | null;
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

/** Tells the search what the customer did with a product that it found. */
export interface SearchEvent {
  userToken: string;
  objectID?: string;
  objectIDs?: string[];
  queryID: string | null;
}
