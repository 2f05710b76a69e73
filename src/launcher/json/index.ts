import { ByteArray } from '../../engine/bytes/ByteArray';
import { BinJsonUtil } from './BinJsonUtil';

export { BinJsonStringPool } from './BinJsonStringPool';
export { BinJsonUtil } from './BinJsonUtil';

/** Converts a value to a binary JSON document. */
export function json2bin(value: unknown): Uint8Array<ArrayBuffer> {
  const out = new ByteArray();
  BinJsonUtil.json2bin(value, out);
  return out.bytes;
}

/** Reads the value of a document. Throws if the data is damaged or incomplete. */
// biome-ignore lint/suspicious/noExplicitAny: the caller knows what was sent
export const bin2json = (bytes: Uint8Array<ArrayBuffer>): any => BinJsonUtil.readFullJson(new ByteArray(bytes));
