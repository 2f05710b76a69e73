/*
 * Builds the configuration of the auction house and of the trade in artifacts. The worth of each
 * quality is spread over qualities and stars to give the price tables, and the seasons and the
 * royal goods become numbered rows. The rule texts for players repeat numbers from these tables,
 * such as the opening hours, the limit of five lots, the commission and the eight hours per
 * ticket, so both have to change together.
 */
import type { Rows } from '../../src/core/config/rows';
import type { TradeRow } from '../../src/growth/artifacts/rules';
import { AUCTION, type AuctionBaseRow, type PeriodRow, TICKET } from '../../src/guild/auction/rules';
import { Item, items, words } from '../kit';
import { fromLevel, inCalendar, newUntil } from '../systems';
import { royalGoods } from './royal';

export const TITLE = 95_118_000;
/**
 * In seconds: the opening at 10 * 3600 = 36000 is the 10:00 of the rule text.
 */
const HOUR = 3600;
/**
 * A season lasts 7 * 12 = 84 days. The first runs from day 1 to 85, and the second starts on 85,
 * without a gap.
 */
const WEEKS = 12;
/** About seven years. */
const SEASONS = 30;
const STARS = [0, 1, 2, 3, 4, 5, 6];

/** The value of an artifact in stones: without stars, and for each additional attribute. */
const WORTH: Record<number, [bare: number, extra: number]> = { 4: [35, 5], 5: [90, 10], 6: [260, 20], 7: [760, 40] };
/** The score of an additional attribute in the lowest quality, and the factor for each higher one. */
const [SCORE, GROWTH] = [30, 1.45];

/**
 * The keys of WORTH decide which qualities get a value. They come as strings, hence the conversion
 * before value calculates with them.
 */
const byQuality = <Value>(value: (quality: number) => Value): Rows<Value> =>
  Object.fromEntries(Object.keys(WORTH).map((quality) => [quality, value(Number(quality))]));
/**
 * Each star adds the share `more` of the bare worth, not of the previous step. Quality 6 with two
 * stars and 0.35 gives 260 * 1.7 = 442.
 */
const byStars = (more: number) =>
  byQuality((quality) =>
    Object.fromEntries(STARS.map((stars) => [stars, Math.round(WORTH[quality][0] * (1 + more * stars))])),
  );

/**
 * The ratio turns the score of an attribute into stones: its worth divided by the score expected
 * in that quality. For quality 4 this is 5 / (30 * 1.45), about 0.115, so a score of 43.5 adds 5
 * stones. Tax and bonus are in 1/10000, so 1000 is the tenth named in the rules.
 */
const base: AuctionBaseRow & TradeRow = {
  openTime: [10 * HOUR, 22 * HOUR],
  royalTime: [12 * HOUR, 22 * HOUR],
  stopOnShelf: 600,
  onShelfLimit: 5,
  bidAdjustValue: 500,
  royalBidAdjustValue: 1000,
  artifactValueRange: [5000, 20_000],
  artifactValueSuggest: 10_000,
  taxRate: 1000,
  privilegeBonus: 1000,
  artifactAttrRatio: byQuality((quality) => WORTH[quality][1] / (SCORE * GROWTH ** (quality - 3))),
  artifactFitValue: byStars(0.35),
  artifactStarValue: byStars(0.1),
  artifactTradeQuality: [4, 5, 6, 7],
  artifactTradeStar: STARS,
  artifactReclaimQuality: [4, 5, 6],
  artifactReclaimStar: STARS,
  artifactReclaimLevel: 10,
};

/** Consecutive seasons for mainland China and abroad. Times are server days. */
const seasons: PeriodRow[] = [1, 2].flatMap((area) =>
  Array.from({ length: SEASONS }, (_, i) => ({
    area,
    showLimit: fromLevel(1),
    timeType: 3,
    startTime: 1 + 7 * WEEKS * i,
    endTime: 1 + 7 * WEEKS * (i + 1),
    limitStartTime: 0,
    limitEndTime: 0,
    isRoyal: 1,
    isPlayer: 1,
  })),
);

/** Names of the fictional smiths whose artifacts the server adds to the auction. */
export const forgers = ['欧冶子', '干将', '莫邪', '徐夫人', '风胡子', '百里奚'];

/**
 * Row numbers follow the order of the lists, so a row inserted in the middle renumbers those after
 * it. Seasons 1 to 30 are for area 1 and 31 to 60 for area 2; the smiths count from 0.
 */
export const tables = {
  AuctionBaseConfig: base,
  AuctionOpenConfig: Object.fromEntries(seasons.map((row, i) => [i + 1, row])),
  AuctionRobotConfig: Object.fromEntries(forgers.map((name, i) => [i, { name: words(name) }])),
  AuctionRoyalConfig: Object.fromEntries(royalGoods.map((row, i) => [i + 1, row])),
  ArtifactAttrValueConfig: { 1: { score: 0.1 }, 2: { score: 0.5 }, 3: { score: 1 }, 4: { score: 3 } },
  ...items([
    {
      id: TICKET,
      called: '回收券',
      says: '拍卖行凭此券收回法宝，每八小时恢复一张',
      icon: 'item_scroll',
      quality: 5,
      ifShow: 118,
      itemWay: [],
    },
  ]),
  AssetsRefreshConfig: { [TICKET]: { id: TICKET, countMax: 3, time: 8 * HOUR } },
  RuleConfig: {
    59: {
      id: 59,
      name: words('拍卖行说明'),
      text: words(`1. 拍卖行每日10:00至22:00开张。行中珍品中午前只作公示，12:00起接受竞拍。
2. 出价高者得。被人超过时，所出的钱立刻退回。
3. 付出一口价，当场成交。
4. 收槌前五分钟内有人出价，便再等五分钟，给别人还价的机会。
5. 道友可寄拍四品以上的法宝，同时至多五件；成交后按一枚云符抵十枚灵玉结算，扣一成行佣。
6. 无人出价的宝物随时可以撤下。流拍的宝物在记录中取回。
7. 拍得的法宝一日之内不能再寄拍。
8. 拍得与流拍的宝物由记录代管，领取后送到行囊。`),
    },
    60: {
      id: 60,
      name: words('法宝回收说明'),
      text: words(`1. 每件回收需要一张回收券，回收券每八小时恢复一张，至多积攒三张。
2. 十级以上的四至六品法宝可以回收，按行中估价的一半付灵玉。
3. 已锁定、佩戴中或方案所用的法宝不会出现在这里。
4. 持有灵矿卡的道友多得一成灵玉。`),
    },
  },
  SlapPicConfig: { 4: { conditions: newUntil(4, AUCTION) } },
  SystemConfig: {
    [AUCTION]: {
      id: AUCTION,
      name: words('拍卖行'),
      conditions: fromLevel(24),
      ...inCalendar(24, 'auction', Item.Jade, 100),
    },
  },
};
