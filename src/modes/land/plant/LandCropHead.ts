/*
 * Fills the view of one crop with its icon, hints, yield, bonus and countdown. The plot comes from
 * the caller, but whether it is the player's own is decided by the farm on display, so `block`
 * must belong to that farm. Ownership, magic or normal plot, and the presence of a robber together
 * select what is shown.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { say } from '../../../core/text/say';
import { text } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { Component } from '../../../engine';
import { CountDownLabel } from '../../../ui/progress';
import { now } from '../model/LandState';
import { cropOf, isMagic, type LandBlock, thiefShare } from '../rules';

const RIPENS = 30031905; // 离开之后，作物也会继续生长
const HARVEST_SOON = 30031907; // 成熟后请尽快收获，以免被偷
const VISITING = 30031947; // 可以施肥结缘，也可以等它成熟
const LEAVE_SOME = 30031984; // 每次只能搬走一部分收成

export interface LandCropHead extends LandCropHeadSkin {}
/** A crop of the displayed farm with its yield and remaining growing time. */
export class LandCropHead extends Component {
  /** `closed` is called when a growing crop becomes ripe. */
  init(block: LandBlock, closed: () => void): void {
    const { LandModel: model, Config } = GameModules;
    const crop = cropOf(Config, block);
    const isOwn = model.checkIsSelfLand();
    const isNormal = !isMagic(block.index);
    this.itemIcon.data = { id: crop?.item ?? 0 };
    // `finishTime` has two meanings: with a robber on the plot it ends the carrying away,
    // otherwise the growing.
    const isBusy = block.finishTime > now();
    const isGrowing = isBusy && !block.robber;
    const tips = isOwn ? [RIPENS, HARVEST_SOON] : [...(isGrowing ? [VISITING] : []), LEAVE_SOME];
    this.tipLab.text = tips.map((id) => text(id)).join('\n');
    // The player sees what is really left on a normal plot, while magic plots show the amount from
    // the crop's table. Visitors to a normal plot see the thief's share instead.
    const count = isOwn && isNormal ? block.curCount : (crop?.count ?? 0);
    this.countLab.text = String(!isOwn && isNormal ? thiefShare(Config, block) : count);
    // The bonus is in 1/10000 and rounded down: 1,500 on 30 items is 4.5, shown as +4. A bonus
    // below one item stays hidden.
    const bonus = Math.floor((model.getHarvestBonus() * block.curCount) / 10_000);
    this.bonusLab.text = isOwn && isNormal && bonus > 0 ? `+${bonus}` : '';
    Util.setIncludeInLayoutVisible(this.timeGr, isBusy);
    this.timeTitle.text = isGrowing ? say('距成熟') : say('正在搬运');
    // The end of a robber's transport does not call `closed`, only ripening does.
    this.time.SetCallbackFunc(isGrowing ? closed : null);
    this.time.SetEndMilliTime(block.finishTime, CountDownLabel.TIMETEXT_TYPE_DDHH_HHMMSS);
  }
}
