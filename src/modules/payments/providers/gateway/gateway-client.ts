import { inject, Injectable } from '@angular/core';
import { TimeoutError } from 'rxjs';
import { NativeHttp, timeLimits } from '@/platform/native-http';
import { RequestError } from '@/util/request-error';

/** Posts JSON to the card gateway and the services in front of it. */
@Injectable({ providedIn: 'root' })
export class GatewayClient {
  private readonly http = inject(NativeHttp);

  /** Resolves to the response's body. */
  async post(url: string, body: object): Promise<unknown> {
    return (await this.http.post(url, body, { timeoutMs: timeLimits.payment })).body;
  }

  /** To the gateway itself, whose only success is a 200. `token` is that of the order that the post belongs to. */
  async postDirectly(url: string, body: object, token?: string): Promise<unknown> {
    const headers = token ? { 'liszt-token': token } : undefined;
    const reply = await this.http.post(url, body, { headers, timeoutMs: timeLimits.payment });
    if (reply.status !== 200) throw new RequestError(reply.status, 'Invalid status code');
    return reply.body;
  }
}

/**
 * Whether a failed request was turned down, and so has moved no money. No answer, a time-out on the way or a
 * server's own error leave that open.
 */
export const wasTurnedDown = (failure: unknown): failure is RequestError =>
  failure instanceof RequestError && failure.status >= 400 && failure.status < 500 && failure.status !== 408;

/** Whether a request failed without a word of whoever was asked. */
export const isUnanswered = (failure: unknown): boolean =>
  failure instanceof RequestError ? !wasTurnedDown(failure) : failure instanceof TimeoutError;
