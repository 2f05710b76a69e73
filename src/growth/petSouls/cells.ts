/*
 * Draws the cells and labels from which the soul windows are built. The simple ones take an id or
 * a soul, look up its table row and fill their skin. The attribute cell does more: dataChanged
 * first stops what an earlier value left running, then showBar sets widths, arrow and mark and
 * starts the new animations. The skill cell derives its look from the state of the skill and opens
 * the details on a tap. List cells can receive new data repeatedly, so they set their parts in
 * both directions instead of relying on a fresh skin.
 */
import { GameModules } from '../../core/modules/GameModules';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { say } from '../../core/text/say';
import { text } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { Component, Ease, type Label, type Rect, type Stage, Tween } from '../../engine';
import { CommonDescPop } from '../../ui/popups/bubbles/CommonDescPop';
import { keepReadable } from '../../ui/readable';
import { Skill2Detail, SkillDetailType } from '../../ui/skills';
import { type SkeletonAnimation, showStanding } from '../../ui/spine';
import { GameUtil } from '../../ui/values/GameUtil';
import { QualityUtil } from '../../ui/values/QualityUtil';
import { openWindow } from '../../ui/windows';
import { PetSoulConst } from './consts';
import { type PetSoul, type SkillCell, SkillState, SoulSkill, soulRow } from './rules';
import { gradeOf } from './stopping';

/**
 * Read on each call and not on import, so that loading this module does not need the model.
 */
const model = () => GameModules.PetSoulModel;
const rowOf = (id: number) => soulRow(GameModules.Config, id);
/**
 * Milliseconds per frame at 30 frames a second, about 33.3.
 */
const FRAME = 1000 / 30;

export interface PetSoulBaseInfoItem extends PetSoulBaseInfoItemSkin {}
/** The name of a soul, its element and its stars. */
export class PetSoulBaseInfoItem extends Component {
  init(nameId: number, races: number, star: number): void {
    this.nameLab.text = text(nameId);
    this.elementIcon.source = ResDataPath.GetElementIcon(races);
    this.starList.star = star;
    Util.setIncludeInLayoutVisible(this.starList, star > 0);
  }
}

export interface PetSoulCommonCardItem extends PetSoulCommonCardItemSkin {}
/** The card of a soul, with stars if the player owns it. */
export class PetSoulCommonCardItem extends Component {
  init(id: number): void {
    const row = rowOf(id);
    // An id without a table row leaves the card as it was.
    if (!row) return;
    this.bg.source = QualityUtil.getPetQualityFrameBg(row.quality);
    this.icon.source = row.halfImage;
    this.elementIcon.source = ResDataPath.GetElementIcon(row.races);
    this.nameLab.text = text(row.name);
    QualityUtil.setLabelQualityStyle(this.nameLab, row.quality);
    this.starList.star = model().getPetSoulData(id)?.star ?? 0;
  }
}

export interface PetSoulScoreItem extends PetSoulScoreItemSkin {}
export class PetSoulScoreItem extends Component {
  init(score: number, rate: number): void {
    // gradeOf has to return an index within the style list; destructuring a style that is
    // undefined would throw.
    const { icon, textColor, strokeColor } = PetSoulConst.WashScoreStyleList[gradeOf(rate)];
    this.scoreLab.text = String(score);
    Object.assign(this.scoreLab, { textColor, strokeColor });
    this.icon.source = icon;
  }

  show(soul: PetSoul): void {
    this.init(model().getScoreByData(soul), model().getScoreRateByData(soul));
  }
}

export interface PetSoulShowItem extends PetSoulShowItemSkin {}
/** Display of a soul; empty without one. */
export class PetSoulShowItem extends Component {
  init(soul: PetSoul | null): void {
    const row = soul && rowOf(soul.id);
    this.qualityBg.visible = this.elementIcon.visible = !!row;
    // Each init hides the name again, although the text is still filled in below.
    this.nameLab.visible = false;
    this.starList.star = soul?.star ?? 0;
    // Stands before the early return, so that a missing soul also reaches showStanding, with an
    // undefined appearance.
    showStanding(this.spPetSoul, row?.appearId);
    if (!row) return;
    this.qualityBg.source = QualityUtil.getPetQualityFrameBg(row.quality);
    this.elementIcon.source = ResDataPath.GetElementIcon(row.races);
    this.nameLab.text = text(row.name);
    QualityUtil.setLabelQualityStyle(this.nameLab, row.quality);
  }
}

