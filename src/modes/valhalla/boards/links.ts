import type { Stack } from '../../../ui/rows';
import type { Attributes } from '../../../ui/values/attributes';
import { type BoardsInfo, type BoardTables, type LinkLevelRow, type LinkRow, NONE, valuesOf } from './rules';

// Links are placed on nodes and connect some of their six sides. Negative ids stand for placed links.

export const linkRow = (tables: BoardTables, id: number): LinkRow | undefined =>
  tables.ValhallaFormationConnectItemConfig?.[Math.abs(id)];
export const levelOf = (tables: BoardTables, id: number): number => linkRow(tables, id)?.level ?? 0;
export const shapeOf = (tables: BoardTables, id: number): number => linkRow(tables, id)?.shape ?? NONE;
/** The sides on which a shape is open. */
export const sidesOf = (tables: BoardTables, shape: number): readonly number[] =>
  tables.ValhallaFormationConnectShapeConfig?.[shape]?.connect ?? [];
export const kindOf = (tables: BoardTables, shape: number): number =>
  tables.ValhallaFormationConnectShapeConfig?.[shape]?.dir ?? NONE;

export const linkOf = (tables: BoardTables, shape: number, level: number): number =>
  valuesOf(tables.ValhallaFormationConnectItemConfig).find((row) => row.shape === shape && row.level === level)?.id ??
  NONE;

/** The shape that is open on exactly these sides. */
export const shapeWith = (tables: BoardTables, sides: readonly number[]): number =>
  valuesOf(tables.ValhallaFormationConnectShapeConfig).find(
    ({ connect }) => connect.length === sides.length && sides.every((side) => connect.includes(side)),
  )?.id ?? NONE;

/** Shapes that connect at least these sides, in table order. */
export const shapesCovering = (tables: BoardTables, sides: readonly number[]): number[] =>
  valuesOf(tables.ValhallaFormationConnectShapeConfig)
    .filter(({ connect }) => sides.every((side) => connect.includes(side)))
    .map(({ id }) => id);

export const levelRow = (tables: BoardTables, level: number, shape: number): LinkLevelRow | undefined =>
  tables.ValhallaFormationConnectConfig?.[level]?.[kindOf(tables, shape)];

/** Effective level of a link after the board's reduction. */
export const punished = (level: number, punish: number): number => Math.max(level + punish, 1);

export interface LinkValue {
  id: number;
  value: number;
}

/** Attributes of a link after the reduction: basic ones, and those unlocked by its level. */
export function punishedAttributes(
  tables: BoardTables,
  id: number,
  punish: number,
): { 0?: LinkValue[]; 1?: LinkValue[] } {
  const [level, shape] = [levelOf(tables, id), shapeOf(tables, id)];
  const own = levelRow(tables, level, shape);
  if (!level || !own) return {};
  const left = levelRow(tables, punished(level, punish), shape);
  const listed = (ids: readonly (number | string)[], values: Attributes | undefined): LinkValue[] =>
    ids.map((key) => ({ id: Number(key), value: values?.[key] ?? 0 }));
  return {
    0: listed(Object.keys(own.baseAttrs), left?.baseAttrs),
    1: listed(own.extraAttrsC, left?.extraAttrs),
  };
}

/** Link → how many of it are placed on all boards. */
export function placedLinks(info: Pick<BoardsInfo, 'formation'>): Map<number, number> {
  const placed = new Map<number, number>();
  for (const { nodeMap } of info.formation)
    for (const id of Object.values(nodeMap)) placed.set(id, (placed.get(id) ?? 0) + 1);
  return placed;
}

/** Links in the bag: free ones, then placed ones with negative ids, each by descending id. */
export function linkList(info: Pick<BoardsInfo, 'formation' | 'connect'> | null): Stack[] {
  if (!info) return [];
  const placed = placedLinks(info);
  const owned = [...info.connect].sort((a, b) => b.id - a.id);
  const used = ({ id }: Stack): number => placed.get(id) ?? 0;
  return [
    ...owned.map((link) => ({ id: link.id, count: link.count - used(link) })),
    ...owned.map((link) => ({ id: -link.id, count: used(link) })),
  ].filter(({ count }) => count > 0);
}

/** Number of free copies of a link. */
export const freeLinks = (info: Pick<BoardsInfo, 'formation' | 'connect'>, id: number): number =>
  (info.connect.find((link) => link.id === id)?.count ?? 0) - (placedLinks(info).get(id) ?? 0);
