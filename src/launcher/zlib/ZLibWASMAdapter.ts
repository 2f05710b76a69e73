import { backend } from './zlib';

type Stream = (output: number, length: number, input: number, inputLength: number, state: number) => number;

/** The functions of the WebAssembly zlib module. Addresses and lengths are in bytes. */
export interface ZlibModule {
  memory: WebAssembly.Memory;
  malloc(size: number): number;
  free(address: number): void;
  uncompress_wasm: Stream;
  compress_wasm: Stream;
  crc32(initial: number, address: number, length: number): number;
}

const CHUNK = 524288;
const FINISHED = 0;
const MORE = -5;

/** Copies bytes into the memory of the module, runs a function and frees them again. */
export function lend<T>(module: ZlibModule, bytes: Uint8Array, failure: string, use: (address: number) => T): T {
  const address = module.malloc(bytes.length);
  if (!address) throw new Error(failure + bytes.length);
  try {
    new Uint8Array(module.memory.buffer, address, bytes.length).set(bytes);
    return use(address);
  } finally {
    module.free(address);
  }
}

function join(chunks: Uint8Array<ArrayBuffer>[]): Uint8Array<ArrayBuffer> {
  if (chunks.length === 1) return chunks[0];
  const joined = new Uint8Array(chunks.reduce((total, chunk) => total + chunk.length, 0));
  let at = 0;
  for (const chunk of chunks) {
    joined.set(chunk, at);
    at += chunk.length;
  }
  return joined;
}

/** Replaces the portable zlib code with a WebAssembly module. */
export class ZLibWASMAdapter {
  static applyWASM(module: ZlibModule): void {
    const state = module.malloc(8);
    const length = state + 4;
    const output = module.malloc(CHUNK);
    // The memory object changes when the memory grows, so it is read each time.
    const words = (): DataView => new DataView(module.memory.buffer);

    const through = (name: string, stream: Stream) => (bytes: Uint8Array) =>
      lend(module, bytes, `${name} malloc fail size=`, (input) => {
        const chunks: Uint8Array<ArrayBuffer>[] = [];
        words().setUint32(state, 0, true);
        for (;;) {
          words().setUint32(length, CHUNK, true);
          const result = stream(output, length, input, bytes.length, state);
          const produced = words().getUint32(length, true);
          if (result !== FINISHED && (result !== MORE || !produced)) throw new Error(`${name} fail result=${result}`);
          if (produced) chunks.push(new Uint8Array(module.memory.buffer, output, produced).slice());
          if (result === FINISHED) return join(chunks);
        }
      });
    backend.inflate = through('decompress', module.uncompress_wasm);
    backend.deflate = through('compress', module.compress_wasm);
  }
}
