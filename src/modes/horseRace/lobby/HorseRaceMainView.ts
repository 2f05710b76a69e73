/*
 * Runs the lobby of the horse races, which switches between ranked and casual controls by
 * `isRankingStage`, and exports the cost and start checks of a ranked race. After opening, match
 * info and finished games redraw everything through `draw`, while purchases, item changes and VIP
 * events refresh just the cost or the reward. The chosen stake belongs to the model as
 * `selectedMulti`; the view works with a copy that `takeMulti` refreshes. A tap on the ranked
 * button passes the stage and season checks before `startRanked` checks the cost and opens the
 * search.
 */
import { beckon } from '../../../battle/bubbles/bounce';
import { MessageDef } from '../../../core/bus/MessageDef';
import { System } from '../../../core/ids';
import { GameModules } from '../../../core/modules/GameModules';
import { treeWith } from '../../../core/red/trees';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { UserInfo } from '../../../core/session/UserInfo';
import { text, tip } from '../../../core/text/words';
import { setGray, setIncludeInLayoutVisible } from '../../../core/ui/looks';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { frame } from '../../../engine';
import { AppInfo } from '../../../launcher/app/AppInfo';
import { LocalStorageUtil } from '../../../launcher/app/LocalStorageUtil';
import { GameServer } from '../../../net/clock/GameServer';
import { CostType } from '../../../ui/currency';
import { refuse } from '../../../ui/entries/questions';
import { CountDownLabel } from '../../../ui/progress';
import { openWindow } from '../../../ui/windows';
import {
  COIN,
  DOUBLE_CARD,
  HorseRaceCreateRoomType,
  HorseRaceRoomMode,
  LAST_CALL,
  PROTECT_CARD,
  StageType,
  TICKET,
} from '../consts';
import { HorseRaceMessageDef } from '../events';
import { multiplesUpTo, nextMultiple, progressOf, ticketCost } from '../rules';

const CLOSED = 20075278; // 赛马场还没有开放
const NOT_RANKED = 20075294; // 排位赛还没开始，先跑几场休闲赛吧
const TOO_LATE = 20075277; // 赛季即将结束，不再开始新的比赛
const TOO_SHORT = 20075068; // 赛马券不够了
const ONE_STAKE = 20075073; // 购买赛场礼包可以提高押注
const MULTIPLE = 30098027; // {0}倍
const [RULES, RANKED_RULES] = [156, 157];
/**
 * Time in ms until the VIP hint hides by itself.
 */
const HINT = 10_000;
/** Time in ms in which a tap may still be meant for the result of the last match, which has closed by itself. */
const LATE_TAP = 2000;
const SOUNDS = 415;

const race = () => GameModules.HorseRaceModel;

/** Cost of a ranked race with this stake. */
export function costOf(multi: number) {
  // Counts are read anew at each call, so the result fits the items the player holds at that
  // moment.
  const count = (id: number): number => GameModules.ItemModel.GetItemCount(id);
  // Falls back to 1 while the base config is missing, so a cost can still be computed.
  const price = GameModules.Config.HorseRaceBaseConfig?.baseCost.count ?? 1;
  const { cost, isShort } = ticketCost(multi, { tickets: count(TICKET), coins: count(COIN), price });
  return {
    isShort,
    rows: cost.map(({ id, count: costCount }) => ({ costType: CostType.Prop, costId: id, costCount })),
  };
}

/** True shortly before the end of the season, when no ranked race can start any more. */
export const isLastCall = (): boolean => GameServer.serverTimeMilli >= race().EndRankTime - LAST_CALL;

/** Searches opponents for a ranked race, or shows what is missing. Returns true if the search started. */
export function startRanked(multi: number, mode = HorseRaceRoomMode.NORMAL): boolean {
  // The cost is checked again at the start, because tickets or coins may have changed since the
  // list was drawn. A shortage ends in a tip and the pack window, with no search.
  if (!costOf(multi).isShort)
    return openWindow('HorseRaceMatchingView', HorseRaceCreateRoomType.QUALIFYING, multi, mode);
  tip(TOO_SHORT);
  openWindow('HorseRacePackView');
  return false;
}

