/*
 * Checks the gathered tables as a whole: items that are asked for as a cost must say where they
 * come from, and the sources must have a name and a place to go.
 */
import { expect, test } from 'vitest';
import { Item } from '../../src/core/ids';
import { featureWith } from '../../src/core/modules/feature';
import { registry } from '../../src/core/modules/registry';
import * as features from '../../src/features';
import type { AssetsRow, Stack } from '../../src/ui/rows';
import { gather } from '../../tools/build/gather';
import { TO_BOX } from '../tasks/guides';

/** Ways of the gallery for developers. */
const SAMPLES = 990_001;

/** All items that are asked for anywhere below a column for costs. */
function pricesIn(value: unknown, isCost = false): number[] {
  // `typeof null` is also 'object', hence the second check.
  if (typeof value !== 'object' || !value) return [];
  const { id, count } = value as Partial<Stack>;
  // Once a column name contains one of these words, everything below it counts as a cost. In
  // `cost: [{ id: 7, count: 5 }]` the stack sits under the key 0, and is found because the flag is
  // passed down.
  const deeper = Object.entries(value).flatMap(([column, part]) =>
    pricesIn(part, isCost || /cost|consume|price/i.test(column)),
  );
  return isCost && id && count ? [id, ...deeper] : deeper;
}

test('every item that something costs has a source', async () => {
  const { tables } = await gather();
  const items = tables.AssetsConfig as Record<number, AssetsRow | undefined>;
  const unknown = pricesIn(tables).filter((id) => items[id] && !items[id].itemWay?.length);
  // The comparison is exact, so the test also fails if guild merit is given a source.
  expect([...new Set(unknown)], 'guild merit comes from everything that helps the guild').toEqual([Item.GuildMerit]);
});

test('every source of an item has a name and leads to a window', async () => {
  const { tables, texts } = await gather();
  registry.add(features);
  const ways = tables.ItemWayConfig as Record<number, { name: number; systemId?: number; sceneId: number }>;
  const items = Object.values(tables.AssetsConfig as Record<number, AssetsRow>);
  // An id without a row and a row whose text is missing both end as an undefined text, so one
  // check reports either.
  const unknown = new Set(items.flatMap(({ itemWay = [] }) => itemWay.filter((way) => !texts[ways[way]?.name])));
  expect([...unknown]).toEqual([]);
  const lost = Object.entries(ways).filter(
    ([way, { systemId, sceneId }]) =>
      Number(way) < SAMPLES && systemId && sceneId !== TO_BOX && !featureWith('jumps', sceneId),
  );
  expect(lost.map(([way, { name }]) => `${texts[name]} (${way})`)).toEqual([]);
});
