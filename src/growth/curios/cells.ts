/*
 * Draws curios and what belongs to them: the card on a shelf, the tile in a set, lines with
 * effects, costs and the large picture. The renderers receive their data from a list and rebuild
 * everything in `dataChanged`, while the large picture is filled by a call of `show`. Amounts
 * owned and possible upgrades are asked from the CuriosModel at that moment, so a display is only
 * as new as its last update.
 */
import { GameModules } from '../../core/modules/GameModules';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { text } from '../../core/text/words';
import { CommonUtils } from '../../core/util/CommonUtils';
import { Util } from '../../core/util/Util';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { Component, Ease, parseMarkup, Tween } from '../../engine';
import type { Stack } from '../../ui/rows';
import { GrowthTile, type TileLook } from '../../ui/tiles';
import { QualityUtil } from '../../ui/values/QualityUtil';
import { type CurioLine, LEVEL, largePicture, nameOf } from './describe';
import type { CurioProp } from './props';

/**
 * Owned amounts above this are shown as this number with a plus sign.
 */
const MANY = 100_000;

export interface CurioCard extends CurioCardSkin {}
/** A curio on its shelf. */
export class CurioCard extends ItemRenderer<CurioProp> {
  protected override dataChanged(): void {
    const { CuriosModel: model } = GameModules;
    const prop = this.data;
    const { id, isHave, config, composeNum } = prop;
    const [canStar, canLevel, canMake] = [
      model.checkCanLevelUpStar(prop),
      model.checkCanLevelUp(prop),
      model.checkCanCompose(prop),
    ];
    // A curio with all its stars shows the awake label in place of the row of stars.
    const isAwake = isHave && prop.star >= prop.maxStar;
    this.frame.source = QualityUtil.getItemQualityFrameBg(prop.quality);
    this.icon.source = ResDataPath.GetImgByID(id);
    this.nameLab.text = nameOf(id);
    // A curio that is not owned gets the style of quality 0, whatever its real quality, while the
    // frame keeps the real one.
    QualityUtil.setLabelQualityStyle(this.nameLab, isHave ? prop.quality : 0);
    Util.setGray(this.icon, !isHave);
    this.frame.alpha = isHave ? 1 : 0.5;
    this.icon.alpha = isHave ? 1 : 0.75;
    this.levelLab.text = isHave && prop.maxLv ? text(LEVEL, prop.level) : '';
    this.starRow.star = isHave && !isAwake ? prop.star : 0;
    this.starRow.visible = isHave && !isAwake && prop.maxStar > 0;
    this.awakeLab.visible = isAwake;
    // Only for curios that are not owned and can be made from pieces. A `composeNum` that is not a
    // finite number hides the bar.
    this.pieceBar.visible = !isHave && Number.isFinite(composeNum);
    this.pieceBar.maximum = composeNum;
    // The bar stops at its maximum, but the label tells the true amount: with 12 pieces of 10
    // needed, the bar stands at 10 and the label reads 12/10.
    this.pieceBar.value = Math.min(composeNum, model.held(config.pieceID));
    this.pieceBar.labelFunction = () => `${model.held(config.pieceID)}/${composeNum}`;
    this.makeGroup.visible = canMake;
    // The two marks do not compete: a possible star or composition shows the red point, and the
    // arrow for a level gives way if a star is possible too.
    this.redPoint.visible = canStar || canMake;
    this.riseImg.visible = canLevel && !canStar;
  }
}

/** A curio in a set. */
export class CurioTile extends GrowthTile<number> {
  protected override look = (id: number): TileLook => {
    // An id that the model does not find is treated like a curio that is not owned: gray and
    // without stars.
    const prop = GameModules.CuriosModel.find(id);
    return { id, gray: !prop?.isHave, stars: prop?.isHave ? prop.star : 0 };
  };
}

export interface CuriosLevelDescCell extends CuriosLevelDescCellSkin {}
/** Line with a special effect of a curio. */
export class CuriosLevelDescCell extends ItemRenderer<CurioLine> {
  protected override dataChanged(): void {
    const { titleStr = '', numstr = '', attrData, addStr = '' } = this.data;
    // Hides a part and also takes it out of the layout, so that an absent part leaves no gap.
    const show = Util.setIncludeInLayoutVisible;
    this.titleLab.text = titleStr;
    show(this.titleLab, !!titleStr);
    this.numLab.text = numstr;
    show(this.numLab, !!numstr);
    if (attrData) this.attrItem.data = attrData;
    show(this.attrItem, !!attrData);
    this.addLab.text = addStr;
    show(this.addLab, !!addStr);
  }
}

export interface CuriosCostItemIcon extends CuriosCostItemIconSkin {}
/** A cost with the amount that the player owns. */
export class CuriosCostItemIcon extends ItemRenderer<Stack> {
  protected override dataChanged(): void {
    const { id, count } = this.data;
    const held = GameModules.CuriosModel.held(id);
    const have = held > MANY ? `${CommonUtils.overLength(MANY)}+` : CommonUtils.overLength(held);
    this.itemIcon.data = { id, count: 0 };
    this.countLab.text = `${have}／${CommonUtils.overLength(count)}`;
    // Compares the real amounts, not the shortened texts. With 150,000 owned and a cost of
    // 120,000, the owned part is capped at `MANY`, yet the color is that for enough.
    this.countLab.textColor = held >= count ? 0x2f7d5b : 0xb8402f;
  }
}

const [RISE, HALF] = [10, 1300];

export interface CurioStand extends CurioStandSkin {}
/** Large floating picture of a curio. */
export class CurioStand extends Component {
  show(prop: CurioProp): void {
    this.icon.source = largePicture(prop.id);
    this.nameLab.text = nameOf(prop.id);
    QualityUtil.setLabelQualityStyle(this.nameLab, prop.quality);
    this.qualityImg.source = ResDataPath.GetQualityIconBg(prop.quality);
    this.levelLab.text = prop.isHave && prop.maxLv ? text(LEVEL, prop.level) : '';
    // Reads the text back, so it has to follow the line that sets it.
    Util.setIncludeInLayoutVisible(this.levelLab, !!this.levelLab.text);
    this.descLab.textFlow = parseMarkup(text(prop.config.introduction));
    this.starRow.star = prop.star;
    this.starRow.visible = prop.maxStar > 0;
    this.specialGroup.visible = prop.isSpecial;
    Util.setGray(this.thing, !prop.isHave);
    // A redrawn window does not interrupt the movement.
    if (Tween.hasTweens(this.icon)) return;
    // Each loop starts and ends at offset 0, so it repeats without a jump, every 2600 ms.
    Tween.get(this.icon, { loop: true })
      .set({ anchorOffsetY: 0 })
      .to({ anchorOffsetY: RISE }, HALF, Ease.sineInOut)
      .to({ anchorOffsetY: 0 }, HALF, Ease.sineInOut);
  }
}
