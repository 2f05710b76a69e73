import { ByteArray } from '../../engine/bytes/ByteArray';
import { BinJsonStringPool } from './BinJsonStringPool';
import { readCount, readText, readValue } from './read';
import { readTexts } from './texts';
import { writeValue } from './write';

const SCRATCH = 10240;
const texts = new ByteArray(SCRATCH);
const body = new ByteArray(SCRATCH);

/** Reads and writes JSON values in the binary format of packets, tables and stored data. */
export class BinJsonUtil {
  static readonly VERSION = 2;

  /** Appends a document. If the caller passes a pool, the texts are not written, and the reader must have the same pool. */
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

  /** Reads the document at the current position. Data after it is not read. */
  static readFullJson(bytes: ByteArray, pool?: readonly string[]): unknown {
    bytes.readUint16();
    return readValue(bytes, pool ?? readTexts(bytes, readCount(bytes)));
  }

  static readonly jsonField2Buffer = writeValue;
  static readonly readJsonField = readValue;
  static readonly readString = readText;
}
