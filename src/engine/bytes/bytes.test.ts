/*
 * Checks the encodings by exact bytes where the format matters and by round trips elsewhere. A
 * ByteArray is written first, then read again after its position is set back to 0.
 */
import fc from 'fast-check';
import { expect, it } from 'vitest';
import { ByteArray } from './ByteArray';
import { fromBase64, toBase64 } from './base64';

const hex = (bytes: Uint8Array): string => Buffer.from(bytes).toString('hex').toUpperCase();

it('integers are written with the minimum number of bytes', () => {
  // Unsigned 300 leaves 44, which with the continuation bit 80 is AC, then 2. Signed numbers keep
  // six value bits in the first byte: -100 leaves 36, which with sign bit 40 and bit 80 is E4,
  // then 1.
  const examples: [number, boolean, string][] = [
    [0, false, '00'],
    [127, false, '7F'],
    [128, false, '8001'],
    [300, false, 'AC02'],
    [63, true, '3F'],
    [64, true, '8001'],
    [-1, true, '41'],
    [-64, true, 'C001'],
    [-100, true, 'E401'],
    [300, true, 'AC04'],
  ];
  for (const [value, signed, expected] of examples) {
    const bytes = new ByteArray();
    bytes.writeAutoNumber(value, signed);
    expect(hex(bytes.bytes)).toBe(expected);
  }
  const bytes = new ByteArray();
  expect(() => bytes.writeAutoNumber(-5, false)).toThrow('AutoNumber传入负数-5但是约定非负');
  expect(() => bytes.writeAutoNumber(Number.POSITIVE_INFINITY, false)).toThrow('no whole number');
  fc.assert(
    fc.property(fc.maxSafeInteger(), (value) => {
      // The runs of the property share one array, so the previous bytes must go first.
      bytes.clear();
      bytes.writeAutoNumber(value, true);
      bytes.writeAutoNumber(Math.abs(value), false);
      bytes.position = 0;
      expect([bytes.readAutoNumber(true), bytes.readAutoNumber(false)]).toEqual([value, Math.abs(value)]);
    }),
  );
});

it('written values can be read back, and reading past the end fails', () => {
  const bytes = new ByteArray();
  bytes.writeInt16(-2);
  bytes.writeInt32(-70_000);
  bytes.writeUint32(4_000_000_000);
  bytes.writeBoolean(true);
  // The 127 letters miss the short path, as 127 * 3 is over its limit, yet their length fits in
  // one byte. The 60 characters fill 180 bytes and need a length of two bytes.
  const texts = ['', '\uFEFF仙é😀', 'x'.repeat(127), '仙'.repeat(60), 'half \uD800'];
  for (const text of texts) bytes.writeSizedText(text);
  bytes.writeBytes(new Uint8Array([255, 7]));
  expect(() => bytes.readUint8()).toThrow('End of data');

  bytes.position = 0;
  expect([bytes.readInt16(), bytes.readInt32(), bytes.readUint32(), bytes.readBoolean()]).toEqual([
    -2,
    -70_000,
    4_000_000_000,
    true,
  ]);
  expect(texts.map(() => bytes.readSizedText())).toEqual([...texts.slice(0, -1), 'half \uFFFD']);
  expect(bytes.readInt8()).toBe(-1);
  expect(() => bytes.readUint16()).toThrow('End of data');
  expect(() => bytes.readBytes(-1)).toThrow('End of data');
  expect(() => {
    bytes.position = bytes.length + 1;
  }).toThrow('End of data');
  // The failed reads and the failed move left the position unchanged, so the last byte remains.
  expect(bytes.bytesLeft).toBe(1);
});

it('reads and writes Base64', () => {
  // More than 0x8000 bytes, so toBase64 has to join two chunks.
  const bytes = Uint8Array.from({ length: 33_000 }, (_, i) => (i * 7) ^ (i >> 3));
  expect(fromBase64(toBase64(bytes))).toEqual(bytes);
  expect(toBase64(new Uint8Array([1, 0, 1, 1]))).toBe('AQABAQ==');
  expect([...fromBase64('-_8')]).toEqual([251, 255]);
  expect(() => fromBase64('二')).toThrow();
});
