import type { Rows } from '../../core/config/rows';
import type { Condition } from '../../core/unlock/measures';
import type { Stack } from '../../ui/rows';
import { type Attributes, addAttributes } from '../../ui/values/attributes';
import { type Cover, cover } from '../../ui/values/costs';

/** A curio that the player owns. There is at most one of each kind. */
export interface Curio {
  id: number;
  level: number;
  star: number;
}

export interface CurioRow {
  id: number;
  quality: number;
  /** Shop that sells it; 0 for none. */
  materialType: number;
  /** Has neither levels nor stars. */
  isSpecial?: 1;
  attrType: number;
  baseAttrs: Attributes;
  /** Increase per star. */
  baseAttrsGrow: Attributes;
  /** Increase by the awakening in 1/10000 of the current values. */
  baseAttrsLastGrow: number;
  /** An attribute, or the value of a privilege by its id. */
  passiveAttr: Attributes;
  /** Increase per level. */
  passiveAttrGrow: Attributes;
  isPrivilege?: 1;
  /** The attribute is multiplied by the player's progress in `passiveTask`. */
  isGrow?: 1;
  passiveTask?: number;
  /** Maximum multiplier, and its increase per level. */
  passiveCount?: number;
  passiveCountGrow?: number;
  pieceID: number;
  icon: string;
  name: number;
  introduction: number;
  /** Conditions for being listed. */
  conditions?: Condition[];
}

type ByQuality<Value> = Record<number, Value | undefined>;

export interface CuriosBaseRow {
  /** Seconds until the next free box, the maximum number of boxes, and the contents of a box. */
  freeResCD: number;
  freeResStockLim: number;
  freeResContent: number;
  /** Amount in the bag from which free boxes cannot be opened. */
  freeResMax: number;
  composeNum: ByQuality<number>;
  maxLevel: ByQuality<number>;
  maxStar: ByQuality<number>;
  /** Universal piece by quality. */
  generalPiece: ByQuality<number>;
  /** Substitutes for missing materials, and number per missing one. */
  exchange: Record<number, number | undefined>;
  exchangeCount: number;
  /** By quality, then by star: increase of special effects in 1/10000. */
  starAdd?: ByQuality<number[]>;
  /** Materials from dismantled pieces. */
  decompose: ByQuality<Stack>;
  /** Capacity for goods from automatic purchases. */
  openQuickLim: number;
  /** Texts of people in the street: general ones, and for certain places. */
  manNormalTalk: number[];
  manSpecialTalk: number[];
  /** Grid of the street: number of columns and rows, cell size in px, and type of each cell. */
  manMap: { realWidth: number; realHeight: number; blockw: number; blockh: number; datas: number[] };
}

export interface CurioTaskRow {
  type: number;
  /** Progress per count. */
  taskValue: number;
  /** Slot, star or level required for counting. */
  taskValue2?: number;
  desc: number;
}

/** A set of curios. Its bonus depends on the number of stars that all of them have reached. */
export interface CurioEchoRow {
  id: number;
  name: number;
  suit: number[];
  addAttrs?: Record<number, Attributes>;
  addPrivilege?: Record<number, Attributes>;
  shop: number;
  materialType: number;
  priority: number;
  conditions?: Condition[];
}

/** Goods with their weight within the quality. */
export interface Goods extends Stack {
  weight: number;
}

export interface CuriosShopRow {
  conditions: Condition[];
  cost: Stack;
  bgBanner: string;
  talk: number[];
  /** By quality: probability in the left, middle and right cabinet, in 1/10000. */
  rateShow?: Record<number, number[]>;
  /** By quality. */
  goods: Record<number, Goods[]>;
}

