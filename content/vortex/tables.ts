/*
 * Turns a short list of event runs into the config tables of a fishing event with three editions.
 * Each run supplies an id, an edition, a scene and sometimes a king, and the id becomes the key
 * that ties its schedule, its settings row, its ranking and its shop together. The edition decides
 * the rest: mini-game settings go to Vortex alone, rankings to the other two, and the pearl shop
 * with nets and bottles to DriftBottle. Item and offer ids are constants at the top because
 * several tables refer to the same ones.
 */
import type { BottleRules, VortexRankRow, VortexRow } from '../../src/activity/vortex/rows';
import { BOTTLE, VortexFishActivityType as Edition, NET, PEARL, SHELL, VORTEX } from '../../src/activity/vortex/rows';
import { LimitType, ShopTab } from '../../src/shop/shop/rows';
import { fisherGifts } from '../activity/events';
import {
  byId,
  eventShop,
  eventWay,
  fromLevel,
  headFrame,
  helpPages,
  Item,
  items,
  joined,
  numbered,
  type Offer,
  soldBy,
  stacks,
  words,
} from '../kit';
import { KINGS } from './kings';

const OPENS = 16;
/**
 * Used by the items as their itemWay and by eventWay below, so the two must stay the same id.
 */
const WAY = 903_301;
/**
 * The portrait frame appears under this id in the shell shop, as the great reward of every run and
 * in its own definition.
 */
const FRAME = 10_360;
const [DEW, FINE_BAIT, RARE_BAIT] = [135, 5503, 5504];
/**
 * The net's offer has this id and the empty bottle's the next one, 11_033_902. bottles.netShopId
 * also points here, so a new id must reach all three.
 */
const NET_SOLD = 11_033_901;

const things = items(
  [
    {
      id: SHELL,
      called: '潮汐贝',
      says: '活动渔场的鱼儿常衔着它。可在渔场奇遇的商店里换东西，没用完的可以留到下次',
      icon: 'item_tide_shell',
      quality: 4,
    },
    {
      id: BOTTLE,
      called: '漂流瓶',
      says: '写上几句话，扔进海里，不知谁会捞到它',
      icon: 'item_bottle',
      quality: 4,
    },
    {
      id: NET,
      called: '捞瓶网',
      says: '撒一网，捞一只漂来的瓶子。会慢慢补充',
      icon: 'item_bottle_net',
      quality: 4,
      ifShow: 215,
    },
    {
      id: PEARL,
      called: '海心珠',
      says: '大海给有心人的谢礼。可在渔场奇遇的商店里换东西，没用完的可以留到下次',
      icon: 'item_heart_pearl',
      quality: 5,
    },
  ],
  { itemWay: [WAY] },
);

/** Sorted by value. */
const common = eventShop(11_033_001, SHELL, [
  [FRAME, 1, 1500, 1],
  [Item.Silk, 2, 180, 10],
  [Item.RarePetEgg, 1, 160, 10],
  [DEW, 1, 60, 20],
  [Item.Dye, 2, 60, 20],
  [RARE_BAIT, 1, 50, 20],
  [FINE_BAIT, 2, 30, 30],
  [Item.BoxKey, 10, 24, 50],
  [Item.Jade, 20, 40, 30],
]);
/**
 * Joins a run's shop in DriftBottle editions only, as do the two offers below.
 */
const forPearls = eventShop(11_033_101, PEARL, [
  [Item.Silk, 3, 30, 10],
  [Item.KingFeather, 3, 20, 10],
  [Item.Jade, 50, 24, 20],
  [BOTTLE, 1, 6, 20],
]);
const net: Offer = {
  id: NET_SOLD,
  tab: ShopTab.Activities,
  gives: { [NET]: 1 },
  costs: { [Item.Jade]: 20 },
  limit: 20,
  limitType: LimitType.Daily,
};
/**
 * Has no costs, unlike the net, and is limited to one a day.
 */
const bottleInk: Offer = {
  id: NET_SOLD + 1,
  tab: ShopTab.Activities,
  called: '一只空瓶',
  gives: { [BOTTLE]: 1 },
  limit: 1,
  limitType: LimitType.Daily,
};

/**
 * Holds each offer of this event once, whatever the edition; soldIn chooses the ones for a run.
 * The fisher gifts are added there and are not part of this list.
 */
export const offers: Offer[] = [...common, ...forPearls, net, bottleInk];

