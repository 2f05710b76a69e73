/*
 * Runs the entrance window of the event: it asks the server for the camps, passes them to the map
 * tiles and shows which stage of the day is on. Tiles and camps are matched by position, so the
 * order of the children in campGroup must be that of the camp list. OnOpen registers its
 * observers, sends the requests and draws what the model already knows; later messages lead back
 * to showStage or updateStayTime. Timers keep asking for the camps and turn the stars until
 * OnClose removes them.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { DateUtils } from '../../../core/dates/DateUtils';
import { System } from '../../../core/ids';
import { GameModules } from '../../../core/modules/GameModules';
import { RedTrees } from '../../../core/red/trees';
import { UserInfo } from '../../../core/session/UserInfo';
import { text } from '../../../core/text/words';
import { TimerManager } from '../../../core/timers/TimerManager';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { type DisplayObject, storage } from '../../../engine';
import { GameServer } from '../../../net/clock/GameServer';
import { inReview } from '../../../ui/entries/questions';
import { CountDownLabel } from '../../../ui/progress';
import { openWindow } from '../../../ui/windows';
import { isFightStage, RivalStage } from '../constants';
import { CHANNEL, openRivalChat } from '../hud/chat';
import type { CrossRivalEntranceItem } from './CrossRivalEntranceItem';

const TITLE = 30104037; // 仙域争锋
const ENDS_IN = 30104106; // 本届剩余：{0}
/**
 * WINDOW_HELP belongs to the window's own help, HELP to the rule button and the welcome. RECORD
 * must be the same in startRecord and endRecord.
 */
const [WINDOW_HELP, HELP, RECORD, SOUNDS] = [130, 131, 105, 413];
/** Interval in ms between two updates of the camps. */
const CAMPS_EVERY = 60_000;
const { TIMETEXT_TYPE_DDHH_HHMMSS: LONG } = CountDownLabel;

const event = () => GameModules.CrossRivalModel;
const now = (): number => GameServer.serverTimeMilli;
/**
 * The row of the current event, or undefined while the table or the row is not there. Callers then
 * hide the times.
 */
const season = () => GameModules.Config.CrossRivalOpenConfig?.[event().getCrossRivalId()];
const clockOf = (seconds: number): string => DateUtils.getFormatBySecond(seconds, DateUtils.TIME_FORMAT_25);

/** Distance in px of the buttons from the right edge when the fourth camp takes their place. */
const BESIDE_FOURTH = 410;

export interface CrossRivalEntrancePanel extends CrossRivalEntrancePanelSkin {}
/** Entrance window: the maps of the camps, their scores and the stages of the day. */
export class CrossRivalEntrancePanel extends BaseEuiView {
  static override IS_FULL = true;
  static override VIEW_POP_ANIMATION_SHOW = false;
  override mWindowHelpId = WINDOW_HELP;
  private items: CrossRivalEntranceItem[] = [];

  /**
   * Made of user and server, so the welcome is remembered separately for each character's server
   * on this device.
   */
  static GuideOpenKey = (): string => `CrossRival_${UserInfo.UserID}_${UserInfo.ServerID}`;

  /**
   * The unlock check takes place only with a truthy showTip; without it, the answer rests on
   * inReview and on whether the event is open. Without a model the event counts as closed.
   */
  static override openCheck(showTip: unknown = false): boolean {
    // The server sends the event's data only to players who can take part.
    const isLocked = !!showTip && !GameModules.UnlockSystem.isSystemUnlockTip(System.RivalMap);
    return !inReview() && !isLocked && !!GameModules.CrossRivalModel?.checkActivityIsOpen();
  }

  protected override initUI(): void {
    // The array is a copy in display order, and its index is used as the camp's index from here
    // on.
    this.items = [...this.campGroup.children] as CrossRivalEntranceItem[];
    this._AddClick(this.rankBtn, () => openWindow('CrossRivalRankMainWin'));
    this._AddClick(this.shopBtn, () => openWindow('CrossRivalExchangeShopPanel', 0));
    this._AddClick(this.taskBtn, () => openWindow('CrossRivalTaskMainWin'));
    this._AddClick(this.ruleBtn, () => GameModules.UserTips.showHelpContent(HELP));
    this._AddClick(this.chatEntrance, openRivalChat);
  }

