import { AppConfig } from '@/config/config';
import { fromPhone, phonePlugin, RawResponse } from './http-plugin';

const responses = new Map<string, Promise<RawResponse>>();

/** Asks the shop before Angular runs. `HttpClient` gives the response to the first who requests the same. */
export function requestEarly(url: string): void {
  const response = send(url);
  responses.set(url, response);
  // Whoever comes after a failure, or long after the start, asks anew.
  response.catch(() => responses.delete(url));
  setTimeout(() => responses.delete(url), AppConfig.app.timeout);
}

export function takeEarlyResponse(url: string): Promise<RawResponse> | undefined {
  const response = responses.get(url);
  responses.delete(url);
  return response;
}

/** For a new try after a failed start: what the shop said before it no longer holds. */
export function forgetEarlyResponses(): void {
  responses.clear();
}

async function send(url: string): Promise<RawResponse> {
  const headers = { Accept: 'application/json, text/plain, */*' };
  const plugin = phonePlugin();
  if (plugin) return fromPhone(plugin, { method: 'GET', url, headers, timeoutMs: AppConfig.app.timeout });
  const response = await fetch(url, { headers, cache: 'no-store' });
  return { status: response.status, text: await response.text() };
}
