/*
 * Fills one option of a choice box from its data: item, name, number input and the marks for
 * owned, awake or complete, hiding whatever does not apply.
 */
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { Util } from '../../../core/util/Util';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import type { Choice } from './choices';

export interface ChooseItemIcon extends ChooseItemIconSkin {}
/** Option of a box, with the chosen number. */
export class ChooseItemIcon extends ItemRenderer<Choice> {
  protected override dataChanged(): void {
    const { itemData, maxNum, canChange, nowNum = 0, isShowHave, isShowAwake, isShowMaxStar } = this.data;
    this.itemIcon.data = itemData;
    this.nameLabel.text = ResDataPath.GetItemNameById(itemData.id);
    Util.setIncludeInLayoutVisible(this.numInput, canChange);
    // nowNum falls back to 0 for an untouched option, while a number stored in the data is shown
    // again when the cell is redrawn.
    this.numInput.data = { initNum: nowNum, minNum: 0, maxNum, isDark: true, isHideMaxMinBtn: true };
    Util.setIncludeInLayoutVisible(this.haveGroup, isShowHave);
    Util.setIncludeInLayoutVisible(this.awakeGroup, isShowAwake);
    Util.setIncludeInLayoutVisible(this.maxStarGroup, isShowMaxStar);
  }
}
