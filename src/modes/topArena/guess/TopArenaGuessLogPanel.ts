/*
 * Lists the player's bets of a round with stakes, payouts and the overall multiple. The window
 * opens from the betting page or by itself after a round, which is remembered in local storage per
 * user, season and round. Choosing a tab first empties the view and then requests the log; the
 * reply fills the same view through `updateViewUI`. Rows split the refund of a lost bet into the
 * usual part and the bonus.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { say } from '../../../core/text/say';
import { text } from '../../../core/text/words';
import { CommonUtils } from '../../../core/util/CommonUtils';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../engine';
import { AppInfo } from '../../../launcher/app/AppInfo';
import { LocalStorageUtil } from '../../../launcher/app/LocalStorageUtil';
import { whenFree } from '../../../ui/interruptions';
import type { GuessLog } from '../messages';
import { consolation } from '../odds';

const TITLE = 30098064; // 竞猜结果
const ROUND = 30098017; // {0}强
const NONE = 30098026; // 暂无
const TIMES = 30098027; // {0}倍
const SIZES = [64, 8];
const [ACTIVE, GREY] = [
  { textColor: 0xb3ffaf, strokeColor: 0x2c7239 },
  { textColor: 0xbababa, strokeColor: 0x454545 },
];
const arena = () => GameModules.TopArenaModel;
const show = Util.setIncludeInLayoutVisible;
/**
 * Payout divided by stake with two decimals: 250 for a stake of 100 gives 2.50倍.
 */
const times = (paid: number, staked: number): string => text(TIMES, (paid / staked).toFixed(2));

export interface TopArenaGuessLogCell extends TopArenaGuessLogCellSkin {}
/** Row of a bet with its result. */
export class TopArenaGuessLogCell extends ItemRenderer<GuessLog> {
  protected override dataChanged(): void {
    if (!this.data) return;
    const { baseInfo, cost, reward, isWin } = this.data;
    const base = GameModules.Config.TopArenaBaseConfig;
    // The pass increases the refund of lost bets.
    const usual = isWin || !base ? reward : consolation(cost, base, false);
    // For a lost bet this is what exceeds the refund without the pass. If 60 came back where 50 is
    // usual, the row shows 50 and +10. For a won bet, or without config, it is 0 and the bonus is
    // hidden.
    const extra = reward - usual;
    this.currentState = isWin ? 'win' : 'lose';
    this.player.data = baseInfo;
    this.labMySupport.text = String(cost);
    this.labMul.text = isWin ? times(reward, cost) : '';
    this.labRewardCount.text = String(usual);
    show(this.groupExtraLost, extra > 0);
    this.labExtraRewardCount.text = `+${extra}`;
  }
}

export interface TopArenaGuessLogPanel extends TopArenaGuessLogPanelSkin {}
/** Results of the player's bets in a round. Opens automatically at its end. */
export class TopArenaGuessLogPanel extends BaseEuiView {
  /**
   * The round on display, given by its number of participants. Replies are compared with it.
   */
  private size = SIZES[0];

  static override openCheck(): boolean {
    return AppInfo.params.topArenaGuess === 1;
  }

  /** Shows the bets of the last finished round, once. */
  static checkCanPopup(): void {
    if (!TopArenaGuessLogPanel.openCheck()) return;
    // While the results are being shown, the current round itself is the finished one, otherwise
    // the one before it. In round 5 this gives 5 or 4.
    const round = arena().getCurRound() - (arena().checkIsShowStage() ? 0 : 1);
    const size = arena().getMatchModeTypeByRound(round);
    const key = `${Util.getUserSerialInfo()}TopArenaGuessLog_${arena().getCurSeason()}_${round}`;
    if (!SIZES.includes(size) || LocalStorageUtil.getItem(key) === '1') return;
    const show = (): void => {
      // An earlier reply may already have shown them.
      if (LocalStorageUtil.getItem(key) === '1') return;
      // The mark is set when the window is queued, not when the log is requested. A reply without
      // logs therefore leaves the round unmarked, and a later call can try again. An empty list
      // does count as a reply.
      LocalStorageUtil.setItem(key, '1');
      GameModules.ViewManager.AddQueueOpen(TopArenaGuessLogPanel, size);
    };
    arena().sendGetGuessLog(round, (logs) => logs && whenFree(show), false);
  }

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this.childrenTabBar.updateData(SIZES.map((size) => text(ROUND, size)));
    this._AddChange(this.childrenTabBar, () => this.choose(SIZES[this.childrenTabBar.selectedIndex]));
  }

  protected override OnOpen(size = SIZES[0]): void {
    this.commonWin.Title = text(TITLE);
    // A size that is not in the list gives index -1, which is raised to the first tab.
    this.childrenTabBar.selectedIndex = Math.max(0, SIZES.indexOf(size));
    this.choose(size);
  }

  private choose(size: number): void {
    this.size = size;
    // Called without logs, this removes the rows and totals of the previous round.
    this.updateViewUI();
    // Hide the "nothing here" messages until the reply arrives.
    for (const part of [this.labTitleTip, this.emptyGroup]) show(part, false);
    // The reply may arrive after the player has selected the other round.
    arena().sendGetGuessLog(arena().getRoundByMatchType(size), (logs) => {
      if (this.m_IsOpen && this.size === size) this.updateViewUI(logs);
    });
  }

  /**
   * Without an argument the view is drawn as empty. Stakes of 100 and 300 with payouts of 250 and
   * 150 add up to 400 each, so the multiple is 1.00.
   */
  private updateViewUI(logs: GuessLog[] = []): void {
    const sum = (of: 'cost' | 'reward'): number => logs.reduce((all, log) => all + log[of], 0);
    const [staked, paid] = [sum('cost'), sum('reward')];
    const isEmpty = !logs.length;
    this.list.updateData(logs);
    this.labSupportCount.text = isEmpty ? text(NONE) : CommonUtils.overLengthPower(staked);
    this.labRewardCount.text = isEmpty ? text(NONE) : CommonUtils.overLengthPower(paid);
    this.labMul.text = isEmpty ? text(NONE) : times(paid, staked);
    Object.assign(this.labMul, isEmpty ? GREY : ACTIVE);
    for (const part of [this.icon0, this.icon1, this.imgTitle]) show(part, !isEmpty);
    for (const part of [this.labTitleTip, this.emptyGroup]) show(part, isEmpty);
    // A round counts as unfinished when it is the current one or a later one and no results are
    // being shown. This decides which reason the empty view gives.
    const isAhead = arena().getRoundByMatchType(this.size) >= arena().getCurRound() && !arena().checkIsShowStage();
    this.labTitleTip.text = isAhead ? say('这一轮还没有结束') : say('这一轮没有竞猜结果');
    this.emptyGroup.text = isAhead ? say('本轮结束后公布竞猜结果') : say('还没有竞猜记录');
    // Skipped without logs, since 0 / 0 would give no usable multiple.
    if (!isEmpty) this.imgTitle.source = arena().getGuessShowImg(paid / staked);
  }
}
