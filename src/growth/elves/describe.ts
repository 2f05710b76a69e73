/*
 * Turns elf ids, stars and skills into the texts, image names and records that windows display. It
 * keeps no state and reads the tables afresh on each call. Larger records are built from smaller
 * ones: skillLook describes one skill, skillLooks a whole elf, and detailOf adds figure, name and
 * attributes. An elf kind that nobody owns takes the same path, since kindDetail first makes an
 * elf for it.
 */
import { Share } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { attrLines, type Detail, itemName } from '../../ui/details';
import { SkillDetailType, type SkillItemData } from '../../ui/skills/kinds';
import type { Attributes } from '../../ui/values/attributes';
import { openWindow } from '../../ui/windows';
import {
  type Elf,
  type ElfSkill,
  groupsOf,
  kindOfGroup,
  newElf,
  qualityOf,
  raceOf,
  rowOf,
  SkillKind,
  skillsIn,
  skillsOf,
} from './rules';

/** Texts about elves. */

const RACE = 300_940_500;
/**
 * The job number is added to this base, as the race number is to the one above: job 2 reads text
 * 300940507.
 */
const JOB = 300_940_505;
const WAKES_AT = 30095037; // {0}星觉醒
const LEVEL = 30020021; // {0}级
export const [STANDS, STANDS_AWAKE] = ['m_stand', 'm_stand_jx'];

/**
 * Elf ids are used as item ids here, so the name comes from the item.
 */
export const nameOf = (id: number): string => itemName(id);
/** File of the figure for windows. The appearance of the elf is for fights. */
export const figureOf = (id: number): string => GameModules.Config.TeamFightHeroConfig?.[id]?.[1]?.spRes ?? '';
export const raceIcon = (id: number): string => `yaoling_bm_race_${raceOf(GameModules.Config, id)}`;
export const jobIcon = (job: number): string => `yaoling_bm_career_${job}`;
export const jobName = (job: number): string => text(JOB + job);
export const levelText = (star: number): string => text(LEVEL, star);

/** Race and job of an elf. */
export function natureOf(id: number): string {
  // Lists all races and jobs of the row, while raceIcon shows just the one that raceOf returns.
  // Without a row the result is an empty string.
  const { races = [], jobs = [] } = rowOf(GameModules.Config, id) ?? {};
  return [...races.map((race) => text(RACE + race)), ...jobs.map(jobName)].join(' · ');
}

/** A skill at some level of its group. */
export function skillLook(elf: Pick<Elf, 'id' | 'awake'>, skill: ElfSkill): SkillItemData {
  const { group, id, lv, type } = skill;
  const tables = GameModules.Config;
  // The level counts from 0 within these ids. In a group of five, level 0 is shown as 1 with
  // ids[1] as its next, and level 4 is shown as 5, counts as fully raised and has no next id.
  const ids = skillsIn(tables, elf.id, group);
  // A skill can be locked for two reasons, but only one that waits for the awakening gets the tip
  // with the required star. Either way the shown level is 0 and the next id is withheld.
  const sleeps = type === SkillKind.Awakened && !elf.awake;
  const isLock = sleeps || skill.isLocked;
  return {
    id,
    skillType: SkillDetailType.Elf,
    quality: qualityOf(tables, elf.id),
    // The text contains the unlock condition.
    tag: isLock ? SkillKind.Plain : type,
    nextId: isLock ? undefined : ids[lv + 1],
    isUp: lv === ids.length - 1,
    isLock,
    showLevel: isLock ? 0 : lv + 1,
    tipLab: sleeps ? text(WAKES_AT, tables.ElfBaseConfig?.awakeCond ?? 0) : '',
  };
}

export const skillLooks = (elf: Pick<Elf, 'id' | 'awake' | 'skillLevel'>): SkillItemData[] =>
  skillsOf(GameModules.Config, elf).map((skill) => skillLook(elf, skill));

/** Skills at their highest levels. */
export const highestSkills = (id: number): SkillItemData[] =>
  groupsOf(GameModules.Config, id).map(([group, ids]) =>
    skillLook({ id, awake: 1 }, { group, id: ids[ids.length - 1], lv: ids.length - 1, type: kindOfGroup(group) }),
  );

/** Shares an elf in a channel selected by the player. */
export function shareElf(id: number): void {
  // Sending happens in the callback, once a channel has been handed over.
  openWindow('ShareSelectionView', (channel: number) => GameModules.ShareModel.sendShareData(Share.Elf, [id], channel));
}

/** An elf shared in the chat. */
export function sharedElf({ id, star, skillLevel }: Pick<Elf, 'id' | 'star' | 'skillLevel'>): Elf {
  // The awakening is not among the shared values, so it is derived from the star: with a condition
  // of 5, star 5 gives 1 and star 4 gives 0.
  const { awakeCond = 0 } = GameModules.Config.ElfBaseConfig ?? {};
  return { ...newElf(GameModules.Config, id), star, skillLevel, awake: Number(star >= awakeCond) };
}

/** Details of an elf, owned or as a kind. */
export function detailOf(elf: Elf, attributes: Attributes, title: string): Detail | undefined {
  const row = rowOf(GameModules.Config, elf.id);
  return (
    row && {
      title,
      figure: figureOf(elf.id),
      action: elf.awake ? STANDS_AWAKE : STANDS,
      scale: 2.6,
      name: nameOf(elf.id),
      quality: row.quality,
      mark: raceIcon(elf.id),
      note: `${natureOf(elf.id)} · ${levelText(elf.star)}`,
      tags: { cell: 'BloodlineSkillTypeTipCell', entries: row.tags },
      skills: { entries: skillLooks(elf) },
      attrs: attrLines(attributes),
    }
  );
}

export function kindDetail(id: number, isHighest: boolean, title: string): Detail | undefined {
  const { ElfModel: model, Config: tables } = GameModules;
  // The keys of the star table are strings, so they are turned into numbers before the largest is
  // taken; 10 then ranks above 9.
  const star = isHighest ? Math.max(...Object.keys(tables.ElfStarUpConfig?.[id] ?? [1]).map(Number)) : 1;
  const detail = detailOf(
    { ...newElf(tables, id), star, awake: Number(isHighest) },
    model.getElfCurAttr(id, star),
    title,
  );
  // The elf made above has the skill levels of a new one, so for the highest form its skills are
  // replaced by the last id of each group.
  return detail && isHighest ? { ...detail, skills: { entries: highestSkills(id) } } : detail;
}
