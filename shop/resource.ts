import type { IncomingHttpHeaders } from 'node:http';

import type { Account } from './state/accounts';
import type { World } from './world';

/** Who sent the request, and in which world. */
export interface RequestContext {
  world: World;
  headers: IncomingHttpHeaders;
  /** The name and port under which the caller has reached the shop. */
  host: string;
  /** The signed-in customer; a guest sends no token, and a wrong one refuses the request. */
  readonly visitor: Account | undefined;
  /** The signed-in customer; reading it refuses the request of anyone else. */
  readonly customer: Account;
}

/** What comes with a request: the texts of a query, the values of a JSON body. */
export type Fields = Record<string, unknown>;

export interface Resource {
  method: 'GET' | 'POST';
  /** In wire order; a key that ends in "?" may be left out. */
  keys: readonly string[];
  answer(context: RequestContext, fields: Fields): unknown;
}

/** By name, for the shop's REST API, or by the whole path for every other service. */
export type Resources = Record<string, Resource>;

/** A response that is not JSON. */
export class Page {
  constructor(
    readonly type: string,
    readonly body: string,
  ) {}
}

/** An error response that names what was wrong with the request. */
export class Refusal extends Error {
  constructor(
    readonly status: 400 | 401 | 404,
    message: string,
    /** Whether only a fault of the app can send such a request. */
    readonly isFault = true,
  ) {
    super(message);
  }
}

/** A GET whose query holds exactly these keys, in this order. */
export function get<Key extends string>(
  keys: readonly Key[],
  answer: (context: RequestContext & { query: Record<Key, string> }) => unknown,
): Resource {
  return {
    method: 'GET',
    keys,
    answer: (context, fields) => answer(withFields(context, { query: fields as Record<Key, string> })),
  };
}

type Body<Key extends string> = {
  [K in Key as K extends `${string}?` ? never : K]: unknown;
} & { [K in Key as K extends `${infer Name}?` ? Name : never]?: unknown };

/** A POST whose JSON body holds these keys and no others. */
export function post<Key extends string>(
  keys: readonly Key[],
  answer: (context: RequestContext & { body: Body<Key> }) => unknown,
): Resource {
  return {
    method: 'POST',
    keys,
    answer: (context, fields) => answer(withFields(context, { body: fields as Body<Key> })),
  };
}

// A copy made by spreading would read `customer`, and so refuse every guest.
function withFields<T extends object>(context: RequestContext, fields: T): RequestContext & T {
  return Object.assign(Object.create(context) as RequestContext, fields);
}

/** The pairs of a query as they came, decoded. */
export function parseQuery(query: string): [string, string][] {
  if (query === '') return [];
  return query.split('&').map((pair) => {
    const [name = '', ...value] = pair.split('=');
    try {
      return [decodeURIComponent(name), decodeURIComponent(value.join('='))];
    } catch {
      throw new Refusal(400, `"${name}" is not URI-encoded`);
    }
  });
}

/** Refuses keys that the resource does not know, misses, or expects elsewhere. */
export function checkKeys({ method, keys }: Resource, sent: readonly string[]): void {
  const known = keys.map((key) => key.replace(/\?$/, ''));
  const unknown = sent.filter((key) => !known.includes(key));
  if (unknown.length > 0) throw new Refusal(400, `unknown parameters: ${unknown.join(', ')}`);

  const missing = keys.filter((key) => !key.endsWith('?') && !sent.includes(key));
  if (missing.length > 0) throw new Refusal(400, `missing parameters: ${missing.join(', ')}`);

  const ordered = known.filter((key) => sent.includes(key));
  if (method === 'GET' && sent.join() !== ordered.join())
    throw new Refusal(400, `sent the parameters ${sent.join(', ')} in place of ${ordered.join(', ')}`);
}

/** An answer that never reaches the caller, although the work has been done. */
export class Lost {
  constructor(readonly answer: unknown) {}
}
