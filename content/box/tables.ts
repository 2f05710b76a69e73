import { FINE, PLAIN } from '../artifacts/things';
import { helpPages, Item, words } from '../kit';
import { byAppearance } from './bosses';
import { everyStage } from './stages';

const [LUCKY_BAG, GOLDEN_CHEST, JADE_DUST] = [5011, 5012, 5063];
const LEVELS = 30;
const QUALITIES = 7;
const ALL = 10_000;
/** Smaller probabilities are left out. */
const LEAST = 40;

/** The best items other than equipment, by the box level from which they can be found. */
const finds: Record<number, number[]> = {
  1: [Item.Haste],
  2: [LUCKY_BAG],
  3: [Item.Jade],
  5: [Item.Cinnabar, JADE_DUST],
  6: [Item.ArenaTicket],
  7: [PLAIN],
  8: [GOLDEN_CHEST],
  10: [Item.Multiplier],
  12: [FINE],
  15: [Item.TeamFightTicket],
};

/** The level of the treasure box from which each map is available. */
const GROUNDS = [
  [1, 1001],
  [4, 1002],
  [10, 1003],
];

/** The probability of each quality in 1/10000, by box level. */
function weights(level: number): number[] {
  const middle = 0.85 + 0.15 * level;
  const shares = Array.from({ length: QUALITIES }, (_, i) => 2 ** (-1.6 * Math.abs(i + 1 - middle)));
  const sum = shares.reduce((all, share) => all + share, 0);
  const rounded = shares.map((share) => Math.round((ALL * share) / sum)).map((share) => (share < LEAST ? 0 : share));
  const commonest = rounded.indexOf(Math.max(...rounded));
  rounded[commonest] += ALL - rounded.reduce((all, share) => all + share, 0);
  return rounded;
}

const levels = Array.from({ length: LEVELS }, (_, i) => i + 1).map((id) => ({
  id,
  mapId: GROUNDS.findLast(([from]) => id >= from)![1],
  levelUpCost: Array.from({ length: Math.min(10, 1 + id) }, () => 150 * id ** 2),
  /** Duration of the upgrade in seconds. */
  upTime: Math.min(7200, 15 * id ** 2),
  equipQualityWeight: weights(id),
  itemShow: finds[id] ?? [],
  mapBossShow: 201 + (Math.floor((id - 1) / 5) % Object.keys(byAppearance).length),
  mapBossSummonCost: 5,
  mapBossDropQuality: Math.min(QUALITIES, 3 + Math.floor(id / 6)),
}));

/** The treasure box with its upgrades and bosses. */
export const tables = {
  BoxConfig: Object.fromEntries(levels.map((row) => [row.id, row])),
  ...everyStage,
  ...helpPages({
    125: [
      '自动开箱',
      '自动打开宝箱，直到钥匙用完，或遇到所选的停止条件。',
      '符合保留条件的装备留给你处理，其余自动出售。只按战力提升保留时，更强的装备会自动换上。',
      '开箱倍数越高，每次用掉的钥匙越多，所得也越多。',
    ],
  }),
  AppearanceConfig: byAppearance,
  ConstConfig: {
    /** The number of opened boxes for each boss, the maximum number of stored bosses, and the free ones per day. */
    mapBossCallCost: 20,
    mapBossMaxNum: 5,
    mapBossFreeNum: 2,
    mapBossShout: ['谁在动本王的宝箱？', '小小修士，也敢在此放肆！', '吼——！'].map(words),
    silenceDealOpenDay: 0,
    newbieFastOpenLevel: 10,
  },
};
