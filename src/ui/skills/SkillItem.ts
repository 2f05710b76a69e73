/*
 * Draws a skill as an icon cell and opens its description on a tap. When the data change, the cell
 * is reset to a question mark, then filled with the picture, text and name that `lookOf` finds for
 * the kind of skill, and then given its state marks such as lock, level and selection. The reset
 * matters because a cell can receive new data several times. A tap leads to a detail window or,
 * for mount skills, to a bubble with attribute values, placed at this cell.
 */
import { GameConst } from '../../core/constants/GameConst';
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { type Stage, TouchEvent, Tween } from '../../engine';
import { PopupTipsPanel } from '../popups/bubbles/PopupTipsPanel';
import { keepReadable } from '../readable';
import { percent } from '../values/percent';
import { QualityUtil } from '../values/QualityUtil';
import { openWindow } from '../windows';
import { lookOf, SkillDetailType, type SkillItemData } from './kinds';
import { Skill2Detail, SkillDetailSub } from './SkillDetail';

const LOCKED = 0x817b7b;
const WHITE = 0xffffff;
/** Duration of the entrance animation in ms. */
const APPEARS = 200;
/**
 * Picture for each value of `data.tag`. Any other value, or none, hides the tag.
 */
const TAGS: Record<number, string> = { 1: 'common_bm_jnjx', 2: 'common_bm_jnzd' };

export interface SkillItem extends SkillItemSkin {}

