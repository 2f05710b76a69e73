/*
 * Defines the fish orders, the album sets and the ship's logs with their rewards. Orders and sets
 * for single kinds are generated from the kinds list, the others are written by hand. Sets and
 * logs take their id from their place in the list, so an entry inserted in the middle renumbers
 * those after it; add new ones at the end.
 */
import { type FishOrderRow, type FishSetRow, OrderKind, type ShipLogRow } from '../../src/modes/fishing/tables';
import { Item, type Items, numbered, stack, stacks, words } from '../kit';
import { fishId, kinds, oddId } from './fish';
import { PEARL, SCALE_COIN } from './gear';

/**
 * Needs a name for each quality that the orders below ask for, or the title would read undefined.
 */
const QUALITY_NAMES: Record<number, string> = { 2: '优秀', 3: '精良', 4: '史诗' };
const asks = words('交付{0}条');
/**
 * Two stars give 60 SCALE_COIN and 2 PEARL; five give 120, 5 and 20 Item.Jade. Up to three stars
 * the condition is false, and spreading false adds no key.
 */
const rewards = (star: number) =>
  stacks({ [SCALE_COIN]: 20 + 20 * star, [PEARL]: star, ...(star > 3 && { [Item.Jade]: 10 * (star - 3) }) });

/** Orders for a type of fish or a quality. Six-star orders require the raft 6205. */
const orders: FishOrderRow[] = [
  ...kinds.slice(0, 5).flatMap(({ called }, i) =>
    [2, 4].map((star) => ({
      type: OrderKind.Type,
      fishType: i + 1,
      count: 1 + star / 2,
      star,
      name: words(`求购${called}类`),
      desc: asks,
      rewards: rewards(star),
    })),
  ),
  ...(
    [
      [2, 5, 1],
      [3, 4, 3],
      [4, 3, 5],
      [4, 5, 6],
    ] as const
  ).map(([quality, count, star]) => ({
    type: OrderKind.Quality,
    fishType: quality,
    count,
    star,
    name: words(`求购${QUALITY_NAMES[quality]}鱼`),
    desc: asks,
    rewards: rewards(star),
  })),
];

/** Item that completes ship's logs. */
export const PAGE = 5301;

// ---- sets of the album

const ODD = [1, 2, 3, 4, 5].map(oddId);
const RELICS = [5401, 5402, 5403, 5404, 5405, 5406];
interface FishSet {
  called: string;
  fishes: number[];
  /** Kind of fish on its banner. */
  kind: number;
  /**
   * Bonus of the full set, by attribute id.
   */
  attrs: Record<number, number>;
  gives: Items;
}
/**
 * In ofKinds a main attribute of LIFE counts five times, so a worth of 10 gives 50 LIFE and 10
 * ATTACK. The second attribute is ATTACK, except when that is already the main one: GUARD then
 * takes its place, since a repeated key would overwrite the first.
 */
const [LIFE, ATTACK, GUARD] = [1, 2, 3];
/** Sets of the common, better and rare fish of each kind. */
const ofKinds = (steps: readonly number[], title: string, worth: number, gives: Items): FishSet[] =>
  kinds.map(({ called, main }, i) => ({
    called: `${called}谱·${title}`,
    fishes: steps.map((step) => fishId(i + 1, step)),
    kind: i + 1,
    attrs: { [main]: worth * (main === LIFE ? 5 : 1), [main === ATTACK ? GUARD : ATTACK]: worth },
    gives,
  }));
/**
 * The order here also sets the priority: the first chapters of all kinds, the two special sets,
 * then the final chapters.
 */
const sets: FishSet[] = [
  ...ofKinds([0, 1, 2], '初篇', 10, { [SCALE_COIN]: 60, [Item.Jade]: 20 }),
  {
    called: '水底遗珍',
    fishes: RELICS,
    kind: 6,
    attrs: { [LIFE]: 300, [GUARD]: 30 },
    gives: { [PEARL]: 15, [Item.Jade]: 60 },
  },
  {
    called: '五水奇鱼',
    fishes: ODD,
    kind: 2,
    attrs: { [LIFE]: 500, [ATTACK]: 60 },
    gives: { [PEARL]: 30, [Item.Jade]: 150 },
  },
  ...ofKinds([3, 4, 5], '终篇', 80, { [PEARL]: 40, [Item.Jade]: 200 }),
];

// ---- ship's logs

interface Log {
  scene: number;
  called: string;
}
/** Ship's logs and their scenes. */
export const logs: readonly Log[] = [
  { scene: 1, called: '鲫王踏月' },
  { scene: 1, called: '荷下龟书' },
  { scene: 2, called: '金鲤化龙' },
  { scene: 3, called: '竹溪玄鳜' },
  { scene: 4, called: '巨鲶吞月' },
  { scene: 5, called: '星鲟渡云' },
];
/** Effect over the picture of a completed log. */
export const LOG_DONE = 'sp_ui_fish_rizhi';
/**
 * Progress marks of a log. They become the keys of its rewards, so each must be different.
 */
const POINTS = [20, 45, 75, 110, 150];
/**
 * Both arguments count from 0. Only SCALE_COIN grows with the log: the last step of the second log
 * gives 40 * 5 * 1.5 = 300, with 100 Item.Jade and 40 PEARL. PEARL starts at the fourth step with
 * 30.
 */
const pointReward = (log: number, step: number) =>
  stacks({
    [SCALE_COIN]: 40 * (1 + step) * (1 + log * 0.5),
    [Item.Jade]: 20 + 20 * step,
    ...(step > 2 && { [PEARL]: 10 * step }),
  });

export const bookTables = {
  FishOrderConfig: numbered(orders),
  FishFetterConfig: numbered<FishSetRow>(
    sets.map(({ called, fishes, kind, attrs, gives }, i) => ({
      id: i + 1,
      name: words(called),
      banner: `fish_set_${kind}_png`,
      fishes,
      attrs,
      rewards: stacks(gives),
      priority: i + 1,
    })),
  ),
  FishShipLogRewardConfig: numbered<ShipLogRow>(
    logs.map(({ scene, called }, i) => ({
      id: i + 1,
      scene,
      name: words(called),
      cost: stack(PAGE, 1),
      rewards: Object.fromEntries(POINTS.map((point, step) => [point, pointReward(i, step)])),
      banner: `fish_log_${i + 1}_png`,
      bannerName: `fish_log_name_${i + 1}_png`,
      bannerEff: LOG_DONE,
    })),
  ),
};
