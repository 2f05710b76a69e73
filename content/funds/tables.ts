/*
 * Builds the activity, reward and shop tables for six growth funds and one weekly fund. The list
 * of funds drives most of them: each kind becomes an activity id, a link to its offer and a set of
 * tiers with free and paid rewards. The weekly fund uses its own id and a fixed list of days.
 */
import { FundKind } from '../../src/activity/funds/rules';
import { helpPage, Item, stacks, type Thing } from '../kit';
import { soldBy } from '../shop/goods';
import { eachRound, fromLevel } from '../systems';
import { fundOffers, weekOffer } from './offers';

/**
 * The same id links the activity, its rewards, its theme and its shop entry.
 */
const WEEK = 1301;
/** A complete suit. Otherwise, its pieces must be found one by one. */
const SUIT = 28_103;
/**
 * Every growth fund has a single stage, yet the tables still need this level of keys.
 */
const STAGE = 1;

/**
 * Tiers take one entry each in turn and start over after the fifth, so the order decides which
 * tier gives what. The paid list works the same way.
 */
const free: Thing[] = [
  [Item.BoxKey, 20],
  [Item.Gold, 2000],
  [Item.Feather, 10],
  [Item.Haste, 5],
  [Item.SpiritDew, 10],
];
const paid: Thing[] = [
  [Item.BoxKey, 60],
  [Item.Dye, 5],
  [Item.KingFeather, 3],
  [Item.WingScroll, 2],
  [Item.Silk, 1],
];

/**
 * For each kind of fund: the player level from which it starts, the requirement of each tier, and the jade for players who have bought it.
 */
const funds: [kind: FundKind, opens: number, jade: number, needs: number[]][] = [
  [FundKind.Level, 4, 120, [5, 10, 15, 20, 25, 30, 35, 40, 45, 50, 60, 70]],
  [FundKind.Chapter, 4, 150, [5, 10, 15, 20, 25, 30, 35, 40, 45, 50]],
  [FundKind.BoxLevel, 6, 120, [3, 5, 8, 10, 12, 15, 18, 20]],
  [FundKind.DailyPoints, 8, 60, [100, 300, 600, 1000, 1500, 2000, 2500, 3000]],
  [FundKind.Bosses, 8, 60, [5, 15, 30, 50, 80, 120, 160, 200]],
  [FundKind.Plants, 12, 60, [5, 20, 50, 100, 180, 300, 450, 600]],
];
/**
 * Keeps activity ids apart from the bare kinds, which are used for the type and banner name.
 */
const idOf = (kind: FundKind): number => 100 + kind;

/**
 * The position is the day, counted from 1 in the table. The suit must stay last, as the help page
 * promises it for the seventh day.
 */
const days: Thing[][] = [
  [
    [Item.Jade, 300],
    [Item.BoxKey, 60],
  ],
  [
    [Item.Dye, 10],
    [Item.Haste, 10],
  ],
  [
    [Item.KingFeather, 5],
    [Item.BoxKey, 60],
  ],
  [
    [Item.Jade, 300],
    [Item.WingScroll, 5],
  ],
  [
    [Item.Affinity, 40],
    [Item.Gold, 8000],
  ],
  [
    [Item.Silk, 4],
    [Item.BoxKey, 100],
  ],
  [
    [SUIT, 1],
    [Item.Jade, 600],
  ],
];

/**
 * Funds and fundOffers are paired by index, so both lists need the same order and length.
 */
export const tables = {
  ActivityConfig: {
    ...Object.fromEntries(
      funds.map(([kind, opens]) => [idOf(kind), { id: idOf(kind), activityType: 1, conditions: fromLevel(opens) }]),
    ),
    [WEEK]: { id: WEEK, activityType: 13, conditions: fromLevel(7), when: eachRound(6, 7) },
  },
  Activity1TypeConfig: Object.fromEntries(
    funds.map(([type], i) => [
      idOf(type),
      { [STAGE]: { type, rechargeId: fundOffers[i].id, banner: `fund_banner_${type}` } },
    ]),
  ),
  Activity1Config: Object.fromEntries(
    funds.map(([type, , jade, needs]) => {
      // In the level fund, the tier for level 30 has index 5: free players get 20 of Item.BoxKey,
      // buyers 170 jade and 60 of Item.BoxKey.
      const tiers = needs.map((param, i) => ({
        activityId: idOf(type),
        stage: STAGE,
        type,
        param,
        rewards: stacks([free[i % free.length]]),
        eRewards: stacks([[Item.Jade, jade + 10 * i], paid[i % paid.length]]),
      }));
      // Tiers are keyed by their requirement, so a number repeated within one fund would overwrite
      // the earlier tier.
      return [idOf(type), { [STAGE]: Object.fromEntries(tiers.map((tier) => [tier.param, tier])) }];
    }),
  ),
  Activity13TypeConfig: { [WEEK]: { theme: 0, dressId: SUIT } },
  Activity13Config: {
    [WEEK]: Object.fromEntries(days.map((things, i) => [i + 1, { index: i + 1, rewards: stacks(things) }])),
  },
  ActivityShopConfig: {
    ...Object.fromEntries(funds.map(([kind], i) => [idOf(kind), soldBy([fundOffers[i]])])),
    [WEEK]: soldBy([weekOffer]),
  },
  ...helpPage(53, '七日基金说明', [
    '解锁基金后，活动开始以来每一天的收益都可以领取。',
    '收益每天零点开放一份，第七天赠送整套时装。',
    '活动结束时，已解锁而未领取的收益会随邮件寄出。',
  ]),
};
