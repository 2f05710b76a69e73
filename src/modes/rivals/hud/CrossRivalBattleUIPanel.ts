/*
 * Fills the status bar over the map and keeps it current while the map window is open. initViewUI
 * registers for messages, starts a timer and draws the first state; close undoes this, so the two
 * belong together. Messages about score, stay, items and effects then call the matching update
 * method, which reads the models afresh. Score and kills are not drawn by initViewUI: the owner
 * calls updateViewUI for them. The timer looks for an approaching stage end.
 */
import { MessageCenter } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { records } from '../../../core/config/rows';
import { DateUtils } from '../../../core/dates/DateUtils';
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { TimerManager } from '../../../core/timers/TimerManager';
import { Util } from '../../../core/util/Util';
import { Component, storage } from '../../../engine';
import { GameServer } from '../../../net/clock/GameServer';
import { CountDownLabel } from '../../../ui/progress';
import { openWindow } from '../../../ui/windows';
import { RivalStage } from '../constants';
import { scene } from './scene';

enum Words {
  Extends = 30104073, // 再胜{0}场，可多停留{1}秒
  Extended = 30104074, // 停留时间已延长
  EndsIn = 30104110, // 本阶段即将结束 {0}
}

/**
 * Five minutes in ms: how long before a stage end the warning appears.
 */
const LAST_MINUTES = 300_000;
const STAGES: Readonly<Record<number, readonly [ground: string, title: string]>> = {
  [RivalStage.Cores]: ['xyzf_bm_jieduanBg_1', 'xyzf_txt_youjiqi'],
  [RivalStage.Flag]: ['xyzf_bm_jieduanBg_2', 'xyzf_txt_jizhanqi'],
};

const event = () => GameModules.CrossRivalModel;
const room = () => GameModules.CrossRivalRoomModel;
const bagKey = (): string => `${Util.getUserSerialInfo()}CrossRivalOpenBagStage`;
const show = Util.setIncludeInLayoutVisible;

export interface CrossRivalBattleUIPanel extends CrossRivalBattleUIPanelSkin {}
/** Status bar of the map: stage, remaining time, score, effects and items. */
export class CrossRivalBattleUIPanel extends Component {
  private _isOpenBag = true;
  private _isOpenBattleList = false;
  /**
   * While set, the 100 ms timer leaves the running countdown alone instead of starting it again.
   */
  private _isOpenEndPrompt = false;

  protected override childrenCreated(): void {
    super.childrenCreated();
    const openBattleList = () => this.onOpenBattleList(!this._isOpenBattleList);
    this.bagBtn.addClickEvent(() => this.onOpenBag(!this._isOpenBag), this);
    this.btnFind.addClickEvent(openBattleList, this);
    this.findMask.addClickEvent(openBattleList, this);
    this.buffItemGroup.addClickEvent(this.onClickBuff, this);
    this.btnHideEye.addClickEvent(this.onClickHideEye, this);
  }

  /**
   * Handlers are passed unbound with the panel as their owner, which lets close remove them by
   * that owner. Item changes have one message per item, named by ITEM_UPDATE followed by the
   * item's id.
   */
  private initMessage(): void {
    const changes: [string, () => void][] = [
      [MessageDef.CROSS_RIVAL_ROOM_SCORE_UPDATE, this.updateViewUI],
      [MessageDef.CROSS_RIVAL_ROOM_MUTI_KILL_UPDATE, this.updateViewUI],
      [MessageDef.CROSS_RIVAL_HIDE_EYE_SWITCH_UPDATE, this.updateHideEye],
      [MessageDef.CROSS_RIVAL_ROOM_STAY_TIME_UPDATE, this.updateStayTime],
      [MessageDef.CROSS_RIVAL_USE_ITEM_UPDATE, this.updateBag],
      [MessageDef.CROSS_RIVAL_SELF_INFO_UPDATE, this.updateBuff],
      [MessageDef.CROSS_RIVAL_BUFF_UPDATE, this.updateBuff],
      ...this.props.map(({ id }): [string, () => void] => [`${MessageDef.ITEM_UPDATE}${id}`, this.updateBag]),
    ];
    for (const [message, change] of changes) MessageCenter.ins().addListener(message, change, this);
  }

  private get props() {
    return records(GameModules.Config.CrossRivalPropConfig);
  }

  initViewUI(): void {
    this.initMessage();
    const [ground, title] = STAGES[event().getCrossRivalStage()] ?? ['', ''];
    this.imgStageBg.source = ground;
    this.imgStage.source = title;
    this.updateStayTime();
    // Without a stored value the bag starts open. Calling showBag instead of onOpenBag means that
    // opening the window neither plays the sound nor writes the setting.
    this._isOpenBag = (storage.getItem(bagKey()) || '1') === '1';
    this.showBag();
    this.onOpenBattleList(false);
    this.updateBuff();
    this.updateHideEye();
    this._isOpenEndPrompt = false;
    this.endPromptGroup.visible = false;
    this.endPromptTime.SetTextFormat(text(Words.EndsIn));
    TimerManager.ins().doTimer(100, 0, this.updateEndPrompt, this);
  }

