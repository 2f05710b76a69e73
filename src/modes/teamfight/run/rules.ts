import { type Rows, records } from '../../../core/config/rows';
import type { PlacedHero } from '../fight/records';
import type { DanRow, FighterRow, RunTables, ShopLevelRow } from './tables';

// Rules of a run. Also used by the local server.

/** Kind of goods, with the numbers used in messages. */
export enum TeamFightEquipItemType {
  hero = 1,
  equip = 2,
}

/** Current phase of the season. */
export enum Season {
  Closed = 0,
  Running = 1,
}

/** Sources of additional coins after a fight. */
export enum Extra {
  /** No hero was lost. */
  AllAlive = 5,
  Streak = 6,
  /** Interest on unspent coins. */
  Interest = 7,
}

/** The items of a run: tickets, the currency of the shop and its experience. */
export const [TICKET, EXTRA_TICKET, COIN, SHOP_EXP] = [172, 163, 170, 171];
/** The list of its tasks. */
export const TASKS = 11;
/** Number of offers, and of slots for heroes and for equipment each. */
export const [OFFERS, PACK] = [8, 10];
/** Number of line-ups, and heroes per line-up. */
export const [DECKS, DECK] = [3, 8];
/** Size of the player's half of the board. */
export const [COLUMNS, ROWS] = [4, 7];

export interface Offer {
  id: number;
  type: TeamFightEquipItemType;
}

/** A hero or item of a run. `exp` is the number of merged copies since its last level. */
export interface PackEntry {
  id: number;
  level: number;
  exp: number;
}

export interface Enemy {
  /** Player id. Shorter ones belong to generated opponents. */
  dbid: string;
  name: string;
  level?: number;
  title?: number;
  avatar?: number;
  avatarUrl?: string;
  avatarFrame?: number;
  /** Rank. */
  scoreLevel: number;
  /** Placement from the opponent's point of view. */
  elves: PlacedHero[];
}

/** State of a run. */
export interface RunData {
  /** Number of won stages. */
  stage: number;
  shopLevel: number;
  shopExp: number;
  shopItems: (Offer | null)[];
  shopLock: boolean;
  pack: Record<TeamFightEquipItemType, PackEntry[]>;
  lifeCost: number;
  /** Current winning streak. */
  win: number;
  /** Defeated opponents by stage. */
  beaten: { name: string; avatar?: number; dbid: string }[];
  /** Heroes sold in the run's shop. */
  deck: number[];
  /** Multiplier of the run's costs and rewards. */
  multiple: number;
  /** Opponent of the next stage. */
  cachedEnemy?: Enemy | null;
  /** Seed and placement of a started fight. */
  fightSeed?: number | null;
  elves?: PlacedHero[] | null;
  /** The first two fights are tutorials: the current one, and the number of purchases before each. */
  tutorialFight?: number;
  tutorialShop?: number[];
}

/** A finished run. */
export interface RunRecord {
  stage: number;
  lifeCost: number;
  score: number;
  scoreChange: number;
  logDate: number;
}

// ---- ranks

/** The ranks. All but the first one need a score. */
const dans = ({ TeamFightScoreConfig }: RunTables): DanRow[] =>
  records(TeamFightScoreConfig).filter(({ score }, i) => !i || score > 0);

/** The rank of a score. */
export const danOf = (tables: RunTables, score: number): number | null =>
  dans(tables).findLast((row) => row.score <= Math.max(0, score))?.id ?? null;

/** Whether a score is enough for a rank. */
export const hasReached = (tables: RunTables, dan: number, score: number): boolean =>
  dans(tables).some((row) => row.id === dan && row.score <= score);

/** Progress within a rank. The last one has no maximum (−1). */
export function progressOf(
  tables: RunTables,
  score: number,
): { rank: number | null; curValue: number; maxValue: number } {
  const rank = danOf(tables, score);
  const rows = dans(tables);
  const at = rows.findIndex(({ id }) => id === rank);
  const begin = rows[at]?.score ?? 0;
  const next = rows[at + 1];
  return { rank, curValue: Math.max(0, score) - begin, maxValue: next ? next.score - begin : -1 };
}

// ---- the shop

export const shopRow = ({ TeamFightShopConfig }: RunTables, level: number): ShopLevelRow | undefined =>
  TeamFightShopConfig?.[level];

export const isTopShop = (tables: RunTables, level: number): boolean => !shopRow(tables, level + 1);

