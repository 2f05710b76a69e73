import { records } from '../../src/core/config/rows';
import { System } from '../../src/core/ids';
import type {
  BuildingLevels,
  BuildingTimes,
  LandFightEntry,
  LandLogEntry,
  Steal,
  Steamer,
} from '../../src/modes/land/messages';
import {
  BLOCKS,
  BUILDINGS,
  buildingAttribute,
  cropOf,
  type FarmAttr,
  isUnlocked,
  type LandBlock,
  type LandPlayer,
  MAGIC_BLOCKS,
  STOLEN_CROPS,
  type Tiredness,
} from '../../src/modes/land/rules';
import type { LandTables } from '../../src/modes/land/tables';
import { anybody } from '../bots/people';
import type { Context, WorldContext } from '../core/Context';
import { Refusal } from '../core/Feature';
import { pick } from '../core/pick';
import type { Player } from '../core/records';
import type { Stack } from '../items/counts';

/** A robbery by the player's mice. With `cache`, the loot is put aside. */
export interface OwnSteal extends Steal {
  cache: boolean;
}

export interface Farm {
  /** 0 while the farm is locked. */
  lv: number;
  exp: number;
  blocks: LandBlock[];
  /** When the crops on robbed plots became ripe, by plot. */
  ripe: Record<number, number>;
  /** Plot → id of the robber who defeated the player there. */
  lost: Record<number, string>;
  buildLv: BuildingLevels;
  buildUpgrade: BuildingTimes;
  steals: OwnSteal[];
  logs: LandLogEntry[];
  fights: LandFightEntry[];
  neighbors: string[];
  refreshtime: number;
  enemies: { id: string; expiretime: number }[];
  steamers: Steamer[];
  tired: Tiredness;
  ratSkin: number;
  driveAway: number;
  cacheOffline: Stack[];
  cacheRecover: Stack[];
  /** Time in ms of the next theft. */
  nextThief: number;
  /** Ids of bots that the player has robbed and that want revenge. */
  angry: string[];
  /** Settings of the privilege card for the player's absence. */
  auto: { steal: boolean; cook: boolean; filter: number[]; spareGuild?: boolean };
  /** Time in ms at which the player was last online. */
  seen: number;
}

declare module '../core/records' {
  interface Player {
    land: Farm;
  }
}

const HEAD = 102;
const FRAME = 103;
const MOST_LOGS = 50;
const MINUTE = 60_000;

export const untilled = (): Farm => ({
  lv: 0,
  exp: 0,
  blocks: [],
  ripe: {},
  lost: {},
  buildLv: {},
  buildUpgrade: {},
  steals: [],
  logs: [],
  fights: [],
  neighbors: [],
  refreshtime: 0,
  enemies: [],
  steamers: [0, 1].map(() => ({ finishTime: 0, reward: 0, time: 0 })),
  tired: { value: 0, time: 0 },
  ratSkin: 0,
  driveAway: 0,
  cacheOffline: [],
  cacheRecover: [],
  nextThief: 0,
  angry: [],
  auto: { steal: true, cook: true, filter: [...STOLEN_CROPS] },
  seen: 0,
});

/** All tables of the farm, which the sample world always has. */
export const tablesOf = ({ tables }: Pick<WorldContext, 'tables'>): Required<LandTables> =>
  tables as Required<LandTables>;
export const baseOf = (context: Pick<WorldContext, 'tables'>) => tablesOf(context).PlantBaseConfig;

export function landOf({ player }: Pick<Context, 'player'>): Farm {
  if (!player.land.lv) throw new Refusal('灵田尚未开放');
  return player.land;
}

export const whoIs = ({ id: dbid, name, fashion }: Player): LandPlayer => ({
  dbid,
  name: name || '无名修士',
  avatar: fashion[HEAD] ?? 0,
  avatarFrame: fashion[FRAME] ?? 0,
});

export function personOf({ server }: WorldContext, id: string): LandPlayer {
  const person = anybody(server, id);
  return person ? whoIs(person) : { dbid: id, name: '无名修士' };
}

export const attributeOf = (context: Context, id: FarmAttr): number =>
  buildingAttribute(tablesOf(context), context.player.land.buildLv, id);

const emptyBlock = (index: number): LandBlock => ({ index, rewardId: 0, curCount: 0, finishTime: 0 });

