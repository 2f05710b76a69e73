/*
 * Builds all config rows for two events that welcome players back: a short one that returns missed
 * rewards, and a longer one with sign-in, packs, a shop and missed rewards. The lists are plain
 * data, and ids and days follow from the position in them. Some missed rewards are shared by both
 * events, and a common helper turns them into rows for each. The last part joins everything under
 * the two event ids and adds the help text for players.
 */
import { type GoodRow, Way, type WelfareRow } from '../../src/activity/returning/rows';
import { Card, LimitType } from '../../src/shop/shop/rows';
import { Deed } from '../../src/ui/values/deeds';
import { offers as cardOffers } from '../cards/offers';
import { helpPage, Item, stacks, type Thing, words } from '../kit';
import { welfareOffers } from '../packShops/offers';
import { fromLevel } from '../systems';
import { returnOffers } from './offers';

/**
 * The ids of the short and the long event. Each keys its own tables below and is repeated in their
 * rows as activityId.
 */
const [FOUND, RETURN] = [5501, 5601];
const HELP_ID = 167;
/** The advert for free daily offers. */
const SPECIAL_ADVERT = 8;
/**
 * Numbers for jumpId, which the entries for missed rewards carry.
 */
const [TO_TASKS, TO_TOWER, TO_SWORDS, TO_CLIMB, TO_WELFARE] = [151, 402, 403, 404, 20];

// ---- the sign-in

const days: Thing[] = [
  [Item.BoxKey, 100],
  [Item.Jade, 200],
  [Item.Gold, 10_000],
  [Item.Silk, 5],
  [Item.KingFeather, 8],
  [Item.Jade, 300],
  [Item.WingScroll, 5],
  [Item.BoxKey, 240],
  [Item.Haste, 40],
  [Item.Dye, 15],
  [Item.KingFeather, 12],
  [Item.Jade, 1200],
];
/**
 * Days count from 1, so the first entry is day 1 and the twelfth, with 1200 jade, is day 12.
 */
const signIn = days.map((thing, i) => ({ activityId: RETURN, day: i + 1, rewards: stacks([thing]) }));

// ---- goods for jade, of which some are offered each day

const goods: [item: number, count: number, cost: number, limit: number][] = [
  [Item.BoxKey, 20, 0, 1],
  [Item.BoxKey, 50, 120, 3],
  [Item.Haste, 10, 160, 3],
  [Item.Gold, 5000, 100, 5],
  [Item.KingFeather, 3, 135, 2],
  [Item.WingScroll, 3, 120, 2],
  [Item.Silk, 2, 300, 2],
  [Item.Dye, 5, 100, 3],
  [Item.SpiritDew, 20, 110, 3],
  [Item.SpiritCrystal, 2, 180, 2],
  [Item.Affinity, 2, 90, 3],
  [Item.Feather, 20, 120, 3],
  [Item.SkillBook, 1, 200, 1],
];
/**
 * The rewardId is the position counted from 1 and later becomes the key of the row, so reordering
 * the goods changes their ids. The first row has a cost of 0.
 */
const goodRows = goods.map(
  ([id, count, cost, limit], i): GoodRow => ({
    activityId: RETURN,
    rewardId: i + 1,
    reward: { id, count },
    cost,
    limit,
    limitType: LimitType.Daily,
  }),
);

// ---- missed rewards for one day

type Missed = Partial<WelfareRow> & Pick<WelfareRow, 'type'> & { called: string; things?: Thing[] };

/**
 * Shared by both events. Its recoverId is given only when the rows are built: it is 5 in the list
 * for days and 4 in the list for weeks.
 */
const tasks: Missed = {
  called: '每日任务宝箱',
  type: Way.Earn,
  kind: Deed.DailyTasks,
  times: 5,
  jumpId: TO_TASKS,
  icon: 'entry_tasks_png',
  things: [
    [Item.BoxKey, 50],
    [Item.Haste, 2],
    [Item.Jade, 50],
  ],
};
const tower: Missed = {
  called: '妖王试炼扫荡',
  type: Way.Earn,
  kind: Deed.BoxTower,
  times: 2,
  jumpId: TO_TOWER,
  icon: 'entry_boss_png',
  things: [
    [Item.Gold, 1000],
    [Item.BoxKey, 10],
  ],
};

/**
 * A count of 3 in times goes with this deed; the help text describes such entries as done once
 * more to receive the missed days.
 */
const sword: Missed = {
  called: '剑冢秘境',
  type: Way.Earn,
  kind: Deed.SwordParadise,
  times: 3,
  jumpId: TO_SWORDS,
  icon: 'entry_weapon_png',
  things: [
    [Item.Gold, 800],
    [Item.Haste, 1],
  ],
};
const climb: Missed = {
  called: '悬天宝塔',
  type: Way.Earn,
  kind: Deed.ClimbingTower,
  times: 1,
  jumpId: TO_CLIMB,
  icon: 'entry_realm_png',
  things: [
    [Item.Gold, 1500],
    [Item.BoxKey, 20],
  ],
};

/** The daily gift of a privilege card. */
function cardGift(card: Card): Missed {
  // The card must exist among the card offers, otherwise this line throws while the module loads.
  // A card without daily gifts gives an empty list. The item ids are object keys and thus strings,
  // so they are turned back into numbers.
  const { called, daily = {} } = cardOffers.find(({ id }) => id === card)!;
  return {
    called: `${called}每日赠礼`,
    type: Way.Privilege,
    card,
    things: Object.entries(daily).map(([id, count]): Thing => [Number(id), count]),
  };
}
/**
 * The order matters: the long event places the first two cards, Month and Lifetime, before the
 * other three.
 */
