/*
 * Lets the player choose a line-up and start a battle, in one window for normal battles and duels
 * and another for ranked ones. Both draw tabs and cards through `showLineup` and change the choice
 * through `choose`; the model holds the selection, and its messages trigger the redraw. Normal and
 * ranked battles continue in the matching window, whereas a duel goes straight to the model. The
 * ranked window also follows the season's countdown and checks multiplier and tickets before it
 * lets a battle start.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { Item, System } from '../../../core/ids';
import { GameModules } from '../../../core/modules/GameModules';
import { say } from '../../../core/text/say';
import { text, tip } from '../../../core/text/words';
import { UIUtils } from '../../../core/ui/UIUtils';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import type { DisplayObject, ItemTapEvent, List, TabBar } from '../../../engine';
import { CountDownLabel } from '../../../ui/progress/CountDownLabel';
import { MultipleTicketType } from '../../../ui/trade/tickets/MultipleTicketDataMgr';
import { openWindow } from '../../../ui/windows';
import { TOP_RANK } from '../../base/ranks/scoreRanks';
import { NORMAL_BATTLE, RANKED_BATTLE } from '../constants';
import { lineupNames } from '../lineup/DoubleTowerBagPanel';
import { teamCards } from '../lineup/lists';
import type { TowerRank } from '../messages';

const TITLE = 30036317; // 选择出战阵容
const DUEL = 30020160; // 切磋
const SEASON_OVER = 30036331; // 本赛季已经结束，请等待下个赛季
const SEASON_ENDED = 999100428; // 活动已结束
const HELP = 23;

/** Tabs and cards of the line-ups. */
function showLineup({ teamBar, teamList }: { teamBar: TabBar; teamList: List }): void {
  const { DoubleTowerModel: model } = GameModules;
  // Line-ups are numbered from 1 and tabs from 0, so line-up 3 selects tab 2.
  teamBar.selectedIndex = model.GetBattleTeamId() - 1;
  // `teamCards` skips heroes without a table row and adds no empty places, so the list may hold
  // fewer than ten cards.
  teamList.updateData(teamCards(model.GetBattleTeamHeros()));
}

/**
 * Draws nothing itself: both windows redraw on `DOUBLETOWER_EXCHANGEBATTLEHEROID`.
 */
const choose = ({ itemIndex }: ItemTapEvent): void => GameModules.DoubleTowerModel.ChangeBattleTeamId(itemIndex + 1);

export interface DoubleTowerStartBattlePanel extends DoubleTowerStartBattlePanelSkin {}
/** Selects the line-up for a normal battle, or for a duel with a player in the ranking. */
export class DoubleTowerStartBattlePanel extends BaseEuiView {
  private isDuel = false;
  /**
   * Opponent of a duel; not used for normal battles.
   */
  private rival: TowerRank | undefined;

  GetGuideTarget(): Record<number, DisplayObject> {
    return { 1: this.battleBtn };
  }

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this.teamBar.updateData(lineupNames());
    this._AddItemClick(this.teamBar, choose);
    this._AddClick(this.battleBtn, this.start);
  }

  protected override OnOpen(isDuel = false, rival?: TowerRank): void {
    this.isDuel = isDuel;
    this.rival = rival;
    this.commonWin.Title = text(isDuel ? DUEL : TITLE);
    this.observe(MessageDef.DOUBLETOWER_EXCHANGEBATTLEHEROID, this.showTeam);
    this.observe(MessageDef.VALHALLA_DETAIL_UPDATE, this.showTeam);
    this.showTeam();
  }

  private showTeam(): void {
    showLineup(this);
  }

  private start(): void {
    const { isDuel, rival } = this;
    this.CloseSelf();
    if (!isDuel) openWindow('DoubleTowerBattleMatchingPanel', NORMAL_BATTLE);
    else if (rival) GameModules.DoubleTowerModel.startDuelBattle(rival);
  }
}

export interface DoubleTowerStartRankBattlePanel extends DoubleTowerStartRankBattlePanelSkin {}
/** Start window of ranked battles: rank, stars, season and tickets. */
export class DoubleTowerStartRankBattlePanel extends BaseEuiView {
  /** The season was running when the window opened. */
  private isSeason = false;

  /**
   * Only a literal `false` silences the tips. The season is reported as over only to players who
   * have unlocked ranked battles; for the others the unlock check below decides and gives its own
   * tip.
   */
  static override openCheck(showTip: unknown = true): boolean {
    const isOver = GameModules.DoubleTowerModel.getSeasonSurplusTime() < 0;
    const isOpen = GameModules.UnlockSystem.isSystemUnlock(System.DoubleTowerRanked);
    if (isOver && isOpen) {
      if (showTip !== false) tip(SEASON_OVER);
      return false;
    }
    return GameModules.UnlockSystem.isSystemUnlockTip(System.DoubleTowerRanked, showTip !== false);
  }

  protected override initUI(): void {
    this.teamBar.updateData(lineupNames());
    this._AddItemClick(this.teamBar, choose);
    this._AddClick(this.returnBtn, this.CloseSelf);
    this._AddClick(this.battleBtn, this.start);
    this._AddClick(this.logBtn, () => openWindow('DoubleTowerLogPanel'));
    this._AddClick(this.rankBtn, () => openWindow('DoubleTowerRankMainWin'));
    this._AddClick(this.rewardBtn, () => openWindow('DoubleTowerRankRewardsWin'));
    this._AddClick(this.heroBtn, () => openWindow('DoubleTowerBagPanel'));
    this._AddClick(this.helpBtn, () => GameModules.UserTips.showHelpContent(HELP));
    this.battleBtn.init(MultipleTicketType.DoubleTower);
    this.switchBtn.init(MultipleTicketType.DoubleTower);
    this.ticketItem.data = { itemId: Item.DoubleTowerTicket };
    this.multipleItem.data = { itemId: Item.Multiplier };
  }

