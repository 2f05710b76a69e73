/*
 * Shows two lists of waiting goods, read from the model on opening and again whenever the offline
 * reward event arrives. The button requests the goods through the model and closes the window.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';

const TITLE = 30031995; // 离线收成
/**
 * Heights of a group when both lists are shown and when one has the space to itself.
 */
const [HALF, WHOLE] = [312, 634];

export interface LandCuriosRewardPanel extends LandCuriosRewardPanelSkin {}
/** Rewards of the privilege card's automatic actions, and goods returned after thefts. */
export class LandCuriosRewardPanel extends BaseEuiView {
  protected override initUI(): void {
    this._AddClick(this.getBtn, () => {
      // One request serves both lists, and the window closes without waiting for the result.
      GameModules.LandModel.sendOfflineReward();
      this.CloseSelf();
    });
  }

  protected override OnOpen(): void {
    this.popAniTarget = this.commonWin;
    this.commonWin.Title = text(TITLE);
    this.observe(MessageDef.Land_Offline_Reward_Update, this.draw);
    this.draw();
  }

  private draw(): void {
    const { LandModel: model } = GameModules;
    const [offline, recover] = [model.getCacheOffline(), model.getCacheRecover()];
    this.offlineGr.height = this.recoverGr.height = offline.length && recover.length ? HALF : WHOLE;
    Util.setIncludeInLayoutVisible(this.offlineGr, offline.length > 0);
    Util.setIncludeInLayoutVisible(this.recoverGr, recover.length > 0);
    // The lists get copies, so the view's arrays are separate from the model's caches.
    this.offlineList.updateData([...offline]);
    this.recoverList.updateData([...recover]);
  }
}