export interface CurioTables {
  CuriosConfig?: Rows<CurioRow>;
  CuriosBaseConfig?: CuriosBaseRow;
  /** By quality, then by target level or star. */
  CuriosUpgradeConfig?: Rows<Rows<{ consumes: Stack[] }>>;
  CuriosUpstarConfig?: Rows<Rows<{ pieceConsumes: number; consumes: Stack[] }>>;
  CuriosTaskConfig?: Rows<CurioTaskRow>;
  CuriosEchoConfig?: Rows<CurioEchoRow>;
  CuriosShopConfig?: Rows<CuriosShopRow>;
  CuriosPrivilegeConfig?: Rows<{ text: number; show?: number; showNumType?: number }>;
}

/** The free resource of the market, and the currency of its best shop. */
export const [RESOURCE, TOKEN] = [128, 129];
/** Star of the awakening. */
export const AWAKE = 6;
const RATE = 10_000;

const values = <Row>(table: Rows<Row> | undefined): Row[] => Object.values(table ?? {}) as Row[];

export const rowOf = (tables: CurioTables, id: number): CurioRow | undefined => tables.CuriosConfig?.[id];
export const allRows = (tables: CurioTables): CurioRow[] => values(tables.CuriosConfig);

// ---- limits

const limit = (from: ByQuality<number> | undefined, row: CurioRow): number =>
  row.isSpecial ? 0 : (from?.[row.quality] ?? 0);
export const maxLevel = (tables: CurioTables, row: CurioRow): number => limit(tables.CuriosBaseConfig?.maxLevel, row);
export const maxStar = (tables: CurioTables, row: CurioRow): number => limit(tables.CuriosBaseConfig?.maxStar, row);
/** Number of pieces for creating the curio; undefined if this is not possible. */
export const composeCount = ({ CuriosBaseConfig }: CurioTables, row: CurioRow): number =>
  CuriosBaseConfig?.composeNum[row.quality] ?? Number.POSITIVE_INFINITY;

/** Costs of the next level; undefined at the last one. */
export const levelCost = (tables: CurioTables, row: CurioRow, level: number): Stack[] | undefined =>
  level < maxLevel(tables, row) ? tables.CuriosUpgradeConfig?.[row.quality]?.[level + 1]?.consumes : undefined;

/** Costs of the next star, own pieces first. */
export function starCost(tables: CurioTables, row: CurioRow, star: number): Stack[] | undefined {
  const next = star < maxStar(tables, row) ? tables.CuriosUpstarConfig?.[row.quality]?.[star + 1] : undefined;
  if (!next) return undefined;
  const pieces = next.pieceConsumes > 0 ? [{ id: row.pieceID, count: next.pieceConsumes }] : [];
  return [...pieces, ...next.consumes];
}

/** Pays costs with substitutes: universal pieces for missing pieces, simpler materials for missing materials. */
export function payFor(
  tables: CurioTables,
  row: CurioRow,
  costs: readonly Stack[],
  held: (id: number) => number,
): Cover {
  const { generalPiece, exchange = {}, exchangeCount = 0 } = tables.CuriosBaseConfig ?? {};
  const substitutes: Record<number, Stack | undefined> = {};
  for (const [id, other] of Object.entries(exchange))
    if (other) substitutes[Number(id)] = { id: other, count: exchangeCount };
  const general = generalPiece?.[row.quality];
  if (general) substitutes[row.pieceID] = { id: general, count: 1 };
  return cover(costs, held, substitutes);
}

/** The number of fragments that a curio still needs to be made and for all its stars. */
export function neededPieces(tables: CurioTables, id: number, owned: Curio | undefined): number {
  const row = rowOf(tables, id);
  if (!row) return 0;
  let count = owned ? 0 : composeCount(tables, row);
  for (let star = (owned?.star ?? 0) + 1; star <= maxStar(tables, row); star++)
    count += tables.CuriosUpstarConfig?.[row.quality]?.[star]?.pieceConsumes ?? 0;
  return count;
}

