import { type Attributes, addAttributes } from '../../ui/values/attributes';
import { type FishOrderRow, type FishTables, type GearGradeRow, OrderKind } from './tables';

// Rules shared by the client and the local server. All functions are stateless.

/** Result of a line. */
export enum Escape {
  Landed = 0,
  Empty = 1,
  Escaped = 2,
}

/** An attribute of a fish counts from a fishing level on; of a rod, `level` is how good it is. */
export interface FishAttr {
  type: number;
  value: number;
  level: number;
}

export interface Fish {
  uid: number;
  id: number;
  /** Weight in ten-thousandths of what is ordinary. */
  multi: number;
  attrs: FishAttr[];
  /** Rows of `FishAttrsConfig`. */
  skills?: number[];
  /** 1: the player has locked it in its place. */
  lock?: number;
}

/** A fish on the client, which knows what the tables say of it. */
export interface KnownFish extends Fish {
  type: number;
  quality: number;
  /** True for the second fish when the tide doubles a catch. */
  isDouble?: boolean;
}

export interface CatchResult<Caught = Fish> {
  /** Fish that wait for a decision. */
  fishInfos: Caught[];
  /** One for each line. */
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
  /** Rewards that were taken, by the experience that earned them. */
  record: number[];
  /** When it was finished, in ms; 0 before. */
  time: number;
}

/** Weight of the heaviest one. */
export interface FishRecord {
  id: number;
  multi: number;
}

/** The player's fishing record from the server. */
export interface FishInfo<Caught = Fish> {
  level: number;
  exp: number;
  /** The bait on the hook, and the ones that follow it. */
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

/** Things that are caught like fish. They have no place, fit no order, and can only be sold. */
export const RELICS: readonly number[] = [101, 102, 103, 105, 106, 107, 108, 109];
export const isRelic = (type: number): boolean => RELICS.includes(type);
/** The bait that never runs out. */
export const BASIC_BAIT = 5501;
/** The attribute of rods and rafts that raises those of all fish, in ten-thousandths. */
export const SEA_GOD = 101;
export const FULL = 10_000;

const fishRow = ({ FishConfig }: FishTables, id: number) => FishConfig?.[id];

/** What a fish of this weight gives. */
export const attributesOf = (tables: FishTables, id: number, multi: number): FishAttr[] =>
  (fishRow(tables, id)?.minAttrs ?? []).map(([type, value, level]) => ({
    type,
    value: Math.floor((value * multi) / FULL),
    level,
  }));

/** Weight in catties, cut down to hundredths. */
export const weightOf = (tables: FishTables, id: number, multi: number): number =>
  Math.floor((multi * (fishRow(tables, id)?.minKg ?? 0)) / 100) / 100;

export function weightText(tables: FishTables, id: number, multi: number): string {
  if (!fishRow(tables, id)) return '0';
  const weight = weightOf(tables, id, multi);
  const decimals = weight < 100 ? 2 : weight < 1000 ? 1 : 0;
  return weight.toFixed(decimals);
}

// ---- attributes

/** How much better fish are through the rod's attributes and the raft's grade. */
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

/** A value of a fish, with all that raises it. */
export const raisedValue = (
  tables: FishTables,
  value: number,
  hasCard: boolean,
  rodAttrs: readonly FishAttr[],
  raftRank: number,
): number => {
  const card = hasCard ? (tables.FishBaseConfig?.privilegeAttr ?? 0) / FULL : 0;
  // Sums such as 1 + 0.2 are not exact, and a whole value must not fall below itself.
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

/** The best scene that a rise of the fishing level has opened, or 0. */
export function openedScene({ FishSceneConfig }: FishTables, before: number, now: number, day: number): number {
  const open = Object.values(FishSceneConfig ?? {})
    .filter((row) => !!row)
    .filter((row) => isOrdinary(row) && row.openDay <= day);
  const bestAt = (level: number): number => open.findLast(({ cond }) => cond <= level)?.id ?? 0;
  return bestAt(now) > bestAt(before) ? bestAt(now) : 0;
}

/** Where a scene is in its tide, at a time in s. The tide begins after, not at, the end of the calm. */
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
