import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import type { Equip } from './EquipModel';

export interface EquipObtainView extends EquipObtainViewSkin {}
/** Shows a received piece. With `confirm`, the button puts it on; otherwise it is worn already. */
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
    this.confirmBtn.label = confirm ? say('穿戴') : say('确定');
    this.infoPanel.setData(equip, false);
  }
}
