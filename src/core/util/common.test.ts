/*
 * Compares number formats, bit flags, copying, weighted choice and plane geometry with fixed
 * expected values. The tests share global state: the unit words are set again before each test,
 * and the language returns to Chinese afterwards, because one test switches it to English. The
 * geometry tests share two points, so the tested functions must not change their arguments.
 */
import { afterEach, beforeEach, describe, expect, test } from 'vitest';
import { AppInfo } from '../../launcher/app/AppInfo';
import { GameModules } from '../modules/GameModules';
import { Bezier } from './Bezier';
import { CommonUtils } from './CommonUtils';
import { DirUtil } from './DirUtil';

beforeEach(() => {
  const LanguageConfig = { 30020170: { cn: '万' }, 30020171: { cn: '亿' }, 30020322: { cn: '兆' } };
  Object.assign(GameModules.Config, { LanguageConfig });
});
afterEach(() => {
  AppInfo.lang = 'cn';
});

describe('short forms of numbers', () => {
  // Shortening starts at 100000 and cuts off instead of rounding: 129999999 becomes 1.29亿 and
  // 129.99M. A negative number keeps its digits, and undefined gives an empty text.
  test.each([
    [99999, '99999', '99999'],
    [100000, '10万', '100K'],
    [123456, '12.3万', '123.4K'],
    [999999, '99.9万', '999.9K'],
    [1234567, '123.4万', '1.23M'],
    [115000000, '1.14亿', '115M'],
    [129999999, '1.29亿', '129.99M'],
    [1e12, '1兆', '1000000M'],
    [-200000, '-200000', '-200000'],
    [undefined, '', ''],
  ])('%d is shortened to %s, in English to %s', (value, chinese, english) => {
    expect(CommonUtils.overLength(value)).toBe(chinese);
    AppInfo.lang = 'en';
    expect(CommonUtils.overLength(value)).toBe(english);
  });

  // This form rounds to two decimals, but the unit is chosen before rounding: 99999999 is just
  // below 1亿, so it becomes 10000.00万.
  test.each([
    [999999, '999999'],
    [1000000, '100.00万'],
    [1001250, '100.13万'],
    [1234567, '123.46万'],
    [99999999, '10000.00万'],
    [123456789, '1.23亿'],
  ])('combat power %d is rounded to %s', (value, text) => {
    expect(CommonUtils.overLengthPower(value)).toBe(text);
  });
});

test('flags in 32-bit numbers', () => {
  expect(CommonUtils.uintToVecBool(2147483648, 40).indexOf(true)).toBe(31);
  // Entries 0, 2 and 31 give 1 + 4 + 2147483648 = 2147483653. The last `true` is entry 32, which
  // no longer fits and does not count.
  expect(CommonUtils.vecBoolToUint([1, false, true, ...Array(28).fill(false), true, true])).toBe(2147483653);
  expect(CommonUtils.vecBoolToUint(null)).toBe(0);
});

test('copied members are independent of their source and do not change the prototype', () => {
  const target = { kept: 1 };
  // JSON.parse creates an own member called "__proto__", whereas an object literal would set the
  // prototype.
  const source = JSON.parse('{"list": [[1]], "__proto__": {"admin": true}}');
  CommonUtils.CopyTo(source, target);
  source.list[0][0] = 2;
  expect(target).toMatchObject({ kept: 1, list: [[1]] });
  expect((target as { admin?: boolean }).admin).toBeUndefined();
});

test('an index is chosen by weight', () => {
  // Index 3 has a chance of 1 in 4, so 300 draws practically cannot miss it. A weight of 0 must
  // not be drawn.
  const drawn = new Set(Array.from({ length: 300 }, () => CommonUtils.RandomIdxByWeight([0, 3, 0, 1])));
  expect([...drawn].sort()).toEqual([1, 3]);
  expect(CommonUtils.RandomIdxByWeight([])).toBe(0);
  const few = Array.from({ length: 300 }, () => CommonUtils.RandomIdxByWeight([0.5, 0.5]));
  expect(new Set(few)).toEqual(new Set([0, 1]));
});

describe('geometry', () => {
  const [o, right] = [
    { x: 0, y: 0 },
    { x: 10, y: 0 },
  ];

  test('a line intersects a circle where it enters and where it leaves', () => {
    // The last argument is the squared radius: 25 gives crossings at -5 and 5, while a line at y =
    // 6 misses the circle.
    const meets = (from: number, to: number, y = 0) =>
      CommonUtils.LineInterCircle({ x: from, y }, { x: to, y }, o, 25).map(({ x }) => x);
    expect([meets(-10, 10), meets(10, -10), meets(0, 10), meets(-10, 10, 6), meets(1, 1)]).toEqual([
      [-5, 5],
      [5, -5],
      [5],
      [],
      [],
    ]);
  });

  test('the border of an area belongs to the area', () => {
    const area = [o, right, { x: 10, y: 10 }];
    const inside = (x: number, y: number) => CommonUtils.PointInPolygon({ x, y }, area);
    // (5, 5) lies on the slanted side, (0, 0) is a corner and (10, 5) lies on the right side.
    expect([inside(0, 0), inside(5, 5), inside(8, 2), inside(2, 8), inside(10, 5)]).toEqual([
      true,
      true,
      true,
      false,
      true,
    ]);
  });

  test('angles, rotations and points on a path', () => {
    expect(CommonUtils.GetTrunAngle(right, { x: 0, y: 5 })).toBeCloseTo(90, 4);
    expect(CommonUtils.GetTrunAngle(right, { x: 0, y: -5 })).toBeCloseTo(-90, 4);
    expect(CommonUtils.RotatePoint(right, o, 90).y).toBeCloseTo(10, 4);
    expect(CommonUtils.GetLinePoint(o, right, 4)).toEqual({ x: 4, y: 0 });
    expect(CommonUtils.GetLinePoint(o, o, 4)).toEqual(o);
  });

  test.each([
    [-90, 1],
    [0, 3],
    [90, 3],
    [180, 5],
    [-135, 7],
  ])('an angle of %i degrees has direction code %i', (degrees, code) => {
    expect(DirUtil.Gngle2dir(degrees)).toBe(code);
  });

  test('opposite and mirrored directions', () => {
    expect([DirUtil.DirOpposit(5), DirUtil.Get5DirBy8Dir(6)]).toEqual([1, 2]);
    const { x, y } = DirUtil.GetGridByDir(0, 2);
    expect([Math.round(x), y]).toEqual([0, 128]);
  });

  test('curves start and end at their given points', () => {
    const points = [o, { x: 0, y: 10 }, { x: 10, y: 10 }, right] as const;
    const curve = new Bezier(...points);
    const out = { x: 0, y: 0 };
    // At 0.5 the four points weigh 1, 3, 3 and 1 eighths: x = (30 + 10) / 8 = 5, y = (30 + 30) / 8
    // = 7.5. The spread copies each result, because the calls share `out`.
    expect([0, 0.5, 1].map((t) => ({ ...curve.Get(t, out) }))).toEqual([o, { x: 5, y: 7.5 }, right]);
    expect(Bezier.PointOnQuadraticBezier([o, { x: 5, y: 10 }, right], 0.5, out)).toEqual({ x: 5, y: 5 });
  });
});
