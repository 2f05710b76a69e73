/*
 * Draws the rows of the journey: events with their gains, the attributes of the character, and the
 * changes that float above them. An event row passes its gain groups to a nested list, whose cells
 * pass the single gains to another. Attribute rows and floating changes share one row type, but
 * val is a total in the first and a difference in the second. The animated cells remove their
 * tweens when they are detached.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { TextFlowUtils } from '../../../core/text/TextFlowUtils';
import { text } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { Tween } from '../../../engine';
import { type AttrValue, attrName, showLevel, signed } from '../parts/attributes';
import { GainKind } from '../tables';
import { ATTRIBUTE_GAINS, ENTRY_GAINS } from '../texts';
import { type GainGroup, parseDesc, parseReward, type StoryRow, told } from './story';

export interface RebornSimTourEventAttrItem extends RebornSimTourEventAttrItemSkin {}
export class RebornSimTourEventAttrItem extends ItemRenderer<GainGroup['gains'][number]> {
  protected override dataChanged(): void {
    if (!this.data) return;
    const { type, id, value } = this.data;
    // An entry has only a name, which is underlined, so the value is cleared in case the cell
    // showed an attribute before.
    if (type === GainKind.Entry) {
      const name = text(GameModules.Config.RebornSimAdvEntryConfig?.[id]?.name ?? 0);
      this.nameLab.textFlow = TextFlowUtils.generateTextFlow(`<u>${name}</u>`);
      this.valueLab.text = '';
    } else {
      this.nameLab.text = attrName(id);
      this.valueLab.text = signed(value);
    }
  }
}

export interface RebornSimTourEventContentItem extends RebornSimTourEventContentItemSkin {}
export class RebornSimTourEventContentItem extends ItemRenderer<GainGroup> {
  protected override dataChanged(): void {
    if (!this.data) return;
    this.titleLab.text = text(this.data.type === GainKind.Attribute ? ATTRIBUTE_GAINS : ENTRY_GAINS);
    this.list.updateData(this.data.gains);
  }
}

export interface RebornSimTourItem extends RebornSimTourItemSkin {}
/** An event of the life's story. */
export class RebornSimTourItem extends ItemRenderer<StoryRow> {
  parseDesc = (): string => (this.data ? parseDesc(this.data) : '');
  parseReward = (): GainGroup[] => (this.data ? parseReward(this.data) : []);

  protected override dataChanged(): void {
    if (!this.data) return;
    this.descLab.text = this.parseDesc();
    // An event without a chosen option looks up row 0. If no row or name is found, the label is
    // emptied and takes no space in the layout.
    const row = GameModules.Config.RebornSimEventButtonConfig?.[this.data.option ?? 0];
    const option = row && told(row, 'name');
    this.optionLab.text = option ? `「${option}」` : '';
    Util.setIncludeInLayoutVisible(this.optionLab, !!option);
    const gains = this.parseReward();
    this.gainList.updateData(gains);
    Util.setIncludeInLayoutVisible(this.gainList, gains.length > 0);
    // The state separates finished events from the one still waiting.
    this.currentState = this.data.isFinish ? 'past' : 'now';
  }
}

export interface AttrRow extends AttrValue {
  attrName: string;
  lv: number;
}

export interface RebornSimToruAttrItem extends RebornSimToruAttrItemSkin {}
/** An attribute of the character, with an animation when it changes. */
export class RebornSimToruAttrItem extends ItemRenderer<AttrRow> {
  /**
   * The value last drawn in this cell, kept as a copy of type and number to compare with the next
   * data.
   */
  private shown: AttrValue | undefined;

  protected override dataChanged(): void {
    if (!this.data) return;
    const { type, val } = this.data;
    // Animates only if the cell showed the same attribute before with another value. First data,
    // or a switch to another attribute, appears without movement.
    if (this.shown?.type === type && this.shown.val !== val) this.setUpAnim(val - this.shown.val);
    this.shown = { type, val };
    this.nameLab.text = this.data.attrName;
    this.valueLab.text = String(val);
    const hasLevel = showLevel(this.levelLab, this.levelImg, this.data);
    this.levelLab.visible = this.levelImg.visible = hasLevel;
  }

  /**
   * The sign picks the colour, green for a rise and red for a loss. The value swells and shrinks
   * within 300 ms, and the normal colour returns 500 ms later.
   */
  private setUpAnim(change: number): void {
    this.valueLab.textColor = change > 0 ? 0x0ca53b : 0xd64e4e;
    // Replaces a running animation, so quick changes do not pull the scale in two directions.
    Tween.get(this.valueLab, { override: true })
      .to({ scaleX: 1.35, scaleY: 1.35 }, 130)
      .to({ scaleX: 1, scaleY: 1 }, 170)
      .wait(500)
      .call(() => {
        this.valueLab.textColor = 0x2f2a24;
      });
  }

  protected override detached(): void {
    super.detached();
    Tween.removeTweens(this.valueLab);
    // The tween may have been cut off while enlarged, so the size is reset for the next use of the
    // cell.
    this.valueLab.scaleX = this.valueLab.scaleY = 1;
  }
}

export interface RebornSimToruBigTipAttrItem extends RebornSimToruBigTipAttrItemSkin {}
/** A gained or lost value that floats over the journey and fades out. */
export class RebornSimToruBigTipAttrItem extends ItemRenderer<AttrRow> {
  protected override dataChanged(): void {
    if (!this.data) return;
    // Here val is the change itself; rows without a change are filtered out before they reach this
    // list.
    const isRise = this.data.val > 0;
    this.currentState = isRise ? 'attrUp' : 'attrDown';
    this.nameLab.text = this.data.attrName;
    this.valueLab.text = signed(this.data.val);
    this.effSp.res = isRise ? 'sp_ui_wenzixiuxian_ts' : 'sp_ui_wenzixiuxian_xj';
    this.effSp.setAnimation(0, 'a_1', false);
    this.play(isRise);
  }

  private play(isRise: boolean): void {
    const { contentGr: target } = this;
    const to = (scale: number) => ({ scaleX: scale, scaleY: scale });
    // New data can arrive during an animation, so the old tweens go first and the scale and
    // opacity start afresh.
    Tween.removeTweens(target);
    Object.assign(target, { ...to(0), alpha: 1 });
    const grow = Tween.get(target).wait(100);
    // Both branches take 333.3 ms, a rise with an overshoot to 1.1 and a loss without one, so the
    // steps after them start at the same time.
    if (isRise) grow.to(to(1.1), 200).to(to(0.95), 133.3);
    else grow.to(to(0.95), 333.3);
    grow.to(to(1), 133.3).to(to(1.1), 500);
    // A second tween on the same target runs alongside the first. The fade starts at 100 + 333.3 +
    // 133.3 = 566.7 ms, together with the last growth, and both end at about 1067 ms, when the
    // panel hides the list.
    Tween.get(target).wait(566.7).to({ alpha: 0 }, 500);
  }

  protected override detached(): void {
    super.detached();
    Tween.removeTweens(this.contentGr);
  }
}
