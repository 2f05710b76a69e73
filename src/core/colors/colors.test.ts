/*
 * Checks the colour conversions in both directions, the limits, and the hexadecimal texts.
 */
import { expect, test } from 'vitest';
import { Color, ColorRGB } from './colors';

test('colours are converted to values from 0 to 1 and back', () => {
  expect(ColorRGB.numberToRgb(0xb40000)).toEqual({ r: 180 / 255, g: 0, b: 0 });
  // 255 × 0.5 = 127.5 is truncated to 127, which is 0x7f.
  expect(ColorRGB.rgbToNumber(1, 0.5, 0)).toBe(0xff7f00);
  expect(ColorRGB.stringToRgb('#ff0000')).toEqual(ColorRGB.stringToRgb('ff0000'));
  // Red would be 1.25 and is limited to 1.
  expect(new ColorRGB(0.75, 0.25, 0).add(0.5, 0.5, 0.5)).toEqual(new ColorRGB(1, 0.75, 0.5));
  for (const color of [0, 1, 0x010203, 0xffffff]) expect(new ColorRGB().setFromNumber(color).toNumber()).toBe(color);
});

test('colours in texts have no leading zeros', () => {
  expect([Color.GetStr(Color.Green), Color.GetStr()]).toEqual(['0xff00', '0x0']);
  // 0x00a5ff loses its two leading zeros.
  expect(Color.getFlowStr('x', Color.NameBlue)).toBe('<font color=#a5ff>x</font>');
});
