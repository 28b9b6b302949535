/** How the next answers of a resource are to go wrong, or be late. */
export interface Rule {
  /** Its name, or its path outside the REST API. */
  resource: string;
  times?: number;
  delayMs?: number;
  /** A status, no rows, one row of blanks, no body, or a text that is not JSON. */
  fail?: number | 'empty' | 'blank' | 'noBody' | 'notJson';
  /** What to answer in place of the shop's own answer. */
  answer?: unknown;
}

/** What a test may tell the shop. */
export type Command = Rule | { reset: true } | { health: 'up' | 'down' };

export interface RequestNote {
  resource: string;
  keys: readonly string[];
  status: number;
}

const NOTES_KEPT = 500;

/** What a test has ordered for one world, and what it may ask about it. */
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
