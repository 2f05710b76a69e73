/*
 * Adds an activity with growing cards to the tables from events.ts. Its level rows come from
 * parallel lists of rates and counts.
 */
import type { CardLevelRow } from '../../src/activity/base/tables';
import { growingCards } from '../cards/growing';
import { fromLevel } from '../systems';
import { eventTables } from './events';

const CARD = 801;

/** More and more is asked for the next level. */
const levels = (rates: number[], counts: number[], unit: number): Record<number, CardLevelRow> =>
  Object.fromEntries(
    rates.map((rate, i) => [i + 1, { level: i + 1, rate, count: counts[i] ?? 0, consume: unit * i * (i + 1) }]),
  );

/**
 * ActivityConfig is spread again inside its own key, because the later key replaces the whole
 * earlier one.
 */
export const tables = {
  ...eventTables,
  ActivityConfig: {
    ...eventTables.ActivityConfig,
    [CARD]: { id: CARD, activityType: 8, conditions: fromLevel(10) },
  },
  Activity8Config: {
    [CARD]: { 1: levels([2, 4, 6, 8, 10, 12], [5, 8, 12, 16, 20, 30], 50), 2: levels([5, 8, 12, 16, 20, 25], [], 100) },
  },
  Activity8TypeConfig: {
    [CARD]: Object.fromEntries(growingCards.map(({ id }, i) => [i + 1, { rechargeId: id }])),
  },
};
