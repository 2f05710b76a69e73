import type { XY } from '../../core/random/MathUtils';
import { Daily, type DungeonMonsterState } from './messages';
import type { DungeonBase, DungeonTables } from './tables';

type Tables = Partial<DungeonTables>;

/** The map id contains the number of the floor in its last digits. */
const MAPS = 10_000;
/** Larger than the number of places of any monster. */
const PLACES = 1000;

export const floorOfMap = (mapId: number): number => mapId % MAPS;

/** Creates the unique id of a monster from its kind and its place. */
export const uidOf = (monster: number, place: number): number => monster * PLACES + place;
export const kindOf = (uid: number): number => Math.floor(uid / PLACES);
export const indexOf = (uid: number): number => uid % PLACES;

/** Spawn place of a monster, with its soul. */
export interface DungeonMonsterPlace extends XY {
  floor: number;
  monsterId: number;
  petSoulID: number;
}

export function placeOf(tables: Tables, floor: number, { uid }: Pick<DungeonMonsterState, 'uid'>): DungeonMonsterPlace {
  const monsterId = kindOf(uid);
  const { position = [], petSoulID = 0 } = tables.DungeonMonsterTypeConfig?.[floor]?.[monsterId] ?? {};
  const { x, y } = position[indexOf(uid)] ?? { x: 0, y: 0 };
  return { x, y, floor, monsterId, petSoulID };
}

/** The kind of monster with its own schedule: the soul boss. */
export const SOUL_BOSS = 3;

export const isSoulBoss = ({ DungeonMonsterTypeConfig = {} }: Tables, uid: number): boolean =>
  Object.values(DungeonMonsterTypeConfig).some((kinds) => kinds?.[kindOf(uid)]?.type === SOUL_BOSS);

/** The floor where monsters of a kind live. */
export function floorWith({ DungeonMonsterTypeConfig = {} }: Tables, monster: number): number | undefined {
  const found = Object.entries(DungeonMonsterTypeConfig).find(([, kinds]) => kinds && monster in kinds);
  return found && Number(found[0]);
}

/** Daily maximum of a rewarded activity; infinite if the tables have none. */
export function dailyLimit(base: DungeonBase | undefined, kind: Daily): number {
  if (!base) return 0;
  const limits: Partial<Record<Daily, number | undefined>> = {
    [Daily.Boxes]: base.boxMaxPerDay,
    [Daily.BossFights]: base.bossAttackRewardTimePerDay,
    [Daily.BossKills]: base.bossKillRewardTimePerDay,
    [Daily.Trophies]: base.bossTrophyRewardTimePerDay,
    [Daily.Bounties]: base.sinBoardRewardTimes,
    [Daily.Catches]: base.catchMaxPerDay,
  };
  return kind in limits ? (limits[kind] ?? Number.POSITIVE_INFINITY) : 0;
}

/** The number of the last reel. */
export const LAST_REEL = 99;

/** Returns the number of the next reel. */
export const nextReel = ({ DungeonSlotCatConfig }: Tables, digits: Readonly<Record<number, number>>): number =>
  Object.keys(DungeonSlotCatConfig ?? {})
    .map(Number)
    .sort((a, b) => a - b)
    .find((reel) => !(reel in digits)) ?? 0;

/** Skill id of the damage bonus after `seconds` of a boss fight. */
export const fervour = ({ bossKillAccelerate }: DungeonBase, seconds: number): number =>
  bossKillAccelerate.findLast(([from]) => seconds >= from)?.[1] ?? 0;
