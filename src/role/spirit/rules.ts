import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';
import { type Attributes, addAttributes } from '../../ui/values/attributes';

/** Upgrades, shared by all companions. */
export interface SpiritInfo {
  /** Current companion. */
  id: number;
  rank: number;
  /** Progress of the three attributes within the rank. */
  attrs: Attributes;
}

export interface SpiritRow {
  id: number;
  attrs: Attributes;
  /** Increase per rank. */
  gradeAttrs: Attributes;
  appearId: number;
  shopItemId: number;
  /** 0: never listed, 2: only if owned. */
  showType: number;
}

export interface SpiritGradeRow {
  fullAttrs: Attributes;
  /** Up to here the attributes grow in this rank. */
  addAttrs: Attributes;
  /** Increase per step. */
  addLevelAttrs: Attributes;
  levelConsume: Stack;
  gradeConsume: Stack;
}

export interface SpiritTables {
  SpiritConfig?: Rows<SpiritRow>;
  SpiritGradeConfig?: Rows<SpiritGradeRow>;
}

/** The attributes that grow with each step. */
export const GROWING = [1, 2, 3];

export function spiritAttributes(tables: SpiritTables, info: SpiritInfo): Attributes {
  const row = tables.SpiritConfig?.[info.id];
  if (!row) return {};
  const sum = { ...row.attrs };
  addAttributes(sum, row.gradeAttrs, info.rank - 1);
  addAttributes(sum, tables.SpiritGradeConfig?.[info.rank]?.fullAttrs);
  return addAttributes(sum, info.attrs);
}

/** Whether all three attributes have reached the maximum of the rank. */
export const isFull = (row: SpiritGradeRow | undefined, { attrs }: Pick<SpiritInfo, 'attrs'>): boolean =>
  !!row && GROWING.every((id) => (attrs[id] ?? 0) >= (row.addAttrs[id] ?? 0));

/** Whether the companions have used all that they can of a material. */
export function isSated(tables: SpiritTables, info: Pick<SpiritInfo, 'rank' | 'attrs'>, item: number): boolean {
  const row = tables.SpiritGradeConfig?.[info.rank];
  if (!row || tables.SpiritGradeConfig?.[info.rank + 1]) return false;
  return row.levelConsume.id === item ? isFull(row, info) : row.gradeConsume.id === item;
}

/** Number of missing steps. */
export const missingSteps = (
  { addAttrs, addLevelAttrs }: SpiritGradeRow,
  { attrs }: Pick<SpiritInfo, 'attrs'>,
): number =>
  GROWING.reduce((sum, id) => {
    const missing = (addAttrs[id] ?? 0) - (attrs[id] ?? 0);
    return sum + (missing > 0 ? (addLevelAttrs[id] ? Math.ceil(missing / addLevelAttrs[id]) : 1) : 0);
  }, 0);