export interface PetSoulChoice {
  id: number;
  score: number;
  isSelect: boolean;
  /** Carried by a pet. */
  isEquiped: boolean;
  /** Does not match the pet. */
  cantSet: boolean;
}

/**
 * DIM is the neutral grey 0x878787; CLEAR is white, the tint used for normal content.
 */
const [DIM, CLEAR] = [8882055, 0xffffff];

export interface PetSoulSelectItem extends PetSoulSelectItemSkin {}
export class PetSoulSelectItem extends ItemRenderer<PetSoulChoice> {
  protected override dataChanged(): void {
    const { id, score, isSelect, isEquiped, cantSet } = this.data;
    this.cardItem.init(id);
    this.labScore.text = String(score);
    this.imgSelect.visible = isSelect;
    this.imgSet.visible = isEquiped;
    this.imgCantSet.visible = cantSet;
    this.groupContent.tint = cantSet ? DIM : CLEAR;
  }
}

// ---- attributes

export interface WashAttribute {
  icon?: string;
  name?: string;
  iconColor?: number;
  nameLabColor?: number;
  /** The attribute id, which determines the number format. */
  id?: number;
  /**
   * A bar appears only if both value and maxValue are given; 0 counts as given.
   */
  value?: number;
  maxValue?: number;
  /** Value after the change. */
  nextValue?: number;
  /** Value of the current soul, with which the arrow compares a new one. */
  keptValue?: number;
  /**
   * Lets the bar run from value to nextValue and stamps the mark if it is a good one.
   */
  isValAni?: boolean;
  arrowGrIncludeInLayout?: boolean;
  /** 1 best, 3 good, 2 main attribute without a mark. */
  markType?: number;
  /**
   * Shown as "+n" if above 0, otherwise left blank.
   */
  exValue?: number;
  /** Awakening grade; −1 if not available. */
  spType?: number;
  /**
   * With a text here, a tap on the cell opens a bubble that shows it.
   */
  descText?: string;
}

/**
 * Durations in ms. The second bar starts 200 later and takes 400, so it arrives together with the
 * first one after 600.
 */
const [LEAD, TRAIL, LATER] = [600, 400, 200];
const GLEAM = 600;

export interface PetSoulInfoWashAttrItem extends PetSoulInfoWashAttrItemSkin {}
/** An attribute of a soul, with its value relative to the maximum and its change. */
export class PetSoulInfoWashAttrItem extends ItemRenderer<WashAttribute> {
  static readonly Max_Bar_Width = 156;
  static readonly Min_Bar_Width = 15;
  private ink = 0;

  protected override childrenCreated(): void {
    super.childrenCreated();
    // Keeps the skin's own text colour before dataChanged can replace it, so that data without a
    // colour gets it back.
    this.ink = this.nameLab.textColor;
    this.addClickEvent(() => {
      // A tap may arrive before the cell has data, hence the empty fallback.
      const { descText, name = '' } = this.data ?? {};
      if (descText) CommonDescPop.show({ titleText: name, descText, bindNode: this });
    });
  }

  /**
   * Keeps a bar between 15 and 156 wide, so that a tiny value stays visible and one above the
   * maximum does not overflow.
   */
  checkBarWidth(width: number): number {
    const { Max_Bar_Width, Min_Bar_Width } = PetSoulInfoWashAttrItem;
    return Math.min(Max_Bar_Width, Math.max(Min_Bar_Width, width));
  }

