import { Util } from '../../core/util/Util';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { LayerManager } from '../../core/view/LayerManager';
import { ArrayCollection } from '../../engine';

export interface AntiAddictionUI extends AntiAddictionUISkin {}
/** What the rules for young players are. */
export class AntiAddictionUI extends BaseEuiView {
  static override LAYER_LEVEL = LayerManager.UI_Popup;
  resList: string[] = [];

  protected override initUI(): void {
    this.name = 'AntiAddictionUI';
    this.list.dataProvider = new ArrayCollection(this.resList);
    this._AddClick(this.confirmBtn, this.CloseSelf);
  }

  protected override OnOpen(): void {
    this.commonWin.Title = Util.ConvertLanguageToText(30030085);
    this.commonWin.OnAdded(this);
    this.commonWin.notClickMask = true;
  }
}
