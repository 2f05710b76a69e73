import type { LayerRow } from '../../src/activity/pagoda/rows';
import { BOOK, COIN, CRYSTAL, DYE, FEATHER, FEATHER_KING, HASTE, JADE, KEY, SILK, soldBy } from '../shop/goods';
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

type Thing = readonly [item: number, count: number];
const stack = ([id, count]: Thing) => ({ id, count });
const numbered = <Row>(rows: readonly Row[]): Record<number, Row> =>
  Object.fromEntries(rows.map((row, i) => [1 + i, row]));

/** What lies on each layer, how likely it is, and how much of it there is where that has an end. */
const layers: (readonly [item: number, count: number, weight: number, limit?: number])[][] = [
  [
    [COIN, 800, 30],
    [KEY, 3, 25],
    [HASTE, 2, 20],
    [FEATHER, 1, 15],
    [JADE, 15, 10],
  ],
  [
    [COIN, 1500, 28],
    [KEY, 6, 25],
    [HASTE, 4, 20],
    [DYE, 2, 15],
    [JADE, 30, 12],
  ],
  [
    [KEY, 12, 30],
    [DYE, 4, 22],
    [FEATHER_KING, 1, 20],
    [BOOK, 1, 16],
    [JADE, 60, 12],
  ],
  [
    [FEATHER_KING, 2, 28],
    [CRYSTAL, 8, 24],
    [SILK, 1, 20],
    [JADE, 120, 18],
    [LOT, 5, 10, 5],
  ],
  [
    [SILK, 4, 34],
    [JADE, 300, 30],
    [CRYSTAL, 30, 20],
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
  [5, [KEY, 20]],
  [10, [LOT, 1]],
  [20, [JADE, 80]],
  [35, [LOT, 3]],
  [50, [FEATHER_KING, 3]],
  [70, [JADE, 200]],
  [90, [LOT, 5]],
  [120, [SILK, 6]],
];
const again: [score: number, thing: Thing][] = [
  [30, [KEY, 40]],
  [60, [LOT, 3]],
  [90, [JADE, 150]],
  [120, [SILK, 3]],
];
const steps = (rows: typeof once) => numbered(rows.map(([score, thing]) => ({ score, rewards: [stack(thing)] })));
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
