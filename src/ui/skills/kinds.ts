import { GameModules } from '../../core/modules/GameModules';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { TalentKind, type TalentRow } from '../rows';
import type { Attributes } from '../values/attributes';

/** Table that contains the skill. */
export enum SkillDetailType {
  Skill = 1,
  Talent = 2,
  /** `id` is an attribute id. */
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
  /** Element of a skill, or kung-fu type of a talent. */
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
  /** A tap opens a second description on top of the current one. */
  isOpenSubView?: boolean;
  /** Id of the skill at the next level. */
  nextId?: number;
  /** An elf's skill that is at its highest level because of the elf's group. */
  isUp?: boolean;
  /** Only for skills of a pet's soul: its attributes, on which the numbers in the description depend. */
  petSoulAttrs?: Attributes;
}

/** The talent for a kung-fu type; undefined if this type does not have it. */
export function talentOf({ id, type }: SkillItemData): (TalentRow & { ofKungfu: boolean }) | undefined {
  const row = GameModules.Config.FateSkillConfig?.[id];
  if (!row) return undefined;
  if (row.kungfuId !== 1) return { ...row, ofKungfu: false };
  const own = GameModules.Config.FateKungfuSkillConfig?.[id]?.[type ?? 0];
  return own && { ...row, ...own, skillType: row.skillType, ofKungfu: true };
}

/** Display data of a skill. */
export interface SkillLook {
  icon?: string;
  /** Text id, shown instead of an icon. */
  text?: number;
  name?: number;
  typeIcon?: string;
  /** The picture already contains a frame. */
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

/** Display data of a skill. Undefined for an empty slot or an unknown skill. */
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
