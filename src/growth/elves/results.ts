import type { Stack } from '../../ui/rows';
import {
  ELF,
  type Elf,
  type ElfSkill,
  type ElfTables,
  groupsOf,
  rowOf,
  type SkillKind,
  skillsIn,
  skillsOf,
} from './rules';
import { placesOf, type WeaponKind } from './weapon';

// Display data of replies, with the state before and after.

/** A new star that has improved the skills of an elf. */
export interface StarUp {
  id: number;
  awake: number;
  startLv: number;
  endLv: number;
  skillList: Record<number, { groupId: number; startLv: number; endLv: number; type: SkillKind }>;
}

export const starUpOf = (before: Elf, after: Elf, skillsBefore: ElfSkill[], skillsAfter: ElfSkill[]): StarUp => ({
  id: after.id,
  awake: after.awake,
  startLv: before.star,
  endLv: after.star,
  skillList: Object.fromEntries(
    skillsBefore.map(({ group, lv }, i) => [
      i,
      { groupId: group, startLv: lv, endLv: skillsAfter[i].lv, type: skillsAfter[i].type },
    ]),
  ),
});

/** One of several upgraded elves. */
export interface RisenElf {
  id: number;
  quality: number;
  icon: string;
  lastLv: number;
  curLv: number;
  isEquip: boolean;
}

/** Result of a summon. */
export interface SummonResult {
  quality: number;
  /** The kind of the item. */
  type: number;
  item: Stack & { isNew?: boolean };
  /** Replacement for a duplicate. */
  swapItem?: Stack;
}

/** An elf from this result counts as owned for the following ones. */
export function summonResults(
  result: readonly Stack[],
  owned: readonly number[],
  itemOf: (id: number) => { quality: number; type: number } | undefined,
  pieceOf: (id: number) => Stack | undefined,
): SummonResult[] {
  const known = new Set(owned);
  return result.map((item) => {
    const { quality = 0, type = 0 } = itemOf(item.id) ?? {};
    if (type !== ELF) return { quality, type, item };
    const isNew = !known.has(item.id);
    known.add(item.id);
    return { quality, type, item: { ...item, isNew }, ...(!isNew && { swapItem: pieceOf(item.id) }) };
  });
}

/** Current state of a weapon slot. */
export interface SlotSkill {
  insert: number;
  /** Unlocked. */
  state: boolean;
  skillType: WeaponKind;
  lv: number;
  maxLv: number;
  icon: string;
  iconBlack: string;
  /** The skill of the next level and of this one; 0 for none. */
  skillId: number;
  curSkillId: number;
  quality: number;
  /** Position in the pattern. */
  index?: number;
}

/** The current skill of a group and the next one; 0 for none. */
export function skillAt(tables: ElfTables, elf: Elf | undefined, id: number, group: number, ahead = 0): number {
  const { [group]: level = -1 } = elf?.skillLevel ?? {};
  return skillsIn(tables, id, group)[level + ahead] ?? 0;
}

export const slotsOf = (tables: ElfTables, elf: Elf): SlotSkill[] =>
  placesOf(tables, elf.id).map(({ insert, type, attrLevel, icon, iconBlack, skillGroupId = 0 }) => ({
    insert,
    state: elf.curInsert >= insert,
    skillType: type,
    lv: elf.weapon[insert] ?? 0,
    maxLv: attrLevel,
    icon,
    iconBlack,
    skillId: skillGroupId ? skillAt(tables, elf, elf.id, skillGroupId, 1) : 0,
    curSkillId: skillGroupId ? skillAt(tables, elf, elf.id, skillGroupId) : 0,
    quality: rowOf(tables, elf.id)?.quality ?? 0,
  }));

/** Whether a group has reached its last skill. */
export const isTopSkill = (tables: ElfTables, { id, skillLevel }: Elf, group: number): boolean =>
  groupsOf(tables, id).some(([known, ids]) => known === group && skillLevel[group] === ids.length - 1);

export { skillsOf };
