import { randomUUID } from 'node:crypto';
import type { IncomingMessage } from 'node:http';
import { text } from 'node:stream/consumers';

import { escapeText } from '../pictures/svg';
import type { Reply } from '../reply';
import { BANK_CODE } from './cards';

/** A customer's visit to a bank's page. Such pages get no cookie of the app, so a ticket names the visit. */
interface Visit {
  amount: number;
  /** Called with whether the customer has proved who they are. */
  end(authenticated: boolean): void;
}

const visits = new Map<string, Visit>();

export function ticketFor(visit: Visit, ticket: string = randomUUID()): string {
  visits.set(ticket, visit);
  return ticket;
}

/** Ends a visit before the customer does. Returns false if there is none. */
export const callOff = (ticket: string): boolean => visits.delete(ticket);

/** The address of a page of the 3-D Secure provider ("secure") or of the gateway, each an origin of its own. */
export const pageAddress = (host: string, site: 'secure' | 'gateway', page: string): string =>
  `http://${site}.localhost${/:\d+$/.exec(host)?.[0] ?? ''}/bank/${page}`;

/**
 * Asks for the code that the bank would have sent to the customer's phone. As many banks do, it asks in a further frame,
 * which leads this page on.
 */
export function challengePage(host: string, ticket: string): string {
  const amount = visits.get(ticket)?.amount.toLocaleString('en-US');
  const question = page(`
    <h1>Verificación de su banco</h1>
    <p>Autorice el pago de <b>₡${amount}</b> a Quobi con el código que le enviamos.</p>
    <form method="post" target="_parent" action="${pageAddress(host, 'gateway', 'done')}">
      <input type="hidden" name="JWT" value="${ticket}">
      <label>Código <input name="code" inputmode="numeric" autocomplete="one-time-code"></label>
      <small>En la tienda local el código es ${BANK_CODE}.</small>
      <button>Confirmar</button>
      <button class="quiet" name="cancel" value="1">Cancelar</button>
    </form>`);
  return page(`<iframe title="Código" srcdoc="${escapeText(question)}"></iframe>`);
}

/** The pages under "/bank/", which the app's frames post their forms to. */
export async function bankPage(request: IncomingMessage, path: string): Promise<Reply> {
  const form = new URLSearchParams(await text(request));
  const ticket = form.get('JWT') ?? '';
  const visit = visits.get(ticket);
  if (!visit) return { status: 404, type: 'text/html', body: page('<p>Esta verificación ya terminó.</p>') };

  if (path === '/bank/challenge')
    return { type: 'text/html', body: challengePage(request.headers.host ?? '', ticket) };
  visits.delete(ticket);
  const collected = path === '/bank/collect';
  visit.end(collected || (form.get('code') === BANK_CODE && !form.has('cancel')));
  const message = collected ? '{"MessageType":"profile.completed"}' : 'closeIframe';
  return {
    type: 'text/html',
    body: page(`<p>Un momento…</p><script>parent.postMessage('${message}', '*')</script>`),
  };
}

const page = (body: string) => `<!doctype html>
<html lang="es"><meta charset="utf-8"><meta name="viewport" content="width=device-width">
<title>Banco</title>
<style>
  body { margin: 32px 24px; font: 16px/1.4 system-ui, sans-serif; color: #1c2b22 }
  h1 { font-size: 22px; color: #14613a }
  form, label { display: grid; gap: 12px }
  input, button { padding: 12px; border: 1px solid #14613a; border-radius: 6px; font: inherit }
  button { background: #14613a; color: #fff }
  body:has(> iframe) { margin: 0 }
  iframe { display: block; width: 100%; height: 90vh; border: 0 }
  .quiet { background: none; color: #14613a }
</style>${body}</html>`;
