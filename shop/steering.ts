import type { Fields } from './resource';

/** How the next answers of a resource are to go wrong, or be late. */
export interface Rule {
  /** Its name, or its path outside the REST API. */
  resource: string;
  times?: number;
  delayMs?: number;
  /**
   * A status, no rows, one row of blanks, no body, or a text that is not JSON. With "lost" the resource does its
   * work and the connection then breaks; with "never" it does nothing and the request stays open.
   */
  fail?: number | 'empty' | 'blank' | 'noBody' | 'notJson' | 'lost' | 'never';
  /** What to answer in place of the shop's own answer. */
  answer?: unknown;
}

/**
 * What a test may post to "/steer". After a reset with a seed, the shop answers as another maker's back end might
 * (`stranger.ts`).
 */
export type Command =
  | Rule
  | { reset: true; seed?: string }
  | { expireReservations: true }
  | { deliverOrders: true }
  | { health: 'up' | 'down' };

export interface RequestNote {
  resource: string;
  /** In wire order. */
  keys: readonly string[];
  /** The texts of the query, or the values of the JSON body. */
  fields: Fields;
  /** 0 when the caller got no response. */
  status: number;
}

const NOTES_KEPT = 500;

/** The rules that a test has set for one world, and the requests that this world has received. */
export class Steering {
  readonly complaints: string[] = [];
  readonly requests: RequestNote[] = [];
  private readonly rules: (Rule & { left: number })[] = [];

  add(rule: Rule): void {
    this.rules.push({ ...rule, left: rule.times ?? 1 });
  }

  /** The rule for this answer, used up by the call. */
  take(resource: string): Rule | undefined {
    const rule = this.rules.find((rule) => rule.resource === resource && rule.left > 0);
    if (rule) rule.left -= 1;
    return rule;
  }

  note(request: RequestNote): void {
    this.requests.push(request);
    if (this.requests.length > NOTES_KEPT) this.requests.shift();
  }
}

/** The answer's first row with every field blank: the shop's way to say "nothing". */
export function blankRow(answer: unknown): Record<string, string>[] {
  const row: unknown = Array.isArray(answer) ? answer[0] : answer;
  const fields = typeof row === 'object' && row !== null ? Object.keys(row) : [];
  return [Object.fromEntries(fields.map((field) => [field, '']))];
}
