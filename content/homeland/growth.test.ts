/*
 * Checks that a home owning each building at its maximum stars collects enough of each attribute
 * to reach the last row of that attribute's table.
 */
import { expect, test } from 'vitest';
import { records } from '../../src/core/config/rows';
import { BuildingAttr } from '../../src/modes/homeland/HomelandConst';
import { homeAttribute, maxStars } from '../../src/modes/homeland/rules';
import { builtTables } from '../../tools/build/tables';

test('decorations with all their stars are enough for the last level of the home and of its attributes', () => {
  const tables = builtTables() as Parameters<typeof homeAttribute>[0];
  const ids = records(tables.HomelandBuildingConfig).map(({ id }) => id);
  // Gives each building id its highest star count, standing for a fully grown collection.
  const complete = Object.fromEntries(ids.map((id) => [id, maxStars(tables, id)]));
  // HomelandLevelConfig closes with an exp of 0, so comparing against the final entry would let
  // that check pass whatever the buildings give.
  const steps: [BuildingAttr, number[]][] = [
    [BuildingAttr.PROSPEROUS, records(tables.HomelandLevelConfig).map(({ exp }) => exp)],
    [BuildingAttr.GEOMANCY, records(tables.HomelandStatueConfig).map(({ value }) => value)],
    [BuildingAttr.PRACTICAL, records(tables.HomelandPracticalityConfig).map(({ value }) => value)],
    [BuildingAttr.BEAUTILFUL, records(tables.HomelandBeautyConfig).map(({ value }) => value)],
  ];
  // The last level begins when the one before is complete.
  for (const [attribute, needed] of steps)
    expect(homeAttribute(tables, complete, attribute), BuildingAttr[attribute]).toBeGreaterThanOrEqual(needed.at(-2)!);
});
