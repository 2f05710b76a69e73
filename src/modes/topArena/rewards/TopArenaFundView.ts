/*
 * Shows the reward track of the season pass, offers the purchase, and tells when the view may open
 * and when its red dot is due. The checks and the track are worked out anew from the arena model
 * and the tables: the current pass day, whether the pass is active, and a bit mask of claimed
 * rewards for each day. The view keeps no copy of them, so a claim becomes visible with the next
 * draw after the model has changed.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { records } from '../../../core/config/rows';
import { GameModules } from '../../../core/modules/GameModules';
import { say } from '../../../core/text/say';
import { text, tip } from '../../../core/text/words';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { rewardState } from '../../../ui/progress/MilestoneBar';
import { firstStepOf, type TrackStep } from '../../../ui/progress/TrackRow';
import { percent } from '../../../ui/values/percent';
import { TOPARENA_FUND_PAY_ID } from '../rounds';
import type { PassRow } from '../tables';

const DAY = 30098046; // 第{0}天
/** Bits of the claimed rewards of a day. */
const [FREE, PAID] = [1, 2];
const arena = () => GameModules.TopArenaModel;
const match = () => GameModules.Config.TopArenaOpenConfig?.[arena().getCurMatchId()];
/**
 * The pass table is keyed by the size of the first round, so seasons of the same size share their
 * rows.
 */
const days = (): PassRow[] => records(GameModules.Config.TopArenaPassConfig?.[match()?.matchMode ?? 0]);

export interface TopArenaFundView extends TopArenaFundViewSkin {}
/** Season pass: a free reward for each day, and more after the purchase. */
export class TopArenaFundView extends BaseEuiView {
  static override openCheck(_showTip?: unknown): boolean {
    const begins = match()?.gamePassStartTime;
    return arena().IsTopArenaOpen() && begins !== undefined && GameModules.GameServer.serverTimeMilli >= begins;
  }

  static checkShowRedPoint(): boolean {
    const player = arena().getPlayerInfo();
    if (!TopArenaFundView.openCheck() || !player) return false;
    const today = arena().GetPassOpenDay();
    const due = arena().IsActivePass() ? FREE | PAID : FREE;
    // A day without a record counts as unclaimed. With the pass, due is 3, so a record of 1 leaves
    // 3 & ~1 = 2 and the dot shows; without it, 1 & ~1 = 0.
    return days().some(({ day }) => day <= today && (due & ~(player.passRecord?.[day] ?? 0)) > 0);
  }

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddClick(this.btnBuy, () => GameModules.RechargeModel.sendRecharge(TOPARENA_FUND_PAY_ID));
    const { gamePassMultiple, gamePassPrivilegeMultiple } = GameModules.Config.TopArenaBaseConfig ?? {};
    this.labMult.text = percent(gamePassMultiple, 0, Math.floor);
    this.labBaseMult.text = percent(gamePassPrivilegeMultiple, 0, Math.floor);
    this.btnBuy.setPriceById(TOPARENA_FUND_PAY_ID);
  }

  protected override OnOpen(): void {
    this.observe(MessageDef.TOP_ARENA_FUND_VIEW_UPDATE, this.draw);
    this.observe(MessageDef.TOP_ARENA_STAGE_UPDATE, this.seasonChanged);
    this.draw();
    // The list needs its rows from draw before it can be moved. Later draws skip this call, so a
    // claim does not send the player back to another day.
    this.list.moveToIndex(firstStepOf(this.steps));
  }

  protected override playerChanged(): void {
    this.draw();
  }

  /** Reload after a reconnection. */
  private seasonChanged(): void {
    if (arena().IsTopArenaOpen()) this.draw();
    else this.CloseSelf();
  }

  private draw(): void {
    if (!arena().getPlayerInfo()) return;
    this.currentState = arena().IsActivePass() ? 'bought' : 'offered';
    this.list.updateData(this.steps);
  }

  private get steps(): TrackStep[] {
    const { passRecord = {} } = arena().getPlayerInfo() ?? {};
    const today = arena().GetPassOpenDay();
    const isBought = arena().IsActivePass();
    const rows = days();
    return rows.map(({ day, rewards, eRewards }, i) => {
      const isReached = day <= today;
      const taken = passRecord[day] ?? 0;
      // The first day has no path before it and the last none after it. With today = 3, day 3 gets
      // [1, 0]: it is reached, but the way to day 4 is not. The claim request names neither a day
      // nor a side.
      return {
        label: text(DAY, day),
        isReached,
        way: [i ? Number(isReached) : undefined, i < rows.length - 1 ? Number(day < today) : undefined],
        sides: [
          { rewards, state: rewardState(isReached, !!(taken & FREE)) },
          { rewards: eRewards, state: rewardState(isReached && isBought, !!(taken & PAID)), isLocked: !isBought },
        ],
        // Tapping a reward never starts a purchase.
        tap: ({ isLocked }) => (isLocked ? tip(say('激活战令后可以领取')) : arena().sendPassReward()),
      };
    });
  }
}
