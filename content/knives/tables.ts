/*
 * Builds the config rows of the knife throwing event: the two items, the title, the levels with
 * their rewards, the shop and the help page. The rewards are written once per group and unfolded
 * into one row per level before everything goes through joined. Knives are thrown at the targets,
 * and the plaques won there pay in the shop for the goods listed in the offers.
 */
import { Find, KNIFE, KNIVES, type LevelRow, LevelType, PLAQUE } from '../../src/activity/knives/rows';
import { eventWay, helpPage, Item, items, joined, title } from '../kit';
import { soldBy } from '../shop/goods';
import { eachRound, fromLevel } from '../systems';
import { offers, TITLE } from './offers';

const EVENT = 2701;
/**
 * Both items name this id as their way, and eventWay gets the same one, so the two uses must stay
 * equal. It is not the event's own id, which keys the tables.
 */
const TO_EVENT = 902_701;
/** The number of levels in a group. They share the same rewards; the last level has the great target. */
const TOGETHER = 5;

type Things = [item: number, count: number][];

/** The rewards of the seven targets and of the great target. */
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

/**
 * Four groups of five give 20 levels. The second group, with group = 1, makes levels 6 to 10, of
 * which 10 has the great target. Another group at the end adds five levels; one in the middle
 * moves the rewards of all later levels.
 */
const levels = groups.flatMap(([seven, great], group) =>
  Array.from({ length: TOGETHER }, (_, i): LevelRow => {
    // Counts from 0, so with five levels together i = 4 is the great one. The help page speaks of
    // every fifth level in plain text and has to change along with TOGETHER.
    const isGreat = i === TOGETHER - 1;
    // The index starts at 1 and runs on across the groups; the reward table uses it as the key of
    // the row. The map makes new reward objects for each level, so levels of a group have equal
    // rewards but do not share them.
    return {
      index: group * TOGETHER + i + 1,
      type: isGreat ? LevelType.Great : LevelType.Seven,
      rewards: (isGreat ? great : seven).map(([id, count]) => ({ id, count })),
    };
  }),
);

/**
 * The shop sells the knife itself for jade, next to the goods for plaques, because offers holds
 * both. In Activity27Config, show follows TOGETHER, while the weights and limits in extraRewards
 * are keyed by the place where knives are found. The level rows lie one step deeper than the other
 * settings, under a fixed key 1.
 */
export const tables = joined(
  items(
    [
      {
        id: KNIFE,
        called: '柳叶飞刀',
        says: '百步穿杨时投掷。没用完的可以留到下次',
        icon: 'item_throwing_knife',
        quality: 5,
      },
      {
        id: PLAQUE,
        called: '靶心木牌',
        says: '在飞刀商店换取好物。没用完的可以留到下次',
        icon: 'item_target_plaque',
        quality: 4,
      },
    ],
    { itemWay: [TO_EVENT] },
  ),
  title({
    id: TITLE,
    called: '百步穿杨',
    says: '飞刀商店里的称号，送给眼准手稳的人',
    picture: 'title_archer',
    icon: 'item_archer_title',
    quality: 6,
    attrs: { 1: 500, 2: 60 },
  }),
  {
    ActivityConfig: {
      [EVENT]: { id: EVENT, activityType: KNIVES, conditions: fromLevel(8), when: eachRound(57, 7) },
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
    ...eventWay(KNIVES, TO_EVENT, '百步穿杨'),
    ...helpPage(63, '百步穿杨', [
      '点一下木靶，掷出一把飞刀。刀落在哪里，就扎在哪里；每个木靶后面都藏着一份奖励。',
      '有一个木靶后面躲着山大王。每个还立着的木靶，都同样可能是他。扎中他，其余的木靶一起倒下，奖励全部归你。',
      '每到第五关只有一个大木靶，一刀就能拿下。通过最后一关后，从第一关重新开始。',
      '每掷一刀，大家的奖池都会变多，也都有机会赢走整个奖池。奖池越满，机会越大，界面上写着现在的概率。',
      '开宝箱、闯关、比武和召唤妖王时，每天都能捡到一些飞刀。',
      '活动结束后，飞刀商店再开一天。飞刀和木牌都会保留。',
    ]),
  },
);
