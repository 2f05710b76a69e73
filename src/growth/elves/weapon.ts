import { records } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';
import { type Attributes, addAttributes } from '../../ui/values/attributes';
import type { Elf, ElfTables } from './rules';

/** Effect of a weapon slot. */
export enum WeaponKind {
  Attribute = 1,
  Skill = 2,
}

/** Slot of an elf's weapon. The slots unlock one after another. */
export interface WeaponRow {
  insert: number;
  type: WeaponKind;
  /** Maximum level. */
  attrLevel: number;
  /** Increase per level. */
  attrs?: Attributes;
  /** The skill that is raised together with it. */
  skillGroupId?: number;
  icon: string;
  iconBlack: string;
  /** Per level. */
  consumes: Stack[];
}

export const placesOf = ({ ElfWeaponConfig }: ElfTables, id: number): WeaponRow[] => records(ElfWeaponConfig?.[id]);

/** Current weapon slot; undefined before the awakening and for a complete weapon. */
export function growingPlace(tables: ElfTables, { id, awake, curInsert, weapon }: Elf): WeaponRow | undefined {
  const row = awake ? placesOf(tables, id).find(({ insert }) => insert === curInsert) : undefined;
  return row && (weapon[row.insert] ?? 0) < row.attrLevel ? row : undefined;
}

/** Raises the weapon by one level. A completed slot unlocks the next one. */
export function strengthen(tables: ElfTables, elf: Elf, { insert, attrLevel, skillGroupId }: WeaponRow): void {
  const level = (elf.weapon[insert] ?? 0) + 1;
  elf.weapon[insert] = level;
  if (skillGroupId) elf.skillLevel[skillGroupId] = (elf.skillLevel[skillGroupId] ?? 0) + 1;
  if (level >= attrLevel && placesOf(tables, elf.id).some((next) => next.insert === insert + 1)) elf.curInsert++;
}

export function weaponAttributes(tables: ElfTables, { id, weapon }: Elf): Attributes {
  const sum: Attributes = {};
  for (const { insert, attrs } of placesOf(tables, id)) addAttributes(sum, attrs, weapon[insert] ?? 0);
  return sum;
}
