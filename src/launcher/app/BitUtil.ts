import { decodeUtf8, encodeUtf8 } from '../../engine/bytes/utf8';

/** Functions for single bits of 32-bit numbers, and for converting texts to bytes. */
export const BitUtil = {
  /** Whether a bit is set. Always false for the sign bit. */
  Has: (value: number, bit: number): boolean => (value & (1 << bit)) > 0,
  Set: (value: number, bit: number, on: boolean): number =>
    on ? value | (1 << (bit % 256)) : value & ~(1 << (bit % 256)),
  encodeUTF8: encodeUtf8,
  decodeUTF8: decodeUtf8,
  UTF8ByteCount: (text: string): number => encodeUtf8(text).length,
  /** An incomplete surrogate pair becomes U+FFFD. */
  stringToCodePoints: (text: string): number[] =>
    Array.from(text, (char) => {
      const code = char.codePointAt(0)!;
      return code >= 0xd800 && code <= 0xdfff ? 0xfffd : code;
    }),
};
