/*
 * Turns the `skills` list of a hero's row, whose index is the number of stars, into display data.
 * One function picks the skill for a single star count, the other lists them all, and both show
 * star + 1 as the level.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import type { SkillInfoShowCellData } from '../../../ui/skills';
import { SkillDetailType, type SkillItemData } from '../../../ui/skills/kinds';
import { qualityOf, rowOf } from '../heroes/rules';

const FROM_STAR = 30030648; // （{0}星时领悟）
const LEVEL = 30020197; // {0}级：

/** A hero's skill with a number of stars. */
export function skillOf(id: number, star: number): { item: SkillItemData; name: string; desc: string } | undefined {
  // An unknown hero or a star beyond the list falls back to id 0; if that has no row, the result
  // is undefined and HeroStep hides the skill.
  const skill = rowOf(GameModules.Config, id)?.skills[star] ?? 0;
  const row = GameModules.Config.SkillConfig?.[skill];
  return (
    row && {
      item: { id: skill, skillType: SkillDetailType.Skill, quality: qualityOf(GameModules.Config, id) },
      name: text(row.skillName),
      desc: text(LEVEL, star + 1) + text(row.desc),
    }
  );
}

/** The skill at each star level, marking those reached. */
export const skillLines = (id: number, reached: number): SkillInfoShowCellData[] =>
  (rowOf(GameModules.Config, id)?.skills ?? []).flatMap((skill, star) => {
    // Skills without a row are left out, but the others keep their level, as `star` is the index
    // in the full list. With reached = 2, stars 0 to 2 are 'unlock' and star 3 is 'lock'.
    const row = GameModules.Config.SkillConfig?.[skill];
    if (!row) return [];
    return {
      name: text(row.skillName),
      lv: star + 1,
      tip: text(FROM_STAR, star),
      des: text(row.desc),
      state: reached >= star ? 'unlock' : 'lock',
    };
  });
