import { GameModules } from '../../core/modules/GameModules';
import { Util } from '../../core/util/Util';
import { BaseEuiView, WindowHelpId } from '../../core/view/BaseEuiView';
import { LayerManager } from '../../core/view/LayerManager';
import { GameUtil } from '../../ui/values/GameUtil';
import { type SystemPage, SystemWindow } from '../../ui/window';
import { PresetBattlePanel } from './PresetBattlePanel';
import { PresetSwitchPanel } from './PresetSwitchPanel';

const [RENAME, EMPTY, TOO_LONG] = [30031502, 30032777, 30096009];

/** The plans of the player, and where he fights with them. */
export class PresetMainView extends SystemWindow {
  static override SYSTEM = 123;

  protected override pages(): SystemPage[] {
    return [{ page: PresetSwitchPanel }, { page: PresetBattlePanel, guide: 1 }];
  }
}
WindowHelpId(105)(PresetMainView);

export interface PresetRenameView extends PresetRenameViewSkin {}
/** Gives a plan another name. */
export class PresetRenameView extends BaseEuiView {
  static override LAYER_LEVEL = LayerManager.UI_Popup;
  private most = 0;
  private done: ((name: string) => void) | undefined;

  protected override initUI(): void {
    this._AddClick(this.cancelBtn, this.CloseSelf);
    this._AddClick(this.sureBtn, this.rename);
  }

  protected override OnOpen(_plan: number, name: string, most: number, done: (name: string) => void): void {
    Object.assign(this, { most, done });
    this.commonWin.OnAdded(this);
    this.commonWin.Title = Util.ConvertLanguageToText(RENAME);
    this.nameInput.text = name;
  }

  private rename(): void {
    const name = this.nameInput.text;
    if (!name.replace(/\s/g, '')) GameModules.UserTips?.showTipsByLangId(EMPTY);
    else if (this.most > 0 && name.length > this.most) GameModules.UserTips?.showTipsByLangId(TOO_LONG);
    else
      void GameUtil.secCheck(name, 'user_info', () => {
        this.done?.(name);
        this.CloseSelf();
      });
  }
}
