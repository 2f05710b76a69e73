import { expect, it } from 'vitest';
import { bin2json, json2bin } from '.';

const hex = (bytes: Uint8Array): string => Buffer.from(bytes).toString('hex').toUpperCase();

it.each([
  [{ a: 1 }, '00020101611501000601'],
  [[1, -2, 300], '0002001203 0142AC04'],
  [{}, '00020014'],
  [null, '00020000'],
  [
    { n: 2.5, s: '2.5', 5: [true, ''], z: '仙' },
    '0002060135016E03322E350173017A03E4BB9915040010 02180B010A02030C02040C05',
  ],
])('%j', (value, bytes) => {
  expect(hex(json2bin(value))).toBe(bytes.replaceAll(' ', ''));
  expect(bin2json(json2bin(value))).toEqual(value);
});