/** Adds experience to the shop, up to its maximum level. */
export function withExp(
  tables: RunTables,
  { shopLevel, shopExp }: Pick<RunData, 'shopLevel' | 'shopExp'>,
  more: number,
): Pick<RunData, 'shopLevel' | 'shopExp'> {
  let [level, exp] = [shopLevel, shopExp + more];
  while (!isTopShop(tables, level) && exp >= shopRow(tables, level)!.exp) exp -= shopRow(tables, level++)!.exp;
  return { shopLevel: level, shopExp: isTopShop(tables, level) ? 0 : exp };
}

/** Experience gained between two states of the shop. */
export function expBetween(
  tables: RunTables,
  before: Pick<RunData, 'shopLevel' | 'shopExp'>,
  after: Pick<RunData, 'shopLevel' | 'shopExp'>,
): number {
  let sum = after.shopExp - before.shopExp;
  for (let level = before.shopLevel; level < after.shopLevel; level++) sum += shopRow(tables, level)?.exp ?? 0;
  return Math.max(0, sum);
}

// ---- heroes and equipment of the run

/** The number of copies contained in a hero or item of a level. */
const copiesIn = (level: number): number => 3 ** (level - 1);
/** The number of copies needed for the next level. */
export const copiesAfter = (level: number): number => copiesIn(level + 1) - copiesIn(level);

/** Table rows by level. */
export const levelsOf = (tables: RunTables, { id, type }: Offer): Rows<FighterRow> =>
  (type === TeamFightEquipItemType.hero ? tables.TeamFightHeroConfig : tables.TeamFightEquipConfig)?.[id] ?? {};

/** Value of an item at a level in coins. */
export const priceOf = (tables: RunTables, offer: Offer, level = 1): number =>
  (levelsOf(tables, offer)[1]?.cost ?? 0) * copiesIn(Math.max(1, level));

/** Selling price: one coin less than the value, from level 2. */
export const valueOf = (tables: RunTables, offer: Offer, level = 1): number =>
  priceOf(tables, offer, level) - (level > 1 ? 1 : 0);

export const isTopLevel = (tables: RunTables, offer: Offer, level: number): boolean =>
  level >= Math.max(1, ...Object.keys(levelsOf(tables, offer)).map(Number));

/** Whether an offer can be added: to an empty place, or by merging it into an existing one. */
export function fits(tables: RunTables, pack: RunData['pack'], offer: Offer): 'yes' | 'full' | 'grown' {
  const same = pack[offer.type].find(({ id }) => id === offer.id);
  if (same) return isTopLevel(tables, offer, same.level) ? 'grown' : 'yes';
  return pack[offer.type].length < PACK ? 'yes' : 'full';
}

/** The item after merging another copy into it. */
export const grown = ({ id, level, exp }: PackEntry): PackEntry =>
  exp + 1 < copiesAfter(level) ? { id, level, exp: exp + 1 } : { id, level: level + 1, exp: 0 };

/** Counts a purchase during the tutorial. */
export function countLesson({ tutorialFight, tutorialShop }: RunData): void {
  if (tutorialFight !== undefined && tutorialShop) tutorialShop[tutorialFight] = (tutorialShop[tutorialFight] ?? 0) + 1;
}

// ---- the run

export const lives = ({ TeamFightBaseConfig }: RunTables, { lifeCost }: Pick<RunData, 'lifeCost'>): number =>
  Math.max(0, (TeamFightBaseConfig?.initialLife ?? 0) - lifeCost);

export const isWon = ({ TeamFightBaseConfig }: RunTables, { stage }: Pick<RunData, 'stage'>): boolean =>
  stage >= (TeamFightBaseConfig?.maxStage ?? 0);

export const isOver = (tables: RunTables, run: Pick<RunData, 'stage' | 'lifeCost'>): boolean =>
  isWon(tables, run) || lives(tables, run) === 0;

// ---- line-ups

/**
 * Whether the heroes that join a line-up respect the limit for their price. A limit that was exceeded before, because the limits have
 * changed, may stay exceeded.
 */
export function keepsLimits(
  { TeamFightHeroConfig, TeamFightBaseConfig }: RunTables,
  deck: readonly number[],
  before: readonly number[] = [],
): boolean {
  const costOf = (id: number): number | undefined => TeamFightHeroConfig?.[id]?.[1]?.cost;
  const count = (ids: readonly number[], cost: number): number => ids.filter((id) => costOf(id) === cost).length;
  const joining = deck.filter((id) => !before.includes(id)).map(costOf);
  return joining.every((cost) => {
    if (cost === undefined) return false;
    const most = TeamFightBaseConfig?.deckCardLimit[cost] ?? Number.POSITIVE_INFINITY;
    return count(deck, cost) <= Math.max(most, count(before, cost));
  });
}
