import { GameModules } from '../../core/modules/GameModules';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { LayerManager } from '../../core/view/LayerManager';
import { TabView } from '../../ui/window';
import { FormationEnchantView } from './FormationEnchantView';
import { FormationMainView } from './FormationMainView';

const SYSTEM = 201;

export interface FormationMainWin extends FormationMainWinSkin {}
/** The wings of the player. */
export class FormationMainWin extends BaseEuiView {
  static override LAYER_LEVEL = LayerManager.UI_Popup;
  static override IS_FULL = true;

  static override openCheck(showTip = true): boolean {
    return GameModules.UnlockSystem.isSystemUnlockTip(SYSTEM, showTip);
  }

  protected override OnOpen(index = 0, tabArguments: readonly (readonly unknown[])[] = []): void {
    this.commonWin.SetTabView([
      TabView.CreateTabViewData(FormationMainView),
      TabView.CreateTabViewData(FormationEnchantView, { notShow: !FormationEnchantView.openCheck(false) }),
    ]);
    this.commonWin.OnAdded(this, index, tabArguments);
  }

  protected override OnResume(index = 0): void {
    this.SetTableIndex(index);
  }
}