  /**
   * Runs when the window closes and also from onExit, so it has to stay harmless when repeated.
   * Closing the player list stops that list's own timer as well.
   */
  close(): void {
    MessageCenter.ins().removeAll(this);
    TimerManager.ins().removeAll(this);
    this.onOpenBattleList(false);
  }

  override onExit(): void {
    super.onExit();
    this.close();
  }

  // ---- stage and score

  private updateStayTime(): void {
    const end = event().getStayTime();
    show(this.stageTimeGroup, end > 0);
    if (end > 0) this.stageTime.SetEndTime(Math.floor(end / 1000), CountDownLabel.TIMETEXT_TYPE_HHMMSS);
  }

  /**
   * With a trigger of 10 and 7 kills, the text asks for 3 more; from 10 on it reports the
   * extension. A missing configuration counts as a trigger of 0 and therefore gives the second
   * text.
   */
  updateViewUI(): void {
    const { extraStayTrigger = 0, extraStayTime = 0 } = GameModules.Config.CrossRivalBaseConfig ?? {};
    const kills = room().getTurnTotalKill();
    show(this.scoreGroup, !!room().roomInfo && !room().checkIsInMyCamp());
    this.labTurnScore.text = String(room().getTurnScore());
    this.labTotalKill.text = String(kills);
    this.labAddTime.text =
      kills < extraStayTrigger ? text(Words.Extends, extraStayTrigger - kills, extraStayTime) : text(Words.Extended);
  }

  /** Warns the player before the end of a stage. */
  private updateEndPrompt(): void {
    if (this._isOpenEndPrompt) return;
    const row = GameModules.Config.CrossRivalOpenConfig?.[event().getCrossRivalId()];
    if (!row) return;
    const now = GameServer.serverTimeMilli;
    // Stage ends are configured in seconds after midnight in GMT+8. For 72000 (20:00), the warning
    // is due from 19:55 up to but not including 20:00.
    const today = DateUtils.getGMT8TodayStartTime(now);
    const end = [row.firstStageEnd, row.secondtStageEnd]
      .map((seconds) => today + 1000 * seconds)
      .find((time) => time - LAST_MINUTES <= now && now < time);
    this.endPromptGroup.visible = this._isOpenEndPrompt = end !== undefined;
    if (end === undefined) return;
    this.endPromptTime.SetEndTime(Math.floor(end / 1000), CountDownLabel.TIMETEXT_TYPE_MMSS);
    // Clearing the flag lets the timer search again, so the second stage end can get its own
    // warning.
    this.endPromptTime.SetCallbackFunc(() => {
      this.endPromptGroup.visible = this._isOpenEndPrompt = false;
    });
  }

  // ---- items

  onOpenBag(isOpen: boolean): void {
    GameModules.SoundManager?.PlayEffect('effect_crossRival_bag');
    this._isOpenBag = isOpen;
    this.showBag();
    // CrossRivalMainView also comes here on a defeat, so a bag closed that way is stored as
    // closed.
    storage.setItem(bagKey(), isOpen ? '1' : '0');
  }

  private showBag(): void {
    this.bagItemListGroup.visible = this._isOpenBag;
    this.bagBtn.icon = this._isOpenBag ? 'xyzf_bt_yuchan_2' : 'xyzf_bt_yuchan_1';
    this.updateBag();
  }

  updateBag(): void {
    const items = this.props.map(({ id }) => ({
      id,
      count: GameModules.ItemModel.GetItemCount(id),
      time: event().getItemCd(id),
    }));
    this.itemList.updateData(this._isOpenBag ? items : []);
  }

  // ---- effects and other players

  updateBuff(): void {
    const effects = room().GetCurEffectData();
    this.buffList.updateData(effects);
    show(this.buffItemGroup, effects.length > 0);
  }

  private onClickBuff(): void {
    // The group is passed along so that the detail panel can place itself at its lower edge.
    openWindow('CrossRivalBuffDetailShowPanel', this.buffItemGroup);
  }

  updateHideEye(): void {
    this.btnHideEye.icon = scene()?.hidePlayerFlag ? 'xyzf_bt_eye_2' : 'xyzf_bt_eye_1';
  }

  private onClickHideEye(): void {
    const raid = scene();
    raid?.setPlayerFrameVisHide(!raid.hidePlayerFlag);
    this.updateHideEye();
  }

  /**
   * The mask shares the list's visibility and its click toggles like the button's, so a tap on it
   * closes the open list.
   */
  onOpenBattleList(isOpen: boolean): void {
    this._isOpenBattleList = isOpen;
    this.findPlayer.visible = this.findMask.visible = isOpen;
    if (isOpen) this.findPlayer.OnOpen();
    else this.findPlayer.OnClose();
  }
}
