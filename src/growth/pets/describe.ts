/*
 * Turns pet ids, skill steps and attributes into strings and cell data for the windows, reading
 * the config tables at each call. The name and skill lookups do not throw when a row is missing:
 * they fall back to text 0, an empty string, undefined or a shorter list. A skill text is built in
 * stages, from the step that fits the level, through its description, to the markup around its
 * name.
 */
import { GameModules } from '../../core/modules/GameModules';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { say } from '../../core/text/say';
import { text } from '../../core/text/words';
import { itemName } from '../../ui/details';
import type { AttrItemData } from '../../ui/popups/cells/AttrItem';
import { SkillDetailType, type SkillItemData } from '../../ui/skills/kinds';
import { DEW, FRUIT, mainSkill, type PetRow, type PetSkillRow, PetTag, petAttributes, rowOf } from './rules';

/** Texts about pets. */

export const LEVEL = 30020021; // {0}级

export const mergeFailed = (): string => say('合成失败，化作了{0}与{1}', itemName(FRUIT), itemName(DEW));

export const nameOf = (pet: { id: number }): string => text(rowOf(GameModules.Config, pet)?.name ?? 0);

/**
 * Id 0 stands in for a missing skill and text 0 for a missing row, so that callers can join the
 * results unchecked.
 */
const says = (skill: number | undefined): string => text(GameModules.Config.SkillConfig?.[skill ?? 0]?.desc ?? 0);

/** Icon of a pet's element. Food has none, even if its row contains an element. */
export const elementIconOf = (row: Pick<PetRow, 'tag' | 'type'> | undefined): string =>
  row && row.tag !== PetTag.Food ? ResDataPath.GetElementIcon(row.type) : '';

/** Description of a level of the attack skill, with its extra skill. */
export const effectOf = ({ skill, extraSkill }: PetSkillRow): string =>
  says(skill) + (extraSkill ? says(extraSkill) : '');

/** Attack skill of a pet. */
export function skillOf(id: number, level: number): { name: string; desc: string } | undefined {
  const step = mainSkill(GameModules.Config, id, level);
  const row = GameModules.Config.SkillConfig?.[step?.skill ?? 0];
  if (!step || !row) return undefined;
  // The level in the name comes from the step, not from the `level` argument.
  return { name: `${text(row.skillName)}（${text(LEVEL, step.level)}）`, desc: effectOf(step) };
}

export const skillText = (id: number, level: number): string => {
  const skill = skillOf(id, level);
  return skill ? `<b>${skill.name}</b>：${skill.desc}` : '';
};

/** Secondary skills as cell data. */
export const giftsOf = (skills: readonly number[] = []): SkillItemData[] =>
  skills.flatMap((id) => {
    // Ids without a row are dropped, so the result can be shorter than `skills` and its indexes
    // need not match those of the pet.
    const row = GameModules.Config.PetPassiveSkillConfig?.[id];
    return row ? [{ id, skillType: SkillDetailType.Skill, quality: row.quality, type: row.type }] : [];
  });

/**
 * Object keys are strings, so the ids are turned back into numbers. Fractions are cut off for each
 * attribute: 202.5 is shown as 202.
 */
export const linesOf = (pet: { id: number; level: number }): AttrItemData[] =>
  Object.entries(petAttributes(GameModules.Config, pet)).map(([id, val]) => ({
    id: Number(id),
    val: Math.floor(val),
    isLight: true,
    isAdd: true,
  }));
