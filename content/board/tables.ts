/*
 * Assembles the configuration tables of the lotus pond event, from the board and its rewards to
 * the shop and the texts. The order matters: building board calls keyOf, which fills rewards as a
 * side effect, and only then can tables write the rewards out under the same keys. Several amounts
 * are also spelled out in the Chinese texts, so numbers and words have to be changed together.
 */
import { BOARD, CHOSEN_DIE, DIE, Fate, House, POINTS, TileType } from '../../src/activity/board/rows';
import { eventWay, footprint, helpPage, Item, items, joined, stack, words } from '../kit';
import { soldBy } from '../shop/goods';
import { eachRound, fromLevel } from '../systems';
import { offers } from './offers';

const EVENT = 2101;
const FOOTPRINT = 10_547;
/**
 * In seconds, the time to restore one die. The item text and the help page promise the same pace,
 * and the item text also names the 12 of countMax.
 */
const HOUR = 3600;

type Stack = { id: number; count: number };

// ---- the board

/** The reward of a tile at each of its levels. */
type Gift = readonly [item: number, ...counts: number[]];
const coins: Gift = [Item.Gold, 400, 700, 1100];
const keys: Gift = [Item.BoxKey, 3, 5, 8];
const jade: Gift = [Item.Jade, 5, 8, 12];
const haste: Gift = [Item.Haste, 1, 2, 3];
const dye: Gift = [Item.Dye, 1, 2, 3];
const feathers: Gift = [Item.KingFeather, 1, 2, 3];
const silk: Gift = [Item.Silk, 1, 2, 3];
/**
 * A marker instead of a Gift, because these tiles pay score from SEEDS and no keyed reward.
 */
const seeds = 'seeds' as const;

/** The tiles around the pond, starting at the landing stage. 0 is the start. */
const tiles: (Gift | House | typeof seeds | 0)[] = [
  ...[0 as const, coins, seeds, keys, House.Fortune, seeds, jade, House.Fisher],
  ...[coins, seeds, haste, seeds, House.Fortune, dye, seeds, keys],
  ...[seeds, House.Fortune, feathers, House.Tea, seeds, jade, seeds, silk],
];
const SEEDS = [5, 8, 12];
/**
 * Fortune has no entry, so keyOf gets undefined and its tiles carry reward 0.
 */
const welcome: Partial<Record<House, Stack>> = { [House.Fisher]: stack(Item.Jade, 20), [House.Tea]: stack(DIE, 1) };

/** The rewards with their keys, each of which is unique. */
const rewards: Stack[] = [];
function keyOf(reward: Stack | undefined): number {
  if (!reward) return 0;
  // Equal rewards share one key. The first coins tile fills keys 1 to 3, and the coins tile at
  // number 8 gets the same three again.
  const known = rewards.findIndex(({ id, count }) => id === reward.id && count === reward.count);
  // push returns the new length, which is the 1-based key of the entry just added; 0 stays free
  // for no reward. Activity21RewardConfig numbers its rows with i + 1 to match.
  return known >= 0 ? known + 1 : rewards.push(reward);
}

const board = tiles.map((tile, number) => {
  const row = { number, type: TileType.Start, subType: 0, level: 1, reward: 0, score: 0 };
  // The start must be handled first, since 0 is a number too and would otherwise pass for a house.
  if (tile === 0) return { 1: row };
  if (typeof tile === 'number')
    return { 1: { ...row, type: TileType.Building, subType: tile, reward: keyOf(welcome[tile]) } };
  // Index 0 of a Gift is the item, so tile[level] fits levels 1 to 3 directly, while SEEDS needs
  // level - 1. At level 2 a coins tile gives 700 and a seeds tile 8 points.
  const levels = [1, 2, 3].map((level) =>
    tile === seeds
      ? { ...row, type: TileType.Point, level, score: SEEDS[level - 1] }
      : { ...row, type: TileType.Normal, level, reward: keyOf(stack(tile[0], tile[level])) },
  );
  return Object.fromEntries(levels.map((row) => [row.level, row]));
});

// ---- score rewards

const once: [score: number, item: number, count: number][] = [
  [40, Item.BoxKey, 20],
  [100, DIE, 3],
  [180, Item.Gold, 5000],
  [280, CHOSEN_DIE, 1],
  [400, Item.Jade, 100],
  [550, DIE, 5],
  [720, Item.Silk, 3],
  [920, CHOSEN_DIE, 2],
  [1150, Item.KingFeather, 6],
  [1420, Item.Dye, 15],
  [1750, Item.Jade, 300],
  [2150, Item.Silk, 8],
];
/**
 * The scores start low again, for the rounds that the help page promises after the first one.
 */