/** Icon of a skill of any kind. */
export class SkillItem extends ItemRenderer<SkillItemData> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    // `tapEvent` is read once here, so a subclass changes the event by overriding the getter,
    // which has to give the same result throughout.
    this.addEventListener(this.tapEvent, this.onClickItem, this);
  }

  override enterStage(stage: Stage): void {
    super.enterStage(stage);
    keepReadable(this, this.labLevel, this.labSkillIcon, this.labTip, this.labName);
  }

  protected get tapEvent(): string {
    return TouchEvent.TAP;
  }

  protected override dataChanged(): void {
    const { data } = this;
    // An empty cell shows the lock instead of the question mark. It returns early because
    // everything below reads from `data`.
    if (!data) {
      this.showQueationMark(false);
      this.showLockIcon(true);
      return;
    }
    this.init();
    if (data.quality) this.imgFrame.source = QualityUtil.getSkillQualityFrameBg(data.quality);
    // Must come before `updateUI`, which hides the frame again for pictures that already contain
    // one.
    this.imgFrame.visible = !!data.quality;
    this.updateUI();
    this.imgFrame.tint = this.imgSkillIcon.tint = data.isLock ? LOCKED : WHITE;
    // `init` has hidden the lock, so it is set again here from the data.
    this.showLockIcon(!!data.isLock);
    this.imgNew.visible = !!data.isNew;
    this.imgUpArrow0.visible = !!data.isUpArrow0;
    this.imgUpArrow1.visible = !!data.isUpArrow1;
    // Level 0 counts as no level and hides the group.
    this.levelGroup.visible = !!data.showLevel;
    this.labLevel.text = String(data.showLevel ?? '');
    this.imgSelect.visible = !!data.isSelect;
    const tag = TAGS[data.tag ?? 0];
    this.imgTag.visible = !!tag;
    if (tag) this.imgTag.source = tag;
    this.labTip.visible = !!data.tipLab;
    this.labTip.text = data.tipLab ?? '';
  }

  /** Shows an unknown skill as a question mark. */
  init(): void {
    this.showQueationMark(true);
    this.showLockIcon(false);
    const { imgSkillIcon, labSkillIcon, labName, imgType, cpImg, lightSp } = this;
    // Hides what the previous skill may have shown, since `updateUI` mostly switches parts on.
    for (const part of [imgSkillIcon, labSkillIcon, labName, imgType, cpImg, lightSp]) part.visible = false;
    // Undoes `initAni`, so a cell whose data change after that call is visible at once.
    this.alpha = 1;
  }

  updateUI(): void {
    const { data } = this;
    const look = lookOf(data);
    // For an unknown skill the question mark from `init` stays. It disappears only when an icon or
    // a text is shown.
    if (!look) return;
    if (look.icon) this.showSkillIcon(look.icon);
    if (look.text) this.showLabSkillIcon(text(look.text), data.quality ?? 1);
    if (look.typeIcon) this.showTypeIcon(look.typeIcon);
    if (look.noFrame) this.imgFrame.visible = false;
    this.cpImg.visible = !!look.combo;
    // The name needs both the flag in the data and a text id in the look. Talents, for example,
    // have no name in theirs.
    if (!data.isShowName || !look.name) return;
    this.labName.visible = true;
    this.labName.text = text(look.name);
    QualityUtil.setLabelQualityStyle(this.labName, data.quality ?? 1);
  }

  /** Prepares the entrance animation, for lists that show their cells one by one. */
  initAni(): void {
    this.alpha = 0;
  }

  /**
   * Fades the cell in from its current opacity, which is 0 after `initAni`, and then calls `done`
   * if there is one.
   */
  startAni(done?: () => void): void {
    Tween.get(this, { override: true })
      .to({ alpha: 1 }, APPEARS)
      .call(() => done?.());
  }

  showSkillIcon(picture: string): void {
    this.imgSkillIcon.visible = true;
    this.imgSkillIcon.source = picture;
    this.showQueationMark(false);
  }

  /**
   * The parameter hides the imported `text` function, so callers pass the finished string and not
   * a text id.
   */
  showLabSkillIcon(text: string, quality: number): void {
    this.labSkillIcon.visible = true;
    this.labSkillIcon.text = text;
    this.labSkillIcon.strokeColor = GameConst.QUAILTY_STROKE_COLOR[quality];
    this.showQueationMark(false);
  }

  showTypeIcon(picture: string): void {
    this.imgType.visible = true;
    this.imgType.source = picture;
  }

  showQueationMark(shown: boolean): void {
    this.imgQuestion.visible = shown;
  }

  showLockIcon(shown: boolean): void {
    this.imgLock.visible = shown;
  }

  /**
   * The light is visible for a single pass of the animation. The promise resolves after it has
   * been hidden again, so callers can wait for the end.
   */
  async playLightSpine(): Promise<void> {
    this.lightSp.visible = true;
    await this.lightSp.setAnimation(0, 'a_1', false).waitPlayEnd();
    this.lightSp.visible = false;
  }

  /**
   * Uses the same conditions as the check in `onClickItem`. For cells that react to another event,
   * it is always false.
   */
  protected override get ignoresTaps(): boolean {
    return this.tapEvent === TouchEvent.TAP && (!this.data || !!this.data.blockClick);
  }

  protected onClickItem(): void {
    const { data } = this;
    if (!data || data.blockClick) return;
    // The id of a mount skill is an attribute id, for which the detail window has no description.
    // `SkillDetailSub` is a class of its own, so it can be open on top of a `Skill2Detail`.
    if (data.skillType === SkillDetailType.Mount) this.showMountSkill();
    else openWindow(data.isOpenSubView ? SkillDetailSub : Skill2Detail, { skillItemData: data }, this);
  }

  private showMountSkill(): void {
    const { id, quality = 0, showLevel = 0 } = this.data;
    if (id <= 0) return;
    // Looks up id, quality and level in turn. If one of them is missing, the bubble still opens
    // with name and level, but without attribute lines.
    const { attrs = {} } = GameModules.Config.SwordPassiveSkillConfig?.[id]?.[quality]?.[showLevel] ?? {};
    const lines = Object.entries(attrs).map(
      ([attribute, value]) => `${Util.parseAttrName(Number(attribute))} +${percent(value, 2)}\n`,
    );
    const level = text(30020021, showLevel); // {0}级
    openWindow(PopupTipsPanel, Util.parseAttrName(id), level, lines.join(''), this);
  }
}

export class SkillItem1 extends SkillItem {}

/** Reacts when the finger is released, for places where the tap event is used otherwise. */
export class SkillItem2 extends SkillItem {
  /**
   * This also turns `ignoresTaps` off, but `onClickItem` still does nothing for cells that are
   * empty or have `blockClick` set.
   */
  protected override get tapEvent(): string {
    return TouchEvent.END;
  }
}

/** Static cell without data. */
export class SkillShowItem extends ItemRenderer {
  protected override dataChanged(): void {}
}
