/*
 * Provides the season's pack sale, its coin shop and its task window. The static red dot checks
 * need no open window, and they use the same sources as the lists: packs, entries and the task
 * group. Pack and shop rows are built on each call, so they follow the current season and
 * purchases. The one piece of state kept here is the shop's static flag, which silences its dot
 * after a visit.
 */
import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { records } from '../../../core/config/rows';
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { AppInfo } from '../../../launcher/app/AppInfo';
import { CountDownLabel } from '../../../ui/progress/CountDownLabel';
import { CommonExchangeShopPanel, canExchange, exchangesOf, type ShopEntry } from '../../../ui/shop';
import { hasFreePack, type PackRow, packRows } from '../../../ui/shop/packs';
import { tasksWait } from '../../../ui/tasks/TaskList';
import { LARGEST } from '../rounds';

const PACKS = 30098053; // 竞技礼包
const TASKS_OF_SEASON = 30098055; // 竞技任务
const [COIN, SHOP_TAB, TASKS] = [182, 19, 12];
const arena = () => GameModules.TopArenaModel;
const bought = (shopId: number): number => GameModules.RechargeModel.getBuyCount(shopId);

const packs = (): PackRow[] => {
  // The match id both selects the rows of the season and is handed on to packRows.
  const match = arena().getCurMatchId();
  return packRows(records(GameModules.Config.TopArenaShopConfig?.[match]), bought, match);
};

export interface TopArenaPackView extends TopArenaPackViewSkin {}
/** Packs of chips for bets. */
export class TopArenaPackView extends BaseEuiView {
  static override openCheck(): boolean {
    // The comparison is strict, so a launch parameter of '1' as a string does not open the view.
    return AppInfo.params.topArenaGuess === 1;
  }

  static checkShowRedPoint(): boolean {
    const isSold = TopArenaPackView.openCheck() && arena().checkRoundOpen();
    // The largest round has no bets, so a free pack of chips raises no dot while that round is
    // open. The view itself can still be opened then.
    const isLarge = arena().checkCurRoundOpenByRound(arena().getRoundByMatchType(LARGEST));
    return isSold && !isLarge && hasFreePack(packs());
  }

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
  }

  protected override OnOpen(): void {
    this.commonWin.Title = text(PACKS);
    // The buy counts are read again in each draw, so a redraw after either event is enough to
    // update the packs.
    for (const event of ['Recharge_Info_Update', 'Shop_Buy_Item'] as const) this.observe(MessageDef[event], this.draw);
    const end = arena().GetTopArenaEndTime();
    this.timeLabel.SetEndMilliTime(end, CountDownLabel.TIMETEXT_TYPE_DDHH_HHMMSS);
    this.timeLabel.SetCallbackFunc(this.CloseSelf, this);
    this.draw();
  }

  protected override playerChanged(): void {
    this.draw();
  }

  private draw(): void {
    // Rows are identified by shopId, so it should be unique within a season.
    this.list.replaceRows(packs(), ({ shopId }) => shopId);
  }
}

const entries = (): ShopEntry[] => exchangesOf(SHOP_TAB);

export interface TopArenaShopView extends CommonExchangeShopPanelSkin {}
/** Shop for arena coins. */
export class TopArenaShopView extends CommonExchangeShopPanel {
  /** Shows the red dot until the player has opened the shop. */
  static isShowRed = true;

  static checkShowRedPoint(): boolean {
    return TopArenaShopView.isShowRed && arena().IsTopArenaOpen() && entries().some(canExchange);
  }

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
  }

  protected override initCurrencyItemList(): void {
    this.currencyItemList.updateData([{ itemId: COIN }]);
  }

  override getShopCfgList(): ShopEntry[] {
    return entries();
  }

  protected override OnClose(): void {
    // Only a dot that is due gets cleared. If no exchange was possible, the flag stays true, and
    // the dot can still appear once one becomes possible. Nothing in this class sets the flag back
    // to true.
    if (!TopArenaShopView.checkShowRedPoint()) return;
    // The flag changes before the message, so that a listener which checks the dot again gets the
    // new answer.
    TopArenaShopView.isShowRed = false;
    dispatch(MessageDef.TOP_ARENA_SHOP_VIEW_UPDATE);
  }
}

export interface TopArenaTaskView extends TopArenaTaskViewSkin {}
/** Tasks of the season. */
export class TopArenaTaskView extends BaseEuiView {
  static checkShowRedPoint(): boolean {
    return arena().IsTopArenaOpen() && tasksWait(TASKS);
  }

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
  }

  protected override OnOpen(): void {
    this.commonWin.Title = text(TASKS_OF_SEASON);
    // The claim callback passes on no task: one call asks for the rewards of all tasks.
    this.tasks.show(TASKS, { claim: () => arena().GetAllTaskReward() });
  }
}
