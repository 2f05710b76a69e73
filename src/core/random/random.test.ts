/*
 * Compares the number generators and the math helpers with fixed results. Seeded draws are checked
 * as exact sequences, so a change in the arithmetic, or in how many numbers one call draws, breaks
 * them. Draws without a seed are checked by their set of values, their frequency or a nearly
 * certain outcome.
 */
import { describe, expect, test, vi } from 'vitest';
import { MathEx, MathUtils } from './MathUtils';
import { RandomSure, SeededRandom } from './SeededRandom';

const first = (count: number, draw: () => number) => Array.from({ length: count }, draw);
const words = (random: SeededRandom) => (random as unknown as { m_z: number[] }).m_z;

describe('seeded random numbers equal those of the server', () => {
  // Each row holds a seed, the four state words and the first draws. Seeds 0 and -5 count as 1,
  // whose first word is 16807 * 1. Seed 2147483647 makes each step 0, which leaves the minimum
  // words 2, 8, 16 and 128. The last seed exceeds the modulus, so its first word stays negative
  // until `next` makes it unsigned.
  test.each([
    [1, [16807, 282475249, 1622650073, 984943658], [1607219994, 490016870, 1932066980]],
    [0, [16807, 282475249, 1622650073, 984943658], [1607219994]],
    [-5, [16807, 282475249, 1622650073, 984943658], [1607219994]],
    [12345, [207482415, 1790989824, 2035175616, 77048696], [553251599, 240615220]],
    [2024, [34017368, 499253874, 741251489, 661139376], [308838748, 490528732, 251200113]],
    [2147483647, [2, 8, 16, 128], []],
    [1734700000000, [-34887320091, 2041141123, 1555077083, 1304549991], [958221251, 1112760938, 137021459]],
  ])('for seed %i', (seed, state, draws) => {
    const random = new SeededRandom(seed);
    // Must come before the draws, since `next` overwrites the state words in place.
    expect([...words(random)]).toEqual(state);
    expect(first(draws.length, () => random.next())).toEqual(draws);
  });

  test('ranges and list elements', () => {
    const random = new SeededRandom(1);
    expect(first(3, () => random.nextVal())).toEqual([0.7484, 0.2281, 0.8996]);
    random.reset(2024);
    expect(first(5, () => random.nextVal(5, 15))).toEqual([6, 7, 6, 12, 9]);
    random.reset(2024);
    // The list shrinks with each pick: 8 * 0.1438 gives index 1, "b", then 7 * 0.2284 gives index
    // 1 of the rest, "c".
    expect(random.RandomArrayWithSeed([...'abcdefgh'], 8).join('')).toBe('bcagedhf');
    random.reset(1.5);
    expect(words(random)[0]).toBe(25210);
  });

  test('the highest random number selects the last element of a list', () => {
    const random = new SeededRandom(1);
    // The highest number divided by 2147483647 is exactly 1, so the index equals the length of the
    // list and has to be lowered to the last element.
    vi.spyOn(random, 'next').mockReturnValue(2147483647);
    expect(random.RandomArrayWithSeed(['a', 'b'], 2)).toEqual(['b', 'a']);
  });
});

test('the random generator of the idle map', () => {
  const random = new RandomSure();
  expect(random.random(5, 10)).toBe(6.056605795610425);
  random.setSeed(1);
  expect(first(2, () => random.random(0, 100))).toEqual([25.119170096021946, 54.53317901234568]);
  random.setSeed(-7);
  // `%` keeps the sign of a negative seed. The seed is read before the draw, which changes it to
  // -15810; -15810 / 233280 * 100 gives -6.777.
  expect([random.seed, random.random(0, 100)]).toEqual([-7, -6.777263374485597]);
  random.setSeed(20240601);
  expect(random.seed).toBe(178521);
  expect(first(2, () => random.random(10, 20))).toEqual([19.403206447187927, 11.336376886145406]);
});

