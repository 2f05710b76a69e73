import { type ByteArray, EndOfDataError } from '../../engine/bytes/ByteArray';
import { Tag } from './Tag';

/** The texts of a document: how many, then each with its length. */
export function readTexts(bytes: ByteArray): string[] {
  const texts: string[] = [];
  for (let left = readCount(bytes); left > 0; left--) texts.push(bytes.readSizedText());
  return texts;
}

/** Every element takes a byte or more, so a count above what is left is wrong. */
function readCount(bytes: ByteArray): number {
  const count = bytes.readAutoNumber(false);
  if (count > bytes.bytesLeft) throw new EndOfDataError();
  return count;
}

export const readText = (bytes: ByteArray, texts: readonly string[]): string => texts[bytes.readAutoNumber(false)];

export function readValue(bytes: ByteArray, texts: readonly string[]): unknown {
  switch (bytes.readUint8()) {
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
      return Number.parseFloat(readText(bytes, texts));
    case Tag.EMPTY_TEXT:
      return '';
    case Tag.TEXT_8:
      return texts[bytes.readUint8()];
    case Tag.TEXT_16:
      return texts[bytes.readUint16()];
    case Tag.TEXT:
      return texts[bytes.readAutoNumber(false) + 0x10000];
    case Tag.EMPTY_ARRAY:
      return [];
    case Tag.ARRAY:
      return readArray(bytes, () => readValue(bytes, texts));
    case Tag.COUNTS:
      return readArray(bytes, () => bytes.readAutoNumber(false));
    case Tag.INTEGERS:
      return readArray(bytes, () => bytes.readAutoNumber(true));
    case Tag.TEXTS:
      return readArray(bytes, () => readText(bytes, texts));
    case Tag.EMPTY_OBJECT:
      return {};
    case Tag.OBJECT:
      return readObject(bytes, texts, () => readText(bytes, texts));
    case Tag.OBJECT_BY_COUNT:
      return readObject(bytes, texts, () => bytes.readAutoNumber(false));
    case Tag.OBJECT_BY_INTEGER:
      return readObject(bytes, texts, () => bytes.readAutoNumber(true));
    case Tag.TRUE:
      return true;
    case Tag.FALSE:
      return false;
    default:
      return undefined;
  }
}

function readArray(bytes: ByteArray, read: () => unknown): unknown[] {
  const items: unknown[] = [];
  for (let left = readCount(bytes); left > 0; left--) items.push(read());
  return items;
}

function readObject(bytes: ByteArray, texts: readonly string[], readKey: () => string | number): object {
  const members: Record<string | number, unknown> = {};
  for (let left = readCount(bytes); left > 0; left--) {
    const key = readKey();
    const value = readValue(bytes, texts);
    if (key === '__proto__')
      Object.defineProperty(members, key, { value, writable: true, enumerable: true, configurable: true });
    else members[key] = value;
  }
  return members;
}
