import type { Stack } from '../../../ui/rows';
import { returnOf } from '../heroes/growing';
import { elementOf, LEGEND, type PoolState, qualityOf, type ValhallaTables, valuesOf } from '../heroes/rules';

export interface PoolRow {
  /** Price of a summon, and alternative price if it cannot be paid. */
  cost: Stack;
  diamondCost: Stack;
  /** Qualities available for wishes. */
  qualityId: number[];
  /** Quality → probability in 1/10000: of a single hero, and including guaranteed ones. */
  callRateShow1: Record<number, number>;
  callRateShow2: Record<number, number>;
  /** Number of heroes after which the best quality is guaranteed. */
  sure?: number;
}

export interface PoolTables extends ValhallaTables {
  ValhallaCallConfig?: Record<number | string, PoolRow | undefined>;
  AssetsConfig?: Record<number | string, { quality: number; price?: Stack } | undefined>;
}

/** Heroes per summon, and summons of the second button. */
export const [HEROES, MANY] = [5, 5];
export const WISHES = 5;
/** Selectable maximum qualities for automatic dismantling; 0 keeps all heroes. */
export const SPARED = [0, 3, 4, 5, 6, 7];
/** Captions of `SPARED`, except 0, whose meaning depends on the window. */
export const UP_TO: Readonly<Record<number, number>> = {
  3: 30036042, // 精良及以下
  4: 30036043, // 史诗及以下
  5: 30036044, // 传说及以下
  6: 30036045, // 神话及以下
  7: 30036076, // 至尊及以下
};
const ALWAYS = 10_000;

export const poolRow = ({ ValhallaCallConfig }: PoolTables, pool: number): PoolRow | undefined =>
  ValhallaCallConfig?.[pool];
export const newPool = (): PoolState => ({ wish: [], count: 0 });

export const bestOf = ({ callRateShow1 }: PoolRow): number => Math.max(...Object.keys(callRateShow1).map(Number));

/** Heroes left until the best quality is guaranteed; infinite if it never is. */
export const untilSure = ({ sure = Number.POSITIVE_INFINITY }: PoolRow, count: number): number =>
  Math.max(1, sure - count + 1);

/** Probability that the next hero has the best quality. */
export const bestRate = (row: PoolRow, count: number): number =>
  untilSure(row, count) === 1 ? ALWAYS : (row.callRateShow1[bestOf(row)] ?? 0);

/** Hero kinds of a quality. */
export const kindsOf = (tables: ValhallaTables, quality: number): number[] =>
  valuesOf(tables.ValhallaConfig).flatMap((row) =>
    row.quality === quality && quality < LEGEND && !row.special ? [row.id] : [],
  );

/** Draws the next hero. The element is drawn first; a wished hero of this element has priority within his quality. */
export function drawHero(tables: PoolTables, row: PoolRow, state: PoolState, random: () => number): number {
  let left = random() * ALWAYS;
  const drawn = Object.entries(row.callRateShow1).find(([, rate]) => {
    left -= rate;
    return left < 0;
  });
  const quality = untilSure(row, state.count) === 1 ? bestOf(row) : Number(drawn?.[0] ?? bestOf(row));
  const all = kindsOf(tables, quality);
  const elements = [...new Set(all.map((id) => elementOf(tables, id)))];
  const element = elements[Math.floor(random() * elements.length)];
  const kinds = all.filter((id) => elementOf(tables, id) === element);
  const wished = kinds.find((id) => row.qualityId.includes(quality) && state.wish.includes(id));
  const any = kinds[Math.floor(random() * kinds.length)];
  return wished ?? any ?? 0;
}

/** Returns the valid wishes: available in the pool, and one per element. */
export function wishes(tables: PoolTables, row: PoolRow, ids: readonly number[]): number[] {
  const elements = new Set<number>();
  return ids.filter((id) => {
    const kind = tables.ValhallaConfig?.[id];
    const fits = kind && row.qualityId.includes(kind.quality) && !kind.special && !elements.has(kind.type);
    if (fits) elements.add(kind.type);
    return fits;
  });
}

/** Uses tickets first. The remaining summons are paid in the other currency. */
export function summonCosts({ cost, diamondCost }: PoolRow, times: number, held: (id: number) => number): Stack[] {
  const tickets = Math.min(times, Math.floor(held(cost.id) / cost.count));
  const others = times - tickets;
  return [
    ...(tickets ? [{ id: cost.id, count: cost.count * tickets }] : []),
    ...(others ? [{ id: diamondCost.id, count: diamondCost.count * others }] : []),
  ];
}

/**
 * What a summoned hero or item up to this quality is converted to automatically: heroes to materials, items to their price. The first copy of
 * a hero is kept unless it has a price.
 */
export function turnsInto(tables: PoolTables, id: number, isNew: boolean, upTo: number): Stack | undefined {
  const { quality = qualityOf(tables, id), price } = tables.AssetsConfig?.[id] ?? {};
  if (!upTo || quality > upTo) return undefined;
  return (isNew ? undefined : returnOf(tables, qualityOf(tables, id))) ?? price;
}
