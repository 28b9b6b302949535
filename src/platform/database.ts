export const TABLE = 'values';

/** Opens the phone's database; the first start creates it. */
export function openDatabase(): IDBOpenDBRequest {
  const request = indexedDB.open('quobi', 1);
  request.onupgradeneeded = () => request.result.createObjectStore(TABLE);
  return request;
}
