import { Find, KNIFE, KNIVES, type LevelRow, LevelType, PLAQUE } from '../../src/activity/knives/rows';
import { Item } from '../kit';
import { soldBy } from '../shop/goods';
import { fromLevel } from '../systems';
import { titleOf } from '../wardrobe/decorations';
import { offers, TITLE } from './offers';
import { HELP, NAME, WAY } from './texts';

const EVENT = 2701;
const TO_EVENT = 902_701;
const ACTIVITY_WAY = -100;
/** So many levels belong together: the same rewards wait on all of them, until a great target ends them. */
const TOGETHER = 5;

type Things = [item: number, count: number][];

/** What lies behind the seven targets, and behind the great one. */
const groups: [seven: Things, great: Things][] = [
  [
    [
      [Item.Gold, 500],
      [Item.Feather, 2],
      [Item.Gold, 800],
      [Item.Haste, 1],
      [Item.BoxKey, 3],
      [PLAQUE, 1],
      [PLAQUE, 2],
    ],
    [
      [PLAQUE, 6],
      [Item.BoxKey, 20],
      [Item.Jade, 30],
    ],
  ],
  [
    [
      [Item.Gold, 600],
      [Item.Feather, 3],
      [Item.BoxKey, 2],
      [Item.Haste, 2],
      [Item.Dye, 1],
      [PLAQUE, 1],
      [PLAQUE, 2],
    ],
    [
      [PLAQUE, 8],
      [Item.Dye, 10],
      [Item.Jade, 40],
    ],
  ],
  [
    [
      [Item.Gold, 800],
      [Item.BoxKey, 2],
      [Item.BoxKey, 4],
      [Item.Haste, 2],
      [Item.KingFeather, 1],
      [PLAQUE, 1],
      [PLAQUE, 2],
    ],
    [
      [PLAQUE, 8],
      [Item.KingFeather, 4],
      [Item.Jade, 50],
    ],
  ],
  [
    [
      [Item.Gold, 1000],
      [Item.BoxKey, 4],
      [Item.Haste, 3],
      [Item.Dye, 2],
      [Item.KingFeather, 1],
      [PLAQUE, 2],
      [PLAQUE, 3],
    ],
    [
      [PLAQUE, 12],
      [Item.Silk, 3],
      [Item.Jade, 100],
    ],
  ],
];

const levels = groups.flatMap(([seven, great], group) =>
  Array.from({ length: TOGETHER }, (_, i): LevelRow => {
    const isGreat = i === TOGETHER - 1;
    return {
      index: group * TOGETHER + i + 1,
      type: isGreat ? LevelType.Great : LevelType.Seven,
      rewards: (isGreat ? great : seven).map(([id, count]) => ({ id, count })),
    };
  }),
);

const things = [
  { id: KNIFE, icon: 'item_throwing_knife', quality: 5, itemWay: [TO_EVENT] },
  { id: PLAQUE, icon: 'item_target_plaque', quality: 4, itemWay: [TO_EVENT] },
  { id: TITLE, icon: 'item_archer_title', quality: 6, type: 10, param: TITLE },
].map((row, i) => ({ type: 1, ifShow: 1, name: NAME + 2 * i, desc: NAME + 2 * i + 1, ...row }));

export const tables = {
  ActivityConfig: {
    [EVENT]: { id: EVENT, activityType: KNIVES, conditions: fromLevel(8), when: { from: 4, days: 7, pause: 14 } },
  },
  Activity27Config: {
    [EVENT]: {
      diamondAward: 5,
      first: 300,
      count: 3000,
      extraRewards: {
        [Find.Boxes]: { weight: 500, maxNum: 8 },
        [Find.Fights]: { weight: 5000, maxNum: 4 },
        [Find.Bosses]: { weight: 5000, maxNum: 3 },
      },
      show: TOGETHER,
    },
  },
  Activity27RewardConfig: { [EVENT]: { 1: Object.fromEntries(levels.map((row) => [row.index, row])) } },
  ActivityShopConfig: { [EVENT]: soldBy(offers) },
  AssetsConfig: Object.fromEntries(things.map((row) => [row.id, row])),
  ...titleOf(TITLE, 'title_archer', { 1: 500, 2: 60 }),
  ItemWayConfig: { [TO_EVENT]: { name: WAY, systemId: ACTIVITY_WAY, sceneId: TO_EVENT, value: KNIVES } },
  RuleConfig: { 63: { id: 63, name: HELP, text: HELP + 1 } },
};
