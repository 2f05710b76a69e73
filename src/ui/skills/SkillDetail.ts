/*
 * Fills and places the windows that describe a skill beside the icon that was tapped. Opening one
 * first hides the optional parts, then writes the texts for the kind of skill, which shows some of
 * those parts again, and finally positions the window, since its size depends on the texts.
 * Touches on the stage are tested against the window to decide whether it closes. Subclasses
 * change how outside touches pass through, where the window sits, or which extra controls it has.
 */
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { StringUtils } from '../../core/text/StringUtils';
import { TextFlowUtils } from '../../core/text/TextFlowUtils';
import { text } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import type { ItemRenderer } from '../../core/view/ItemRenderer';
import { type DisplayObject, frame, TouchEvent } from '../../engine';
import { placeBeside } from '../popups/bubbles/placeBeside';
import { TalentKind } from '../rows';
import type { Attributes } from '../values/attributes';
import { GameUtil } from '../values/GameUtil';
import { SkillDetailType, type SkillItemData, talentOf } from './kinds';

/**
 * `params` is read for pet souls, while `isEquip` and `exLv` are read by `ValhallaSkillDetail`.
 */
export interface SkillDetailData {
  skillItemData: SkillItemData;
  /** Only for skills of a pet's soul. */
  params?: { petSoulAttrs: Attributes | null; type: number; state: number; lockParam: number };
  /** Only for skills of Valhalla. */
  isEquip?: boolean;
  exLv?: number;
}

const richText = (id: number) => TextFlowUtils.generateTextFlow(text(id));
const GAIN = 0x54de72;
const MISSING = 0xff5c5c;

/**
 * Merges with the class of the same name, so that parts of the skin such as `mainGroup` and
 * `closeGroup` are typed members without being declared as fields.
 */
export interface SkillDetail extends SkillDetailSkin {}

/** Describes a skill, next to its icon. */
export abstract class SkillDetail extends BaseEuiView {
  static override VIEW_POP_ANIMATION_SHOW = false;
  protected target: DisplayObject | null = null;
  /** True while the window checks whether a touch lies outside. */
  protected isChecking = false;

  protected override OnOpen(data: SkillDetailData, target: DisplayObject | null = null): void {
    this.target = target;
    // Listens on the stage, because touches outside the window have to be noticed too.
    this.AddEvent(TouchEvent.BEGIN, this.touched, this, this.stage, true);
    // Works on a copy, so the caller's data keep their own flags. `blockClick` stops the icon
    // inside the window from opening another description, and the name is left out because
    // `skillNameLabel` shows it.
    this.skillItem.data = { ...data.skillItemData, blockClick: true, isShowName: false };
    this.initViewUI();
    this.updateSkillInfoBySkillType(data);
    this.place();
  }

  /**
   * Has to run before the texts are filled in: the methods below only switch parts on, so a part
   * shown for the previous skill would otherwise remain.
   */
  protected initViewUI(): void {
    const { talentGroup, ValhallaGroup, curTip, nextLvTip, nextLvSkillDescLabel, labExtraSkillLv } = this;
    for (const part of [talentGroup, ValhallaGroup, curTip, nextLvTip, nextLvSkillDescLabel, labExtraSkillLv])
      Util.setIncludeInLayoutVisible(part, false);
  }

  protected place(below = false): void {
    this.validateNow();
    this.atEachSize(() => placeBeside(this.target, this.mainGroup, below));
  }

  /**
   * An unknown id leaves the labels as they are. A row without `tagIcons` empties the tag list.
   */
  updateSkillInfoBySkillId(id: number): void {
    const row = GameModules.Config.SkillConfig?.[id];
    if (!row) return;
    this.skillNameLabel.text = text(row.skillName);
    this.skillDescLabel.textFlow = richText(row.desc);
    this.tagList.updateData(row.tagIcons ?? []);
  }

