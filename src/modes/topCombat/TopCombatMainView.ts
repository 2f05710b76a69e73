/*
 * Runs the main window of the ladder and adapts the shared ladder component to this mode. The
 * constant `ladder` supplies prices, limits and requests as callbacks, and OnOpen hands it to the
 * component in the skin. From then on, messages of the model trigger redrawing, climbing and the
 * red points. Opening also asks the server for the current state, and a timer repeats the request
 * once the announced end time has passed.
 */
import { FightType } from '../../battle/fight/fightKinds';
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { System } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { MathUtils } from '../../core/random/MathUtils';
import { say } from '../../core/text/say';
import { tip } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { Util } from '../../core/util/Util';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import type { DisplayObject } from '../../engine';
import { GameServer } from '../../net/clock/GameServer';
import { itemName } from '../../ui/details';
import type { Fighter } from '../../ui/people/SettlementPlayerIcon';
import { CountDownLabel } from '../../ui/progress';
import { openWindow } from '../../ui/windows';
import type { Ladder } from '../base/ladder';
import { achievementWaits } from './TopCombatAchieveView';

const TICKET = 88;
const HELP = 33;
const RESTING = 30036520; // 天梯正在休整，周一凌晨2点重新开放
/** Interval in seconds for asking the server whether the ladder has opened or closed. */
const RETRY_DELAY_SECONDS = 10;
const model = () => GameModules.TopCombatModel;
const base = () => GameModules.Config.TopCombatConfig;

const ladder: Ladder = {
  model,
  from: 1,
  // The prices are functions, so the table is read at each call and not when the module loads.
  // Without a table they give undefined.
  cost: () => base()?.combatCost,
  refreshCost: () => base()?.combatRefreshCost,
  robot: (id) => GameModules.FashionModel.CreateTopCombatRobotShowInfo(id) as Fighter | null,
  // The result never goes beyond one past initialRank. With initialRank 5000, own rank 4900 and an
  // addition of 200, the sum of 5100 is cut to 5001.
  lowest: (own) => Math.min(own + MathUtils.limitInteger(200, 400), (base()?.initialRank ?? 0) + 1),
  // A greater number is a worse rank, so with own rank 50 the places from 51 on count as swept.
  isSwept: (rank, own) => rank > own,
  isOpen: () => model().IsMatchOpen(),
  closed: RESTING,
  fight: (enemy, rank) =>
    GameModules.RaidInfoModel.sendStartFight(FightType.TopCombat, enemy, rank, undefined, () =>
      // It is unknown whether the fight took place.
      model().sendUpdateChallengeInfo(),
    ),
};

export interface TopCombatMainView extends TopCombatMainViewSkin {}
/** The ladder as a staircase, with the top three at the gate. */
export class TopCombatMainView extends BaseEuiView {
  static override IS_FULL = true;
  override mWindowHelpId = HELP;
  /** The time in seconds of the last request. */
  private asked = 0;

  /**
   * Only the exact value false silences the tips; any other argument lets them appear. The unlock
   * check comes first, so a player without access is not told about the pause.
   */
  static override openCheck(showTip: unknown = true): boolean {
    if (!GameModules.UnlockSystem.isSystemUnlockTip(System.TopCombat, showTip !== false)) return false;
    const isResting = model().IsInCloseTime();
    if (isResting && showTip !== false) tip(RESTING);
    return !isResting;
  }

  protected override initUI(): void {
    this._AddClick(this.rewardBtn, () => openWindow('TopCombatRankRewardWin'));
    this._AddClick(this.achieveBtn, () => openWindow('TopCombatAchieveView'));
    this._AddClick(this.rankBtn, () => openWindow('TopCombatRankView'));
    this._AddClick(this.logBtn, () => openWindow('TopCombatLogView'));
  }

  protected override OnOpen(): void {
    this.commonWin.Title = say('登云天梯');
    // Some senders pass no argument, and the default then redraws without scrolling.
    this.observe(MessageDef.TOP_COMBAT_MAIN_VIEW_UPDATE, (scroll = false) => this.ladder.redraw(scroll));
    this.observe(MessageDef.TOP_COMBAT_MAIN_VIEW_PLAY_BEAT_ANIM, (rank) => void this.ladder.climb(rank));
    // The item id is part of the message name, so changes of other items do not arrive here.
    this.observe(`${MessageDef.ITEM_UPDATE}${TICKET}`, this.showTickets);
    this.observe(MessageDef.TOP_COMBAT_LOG_VIEW_UPDATE, this.showNews);
    this.observe(MessageDef.TOP_COMBAT_ACHIEVE_VIEW_UPDATE, this.showNews);
    // The argument is the constant of this module with the callbacks, not the component of the
    // same name in the skin.
    this.ladder.begin(ladder);
    this.ladder.endLab.mType = CountDownLabel.TIMETEXT_TYPE_HHMMSS;
    this.showTickets();
    this.showNews();
    // True makes the first answer scroll the ladder. The later requests from `watch` leave the
    // position alone.
    model().sendUpdateChallengeInfo(true);
    this.AddTimer(1000, 0, this.watch);
    dispatch(MessageDef.MAIN_POPUP_MENU_CLOSE);
  }

  /** Waits until the ranking opens or closes. The server then sends the new state. */
  private watch(): void {
    const { serverTime, serverTimeMilli } = GameServer;
    // The end time is compared in milliseconds and the retry in seconds. The model starts with an
    // end time of −1, so missing match data does not hold the request back. After a request at
    // second 100, the next one follows at 110 at the earliest.
    if (serverTimeMilli <= model().GetMatchEndTime() || serverTime < this.asked + RETRY_DELAY_SECONDS) return;
    this.asked = serverTime;
    model().sendUpdateChallengeInfo();
  }

  private showTickets(): void {
    const { descLab, endGroup, endTitle, endLab } = this.ladder;
    descLab.text = say(
      '{0} {1}/{2}',
      itemName(TICKET),
      GameModules.ItemModel.GetItemCount(TICKET),
      model().getMaxTicket(),
    );
    endTitle.text = say('下一枚');
    // A value of 0 or less hides the countdown, and the label then keeps its previous end time.
    const next = GameModules.ItemModel.getTimeItemNextRestoreTime(TICKET);
    Util.setIncludeInLayoutVisible(endGroup, next > 0);
    if (next > 0) endLab.SetEndMilliTime(next);
    this.ladder.showSweeps();
  }

  /**
   * Closing the log window stores the read mark and sends the log message, which leads here and
   * puts out the red point of the log.
   */
  private showNews(): void {
    UIUtils.ShowRedPoint(this.achieveBtn, achievementWaits());
    UIUtils.ShowRedPoint(this.logBtn, model().isNeedShowLogRed());
  }

  GetGuideTarget(): Record<number, DisplayObject | undefined> {
    // Looked up at each call, and undefined as long as the ladder has no next fight.
    return { 1: this.ladder.nextFight?.fightBtn };
  }
}
