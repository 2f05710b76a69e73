import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { LayerManager } from '../../core/view/LayerManager';
import type { Equip } from './EquipModel';

export interface EquipObtainView extends EquipObtainViewSkin {}
/** A piece that the player gets and puts on at once. */
export class EquipObtainView extends BaseEuiView {
  static override LAYER_LEVEL = LayerManager.UI_Popup;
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
    this.commonWin.OnAdded(this);
    this.commonWin.Title = say('获得装备');
    this.infoPanel.setData(equip, false);
  }
}
