import { expect, test } from 'vitest';
import { featureWith } from '../../src/core/modules/feature';
import { registry } from '../../src/core/modules/registry';
import * as features from '../../src/features';
import type { AssetsRow } from '../../src/ui/rows';
import { gather } from '../../tools/build/gather';

/** Closes all windows. */
const TO_MAP = 1;
/** Ways of the gallery for developers. */
const SAMPLES = 990_001;

test('every source of an item has a name and leads to a window', async () => {
  const { tables, texts } = await gather();
  registry.add(features);
  const ways = tables.ItemWayConfig as Record<number, { name: number; sceneId: number }>;
  const items = Object.values(tables.AssetsConfig as Record<number, AssetsRow>);
  const unknown = new Set(items.flatMap(({ itemWay = [] }) => itemWay.filter((way) => !texts[ways[way]?.name])));
  expect([...unknown]).toEqual([]);
  const lost = Object.entries(ways).filter(
    ([way, { sceneId }]) => Number(way) < SAMPLES && sceneId !== TO_MAP && !featureWith('jumps', sceneId),
  );
  expect(lost.map(([way, { name }]) => `${texts[name]} (${way})`)).toEqual([]);
});
