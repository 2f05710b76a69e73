import { ByteArray } from '../../engine/bytes/ByteArray';
import { BinJsonStringPool } from './BinJsonStringPool';
import { readCount, readText, readValue } from './read';
import { readTexts } from './texts';
import { writeValue } from './write';

const SCRATCH = 10240;
const texts = new ByteArray(SCRATCH);
const body = new ByteArray(SCRATCH);

/** JSON values in the compact form that packets, tables and stored data have. */
export class BinJsonUtil {
  static readonly VERSION = 2;

  /** Appends a document. With a pool of the caller's, its texts are left out: the reader must have them. */
  static json2bin(value: unknown, out: ByteArray, pool?: BinJsonStringPool): void {
    const used = pool ?? new BinJsonStringPool(texts);
    body.clear();
    writeValue(value, body, used);
    out.writeUint16(BinJsonUtil.VERSION);
    if (!pool) {
      out.writeAutoNumber(used.poolSize, false);
      out.writeBytes(texts.bytes);
    }
    out.writeBytes(body.bytes);
  }

  /** Reads the document that begins here; what follows it stays unread. */
  static readFullJson(bytes: ByteArray, pool?: readonly string[]): unknown {
    bytes.readUint16();
    return readValue(bytes, pool ?? readTexts(bytes, readCount(bytes)));
  }

  static readonly jsonField2Buffer = writeValue;
  static readonly readJsonField = readValue;
  static readonly readString = readText;
}
