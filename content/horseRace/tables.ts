/*
 * Builds the configuration of the horse race: its weekends, track, horses, cards, rewards, items
 * and help pages. Short literal rows are first mapped to full rows, whose ids mostly come from
 * their position. At the end they are keyed by id and merged with the parts made by the shared
 * helpers. Ids of packs, card and tasks come from the things module, which ties these tables to
 * the season's offers and tasks.
 */
import { EffectType } from '../../src/modes/horseRace/consts';
import type { CombinationRow, HorseRaceBase, HorseRow, PropCardRow } from '../../src/modes/horseRace/tables';
import { byId, fromDay, helpPage, Item, items, joined, stack, stacks, weeksFrom, words } from '../kit';
import { inCalendar } from '../systems';
import { levels } from './levels';
import { FIRST_PACK, FIRST_TASK, LEVEL, VIP_CARD } from './things';

/**
 * Key of the system entry, which the ticket and the item source refer to as well.
 */
const SYSTEM = 328;
/** The races as a source of their tickets, coins and cards. */
const RACES = 414;
/**
 * Both in milliseconds, because they are added to the result of Date.parse.
 */
const [HOUR, DAY] = [3_600_000, 86_400_000];
/**
 * An item id. It equals RACES only in value: that one is the key of an item source and a scene id.
 */
const TICKETS = 414;

// ---- seasons: ranked races run every weekend

const FIRST_FRIDAY = Date.parse('2025-01-03T10:00:00+08:00');
/**
 * One range from the first to the last server number, shared by the seasons.
 */
const ALL_SERVERS = [[1, 99_999]];
const seasons = Array.from({ length: weeksFrom(FIRST_FRIDAY) }, (_, i) => {
  // The start moves by exactly 7 days, so it stays on Friday 10:00 at +08:00. The end is 60 hours
  // later, on Sunday at 22:00. The second help page states these hours in words and must change
  // with them.
  const startRankTime = FIRST_FRIDAY + 7 * i * DAY;
  return { id: i + 1, startRankTime, endRankTime: startRankTime + 2 * DAY + 12 * HOUR, serverId: ALL_SERVERS };
});

// ---- the track

const SECOND = 68_000_000;
/**
 * SECOND is 1000 times the base speed of the middle horse, 68_000. The track is 2_040_000_000
 * long, which takes that horse 30_000 steps of its base speed, the fastest about 29_868 and the
 * slowest about 30_155.
 */
const totalDistance = 30 * SECOND;

/**
 * The draw points are fractions of the track, rounded to whole units: 0.22 gives 448_800_000, or
 * 132 of the 600 shown to players. Multipliers are keyed by shop entry, so they depend on the
 * order of the season's offers. The card is named by payId and therefore isn't among the five
 * entries of shopShow.
 */
const base: HorseRaceBase = {
  totalDistance,
  totalDistanceShow: 600,
  drawCardDistance: [0.22, 0.46, 0.7].map((part) => Math.round(part * totalDistance)),
  playCardCoolDownTime: 1500,
  smartCardAmount: 2,
  cardPoints: Object.fromEntries([3, 4, 5, 6, 7, 8, 9, 10].map((value) => [value, value])),
  matchingTime: [3, 8],
  tipsLibrary: [
    '手指划过手牌，会自动选出最好的组合',
    '跑得快的马，拿的牌少一些',
    '长组合的倍数更高，但要忍得住',
    '经过路边的草垛时会得到新牌',
    '快到草垛了？先打出几张牌，免得手牌装不下',
  ].map(words),
  danmaku: ['加油加油！', '冲啊！', '稳住，我们能赢', '这一手漂亮！', '后面的追上来了！', '再快一点！'].map(words),
  refreshTime: 5,
  spectatorLimitation: 10,
  cooldownTime: 120,
  cooldownRoom: 3,
  cooldownLocked: 300,
  baseCost: stack(415, 20),
  payId: VIP_CARD,
  multiPrivilege: { [FIRST_PACK + 1]: 3, [VIP_CARD]: 5, [FIRST_PACK + 3]: 10 },
  privilegeDailyProtectTimes: 3,
  taskIds: Array.from({ length: 5 }, (_, i) => FIRST_TASK + i),
  shopShow: Array.from({ length: 5 }, (_, i) => FIRST_PACK + i),
};

// ---- horses and cards

const horses: HorseRow[] = [
  { called: '逐云', baseSpeed: 68_300, limitedCard: 7 },
  { called: '赤焰', baseSpeed: 68_000, limitedCard: 9 },
  { called: '踏山', baseSpeed: 67_650, limitedCard: 11 },
].map(({ called, ...row }, i) => ({
  id: i + 1,
  name: words(called),
  spineHorse: `sp_race_horse_${i + 1}`,
  spinePlayer: 'sp_race_rider',
  profile: `race_horse_${i + 1}`,
  quality: `common_bm_quality_${5 - i}`,
  ...row,
}));

/**
 * The first four columns are id, name, description and icon; the rest are gathered into param, so
 * the whip gets [7000, 3000]. The mixed columns lose their separate types in the array, hence the
 * casts: the compiler won't notice swapped columns. Cards that slow horses down carry a negative
 * first number.
 */
