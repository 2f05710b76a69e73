/*
 * Recognises zlib data by its first two bytes and inflates it; other files are returned as they
 * are.
 */
import { inflateToBuffer } from '../zlib';

/** Unpacks a file if it is compressed with zlib. */
export function unpacked(file: ArrayBuffer, name: string): ArrayBuffer {
  // For files shorter than two bytes, the missing values are undefined and the test below fails.
  const [first, second] = new Uint8Array(file, 0, Math.min(2, file.byteLength));
  if (first !== 0x78 || second !== 0x9c) return file;
  const start = performance.now();
  const content = inflateToBuffer(new Uint8Array(file));
  const time = performance.now() - start;
  if (time >= 5) console.log(`unzip [${name}] cost ${time} ms`);
  return content;
}