/** Materials from dismantled pieces. */
export function decomposed(tables: CurioTables, pieces: readonly { quality: number; count: number }[]): Stack[] {
  const sums = new Map<number, number>();
  for (const { quality, count } of pieces) {
    const each = tables.CuriosBaseConfig?.decompose[quality];
    if (each) sums.set(each.id, (sums.get(each.id) ?? 0) + each.count * count);
  }
  return [...sums].map(([id, count]) => ({ id, count }));
}

// ---- effects of a single curio

export interface Value {
  id: number;
  val: number;
}

/** Basic attributes. The last star increases all of them. */
export function baseAttributes(tables: CurioTables, { id, star }: Curio): Value[] {
  const row = rowOf(tables, id);
  if (!row) return [];
  const stars = Math.min(star, AWAKE - 1);
  const awake = star >= AWAKE ? 1 + row.baseAttrsLastGrow / RATE : 1;
  return Object.entries(row.baseAttrs).map(([attr, val]) => ({
    id: Number(attr),
    val: Math.floor((val + stars * (row.baseAttrsGrow[attr] ?? 0)) * awake),
  }));
}

/** Increase of special effects by stars, in 1/10000. */
export const starBonus = (tables: CurioTables, { id, star }: Pick<Curio, 'id' | 'star'>): number =>
  tables.CuriosBaseConfig?.starAdd?.[rowOf(tables, id)?.quality ?? 0]?.[star] ?? 0;

/** A value of `passiveAttr` at the curio's level, without the bonus of its stars. */
export const grown = (tables: CurioTables, { id, level }: Curio, value: Value): Value => ({
  id: value.id,
  val: value.val + level * (rowOf(tables, id)?.passiveAttrGrow[value.id] ?? 0),
});

/** A value including the bonus of the stars. */
export const withStars = (tables: CurioTables, curio: Curio, value: Value): Value => ({
  id: value.id,
  val: (grown(tables, curio, value).val * (RATE + starBonus(tables, curio))) / RATE,
});

export const passives = (row: CurioRow): Value[] =>
  Object.entries(row.passiveAttr).map(([id, val]) => ({ id: Number(id), val }));

/** The special attribute of a curio. Curios with privileges have none. */
export function specialOf(tables: CurioTables, curio: Curio): Value | undefined {
  const row = rowOf(tables, curio.id);
  const first = row && !row.isPrivilege ? passives(row)[0] : undefined;
  return first && withStars(tables, curio, first);
}

/** Returns the player's progress in a task type. `least` is the minimum value that counts. */
export type Progress = (type: number, least: number) => number;

/** Number of times a task counts. */
export function taskTimes({ CuriosTaskConfig }: CurioTables, task: number, progress: Progress): number {
  const row = CuriosTaskConfig?.[task];
  return row ? Math.floor(progress(row.type, row.taskValue2 ?? 0) / row.taskValue) : 0;
}

/** Current and maximum multiplier of the special attribute. */
export function timesOf(
  tables: CurioTables,
  { id, level }: Curio,
  times: (task: number) => number,
): { curNum: number; maxNum: number } {
  const row = rowOf(tables, id);
  if (!row?.isGrow) return { curNum: 1, maxNum: 1 };
  const maxNum = (row.passiveCount ?? 0) + level * (row.passiveCountGrow ?? 0);
  const counts = !row.isSpecial && row.passiveTask && tables.CuriosTaskConfig?.[row.passiveTask];
  return { curNum: counts ? times(row.passiveTask!) : 1, maxNum };
}

// ---- sets

type Owned = (id: number) => Curio | undefined;

/**
 * The highest step of a set that all members have reached; −1 for none. Step 0 requires only owning them all, further steps require stars.
 */
export function activeStep(suit: readonly number[], steps: Record<number, unknown> | undefined, owned: Owned): number {
  const stars = suit.map((id) => owned(id)?.star ?? -1);
  const least = stars.length ? Math.min(...stars) : -1;
  return Math.max(
    -1,
    ...Object.keys(steps ?? {})
      .map(Number)
      .filter((step) => step <= least),
  );
}

