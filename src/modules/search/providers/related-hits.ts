import { catchError, concat, concatMap, EMPTY, from, map, Observable, takeUntil, timer, toArray } from 'rxjs';
import { SearchFacet, SearchHit } from '@/modules/catalogue/model/search-proxy';
import { ProductSearchProvider } from '@/modules/catalogue/providers/product-search-provider';
import { ANY_PRICE } from '@/modules/search/model/filter-sections';
import { StringUtils } from '@/util/string-utils';

const STOP_WORDS = 'de con para y o la el los las un una unos unas en del al por a'.split(' ');
/** The brand under which the shop books its freight. */
const NO_BRAND = 'FLETES';
/** How many products of each word, and how many families, lead to further ones. */
const TOP = 5;
/**
 * A long text makes many requests. After this time, the products found so far show. The limit has to be shorter than
 * the 30 seconds after which `DataSet` reports a failure.
 */
const TIME_LIMIT_MS = 25_000;

/** What a search has found. */
export interface Found {
  text: string;
  hits: SearchHit[];
  facets: SearchFacet[];
}

/** In the order in which they are merged. */
type Gathered = Record<'byWord' | 'byFamily' | 'recommended', SearchHit[]>;
type Step = Observable<Partial<Gathered>>;

/**
 * What else a customer may want: the hits of each single word, those of the most frequent families, and the
 * recommendations for each word's first hits. The requests go one after the other; one that fails is skipped.
 */
export function relatedHits(
  proxy: ProductSearchProvider,
  { text, hits, facets }: Found,
): Observable<SearchHit[]> {
  const words = distinct(text.split(/\s+/)).filter((word) => !STOP_WORDS.includes(word));
  const brands = distinct(hits.map(({ brand }) => brand)).filter((brand) => brand !== NO_BRAND);
  const families = facets.find(({ title }) => title === 'families_id')?.items ?? [];

  const byWord = (q: string): Step =>
    proxy
      .search({
        q,
        priceRange: ANY_PRICE,
        hitsPerPage: 1000,
        brands: brands.length > 0 ? { values: brands, operator: 'OR' } : {},
      })
      .pipe(concatMap(({ results }) => concat([{ byWord: results.hits }], ...topOf(results.hits).map(like))));

  const like = ({ objectID }: SearchHit): Step =>
    proxy
      .recommendationsPromise({
        objectID,
        numberOfResults: 500,
        brands: brands.length > 0 ? brands : {},
        families_id: families.length > 0 ? families.map(({ key }) => key) : {},
      })
      .pipe(
        map(({ hits }) => ({ recommended: hits })),
        catchError(() => EMPTY),
      );

  const byFamily = (): Step => {
    const values = [...families]
      .sort((a, b) => b.value - a.value)
      .slice(0, TOP)
      .map(({ key }) => key);
    return proxy
      .search({ q: '', priceRange: ANY_PRICE, hitsPerPage: 500, families_id: { values, operator: 'OR' } })
      .pipe(
        map(({ results }) => ({
          byFamily: values.flatMap((family) => results.hits.filter((hit) => belongsTo(hit, family))),
        })),
      );
  };

  const steps = words.map(byWord);
  if (words.length > 0 && families.length > 0) steps.push(byFamily());

  return from(steps).pipe(
    concatMap((step) => step.pipe(catchError(() => EMPTY))),
    takeUntil(timer(TIME_LIMIT_MS)),
    toArray(),
    map((parts) =>
      (['byWord', 'byFamily', 'recommended'] as const).flatMap((kind) =>
        parts.flatMap((part) => part[kind] ?? []),
      ),
    ),
    map((merged) => ranked(newHits(merged, hits), words)),
  );
}

/** The first hit of each product that is not among the known ones. */
export function newHits(hits: SearchHit[], known: SearchHit[] = []): SearchHit[] {
  const keys = new Set(known.map(({ key }) => key));
  return hits.filter(({ key }) => StringUtils.isNotEmpty(key) && !keys.has(key) && keys.add(key));
}

/** By the first of the words that a hit's name contains; those without any come last. */
function ranked(hits: SearchHit[], words: string[]): SearchHit[] {
  const rankOf = ({ name }: SearchHit) => {
    const rank = words.findIndex((word) => name?.toLowerCase().includes(word.toLowerCase()));
    return rank < 0 ? words.length : rank;
  };
  return hits
    .map((hit) => ({ hit, rank: rankOf(hit) }))
    .sort((a, b) => a.rank - b.rank)
    .map(({ hit }) => hit);
}

function topOf(hits: SearchHit[]): SearchHit[] {
  const single = hits.filter(({ isGrouped }) => isGrouped !== 'S');
  return (single.length > 0 ? single : hits).slice(0, TOP).filter(({ objectID }) => objectID);
}

/** A single text may name several families. */
function belongsTo({ families_id: ids = [] }: SearchHit, family: string): boolean {
  return ids.length === 1 ? ids.some((text) => text.includes(family)) : ids.includes(family);
}

function distinct(texts: (string | null | undefined)[]): string[] {
  return [...new Set(texts.map((text) => text ?? ''))].filter(StringUtils.isNotEmpty);
}
