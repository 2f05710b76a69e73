/*
 * Checks the portable code against Node's zlib, and the WebAssembly adapters against a fake
 * module. The adapters replace functions that all tests share, so the portable ones are put back
 * after each test. The fake does not compress anything: it replays prepared results, which shows
 * how chunks are joined, how failures are reported and whether memory is released.
 */
import zlib from 'node:zlib';
import { afterEach, expect, it } from 'vitest';
import { crc32Helper, Deflate, deflate, Inflate, inflate, ZLibWASMAdapter, type ZlibModule } from '.';
import { backend } from './zlib';

/**
 * A copy, because `applyWASM` overwrites the members of `backend` itself.
 */
const portable = { ...backend };
afterEach(() => {
  Object.assign(backend, portable);
  crc32Helper.crc32 = crc32Helper.crc32JS;
});

const sample = new TextEncoder().encode('仙人 '.repeat(900));

it('is compatible with other zlib implementations in both directions', () => {
  expect(inflate(zlib.deflateSync(sample))).toEqual(sample);
  const packed = new Deflate(sample).compress();
  expect([...packed.subarray(0, 2)]).toEqual([0x78, 0x9c]);
  expect(new Uint8Array(zlib.inflateSync(packed))).toEqual(sample);
  expect(new Inflate(deflate(new Uint8Array())).decompress()).toEqual(new Uint8Array());
});

it('rejects truncated and modified streams', () => {
  const packed = deflate(sample.subarray(0, 3000));
  // Covers each shorter length, including 0, and one flipped bit in each byte. A change in the
  // last four bytes leaves the data intact and is found by the Adler-32 comparison.
  for (let at = 0; at < packed.length; at++) {
    expect(() => inflate(packed.subarray(0, at))).toThrow();
    expect(() => inflate(packed.with(at, packed[at] ^ 0x10))).toThrow();
  }
});

/** Replaces a compiled zlib. Returns the given results, and its memory moves with each allocation. */
function fakeModule(answers: [result: number, produced: number][]): ZlibModule & { used: Set<number> } {
  const memory = new WebAssembly.Memory({ initial: 1 });
  const used = new Set<number>();
  const stream = (_output: number, length: number): number => {
    // Each call uses up one answer, so a call too many fails here.
    const [result, produced] = answers.shift()!;
    new DataView(memory.buffer).setUint32(length, produced, true);
    return result;
  };
  return {
    memory,
    used,
    malloc(size) {
      // `grow` returns the previous size in pages, which is where the new block begins. It also
      // detaches the old buffer, so a view kept across an allocation would fail.
      const address = memory.grow(Math.ceil(size / 65536)) * 65536;
      used.add(address);
      return address;
    },
    free: (address) => used.delete(address),
    uncompress_wasm: stream,
    compress_wasm: stream,
    // Signed, as a WebAssembly i32 arrives in JavaScript. The helper has to turn it back with `>>>
    // 0`.
    crc32: (_initial, address, length) => zlibCrc(new Uint8Array(memory.buffer, address, length)) | 0,
  };
}
const zlibCrc = (bytes: Uint8Array): number => Number.parseInt(crc32Helper.crc32JS(bytes), 16);

it('uses a compiled module if there is one', () => {
  // Two answers each for the first `inflate` and `deflate`: a full chunk of 524288 bytes, then 0
  // or 1 more. The last two are failures; -5 without output would otherwise repeat forever.
  const module = fakeModule([
    [-5, 524288],
    [0, 0],
    [-5, 524288],
    [0, 1],
    [-3, 0],
    [-5, 0],
  ]);
  ZLibWASMAdapter.applyWASM(module);
  // The state and the output buffer stay allocated. An equal count at the end proves that each
  // input was freed, also after an error.
  const blocks = module.used.size;
  expect(inflate(sample).length).toBe(524288);
  expect(deflate(sample).length).toBe(524289);
  expect(() => inflate(sample)).toThrow('decompress fail result=-3');
  expect(() => deflate(sample)).toThrow('compress fail result=-5');
  expect(module.used.size).toBe(blocks);
  module.malloc = () => 0;
  expect(() => inflate(sample)).toThrow(`decompress malloc fail size=${sample.length}`);
});

it('computes checksums with and without a module', () => {
  const abc = new TextEncoder().encode('abc');
  expect([crc32Helper.crc32(abc), crc32Helper.crc32(new Uint8Array())]).toEqual(['352441c2', '0']);
  const module = fakeModule([]);
  crc32Helper.applyWASM(module);
  const errors: string[] = [];
  expect(crc32Helper.crc32(sample, (message) => errors.push(message))).toBe(crc32Helper.crc32JS(sample));
  expect(errors).toEqual([]);
  module.malloc = () => 0;
  // The failed allocation is reported, yet the portable code still delivers the checksum.
  expect(crc32Helper.crc32(abc, (message) => errors.push(message))).toBe('352441c2');
  expect(errors).toEqual(['crc32 malloc fail, size=3']);
});
