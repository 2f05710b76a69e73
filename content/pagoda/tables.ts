import type { LayerRow } from '../../src/activity/pagoda/rows';
import { Item, numbered, stack, type Thing } from '../kit';
import { soldBy } from '../shop/goods';
import { fromLevel } from '../systems';
import { titleOf } from '../wardrobe/decorations';
import { LOT, offers } from './offers';
import { DESCRIPTION, FALLS, NAME, RISES, WAY } from './texts';

const KIND = 23;
/** By day and by night: they come in turns. */
const [DAY, NIGHT] = [2301, 2302];
const GIFTS = 2303;
const ACTIVITY_WAY = -100;
const TITLE = 10_157;

/** What lies on each layer, how likely it is, and how much of it there is where that has an end. */
const layers: (readonly [item: number, count: number, weight: number, limit?: number])[][] = [
  [
    [Item.Gold, 800, 30],
    [Item.BoxKey, 3, 25],
    [Item.Haste, 2, 20],
    [Item.Feather, 1, 15],
    [Item.Jade, 15, 10],
  ],
  [
    [Item.Gold, 1500, 28],
    [Item.BoxKey, 6, 25],
    [Item.Haste, 4, 20],
    [Item.Dye, 2, 15],
    [Item.Jade, 30, 12],
  ],
  [
    [Item.BoxKey, 12, 30],
    [Item.Dye, 4, 22],
    [Item.KingFeather, 1, 20],
    [Item.SkillBook, 1, 16],
    [Item.Jade, 60, 12],
  ],
  [
    [Item.KingFeather, 2, 28],
    [Item.SpiritCrystal, 8, 24],
    [Item.Silk, 1, 20],
    [Item.Jade, 120, 18],
    [LOT, 5, 10, 5],
  ],
  [
    [Item.Silk, 4, 34],
    [Item.Jade, 300, 30],
    [Item.SpiritCrystal, 30, 20],
    [LOT, 12, 11, 3],
    [TITLE, 1, 5, 1],
  ],
];
/** No two layers share a key. */
const keyOf = (layer: number, place: number): number => 100 * (layer + 1) + place + 1;
const layerRows = numbered(
  layers.map((things, layer): LayerRow => {
    const rewards = things.map(([id, count, weight], i) => [keyOf(layer, i), { id, count, weight }]);
    return { index: layer + 1, rewards: Object.fromEntries(rewards) };
  }),
);
const itemCount = Object.fromEntries(
  layers.flatMap((things, layer) => things.flatMap(([, , , limit], i) => (limit ? [[keyOf(layer, i), limit]] : []))),
);

const once: [score: number, thing: Thing][] = [
  [5, [Item.BoxKey, 20]],
  [10, [LOT, 1]],
  [20, [Item.Jade, 80]],
  [35, [LOT, 3]],
  [50, [Item.KingFeather, 3]],
  [70, [Item.Jade, 200]],
  [90, [LOT, 5]],
  [120, [Item.Silk, 6]],
];
const again: [score: number, thing: Thing][] = [
  [30, [Item.BoxKey, 40]],
  [60, [LOT, 3]],
  [90, [Item.Jade, 150]],
  [120, [Item.Silk, 3]],
];
const steps = (rows: typeof once) => numbered(rows.map(([score, thing]) => ({ score, rewards: [stack(...thing)] })));
const both = <Row>(row: (id: number) => Row) => ({ [DAY]: row(DAY), [NIGHT]: row(NIGHT) });

const things = [
  { id: LOT, icon: 'item_pagoda_lot', quality: 5, itemWay: [DAY, GIFTS] },
  { id: TITLE, icon: 'item_pagoda_title', quality: 7, type: 10, param: TITLE },
].map((row, i) => ({ type: 1, ifShow: 1, name: NAME + i, desc: DESCRIPTION + i, ...row }));

export const tables = {
  ActivityConfig: both((id) => ({
    id,
    activityType: KIND,
    conditions: fromLevel(9),
    when: { from: id === DAY ? 8 : 22, days: 5, pause: 23 },
  })),
  Activity23Config: both(() => layerRows),
  Activity23TypeConfig: both((id) => ({
    skin: id === DAY ? 1 : 2,
    diamondCost: 40,
    itemCount,
    rises: RISES,
    falls: FALLS,
    finds: [{ id: LOT, rate: 70 }],
  })),
  ActivityScoreConfig: both(() => ({ 1: steps(once), 2: steps(again) })),
  ActivityShopConfig: both(() => soldBy(offers)),
  AssetsConfig: Object.fromEntries(things.map((row) => [row.id, row])),
  ...titleOf(TITLE, 'title_pagoda', { 1: 600, 2: 70 }),
  ItemWayConfig: Object.fromEntries(
    [DAY, GIFTS].map((id, i) => [id, { name: WAY + i, systemId: ACTIVITY_WAY, sceneId: id, value: KIND }]),
  ),
};
