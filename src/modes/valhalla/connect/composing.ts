import type { Stack } from '../../../ui/rows';

type Rows<Row> = Record<number | string, Row | undefined>;

export interface ItemRow {
  id: number;
  shape: number;
  level: number;
  /** The same shape a level higher; 0 or nothing at the top. */
  nextlevelId?: number;
}

export interface ShapeRow {
  id: number;
  /** The directions that it opens, from 0 to 5. */
  connect: number[];
  /** Its class, which decides about strength and costs. */
  dir: number;
}

export interface GrowthRow {
  /** So many copies become one of the next level, with so much of the extra material. */
  costs: number;
  extraCosts?: number;
  /** What another shape costs: any, or the one that is wished for. */
  exchangeOnce?: Stack[];
  exchangeSpecify?: Stack[];
}

export interface ConnectTables {
  ValhallaFormationConnectItemConfig?: Rows<ItemRow>;
  ValhallaFormationConnectShapeConfig?: Rows<ShapeRow>;
  /** By level and the class of the shape. */
  ValhallaFormationConnectConfig?: Rows<Rows<GrowthRow>>;
}

const valuesOf = <Row>(table: Rows<Row> | undefined): Row[] => Object.values(table ?? {}) as Row[];

export const itemRow = ({ ValhallaFormationConnectItemConfig }: ConnectTables, id: number): ItemRow | undefined =>
  ValhallaFormationConnectItemConfig?.[id];

export function growthOf(tables: ConnectTables, id: number): GrowthRow | undefined {
  const item = itemRow(tables, id);
  const shape = tables.ValhallaFormationConnectShapeConfig?.[item?.shape ?? 0];
  return tables.ValhallaFormationConnectConfig?.[item?.level ?? 0]?.[shape?.dir ?? 0];
}

/** What an item becomes when it is composed; nothing at the top. */
export const nextOf = (tables: ConnectTables, id: number): ItemRow | undefined =>
  itemRow(tables, itemRow(tables, id)?.nextlevelId ?? 0);

/** How often an item can be composed with so many free copies and so much of the extra material. */
export function timesOf({ costs, extraCosts = 0 }: GrowthRow, free: number, extra: number): number {
  const byCopies = costs > 0 ? Math.floor(free / costs) : 0;
  return extraCosts > 0 ? Math.min(byCopies, Math.floor(extra / extraCosts)) : byCopies;
}

export interface Composing {
  /** Item → by how many its free copies change. */
  changes: Map<number, number>;
  /** What it takes of the extra material, and how much would be needed where there is too little. */
  spent: number;
  missing: number;
}

/**
 * Composes whatever can be, level by level up to the given one; what comes of one level takes part in the next. The client
 * only names the level, so the server plans the same.
 */
export function planComposing(
  tables: ConnectTables,
  upTo: number,
  free: (id: number) => number,
  extra: number,
): Composing {
  const plan: Composing = { changes: new Map(), spent: 0, missing: 0 };
  const change = (id: number, by: number): void => void plan.changes.set(id, (plan.changes.get(id) ?? 0) + by);
  const items = valuesOf(tables.ValhallaFormationConnectItemConfig).sort((a, b) => a.level - b.level || a.id - b.id);
  for (const { id, level } of items) {
    const row = growthOf(tables, id);
    const next = nextOf(tables, id);
    if (level >= upTo || !row || !next) continue;
    const { extraCosts = 0 } = row;
    const copies = free(id) + (plan.changes.get(id) ?? 0);
    const wanted = timesOf(row, copies, Number.POSITIVE_INFINITY);
    const times = timesOf(row, copies, extra - plan.spent);
    if (times < wanted) plan.missing += extraCosts * wanted;
    if (times <= 0) continue;
    plan.spent += extraCosts * times;
    change(next.id, times);
    change(id, -times * row.costs);
  }
  return plan;
}

/** What comes of it in the end. */
export const gainsOf = ({ changes }: Composing): Stack[] =>
  [...changes].flatMap(([id, count]) => (count > 0 ? [{ id, count }] : []));

/** The items of the same level that another one can turn into: all other shapes, or the one that is wished for. */
export function othersOf(tables: ConnectTables, id: number, shape = -1): ItemRow[] {
  const item = itemRow(tables, id);
  return valuesOf(tables.ValhallaFormationConnectItemConfig).filter(
    (other) => other.level === item?.level && other.shape !== item.shape && (shape < 0 || other.shape === shape),
  );
}
