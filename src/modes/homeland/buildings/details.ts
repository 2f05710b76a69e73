/*
 * Draws the rows of the building detail window and the bubble that explains the production bonus.
 * Most of the classes are renderers that turn one prepared data object into labels, stars, icons
 * or a bar, and leave the calculation to whoever fills the list. The bubble is different: it reads
 * the practical level and its config rows itself, then builds its own lines. A row can open the
 * bubble and passes its button as the anchor. In rows with two sides, an undefined right value
 * means that there is no next step to compare with.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { text } from '../../../core/text/words';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import type { DisplayObject } from '../../../engine';
import { BubbleView } from '../../../ui/popups/bubbles/BubbleView';
import { CommonDescPop } from '../../../ui/popups/bubbles/CommonDescPop';
import { openWindow } from '../../../ui/windows';
import { BuildingAttr } from '../HomelandConst';
import { starList } from '../rules';
import type { BuildingLine } from './starTable';

const LEVEL = 30107126; // 实用{0}级
const AT_TOP = 30107127; // 已至最高
const OUTPUT = 30107130; // 产量加成

export interface HomelandBuildingDetailItem extends HomelandBuildingDetailItemSkin {}
/** A row with stars, attributes or production. */
export class HomelandBuildingDetailItem extends ItemRenderer<BuildingLine> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.nameLab.touchEnabled = true;
    this.nameLab.addClickEvent(this.onClickAttr, this);
    this.tipsBtn.addClickEvent(() => openWindow('HomelandBuildingDetailTipsPanel', this.tipsBtn));
  }

  protected override dataChanged(): void {
    const { name, left = '', right, leftStar, rightStar, isHead, hasTips } = this.data;
    this.nameLab.text = name;
    this.leftLab.text = left;
    this.rightLab.text = right ?? '';
    this.headImg.visible = !!isHead;
    this.tipsBtn.visible = !!hasTips;
    // Compares with undefined, because 0 stars on the right is a real value and still needs the
    // arrow.
    this.arrowImg.visible = right !== undefined || rightStar !== undefined;
    for (const [list, star] of [
      [this.leftStars, leftStar],
      [this.rightStars, rightStar],
    ] as const) {
      // Hides the stars on a side that has none. Without this, a renderer that gets new data would
      // go on showing the stars of its former row.
      list.visible = star !== undefined;
      if (star !== undefined) list.updateData(starList(star));
    }
  }

  private onClickAttr(): void {
    // A line without an attribute looks up key 0. If the table has no such row, the tap does
    // nothing.
    const row = GameModules.Config.AttrConfig?.[this.data.attrId ?? 0];
    if (row) CommonDescPop.show({ descText: text(row.desc), bindNode: this.nameLab });
  }
}

export interface HomelandBuildingAttrItem extends HomelandBuildingAttrItemSkin {}
/** An attribute that does not depend on stars. */
export class HomelandBuildingAttrItem extends ItemRenderer<{ name: string; val: string }> {
  protected override dataChanged(): void {
    this.nameLab.text = this.data.name;
    this.valLab.text = this.data.val;
  }
}

export interface HomelandPlaceTag extends HomelandPlaceTagSkin {}
/** Shows whether a building is placed on land or water. */
export class HomelandPlaceTag extends ItemRenderer<string> {
  protected override dataChanged(): void {
    this.typeImg.source = this.data;
  }
}

export interface BondMember {
  id: number;
  isUnlock: boolean;
  /**
   * May be greater than progMax; the bar is then full, while its label shows the real number.
   */
  progVal: number;
  progMax: number;
}

export interface HomelandBuildingDetailRsnItem extends HomelandBuildingDetailRsnItemSkin {}
/** A building of the same bond. */
export class HomelandBuildingDetailRsnItem extends ItemRenderer<BondMember> {
  protected override dataChanged(): void {
    const { id, isUnlock, progVal, progMax } = this.data;
    this.itemIcon.data = { id, count: 0, blockClick: true };
    this.itemIcon.tint = isUnlock ? 0xffffff : 0x9a9a9a;
    // The lock and the bar share one condition: progress matters only until the building is
    // unlocked.
    this.lockImg.visible = this.pieceBar.visible = !isUnlock;
    // Set before the value, so that the bar jumps to it and does not slide from the value of the
    // former building.
    this.pieceBar.slideDuration = 0;
    // At least 1, so that the bar has a range even when progMax is 0.
    this.pieceBar.maximum = Math.max(1, progMax);
    // Only the fill is limited. With 12 of 10, the bar stands at 10 and the label reads 12/10.
    this.pieceBar.value = Math.min(progVal, progMax);
    this.pieceBar.labelFunction = () => `${progVal}/${progMax}`;
  }
}

interface BonusLine {
  name: string;
  leftTxt: string;
  rightTxt?: string;
}

export interface HomelandBuildingDetailTipsItem extends HomelandBuildingDetailTipsItemSkin {}
/** Production bonus for a material. */
export class HomelandBuildingDetailTipsItem extends ItemRenderer<BonusLine> {
  protected override dataChanged(): void {
    const { name, leftTxt, rightTxt } = this.data;
    this.nameLab.text = name;
    this.leftLab.text = leftTxt;
    this.rightLab.text = rightTxt ?? '';
    this.arrowImg.visible = rightTxt !== undefined;
  }
}

/**
 * The tables store hundredths of a percent: 1250 becomes 12.5%. A material without a bonus becomes
 * 0%.
 */
const percent = (bonus = 0): string => `${bonus / 100}%`;

export interface HomelandBuildingDetailTipsPanel extends HomelandBuildingDetailTipsPanelSkin {}
/** Explains the production bonus of practical decorations. */
export class HomelandBuildingDetailTipsPanel extends BubbleView {
  protected override OnOpen(anchor: DisplayObject | null = null): void {
    const model = GameModules.HomelandModel;
    const rows = GameModules.Config.HomelandPracticalityConfig;
    const level = model.getPractivalLv();
    // The row of the current level holds the value needed to complete it. If there is no following
    // row, the level is the highest one.
    const [now, next] = [rows?.[level], rows?.[level + 1]];
    const value = model.getBuildingAttr(BuildingAttr.PRACTICAL);
    this.levelLab.text = text(LEVEL, level);
    this.bar.slideDuration = 0;
    this.bar.maximum = 100;
    // Progress in percent: 30 of 120 gives 25, and anything beyond the goal stays at 100. At the
    // highest level the bar is full. If there is a next level but the current row has no value or
    // 0, the bar is empty, which also avoids a division by zero.
    this.bar.value = next && now?.value ? Math.min(100, (100 * value) / now.value) : next ? 0 : 100;
    this.bar.labelFunction = () => (next ? `${value}/${now?.value ?? 0}` : text(AT_TOP));
    this.list.updateData(
      Object.keys((next ?? now)?.materialUp ?? {}).map((id): BonusLine => {
        const building = Number(id);
        return {
          name: `${ResDataPath.GetItemNameById(building)}${text(OUTPUT)}`,
          leftTxt: percent(now?.materialUp?.[building]),
          ...(next && { rightTxt: percent(next.materialUp?.[building]) }),
        };
      }),
    );
    this.placeAt(anchor);
  }
}
