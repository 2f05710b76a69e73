import { type Attributes, addAttributes } from '../../ui/values/attributes';
import { type FishOrderRow, type FishTables, type GearGradeRow, OrderKind } from './tables';

// Rules shared by the client and the local server. All functions are stateless.

/** Result of a line. */
export enum Escape {
  Landed = 0,
  Empty = 1,
  Escaped = 2,
}

/** An attribute. For fish, `level` is the fishing level at which it becomes active; for rods, its quality. */
export interface FishAttr {
  type: number;
  value: number;
  level: number;
}

export interface Fish {
  uid: number;
  id: number;
  /** Weight in 1/10000 of the normal one. */
  multi: number;
  attrs: FishAttr[];
  /** Rows of `FishAttrsConfig`. */
  skills?: number[];
  /** 1 if the player has locked the fish, so that it is not replaced. */
  lock?: number;
}

/** A fish with additional data from the tables. */
export interface KnownFish extends Fish {
  type: number;
  quality: number;
  /** True for the second fish when the tide doubles a catch. */
  isDouble?: boolean;
}

export interface CatchResult<Caught = Fish> {
  /** Fish that wait for a decision. */
  fishInfos: Caught[];
  /** Result of each line. */
  escapes: Escape[];
  /** Time in ms of the server at which the cast is over. */
  time: number;
  items?: { id: number }[];
  fashion?: unknown;
}

export interface FishOrder {
  id: number;
  progress: number;
  received: boolean;
}

export interface ShipLog {
  id: number;
  exp: number;
  /** Claimed rewards by the experience that they require. */
  record: number[];
  /** Time in ms at which the log was completed; 0 before. */
  time: number;
}

/** Record weight of a species. */
export interface FishRecord {
  id: number;
  multi: number;
}

/** The player's fishing record from the server. */
export interface FishInfo<Caught = Fish> {
  level: number;
  exp: number;
  /** The current bait, and the list of baits to use after it. */
  food: number;
  foodBag: number[];
  scene: number;
  rodId: number;
  rodRank: number;
  rodLevel: number;
  rodExp: number;
  rodAttrs: FishAttr[];
  /** Attributes from the last wash that the player can still accept. */
  rodTempAttrs: FishAttr[];
  /** 0 until the player owns a raft. */
  raftId: number;
  raftRank: number;
  raftLevel: number;
  raftExp: number;
  /** Kept fish by type. */
  slots: Record<number, Caught | undefined>;
  fishResult: CatchResult<Caught>;
  /** Record weight of each fish ever caught, by id. */
  pics: Record<number, FishRecord | undefined>;
  fetters: number[];
  orders: FishOrder[];
  extraPrice: Record<number, number | undefined>;
  shipLogs: Record<number, ShipLog | undefined>;
}

// ---- fish

/** Types of relics. They are caught like fish, but can only be sold. */
export const RELICS: readonly number[] = [101, 102, 103, 105, 106, 107, 108, 109];
export const isRelic = (type: number): boolean => RELICS.includes(type);
/** Item id of the basic bait, which is unlimited. */
export const BASIC_BAIT = 5501;
/** Attribute of rods and rafts that increases the attributes of all fish. Its unit is 1/10000. */
export const SEA_GOD = 101;
export const FULL = 10_000;

const fishRow = ({ FishConfig }: FishTables, id: number) => FishConfig?.[id];

/** Attributes of a fish of this weight. */
export const attributesOf = (tables: FishTables, id: number, multi: number): FishAttr[] =>
  (fishRow(tables, id)?.minAttrs ?? []).map(([type, value, level]) => ({
    type,
    value: Math.floor((value * multi) / FULL),
    level,
  }));

/** Weight in catties, rounded down to two decimals. */
export const weightOf = (tables: FishTables, id: number, multi: number): number =>
  Math.floor((multi * (fishRow(tables, id)?.minKg ?? 0)) / 100) / 100;

export function weightText(tables: FishTables, id: number, multi: number): string {
  if (!fishRow(tables, id)) return '0';
  const weight = weightOf(tables, id, multi);
  const decimals = weight < 100 ? 2 : weight < 1000 ? 1 : 0;
  return weight.toFixed(decimals);
}

// ---- attributes

/** Bonus to the attributes of all fish from the rod and the raft's grade. */
export const seaGod = (tables: FishTables, rodAttrs: readonly FishAttr[], raftRank: number): number =>
  rodAttrs
    .filter(({ type }) => type === SEA_GOD)
    .reduce(
      (sum, { value }) => sum + value / FULL,
      (tables.FishRaftGradeConfig?.[raftRank]?.attrs?.[SEA_GOD] ?? 0) / FULL,
    );

