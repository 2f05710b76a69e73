import { GameModules } from '../../core/modules/GameModules';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import type { Equip } from './EquipModel';

export interface EquipObtainView extends EquipObtainViewSkin {}
/** Shows a received piece, which is equipped when the window closes. */
export class EquipObtainView extends BaseEuiView {
  private confirm: (() => void) | undefined;

  protected override initUI(): void {
    this._AddClick(this.confirmBtn, () => {
      GameModules.SoundManager?.PlayEffect('effect_equip_mp3');
      this.confirm?.();
      this.CloseSelf();
    });
  }

  protected override OnOpen(equip: Equip, confirm?: () => void): void {
    this.confirm = confirm;
    this.infoPanel.setData(equip, false);
  }
}
