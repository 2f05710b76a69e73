/*
 * Shows what a box holds from its item id alone, listing the options without number inputs, while
 * any other item gets the plain state and an empty list.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import type { Stack } from '../../../ui/rows';
import { UseKind } from '../rows';
import { choicesOf } from './choices';

const TITLE = 30020051; // 使用道具
const CHOOSE_ONE = 30020233; // 以下道具任选其一
const BOXES = [UseKind.ChoiceBox, UseKind.SpecialArtifactBox];

export interface ItemPreviewView extends ItemPreviewViewSkin {}
/** Content of a box that the player does not own. */
export class ItemPreviewView extends BaseEuiView {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
  }

  protected override OnOpen({ id }: Stack): void {
    this.commonWin.Title = text(TITLE);
    this.itemIcon.data = { id, blockClick: true };
    const use = GameModules.Config.AssetsUseConfig?.[id];
    const isBox = !!use && BOXES.includes(use.type);
    this.currentState = isBox ? 'chooseBox' : 'normal';
    this.useDescLabel.text = text(CHOOSE_ONE);
    // The count of 0 stands for no boxes owned, and the preview flag makes every option
    // unchangeable.
    this.chooseList.dataProvider = isBox ? choicesOf(id, 0, true) : [];
  }
}