  protected override OnOpen(): void {
    // `as const` keeps the four names literal, so the compiler can check each combined key, such
    // as `DOUBLETOWER_INFO_UPDATE`, against `MessageDef`.
    for (const event of ['EXCHANGEBATTLEHEROID', 'INFO_UPDATE', 'SCORE_UPDATE', 'UPDATE_TOP_RANK'] as const)
      this.observe(MessageDef[`DOUBLETOWER_${event}`], this.refresh);
    this.observe(MessageDef.DOUBLETOWER_SEASON_REWARD_RECEIVE, this.showDots);
    // The item id is part of the event name, so changes to other items do not redraw the dots.
    this.observe(`${MessageDef.ITEM_UPDATE}${Item.DoubleTowerTicket}`, this.showDots);
    this.observe(MessageDef.VALHALLA_DETAIL_UPDATE, this.showTeam);
    this.observe(MessageDef.DOUBLETOWER_NEW_HERO_RED_UPDATE, this.showTeam);
    this.observe(MessageDef.DOUBLETOWER_UPDATE_LOG, this.refresh);
    this.refresh();
  }

  /**
   * Redraws everything that depends on the model. It runs on opening and again for several
   * messages, so each branch has to set both the visible and the hidden state.
   */
  private refresh(): void {
    const { DoubleTowerModel: model, Config } = GameModules;
    this.showTeam();
    this.showSeason();
    const { rank, star, maxStar } = model.getRankAndStar(model.myPoint);
    const isKing = rank === TOP_RANK;
    this.rankStarLayer.visible = !isKing;
    this.scoreLab.visible = isKing;
    if (isKing) {
      const { kingsMinScore = 0 } = Config.DoubleTowerRankBaseConfig ?? {};
      // The top rank shows points above its threshold instead of stars: with a minimum of 2000,
      // 2350 points appear as 350.
      this.scoreLab.text = say('积分{0}', model.myPoint - kingsMinScore);
    } else this.rankStarLayer.initData(maxStar, star);
    this.rankIcon.data = isKing ? { rank, order: model.myOrder } : { rank };
    // A rank without a row falls back to text id 0.
    this.rankLab.text = text(Config.DoubleTowerRankConfig?.[rank]?.name ?? 0);
    // The log is offered only at the top rank and once it has entries, which is why
    // `DOUBLETOWER_UPDATE_LOG` triggers a full refresh.
    Util.setIncludeInLayoutVisible(this.logBtn, isKing && model.logList.length > 0);
    Util.setIncludeInLayoutVisible(this.multipleItem, !!model.multipleChallengeData?.isSystemOpen());
    this.showDots();
  }

  private showTeam(): void {
    showLineup(this);
  }

  private showSeason(): void {
    const end = GameModules.DoubleTowerModel.getSeasonSurplusTime();
    if (end < 0) {
      this.timeLab.Stop();
      this.timeLab.text = '00:00:00';
      // Closes the window only if an earlier call saw the season running. A window first drawn
      // after the end just shows zeros.
      if (this.isSeason) this.ended();
      return;
    }
    this.isSeason = true;
    // With this callback the window also closes when the countdown runs out, without waiting for a
    // message.
    this.timeLab.SetCallbackFunc(this.ended, this);
    this.timeLab.SetEndTime(end / 1000, CountDownLabel.TIMETEXT_TYPE_DDHH_HHMMSS);
  }

  private ended(): void {
    // Cleared first, so that a further refresh after the end does not show the tip and close the
    // window again.
    this.isSeason = false;
    tip(SEASON_ENDED);
    this.CloseSelf();
  }

  private showDots(): void {
    UIUtils.ShowRedPoint(this.rewardBtn, GameModules.DoubleTowerModel.checkRankFirstRewardRed());
    // One ticket is enough for the dot, whatever multiplier is selected.
    UIUtils.ShowRedPoint(this.battleBtn, GameModules.ItemModel.checkItemEnough(Item.DoubleTowerTicket, 1, false));
  }

  /** Lowers the multiplier if today's rewards do not suffice for it, because the player would pay for nothing. Returns whether it was too high. */
  private lowerMultiple(): boolean {
    const { DoubleTowerModel: model } = GameModules;
    const left = Math.max(0, model.GetSurplusChangeDailyScore());
    // At least 1, so that playing on without rewards stays possible. With 3 rewards left, a
    // multiplier of 5 becomes 3; with 0 left it becomes 1, and a multiplier that is already 1
    // passes.
    const most = Math.max(1, left);
    if ((model.multipleChallengeData?.multiple ?? 1) <= most) return false;
    model.multipleChallengeData?.setMultiple(most);
    tip(() => say('今日还剩{0}次获胜奖励，已改为{1}倍', left, most));
    return true;
  }

  private start(): void {
    const { hasOpenMatch, multipleChallengeData } = GameModules.DoubleTowerModel;
    // An open match was already paid for, so it skips both checks. Otherwise a lowered multiplier
    // ends this attempt, and the player has to press again to accept the new value; tickets are
    // checked only if nothing was lowered. Missing multiplier data counts as too few tickets.
    if (!hasOpenMatch && (this.lowerMultiple() || !multipleChallengeData?.haveEnoughTickets())) return;
    openWindow('DoubleTowerBattleMatchingPanel', RANKED_BATTLE);
    this.CloseSelf();
  }
}
