/*
 * Turns a text into base64 of a nonce followed by its ciphertext, and back. The AES-GCM key lives
 * in IndexedDB, is made on first use and is shared by both directions through one promise per
 * page. Both exported functions report a missing key as undefined, so callers have to check the
 * result.
 */
import { fromBase64, toBase64 } from '../../engine';

const ALGORITHM = 'AES-GCM';
const NONCE = 12;

const request = <T>(query: IDBRequest<T>): Promise<T> =>
  new Promise((resolve, reject) => {
    query.onsuccess = () => resolve(query.result);
    query.onerror = () => reject(query.error);
  });

/** Returns the encryption key of the device. The browser stores it, and scripts cannot read it. */
async function deviceKey(): Promise<CryptoKey | undefined> {
  if (!globalThis.indexedDB || !globalThis.crypto?.subtle) return undefined;
  const opening = indexedDB.open('accounts', 1);
  // Runs only if the database does not exist yet, and must be set before the opening finishes.
  opening.onupgradeneeded = () => void opening.result.createObjectStore('keys');
  const store = (await request(opening)).transaction('keys', 'readwrite').objectStore('keys');
  const known = await request<CryptoKey | undefined>(store.get('device'));
  if (known) return known;
  const made = await crypto.subtle.generateKey({ name: ALGORITHM, length: 256 }, false, ['encrypt', 'decrypt']);
  // An IndexedDB transaction ends by itself when no request is pending, which happens while the
  // key is generated. The write therefore needs a new transaction.
  const again = (await request(indexedDB.open('accounts', 1))).transaction('keys', 'readwrite').objectStore('keys');
  await request(again.put(made, 'device'));
  return made;
}

let key: Promise<CryptoKey | undefined> | undefined;
const keyOfDevice = (): Promise<CryptoKey | undefined> => {
  // A failure becomes undefined and stays so until the page is loaded again.
  key ??= deviceKey().catch((error) => {
    console.error(error);
    return undefined;
  });
  return key;
};

/** Encrypts a text. Returns undefined if the device cannot store a key. */
export async function protect(text: string): Promise<string | undefined> {
  const secret = await keyOfDevice();
  if (!secret) return undefined;
  const iv = crypto.getRandomValues(new Uint8Array(NONCE));
  const hidden = await crypto.subtle.encrypt({ name: ALGORITHM, iv }, secret, new TextEncoder().encode(text));
  // A text of 5 bytes gives 21 bytes with the 16-byte tag, and 33 with the nonce in front.
  const whole = new Uint8Array(NONCE + hidden.byteLength);
  whole.set(iv);
  whole.set(new Uint8Array(hidden), NONCE);
  return toBase64(whole);
}

/** Decrypts a text. Returns undefined if it was not encrypted on this device. */
export async function uncover(text: string): Promise<string | undefined> {
  try {
    const whole = fromBase64(text);
    const secret = await keyOfDevice();
    if (!secret) return undefined;
    const algorithm = { name: ALGORITHM, iv: whole.slice(0, NONCE) };
    // A changed byte or another key makes the decryption reject, which ends in the catch below.
    return new TextDecoder().decode(await crypto.subtle.decrypt(algorithm, secret, whole.slice(NONCE)));
  } catch {
    return undefined;
  }
}
