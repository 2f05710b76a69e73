import { GameModules } from '../../core/modules/GameModules';
import { Util } from '../../core/util/Util';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { LayerManager } from '../../core/view/LayerManager';
import type { Stack } from '../../ui/neighbours';
import { GameUtil } from '../../ui/values/GameUtil';

const [TITLE, EMPTY, TOO_LONG] = [30031502, 30032777, 30031520];
const SYSTEM = 10010;
const MOST = 6;

const cost = (): Stack | undefined =>
  (GameModules.Config as unknown as { ConstConfig?: { changeNameCost?: Stack } }).ConstConfig?.changeNameCost;

export interface RenameView extends RenameViewSkin {}
/** Gives the player another name, for a price. */
export class RenameView extends BaseEuiView {
  static override LAYER_LEVEL = LayerManager.UI_Popup;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddClick(this.cancelBtn, this.CloseSelf);
    this._AddClick(this.sureBtn, this.rename);
  }

  protected override OnOpen(): void {
    this.commonWin.OnAdded(this);
    this.commonWin.Title = Util.ConvertLanguageToText(TITLE);
    const price = cost();
    this.costItem.visible = !!price;
    if (price) this.costItem.setPropData(price);
  }

  private rename(): void {
    const price = cost();
    const name = this.nameInput.text;
    if (!GameModules.UnlockSystem.isSystemUnlockTip(SYSTEM)) return;
    if (price && !GameModules.ItemModel.checkItemEnough(price.id, price.count)) return;
    if (!name.trim()) GameModules.UserTips.showTipsByLangId(EMPTY);
    else if (name.length > MOST) GameModules.UserTips.showTipsByLangId(TOO_LONG);
    else
      void GameUtil.secCheck(name, 'user_info', () =>
        GameModules.SettingModel.sendRename(name, () => this.CloseSelf()),
      );
  }
}
