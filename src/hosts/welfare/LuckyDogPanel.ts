/*
 * Offers a gift once to players who pass the level, server day and region checks in openCheck. A
 * tap on the button claims it under a negative item id and closes the window without waiting for
 * the reply.
 */
import { GameModules } from '../../core/modules/GameModules';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { AppInfo } from '../../launcher/app/AppInfo';
import { GameServer } from '../../net/clock/GameServer';
import { rewards } from './calendars';
import { level } from './HostWindow';
import { isLucky } from './luck';

const TAKEN = -22;

export interface LuckyDogPanel extends LuckyDogPanelSkin {}
/** A gift for new players outside of China. The window opens automatically at a certain level. */
export class LuckyDogPanel extends BaseEuiView {
  static override openCheck = (): boolean =>
    !AppInfo.inChina && isLucky(level(), GameServer.serverOpenDay) && !GameModules.FuliModel.isLuckyDogRewardGet();

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddClick(this.getBtn, () => {
      // Asked again at the tap, so a gift already counted is not requested twice. The window
      // closes either way.
      if (!GameModules.FuliModel.isLuckyDogRewardGet()) GameModules.PlayerInfoModel.sendItemReward(TAKEN);
      this.CloseSelf();
    });
  }

  protected override OnOpen(): void {
    this.list.updateData(rewards().whoIsTheLuckyDog ?? []);
  }
}