const again: typeof once = [
  [250, Item.BoxKey, 30],
  [500, Item.Jade, 80],
  [750, Item.Gold, 8000],
  [1000, Item.Silk, 2],
];
/**
 * Rows are keyed by score, so a score listed twice would keep just its last reward.
 */
const boxes = (rows: typeof once) =>
  Object.fromEntries(rows.map(([score, item, count]) => [score, { score, rewards: [stack(item, count)] }]));

const houses = [
  [House.Fortune, 'board_house_fortune', '签亭：停在这里，可以抽一支签'],
  [House.Fisher, 'board_house_fisher', '渔家：停在这里，渔翁会分你一份收获'],
  [House.Tea, 'board_house_tea', '茶舟：停在这里喝碗热茶，再添1枚玉骰'],
] as const;

const fateWords: Record<Fate, [name: string, says: string]> = {
  [Fate.Luck]: ['锦鲤', '下次停下时，收获翻倍'],
  [Fate.Twins]: ['并蒂莲', '下次掷骰时，再添一枚骰子'],
  [Fate.Crane]: ['白鹤', '白鹤送你回到渡口，还衔来1枚玉骰'],
  [Fate.Backwards]: ['逆流', '下次掷骰时，往回走'],
  [Fate.Hail]: ['骤雨', '雨打莲池，最多3处降1级'],
  [Fate.Blossom]: ['莲开', '莲花盛放，最多3处升1级'],
  [Fate.Harvest]: ['满船', '下次前进时，一路上的莲子翻倍'],
  [Fate.Wind]: ['旋风', '下次前进时拾不到莲子，但停下时的收获是3倍'],
};
/**
 * The values of a numeric enum include its names as well. Without the filter fateWords would be
 * asked for a name, and taking [0] of undefined would throw.
 */
const fates = Object.values(Fate).filter((fate) => typeof fate === 'number');

export const tables = joined(
  items([
    {
      id: DIE,
      called: '玉骰',
      says: '在莲池掷一次骰子所需，每小时恢复1枚，最多12枚',
      icon: 'item_jade_die',
      quality: 4,
      itemWay: [EVENT],
    },
    {
      id: CHOSEN_DIE,
      called: '如意骰',
      says: '想走几步，就掷几点。剩余的可留到下次莲池寻宝',
      icon: 'item_wish_die',
      quality: 6,
      itemWay: [EVENT],
    },
    { id: POINTS, called: '莲子', says: '经过莲蓬时拾得，攒够了有礼可领', icon: 'item_lotus_seed', quality: 4 },
  ]),
  footprint({
    id: FOOTPRINT,
    called: '涟漪足迹',
    says: '踏水而行，步步生莲',
    picture: 'footprint_ripple',
    figure: 'sp_footprint_ripple',
    attrs: { 2: 220 },
  }),
  {
    ActivityConfig: {
      [EVENT]: { id: EVENT, activityType: BOARD, conditions: fromLevel(9), when: eachRound(12, 10) },
    },
    Activity21Config: { [EVENT]: Object.fromEntries(board.entries()) },
    Activity21RewardConfig: Object.fromEntries(rewards.map((reward, i) => [i + 1, { reward }])),
    Activity21BaseConfig: {
      buildText: Object.fromEntries(houses.map(([house, icon, says]) => [house, { icon, desc: words(says) }])),
    },
    Activity21BuildConfig: {
      [EVENT]: Object.fromEntries(
        fates.map((fate) => [
          fate,
          {
            icon: `board_fate_${fate}`,
            name: words(fateWords[fate][0]),
            desc: words(fateWords[fate][1]),
            ...(fate === Fate.Crane && { rewards: [stack(DIE, 1)] }),
          },
        ]),
      ),
    },
    Activity21TypeConfig: {
      [EVENT]: { score: 1200, rewards: [stack(FOOTPRINT, 1)], finds: [{ id: DIE, rate: 100 }] },
    },
    ActivityScoreConfig: { [EVENT]: { 1: boxes(once), 2: boxes(again) } },
    ActivityShopConfig: { [EVENT]: soldBy(offers) },
    AssetsRefreshConfig: { [DIE]: { id: DIE, countMax: 12, time: HOUR } },
    ...eventWay(BOARD, EVENT, '莲池寻宝'),
    ...helpPage(34, '莲池寻宝', [
      '掷出几点就走几步。玉骰每小时恢复1枚；如意骰可以自己选点数。',
      '经过莲蓬就能拾到莲子，攒够了有礼可领，领完一轮还有下一轮。',
      '停下的地方会送你礼物，并升1级，最高3级；级别越高，礼物和莲子越多。',
      '停在签亭可以抽签，八支签抽到的机会相同。',
      '走到尽头会继续绕池而行。',
      '活动结束时没有领取的奖励会由邮件寄出，剩余的骰子可留到下次使用。',
    ]),
  },
);