interface Run {
  /**
   * Must be unique, since it is the key in four tables and a duplicate would silently overwrite
   * the earlier run.
   */
  id: number;
  type: Edition;
  /**
   * Does not identify a run: scenes 301 and 501 are each used by a DriftBottle run and later by a
   * FishKing run.
   */
  sceneId: number;
  /**
   * Set for FishKing runs only; rowOf leaves the field out of the row when it is missing.
   */
  kingId?: number;
}
/** The editions run one after the other, in their own scenes. */
const runs: readonly Run[] = [
  { id: 3301, type: Edition.Vortex, sceneId: 101 },
  { id: 3302, type: Edition.FishKing, sceneId: 201, kingId: KINGS[0].id },
  { id: 3303, type: Edition.DriftBottle, sceneId: 301 },
  { id: 3304, type: Edition.FishKing, sceneId: 401, kingId: KINGS[1].id },
  { id: 3305, type: Edition.DriftBottle, sceneId: 501 },
  { id: 3306, type: Edition.FishKing, sceneId: 301, kingId: KINGS[2].id },
  { id: 3307, type: Edition.FishKing, sceneId: 501, kingId: KINGS[3].id },
];
/** The first day, the length of a run, and the days from one run to the next. */
const [FIRST_DAY, DAYS, CYCLE] = [22, 6, 28];

/**
 * Merged into the row of a Vortex run and of no other edition.
 */
const games: Partial<VortexRow> = {
  speed: [
    [3000, 900],
    [6000, 720],
    [10_000, 560],
  ],
  length: [900, 2800],
  attackRate: [3400, 2000, 400],
  gameRewards: {
    1: stacks({ [SHELL]: 20, [Item.Jade]: 20 }),
    2: stacks({ [SHELL]: 24, [DEW]: 2 }),
    3: stacks({ [SHELL]: 36, [Item.Jade]: 30, [RARE_BAIT]: 2 }),
  },
};
/**
 * Rewards to display, by edition. The Record type makes the compiler demand a list for a new
 * edition. rowOf gives each id a count of 1, so these are not the amounts paid out.
 */
const shown: Record<Edition, number[]> = {
  [Edition.Vortex]: [SHELL, Item.Jade, DEW, RARE_BAIT],
  [Edition.FishKing]: [SHELL, Item.Jade, Item.Silk, Item.KingFeather],
  [Edition.DriftBottle]: [SHELL, PEARL, Item.Jade, Item.Silk],
};

/**
 * The conditional spreads add nothing when their test fails, so a row has no empty kingId or game
 * fields. The games come last and would win over a field of the same name above.
 */
const rowOf = ({ type, sceneId, kingId }: Run): VortexRow => ({
  type,
  sceneId,
  theme: 1,
  showRewards: stacks(shown[type].map((id) => [id, 1] as const)),
  showGreatReward: FRAME,
  giftIds: fisherGifts.waters.map(({ id }) => id),
  ...(kingId && { kingId }),
  ...(type === Edition.Vortex && games),
});

const soldIn = ({ type }: Run): Offer[] => [
  ...common,
  ...(type === Edition.DriftBottle ? [...forPearls, net, bottleInk] : []),
  ...fisherGifts.waters,
];

/**
 * The ranges must follow one another without gaps or overlaps: 4 to 10 is followed by 11 to 50.
 * Places after 200 have no row.
 */
const places: readonly (readonly [from: number, to: number, jade: number, silk: number, shells: number])[] = [
  [1, 1, 1000, 12, 600],
  [2, 2, 800, 10, 500],
  [3, 3, 600, 8, 400],
  [4, 10, 400, 5, 300],
  [11, 50, 200, 3, 200],
  [51, 200, 100, 1, 100],
];
/**
 * A range gets a label such as 4~10, while a single place such as 1 to 1 gets none. The same table
 * serves every ranked run.
 */
const ranks = numbered(
  places.map(
    ([rankMin, rankMax, jade, silk, shells]): VortexRankRow => ({
      rankMin,
      rankMax,
      rewards: stacks({ [Item.Jade]: jade, [Item.Silk]: silk, [SHELL]: shells }),
      ...(rankMax > rankMin && { rankShow: `${rankMin}~${rankMax}` }),
    }),
  ),
);

const bottles: BottleRules = {
  bottleCommentNum: 24,
  bottleWordsNum: 60,
  bottlePriseDailyMax: 5,
  netShopId: NET_SOLD,
  bottleRewards: [1, 3],
  emptyBottleRewards: [3, 6],
  priseRewards: stacks({ [PEARL]: 1 }),
};

