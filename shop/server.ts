/*
 * Runs the shop as an HTTP server that answers the app's requests from a world of data chosen by
 * the request's cookie. `answer` sorts requests by path: commands for tests, bank pages, pictures,
 * files of the app, and the resources. A resource request takes its steering rule, passes the
 * checks of method and keys, gets its answer and is noted, before `send` writes the reply.
 * Refusals are thrown as `Refusal` and become JSON with a status.
 */
import { createServer, type IncomingMessage, type Server, type ServerResponse } from 'node:http';
import { text } from 'node:stream/consumers';
import { setTimeout as wait } from 'node:timers/promises';
import { gzipSync } from 'node:zlib';

import { appFile } from './app-files';
import { bankPage } from './payments/bank-pages';
import { serveRealtime } from './payments/realtime';
import { picture } from './pictures';
import type { Reply } from './reply';
import { type RequestContext, type Fields, Lost, Page, Refusal, checkKeys, parseQuery } from './resource';
import { resources } from './resources';
import { moveOn } from './state/orders';
import { type Command, type Rule, blankRow } from './steering';
import { Stranger, answerTime, inOtherWords } from './stranger';
import { type World, resetWorld, worldName, worldOf } from './world';

const REST_API = '/API/';
/**
 * The group at the end demands a slash or the end of the path, so "/website" counts as a file of
 * the app and not as the service "/web".
 */
const SERVICES = /^\/(API|velmora|web|corporate|content|gateway|integration|lender)(\/|$)/;

export function createShop({ delayMs = 0 } = {}): Server {
  const server = createServer((request, response) => {
    // The `catch` stands before the `then`, so that an unexpected error still reaches the client,
    // as a 500.
    void answer(request, delayMs)
      .catch((error: unknown) => {
        console.error(error);
        return json('the shop itself failed', 500);
      })
      .then((reply) => send(request, response, reply));
  });
  serveRealtime(server);
  return server;
}

async function answer(request: IncomingMessage, delayMs: number): Promise<Reply> {
  const [path = '/', query = ''] = splitOnce(request.url ?? '/', '?');
  const name = worldName(request.headers.cookie);

  if (path === '/steer') return steer(request, name);
  if (path.startsWith('/bank/')) return bankPage(request, path);
  if (path.startsWith('/pictures/')) return (await picture(path)) ?? json(`no picture ${path}`, 404);
  if (!SERVICES.test(path)) return (await appFile(request, path)) ?? json(`no file ${path}`, 404);

  // Only resources are delayed; commands, pictures and files have been answered above.
  if (delayMs > 0) await wait(delayMs);
  const reply = await answerResource(request, path, query, worldOf(name));
  return { ...reply, body: withOrigin(reply.body.toString(), request.headers.host) };
}

async function answerResource(
  request: IncomingMessage,
  path: string,
  query: string,
  world: World,
): Promise<Reply> {
  // "/API/EstadoSesion" becomes "EstadoSesion", while paths of other services keep their whole
  // path as the name, as in `resources`.
  const name = path.startsWith(REST_API) ? path.slice(REST_API.length) : path;
  // Taken before any check, so a request that is then refused has used up its rule all the same.
  const rule = world.steering.take(name);
  if (rule?.delayMs) await wait(rule.delayMs);
  world.orders.forEach(moveOn);
  const random = world.stranger?.next(name);

  // Declared outside the `try`, so that a refused request is noted with whatever had been read of
  // it by then.
  let keys: string[] = [];
  let fields: Fields = {};
  let reply: Reply;
  try {
    // A plain lookup would also find inherited names such as "constructor".
    const resource = Object.hasOwn(resources, name) ? resources[name] : undefined;
    if (!resource)
      throw new Refusal(
        404,
        'there is no such resource: either its name in src/config/rest-config.ts is wrong, or its answer in ' +
          'shop/resources/ is missing',
      );
    if (request.method !== resource.method) throw new Refusal(400, `takes a ${resource.method}`);

    const sent = parseQuery(query);
    fields = resource.method === 'GET' ? Object.fromEntries(sent) : await readJson(request);
    // A GET's keys come from the pairs as sent, because the object keeps a repeated key once:
    // "token=&token=" must still count as two keys for the check.
    keys = resource.method === 'GET' ? sent.map(([key]) => key) : Object.keys(fields);
    checkKeys(resource, keys);

    // The answer is passed as a function, since some rules must prevent the resource from running
    // and changing the world.
    reply = steered(rule, () => {
      const answer = resource.answer(contextOf(request, world, fields), fields);
      return random ? inOtherWords(name, answer, random) : answer;
    });
  } catch (error) {
    const refused = error instanceof Refusal;
    const complaint = `${name}: ${refused ? error.message : String(error)}`;
    // Refusals that are no fault of the app are answered like the others but leave no complaint.
    // Any other error counts as a complaint and is logged whole.
    if (!refused || error.isFault) {
      console.error(refused ? complaint : error);
      world.steering.complaints.push(complaint);
    }
    reply = json(complaint, refused ? error.status : 500);
  }
  // Noted before the reply is sent, also when it will be withheld, so a test can wait for the note
  // while the client still has no answer.
  world.steering.note({ resource: name, keys, fields, status: reply.withheld ? 0 : (reply.status ?? 200) });
  if (random) await wait(answerTime(random));
  return reply;
}

/**
 * `visitor` and `customer` are getters, so the token is checked only when a resource reads one of
 * them. A resource that reads neither answers without a session, even if the token is stale.
 */
