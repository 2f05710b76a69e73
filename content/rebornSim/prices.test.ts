/*
 * Checks the balance of the finished tables: within an event, each option with a cost must score
 * higher than every free one.
 */
import { expect, test } from 'vitest';
import { records } from '../../src/core/config/rows';
import type { SomeTables } from '../../src/modes/rebornSim/rules';
import { tables as content } from './tables';

test('an option that costs jade brings more than each free one beside it', () => {
  const tables = content as unknown as Required<SomeTables>;
  const scoreOf = (option: number): number =>
    (tables.RebornSimEventConfig[option]?.rewards ?? []).reduce(
      (sum, [, id, value]) => sum + value * (tables.RebornSimAttrConfig[id]?.score ?? 0),
      0,
    );
  const costs = (option: number): boolean => !!tables.RebornSimEventButtonConfig[option]?.consume;
  let paid = 0;
  for (const { typeValue: options = [] } of records(tables.RebornSimEventButtonConfig)) {
    // Without free options this is -Infinity, and any paid option passes.
    const free = Math.max(...options.filter((option) => !costs(option)).map(scoreOf));
    for (const option of options.filter(costs)) {
      expect(scoreOf(option), `option ${option}`).toBeGreaterThan(free);
      paid++;
    }
  }
  // Keeps the test from passing when no option has a cost.
  expect(paid).toBeGreaterThan(0);
});
