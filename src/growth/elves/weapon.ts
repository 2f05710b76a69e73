import { records } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';
import { type Attributes, addAttributes } from '../../ui/values/attributes';
import type { Elf, ElfTables } from './rules';

/** What a place of an elf's weapon raises. */
export enum WeaponKind {
  Attribute = 1,
  Skill = 2,
}

/** One place of the weapon of one kind of elf. They open one after the other. */
export interface WeaponRow {
  insert: number;
  type: WeaponKind;
  /** Its highest level. */
  attrLevel: number;
  /** What each level adds. */
  attrs?: Attributes;
  /** The skill that rises with it. */
  skillGroupId?: number;
  icon: string;
  iconBlack: string;
  /** For one level. */
  consumes: Stack[];
}

export const placesOf = ({ ElfWeaponConfig }: ElfTables, id: number): WeaponRow[] => records(ElfWeaponConfig?.[id]);

/** The place that grows now; nothing for an elf that sleeps, or whose weapon is complete. */
export function growingPlace(tables: ElfTables, { id, awake, curInsert, weapon }: Elf): WeaponRow | undefined {
  const row = awake ? placesOf(tables, id).find(({ insert }) => insert === curInsert) : undefined;
  return row && (weapon[row.insert] ?? 0) < row.attrLevel ? row : undefined;
}

/** A level more there. A full place opens the next one. */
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
