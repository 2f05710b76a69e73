import { fromBase64, toBase64 } from '../../engine';

// Encrypts saved runs of mini games, so that players do not edit them easily. This is no real protection: the server checks every run.
// Synchronous, because a game saves after every move.

/** FNV-1a hash. */
function hash(bytes: Uint8Array, seed = 2166136261): number {
  let value = seed;
  for (const byte of bytes) value = Math.imul(value ^ byte, 16777619);
  return value >>> 0;
}

/** XORs the bytes with a pseudo-random stream (xorshift) that depends on the key and the checksum. A second call restores them. */
function mix(bytes: Uint8Array, key: string, checksum: number): Uint8Array {
  let state = hash(new TextEncoder().encode(key), checksum) || 1;
  return bytes.map((byte) => {
    state ^= state << 13;
    state ^= state >>> 17;
    state ^= state << 5;
    return byte ^ (state & 255);
  });
}

const CHECKSUM_BYTES = 4;

export function encryptToBase64(text: string, key: string): string {
  const bytes = new TextEncoder().encode(text);
  const checksum = hash(bytes);
  const result = new Uint8Array(CHECKSUM_BYTES + bytes.length);
  new DataView(result.buffer).setUint32(0, checksum);
  result.set(mix(bytes, key, checksum), CHECKSUM_BYTES);
  return toBase64(result);
}

/** Returns null if the text is damaged or was encrypted with another key. */
export function decryptFromBase64(text: string, key: string): string | null {
  try {
    const all = fromBase64(text);
    const checksum = new DataView(all.buffer).getUint32(0);
    const bytes = mix(all.subarray(CHECKSUM_BYTES), key, checksum);
    return hash(bytes) === checksum ? new TextDecoder().decode(bytes) : null;
  } catch {
    return null;
  }
}
