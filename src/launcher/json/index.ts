import { ByteArray } from '../../engine/bytes/ByteArray';
import { BinJsonUtil } from './BinJsonUtil';

export { BinJsonStringPool } from './BinJsonStringPool';
export { BinJsonUtil } from './BinJsonUtil';

/** A value as one document of binary JSON. */
export function json2bin(value: unknown): Uint8Array<ArrayBuffer> {
  const out = new ByteArray();
  BinJsonUtil.json2bin(value, out);
  return out.bytes;
}

/** The value of a document. Cut or damaged bytes are an error. */
// biome-ignore lint/suspicious/noExplicitAny: the caller knows what was sent
export const bin2json = (bytes: Uint8Array<ArrayBuffer>): any => BinJsonUtil.readFullJson(new ByteArray(bytes));
