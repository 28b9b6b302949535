import { inject, Injectable } from '@angular/core';
import { NativeHttp, timeLimits } from '@/platform/http/native-http';
import { errorText, RequestError } from '@/util/request-error';

/** Posts JSON to the card gateway and the services in front of it. */
@Injectable({ providedIn: 'root' })
export class GatewayClient {
  private readonly http = inject(NativeHttp);

  /** Resolves to the response's body. */
  async post(url: string, body: object): Promise<unknown> {
    return (await this.http.post(url, body, { timeoutMs: timeLimits.payment })).body;
  }

  /**
   * Posts to the gateway itself. Rejects for every status but 200. After another 2xx status, the card may have been
   * charged, so the outcome is unknown and not a refusal. `token` is that of the gateway order that the request
   * belongs to.
   */
  async postDirectly(url: string, body: object, token?: string): Promise<unknown> {
    const headers = token ? { 'liszt-token': token } : undefined;
    const reply = await this.http.post(url, body, { headers, timeoutMs: timeLimits.payment });
    if (reply.status !== 200) throw new RequestError(reply.status, errorText(reply.body));
    return reply.body;
  }
}
