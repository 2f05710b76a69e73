import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';
import { type Attributes, addAttributes } from '../../ui/values/attributes';
import { type OwnRecord, recordOf } from '../base/records';

/** A gem of the player. */
export interface Gem extends OwnRecord {
  id: number;
  shapeId: number;
}

/** Position of a gem's top left corner on the board. */
export interface GemPlace {
  uid: number;
  row: number;
  col: number;
}

/** The player's complete gem data. */
export interface GemInfo {
  gems: Gem[];
  plan: { id: number; positions: GemPlace[] };
  /** Number of unlocked slots in the bag. */
  fieldCount: number;
  /** Number of exchanges left today. */
  exchangeTimes: number;
}

/** Rows from top to bottom. Cells above 0 belong to the shape. */
export type Shape = readonly (readonly number[])[];

export interface GemLevelRow {
  level: number;
  type: number;
  score: number;
  baseAttrs: Attributes;
  extraAttrs: Attributes;
}

export interface GemShapeRow {
  id: number;
  shape: number[][];
  /** Number of covered cells. */
  count: number;
  /** The level of the gems with this shape. */
  level: number;
}

/** `count`: required score. */
export interface GemEchoRow {
  level: number;
  count: number;
  attributeType: Attributes;
}

export interface GemComposeRow {
  id: number;
  /** Required gems. */
  consume: Stack[];
}

export interface GemBaseRow {
  /** Number of cells per side. */
  sizeLength: number;
  initialField: number;
  /** Number of displayed slots before further pages are added. */
  initialFieldShow: number;
  fieldMax: number;
  /** Price in jade by number of bought slots. */
  fieldConsume: number[];
  /** Bonus for a completely filled board. */
  full: Attributes;
  /** Price in jade of dismantling, by level. */
  price: Record<number, number>;
  /** Filter kinds of gems that belong to two kinds. */
  spTypeMap?: Record<number, number[]>;
  pic: Record<number, string>;
  filterType: number[];
  filterLevel: number[];
  comFilterLevel: number[];
  excFilterLevel: number[];
  /** The levels at which a gem gets an additional attribute. */
  extraAttrLevel: number[];
  maxQuickLevel: number;
  /** Exchanges a day. */
  exchangeMax?: number;
}

export interface GemTables {
  GemLevelConfig?: Rows<GemLevelRow>;
  GemShapeConfig?: Rows<GemShapeRow>;
  GemEchoConfig?: Rows<GemEchoRow>;
  GemComposeConfig?: Rows<GemComposeRow>;
  GemBaseConfig?: GemBaseRow;
}

/** System that unlocks gems above level 6, which are created by recipes only. */
export const SPECIAL = 217;
export const SPECIAL_FROM = 7;
/** Number of gems for a merge, and for an exchange. */
export const [MERGED, EXCHANGED] = [3, 2];

const values = <Row>(table: Rows<Row> | undefined): Row[] => Object.values(table ?? {}) as Row[];

export const gemRow = ({ GemLevelConfig }: GemTables, id: number): GemLevelRow | undefined => GemLevelConfig?.[id];
export const levelOf = (tables: GemTables, id: number): number => gemRow(tables, id)?.level ?? 0;
export const shapeOf = ({ GemShapeConfig }: GemTables, id: number): Shape => GemShapeConfig?.[id]?.shape ?? [];
export const shapesOfLevel = ({ GemShapeConfig }: GemTables, level: number): GemShapeRow[] =>
  values(GemShapeConfig).filter((row) => row.level === level);
/** The gem of a kind and level. */
export const gemOf = ({ GemLevelConfig }: GemTables, type: number, level: number): number | undefined => {
  const found = Object.entries(GemLevelConfig ?? {}).find(([, row]) => row?.type === type && row.level === level);
  return found && Number(found[0]);
};

// ---- board

/** Uid of the gem on each cell; 0 if free. */
export type Grid = readonly (readonly number[])[];

/** Cells covered by a shape at a position. They can be outside the board. */
export function* cellsOf(shape: Shape, row: number, col: number): Generator<[row: number, col: number]> {
  for (const [r, cells] of shape.entries())
    for (const [c, cell] of cells.entries()) if (cell > 0) yield [row + r, col + c];
}

/** Gems on the board in order of placement. Skips missing gems. */
export const placedGems = ({ gems, plan }: GemInfo): (GemPlace & Gem)[] =>
  plan.positions.flatMap((place) => {
    const gem = recordOf(gems, place.uid);
    return gem ? [{ ...gem, ...place }] : [];
  });

export function gridOf(tables: GemTables, info: GemInfo): Grid {
  const size = tables.GemBaseConfig?.sizeLength ?? 0;
  const grid = Array.from({ length: size }, () => Array<number>(size).fill(0));
  for (const { uid, shapeId, row, col } of placedGems(info))
    for (const [r, c] of cellsOf(shapeOf(tables, shapeId), row, col)) if (grid[r]?.[c] !== undefined) grid[r][c] = uid;
  return grid;
}

/** Whether a shape fits at a position. Cells covered by the gem itself count as free. */
export function fits(grid: Grid, shape: Shape, row: number, col: number, own = 0): boolean {
  if (!shape.length || grid[row]?.[col] === undefined) return false;
  for (const [r, c] of cellsOf(shape, row, col)) {
    const cell = grid[r]?.[c];
    if (cell === undefined || (cell > 0 && cell !== own)) return false;
  }
  return true;
}

/** The first position at which a shape fits, row by row. */
export function firstPlace(grid: Grid, shape: Shape): { row: number; col: number } | undefined {
  for (const row of grid.keys()) for (const col of grid.keys()) if (fits(grid, shape, row, col)) return { row, col };
  return undefined;
}

