import {
  constants,
  createDecipheriv,
  generateKeyPairSync,
  type KeyPairKeyObjectResult,
  privateDecrypt,
} from 'node:crypto';

import { Refusal } from '../resource';

let pair: KeyPairKeyObjectResult | undefined;
const keys = () => (pair ??= generateKeyPairSync('rsa', { modulusLength: 2048 }));

/** The gateway's public key, as the body of a PEM file. */
export const publicKey = (): string =>
  keys().publicKey.export({ type: 'spki', format: 'der' }).toString('base64');

/** What a cipher pack holds. */
export function unpack(ld: unknown, lk: unknown): unknown {
  try {
    const { k, s } = JSON.parse(rsaDecrypt(Buffer.from(String(lk), 'base64'))) as { k: number[]; s: number };
    const counter = Buffer.alloc(16);
    counter[15] = s;
    return JSON.parse(
      createDecipheriv('aes-128-ctr', Buffer.from(k), counter).update(String(ld), 'hex', 'utf8'),
    );
  } catch {
    throw new Refusal(400, 'the cipher pack cannot be read');
  }
}

/** Node.js no longer removes PKCS#1 v1.5 padding itself. */
function rsaDecrypt(data: Buffer): string {
  const block = privateDecrypt({ key: keys().privateKey, padding: constants.RSA_NO_PADDING }, data);
  if (block[0] !== 0 || block[1] !== 2) throw new Error('Wrong padding');
  return block.subarray(block.indexOf(0, 2) + 1).toString();
}
