import { GameModules } from '../../core/modules/GameModules';
import { Util } from '../../core/util/Util';
import { BaseEuiView, WindowHelpId } from '../../core/view/BaseEuiView';
import { LayerManager } from '../../core/view/LayerManager';
import type { DisplayObject } from '../../engine';
import { GameUtil } from '../../ui/values/GameUtil';
import { TabView } from '../../ui/window';
import { PresetBattlePanel } from './PresetBattlePanel';
import { PresetSwitchPanel } from './PresetSwitchPanel';

const SYSTEM = 123;
const [RENAME, EMPTY, TOO_LONG] = [30031502, 30032777, 30096009];

type Tab = number | typeof PresetSwitchPanel | typeof PresetBattlePanel;

export interface PresetMainView extends PresetMainViewSkin {}
/** The plans of the player, and where he fights with them. */
export class PresetMainView extends BaseEuiView {
  static override LAYER_LEVEL = LayerManager.UI_Popup;
  static override IS_FULL = true;

  static override openCheck(showTip = true): boolean {
    return GameModules.UnlockSystem.isSystemUnlockTip(SYSTEM, showTip);
  }

  protected override OnOpen(tab: Tab = 0, ...tabArguments: unknown[][]): void {
    this.commonWin.SetTabView([PresetSwitchPanel, PresetBattlePanel].map((page) => TabView.CreateTabViewData(page)));
    this.commonWin.OnAdded(this, tab, tabArguments);
  }

  protected override OnResume(tab: Tab = 0): void {
    this.SetTableIndex(typeof tab === 'number' ? tab : this.commonWin.FindElementIndexByClass(tab));
  }

  GetGuideTarget(): Record<number, DisplayObject | undefined> {
    return { 1: this.commonWin.childrenTabBar?.getElementAt(1) };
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
