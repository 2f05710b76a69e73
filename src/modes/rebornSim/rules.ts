import { records } from '../../core/config/rows';
import type { AttrMap, LifeRecord } from './messages';
import type { Condition, CrossRow, RealmRow, RebornTables } from './tables';

export type SomeTables = Partial<RebornTables>;

/** Attribute id of the potential, which decides breakthroughs. */
export const POTENTIAL = 27;
/** Advert that replaces a missing breakthrough pill. */
export const PILL_ADVERT = 15;
export const ELEMENTS = [71, 72, 73, 74, 75];
export enum AttrType {
  Main = 1,
  Secondary = 3,
}
const CERTAIN = 10_000;
const FARTHEST = 100;

export const scoreOf = (tables: SomeTables, attr: AttrMap): number =>
  Object.entries(attr).reduce((sum, [id, value]) => sum + (tables.RebornSimAttrConfig?.[id]?.score ?? 0) * value, 0);

/** The level of an attribute value; 1 if no level matches. */
export const levelOf = (tables: SomeTables, id: number, value: number): number =>
  records(tables.RebornSimAttrLevelConfig?.[id]).find(({ duration: [low, high] }) => value >= low && value <= high)
    ?.level ?? 1;

export const mainAttributes = (tables: SomeTables): number[] =>
  records(tables.RebornSimAttrConfig)
    .filter(({ type }) => type === AttrType.Main)
    .map(({ id }) => id);

export function holds(attr: AttrMap, [id, value, comparison]: Condition): boolean {
  const own = attr[id] ?? 0;
  if (comparison === 0) return own >= value;
  return comparison === 1 && own <= value;
}

interface Conditions {
  requirePropAnd?: readonly Condition[];
  requirePropOr?: readonly Condition[];
}
export function canChoose(attr: AttrMap, { requirePropAnd, requirePropOr }: Conditions): boolean {
  if (requirePropAnd?.length) return requirePropAnd.every((condition) => holds(attr, condition));
  return !requirePropOr?.length || requirePropOr.some((condition) => holds(attr, condition));
}

/** The row for the difference between the character's potential and the value that the realm requires. */
export function crossOf(tables: SomeTables, { reach }: RealmRow, potential: number): CrossRow | undefined {
  const difference = Math.max(-FARTHEST, Math.min(FARTHEST, potential - reach));
  return tables.RebornSimCrossConfig?.[difference];
}

/** Chance of a breakthrough in 1/10000. */
export function breakthroughRate(
  realm: RealmRow,
  cross: CrossRow | undefined,
  usesPill: boolean,
  base = realm.baseRate[0],
): number {
  const rate = Math.max(realm.miniRate, base + (cross?.correction ?? 0));
  return Math.min(CERTAIN, rate + (usesPill ? (cross?.pelletRate ?? 0) : 0));
}

/** Index of the first free slot for a finished life. */
export function freeBag(lives: readonly Pick<LifeRecord, 'bag'>[], count: number): number | undefined {
  for (let bag = 0; bag < count; bag++) if (!lives.some((life) => life.bag === bag)) return bag;
  return undefined;
}

export function bagsAt(tables: SomeTables, chapter: number): number {
  const rows = tables.RebornSimBaseConfig?.openBag.filter(({ id }) => id <= chapter) ?? [];
  return rows.at(-1)?.value ?? 0;
}

/** Distributes all points randomly, at most `cap` on each of `count` attributes. */
export function spread(points: number, count: number, cap: number, between: (low: number, high: number) => number) {
  let left = points;
  return Array.from({ length: count }, (_, place) => {
    const low = Math.max(0, left - (count - place - 1) * cap);
    const value = between(low, Math.min(cap, left));
    left -= value;
    return value;
  });
}