  protected override dataChanged(): void {
    const { data } = this;
    const { icon = '', name = '', iconColor = CLEAR, value, maxValue, nextValue, exValue = 0, markType = 0 } = data;
    this.iconImg.source = icon;
    this.iconImg.tint = iconColor;
    this.nameLab.text = name;
    this.nameLab.textColor = data.nameLabColor ?? this.ink;
    const hasBar = value !== undefined && maxValue !== undefined;
    Util.setIncludeInLayoutVisible(this.barGroup, hasBar);
    // Tweens of the previous data would go on writing widths, scales and alpha over the new
    // values, so they end before anything is set.
    for (const part of [this.yellowBar, this.redBar, this.markGroup, this.shine, this.halo]) Tween.removeTweens(part);
    this.redBar.visible = this.arrowGroup.visible = false;
    this.markGroup.visible = hasBar && markType > 0;
    if (hasBar) this.showBar(value, maxValue, nextValue);
    this.exLab.text = exValue > 0 ? `+${exValue}` : '';
    this.showSpecial(data.spType);
  }

  private showBar(value: number, most: number, next: number | undefined): void {
    const { isValAni = false, markType = 0, id = 0 } = this.data;
    // With a maximum of 200, a value of 50 gives 156 × 50 / 200 = 39, while 5 gives 3.9 and is
    // raised to 15. A maximum of 0 divides by 1 instead.
    const widthOf = (each: number) => this.checkBarWidth((PetSoulInfoWashAttrItem.Max_Bar_Width * each) / (most || 1));
    const shown = next ?? value;
    this.valueLab.text = GameUtil.formatAttrValue(id, shown);
    this.yellowBar.width = widthOf(shown);
    // Without a kept value the shown one is compared with itself, so no arrow appears.
    const { keptValue = shown } = this.data;
    this.arrowGroup.visible = shown !== keptValue;
    this.arrowImg.source = shown > keptValue ? 'arrow_up_png' : 'arrow_down_png';
    if (next !== undefined && isValAni && next !== value) {
      const rises = next > value;
      // The bar that moves first makes the change visible. On a rise red runs ahead and yellow
      // catches up; on a fall yellow shrinks at once and red follows. From 50 to 100 of 200 both
      // go from 39 to 78.
      const [first, second]: Rect[] = rises ? [this.redBar, this.yellowBar] : [this.yellowBar, this.redBar];
      this.redBar.visible = true;
      // Overrides the final width set above, because both bars must start from the old value.
      this.redBar.width = this.yellowBar.width = widthOf(value);
      Tween.get(first).to({ width: widthOf(next) }, LEAD, Ease.quadOut);
      Tween.get(second)
        .wait(LATER)
        .to({ width: widthOf(next) }, TRAIL);
    }
    this.markImg.source = PetSoulConst.WashAttrMarkTypeResMap[markType] ?? '';
    // A stamp that was cut off may have left the mark enlarged or transparent, so its normal state
    // is restored before a new one starts.
    Object.assign(this.markGroup, { scaleX: 1, scaleY: 1, alpha: 1 });
    const isGood = markType === 1 || markType === 3;
    if (isValAni && isGood) this.playSuperAni();
    this.shine.width = widthOf(shown);
    // Here isGood also serves as the loop flag: a good value keeps shining, while an ordinary one
    // that was just animated shines once.
    this.gleam(this.shine, isGood || isValAni, isGood);
    this.gleam(this.halo, markType === 1, true);
  }

  /** Shines permanently for good values, once for new ones. */
  private gleam(part: Rect, isShown: boolean, loop: boolean): void {
    part.visible = isShown;
    // Starts and ends at alpha 0, so that a loop of two 600 ms halves repeats without a jump.
    part.alpha = 0;
    if (isShown)
      Tween.get(part, { loop }).to({ alpha: 0.5 }, GLEAM, Ease.quadOut).to({ alpha: 0 }, GLEAM, Ease.quadOut);
  }