const gearAttributes = (grade: GearGradeRow | undefined, level: number): Attributes => {
  const total = addAttributes({}, grade?.fullLevelAttrs ?? {});
  return addAttributes(total, grade?.levelUpAttrs ?? {}, level);
};

/** Attributes that fishing adds to the player. `hasCard`: the player has the fishing card. */
export function fishingAttributes(tables: FishTables, info: FishInfo, hasCard: boolean): Attributes {
  const total: Attributes = {};
  for (const fish of Object.values(info.slots)) if (fish) addAttributes(total, oneFish(tables, info, fish, hasCard));
  for (const id of info.fetters)
    for (const [type, value] of Object.entries(tables.FishFetterConfig?.[id]?.attrs ?? {}))
      addAttributes(total, { [type]: Math.floor(value) });
  addAttributes(total, gearAttributes(tables.FishRodGradeConfig?.[info.rodRank], info.rodLevel));
  if (info.raftId > 0)
    addAttributes(total, gearAttributes(tables.FishRaftGradeConfig?.[info.raftRank], info.raftLevel));
  return total;
}

/** Value of a fish attribute including all bonuses. */
export const raisedValue = (
  tables: FishTables,
  value: number,
  hasCard: boolean,
  rodAttrs: readonly FishAttr[],
  raftRank: number,
): number => {
  const card = hasCard ? (tables.FishBaseConfig?.privilegeAttr ?? 0) / FULL : 0;
  // Floating-point sums such as 1 + 0.2 are inexact. The small addition prevents rounding a whole value down.
  return Math.floor(value * (1 + card + seaGod(tables, rodAttrs, raftRank)) + 1e-9);
};

export function oneFish(
  tables: FishTables,
  { level, rodAttrs, raftId, raftRank }: Pick<FishInfo, 'level' | 'rodAttrs' | 'raftId' | 'raftRank'>,
  fish: Pick<Fish, 'attrs'>,
  hasCard: boolean,
): Attributes {
  const total: Attributes = {};
  for (const { type, value, level: from } of fish.attrs)
    if (from <= level)
      addAttributes(total, { [type]: raisedValue(tables, value, hasCard, rodAttrs, raftId > 0 ? raftRank : 0) });
  return total;
}

// ---- orders

const wants = ({ type, fishType }: FishOrderRow, fish: { id: number; type: number; quality: number }): boolean =>
  fishType === { [OrderKind.Type]: fish.type, [OrderKind.Fish]: fish.id, [OrderKind.Quality]: fish.quality }[type];

/** Indexes of the orders that a fish fits. */
export const ordersFor = (
  { FishOrderConfig }: FishTables,
  fish: { id: number; type: number; quality: number },
  orders: readonly FishOrder[],
): number[] =>
  isRelic(fish.type)
    ? []
    : orders.flatMap(({ id, progress, received }, i) => {
        const row = FishOrderConfig?.[id];
        return row && !received && progress < row.count && wants(row, fish) ? [i] : [];
      });

// ---- scenes

const isOrdinary = (row: { isActivity?: 1 }): boolean => !row.isActivity;

/** Best ordinary scene at a fishing level; 0 if there is none. */
export const bestScene = ({ FishSceneConfig }: FishTables, level: number, day: number): number =>
  Object.values(FishSceneConfig ?? {})
    .filter((row) => !!row)
    .findLast((row) => isOrdinary(row) && row.openDay <= day && row.cond <= level)?.id ?? 0;

/** Best scene unlocked by a rise of the fishing level; 0 if there is none. */
export function openedScene(tables: FishTables, before: number, now: number, day: number): number {
  const best = bestScene(tables, now, day);
  return best > bestScene(tables, before, day) ? best : 0;
}

/** Phase of the tide in a scene at a time in s. The tide starts after, not at, the end of the calm phase. */
export function tideAt(
  { fishTideCd: calm, fishTideTime: length }: { fishTideCd: number; fishTideTime: number },
  began: number,
  now: number,
): { isTide: boolean; ends: number } {
  const passed = now - began;
  const round = Math.floor(passed / (calm + length)) * (calm + length);
  const isTide = passed - round > calm;
  return { isTide, ends: began + round + calm + (isTide ? length : 0) };
}
