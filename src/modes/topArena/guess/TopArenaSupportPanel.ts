/*
 * Lets the player choose how many chips to bet on one participant and shows what winning or losing
 * would bring. OnOpen stores the room, participant and round, then sets the limits of the number
 * input. A change of the number, or an update of the fund, runs compute, which gets its figures
 * from outlook. The support button leads through onSupport, which checks the round and may ask for
 * confirmation, to send. The dialog closes after the model calls back.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import { text, tip } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { parseMarkup } from '../../../engine';
import { UserWarn } from '../../../ui/popups';
import { openWindow } from '../../../ui/windows';
import { type Backed, CHIP, outlook } from './stakes';

const TITLE = 30098009; // 支持
const LOST = 30098012; // 若他落败，退回部分竞技币
const CLOSED = 30098028; // 现在不能竞猜
const WITH_PASS = 30098050; // 战令加成中
const WITHOUT_PASS = 30098051; // 激活战令，落败多退竞技币
const SURE = 30098057; // 确定投入{0}张竞猜券吗？
const STEP = 100;
const [GREEN, RED] = [0x286257, 0x8c3427];
/** Key for disabling the question about large bets until the next login. */
const LARGE_STAKE = 'TopArenaGuess';
const arena = () => GameModules.TopArenaModel;

export interface TopArenaSupportPanel extends TopArenaSupportPanelSkin {}
/** Dialog for the amount of a bet, with the result of winning and losing. */
export class TopArenaSupportPanel extends BaseEuiView {
  /**
   * The value -1 means that no room has been given yet; onSupport then does nothing.
   */
  private roomId = -1;
  private player: Backed | undefined;
  private round = -1;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddClick(this.btnSupport, this.onSupport);
    this._AddClick(this.btnFund, () => openWindow('TopArenaFundView'));
  }

  /**
   * The fields must be set before the input is configured and compute runs, because compute
   * returns early without a player.
   */
  protected override OnOpen(roomId: number, player: Backed, round: number): void {
    Object.assign(this, { roomId, player, round });
    this.commonWin.Title = text(TITLE);
    this.labLostTip.textFlow = parseMarkup(text(LOST));
    this.currencyItem.data = { itemId: CHIP };
    // The cell gets a copy, so clearing the selection mark here leaves the caller's object
    // unchanged.
    this.guessCell.data = { ...player, isSelect: false };
    Util.setIncludeInLayoutVisible(this.groupFund, !!registry.get('TopArenaFundView')?.openCheck());
    const { least, most } = this;
    this.input.data = { initNum: least, minNum: least, maxNum: most, step: STEP };
    this.input.setNumChangeEvent(() => this.compute());
    this.observe(MessageDef.TOP_ARENA_FUND_VIEW_UPDATE, this.compute);
    this.compute();
  }

  protected override playerChanged(): void {
    const { least, most } = this;
    this.input.minNum = least;
    this.input.maxNum = most;
  }

  /**
   * Without chips the minimum falls to 0, so that it does not exceed the maximum, which is then 0
   * too.
   */
  private get least(): number {
    const { guessMinBet = 0 } = GameModules.Config.TopArenaBaseConfig ?? {};
    return GameModules.ItemModel.GetItemCount(CHIP) > 0 ? guessMinBet : 0;
  }

  /**
   * The player's chips and the configured maximum both limit the stake: with 700 chips and a
   * maximum of 500, the result is 500.
   */
  private get most(): number {
    const { guessMaxBet = 0 } = GameModules.Config.TopArenaBaseConfig ?? {};
    return Math.min(GameModules.ItemModel.GetItemCount(CHIP), guessMaxBet);
  }

  /**
   * The totals include earlier bets: 200 already placed and 300 entered show 500. If a chip is
   * worth 1 coin and the refunds are 3000 and 5000 ten-thousandths, losing returns 150 coins, and
   * the extra label shows +200 for the pass.
   */
  private compute(): void {
    const { player } = this;
    const base = GameModules.Config.TopArenaBaseConfig;
    if (!player || !base) return;
    const { total, won, lost, withPass } = outlook(player, this.input.nowNum, base);
    const hasPass = arena().IsActivePass();
    for (const label of [this.labWinSupportCount, this.labLostSupportCount]) label.text = String(total);
    this.labWinRewardCount.text = String(won);
    this.labLostRewardCount.text = String(lost);
    this.labExtraLostRewardCount.text = `+${withPass}`;
    Util.setIncludeInLayoutVisible(this.groupExtraLost, hasPass);
    this.tip0.text = text(hasPass ? WITH_PASS : WITHOUT_PASS);
    this.tip0.textColor = hasPass ? GREEN : RED;
  }

  private onSupport(): void {
    const stake = this.input.nowNum;
    if (this.roomId === -1 || stake <= 0) return;
    // The round is checked again on the tap, because betting may have closed while the dialog was
    // open.
    if (!arena().checkGuessOpen(this.round)) {
      tip(CLOSED);
      return;
    }
    // Without a configured threshold this is 0, so each positive stake asks for confirmation.
    const { guessConfirm = 0 } = GameModules.Config.TopArenaBaseConfig ?? {};
    // The stake is captured here, so the amount sent is the one named in the question even if the
    // input changes meanwhile.
    const send = (): void => this.send(stake);
    if (stake < guessConfirm) send();
    else UserWarn.ins().showCheckBox(LARGE_STAKE, text(SURE, stake), { func: send }, null, 'checkBox');
  }

  private send(stake: number): void {
    // The callback compares this local player with the field to tell whether the dialog still
    // shows the same participant.
    const { player, roomId } = this;
    if (!player) return;
    arena().sendGuess(roomId, player.playerId, stake, () => {
      // The dialog may show another participant by now.
      if (this.m_IsOpen && this.player === player) this.CloseSelf();
    });
  }
}