/**
 * Merges with the class of the same name, so the skin parts such as `helpBtn` are typed on it. It
 * adds nothing at run time.
 */
export interface HorseRaceMainView extends HorseRaceMainViewSkin {}
/** Main window of the horse races: casual races, friend rooms, and ranked races at weekends. */
export class HorseRaceMainView extends BaseEuiView {
  static override IS_FULL = true;
  static override BLOCK_MARQUEE = true;
  static override VIEW_POP_ANIMATION_SHOW = false;
  /**
   * Copy of the model's `selectedMulti`. `takeMulti` and `onSwitch` keep both equal, so a new way
   * to change the stake has to go through one of them.
   */
  private multi = 1;

  /**
   * The first failing check decides: the switch of the game, then the unlock of the system, then
   * the stage. `showTip` goes to the first two as it is, while the last one stays silent just for
   * a literal `false`.
   */
  static override openCheck(showTip: unknown = true): boolean {
    if (AppInfo.ckState || !AppInfo.params.horseRaceOpen) return refuse(showTip);
    if (!GameModules.UnlockSystem.isSystemUnlockTip(System.HorseRace, showTip)) return false;
    // Missing match info and a stage of 0 both count as closed, as the test is for a truthy value.
    if (race()?.matchInfo?.stage) return true;
    if (showTip !== false) tip(CLOSED);
    return false;
  }

  protected override initUI(): void {
    // Returns a handler, so the help opens on the tap and not while the buttons are being wired.
    const help = (id: number) => () => void GameModules.UserTips.showHelpContent(id);
    this._AddClick(this.helpBtn, help(RULES));
    this._AddClick(this.rankHelpBtn1, help(RANKED_RULES));
    this._AddClick(this.rankHelpBtn2, help(RANKED_RULES));
    this._AddClick(this.rankRewardBtn, () => openWindow('HorseRaceLevelRewardView'));
    this._AddClick(this.rankTopBtn, () => openWindow('HorseRaceRankMainView'));
    this._AddClick(this.logBtn, () => openWindow('HorseRaceLogView'));
    this._AddClick(this.cardTypeBtn, () => openWindow('HorseRaceCardShowMainView'));
    this._AddClick(this.giftBtn, () => openWindow('HorseRacePackView'));
    this._AddClick(this.taskBtn, () => openWindow('HorseRaceTaskView'));
    this._AddClick(this.matchBtn, () => openWindow('HorseRaceSelectItemModeView'));
    this._AddClick(this.createBtn, () => openWindow('HorseRaceSelectModeView'));
    // These methods are passed bare and use `this`, so they rely on `_AddClick` to call them on
    // the view.
    this._AddClick(this.rankedMatchBtn, this.onRankedMatch);
    this._AddClick(this.switchBtn, this.onSwitch);
    this._AddClick(this.privilegeGp, this.onPrivilege);
    this._AddClick(this.returnBtn, this.CloseSelf);
    for (const [i, horse] of [this.horse1, this.horse2, this.horse3].entries()) {
      // Config rows count from 1 and the loop from 0: `horse1` takes row 1 with `m_stand_2`,
      // `horse3` takes row 3 with `m_stand_1`.
      horse.res = GameModules.Config.HorseRaceHorseConfig?.[i + 1]?.spineHorse ?? '';
      horse.play(['m_stand_2', 'm_stand_3', 'm_stand_1'][i]);
    }
  }

  protected override initRedTarget(): void {
    for (const [node, button] of [
      ['HorseRaceLevelReward', this.rankRewardBtn],
      ['HorseRaceTask', this.taskBtn],
      ['HorseRacePack', this.giftBtn],
    ] as const)
      this.bindRedNode(treeWith(node), node, button);
  }

