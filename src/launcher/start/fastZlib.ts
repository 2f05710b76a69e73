/*
 * Hands the zlib resource to the host and connects the resulting module to decompression and
 * CRC-32, after comparing the resource's SHA-256 with the settings. Failures end in a warning, so
 * the caller's start continues without the module.
 */
import { resources } from '../../engine';
import { platform } from '../host/platform';
import { settings } from '../settings';
import { crc32Helper, ZLibWASMAdapter, type ZlibModule } from '../zlib';

const NAME = 'zlib_wasm';

async function sha256(bytes: ArrayBuffer): Promise<string> {
  const digest = new Uint8Array(await crypto.subtle.digest('SHA-256', bytes));
  // Padding keeps two digits per byte: 10 becomes '0a'. The configured hash must therefore be in
  // lower case.
  return Array.from(digest, (byte) => byte.toString(16).padStart(2, '0')).join('');
}

/** Uses the operator's compiled zlib module, if its checksum is correct. */
export async function loadFastZlib(): Promise<void> {
  const entry = resources.entry(NAME);
  const { zlibModuleHash } = settings;
  // A missing resource, hash or host function is a normal case and gives no warning.
  if (!entry || !zlibModuleHash || !platform.loadWASM) return;
  try {
    if ((await sha256(await resources.load(NAME))) !== zlibModuleHash) throw new Error('an unknown module');
    const module: ZlibModule | undefined = await platform.loadWASM(entry);
    if (!module) throw new Error('nothing in the module');
    ZLibWASMAdapter.applyWASM(module);
    crc32Helper.applyWASM(module);
    console.log('加载zlib.wasm成功');
  } catch (error) {
    console.warn('加载zlib.wasm失败', error);
  }
}
