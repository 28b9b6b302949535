const NAME = 'quobi';
export const TABLE = 'values';

let ahead: Promise<IDBDatabase> | undefined;
/** A hidden frame through which the database was opened. Without the frame in the page, the connection would end. */
let frame: HTMLIFrameElement | undefined;

/** The phone's database. The first start creates it, which takes a while. */
export function openDatabase(): Promise<IDBDatabase> {
  const database = ahead ?? open();
  ahead = undefined;
  return database;
}

/**
 * Reads the value under the key while the app is still loading and has no `Store` yet. The connection stays open, and
 * the store takes it over with its first `openDatabase()`.
 */
export async function readAhead(key: string): Promise<unknown> {
  const databases = await indexedDB.databases();
  ahead = open();
  ahead.catch(() => undefined);
  if (!databases.some(({ name }) => name === NAME)) return null;
  const text: unknown = await done((await ahead).transaction(TABLE).objectStore(TABLE).get(key));
  return typeof text === 'string' ? JSON.parse(text) : null;
}

/** Once iOS has ended the database of a page, WebKit refuses that page every new connection, but not a new frame. */
function open(): Promise<IDBDatabase> {
  return connect(indexedDB).catch((failure: unknown) => {
    frame?.remove();
    frame = document.createElement('iframe');
    frame.hidden = true;
    document.body.append(frame);
    const { contentWindow } = frame;
    if (!contentWindow) throw failure;
    return connect((contentWindow as Window & typeof globalThis).indexedDB);
  });
}

async function connect(databases: IDBFactory): Promise<IDBDatabase> {
  const request = databases.open(NAME, 1);
  request.onupgradeneeded = () => request.result.createObjectStore(TABLE);
  return done(request);
}

function done<T>(request: IDBRequest<T>): Promise<T> {
  return new Promise((resolve, reject) => {
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error ?? new Error('Refused'));
  });
}
