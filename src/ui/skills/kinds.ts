import { GameModules } from '../../core/modules/GameModules';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { TalentKind, type TalentRow } from '../rows';

/** Where the configuration of a skill lies. */
export enum SkillDetailType {
  Skill = 1,
  Talent = 2,
  /** The id is an attribute's. */
  Mount = 3,
  Valhalla = 4,
  Bloodline = 5,
  cpSkill = 6,
  Elf = 7,
  ValhallaFormation = 8,
  PetSoul = 9,
}

export interface SkillItemData {
  id: number;
  skillType: SkillDetailType;
  quality?: number;
  /** The element of a skill, or the kung-fu type of a talent. */
  type?: number;
  isLock?: boolean;
  isShowName?: boolean;
  isNew?: boolean;
  isUpArrow0?: boolean;
  isUpArrow1?: boolean;
  isSelect?: boolean;
  showLevel?: number;
  tag?: number;
  tipLab?: string;
  blockClick?: boolean;
  /** A tap opens a bubble over the one that is open. */
  isOpenSubView?: boolean;
  /** The skill of the next level. */
  nextId?: number;
  /** An elf's skill that its group has brought to the highest level. */
  isUp?: boolean;
}

/** A talent as it is for a kung-fu type; nothing where that has no such talent. */
export function talentOf({ id, type }: SkillItemData): (TalentRow & { ofKungfu: boolean }) | undefined {
  const row = GameModules.Config.FateSkillConfig?.[id];
  if (!row) return undefined;
  if (row.kungfuId !== 1) return { ...row, ofKungfu: false };
  const own = GameModules.Config.FateKungfuSkillConfig?.[id]?.[type ?? 0];
  return own && { ...row, ...own, skillType: row.skillType, ofKungfu: true };
}

/** What a cell shows of a skill. */
export interface SkillLook {
  icon?: string;
  /** Written in place of an icon. */
  text?: number;
  name?: number;
  typeIcon?: string;
  /** The picture has an edge of its own. */
  noFrame?: boolean;
  combo?: boolean;
}

function skillLook({ id, type, skillType }: SkillItemData): SkillLook | undefined {
  const row = GameModules.Config.SkillConfig?.[id];
  return (
    row && {
      icon: row.icon,
      name: row.skillName,
      typeIcon: type ? ResDataPath.GetElementIcon(type) : '',
      combo: skillType === SkillDetailType.cpSkill,
    }
  );
}

function talentLook(data: SkillItemData): SkillLook | undefined {
  const talent = talentOf(data);
  if (!talent) return undefined;
  const attributes = talent.skillType === TalentKind.Attributes;
  if (!talent.ofKungfu) return { icon: attributes ? `${talent.icon}_1` : talent.icon, noFrame: attributes };
  return {
    icon: talent.icon,
    noFrame: attributes,
    typeIcon: attributes ? '' : ResDataPath.GetKungfuTypeIcon(data.type ?? 0, false),
  };
}

/** Nothing for an empty slot, or a skill that no table knows. */
export function lookOf(data: SkillItemData): SkillLook | undefined {
  switch (data.skillType) {
    case SkillDetailType.Talent:
      return talentLook(data);
    case SkillDetailType.Mount:
      return data.id > 0 ? { text: GameModules.Config.AttrConfig?.[data.id]?.name } : undefined;
    case SkillDetailType.PetSoul:
      return GameModules.Config.PetSoulSkillDescribeConfig?.[data.id];
    default:
      return skillLook(data);
  }
}
