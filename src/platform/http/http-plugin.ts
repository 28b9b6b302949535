import { Capacitor, CapacitorHttp, HttpOptions } from '@capacitor/core';
import { isPaymentHost } from '@/config/rest-config';

export interface Request {
  method: string;
  url: string;
  data?: string;
  headers: Record<string, string>;
  timeoutMs: number;
}

export interface RawResponse {
  status: number;
  text: string;
}

type PluginResponse = { status: number; data: unknown; headers?: Record<string, string> };

export type Plugin = (options: HttpOptions) => Promise<PluginResponse>;

/** Capacitor's HTTP client on a phone; null in a browser. */
export const phonePlugin = (): Plugin | null =>
  Capacitor.isNativePlatform() ? (options) => CapacitorHttp.request(options) : null;

export async function fromPhone(
  plugin: Plugin,
  { timeoutMs, headers, ...request }: Request,
): Promise<RawResponse> {
  const response = await plugin({
    ...request,
    headers: {
      'Cache-Control': 'no-cache',
      // Android silently repeats a request, a charge too, when a connection that it has kept open breaks.
      ...(isPaymentHost(request.url) && { Connection: 'close' }),
      ...headers,
    },
    connectTimeout: timeoutMs,
    readTimeout: timeoutMs,
  });
  return { status: response.status, text: bodyText(response) };
}

/** The body as it was sent: the plugin parses whatever calls itself JSON, each system in its own way. */
function bodyText({ data = '', headers = {} }: PluginResponse): string {
  if (typeof data !== 'string') return JSON.stringify(data);
  const header = (name: string) => Object.entries(headers).find(([key]) => key.toLowerCase() === name)?.[1];
  if (!data || !header('content-type')?.includes('application/json')) return data;
  const length = Number(header('content-length'));
  // Android removes the quotes around a JSON string, and returns a body that is not valid JSON as it came.
  if (Capacitor.getPlatform() === 'android') {
    // A text that still has the size from the header has lost no quotes, so it was broken. Without that header, a text
    // that begins like HTML or JSON counts as broken, unless it contains escaped quotes.
    const isBroken = length
      ? length === new Blob([data]).size
      : /^\s*[<[{]/.test(data) && !data.includes('\\"');
    return isBroken ? data : `"${data}"`;
  }
  // For an empty or broken body, iOS returns its parser's complaint, in English or in the app's language.
  if (!/^(The data|No se|Los datos) .*\bformato?\b/.test(data)) return JSON.stringify(data);
  return length > 0 ? data : '';
}

/** A value when the text is JSON, else the text; null when it is empty. */
export function parsed(text: string): unknown {
  try {
    return text === '' ? null : JSON.parse(text);
  } catch {
    return text;
  }
}