  protected override OnOpen(): void {
    const { HORSE_RACE_ON_VIP_ACTIVE, HORSE_RACE_ON_RECEIVE_VIP_REWARD, HORSE_RACE_ON_MULTI_CHANGE } =
      HorseRaceMessageDef;
    // A new VIP no longer needs the hint, so it goes at once instead of waiting for the timer.
    this.observe(HORSE_RACE_ON_VIP_ACTIVE, () => {
      this.tipGroup.visible = false;
      this.showVip();
    });
    this.observe(HORSE_RACE_ON_RECEIVE_VIP_REWARD, () => this.showVip());
    this.observe(MessageDef.PLAYER_DAY_UPDATE, () => this.showVip());
    this.observe(HORSE_RACE_ON_MULTI_CHANGE, () => this.takeMulti());
    // Item events carry the item id in their name. The cost therefore follows the two items that
    // `costOf` counts, and changes of other items cause no redraw through them.
    for (const event of [
      MessageDef.Recharge_Info_Update,
      MessageDef.Shop_Buy_Item,
      `${MessageDef.ITEM_CHANGE}${TICKET}`,
      `${MessageDef.ITEM_CHANGE}${COIN}`,
    ])
      this.observe(event, () => this.showCost());
    this.observe(HorseRaceMessageDef.HORSE_RACE_ON_FINISH_GAME, () => this.draw());
    this.observe(HorseRaceMessageDef.HORSE_RACE_ON_MATCH_INFO, () => this.draw());
    // Comes before `draw`, which shows the cost for the stake that is settled here.
    this.takeMulti();
    this.draw();
    GameModules.SoundManager?.LoadEffectAsyncWithSceneId(SOUNDS);
    GameModules.ViewManager.hideCloud();
    this.showHelpOnce();
    // The last call begins by the clock and not with an event observed here, so the gift button is
    // checked once a second.
    this.AddLoopTimer(1000, this.hideLateOffers);
    this.tipGroup.visible = !race().isVIP;
    Util.playBubbleTipAnim(this.tipGroup);
    this.AddTimer(HINT, 1, () => {
      this.tipGroup.visible = false;
    });
    // Returns to a running match whose windows were closed.
    if (race().roomInfo) race().checkReconnect();
  }

  private showHelpOnce(): void {
    // User and server are both in the key, so the help opens by itself once for each account on
    // each server, as long as the local storage is kept.
    const key = `HorseRace_GuideOpen_${UserInfo.UserID}_${UserInfo.ServerID}`;
    if (LocalStorageUtil.getItem(key)) return;
    LocalStorageUtil.setItem(key, '1');
    GameModules.UserTips.showHelpContent(RULES);
  }

  private hideLateOffers(): void {
    // The pack is offered while tickets are still of use: in the ranked stage, up to the last call
    // that also blocks new ranked races.
    setIncludeInLayoutVisible(this.giftBtn, race().isRankingStage() && !isLastCall());
  }

  private takeMulti(): void {
    // `||` turns a maximum of 0 into 1 as well. If the maximum falls from 5 to 3, a stored stake
    // of 5 becomes 3 in the model too, not just in this view.
    const most = race().matchInfo?.multi || 1;
    if (race().selectedMulti > most) race().selectedMulti = most;
    this.multi = race().selectedMulti;
    this.showCost();
  }