  /**
   * Mount and Valhalla have no case here: `SkillItem` shows mount skills in a bubble, and
   * `ValhallaSkillDetail` overrides this method.
   */
  protected updateSkillInfoBySkillType(data: SkillDetailData): void {
    const { skillItemData: skill } = data;
    switch (skill.skillType) {
      case SkillDetailType.Skill:
      case SkillDetailType.cpSkill:
      case SkillDetailType.ValhallaFormation:
        this.updateSkillInfoBySkillId(skill.id);
        break;
      case SkillDetailType.Talent:
        this.showTalent(skill);
        break;
      case SkillDetailType.Bloodline:
      case SkillDetailType.Elf:
        this.showLevels(skill);
        break;
      case SkillDetailType.PetSoul:
        this.showPetSoul(data);
    }
  }

  private showTalent(skill: SkillItemData): void {
    const talent = talentOf(skill);
    if (!talent) return;
    // Such a talent only points to a row of `SkillConfig`, so name, description and tags come from
    // there and not from the talent.
    if (talent.skillType === TalentKind.Skill) {
      this.updateSkillInfoBySkillId(talent.skillId);
      return;
    }
    const gains = GameUtil.getAttrDesc(talent.skillAttrs ?? {});
    this.skillNameLabel.text = text(talent.title);
    // The description comes first, and the attribute gains follow on a new line in the `GAIN`
    // colour.
    this.skillDescLabel.textFlow = TextFlowUtils.generateTextFlow(
      `${text(talent.desc)}\n${StringUtils.addColor(gains, GAIN)}`,
    );
    this.tagList.dataProvider = null;
  }

  private showLevels({ id, nextId, isUp, skillType }: SkillItemData): void {
    Util.setIncludeInLayoutVisible(this.curTip, true);
    this.updateSkillInfoBySkillId(id);
    // A missing or zero `nextId`, or one without a row, ends the method here, so only the current
    // level is shown.
    const next = nextId && GameModules.Config.SkillConfig?.[nextId];
    if (!next) return;
    // The suffix needs both conditions: a bloodline skill with `isUp` set does not get it.
    const highest = isUp && skillType === SkillDetailType.Elf ? text(30095027) : ''; // （已达最高级）
    this.nextLvTip.text = text(30020244) + highest; // 下一级效果
    this.nextLvSkillDescLabel.textFlow = richText(next.desc);
    for (const part of [this.nextLvTip, this.nextLvSkillDescLabel]) Util.setIncludeInLayoutVisible(part, true);
  }

  private showPetSoul({ skillItemData: { id, petSoulAttrs }, params }: SkillDetailData): void {
    const row = GameModules.Config.PetSoulSkillDescribeConfig?.[id];
    if (!row) return;
    // Attributes in `params` take precedence. If they are null or missing, those stored with the
    // skill are used.
    const attributes = params?.petSoulAttrs ?? petSoulAttrs;
    const description = GameModules.PetSoulModel?.getSkillDescByIdAndAttrs(id, attributes) ?? '';
    this.skillNameLabel.text = text(row.name);
    this.skillDescLabel.textFlow = TextFlowUtils.generateTextFlow(description);
    this.tagList.dataProvider = null;
    // Also returns when `params` is missing, since undefined is not 1, so the destructuring below
    // is valid.
    if (params?.state !== 1) return;
    const { type, lockParam } = params;
    const locked = lockParam > 0 ? text(30108072, lockParam) : ''; // 宠魂达到{0}星后生效
    // Type 4 has a fixed text. For another type, a `lockParam` of 3 puts 3 into the placeholder,
    // and 0 gives an empty text.
    this.showExtra(type === 4 ? text(30108071) : locked); // 宠魂异化后觉醒
    this.labExtraSkillLv.textColor = MISSING;
  }

  protected showExtra(text: string): void {
    this.labExtraSkillLv.text = text;
    Util.setIncludeInLayoutVisible(this.labExtraSkillLv, true);
  }

  /** A touch outside closes the window, but only after this frame, since the touch is still being processed. */
  private touched({ stageX, stageY }: TouchEvent): void {
    // `Skill2Detail` hides `closeGroup` from ordinary hit tests. The flag makes it report the real
    // hit during this one call, without which it could never detect a touch outside.
    this.isChecking = true;
    const hit = this.stage?.hitTest(stageX, stageY);
    this.isChecking = false;
    if (hit === this.closeGroup) frame.afterRender(this.CloseSelf, this);
  }
}