const cards = [Card.Month, Card.Lifetime, Card.Mine, Card.Fishing, Card.Land].map(cardGift);

/**
 * The cards are copied with another type, because the same objects keep their type Privilege in
 * the long event. A way of Buy comes with a recoverCost, while Claim has no price.
 */
const afterDays: Missed[] = [
  { called: '错过的羽王翎', type: Way.Buy, recoverCost: 60, things: [[Item.KingFeather, 1]] },
  { called: '错过的冰蚕丝', type: Way.Buy, recoverCost: 90, things: [[Item.Silk, 1]] },
  {
    called: '错过的宝匣',
    type: Way.Claim,
    things: [
      [Item.BoxKey, 20],
      [Item.Gold, 1000],
    ],
  },
  { called: '错过的加速符', type: Way.Claim, things: [[Item.Haste, 2]] },
  tasks,
  tower,
  sword,
  climb,
  // This event has no page for privileges.
  ...cards.map((gift) => ({ ...gift, type: Way.Claim })),
];
/**
 * The order of this list sets the recoverId of each row. The gift for opening boxes is found by
 * its place, the second of welfareOffers, so a new offer in front of it would change which one is
 * linked.
 */
const afterWeeks: Missed[] = [
  {
    called: '门前积下的宝匣',
    type: Way.Claim,
    things: [
      [Item.BoxKey, 15],
      [Item.Gold, 1500],
    ],
  },
  { called: '邻里替你收的灵玉', type: Way.Claim, things: [[Item.Jade, 15]] },
  { called: '风里捎来的加速符', type: Way.Claim, things: [[Item.Haste, 1]] },
  tasks,
  tower,
  ...cards.slice(0, 2),
  {
    called: '每日开箱福袋',
    type: Way.Privilege,
    giftId: welfareOffers[1].id,
    jumpId: TO_WELFARE,
    things: [
      [Item.Jade, 15],
      [Item.BoxKey, 15],
    ],
  },
  sword,
  climb,
  ...cards.slice(2),
];

/**
 * Makes the rows of one event, keyed by recoverId. The name and the list of things are taken out
 * of the entry and replaced by their table form, and the rest is copied, so shared entries are not
 * changed.
 */
const missed = (activityId: number, rows: readonly Missed[]) =>
  Object.fromEntries(
    rows.map(({ called, things = [], ...row }, i): [number, WelfareRow] => {
      // One value serves as both the reward and the reward that is shown, so they cannot differ.
      const rewards = stacks(things);
      const recoverId = i + 1;
      // The entry is spread first, so the ids and rewards computed here win over fields of the
      // same name.
      return [recoverId, { ...row, activityId, recoverId, name: words(called), rewards, rewardShow: rewards }];
    }),
  );

/**
 * The numbers of an event have to agree in several places: 14 stands in onReturn, in activity56Max
 * and in words in the help text, along with the 7 missed days, and the short event repeats its 3
 * in activity55Max. By the help text, 10 missed days light 10 lanterns and 20 light 14. The help
 * page is spread last, so a table of the same name in it would replace the one above instead of
 * being merged.
 */
export const tables = {
  ActivityConfig: {
    [FOUND]: { id: FOUND, activityType: 55, conditions: fromLevel(10), onReturn: { missed: 2, days: 3 } },
    [RETURN]: { id: RETURN, activityType: 56, conditions: fromLevel(15), onReturn: { missed: 7, days: 14 } },
  },
  ActivityBaseConfig: {
    activity55Max: 3,
    activity56Max: 14,
    activity56New: stacks([
      [Item.Jade, 1888],
      [Item.BoxKey, 500],
    ]),
  },
  ActivityShopConfig: { [RETURN]: returnOffers },
  Activity55Config: { [FOUND]: missed(FOUND, afterDays) },
  Activity56WelfareConfig: { [RETURN]: missed(RETURN, afterWeeks) },
  Activity56SignInConfig: { [RETURN]: Object.fromEntries(signIn.map((row) => [row.day, row])) },
  Activity56ShopConfig: { [RETURN]: Object.fromEntries(goodRows.map((row) => [row.rewardId, row])) },
  AdvertisementConfig: { [SPECIAL_ADVERT]: { count: 20 } },
  ...helpPage(HELP_ID, '故友归来', [
    '离开七天以上再回来，云上仙乡会为你留灯十四天。你错过了几天，就亮几盏灯，最多十四盏；灯数就是下面说的倍数。',
    '签到：每天都有礼物，漏领的日子可以一并补领。',
    '礼包：每错过一天，每日补礼多买一份；每错过满七天，每周补礼多买一份。',
    '商店：每天换一批折扣货品。',
    '福利：每日特惠可以刷新，次数是灯数减一；错过的福利按灯数一次领回。',
    '加倍：再做一次每日任务、妖王试炼扫荡、剑冢秘境和悬天宝塔，就得到这些天的奖励；活跃度不加倍。',
    '想重新开始，也可以前往最新的服务器，那里备好了见面礼；原来的角色会一直留着。',
  ]),
};
