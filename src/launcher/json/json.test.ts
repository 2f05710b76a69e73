/*
 * Checks the binary form of JSON values from both sides: exact bytes for chosen values, and round
 * trips for generated ones. Most cases go through json2bin and bin2json, where the texts stand in
 * front of the value. The sharing case uses BinJsonUtil with a pool that outlives one document, so
 * the texts travel separately. The last cases feed unknown and damaged bytes to the reader, which
 * may return an odd value but may throw nothing except a RangeError.
 */
import fc from 'fast-check';
import { expect, it } from 'vitest';
import { ByteArray } from '../../engine/bytes/ByteArray';
import { BinJsonStringPool, BinJsonUtil, bin2json, json2bin } from '.';

const hex = (bytes: Uint8Array): string => Buffer.from(bytes).toString('hex').toUpperCase();
const fromHex = (text: string): Uint8Array<ArrayBuffer> =>
  Uint8Array.from(Buffer.from(text.replaceAll(' ', ''), 'hex'));

it('writes the specified bytes', () => {
  // In `{ a: 1 }`, 01 counts the texts and 0161 is "a" after its length; then come the object tag,
  // one member, text index 0 and 0601 for the value 1. In the signed list, bit 0x40 of the first
  // byte is the sign, which leaves six bits for the number: -2 is 42, and 300 is AC04, as 44 + 4 *
  // 64.
  const documents: [unknown, string][] = [
    [{ a: 1 }, '0002 01 0161 15 01 00 0601'],
    [[1, -2, 300], '0002 00 12 03 01 42 AC04'],
    [{}, '0002 00 14'],
    [undefined, '0002 00 00'],
    [-0, '0002 00 01'],
    [2 ** 32, '0002 00 09 00000000 00000001'],
    [-(2 ** 32 - 1), '0002 00 04 FFFFFFFF'],
    [{ '05': 1 }, '0002 01 023035 15 01 00 0601'],
    [{ 7: 1, '-5': undefined }, '0002 00 17 02 07 0601 45 00'],
    [['', 'a'], '0002 02 00 0161 13 02 00 01'],
    [[1, 'a'], '0002 01 0161 10 02 0601 0C00'],
    [
      { n: 2.5, s: '2.5', 5: [true, ''], z: '仙' },
      '0002 06 0135 016E 03322E35 0173 017A 03E4BB99 15040010 02180B010A02030C02040C05',
    ],
  ];
  for (const [value, bytes] of documents) expect(hex(json2bin(value))).toBe(bytes.replaceAll(' ', ''));
});

it('reads back every written value, and writes the same bytes again', () => {
  // '__proto__' and 'constructor' exist on plain objects already, and '-0' looks like an integer
  // but must stay a text.
  const name = fc.oneof(fc.string({ unit: 'binary' }), fc.constantFrom('__proto__', 'constructor', '5', '-3', '-0'));
  const { value } = fc.letrec((self) => ({
    value: fc.oneof(
      { depthSize: 'medium' },
      fc.constantFrom(null, true, false, Number.NaN, 2 ** 53, -(2 ** 64), 1e300),
      fc.integer(),
      fc.double().map((number) => number + 0),
      name,
      fc.array(fc.maxSafeInteger()),
      fc.array(self('value')),
      fc.dictionary(name, self('value')),
    ),
  }));
  fc.assert(
    fc.property(value, (before) => {
      const bytes = json2bin(before);
      const after = bin2json(bytes);
      // Adding 0 above turns -0 into 0. The writer stores both as ZERO, and toEqual tells them
      // apart.
      expect(after).toEqual(before);
      expect(hex(json2bin(after))).toBe(hex(bytes));
    }),
  );
});

it('refers to texts with one, two or more bytes, and supports long texts', () => {
  // Every hundredth text gets 0, 100 or 200 letters of three bytes each, so runs of short texts
  // are interrupted by texts of 128 bytes or more.
  const texts = Array.from({ length: 70_000 }, (_, i) => [`${i}${i % 100 ? '' : '仙'.repeat(i % 300)}`]);
  expect(bin2json(json2bin(texts)).join()).toBe(texts.join());
});

it('shares texts between documents', () => {
  const pool = new BinJsonStringPool();
  const out = new ByteArray();
  BinJsonUtil.json2bin(['a', 'b'], out, pool);
  BinJsonUtil.json2bin({ b: 'c' }, out, pool);
  // The second document refers to "b" by its old index 1, and "c" gets the next index, 2.
  expect(hex(out.bytes)).toBe('0002130200010002150101' + '0C02');
  out.position = 0;
  // The reader looks texts up by position, so the keys must come in index order.
  const texts = [...pool.pool.keys()];
  expect(BinJsonUtil.readFullJson(out, texts)).toEqual(['a', 'b']);
  expect(BinJsonUtil.readFullJson(out, texts)).toEqual({ b: 'c' });
});

it('skips bytes with an unknown meaning', () => {
  expect(bin2json(fromHex('0007 00 10 02 FF 18'))).toEqual([undefined, true]);
  // Index 7 does not exist: as a text it gives undefined, as a decimal NaN.
  expect(bin2json(fromHex('0002 00 10 02 0C07 0A07'))).toEqual([undefined, Number.NaN]);
});

it('reads damaged bytes as a value or throws one error', () => {
  const whole = json2bin({ list: [1, -2, 'x', { deep: [0.5, null] }], 7: '仙人', names: ['a', 'b'] });
  const damaged = fc.oneof(
    fc.uint8Array({ maxLength: 200 }),
    fc.tuple(fc.nat(whole.length - 1), fc.nat(255)).map(([at, byte]) => whole.with(at, byte)),
  );
  fc.assert(
    fc.property(damaged, (bytes) => {
      try {
        bin2json(bytes as Uint8Array<ArrayBuffer>);
      } catch (error) {
        expect(error).toBeInstanceOf(RangeError);
      }
    }),
    { numRuns: 2000 },
  );
  // The value ends exactly with the last byte, so every shorter piece must fail.
  for (let length = 0; length < whole.length; length++)
    expect(() => bin2json(whole.slice(0, length))).toThrow('End of data');
  // The huge count must be refused before an array of that size is allocated.
  expect(() => bin2json(fromHex('0002 00 11 FFFFFFFF7F 01'))).toThrow('End of data');
  // Each 1001 is an array with one element. The reader recurses for each level, and a stack
  // overflow in V8 is a RangeError too.
  expect(() => bin2json(fromHex(`0002 00 ${'1001'.repeat(100_000)}`))).toThrow(RangeError);
});
