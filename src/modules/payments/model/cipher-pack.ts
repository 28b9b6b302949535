import { ctr } from '@noble/ciphers/aes.js';
import { bytesToHex } from '@noble/ciphers/utils.js';
import { JSEncrypt } from 'jsencrypt';

/** The secret of one pack: the bytes of an AES-128 key and the start of its counter, each from 0 to 254. */
export interface GreenPayKeyPair {
  k: number[];
  s: number;
}

/** Card data that only the gateway can read: `ld` is the data under the key pair, `lk` the pair under RSA. */
export interface GreenPayCipherPack {
  ld: string;
  lk: string;
}

function cipherGenerateAESPairs(): GreenPayKeyPair {
  const numbers: number[] = [];
  // Dropping 255, where a remainder would fold it onto 0, keeps all numbers equally likely.
  while (numbers.length < 17)
    numbers.push(...crypto.getRandomValues(new Uint8Array(32)).filter((byte) => byte < 255));
  return { k: numbers.slice(0, 16), s: numbers[16] };
}

/** Throws when the public key is absent or unreadable. */
export function ciperPack(
  data: object,
  publicKey: string | null,
  pair = cipherGenerateAESPairs(),
): GreenPayCipherPack {
  const counter = new Uint8Array(16);
  counter[15] = pair.s;
  const ld = bytesToHex(
    ctr(Uint8Array.from(pair.k), counter).encrypt(new TextEncoder().encode(JSON.stringify(data))),
  );

  // Without a key the library would make up one of its own, and succeed.
  const rsa = new JSEncrypt();
  if (publicKey?.trim()) rsa.setPublicKey(publicKey);
  const lk = publicKey?.trim() && rsa.encrypt(JSON.stringify(pair));
  if (!lk) throw new Error('The gateway has no usable public key');
  return { ld, lk };
}
