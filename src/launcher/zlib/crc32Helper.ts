import { lend, type ZlibModule } from './ZLibWASMAdapter';

/** Calculates the standard CRC-32 as lower-case hexadecimal text without leading zeros. */
export class crc32Helper {
  static readonly CRC32_TABLE = Uint32Array.from({ length: 256 }, (_, value) => {
    for (let bit = 0; bit < 8; bit++) value = value & 1 ? (value >>> 1) ^ 0xedb88320 : value >>> 1;
    return value;
  });

  static crc32JS(bytes: Uint8Array): string {
    let sum = 0xffffffff;
    for (const byte of bytes) sum = crc32Helper.CRC32_TABLE[(sum ^ byte) & 0xff] ^ (sum >>> 8);
    return ((sum ^ 0xffffffff) >>> 0).toString(16);
  }

  static crc32: (bytes: Uint8Array, onError?: (message: string) => void) => string = crc32Helper.crc32JS;

  /** Uses a WebAssembly module from now on, and the portable code if it fails. */
  static applyWASM(module: ZlibModule): void {
    crc32Helper.crc32 = (bytes, onError) => {
      try {
        return lend(module, bytes, 'crc32 malloc fail, size=', (address) =>
          (module.crc32(0, address, bytes.length) >>> 0).toString(16),
        );
      } catch (error) {
        onError?.(error instanceof Error ? error.message : JSON.stringify(error));
        return crc32Helper.crc32JS(bytes);
      }
    };
  }
}