  protected override OnOpen(): void {
    const { ViewManager, RecordModel } = GameModules;
    RecordModel?.startRecord(RECORD);
    GameModules.SoundManager?.LoadEffectAsyncWithSceneId(SOUNDS);
    this.commonWin.Title = text(TITLE);
    this.bindRedNode(RedTrees.BtnGroupShowRedTree, 'CrossRivalShop', this.shopBtn);
    this.bindRedNode(RedTrees.BtnGroupShowRedTree, 'CrossRivalTask', this.taskBtn);
    // Observed before the requests below are sent, so that their answers find a listener.
    this.observe(MessageDef.CROSS_RIVAL_INFO_UPDATE, () => this.showStage());
    this.observe(MessageDef.CROSS_RIVAL_MAP_SETTLE_UPDATE, () => this.updateStayTime());
    this.observe(MessageDef.CROSS_RIVAL_ROOM_STAY_TIME_UPDATE, () => this.updateStayTime());
    event().sendCrossRivalEnter();
    event().sendCrossRivalCampInfo();
    this.chatEntrance.setData(CHANNEL, 3);
    // Has to come before showStage: it gives the tiles their index, on which their rank falls
    // back, and sets the format of the countdown that showStage starts.
    this.initViewUI();
    this.showStage();
    event().CheckPopupFinalSettle();
    ViewManager.hideCloud();
    TimerManager.ins().doTimer(200, 1, this.welcome, this);
  }

  /** Explains the event to new players: with its guide or, if the tables have none, with its help page. */
  private welcome(): void {
    GameModules.ViewManager.hideCloud();
    const key = CrossRivalEntrancePanel.GuideOpenKey();
    if (storage.getItem(key)) return;
    // Stored even if a guide is running, in which case the help page is not shown on later visits
    // either.
    storage.setItem(key, '1');
    if (!GameModules.GuideUtil?.isDuringGuide()) GameModules.UserTips.showHelpContent(HELP);
  }

  /**
   * Takes back what OnOpen started. The timers go first, so that no further request for the camps
   * follows the message that the player has left.
   */
  protected override OnClose(): void {
    TimerManager.ins().removeAll(this);
    event().sendCrossRivalLeave();
    this.chatEntrance.clearData();
    GameModules.RecordModel?.endRecord(RECORD);
  }

  /** Target 1 is a rival camp. There is none while the camps are closed. */
  GetGuideTarget(): Record<number, DisplayObject | undefined> {
    const { items } = this;
    // The own camp is recognised by its ownImg, which updateViewUI sets, so the choice is right
    // only after the camps' data has been drawn.
    const rival = items.find(({ visible, ownImg }) => visible && !ownImg.visible);
    return { 1: isFightStage(event().getCrossRivalStage()) ? rival?.touchGroup : undefined };
  }

  private initViewUI(): void {
    const count = event().getCrossRivalCampNum();
    for (const [i, item] of this.items.entries()) {
      // Tiles beyond the number of camps are hidden and get no index. With 3 camps and 4 tiles,
      // the last one disappears and the buttons keep their place.
      item.visible = i < count;
      if (item.visible) item.initData(i);
    }
    if (count === this.items.length) this.buttonGroup.right = BESIDE_FOURTH;
    this.endTime.SetTextFormat(text(ENDS_IN));
    const cost = GameModules.Config.CrossRivalBaseConfig?.rivalCosts;
    if (cost) this.currencyItem.data = { itemId: cost.id };
    // A repeat count of 0 means without end: the stars turn frame by frame and the camps are
    // requested once a minute, both until OnClose.
    TimerManager.ins().doFrame(1, 0, this.turnStars, this);
    TimerManager.ins().doTimer(CAMPS_EVERY, 0, this.askCamps, this);
  }

