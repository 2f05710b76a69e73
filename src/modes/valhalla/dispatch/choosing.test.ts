/*
 * Checks the pure rules for errands without a server or windows: which heroes the automatic
 * selection adds, and when a team is refused. Small builders supply ordinary heroes and errands,
 * so that each case states just the values it depends on.
 */
import { describe, expect, test } from 'vitest';
import { choose, type Errand, type Helper, Refused, refusalOf } from './choosing';

const hero = (id: number, rate: number, others: Partial<Helper> = {}): Helper => ({
  ...{ id, rate, level: 1, quality: 3, element: 1 },
  ...others,
});
const errand = (heroNum: number, baseSuccess: number, conditions: Errand['conditions'] = {}): Errand => ({
  heroNum,
  baseSuccess,
  conditions,
});

describe('the automatic selection of heroes takes', () => {
  // The target is 10000. With a base of 4000 the need is 6000 and nobody is sufficient alone, so
  // 4500 joins, then 2500, and the need falls to -1000. In the case with elements 1 and 2, hero 2
  // meets the first, nobody has the second, and the selection ends there although places are free.
  const cases: [why: string, Errand, Helper[], chosen: number[], result: number[]][] = [
    [
      'the weakest hero who is sufficient alone',
      errand(2, 6000),
      [hero(1, 3000), hero(2, 4500), hero(3, 5000)],
      [],
      [2],
    ],
    [
      'otherwise the strongest heroes until success is certain',
      errand(3, 4000),
      [hero(1, 1000), hero(2, 4500), hero(3, 2500), hero(4, 1500)],
      [],
      [2, 3],
    ],
    [
      'a hero who meets two conditions before stronger ones',
      errand(2, 9000, { type: [2, 0], quality: 4 }),
      [hero(1, 3000, { element: 2 }), hero(2, 1000, { element: 2, quality: 5 }), hero(3, 4000, { quality: 5 })],
      [],
      [2],
    ],
    [
      'a weaker hero if only he meets the condition',
      errand(1, 9000, { level: 20 }),
      [hero(1, 3000), hero(2, 1000, { level: 20 })],
      [],
      [2],
    ],
    [
      'no further heroes if a condition cannot be met',
      errand(3, 1000, { type: [1, 2], quality: 4 }),
      [hero(1, 500), hero(2, 500, { quality: 6 })],
      [],
      [2],
    ],
    [
      'no busy heroes, and keeps those selected by the player',
      errand(2, 1000),
      [hero(1, 9000, { isBusy: true }), hero(2, 100), hero(3, 200)],
      [2],
      [2, 3],
    ],
  ];
  // The order matters in this comparison: heroes chosen by the player come first, then the added
  // ones in the order they joined.
  test.each(cases)('%s', (_why, task, heroes, chosen, result) => {
    expect(choose(task, heroes, chosen)).toEqual(result);
  });
});

test('heroes can be sent if they exactly meet the conditions', () => {
  const task = errand(2, 3000, { type: [2], quality: 4, level: 10 });
  // Neither hero meets all conditions alone. Together they do, and 3000 + 1500 + 1500 gives
  // exactly the 6000 required by default.
  const [both, skilled] = [hero(1, 1500, { element: 2, quality: 4 }), hero(2, 1500, { level: 10 })];
  const refused = (heroes: Helper[], least = 6000) => refusalOf(task, heroes, least);
  expect(refused([both, skilled])).toBeUndefined();
  expect(refused([both, skilled], 6001)).toBe(Refused.Hopeless);
  // Nobody, a missing level, the same hero twice, three heroes for two places, and a busy hero.
  // The minimum of 0 rules out the probability as the reason.
  for (const heroes of [[], [both], [both, both], [both, skilled, hero(3, 9000)], [both, { ...skilled, isBusy: true }]])
    expect(refused(heroes, 0)).toBe(Refused.Unfit);
});
