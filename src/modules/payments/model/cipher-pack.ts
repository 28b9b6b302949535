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

/** Returns a random number from 0 to 254. A byte of 255 is drawn again: `% 255` would make 0 twice as likely. */
const randomNumber = (): number =>
  crypto.getRandomValues(new Uint8Array(1)).find((byte) => byte < 255) ?? randomNumber();

const cipherGenerateAESPairs = (): GreenPayKeyPair => ({
  k: Array.from({ length: 16 }, randomNumber),
  s: randomNumber(),
});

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
