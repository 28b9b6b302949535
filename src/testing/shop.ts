import { HttpBackend, HttpErrorResponse, HttpResponse } from '@angular/common/http';
import { from } from 'rxjs';
import { RESTConfig } from '@/config/rest-config';
import type { NativeHttp, NativeReply } from '@/platform/http/native-http';
import { errorText, RequestError } from '@/util/request-error';
import { Row } from '@/util/wire';

/** A response's body, a promise of one for a late response, or an `Error` for a failed request. */
type Answer = ((fields: Row) => unknown) | object | string | number | null;

/** Plays every outside service in a unit test. A request that nothing answers fails. */
export class TestShop {
  /** In the order in which they were sent; `fields` are those of the query or of the body. */
  readonly requests: { resource: string; fields: Row }[] = [];
  /** Every request as `resource?query`, for tests of the exact query. */
  readonly addresses: string[] = [];
  private readonly answers = new Map<string, Answer[]>();

  readonly backend: HttpBackend = {
    handle: ({ urlWithParams: url, body }) =>
      from(
        this.respond(url, body).then(
          (body) => new HttpResponse({ body, url }),
          (error: unknown) => {
            const status = error instanceof RequestError ? error.status : 500;
            return Promise.reject(new HttpErrorResponse({ error, url, status }));
          },
        ),
      ),
  };

  readonly native: Pick<NativeHttp, 'get' | 'post'> = {
    get: (url, options) => this.respondNatively(url, options?.params),
    post: (url, body) => this.respondNatively(url, body),
  };

  /** Answers a resource of the REST API or a whole address: one answer per request, the last for all others. */
  on(resource: string, ...answers: Answer[]): this {
    this.answers.set(resource, answers);
    return this;
  }

  /** The fields of each request for the resource. */
  sent(resource: string): Row[] {
    return this.requests.filter((request) => request.resource === resource).map(({ fields }) => fields);
  }

  private async respondNatively(url: string, body: unknown): Promise<NativeReply> {
    try {
      return { status: 200, body: await this.respond(url, body) };
    } catch (error) {
      throw error instanceof RequestError ? error : new RequestError(500, errorText(error));
    }
  }

  private async respond(url: string, body: unknown): Promise<unknown> {
    const [address = '', query] = url.split('?');
    const resource = address
      .replace(`${RESTConfig.ENDPOINT}/`, '')
      .replace(`${RESTConfig.VELMORA_ENDPOINT}/`, '');
    const fields = (body ?? Object.fromEntries(new URLSearchParams(query))) as Row;
    this.requests.push({ resource, fields });
    this.addresses.push(query ? `${resource}?${query}` : resource);

    const answers = this.answers.get(resource) ?? [new Error(`Nothing answers ${resource}`)];
    const answer = answers.length > 1 ? answers.shift() : answers[0];
    const result: unknown = await (typeof answer === 'function' ? answer(fields) : answer);
    if (result instanceof Error) throw result;
    return structuredClone(result ?? null);
  }
}

/** A response that the test gives later: `shop.on(resource, late.response)`, then `late.give(rows)`. */
export function lateResponse(): { response: Promise<unknown>; give: (body: unknown) => void } {
  let give!: (body: unknown) => void;
  return { response: new Promise((resolve) => (give = resolve)), give };
}
