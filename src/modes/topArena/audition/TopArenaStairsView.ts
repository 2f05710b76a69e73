/*
 * Runs the audition as stairs of ranks. The view hands the shared ladder a description made of
 * small functions, so costs, limits and opening state are read from the model and the config at
 * the moment the ladder asks. After opening, messages drive it: updates redraw the ladder, a won
 * fight starts the climb, and a changed ticket count refreshes the sweeps. A countdown to the end
 * of the audition switches the texts over when it runs out.
 */
import { FightType } from '../../../battle/fight/fightKinds';
import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameConst } from '../../../core/constants/GameConst';
import { System } from '../../../core/ids';
import { GameModules } from '../../../core/modules/GameModules';
import { say } from '../../../core/text/say';
import { text, tip } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { BaseView } from '../../../core/view/BaseView';
import { parseMarkup } from '../../../engine';
import type { Fighter } from '../../../ui/people/SettlementPlayerIcon';
import { CountDownLabel } from '../../../ui/progress';
import type { Ladder } from '../../base/ladder';

const TICKET = 180;
const CLOSED = 30098018; // 现在不是海选时间
const GOAL = 30098034; // 海选前{0}名晋级正赛
const OVER = 30098035; // 海选已截止，正赛即将开始
const arena = () => GameModules.TopArenaModel;
const base = () => GameModules.Config.TopArenaBaseConfig;

const ladder: Ladder = {
  model: arena,
  from: 1,
  cost: () => base()?.auditionCost,
  refreshCost: () => base()?.auditionRefreshCost,
  robot: (id) => GameModules.FashionModel.CreateTopArenaRobotShowInfo(id) as Fighter | null,
  // Ranks beyond the initial one are swept instead of fought for, and the lowest step is the first
  // of them. With an initial rank of 1000, `lowest` gives 1001 and `isSwept` is false for 1000 but
  // true for 1001. Both must use the same limit, or the last step would not be one that can be
  // swept.
  lowest: () => (base()?.auditionInitialRank ?? 0) + 1,
  isSwept: (rank) => rank > (base()?.auditionInitialRank ?? 0),
  isOpen: () => arena().IsAuditionCanFight(),
  closed: CLOSED,
  fight: (enemy, rank) => arena().sendStartFight(FightType.TopArena, enemy, rank),
  shopOf: (item) => (item === TICKET ? GameConst.TopArenaTicketShopId : undefined),
};

export interface TopArenaStairsView extends TopArenaStairsViewSkin {}
/** Audition: players with a sufficient rank at the end enter the tournament. */
export class TopArenaStairsView extends BaseView {
  static openCheck(showTip = true): boolean {
    const isOpen = arena().IsAuditionOpen();
    if (!isOpen && showTip) tip(CLOSED);
    return isOpen;
  }

  static checkShowRedPoint(): boolean {
    const isOpen = GameModules.UnlockSystem.isSystemUnlock(System.TopArena) && arena().IsAuditionOpen();
    return isOpen && GameModules.ItemModel.GetItemCount(TICKET) > 0;
  }

  protected override OnOpen(): void {
    // A message without an argument redraws with `scroll` false.
    this.observe(MessageDef.TOP_COMBAT_MAIN_VIEW_UPDATE, (scroll = false) => this.ladder.redraw(scroll));
    this.observe(MessageDef.TOP_COMBAT_MAIN_VIEW_PLAY_BEAT_ANIM, this.climb);
    this.observe(`${MessageDef.ITEM_CHANGE}${TICKET}`, () => this.ladder.showSweeps());
    this.ladder.begin(ladder);
    this.showEnd();
    // Removes the clouds when there is something to show, or when loading has failed.
    const shown = (): void => GameModules.ViewManager.hideCloud();
    arena().sendUpdateChallengeInfo(true, shown, shown);
    dispatch(MessageDef.MAIN_POPUP_MENU_CLOSE);
  }

  /**
   * The stage update is sent after the climb has ended, so its listeners do not react while the
   * player is still on his way up.
   */
  private async climb(rank: number): Promise<void> {
    await this.ladder.climb(rank);
    dispatch(MessageDef.TOP_ARENA_STAGE_UPDATE);
  }

  private showEnd(): void {
    const { descLab, endGroup, endTitle, endLab } = this.ladder;
    const isOpen = arena().IsAuditionCanFight();
    // Without config or an entry for the current match, the goal text is filled with 0.
    const { matchMode = 0 } = GameModules.Config.TopArenaOpenConfig?.[arena().getCurMatchId()] ?? {};
    descLab.textFlow = parseMarkup(isOpen ? text(GOAL, matchMode) : text(OVER));
    Util.setIncludeInLayoutVisible(endGroup, isOpen);
    if (!isOpen) return;
    endTitle.text = say('距截止');
    // Runs this method again at the end of the countdown. Fights are then closed, so the second
    // pass shows the closing text, hides the countdown and returns before setting a new one.
    endLab.SetCallbackFunc(() => {
      this.showEnd();
      this.ladder.redraw();
    });
    endLab.SetEndMilliTime(arena().GetAuditionEndTime(), CountDownLabel.TIMETEXT_TYPE_DDHH_HHMMSS);
  }
}