/** Total bonus of the reached steps of all sets. */
function echoes(tables: CurioTables, owned: Owned, which: 'addAttrs' | 'addPrivilege'): Attributes {
  const sum: Attributes = {};
  for (const row of values(tables.CuriosEchoConfig))
    addAttributes(sum, row[which]?.[activeStep(row.suit, row[which], owned)]);
  return sum;
}
export const echoAttributes = (tables: CurioTables, owned: Owned): Attributes => echoes(tables, owned, 'addAttrs');
export const echoPrivileges = (tables: CurioTables, owned: Owned): Attributes => echoes(tables, owned, 'addPrivilege');

// ---- all curios

const byId = (curios: readonly Curio[]): Owned => {
  const map = new Map(curios.map((curio) => [curio.id, curio]));
  return (id) => map.get(id);
};

/** Returns the fish attributes for a special attribute that represents a share of them. */
export type FishOf = (attribute: number) => Attributes | null | undefined;

/** Total attributes of a player's curios. */
export function curiosAttributes(
  tables: CurioTables,
  curios: readonly Curio[],
  times: (task: number) => number,
  fishOf?: FishOf,
): Attributes {
  const sum: Attributes = {};
  for (const curio of curios) {
    for (const { id, val } of baseAttributes(tables, curio)) addAttributes(sum, { [id]: val });
    const special = specialOf(tables, curio);
    if (!special) continue;
    const { curNum, maxNum } = timesOf(tables, curio, times);
    const count = Math.min(curNum, maxNum);
    const fish = fishOf?.(special.id);
    if (fish === undefined) addAttributes(sum, { [special.id]: special.val * count });
    else
      for (const [id, val] of Object.entries(fish ?? {}))
        addAttributes(sum, { [id]: Math.floor((val * special.val * count) / RATE) });
  }
  return addAttributes(sum, echoAttributes(tables, byId(curios)));
}

/** Whether a privilege is a number of times, which is rounded down. */
export const isTimes = ({ CuriosPrivilegeConfig }: CurioTables, privilege: number | string): boolean =>
  CuriosPrivilegeConfig?.[privilege]?.showNumType === 1;

/** Privileges of a curio by id. */
export function privilegesOf(tables: CurioTables, curio: Curio | undefined): Attributes {
  const row = curio && rowOf(tables, curio.id);
  if (!curio || !row?.isPrivilege) return {};
  return Object.fromEntries(
    passives(row).map((value) => {
      const { id, val } = withStars(tables, curio, value);
      return [id, isTimes(tables, id) ? Math.floor(val) : val];
    }),
  );
}

/** Total privileges of all curios and sets. */
export function allPrivileges(tables: CurioTables, curios: readonly Curio[]): Attributes {
  const sum = echoPrivileges(tables, byId(curios));
  for (const curio of curios) addAttributes(sum, privilegesOf(tables, curio));
  return sum;
}

/** All attributes that curios can give. */
export function possibleAttributes(tables: CurioTables): number[] {
  const maps = [
    ...values(tables.CuriosEchoConfig).flatMap(({ addAttrs }) => Object.values(addAttrs ?? {})),
    ...allRows(tables).flatMap(({ baseAttrs, passiveAttr, isPrivilege }) => [
      baseAttrs,
      ...(isPrivilege ? [] : [passiveAttr]),
    ]),
  ];
  return [...new Set(maps.flatMap((map) => Object.keys(map)).map(Number))];
}

/** Substitutes used in a payment: everything beyond the original costs. */
export function substitutesIn(costs: readonly Stack[], paid: readonly Stack[]): Stack[] {
  const own = (id: number) => costs.reduce((sum, cost) => sum + (cost.id === id ? cost.count : 0), 0);
  return paid.flatMap(({ id, count }) => (count > own(id) ? [{ id, count: count - own(id) }] : []));
}