  private askCamps(): void {
    event().sendCrossRivalCampInfo();
  }

  private turnStars(): void {
    if (!isFightStage(event().getCrossRivalStage())) return;
    // A full turn takes 7200 calls at 0.05 degrees each. Starting again from 0 keeps the angle
    // from growing without limit, and while the camps are closed the stars stand still.
    const turn = this.starImg.rotation + 0.05;
    this.starImg.rotation = turn > 360 ? 0 : turn;
  }

  /**
   * Draws everything that depends on the stage, both on opening and after each update of the
   * event. The flag stage has its own background, stars and music; all other stages share the
   * second set.
   */
  private showStage(): void {
    const isDusk = event().getCrossRivalStage() === RivalStage.Flag;
    const { endTime } = season() ?? {};
    this.endTime.visible = !!endTime;
    // The table holds the end in ms, the label wants seconds.
    if (endTime) this.endTime.SetEndTime(Math.floor(endTime / 1000), LONG);
    this.updateCampList();
    this.updateTimeLabel();
    this.bgImg.source = isDusk ? 'xyzf_rk_bm_bg03' : 'xyzf_rk_bm_bg01';
    this.starImg.source = isDusk ? 'xyzf_rk_bm_bg04' : 'xyzf_rk_bm_bg02';
    GameModules.SoundManager?.playWindowBgm(this, isDusk ? 'bgm_crossRival_2_mp3' : 'bgm_crossRival_1_mp3');
  }

  private updateCampList(): void {
    const camps = event().getCrossRivalCampList();
    // A tile without an entry in the list is skipped and keeps what it last showed.
    for (const [i, item] of this.items.entries()) if (camps[i]) item.updateData(camps[i]);
    this.updateStayTime();
  }

  private updateStayTime(): void {
    const [stay, end] = [event().getStayMap(), event().getStayTime()];
    // Goes through all camps, not just the one the player is on, so that the bubble disappears
    // from a map he has left.
    for (const [i, { camp }] of event().getCrossRivalCampList().entries())
      this.items[i]?.updateStayTime(camp === stay, end);
  }

  /** Shows the times of both stages, and a countdown for the current one. */
  private updateTimeLabel(): void {
    const stage = event().getCrossRivalStage();
    const row = season();
    const today = DateUtils.getGMT8TodayStartTime(now());
    // The two lists run in parallel: position 0 is the core stage on the left, position 1 the flag
    // stage on the right. The loop below relies on this.
    const stages = [
      { begin: row?.firstStageStart, end: row?.firstStageEnd, isNow: stage === RivalStage.Cores },
      { begin: row?.secondtStageStart, end: row?.secondtStageEnd, isNow: stage === RivalStage.Flag },
    ];
    const parts = [
      { hours: this.leftTime, countDown: this.leftCountDown, ground: this.leftTitleBg },
      { hours: this.rightTime, countDown: this.rightCountDown, ground: this.rightTitleBg },
    ];
    this.leftTitle.source = stages[0].isNow ? 'xyzf_txt_youjiqi' : 'xyzf_rk_txt_youjiq';
    this.rightTitle.source = stages[1].isNow ? 'xyzf_txt_jizhanqi' : 'xyzf_rk_txt_jizhanq';
    for (const [i, { hours, countDown, ground }] of parts.entries()) {
      const { begin = 0, end = 0, isNow } = stages[i];
      // Each side shows either its hours or its countdown, never both. Without a row for the event
      // it shows neither, and the zeros above only keep the formatting from failing.
      hours.visible = !!row && !isNow;
      countDown.visible = ground.visible = !!row && isNow;
      hours.text = `${clockOf(begin)}-${clockOf(end)}`;
      // The stage's end is counted from the start of the day, so it is added to today's midnight
      // in seconds: an end of 79,200 s is 22 hours after it.
      if (countDown.visible) countDown.SetEndTime(Math.floor(today / 1000) + end, LONG);
      else countDown.Stop();
    }
  }
}
