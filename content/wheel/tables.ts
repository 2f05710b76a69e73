import { Item } from '../kit';
import { eachRound, fromLevel } from '../systems';

const [EVENT, KIND] = [2801, 28];

/** The cost of each spin, and the multipliers around the wheel. */
const COSTS = [50, 100, 150, 250, 400, 600, 800, 1000];
const FACTORS = [1.2, 1.8, 1.1, 2.5, 1.3, 1.5, 1.15, 3.5];
/** The amounts in yuan that each unlock another spin. The first spin is for everyone. */
const STEPS = [0, 6, 30, 68, 128, 198, 328, 648];

const pictureOf = (factor: number): number => 1 + Number(factor > 1.4) + Number(factor > 2);

export const tables = {
  ActivityConfig: {
    [EVENT]: { id: EVENT, activityType: KIND, conditions: fromLevel(8), when: eachRound(50, 5) },
  },
  Activity28Config: {
    [EVENT]: Object.fromEntries(
      COSTS.map((cost, i) => [
        i + 1,
        {
          turn: i + 1,
          cost: { id: Item.Jade, count: cost },
          rewards: FACTORS.map((factor) => ({
            id: Item.Jade,
            count: Math.round(cost * factor),
            show: pictureOf(factor),
          })),
        },
      ]),
    ),
  },
  Activity28CountConfig: { [EVENT]: Object.fromEntries(STEPS.map((value) => [value, { value, times: 1 }])) },
};
