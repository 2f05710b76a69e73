/*
 * Offers three mutually exclusive choices for how many players the map displays. Tapping a box
 * only changes the local selection; the confirm button hands it to the scene's crowd and closes
 * the window.
 */
import { text } from '../../../core/text/words';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ShowRoles } from '../map/Crowd';
import type { DungeonMapRaid } from '../map/DungeonMapRaid';
import { dungeonScene } from '../scene';

const TITLE = 30036964; // 显示设置

export interface DungeonSettingView extends DungeonSettingViewSkin {}
/** Setting for the number of displayed players. */
export class DungeonSettingView extends BaseEuiView {
  private selectSetting: number | undefined;

  private get scene(): DungeonMapRaid | undefined {
    return dungeonScene() as DungeonMapRaid | undefined;
  }

  protected override initUI(): void {
    this._AddClick(this.checkBoxHigh, () => this.choose(ShowRoles.All));
    this._AddClick(this.checkBoxLow, () => this.choose(ShowRoles.Few));
    this._AddClick(this.checkBoxBalanced, () => this.choose(ShowRoles.Balanced));
    this._AddClick(this.btnConfrim, () => {
      // Compares with undefined explicitly, so a setting whose value is 0 would still be applied.
      // Without a scene nothing is applied, yet the window closes.
      if (this.selectSetting !== undefined) this.scene?.crowd.SetShowRoleSetting(this.selectSetting);
      this.CloseSelf();
    });
  }

  protected override OnOpen(): void {
    this.commonWin.Title = text(TITLE);
    // The crowd's current setting wins over an unconfirmed choice from an earlier opening, which
    // serves only when there is no scene.
    this.choose(this.scene?.crowd.showRoleSetting ?? this.selectSetting);
  }

  /**
   * Sets all three boxes from one value, so at most one is ticked; undefined clears them all.
   */
  private choose(setting: number | undefined): void {
    this.selectSetting = setting;
    this.checkBoxHigh.selected = setting === ShowRoles.All;
    this.checkBoxLow.selected = setting === ShowRoles.Few;
    this.checkBoxBalanced.selected = setting === ShowRoles.Balanced;
  }
}
