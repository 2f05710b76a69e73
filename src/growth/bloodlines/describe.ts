/*
 * Turns bloodline rule data into names, tier texts and cell data for the views. Skill cells start
 * from an id and a tier, pass through skillsAt with the loaded config, and are then mapped one by
 * one.
 */
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { itemName } from '../../ui/details';
import type { AttrItemData } from '../../ui/popups/cells/AttrItem';
import { SkillDetailType, type SkillItemData } from '../../ui/skills/kinds';
import type { Attributes } from '../../ui/values/attributes';
import { type BloodlineSkillInfo, skillsAt } from './rules';

/** Texts about bloodlines. */

const TIER = 30036612; // {0}阶
export const nameOf = ({ id }: { id: number }): string => itemName(id);
export const tierText = (tier: number): string => text(TIER, tier);

/** Marks for passive skills and for those limited to high qualities. */
const MARKS: Record<number, number> = { 1: 2, 2: 1 };

/**
 * A tagType of 1 gives mark 2, and 2 gives mark 1. Other types, such as the default 0, give
 * undefined.
 */
export const skillLook = (skill: BloodlineSkillInfo): SkillItemData => ({
  id: skill.skillId,
  skillType: SkillDetailType.Bloodline,
  quality: skill.quality,
  showLevel: skill.skillLv,
  nextId: skill.nextSkillId,
  tag: MARKS[skill.tagType],
  isLock: skill.lock,
});

/** Skills at a tier, as cell data. */
export const skillLooks = (id: number, tier: number): SkillItemData[] =>
  skillsAt(GameModules.Config, id, tier).map(skillLook);

/**
 * Values are rounded down only here, for display: 12.9 is shown as 12. Object keys are strings, so
 * ids are converted back to numbers.
 */
export const linesOf = (attributes: Attributes): AttrItemData[] =>
  Object.entries(attributes).map(([id, val]) => ({ id: Number(id), val: Math.floor(val), isLight: true, isAdd: true }));
