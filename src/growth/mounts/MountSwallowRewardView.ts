/*
 * Builds the showcase for a newly gained mount or for the result of an absorption. The second
 * argument decides which: if present, the first is the state before and the window shows the
 * change, otherwise the first is the new mount itself. The title, the skills and the attribute
 * lines follow this choice.
 */
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { Showcase, type ShowcaseData } from '../../ui/popups/showcase/Showcase';
import type { SkillItemData } from '../../ui/skills/kinds';
import { mountFigure } from '../../ui/spine';
import { levelText, nameOf, passiveLooks, skillWords, stepOf } from './describe';
import { grownAttributes, levelAttributes, type Mount, qualityOf, starAttributes } from './rules';

/** Passive skills improved by the absorption. */
const grownSkills = (before: Mount, after: Mount): SkillItemData[] =>
  passiveLooks(after).map((look, i) => {
    // Looks and skills are paired by position, so this relies on passiveLooks keeping the order of
    // the skills array. A look without a skill behind it is returned unchanged.
    const [old, now] = [before.skills[i], after.skills[i]];
    if (!now) return look;
    const isNew = old?.id !== now.id;
    // A different id marks a new skill and rules out the arrow. The same id going from level 2 to
    // 3 gets the arrow.
    return { ...look, isNew, isUpArrow0: !isNew && (now.level > old.level || now.quality > old.quality) };
  });

/** Shows a rare new mount, or a mount before and after absorbing another one. */
export class MountSwallowRewardView extends Showcase<[before: Mount, after?: Mount | null]> {
  protected override describe(before: Mount, after?: Mount | null): ShowcaseData | undefined {
    const tables = GameModules.Config;
    const mount = after ?? before;
    const row = tables.SwordConfig?.[mount.id];
    if (!row) return undefined;
    const { name, desc } = skillWords(mount) ?? { name: '', desc: '' };
    const [now, then] = [grownAttributes(tables, mount), grownAttributes(tables, before)];
    // After an absorption, the star attributes only select the lines; the values are grown totals
    // before and after.
    const lines = after
      ? Object.keys(starAttributes(tables, mount, mount.star)).map((id) => stepOf(Number(id), then[id] ?? 0, now[id]))
      : Object.entries(levelAttributes(tables, mount, mount.level)).map(([id, val]) => stepOf(Number(id), val));
    return {
      title: after ? say('吞噬成功') : say('获得坐骑'),
      figure: mountFigure(row.id),
      scale: 1.5,
      name: nameOf(mount),
      quality: qualityOf(tables, mount),
      stars: mount.star,
      note: levelText(mount.level),
      desc: name && `<b>${name}</b> ${desc}`,
      skills: after ? grownSkills(before, after) : passiveLooks(mount),
      lines,
    };
  }
}