/** Messages of story bottles. */
const stories: readonly (readonly [who: string, says: string])[] = [
  ['守灯人', '灯塔里的油只够烧到天亮。若你看见那点光，就说明我还在。'],
  ['采珠女', '我在海底见过一座城，城里的人都在听浪。'],
  ['龙宫账房', '本月少了三颗夜明珠。捡到者请勿声张，龙王还没发现。'],
  ['云游画师', '画了一幅海，画完才发现忘了画自己。'],
  ['小鲛人', '眼泪会变成珍珠，可我今天很开心，所以没有礼物给你。'],
  ['老船工', '风往东吹的时候，要把心事收好，不然会飘走。'],
  ['失约的剑客', '那年说好潮落时见面。我记错了潮时，她记错了我。'],
  ['灶君', '鱼要清蒸，话要直说。'],
  ['观星童子', '今夜有颗星掉进海里了，师父叫我去捞。我不会游泳。'],
  ['乘鲸客', '鲸鱼打了个喷嚏，于是我到了你这里。'],
];

/**
 * The texts repeat rules that are set elsewhere. Page 133, for one, promises rewards for the first
 * likes of a day, which are bottlePriseDailyMax and priseRewards above, so change them together.
 */
const help = helpPages({
  69: [
    '惊涛斗鲨',
    '点开始后，指针来回移动；停在中间伤害最高，停在两侧次之。',
    '凶鲨受伤越重，指针越快。打倒它就能得到奖励。',
  ],
  70: ['沉船宝箱', '九只宝箱，任选一只打开，奖励就在里面。'],
  71: ['贝壳藏蟹', '小蟹会躲进一只贝壳里，随后贝壳交换九次。', '猜对它在哪里得全部奖励，猜错得一半。'],
  72: [
    '渔场奇遇',
    '活动期间开放漩涡渔场，那里的鱼会衔来潮汐贝。',
    '在漩涡渔场抛竿，有机会遇到沉船宝箱、贝壳藏蟹和惊涛斗鲨。',
    '每局游戏都有机会得到珍稀大奖。',
    '活动结束后商店再开放一天，没玩的次数会折成奖励寄出。',
  ],
  102: [
    '鱼王争霸',
    '活动期间，特定渔场里有鱼王出没。',
    '钓到鱼王后按最重的一条排名，活动结束时按名次寄出奖励。',
    '活动结束后商店再开放一天。',
  ],
  133: [
    '漂流瓶',
    '用捞瓶网可以捞起海上的瓶子，里面也许有别人写的话、奖励，或者什么也没有。',
    '可以给瓶子点赞、留言，再放回海里。每天前几次点赞有奖励。',
    '捞到的空瓶归你。写上几句话扔进海里，就会有人读到。',
    '活动结束时按你的瓶子收到的赞排名，奖励随邮件寄出。',
  ],
});

/**
 * Run i starts on day 22 + 28 * i, so the seven runs start on days 22, 50, 78 and so on up to 190.
 * The pause is 28 * 7 - 6 = 190 days, which with the 6 days of the run makes 196, a full round of
 * seven cycles. Adding a run therefore lengthens the pause of all the others as well.
 */
export const tables = joined(
  things,
  help,
  eventWay(VORTEX, WAY, '渔场奇遇'),
  headFrame({
    id: FRAME,
    called: '碧涛头像框',
    says: '从漩涡深处捞起的一圈浪花',
    picture: 'head_frame_waves',
    attrs: { 1: 400 },
  }),
  {
    ActivityConfig: byId(
      runs.map(({ id }, i) => ({
        id,
        activityType: VORTEX,
        conditions: fromLevel(OPENS),
        when: { from: FIRST_DAY + CYCLE * i, days: DAYS, pause: CYCLE * runs.length - DAYS },
      })),
    ),
    Activity33Config: Object.fromEntries(runs.map((run) => [run.id, rowOf(run)])),
    Activity33RankConfig: Object.fromEntries(
      runs.filter(({ type }) => type !== Edition.Vortex).map(({ id }) => [id, ranks]),
    ),
    Activity33BaseConfig: bottles,
    Activity33TextConfig: numbered(stories.map(([who, says]) => ({ npc: words(who), id: words(says) }))),
    ActivityShopConfig: Object.fromEntries(runs.map((run) => [run.id, soldBy(soldIn(run))])),
    AssetsRefreshConfig: { [NET]: { id: NET, countMax: 5, time: 3600 } },
  },
);