const props: PropCardRow[] = [
  [EffectType.PORP_SPEED_UP, '快鞭', '三秒内加速飞奔', 'whip', 7000, 3000],
  [EffectType.SINGLE_SPEED_DOWN, '香蕉皮', '让前面最近的马滑一跤', 'banana', -9000, 2000],
  [EffectType.ALL_SPEED_DOWN, '滚木', '其他马都要跃过滚木，慢下来', 'log', -5000, 2000],
  [EffectType.SHIELD, '护身符', '挡住一次香蕉皮或滚木', 'shield', 0, 0],
  [EffectType.DRAW_CARD, '锦囊', '立刻得到两张牌', 'bag', 2, 0],
  [EffectType.TONGUE, '长舌', '伸出舌头，名次和冲线都按舌尖算', 'tongue', 8000, 6000],
].map(([id, called, says, icon, ...param]) => ({
  id: id as number,
  name: words(called as string),
  desc: words(says as string),
  icon: `race_card_${icon}`,
  param: param as number[],
}));

/**
 * `as const` keeps the type of each column, so no casts are needed here. Id rises and priority
 * falls with the position: the fourth row gets id 4 and priority 11, the last 14 and 1. A further
 * row needs a larger start than 14, or its priority becomes 0. A row inserted in between renumbers
 * those after it.
 */
const combinations: CombinationRow[] = (
  [
    ['单张', '任意一张牌', 1],
    ['对子', '两张同数', 1.2],
    ['三条', '三张同数', 1.5],
    ['炸弹', '四张同数', 2],
    ['四连顺', '四张连续的数', 1.4],
    ['五连顺', '五张连续的数', 1.6],
    ['六连顺', '六张连续的数', 1.8],
    ['七连顺', '七张连续的数', 2],
    ['八连顺', '八张连续的数', 2.3],
    ['两连对', '两组连续的对子', 1.4],
    ['三连对', '三组连续的对子', 1.8],
    ['四连对', '四组连续的对子', 2.3],
    ['飞机', '两组连续的三条', 2],
    ['三带二', '三条加一对', 1.6],
  ] as const
).map(([called, says, multiplier], i) => ({
  id: i + 1,
  name: words(called),
  desc: words(says),
  multiplier,
  priority: 14 - i,
}));

/**
 * The id is the first rank of its range, so ranges must follow each other without gaps: 4-10 has
 * id 4, and the next starts at 11. Keys are a quarter of the jade, rounded: 450 jade gives 112.5
 * and thus 113 keys.
 */
const rankRewards = (
  [
    ['1', 1, 600],
    ['2', 2, 450],
    ['3', 3, 360],
    ['4-10', 4, 240],
    ['11-50', 11, 160],
    ['51-200', 51, 100],
  ] as const
).map(([rankRangeShow, id, jade]) => ({
  id,
  rankRangeShow,
  reward: stacks({ [Item.Jade]: jade, [Item.BoxKey]: Math.round(jade / 4) }),
}));

/**
 * Quality and source are spread after each item row and would override such fields in it. The base
 * settings are a single object instead of rows by id, so they skip byId and need a cast. The help
 * pages repeat numbers of the rules in plain text, so edit them together with the values.
 */
export const tables = joined(
  items(
    [
      { id: TICKETS, called: '赛马券', says: '参加一场排位赛', icon: 'item_race_ticket', ifShow: SYSTEM },
      { id: 415, called: '马蹄金', says: '赛马券不够时可以代替', icon: 'item_race_coin' },
      { id: 416, called: '双倍旗', says: '让一份押注的得分翻倍', icon: 'item_race_double' },
      { id: 417, called: '护蹄符', says: '输了排位赛后，拿回失去的分数', icon: 'item_race_protect' },
    ].map((row) => ({ ...row, quality: 5, itemWay: [RACES] })),
  ),
  {
    ItemWayConfig: { [RACES]: { name: words('赛马'), systemId: SYSTEM, sceneId: RACES } },
    HorseRaceOpenConfig: byId(seasons),
    HorseRaceHorseConfig: byId(horses),
    HorseRacePropCardConfig: byId(props),
    HorseRaceCardCombinationConfig: byId(combinations),
    HorseRaceRankConfig: byId(levels),
    HorseRaceRankingRewardConfig: byId(rankRewards),
    AssetsRefreshConfig: { [TICKETS]: { id: TICKETS, countMax: 10, time: 2 * 3600 } },
    /** Announces the ranked races. */
    SlapPicConfig: { 13: { conditions: [] } },
    SystemConfig: {
      [SYSTEM]: {
        id: SYSTEM,
        name: words('赛马'),
        does: words('挑选赛马，看谁最先冲线。'),
        icon: 'entry_mount_png',
        conditions: fromDay(7, LEVEL),
        ...inCalendar(LEVEL, 'race', TICKETS, 3),
      },
    },
  },
  { HorseRaceBaseConfig: base as unknown as Record<string, unknown> },
  helpPage(156, '赛马规则', [
    '四人同场，共跑三轮。每轮先选一匹马：跑得快的，能拿的牌少。',
    '手指划过手牌，最好的组合会自己升起，点“出牌”马就加速。组合越长，加速越多。',
    '每轮第一名得10分，第二名6分，第三名3分。三轮总分最高者获胜，同分看用时。',
    '经过路边的草垛会得到新牌。手牌满了就拿不到更多。',
  ]),
  helpPage(157, '排位规则', [
    '每周五10点到周日22点开放排位赛，每场消耗赛马券；押注越高，得分和失分越多。',
    '前两名加分，青骢段位的第三名也加分。青骢段位不会失分，从赤骥起后两名扣分，段位越高扣得越多。护蹄符可以拿回失去的分数。',
    '最后十分钟不再开始新的比赛。',
  ]),
);
