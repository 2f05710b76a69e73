/*
 * Draws one of the farm's steamers and turns a tap on it into the fitting action. The owner calls
 * init with an index, and again for each redraw; use then reads the state afresh from LandModel,
 * so a tap never relies on what was drawn.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import { afterReply } from '../../../core/records/PendingRequests';
import { tip } from '../../../core/text/words';
import { Component } from '../../../engine';
import { RequestId } from '../../../net/protocol/messages';
import { Card } from '../../../shop/shop/rows';
import { CountDownLabel } from '../../../ui/progress';
import { openWindow } from '../../../ui/windows';
import { now } from '../model/LandState';

const NEEDS_CARD = 30031980; // 激活灵田卡后可用
const STILL_COOKING = 30031950; // 还没有蒸好，再等等
const CLOSED = 'ltzz_bm_weijiesuo';

export interface LandCookItem extends LandCookItemSkin {}
/** A steamer for buns. */
export class LandCookItem extends Component {
  private index = 0;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.addClickEvent(this.use, this);
  }

  private get isLocked(): boolean {
    const { RechargeModel, LandModel } = GameModules;
    // A later steamer needs the land card, but one that still holds a reward stays open, so its
    // buns can be collected without the card.
    return this.index > 0 && !RechargeModel?.checkMonthCard(Card.Land) && LandModel.getCookInfo(this.index).reward <= 0;
  }

  init(index: number): void {
    this.index = index;
    const { reward, finishTime, time } = GameModules.LandModel.getCookInfo(index);
    const { isLocked } = this;
    const isReady = GameModules.LandModel.cookRewardCheck(index);
    const isCooking = !isLocked && reward > 0 && finishTime > now();
    this.image.source = reward > 0 ? `ltzz_bm_bz${reward}` : CLOSED;
    this.cookBtn.visible = !isLocked && reward <= 0;
    this.collectBtn.visible = this.readySp.visible = !isLocked && isReady;
    this.lockGr.visible = isLocked;
    this.cookingGr.visible = isCooking;
    if (!isCooking) {
      // The same item is redrawn many times, so a countdown from an earlier init has to be
      // stopped.
      this.time.Stop();
      return;
    }
    this.time.SetEndMilliTime(finishTime, CountDownLabel.TIMETEXT_TYPE_DDHH_HHMMSS);
    // With time 1000 and 250 left, the bar stands at 100 - 25 = 75.
    this.bar.setProgress(100 - Math.floor(((finishTime - now()) / time) * 100), 100);
  }

  private use(): void {
    const { LandModel: model } = GameModules;
    const { reward } = model.getCookInfo(this.index);
    // A locked steamer also has no reward, so this test must precede the one that starts cooking.
    if (this.isLocked) {
      tip(NEEDS_CARD);
      openWindow('SuperGiftMainView', registry.get('LandCard'));
    } else if (reward <= 0)
      afterReply(RequestId.landCook, () => model.getCookInfo(this.index).reward <= 0 && model.sendCook(this.index));
    else if (model.cookRewardCheck(this.index)) model.sendCookReward(this.index, false, null, true);
    else tip(STILL_COOKING);
  }
}