export const isFull = (grid: Grid): boolean => grid.length > 0 && grid.every((row) => row.every((cell) => cell > 0));

// ---- attributes

export const placedScore = (tables: GemTables, info: GemInfo): number =>
  placedGems(info).reduce((sum, { id }) => sum + (gemRow(tables, id)?.score ?? 0), 0);

/** The last level reached with a score; 0 if there is none. */
export function echoOf({ GemEchoConfig }: GemTables, score: number): number {
  const rows = values(GemEchoConfig);
  const beyond = rows.findIndex(({ count }) => count > score);
  return rows[(beyond < 0 ? rows.length : beyond) - 1]?.level ?? 0;
}

export const gemAttributes = (tables: GemTables, id: number): Attributes => {
  const { baseAttrs, extraAttrs } = gemRow(tables, id) ?? {};
  return addAttributes({ ...baseAttrs }, extraAttrs);
};

export const placedAttributes = (tables: GemTables, info: GemInfo): Attributes =>
  placedGems(info).reduce<Attributes>((sum, { id }) => addAttributes(sum, gemAttributes(tables, id)), {});

/** Total attributes of the board: gems, echo, and the bonus for a full board. */
export function boardAttributes(tables: GemTables, info: GemInfo): Attributes {
  const sum = placedAttributes(tables, info);
  addAttributes(sum, tables.GemEchoConfig?.[echoOf(tables, placedScore(tables, info))]?.attributeType);
  return isFull(gridOf(tables, info)) ? addAttributes(sum, tables.GemBaseConfig?.full) : sum;
}

// ---- bag

/** The price of the next slot in jade. */
export function fieldPrice({ GemBaseConfig }: GemTables, fieldCount: number): number {
  const { fieldConsume = [], initialField = 0 } = GemBaseConfig ?? {};
  return fieldConsume[fieldCount - initialField] || (fieldConsume.at(-1) ?? 0);
}

export const bagIsWhole = ({ GemBaseConfig }: GemTables, fieldCount: number): boolean =>
  fieldCount >= (GemBaseConfig?.fieldMax ?? 0);

/** The number of visible slots. More are shown when the first ones are all unlocked. */
export function placesShown({ GemBaseConfig }: GemTables, fieldCount: number): number {
  const { initialFieldShow = 0, fieldMax = 0 } = GemBaseConfig ?? {};
  return fieldCount < initialFieldShow ? initialFieldShow : fieldMax;
}

export enum Sort {
  Owned = 0,
  BestFirst = 1,
  /** Free gems first. */
  FreeAndWeakFirst = 2,
  FreeAndBestFirst = 3,
}

/** Filters gems. Empty conditions are ignored. */
export function filterGems(
  tables: GemTables,
  { gems, plan }: GemInfo,
  types: readonly number[],
  levels: readonly number[],
  sort: Sort,
): Gem[] {
  const special = tables.GemBaseConfig?.spTypeMap ?? {};
  const found = gems.flatMap((gem) => {
    const row = gemRow(tables, gem.id);
    if (!row || (levels.length && !levels.includes(row.level))) return [];
    if (types.length && !(special[row.type] ?? [row.type]).some((type) => types.includes(type))) return [];
    const isPlaced = plan.positions.some(({ uid }) => uid === gem.uid);
    return [{ gem, level: row.level, type: row.type, isPlaced: Number(isPlaced) }];
  });
  if (sort !== Sort.Owned)
    found.sort((a, b) => {
      const free = sort === Sort.BestFirst ? 0 : a.isPlaced - b.isPlaced;
      const level = sort === Sort.FreeAndWeakFirst ? a.level - b.level : b.level - a.level;
      return free || level || a.type - b.type || b.gem.id - a.gem.id;
    });
  return found.map(({ gem }) => gem);
}

// ---- merging and conversion

/** Gems that are not on the board and can be consumed. */
export const freeGems = ({ gems, plan }: GemInfo): Gem[] => {
  const placed = new Set(plan.positions.map(({ uid }) => uid));
  return gems.filter(({ uid }) => !placed.has(uid));
};

/** Whether gems of a level can be merged into one of the next. */
export const canMerge = ({ GemBaseConfig }: GemTables, level: number): boolean =>
  !!GemBaseConfig?.comFilterLevel.includes(level);

export const canExchange = ({ GemBaseConfig }: GemTables, level: number): boolean =>
  !!GemBaseConfig?.excFilterLevel.includes(level);

/** Groups the free gems of a level for automatic merging: first gems of the same kind, then the rest. */
export function mergeGroups(tables: GemTables, info: GemInfo, level: number): Gem[][] {
  if (!canMerge(tables, level)) return [];
  const free = freeGems(info).filter(({ id }) => levelOf(tables, id) === level);
  const kinds = [...new Set(free.map(({ id }) => id))].map((id) => free.filter((gem) => gem.id === id));
  const left = kinds.flatMap((gems) => gems.slice(gems.length - (gems.length % MERGED)));
  return [...kinds, left].flatMap((gems) =>
    Array.from({ length: Math.floor(gems.length / MERGED) }, (_, i) => gems.slice(i * MERGED, (i + 1) * MERGED)),
  );
}

/** The free gems for a recipe, or the id of the first kind of which there are too few. */
export function materialsFor(
  { GemComposeConfig }: GemTables,
  info: GemInfo,
  id: number,
  count: number,
): Gem[] | number {
  const free = freeGems(info);
  const used: Gem[] = [];
  for (const { id: kind, count: each } of GemComposeConfig?.[id]?.consume ?? []) {
    const found = free.filter((gem) => gem.id === kind).slice(0, each * count);
    if (found.length < each * count) return kind;
    used.push(...found);
  }
  return used;
}
