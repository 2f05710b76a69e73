import fc from 'fast-check';
import { expect, it } from 'vitest';
import { ByteArray } from '../../engine/bytes/ByteArray';
import { BinJsonStringPool, BinJsonUtil, bin2json, json2bin } from '.';

const hex = (bytes: Uint8Array): string => Buffer.from(bytes).toString('hex').toUpperCase();
const fromHex = (text: string): Uint8Array<ArrayBuffer> => Uint8Array.from(Buffer.from(text.replaceAll(' ', ''), 'hex'));

it('writes the agreed bytes', () => {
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
    [{ n: 2.5, s: '2.5', 5: [true, ''], z: '仙' }, '0002 06 0135 016E 03322E35 0173 017A 03E4BB99 15040010 02180B010A02030C02040C05'],
  ];
  for (const [value, bytes] of documents) expect(hex(json2bin(value))).toBe(bytes.replaceAll(' ', ''));
});
