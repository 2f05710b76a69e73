/*
 * Hosts the ranking page and the reward page in one window and lets two arrows step through the
 * three rankings. The chosen ranking lives in the shared `current.type`, which the pages read too.
 * An arrow changes it, requests the data, then announces the switch so that the pages redraw, and
 * finally moves the banners. Opening also starts the countdown and the timer that closes the
 * window.
 */
import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { TimerManager } from '../../../core/timers/TimerManager';
import { Util } from '../../../core/util/Util';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { parseMarkup, type Stage } from '../../../engine';
import { GameServer } from '../../../net/clock/GameServer';
import { CountDownLabel } from '../../../ui/progress';
import { keepReadable } from '../../../ui/readable';
import { type SystemPage, TabPopup } from '../../../ui/window';
import { CrossRivalRankPanel, CrossRivalRankRewardPanel } from './CrossRivalRankPanel';
import { current, lastFightEnd } from './types';

const CAMP_HINT = 30104009; // 全员同享
const KINDS = 3;

export interface CrossRivalBannerItem extends CrossRivalBannerItemSkin {}
/** Banner of a ranking: 1 camps, 2 players, 3 defenders. */
export class CrossRivalBannerItem extends ItemRenderer<number> {
  override enterStage(stage: Stage): void {
    super.enterStage(stage);
    keepReadable(this, this.tipLab);
  }

  protected override dataChanged(): void {
    const { data } = this;
    // Written as a negated range so that undefined, for which both comparisons are false, is
    // rejected as well.
    if (!(data >= 1 && data <= KINDS)) return;
    this.banner.source = `xyzf_ph_banner0${data}`;
    Util.setIncludeInLayoutVisible(this.tipLab, data === 1);
    if (data === 1) this.tipLab.textFlow = parseMarkup(text(CAMP_HINT));
  }
}

export interface CrossRivalRankMainWin extends Omit<CrossRivalRankMainWinSkin, 'commonWin'> {}
/** The rankings of the event and their rewards. Two arrows switch between the rankings. */
export class CrossRivalRankMainWin extends TabPopup {
  protected override pages(): SystemPage[] {
    return [{ page: CrossRivalRankPanel }, { page: CrossRivalRankRewardPanel }];
  }

  protected override initUI(): void {
    super.initUI();
    this._AddClick(this.leftBtn, () => this.turn(-1));
    this._AddClick(this.rightBtn, () => this.turn(1));
  }

  protected override OnOpen(tab = 0): void {
    super.OnOpen(tab);
    this.showBanners();
    this.showEnd();
  }

  /**
   * Removes the timer from `showEnd`, which would otherwise still fire after closing.
   */
  protected override OnClose(): void {
    TimerManager.ins().removeAll(this);
  }

  /**
   * Types run from 1 to 3 and wrap around. From 1 with step -1: (1 - 1 - 1 + 3) % 3 + 1 = 3.
   * Adding `KINDS` keeps the remainder from becoming negative. The type must change before the
   * message goes out, because its observers read it.
   */
  private turn(step: number): void {
    current.type = ((current.type - 1 + step + KINDS) % KINDS) + 1;
    GameModules.CrossRivalModel.sendRankInfo(current.type);
    dispatch(MessageDef.CROSS_RIVAL_RANK_TAB_UPDATE);
    this.showBanners();
  }

  /**
   * The last banner shows the current ranking, the middle one the next and the first one the
   * previous. For type 1 the remainders are 0, 2 and 1, and 0 becomes 3, giving 3, 2, 1.
   */
  private showBanners(): void {
    for (const [t, banner] of [this.banner0, this.banner1, this.banner2].entries())
      banner.data = (current.type + 2 - t) % KINDS || KINDS;
  }

  /** Shows the time until the last fight. The window closes at the end of the event. */
  private showEnd(): void {
    const now = GameServer.serverTimeMilli;
    const fightEnd = lastFightEnd();
    this.timeGroup.visible = fightEnd > now;
    if (fightEnd > now) {
      this.timeLab.SetEndMilliTime(fightEnd, CountDownLabel.TIMETEXT_TYPE_DDHH_HHMMSS);
      this.timeLab.SetCallbackFunc(() => {
        this.timeGroup.visible = false;
      });
    }
    // Without a config entry the end counts as 0, so no closing timer starts. The difference
    // serves directly as the delay, in the same unit as the server time.
    const { endTime = 0 } =
      GameModules.Config.CrossRivalOpenConfig?.[GameModules.CrossRivalModel.getCrossRivalId()] ?? {};
    if (endTime > now) TimerManager.ins().doTimer(endTime - now, 1, this.CloseSelf, this);
  }
}
