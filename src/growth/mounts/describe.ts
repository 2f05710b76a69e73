import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { itemName } from '../../ui/details';
import type { AttrItemData } from '../../ui/popups/cells/AttrItem';
import { SkillDetailType, type SkillItemData } from '../../ui/skills/kinds';
import type { AttrStepData } from '../../ui/values/AttrStepItem';
import { percent } from '../../ui/values/percent';
import { type Mount, PASSIVES, skillOf } from './rules';

/** Texts about mounts. */

const LEVEL = 30020021; // {0}级
const LEARNS_AT = 30030648; // （{0}星时领悟）
const [LIT, UNLIT] = ['#4d5162', '#d64d0e'];

export const nameOf = ({ id }: { id: number }): string => itemName(id);
export const levelText = (level: number): string => text(LEVEL, level);
export const learnsAt = (star: number): string => text(LEARNS_AT, star);

export interface SkillWords {
  name: string;
  /** With rich text markup. */
  desc: string;
}

/** The description of the mount's fight skill: its current level, or the star that unlocks it. */
export function skillWords(mount: { id: number; star: number }): SkillWords | undefined {
  const skill = skillOf(GameModules.Config, mount);
  const row = skill && GameModules.Config.SkillConfig?.[skill.id];
  if (!row) return undefined;
  const says = text(row.desc);
  const desc =
    skill.level > 0
      ? `<font color=${LIT}>(${levelText(skill.level)})${says}</font>`
      : `<font color=${UNLIT}>${learnsAt(skill.star)}</font>${says}`;
  return { name: text(row.skillName), desc };
}

/** All slots for passive skills, including empty ones. */
export const passiveLooks = ({ skills = [] }: Partial<Mount>): SkillItemData[] =>
  Array.from({ length: PASSIVES }, (_, i) => {
    const { id = -1, quality, level } = skills[i] ?? {};
    return { id, skillType: SkillDetailType.Mount, quality, showLevel: level };
  });

/** Value of a mount's attribute. All of them are shares in 1/10000. */
export const shareText = (value: number): string => `+${percent(value, 2)}`;

/** The attributes of a mount from its level and stars. */
export const attributeLines = (mount: Mount): AttrItemData[] =>
  GameModules.MountModel.CreateMountAttrList(mount).map((line) => ({ ...line, strVal: shareText(line.val) }));

/** Current and next value of an attribute. */
export function stepOf(id: number, val: number, val2?: number): AttrStepData {
  const [strVal, next] = [val, val2 ?? 0].map(shareText);
  return { id, val, val2, strVal, strVal2: val2 === undefined ? undefined : next };
}
