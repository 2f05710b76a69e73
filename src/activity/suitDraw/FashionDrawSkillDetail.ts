/*
 * Shows what two linked outfits can do, each alone and together with its partner. `skillsOf`
 * gathers texts, skill ids and ownership from the tables into one record per outfit, and the list
 * item only displays that record. It is built on opening, so a later change of ownership appears
 * when the window is opened again.
 */
import { GameModules } from '../../core/modules/GameModules';
import { TextFlowUtils } from '../../core/text/TextFlowUtils';
import { text } from '../../core/text/words';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { SkillDetailType, type SkillItemData } from '../../ui/skills/kinds';
import { ACTIVE, NOT_ACTIVE, STATE_COLORS } from './SuitStand';

/**
 * The fields with `cp` describe the skill that an outfit has together with its partner, the others
 * its own skill.
 */
interface SuitSkills {
  name: string;
  skillData: SkillItemData;
  skillName: string;
  skillDesc: string;
  isActivate: boolean;
  cpSkillData: SkillItemData;
  cpSkillName: string;
  cpSkillDesc: string;
  cpSkillIsActivate: boolean;
}

/** Skills of an outfit without stars, alone and with its partner. */
function skillsOf(suit: number): SuitSkills | undefined {
  const { FashionModel: looks, Config: tables } = GameModules;
  // The entry at index 0 is the level without stars. An outfit without it gets no record at all.
  const level = tables.FashionDressLevelConfig?.[suit]?.[0];
  if (!level) return undefined;
  const { skillId = 0, cpSkill = 0, cpSkillDesc = 0, cpDressId = 0 } = level;
  const skill = tables.SkillConfig?.[skillId];
  // Used twice: for the outfit's own skill, and for the pair skill, which also needs the outfit
  // `cpDressId` to be active.
  const isActivate = looks.IsSuitActive(suit);
  return {
    name: text(tables.FashionDressConfig?.[suit]?.name ?? 0),
    skillData: { id: skillId, skillType: SkillDetailType.Skill, blockClick: true },
    skillName: text(skill?.skillName ?? 0),
    skillDesc: text(skill?.desc ?? 0),
    isActivate,
    cpSkillData: { id: cpSkill, skillType: SkillDetailType.cpSkill, blockClick: true },
    cpSkillName: text(tables.SkillConfig?.[cpSkill]?.skillName ?? 0),
    cpSkillDesc: text(cpSkillDesc),
    cpSkillIsActivate: isActivate && looks.IsSuitActive(cpDressId),
  };
}

export interface FashionDrawSkillDetailItem extends FashionDrawSkillDetailItemSkin {}
export class FashionDrawSkillDetailItem extends ItemRenderer<SuitSkills> {
  protected override dataChanged(): void {
    const { data } = this;
    this.nameLab.text = data.name;
    this.stateLab.text = text(data.isActivate ? ACTIVE : NOT_ACTIVE);
    this.stateLab.textColor = data.isActivate ? STATE_COLORS.active : STATE_COLORS.inactive;
    this.skillItem.data = data.skillData;
    this.skillLab.text = data.skillName;
    this.skillDescLab.textFlow = TextFlowUtils.generateTextFlow(data.skillDesc);
    this.pairItem.data = data.cpSkillData;
    this.pairLab.text = data.cpSkillName;
    this.pairDescLab.textFlow = TextFlowUtils.generateTextFlow(data.cpSkillDesc);
    // Depends on the pair, so it can be visible although the state label above shows the outfit
    // itself as active.
    this.lockedLab.visible = !data.cpSkillIsActivate;
  }
}

export interface FashionDrawSkillDetail extends FashionDrawSkillDetailSkin {}
/** Skills of two outfits, alone and together. */
export class FashionDrawSkillDetail extends BaseEuiView {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
  }

  protected override OnOpen(first: number, second: number): void {
    // Only the first outfit is tested. If it is not a linked one, the list stays empty for both.
    const suits = GameModules.FashionModel.isLinkageSuit(first) ? [first, second] : [];
    // `flatMap` drops the empty array, so an outfit without level data leaves no gap in the list.
    this.list.updateData(suits.flatMap((suit) => skillsOf(suit) ?? []));
  }
}
