/*
 * Writes a value as a tag byte followed by its content, going through arrays and objects depth
 * first. Texts, member names and decimals go into the pool, and the stream receives their index.
 * The tag also carries the sign and width of a number, so small values stay short. Tags, widths
 * and order must match what readValue expects. One pool can serve several documents, as long as
 * the reader gets its texts in the same order.
 */
import type { ByteArray } from '../../engine/bytes/ByteArray';
import type { BinJsonStringPool } from './BinJsonStringPool';
import { Tag } from './Tag';

/** Writes any JSON value and adds its texts to the pool. */
export function writeValue(value: unknown, out: ByteArray, pool: BinJsonStringPool): void {
  // An undefined member is therefore kept and comes back as null, whereas JSON.stringify would
  // drop it.
  if (value === null || value === undefined) out.writeUint8(Tag.NULL);
  else if (typeof value === 'number') writeNumber(value, out, pool);
  else if (typeof value === 'string') writeText(value, out, pool);
  else if (typeof value === 'boolean') out.writeUint8(value ? Tag.TRUE : Tag.FALSE);
  else if (Array.isArray(value)) writeArray(value, out, pool);
  else if (typeof value === 'object') writeObject(value as Record<string, unknown>, out, pool);
  else throw new TypeError(`Binary JSON holds no ${typeof value}`);
}

function writeNumber(value: number, out: ByteArray, pool: BinJsonStringPool): void {
  // The sign goes into the tag, so one byte covers -255 to 255 and not just half of that range.
  const magnitude = Math.abs(value);
  const negative = value < 0;
  // Also true for -0, which loses its sign here.
  if (value === 0) out.writeUint8(Tag.ZERO);
  else if (!Number.isInteger(value) || magnitude >= 2 ** 64) {
    // Fractions, NaN, the infinities and numbers from 2 ** 64 are stored as text. String gives
    // enough digits to parse back to the same number.
    out.writeUint8(Tag.DECIMAL);
    out.writeAutoNumber(pool.getIndex(String(value)), false);
  } else if (magnitude <= 0xff) {
    out.writeUint8(negative ? Tag.NEGATIVE_8 : Tag.POSITIVE_8);
    out.writeUint8(magnitude);
  } else if (magnitude <= 0xffff) {
    out.writeUint8(negative ? Tag.NEGATIVE_16 : Tag.POSITIVE_16);
    out.writeUint16(magnitude);
  } else if (magnitude <= 0xffffffff) {
    out.writeUint8(negative ? Tag.NEGATIVE_32 : Tag.POSITIVE_32);
    out.writeUint32(magnitude);
  } else {
    out.writeUint8(negative ? Tag.NEGATIVE_64 : Tag.POSITIVE_64);
    // Low word first, as readValue expects: 2 ** 32 is written as 0, then 1. Bit operators would
    // cut the number to 32 bits.
    out.writeUint32(magnitude % 2 ** 32);
    out.writeUint32(Math.floor(magnitude / 2 ** 32));
  }
}

function writeText(value: string, out: ByteArray, pool: BinJsonStringPool): void {
  if (!value) {
    out.writeUint8(Tag.EMPTY_TEXT);
    return;
  }
  const index = pool.getIndex(value);
  if (index <= 0xff) {
    out.writeUint8(Tag.TEXT_8);
    out.writeUint8(index);
  } else if (index <= 0xffff) {
    out.writeUint8(Tag.TEXT_16);
    out.writeUint16(index);
  } else {
    out.writeUint8(Tag.TEXT);
    // The two shorter tags cover the indexes up to 0xffff, so index 65536 is written as 0 and
    // 70000 as 4464.
    out.writeAutoNumber(index - 0x10000, false);
  }
}

/** Arrays that contain only whole numbers or only texts need no tag for each element. */
function arrayTag(items: readonly unknown[]): number {
  // The first element decides which uniform kind is possible; one element of another kind makes it
  // a general array. The list must not be empty, which writeArray ensures.
  if (typeof items[0] === 'string') {
    for (const item of items) if (typeof item !== 'string') return Tag.ARRAY;
    return Tag.TEXTS;
  }
  let tag: number = Tag.COUNTS;
  for (const item of items) {
    if (!Number.isInteger(item)) return Tag.ARRAY;
    // One negative number makes the whole list signed, because the elements carry no tag of their
    // own: [1, -2, 300] is INTEGERS, [1, 2] is COUNTS.
    if ((item as number) < 0) tag = Tag.INTEGERS;
  }
  return tag;
}

function writeArray(items: readonly unknown[], out: ByteArray, pool: BinJsonStringPool): void {
  if (!items.length) {
    out.writeUint8(Tag.EMPTY_ARRAY);
    return;
  }
  const tag = arrayTag(items);
  out.writeUint8(tag);
  out.writeAutoNumber(items.length, false);
  // Here an empty text also takes a place in the pool, since there is no tag to mark it.
  if (tag === Tag.ARRAY) for (const item of items) writeValue(item, out, pool);
  else if (tag === Tag.TEXTS) for (const item of items) out.writeAutoNumber(pool.getIndex(item as string), false);
  else for (const item of items) out.writeAutoNumber(item as number, tag === Tag.INTEGERS);
}

/** True for "5" and "-3", false for "05", "-0", "1.0" and "1e+21". */
function isInteger(key: string): boolean {
  const number = Number(key);
  // The comparison ensures that the reader, which turns the number back into a name, gets exactly
  // the same key. The limit is needed because "1e+21" would pass that comparison.
  return Number.isInteger(number) && Math.abs(number) < 1e21 && String(number) === key;
}

function writeObject(members: Record<string, unknown>, out: ByteArray, pool: BinJsonStringPool): void {
  const keys = Object.keys(members);
  if (!keys.length) {
    out.writeUint8(Tag.EMPTY_OBJECT);
    return;
  }
  // One ordinary name is enough to send all keys through the pool, even those that are integers.
  const numbered = keys.every(isInteger);
  const signed = numbered && keys.some((key) => key[0] === '-');
  out.writeUint8(signed ? Tag.OBJECT_BY_INTEGER : numbered ? Tag.OBJECT_BY_COUNT : Tag.OBJECT);
  out.writeAutoNumber(keys.length, false);
  for (const key of keys) {
    // `signed` is false whenever the keys are pool indexes, which the reader takes as unsigned.
    out.writeAutoNumber(numbered ? Number(key) : pool.getIndex(key), signed);
    writeValue(members[key], out, pool);
  }
}
