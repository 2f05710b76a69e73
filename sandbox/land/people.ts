import {
  ALL_BLOCKS,
  Building,
  cropOf,
  isMagic,
  isUnlocked,
  type LandBlock,
  type LandPlayer,
} from '../../src/modes/land/rules';
import { anybody, peopleOf } from '../bots/people';
import type { WorldContext } from '../core/Context';
import { pick } from '../core/pick';
import type { Player } from '../core/records';
import { levelRows, tablesOf } from './record';

/** Changes to a bot's crop by others, valid until the next planting. */
interface Touched {
  /** When the crop was planted, in ms. */
  since: number;
  taken: number;
  /** Growing time in ms that was saved by helpers. */
  hasted: number;
  robber?: LandPlayer;
  robCount?: number;
  ratSkin?: number;
  /** When the robbery ends, in ms. */
  ends?: number;
}

declare module '../core/records' {
  interface World {
    /** Changed crops of bots: owner id → plot → change. */
    farms?: Record<string, Record<number, Touched>>;
  }
}

export interface FarmView {
  lv: number;
  buildLv: Record<number, number>;
  blocks: LandBlock[];
}

const OPENS = 11;
const LEVELS_FOR_ONE = 4;
const HOUR = 3_600_000;
/** Minimum time in ms from one planting to the next, and the random addition per plot. */
const [TURN, MORE] = [5 * HOUR, 3 * HOUR];
/** Share of this time in which the crop grows. In the rest it is ripe and can be stolen. */
const GROWING_SHARE = 0.7;

/** Hash of the arguments as a number from 0 to 1, used instead of a random number. */
function chanceOf(...words: (string | number)[]): number {
  let hash = 2_166_136_261;
  for (const sign of words.join(':')) hash = Math.imul(hash ^ sign.charCodeAt(0), 16_777_619);
  hash = Math.imul(hash ^ (hash >>> 15), 2_246_822_519);
  hash = Math.imul(hash ^ (hash >>> 13), 3_266_489_917);
  return ((hash ^ (hash >>> 16)) >>> 0) / 2 ** 32;
}

export const landLevelOf = (context: WorldContext, { level }: Pick<Player, 'level'>): number =>
  level < OPENS ? 0 : Math.min(levelRows(context), 1 + Math.floor((level - OPENS) / LEVELS_FOR_ONE));

function growing(context: WorldContext, id: string, index: number, at: number): { block: LandBlock; since: number } {
  const tables = tablesOf(context);
  const turn = TURN + MORE * chanceOf(id, index);
  const shift = turn * chanceOf(index, id, 'shift');
  const round = Math.floor((at + shift) / turn);
  const since = Math.round(round * turn - shift);
  const kinds = Object.keys(isMagic(index) ? tables.PlantMagicConfig : tables.PlantConfig)
    .map((rewardId) => ({ index, rewardId: Number(rewardId) }))
    .filter((one) => cropOf(tables, one)!.growTime * 1000 <= turn * GROWING_SHARE);
  const { rewardId } = pick(
    () => chanceOf(id, index, round),
    kinds,
    (one) => 1 / cropOf(tables, one)!.growTime,
  );
  const crop = cropOf(tables, { index, rewardId })!;
  return { block: { index, rewardId, curCount: crop.count, finishTime: since + crop.growTime * 1000 }, since };
}

/** The farm of a bot at a given time. It is computed from the bot's id, so only changes by others are stored. */
export function farmAt(context: WorldContext, person: Player, at = context.now): FarmView | undefined {
  const lv = landLevelOf(context, person);
  if (!lv) return undefined;
  const world = context.server.worldOf(person);
  const blocks = ALL_BLOCKS.filter((index) => isUnlocked(tablesOf(context), index, lv)).map((index): LandBlock => {
    const { block, since } = growing(context, person.id, index, at);
    const touched = world.farms?.[person.id]?.[index];
    if (touched?.since !== since) return block;
    const { taken, hasted, robber, robCount, ratSkin, ends = 0 } = touched;
    const changed = { ...block, curCount: block.curCount - taken, finishTime: block.finishTime - hasted };
    if (robber) return { ...changed, robber, robCount, ratSkin, finishTime: ends };
    return changed.curCount > 0 ? changed : { index, rewardId: 0, curCount: 0, finishTime: 0 };
  });
  const building = Math.max(1, Math.ceil(lv / 3));
  const buildLv = { [Building.Scarecrow]: building, [Building.Well]: building, [Building.House]: building };
  return { lv, buildLv, blocks };
}

/** Changes the stored state of a bot's crop and deletes states of harvested crops. */
export function touch(context: WorldContext, person: Player, index: number, change: (crop: Touched) => void): void {
  const { world } = context;
  world.farms ??= {};
  world.farms[person.id] ??= {};
  const farm = world.farms[person.id];
  for (const plot of Object.keys(farm).map(Number))
    if (farm[plot].since !== growing(context, person.id, plot, context.now).since) delete farm[plot];
  farm[index] ??= { since: growing(context, person.id, index, context.now).since, taken: 0, hasted: 0 };
  change(farm[index]);
}

/** True for players, false for bots. */
export const isPlayed = ({ server }: WorldContext, id: string): boolean => !!server.players.get(id);

export function farmOf(context: WorldContext, id: string): FarmView | undefined {
  const owner = anybody(context.server, id);
  if (!owner) return undefined;
  if (!isPlayed(context, id)) return farmAt(context, owner);
  const { lv, buildLv, blocks } = owner.land;
  return lv ? { lv, buildLv, blocks } : undefined;
}

/** Owners of farms, sorted by how close their farm level is to this one. */
export function nearest(context: WorldContext, lv: number, count: number): Player[] {
  const far = (level: number): number => Math.abs(landLevelOf(context, { level }) - lv);
  return peopleOf(context.server, context.server.worlds.get(context.worldId)!)
    .filter(({ level }) => level >= OPENS)
    .toSorted((a, b) => far(a.level) - far(b.level))
    .slice(0, count)
    .flatMap(({ id }) => anybody(context.server, id) ?? []);
}