test('records are chosen by weight without repetition', () => {
  const heavy = { id: 1, weight: 1e9 };
  const list: { id: number; weight?: number }[] = [{ id: 0 }, heavy, { id: 2, weight: 1 }];
  const random = SeededRandom.instance;
  // The first record weighs 0 and is chosen only if the drawn number is 0, a chance of about one
  // in a billion.
  expect(random.RandomArrayWithWeight(list, 1)).toEqual([heavy]);
  expect(random.RandomArrayWithWeight(list, 3)).toBe(list);
  expect(new Set(random.RandomArrayWithWeight([...list, { id: 3, weight: 5 }], 3)).size).toBe(3);
});

test('random numbers stay within their limits and include both', () => {
  const drawn = (draw: () => number) => [...new Set(first(500, draw))].sort((a, b) => a - b);
  expect(drawn(() => MathEx.random(2, 5))).toEqual([2, 3, 4]);
  expect(drawn(() => MathEx.random(3))).toEqual([0, 1, 2]);
  expect(drawn(() => MathUtils.limitInteger(-1, 1))).toEqual([-1, 0, 1]);
  expect(drawn(MathUtils.GetRandomSign)).toEqual([-1, 1]);
  expect(MathUtils.RandomArr(3, 6, 4).sort()).toEqual([3, 4, 5, 6]);
  expect(MathUtils.RandomArr(3, 6, 5)).toEqual([]);
});

describe('geometry', () => {
  const square = [
    { x: 0, y: 0 },
    { x: 10, y: 0 },
    { x: 10, y: 10 },
    { x: 0, y: 10 },
  ];

  test.each([
    [{ x: 5, y: 5 }, true],
    [{ x: 11, y: 5 }, false],
    [{ x: 5, y: -1 }, false],
  ])('point %o lies inside a square: %s', (point, inside) => {
    expect(MathUtils.IsInPolygon(point, square)).toBe(inside);
    expect(MathUtils.IsInPolygon(point, [...square].reverse())).toBe(inside);
  });

  test('paths and sectors', () => {
    const out = { x: 0, y: 0 };
    expect({ ...MathUtils.VectorExtension(0, 0, 30, 40, 10, out) }).toEqual({ x: 36, y: 48 });
    expect({ ...MathUtils.Lerp(0, 0, 10, 20, 1.5, out) }).toEqual({ x: 10, y: 20 });
    expect({ ...MathUtils.Normalize(0.000005, 0, out) }).toEqual({ x: 0, y: 0 });
    expect(MathUtils.GetPosByTwoPoint(0, 0, 10, -10, 4, 1)).toEqual({ x: 2, y: -3 });
    expect([MathUtils.Clamp(5, 10, 0), MathUtils.ClampLimit(5, 10, 0)]).toEqual([10, true]);
    const sector = (x: number, y: number) => MathUtils.IsPointInSector({ x, y }, { x: 0, y: 0 }, 90, 45);
    // The sector reaches 45 degrees to each side of 90: (4, 5) is 38.7 degrees off and inside, (6,
    // 5) is 50.2 degrees off and outside.
    expect([sector(0, 5), sector(4, 5), sector(6, 5), sector(0, -5)]).toEqual([true, true, false, false]);
  });

  test('values of a record keep their order if it is defined', () => {
    const record = { a: { n: 2 }, b: { n: 10 }, c: { n: 1 } };
    // The order is numeric: compared as text, 2 would come before 10 here.
    expect(MathUtils.GetArray(record, 'n', false).map(({ n }) => n)).toEqual([10, 2, 1]);
    expect(MathUtils.GetArray({ a: null, b: { n: 1 } }, 'n')).toEqual([null, { n: 1 }]);
    expect(MathUtils.GetArray(null)).toEqual([]);
  });
});

test('records are chosen in proportion to their weights, also small ones', () => {
  const list = [1, 2, 3].map((id) => ({ id, weight: id === 3 ? 2 : 1 }));
  const counts = [0, 0, 0];
  for (let i = 0; i < 4000; i++) counts[MathUtils.GetRandomValueByIdAndWeight(list) - 1]++;
  // A limit of 200 is over six standard deviations (about 27 and 32), so chance alone hardly ever
  // fails the test.
  for (const [i, expected] of [1000, 1000, 2000].entries()) expect(Math.abs(counts[i] - expected)).toBeLessThan(200);
});
