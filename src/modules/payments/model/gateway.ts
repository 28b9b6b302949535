import { asCode, fromWire, readText, ReplyTable, rowOf } from '@/util/wire';

/** The shop's account at the card gateway. */
export interface GreenPayConfig {
  merchantid: string | null;
  terminalid: string | null;
  publickey: string | null;
  secretid: string | null;
}

const config: ReplyTable<GreenPayConfig> = {
  merchantid: 'merchantid',
  terminalid: 'terminalid',
  publickey: 'publickey',
  secretid: 'secretid',
};

export const readConfig = (row: unknown): GreenPayConfig => fromWire(row, config);

/** The gateway's own words for a refusal: a text, or a record or list of records with one. A bare number is none. */
export function refusalText(error: unknown): string | undefined {
  const [first]: unknown[] = [error].flat();
  const text = readText(rowOf(first)['message'] ?? first) ?? '';
  return /\p{L}/u.test(text) ? text : undefined;
}

/** What the gateway returns for a new gateway order. Each later request of this order has to carry it. */
export interface GreenPaySecurity {
  session: string;
  token: string;
}

export function readSecurity(body: unknown): GreenPaySecurity {
  if (!body) throw new Error('Respuesta de GreenPay sin datos');
  if (typeof body === 'string') throw new Error('Respuesta de GreenPay no es JSON válido');
  const security = fromWire<GreenPaySecurity>(body, { session: 'session', token: 'token' });
  if (!security.session || !security.token) throw new Error('Respuesta de GreenPay incompleta');
  return security;
}

/** A card as the gateway keeps it. */
export interface GreenPayTokenInfo {
  token: string;
  lastDigits: string | null;
  bin: string | null;
  brand: string | null;
}

/** The gateway does not take the card. Any other failure says nothing about it. */
export class InvalidCardError extends Error {
  constructor() {
    super('Tarjeta invalida');
  }
}

/** The two ways to tokenize name and nest the fields differently. Throws without a token. */
export function readTokenInfo(body: unknown): GreenPayTokenInfo {
  const result = rowOf(rowOf(body)['result']);
  const row = { brand: rowOf(body)['brand'], last4: result['last_digits'], ...result };
  const info = fromWire<GreenPayTokenInfo>(row, {
    token: 'token',
    lastDigits: 'last4',
    bin: 'bin',
    brand: 'brand',
  });
  if (!info.token) throw new InvalidCardError();
  return info;
}

/** The `result` of a set-up, an enrollment or a validation. */
export interface GreenPay3DSResult {
  status: string | null;
  jwt: string | null;
  deviceDataCollectionUrl: string | null;
  stepUpUrl: string | null;
  referenceId: string | null;
  authenticationTransactionId: string | null;
  code: string | null;
  error: unknown;
  transaction: Record<'status' | 'authorization' | 'id' | 'orderReference', string | null>;
}

/** What the log says of a reply that cannot be read: an empty one, and the step's name otherwise. */
const unreadable = {
  setup: ['gpSetup3DS response no contiene data', 'gpSetup3DS'],
  enrollment: ['Respuesta de gpEnrollment3DS no contiene data', 'enrollment'],
  validation: ['Respuesta de gpValidate3DS no contiene data', 'validate'],
};

export function read3DSResult(body: unknown, step: keyof typeof unreadable): GreenPay3DSResult {
  const [empty, name] = unreadable[step];
  if (!body) throw new Error(empty);
  if (typeof body === 'string') throw new Error(`Error parseando respuesta de ${name}: no es JSON`);
  if (!rowOf(body)['result']) throw new Error(`Respuesta de ${name} no contiene 'result'`);
  const result = rowOf(rowOf(body)['result']);
  return {
    ...fromWire<GreenPay3DSResult>(result, {
      status: 'status',
      jwt: 'jwt',
      deviceDataCollectionUrl: 'deviceDataCollectionUrl',
      stepUpUrl: 'stepUpUrl',
      referenceId: 'referenceId',
      authenticationTransactionId: 'authenticationTransactionId',
      code: 'code',
    }),
    error: rowOf(result['error'])['message'] ?? result['error'] ?? result['message'],
    transaction: fromWire<GreenPay3DSResult['transaction']>(result['transaction'], {
      status: 'status',
      authorization: 'authorization',
      id: 'id',
      orderReference: asCode('orderReference'),
    }),
  };
}
