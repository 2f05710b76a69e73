/*
 * Rebuilds a value from the bytes that writeValue produces. readValue takes one tag byte, which
 * decides how many bytes follow and how they are read; arrays and objects call it again for their
 * contents. All functions advance the same position in `bytes`, so the order of reads is the
 * format. Texts are not in this stream: it holds indexes into `texts`, which must be complete and
 * in index order before reading starts.
 */
import { type ByteArray, EndOfDataError } from '../../engine/bytes/ByteArray';
import { Tag } from './Tag';

/** Reads the number of elements. Each element needs at least one byte, so a larger number than the remaining bytes is an error. */
export function readCount(bytes: ByteArray): number {
  const count = bytes.readAutoNumber(false);
  if (count > bytes.bytesLeft) throw new EndOfDataError();
  return count;
}

/**
 * An index past the end gives undefined instead of an error. Callers decide what that means: a
 * text value stays undefined, a member name is refused.
 */
export const readText = (bytes: ByteArray, texts: readonly string[]): string => texts[bytes.readAutoNumber(false)];

/** Reads a value whose texts are in `texts`. Unknown tags are read as `undefined`. */
export function readValue(bytes: ByteArray, texts: readonly string[]): unknown {
  const tag = bytes.readUint8();
  switch (tag) {
    case Tag.NULL:
      return null;
    case Tag.ZERO:
      return 0;
    case Tag.NEGATIVE_8:
      return -bytes.readUint8();
    case Tag.NEGATIVE_16:
      return -bytes.readUint16();
    case Tag.NEGATIVE_32:
      return -bytes.readUint32();
    case Tag.NEGATIVE_64:
      // The low word comes first, and the operands are read from left to right, so they must not
      // be swapped. Multiplication is used because bit operators work on 32 bits.
      return -(bytes.readUint32() + bytes.readUint32() * 2 ** 32);
    case Tag.POSITIVE_8:
      return bytes.readUint8();
    case Tag.POSITIVE_16:
      return bytes.readUint16();
    case Tag.POSITIVE_32:
      return bytes.readUint32();
    case Tag.POSITIVE_64:
      return bytes.readUint32() + bytes.readUint32() * 2 ** 32;
    case Tag.DECIMAL:
      // Handles "2.5" as well as "NaN" and "Infinity". A missing text gives NaN.
      return Number.parseFloat(readText(bytes, texts));
    case Tag.EMPTY_TEXT:
      return '';
    case Tag.TEXT_8:
      return texts[bytes.readUint8()];
    case Tag.TEXT_16:
      return texts[bytes.readUint16()];
    case Tag.TEXT:
      // Indexes below 0x10000 have the shorter tags, so the stored number starts from there: 4464
      // means index 70000.
      return texts[bytes.readAutoNumber(false) + 0x10000];
    case Tag.EMPTY_ARRAY:
      return [];
    case Tag.ARRAY:
    case Tag.COUNTS:
    case Tag.INTEGERS:
    case Tag.TEXTS:
      return readArray(bytes, texts, tag);
    case Tag.EMPTY_OBJECT:
      return {};
    case Tag.OBJECT:
      return readObject(bytes, texts);
    case Tag.OBJECT_BY_COUNT:
    case Tag.OBJECT_BY_INTEGER:
      return readNumbered(bytes, texts, tag === Tag.OBJECT_BY_INTEGER);
    case Tag.TRUE:
      return true;
    case Tag.FALSE:
      return false;
    default:
      // Nothing but the tag is consumed, so the next byte is read as the next tag.
      return undefined;
  }
}

function readArray(bytes: ByteArray, texts: readonly string[], tag: number): unknown[] {
  const count = readCount(bytes);
  if (tag === Tag.ARRAY) {
    // The array is not allocated in advance: nested arrays with false lengths could exhaust the memory.
    const items: unknown[] = [];
    for (let i = 0; i < count; i++) items.push(readValue(bytes, texts));
    return items;
  }
  // Allocating in advance is possible here because these elements cannot nest, and readCount
  // limits the count to the bytes left.
  const items = new Array<unknown>(count);
  for (let i = 0; i < count; i++)
    items[i] = tag === Tag.TEXTS ? readText(bytes, texts) : bytes.readAutoNumber(tag === Tag.INTEGERS);
  return items;
}

function readObject(bytes: ByteArray, texts: readonly string[]): object {
  const members: Record<string, unknown> = {};
  for (let left = readCount(bytes); left > 0; left--) {
    const key = readText(bytes, texts);
    // Without this check the member would be stored under the name "undefined".
    if (key === undefined) throw new RangeError('A member without a name');
    const value = readValue(bytes, texts);
    // A plain assignment to this name would set the prototype instead of creating a member.
    if (key === '__proto__')
      Object.defineProperty(members, key, { value, writable: true, enumerable: true, configurable: true });
    else members[key] = value;
  }
  return members;
}

function readNumbered(bytes: ByteArray, texts: readonly string[], signed: boolean): object {
  const members: Record<number, unknown> = {};
  for (let left = readCount(bytes); left > 0; left--) {
    // The number becomes the member name again, so -3 gives "-3". A repeated key overwrites the
    // earlier member.
    const key = bytes.readAutoNumber(signed);
    members[key] = readValue(bytes, texts);
  }
  return members;
}
