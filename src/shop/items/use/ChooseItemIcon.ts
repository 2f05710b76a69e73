import { ResDataPath } from '../../../core/resources/ResDataPath';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import type { Choice } from './choices';

export interface ChooseItemIcon extends ChooseItemIconSkin {}
/** Option of a box, with the chosen number. */
export class ChooseItemIcon extends ItemRenderer<Choice> {
  protected override dataChanged(): void {
    const { itemData, maxNum, canChange, nowNum = 0, isShowHave, isShowAwake, isShowMaxStar } = this.data;
    this.itemIcon.data = itemData;
    this.nameLabel.text = ResDataPath.GetItemNameById(itemData.id);
    this.numInput.visible = this.numInput.includeInLayout = canChange;
    this.numInput.data = { initNum: nowNum, minNum: 0, maxNum, isDark: true, isHideMaxMinBtn: true };
    this.haveGroup.visible = isShowHave;
    this.awakeGroup.visible = isShowAwake;
    this.maxStarGroup.visible = isShowMaxStar;
  }
}
