import { ByteArray } from '../../src/engine/bytes/ByteArray';
import { encodeUtf8 } from '../../src/engine/bytes/utf8';
import { json2bin } from '../../src/launcher/json';
import { deflate } from '../../src/launcher/zlib';

/** Columns that a row of the sample data leaves open are missing in a release. The binary format itself would turn them into null. */
function withoutGaps(value: unknown): unknown {
  if (Array.isArray(value)) return value.map(withoutGaps);
  if (typeof value !== 'object' || !value) return value;
  const members = Object.entries(value).filter(([, member]) => member !== undefined);
  return Object.fromEntries(members.map(([name, member]) => [name, withoutGaps(member)]));
}

/** Tables by name → "config_bin" or "config_lang_bin". */
export function packTables(tables: Record<string, unknown>): Uint8Array<ArrayBuffer> {
  const out = new ByteArray();
  for (const [name, rows] of Object.entries(tables)) {
    const utf8 = encodeUtf8(name);
    if (utf8.length > 127) throw new Error(`The name of a table is too long: ${name}`);
    const body = deflate(json2bin(withoutGaps(rows)));
    out.writeUint8(utf8.length);
    out.writeBytes(utf8);
    out.writeUint32(body.length);
    out.writeBytes(body);
  }
  return out.bytes;
}

/** The files with all tables, which a release and the tests read. */
export const tableFiles = (world: { tables: object; languages: object }): Record<string, Uint8Array<ArrayBuffer>> => ({
  'config.bin': packTables({ ...world.tables }),
  'config_lang.bin': packTables({ LanguageConfig: world.languages }),
});
