import { unzlibSync, zlibSync } from 'fflate';

type Bytes = Uint8Array<ArrayBuffer>;

function adler32(bytes: Uint8Array): number {
  let low = 1;
  let high = 0;
  for (let i = 0; i < bytes.length; ) {
    for (const end = Math.min(i + 3800, bytes.length); i < end; i++) {
      low += bytes[i];
      high += low;
    }
    low %= 65521;
    high %= 65521;
  }
  return high * 0x10000 + low;
}

function inflatePortably(bytes: Uint8Array, out?: Uint8Array): Bytes {
  const result = unzlibSync(bytes, { out }) as Bytes;
  const checksum = bytes.subarray(-4).reduce((sum, byte) => sum * 256 + byte, 0);
  if (checksum !== adler32(result)) throw new Error('invalid zlib checksum');
  return result;
}

/** The current implementation: portable code, unless the host provides a faster one. */
export const backend = {
  inflate: inflatePortably,
  deflate: (bytes: Uint8Array): Bytes => zlibSync(bytes) as Bytes,
};

/** Unpacks a complete zlib stream. Throws if the data is damaged. */
export const inflate = (bytes: Uint8Array): Bytes => backend.inflate(bytes);

/** Unpacks data from an untrusted source. Throws as soon as the result exceeds `most` bytes. */
export const inflateAtMost = (bytes: Uint8Array, most: number): Bytes => inflatePortably(bytes, new Uint8Array(most));

/** Unpacks into a new buffer that contains only the result. */
export function inflateToBuffer(bytes: Uint8Array): ArrayBuffer {
  const { buffer, byteOffset, byteLength } = inflate(bytes);
  return buffer.byteLength === byteLength ? buffer : buffer.slice(byteOffset, byteOffset + byteLength);
}

export const deflate = (bytes: Uint8Array): Bytes => backend.deflate(bytes);

export class Inflate {
  constructor(private readonly bytes: Uint8Array) {}

  decompress(): Bytes {
    return inflate(this.bytes);
  }
}

export class Deflate {
  constructor(private readonly bytes: Uint8Array) {}

  compress(): Bytes {
    return deflate(this.bytes);
  }
}
