import { ByteArray } from '../../src/engine/bytes/ByteArray';
import { encodeUtf8 } from '../../src/engine/bytes/utf8';
import { json2bin } from '../../src/launcher/json';
import { deflate } from '../../src/launcher/zlib';

/** Tables by name → "config_bin" or "config_lang_bin". */
export function packTables(tables: Record<string, unknown>): Uint8Array<ArrayBuffer> {
  const out = new ByteArray();
  for (const [name, rows] of Object.entries(tables)) {
    const utf8 = encodeUtf8(name);
    if (utf8.length > 127) throw new Error(`The name of a table is too long: ${name}`);
    const body = deflate(json2bin(rows));
    out.writeUint8(utf8.length);
    out.writeBytes(utf8);
    out.writeUint32(body.length);
    out.writeBytes(body);
  }
  return out.bytes;
}