/** Starts the next crop on a magic plot. `rest` is the delay in seconds before it grows. */
export function growMagic(context: Context, index: number, rest = 0): LandBlock {
  const tables = tablesOf(context);
  const ids = Object.keys(tables.PlantMagicConfig).map(Number);
  const rewardId = pick(context.random, ids, (id) => tables.PlantMagicConfig[id]?.weight ?? 0);
  const crop = cropOf(tables, { index, rewardId })!;
  return { index, rewardId, curCount: crop.count, finishTime: context.now + 1000 * (rest + crop.growTime) };
}

/** Clears plots whose crop an update has removed. */
export function clearUnknown(context: Context): void {
  const { land } = context.player;
  const isUnknown = (block: LandBlock): boolean => block.rewardId > 0 && !cropOf(tablesOf(context), block);
  for (const block of land.blocks.filter(isUnknown)) clearBlock(context, block);
}

/** Adds plots that the farm's level has unlocked. Returns the new ones. */
export function addBlocks(context: Context): LandBlock[] {
  const { land } = context.player;
  const isNew = (index: number): boolean =>
    isUnlocked(tablesOf(context), index, land.lv) && !land.blocks.some((block) => block.index === index);
  const added = [
    ...BLOCKS.filter(isNew).map(emptyBlock),
    ...MAGIC_BLOCKS.filter(isNew).map((index) => growMagic(context, index)),
  ];
  land.blocks.push(...added);
  return added;
}

/** Opens the farm as soon as its system is unlocked. */
export function settleIn(context: Context): boolean {
  const { land, unlock } = context.player;
  if (land.lv || !unlock.unlocked.includes(System.Farm)) return false;
  land.lv = 1;
  land.buildLv = Object.fromEntries(BUILDINGS.map((type) => [type, 1]));
  land.seen = context.now;
  land.driveAway = baseOf(context).driveAwayCount;
  land.nextThief = context.now + 90 * MINUTE;
  addBlocks(context);
  return true;
}

export function blockOf(context: Context, index: number): LandBlock {
  const block = landOf(context).blocks.find((one) => one.index === index);
  if (!block) throw new Refusal('这块灵田还没有开垦');
  return block;
}

/** Empties a plot. A magic plot starts its next crop after a pause. */
export function clearBlock(context: Context, { index }: LandBlock): LandBlock {
  const { land } = context.player;
  const fresh = index in BLOCKS ? emptyBlock(index) : growMagic(context, index, baseOf(context).magicFieldCd);
  land.blocks = land.blocks.map((block) => (block.index === index ? fresh : block));
  delete land.ripe[index];
  delete land.lost[index];
  return fresh;
}

export function log(context: Context, entry: Omit<LandLogEntry, 'time'>, at = context.now): void {
  const { land } = context.player;
  const whole = { ...entry, time: Math.floor(at / 1000) };
  land.logs = [...land.logs, whole].slice(-MOST_LOGS);
  context.push('landLog', { log: whole });
}

export const tellBlock = (context: Context, block: LandBlock): void =>
  context.push('landBlock', { dbid: context.player.id, block });

export function tellMice(context: Context): void {
  const { tired, ratSkin, driveAway } = context.player.land;
  context.push('landMice', { tired, ratSkin, driveAway });
}
export function tellCaches(context: Context): void {
  const { cacheOffline, cacheRecover } = context.player.land;
  context.push('landCache', { cacheOffline, cacheRecover });
}
export function tellBuildings(context: Context): void {
  const { buildUpgrade, buildLv } = context.player.land;
  context.push('landBuildings', { buildUpgrade, buildLv });
}

/** Adds land experience, and unlocks plots with each level. */
export function gainExperience(context: Context, exp: number): void {
  const { land } = context.player;
  land.exp += exp;
  const needed = (): number => tablesOf(context).PlantLevelConfig[land.lv]?.exp || Number.POSITIVE_INFINITY;
  while (land.exp >= needed()) {
    land.exp -= needed();
    land.lv++;
  }
  for (const block of addBlocks(context)) tellBlock(context, block);
  context.push('landLevel', { level: land.lv, exp: land.exp });
}

export const levelRows = (context: WorldContext): number => records(tablesOf(context).PlantLevelConfig).length;