function contextOf(
  { headers }: IncomingMessage,
  world: World,
  { id_usuario: id, token = '' }: Fields,
): RequestContext {
  return {
    world,
    headers,
    host: headers.host ?? '',
    get visitor() {
      // No token means a guest, which is no error; a token that fits no session is one.
      if (token === '') return undefined;
      // The request may have been under way when the session was closed.
      if (world.hasJustClosed(Number(token)))
        throw new Refusal(401, 'the session has just been closed', false);
      const visitor = world.accounts.find((account) => account.sessions.has(Number(token)));
      // The id is compared only if it was sent and is not empty; the token alone then decides.
      if (!visitor || (id && visitor.id !== Number(id)))
        throw new Refusal(
          401,
          'the token belongs to no session of this customer. After a restart of the local shop, sign in again',
        );
      return visitor;
    },
    get customer() {
      if (!this.visitor) throw new Refusal(401, 'this is for signed-in customers');
      return this.visitor;
    },
  };
}

/**
 * The rule is read from the top, and the order matters: up to "never" the resource does not run,
 * while "lost" runs it and keeps its effects although the client gets no whole answer.
 */
function steered(rule: Partial<Rule> = {}, answer: () => unknown): Reply {
  const { fail } = rule;
  if (typeof fail === 'number') return json('ordered to fail', fail);
  if (fail === 'empty') return json([]);
  if (fail === 'noBody') return json(undefined);
  if (fail === 'notJson') return { type: 'text/html', body: '<html>Bad gateway</html>' };
  if (fail === 'never') return { ...json(undefined), withheld: fail };
  if (fail === 'lost') return { ...json(answer()), withheld: fail };
  // Asks whether the key is there and not for its value, so an ordered `null` or `false` is also
  // sent.
  if ('answer' in rule) return json(rule.answer);
  return json(fail === 'blank' ? blankRow(answer()) : answer());
}

/**
 * A POST carries out a test's command and returns it. A GET returns the complaints, the requests, the charges and the
 * audit of the books.
 */
async function steer(request: IncomingMessage, name: string): Promise<Reply> {
  if (request.method === 'POST') {
    const command = (await readJson(request)) as unknown as Command;
    if ('reset' in command) {
      // Resetting comes first: the `Stranger` must be placed in the new world, which `worldOf`
      // looks up afresh.
      resetWorld(name);
      if (command.seed) worldOf(name).stranger = new Stranger(command.seed);
    } else if ('expireReservations' in command) worldOf(name).expireReservations();
    else if ('deliverOrders' in command) worldOf(name).deliverOrders();
    else if ('health' in command) worldOf(name).health = command.health;
    else if (Object.hasOwn(resources, command.resource)) worldOf(name).steering.add(command);
    else return json(`there is no resource "${command.resource}"`, 400);
    return json(command);
  }
  const { steering, books } = worldOf(name);
  const { complaints, requests } = steering;
  return json({ complaints, requests, bookings: books.bookings, audit: books.audit() });
}

async function readJson(request: IncomingMessage): Promise<Fields> {
  const sent = await text(request);
  try {
    const body: unknown = JSON.parse(sent);
    // `typeof null` is also "object", so `null` needs its own check.
    if (typeof body === 'object' && body !== null) return body as Fields;
  } catch {
    // Refused below, with every other body that is no object.
  }
  throw new Refusal(400, 'the body is no JSON object');
}

/**
 * Turns a resource's answer into a reply. Pages pass through untouched, and a `Lost` answer is
 * converted like any other but marked to be broken off.
 */
function json(value: unknown, status = 200): Reply {
  if (value instanceof Page) return value;
  if (value instanceof Lost) return { ...json(value.answer), withheld: 'lost' };
  // `JSON.stringify(undefined)` gives `undefined`, which becomes an empty body; the rule "noBody"
  // relies on this.
  return { status, type: 'application/json', body: JSON.stringify(value) ?? '' };
}

/** Resources name pictures and pages by their path alone; outside, each has its whole address. */
function withOrigin(body: string, host = 'localhost'): string {
  return body.replace(/(?<=["'|;])\/(?=(pictures|content)\/)/g, `http://${host}/`);
}

function splitOnce(text: string, separator: string): string[] {
  // Splits at the first separator only, so "a?b?c" gives "a" and "b?c". Without one there is a
  // single part, and the caller's default fills in the other.
  const at = text.indexOf(separator);
  return at < 0 ? [text] : [text.slice(0, at), text.slice(at + 1)];
}

function send(request: IncomingMessage, response: ServerResponse, reply: Reply): void {
  const { status = 200, type, keep, withheld } = reply;
  // Returning without a word leaves the connection open, so the client waits until it gives up.
  if (withheld === 'never') return;
  if (withheld === 'lost') return breakOff(response);
  // Compresses only for clients that accept gzip, and only text, JSON and SVG.
  const zip = /gzip/.test(request.headers['accept-encoding'] ?? '') && /text|json|svg/.test(type);
  const body = zip ? gzipSync(reply.body) : reply.body;
  response.writeHead(status, {
    ...(zip && { 'content-encoding': 'gzip' }),
    'content-type': type.startsWith('image/') ? type : `${type}; charset=utf-8`,
    'cache-control': keep ? `public, max-age=${keep}, immutable` : 'no-cache',
  });
  response.end(body);
}

/** The headers go out first: a browser silently repeats a request whose connection closes before any response. */
function breakOff(response: ServerResponse): void {
  // Two bytes are announced and one is sent before the connection is destroyed, so the client sees
  // a response that breaks off and not a complete one.
  response.writeHead(200, { 'content-type': 'application/json', 'content-length': 2 });
  response.write('[', () => response.destroy());
}