/** A tap outside closes it and also reaches the component below. */
export class Skill2Detail extends SkillDetail {
  /**
   * Returning null for the background lets the touch go on to whatever lies below. Hits on other
   * parts of the window are returned unchanged.
   */
  override hitTest(stageX: number, stageY: number): DisplayObject | null {
    const hit = super.hitTest(stageX, stageY);
    return hit === this.closeGroup && !this.isChecking ? null : hit;
  }
}

/** A second description on top of the first. */
export class SkillDetailSub extends Skill2Detail {}

/** Skill description during a fight. A tap outside only closes it. */
export class BattleSkillDetail extends SkillDetail {
  /**
   * Takes no parameter, so the window is placed with `below` set to true whatever the caller
   * passes.
   */
  protected override place(): void {
    super.place(true);
  }
}

export interface ArtifactSkillDetail extends ArtifactSkillDetailSkin {}

/** Describes an artifact's skill. */
export class ArtifactSkillDetail extends BaseEuiView {
  static override VIEW_POP_ANIMATION_SHOW = false;

  private artifactSkillItem: ItemRenderer | undefined;

  protected override initUI(): void {
    this._AddClick(this.maskGroup, this.CloseSelf);
    // The cell class is looked up by name. If it is not registered, the window still opens, only
    // without the plate.
    const Plate = registry.get('ArtifactSkillItem') as (new () => ItemRenderer) | undefined;
    if (!Plate) return;
    this.artifactSkillItem = new Plate();
    this.plateGroup.addChild(this.artifactSkillItem);
  }

  protected override OnOpen(id: number, quality: number, target: DisplayObject | null = null): void {
    const row = GameModules.Config.ArtifactSkillDescConfig?.[id]?.[quality];
    if (this.artifactSkillItem) this.artifactSkillItem.data = { id, quality };
    // Without a row for this id and quality the old description stays, but the window is still
    // laid out and placed.
    if (row) this.skillDescLabel.textFlow = richText(row.desc);
    this.validateNow();
    this.atEachSize(() => placeBeside(target, this.mainGroup));
  }
}

/** Describes a Valhalla skill, with a button to equip or remove it. */
export class ValhallaSkillDetail extends Skill2Detail {
  private confirm: (() => void) | null = null;

  protected override initUI(): void {
    super.initUI();
    // Reads `confirm` at the time of the tap, so the callback of the latest opening runs. It is
    // called before the window closes.
    this._AddClick(this.valhallaBtn, () => {
      this.confirm?.();
      this.CloseSelf();
    });
  }

  /**
   * The callback takes the second place, where the base class expects the target, and the target
   * moves to the third. Typing it as `unknown` keeps the signature compatible with the base.
   */
  protected override OnOpen(data: SkillDetailData, confirm: unknown = null, target: DisplayObject | null = null): void {
    this.confirm = confirm as (() => void) | null;
    super.OnOpen(data, target);
  }

  /**
   * Replaces the choice by kind: every id is looked up in `SkillConfig`. The group for equipping
   * appears for `Valhalla` only, so a `ValhallaFormation` skill gets the description alone.
   */
  protected override updateSkillInfoBySkillType({ skillItemData, isEquip, exLv = 0 }: SkillDetailData): void {
    this.updateSkillInfoBySkillId(skillItemData.id);
    Util.setIncludeInLayoutVisible(this.ValhallaGroup, skillItemData.skillType === SkillDetailType.Valhalla);
    this.valhallaBtn.skinName = isEquip ? 'BtnRed0Skin' : 'BtnYellow0Skin';
    this.valhallaBtn.label = text(isEquip ? 30036032 : 30036033); // 卸下 / 装备
    // An `exLv` of 2 adds a line ending in "+2", and 0 or a missing value adds nothing.
    if (exLv > 0) this.showExtra(`${text(30036174)}${text(30036175)}+${exLv}`); // 额外等级 / ：
  }
}