  /** Animates the mark like a stamp. */
  playSuperAni(): void {
    // The mark stays hidden for 500 ms, appears at 3.2 times its size, drops to 0.7 within 100 ms
    // and settles at 1 after another 133 ms.
    Tween.get(this.markGroup, { override: true })
      .set({ alpha: 0 })
      .wait(15 * FRAME)
      .set({ scaleX: 3.2, scaleY: 3.2, alpha: 0.5 })
      .to({ scaleX: 0.7, scaleY: 0.7, alpha: 1 }, 3 * FRAME, Ease.quadOut)
      .to({ scaleX: 1, scaleY: 1 }, 4 * FRAME, Ease.quadOut);
  }

  private showSpecial(special: number | undefined): void {
    // Tests for undefined and not for falsy, because 0 is a real grade and must be shown.
    Util.setIncludeInLayoutVisible(this.specialGroup, special !== undefined);
    if (special === undefined) return;
    showGrade(this.specialLab, this.specialSp, special);
  }
}

const GRADE_COLORS: Record<number, number> = { [-1]: 0x9a8f7d, 0: 0x6e6252, 1: 0x8a66b0, 2: 0xc5523f };
/**
 * A function, so that the words are looked up when a label is drawn and not on import.
 */
const gradeWords = () => [say('无法异化'), say('普通'), say('异化'), say('神异')];

/** Name of an awakening grade. The two highest have an effect behind it. */
export function showGrade(label: Label, effect: SkeletonAnimation, special: number): void {
  // Grades without an effect get an empty resource and skip the animation, which also clears the
  // effect of an earlier grade.
  effect.res = PetSoulConst.SpecialTypeSpResMap[special] ?? '';
  if (effect.res) effect.setAnimation(0, 'a_1', true);
  // Grades start at −1, so the index is shifted by one: −1 reads the first word and 2 the fourth.
  label.text = gradeWords()[special + 1] ?? '';
  label.textColor = GRADE_COLORS[special] ?? 0x6e6252;
}

// ---- skills

const [LOCKED, QUESTION, QUESTION_LIGHT] = [0x6c6c6c, 0x3d5969, 0xb5ab82];

export interface PetSoulInfoWashSkillItem extends PetSoulInfoWashSkillItemSkin {}
export class PetSoulInfoWashSkillItem extends ItemRenderer<SkillCell> {
  override enterStage(stage: Stage): void {
    super.enterStage(stage);
    keepReadable(this, this.levelLab);
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.addClickEvent(() => {
      const { id, state } = this.data ?? { state: SkillState.Closed };
      // Relies on the numeric order of SkillState: states beyond Locked hold no skill to describe.
      // The fallback state also ends here, before this.data is read.
      if (state > SkillState.Locked) return;
      const { type, petSoulAttrs, lockParam = 0 } = this.data;
      const params = { type, state, petSoulAttrs, lockParam };
      openWindow(Skill2Detail, { skillItemData: { id: id ?? 0, skillType: SkillDetailType.PetSoul }, params }, this);
    });
  }

  protected override dataChanged(): void {
    const { id, type, state, isLight } = this.data;
    const row = GameModules.Config.PetSoulSkillDescribeConfig?.[id];
    const isThere = state <= SkillState.Locked;
    this.bg.source = isLight ? 'panel_inset_png' : 'panel_dark_png';
    this.bg.alpha = state === SkillState.Closed ? 0.4 : 1;
    this.icon.visible = this.markImg.visible = isThere;
    this.icon.source = row?.icon ?? '';
    this.markImg.source = row?.mark ?? '';
    this.questionLab.visible = state === SkillState.Open;
    this.questionLab.textColor = isLight ? QUESTION_LIGHT : QUESTION;
    // A level is shown only for a life skill that the soul owns; if no level is found for it, 1 is
    // displayed.
    const isLife = type === SoulSkill.Life && state === SkillState.Owned;
    this.levelGroup.visible = isLife;
    this.levelLab.text = isLife ? String(model()?.getLifeSkillCfg(id)?.level ?? 1) : '';
    this.lockImg.visible = state === SkillState.Locked;
    // Greys out a locked skill and resets the tint for the other states, as the same cell may have
    // shown a locked one before.
    this.content.tint = state === SkillState.Locked ? LOCKED : CLEAR;
  }
}