  private draw(): void {
    const { matchInfo: info, StartRankTime, EndRankTime } = race();
    // Without match info the window stays as it is; HORSE_RACE_ON_MATCH_INFO calls `draw` again.
    if (!info) return;
    const isRanked = race().isRankingStage();
    const isOpen = race().checkServerOpen();
    this.paiweiGp.visible = this.currencyGr.visible = isRanked;
    this.pipeiGp.visible = !isRanked;
    setIncludeInLayoutVisible(this.taskBtn, isRanked);
    setIncludeInLayoutVisible(this.logBtn, isOpen);
    setGray(this.rankedMatchBtn, !isRanked);
    this.waitUnlockTimeGp.visible = isOpen && info.stage === StageType.STAGE_ON;
    this.rankTimeLabel.visible = isRanked;
    const { TIMETEXT_TYPE_DDHH_HHMMSS } = CountDownLabel;
    // Just one of the two countdowns gets an end time: the end of the ranked stage while it runs,
    // otherwise its start.
    if (isRanked) this.rankTimeLabel.SetEndMilliTime(EndRankTime, TIMETEXT_TYPE_DDHH_HHMMSS);
    else this.waitUnlockTimeLabel.SetEndMilliTime(StartRankTime, TIMETEXT_TYPE_DDHH_HHMMSS);
    // Items and slots are paired by position, so both arrays need the same order and length.
    for (const [i, itemId] of [TICKET, COIN, DOUBLE_CARD, PROTECT_CARD].entries())
      [this.currencyItem1, this.currencyItem2, this.currencyItem3, this.currencyItem4][i].data = { itemId };
    this.showLevel(info.grade || 1, info.score);
    this.showCost();
    this.showVip();
    this.hideLateOffers();
  }

  private showLevel(grade: number, score: number): void {
    const { HorseRaceRankConfig: levels } = GameModules.Config;
    const [value, most] = progressOf(levels, grade, score);
    this.levelItem.data = { levelId: grade, rankInfo: -1 };
    this.rankDescLab.text = text(levels?.[grade]?.name ?? 0);
    // The bar gets a maximum of at least 1, while the label shows the true numbers. With `value`
    // and `most` both 0, the bar stands at 0 of 1 and the label reads 0/0.
    Object.assign(this.scoreBar, { maximum: Math.max(1, most), value });
    this.scoreBar.labelFunction = () => `${value}/${most}`;
    this.scoreLab.text = text(20075049, score); // {0}分
  }

  private showCost(): void {
    // Outside the ranked stage the stake has no use, so nothing is computed. `draw` calls this
    // again when the stage may have changed.
    if (!race().isRankingStage()) return;
    this.switchBtn.label = text(MULTIPLE, this.multi);
    this.costList.updateData(costOf(this.multi).rows);
  }

  private onSwitch(): void {
    const most = race().matchInfo?.multi ?? 1;
    // With fewer than two possible stakes there is nothing to switch to, so the tap explains how
    // to get more.
    if (multiplesUpTo(most).length < 2) {
      tip(ONE_STAKE);
      return;
    }
    // Model and copy are set together: `onRankedMatch` uses the copy, and the model keeps the
    // choice for the next opening.
    this.multi = race().selectedMulti = nextMultiple(this.multi, most);
    this.showCost();
  }

  private onRankedMatch(): void {
    // `resultClosedAt` has to come from the same clock as `frame.now()`. For a result closed at
    // 10000, a tap at 11500 is dropped without a tip, and one at 12000 counts.
    if (frame.now() - race().resultClosedAt < LATE_TAP) return;
    if (!race().isRankingStage()) tip(NOT_RANKED);
    else if (isLastCall()) tip(TOO_LATE);
    else startRanked(this.multi);
  }

  // ---- the VIP card

  private showVip(): void {
    const isDue = race().canReceivedVIPReward;
    const { HorseRaceBaseConfig: base, ShopConfig } = GameModules.Config;
    // Just the first extra reward is shown. Any missing step on the way, such as a config not
    // loaded, leaves `reward` undefined.
    const [reward] = ShopConfig?.[base?.payId ?? 0]?.extraRewards ?? [];
    // Set before the return below, so the group is also hidden when there is no reward to show.
    this.vipRewardGp.visible = isDue && !!reward;
    if (!reward) return;
    this.vipRewardImg.source = ResDataPath.GetImgByID(reward.id);
    this.vipRewardLab.text = `${reward.count}`;
    if (isDue) beckon(this.vipRewardGp);
  }

  private onPrivilege(): void {
    // One button serves both cases. After a reward is collected, HORSE_RACE_ON_RECEIVE_VIP_REWARD
    // brings `showVip` to refresh the group.
    if (race().canReceivedVIPReward) race().sendGetVIPDailyReward();
    else openWindow('HorseRaceVIPCardView');
  }
}
