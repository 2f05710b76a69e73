/*
 * Connects the controls above a dungeon floor with the raid model and the map scene. OnOpen stores
 * the scene, takes over the map display and subscribes to messages; each message then redraws one
 * part from the current state of the model, and UpdateContent redraws most of them together.
 * Timers drive the revival countdown and the reminder about tasks. Static fields and login records
 * outlive a single opening, while OnClose undoes the rest: timers, mini map, player list, duel
 * card and the counter of hiding windows.
 */
import { GameMap } from '../../../battle/map/GameMap';
import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { startOfDay } from '../../../core/dates/days';
import { System } from '../../../core/ids';
import { GameModules } from '../../../core/modules/GameModules';
import { RedTrees } from '../../../core/red/trees';
import { text, tip } from '../../../core/text/words';
import { TimerManager } from '../../../core/timers/TimerManager';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { LayerManager } from '../../../core/view/LayerManager';
import { type DisplayObject, Ease, Tween } from '../../../engine';
import { GameServer } from '../../../net/clock/GameServer';
import type { PushId, PushOf } from '../../../net/protocol/messages';
import { CommonDescPop } from '../../../ui/popups/bubbles/CommonDescPop';
import { qualityOf } from '../../../ui/popups/rewards/rewardList';
import { askInTurn } from '../../../ui/popups/warn/questions';
import { exchangesOf } from '../../../ui/shop/exchange';
import { isOpen, openWindow } from '../../../ui/windows';
import type { DungeonMapRaid } from '../map/DungeonMapRaid';
import { TaskState } from '../messages';
import { priceOf } from '../price';
import { personOf } from '../scene';
import { Find } from '../things';

/**
 * Length in ms of one frame at 30 per second; the animation of the floor name is given in such
 * frames.
 */
const FRAME = 1000 / 30;
const TRANSFER_GUIDE = 4071;
/** Idle time in seconds before the player is reminded of his tasks, and interval of the check in ms. */
const [IDLE, LOOKS] = [20, 5000];
const SHOP_PAGE = 15;
const HELP = 39;
const SOUNDS = 407;
const MORE_DAMAGE = 241;

enum Words {
  Closed = 30036872, // 地宫现在没有开放
  BossHere = 30036939, // 已现身
  NextBoxes = 30036929, // 下批宝箱
  BoxesLeft = 30036924, // 宝箱
  Leave = 30036955, // 要离开地宫吗？
  SentAway = 30036953, // 地宫今日已关闭，下次再来
  DuelRefused = 30036940, // 对方婉拒了你的切磋
  SameBlood = 30036900, // 你的血脉与本层相当
  BetterBlood = 30036891, // 你的血脉比本层高{0}阶，伤害提高{1}%
  WorseBlood = 30036901, // 你的血脉比本层低{0}阶，伤害降低{1}%
}

/** Number of the dungeon in the usage statistics. */
const RECORD = 102;

/** Followed task as shown above the map. */
interface Followed {
  head: string;
  star: number;
  title: string;
  progress: number;
  total: number;
  name: string;
}

export interface DungeonMainPanelTask extends DungeonMainPanelTaskSkin {}
/** The task that the player has selected to follow. */
export class DungeonMainPanelTask extends ItemRenderer<Followed> {
  protected override dataChanged(): void {
    const { head, star, title, progress, total, name } = this.data;
    this.headImg.source = head;
    this.titleLab.text = title;
    // Three stars give "★★★". The number must not be negative, or repeat throws.
    this.starLab.text = '★'.repeat(star);
    this.targetLab.text = `${name} ${progress}/${total}`;
  }
}

/**
 * Merges the parts declared by the skin into the type of the class, so that buttons and groups can
 * be used without being declared here.
 */
export interface DungeonMainPanel extends DungeonMainPanelSkin {}
/** Controls above the map of a floor. */
export class DungeonMainPanel extends BaseEuiView {
  static override LAYER_LEVEL = LayerManager.UI_Popup;
  static override IS_FULL = true;
  /** Whether the buttons on the left are expanded. Kept until the game ends. */
  static OPEN_LEFT_GROUP = false;
  protected curFloor = 1;
  /**
   * Value from which the player can no longer pay to revive. The number is a fallback until
   * UpdateContent reads sinBoardThreshold.
   */
  private _pkValueLimitation = 300;
  /** Number of open windows that hide the controls. */
  private mainUIHideFlag = 0;
  /**
   * Must match the visibility of findPlayerContentGr, because toggleFinder flips it to decide
   * between opening and closing.
   */
  private _isOpenBattleList = false;
  /**
   * Set when the task list should have opened but something covered this panel. The next closing
   * of any window then tries again.
   */
  private waitsToOffer = false;
  protected scene: DungeonMapRaid | undefined;

  protected get model() {
    return GameModules.DungeonRaidModel;
  }

  // ---- static checks

  static override openCheck(showTip: unknown = true): boolean {
    // Just an explicit false silences the tips; a missing or other argument counts as a wish to be
    // told.
    const isTold = showTip !== false;
    // The unlock check comes first, so a player without access is not also told that the dungeon
    // is closed.
    if (!GameModules.UnlockSystem.isSystemUnlockTip(System.Dungeon, isTold)) return false;
    const isRunning = !!GameModules.DungeonRaidModel.getRaidStatus()?.status;
    if (!isRunning && isTold) tip(Words.Closed);
    return isRunning;
  }

  /**
   * The red point lasts until the first opening after a login, because OnOpen sets the same
   * record.
   */
  static checkShowRedPoint(): boolean {
    return DungeonMainPanel.openCheck(false) && !GameModules.TemporaryRecordsModel.checkLoginRecord('DungeonRead');
  }

  /**
   * True while the dungeon is running and the left buttons are folded away.
   */
  static checkLeftGroupRedPoint(): boolean {
    return DungeonMainPanel.openCheck(false) && !DungeonMainPanel.OPEN_LEFT_GROUP;
  }

  /** Also works outside the dungeon. */
  static openShop(): void {
    openWindow('ExchangeShop', exchangesOf(SHOP_PAGE), [Find.Crystal]);
  }

  GetGuideTarget(): Record<number, DisplayObject> {
    return { [TRANSFER_GUIDE]: this.teleportBtn };
  }

  // ---- buttons

  protected override initUI(): void {
    // The actions read this.scene at the click and not here, so the table can be built before
    // OnOpen has supplied a scene.
    const buttons: [Parameters<DungeonMainPanel['_AddClick']>[0], () => void][] = [
      [this.bountyBtn, () => this.openTasks()],
      [this.bountyBtn0, () => this.openTasks()],
      [this.bossBtn, () => this.openBosses()],
      [this.bossBtn0, () => this.openBosses()],
      [this.shopBtn, DungeonMainPanel.openShop],
      [this.rewardFindBtn, () => openWindow('DungeonRewardFindView')],
      [this.chatEntrance, () => this.chatEntrance.openChat()],
      [this.btnFind, () => this.toggleFinder()],
      [this.findClickGr, () => this.toggleFinder()],
      [this.taskComp, () => dispatch(MessageDef.DUNGEON_TRACK_TASK)],
      [this.foldBtn, () => this.toggleButtons()],
      [this.teleportBtn, () => this.scene?.chooseFloor()],
      [this.btnHideEye, () => this.scene?.crowd.setHidePlayer(!this.scene.crowd.isHidePlayer())],
      [this.closeBtn, () => askInTurn([{ text: text(Words.Leave), key: 'DungeonClose' }], () => this.goHome())],
      [this.rebornBtn, () => this.riseNow()],
      [this.emojiBtn, () => openWindow('MainPopupEmojiPanel', this.emojiBtn)],
      [this.pkValItemGr, () => openWindow('DungeonPkValueWashPanel')],
      [this.buffGr, () => this.showBuff()],
      [this.helpBtn, () => GameModules.UserTips.showHelpContent(HELP)],
      [this.settingBtn, () => openWindow('DungeonSettingView')],
    ];
    for (const [button, act] of buttons) this._AddClick(button, act);
    this.btnPreset.setSystem(System.Dungeon);
    // These parts start hidden and without taking up space; later updates or clicks bring them
    // back.
    const hidden = [this.bountyTipGroup, this.bossTipGroup, this.pkForbidGr, this.findPlayerContentGr];
    for (const part of [...hidden, this.secondRefreshTipsGr]) Util.setIncludeInLayoutVisible(part, false);
  }

  protected override initRedTarget(): void {
    this.bindRedNode(RedTrees.RaidRedTree, 'DungeonWantedPanel', this.bountyBtn);
    this.bindRedNode(RedTrees.RaidRedTree, 'DungeonBossInfoPanel', this.bossBtn);
    this.bindRedNode(RedTrees.RaidRedTree, 'DungeonShowGroup', this.foldBtn);
  }

  private openTasks(): void {
    Util.setIncludeInLayoutVisible(this.bountyTipGroup, false);
    openWindow('DungeonTaskMainWin', 0);
  }

  private openBosses(): void {
    Util.setIncludeInLayoutVisible(this.bossTipGroup, false);
    openWindow('DungeonBossInfoView');
  }

  private toggleFinder(): void {
    this._isOpenBattleList = !this._isOpenBattleList;
    Util.setIncludeInLayoutVisible(this.findPlayerContentGr, this._isOpenBattleList);
    // Both are in the same place.
    this.bossRankPanel.covered = this._isOpenBattleList;
    // The list refreshes itself by timer, so hiding it must also call OnClose.
    if (this._isOpenBattleList) this.findPlayer.OnOpen();
    else this.findPlayer.OnClose();
  }

  /**
   * The new state is written before the message goes out, since checkLeftGroupRedPoint reads it to
   * decide about the red point.
   */
  private toggleButtons(): void {
    DungeonMainPanel.OPEN_LEFT_GROUP = !DungeonMainPanel.OPEN_LEFT_GROUP;
    this.updateLeftGroup();
    dispatch(MessageDef.DUNGEON_TAB_RED_UPDATE);
  }

  private updateLeftGroup(): void {
    const { OPEN_LEFT_GROUP } = DungeonMainPanel;
    Util.setIncludeInLayoutVisible(this.leftGroup, OPEN_LEFT_GROUP);
    this.foldBtn.rotation = OPEN_LEFT_GROUP ? 225 : 0;
  }

  /**
   * The panel closes in the callback of the cloud effect, and the tip follows after that. Leaving
   * by the button passes no words; when the dungeon itself closes, the player is told why he was
   * sent away.
   */
  private goHome(words?: Words): void {
    GameModules.ViewManager.showCloud(() => {
      this.CloseSelf();
      if (words) tip(words);
    });
  }

  // ---- opening and closing

  protected override OnOpen(scene?: DungeonMapRaid): void {
    // Paired with endRecord in OnClose.
    GameModules.RecordModel?.startRecord(RECORD);
    this.scene = scene;
    GameMap.moveTo(this.battleGroup);
    // The scene draws into this panel's mini map from now on, so OnClose has to withdraw it again.
    scene?.maps.setMiniMap(this.miniMap);
    GameModules.SoundManager?.LoadEffectAsyncWithSceneId(SOUNDS);
    // The wrappers drop whatever a message carries. Without them its first argument could reach
    // updateTaskInfoGroup as canOpen and suppress the offer of tasks.
    const changes: [string, () => void][] = [
      [MessageDef.DUNGEON_REBORN_COUNTDOWN, () => this.updateReborn()],
      [MessageDef.DUNGEON_TASK_UPDATE, () => this.updateTaskInfoGroup()],
      [MessageDef.DUNGEON_TRACK_TASK, () => this.updateTaskInfoGroup()],
      [MessageDef.DUNGEON_PK_UPDATE, () => this.updatePkValGr()],
      [MessageDef.DUNGEON_BOSS_TIP_UPDATE, () => this.updateBossTip()],
      [MessageDef.DUNGEON_FLOOR_UPDATE, () => this.updateArrow()],
      [MessageDef.PRESET_VIEW_UPDATE, () => this.updateArrow()],
      [MessageDef.DUNGEON_JAIL_UPDATE, () => this.updatePkForbidState()],
      [MessageDef.DUNGEON_BOX_TIP_UPDATE, () => this.updateRefreshTips()],
      [MessageDef.DUNGEON_HIDE_EYE_SWITCH_UPDATE, () => this.updateEye()],
      [MessageDef.DUNGEON_CLOSE, () => this.goHome(Words.SentAway)],
      [MessageDef.DUNGEON_INFO_UPDATE, () => this.UpdateContent()],
    ];
    for (const [event, change] of changes) this.observe(event, change);
    // Closing a window is the moment to repeat an offer that was held back; without a waiting
    // offer nothing is redrawn.
    this.observe(MessageDef.ANY_VIEW_CLOSE, () => this.waitsToOffer && this.updateTaskInfoGroup());
    // Passed directly, unlike the handlers above, because the message's boolean says whether to
    // hide or to show.
    this.observe(MessageDef.DUNGEON_MAIN_UI_HIDE_SWITCH, this.hideForOthers);
    // Boss fights have their own ranking.
    this.observe(MessageDef.DUNGEON_BOSS_FIGHT_UPDATE, this.showRanking);
    this.observe(MessageDef.DUNGEON_DUEL_LAUNCH, this.dungeon_duel_launch);
    this.outputPanel.initEvent();
    // No boss fight is running on opening, so the ranking starts visible.
    this.showRanking(false);
    this.model.startPkValTimerCheck();
    // Has no effect while raid data is missing; DUNGEON_INFO_UPDATE calls it again later.
    this.UpdateContent();
    this.updateArrow();
    this.updateEye();
    // Recorded before the message, so that a red point checked in response is already gone.
    GameModules.TemporaryRecordsModel.setLoginRecord('DungeonRead', true);
    dispatch(`${MessageDef.SAME_LOGIN_RECORD_UPDATE}DungeonRead`);
    dispatch(MessageDef.MAIN_POPUP_MENU_CLOSE);
    this.showFloorName(text(GameModules.Config.DungeonFloorConfig?.[this.curFloor]?.floorName ?? 0));
    this.updateBossTip();
  }

  protected override OnClose(): void {
    GameModules.RecordModel?.endRecord(RECORD);
    // Ends both the revival countdown and the check for idleness, which are registered on this
    // object.
    TimerManager.ins().removeAll(this);
    this.model.cancelPkValTimerCheck();
    this.outputPanel.removeEvent();
    this.findPlayer.OnClose();
    this.dungeonDuelPart.setVisible(false);
    this.dungeonDuelPart.Clear();
    // Reset together with the group below, so that the first click after reopening shows the list
    // instead of hiding it.
    this._isOpenBattleList = this.bossRankPanel.covered = false;
    Util.setIncludeInLayoutVisible(this.findPlayerContentGr, false);
    this.scene?.maps.setMiniMap(undefined);
    this.miniMap.clear();
    // A window that had hidden the controls may not report back after this panel has closed.
    // Starting from zero keeps them from staying hidden at the next opening.
    this.mainUIHideFlag = 0;
    this.uiScene.visible = true;
  }

  UpdateContent(): void {
    // Before the raid data arrives nothing is drawn and the idle check is not started.
    if (!this.model.raidInfo) return;
    const { sinBoardThreshold } = GameModules.Config.DungeonBaseConfig ?? {};
    this._pkValueLimitation = sinBoardThreshold ?? this._pkValueLimitation;
    this.updateReborn();
    this.updateRefreshTips();
    this.updateLeftGroup();
    // A general refresh may update the followed task but must not open the task list over the map.
    this.updateTaskInfoGroup(false);
    this.updatePkValGr();
    this.updatePkForbidState();
    // Depends on the task update above, which follows a taken task by itself. The reminder is
    // therefore left for players who have unfinished tasks but follow none.
    if (this.model.ifHaveUnFinishTask() && !this.model.nowTrackTaskId) this.remind();
    TimerManager.ins().doTimer(LOOKS, 0, this.lookAtTasks, this);
    // The list of players is offered once the second floor is unlocked.
    Util.setIncludeInLayoutVisible(this.btnFind, this.model.isFloorUnlock(2));
  }

  protected remind(): void {
    Util.setIncludeInLayoutVisible(this.bountyTipGroup, true);
  }

  /** Reminds an idle player of his tasks. */
  private lookAtTasks(): void {
    const { model } = this;
    const now = GameServer.serverTime;
    // Times are in seconds, and 0 means that no movement has been noted. After a move at 100, the
    // player is idle from 120 on.
    const isIdle = model._lastMoveTime > 0 && now - model._lastMoveTime >= IDLE;
    if (!isIdle || !model.ifHaveUnFinishTask() || model.nowTrackTaskId) return;
    this.remind();
    // Restarts the idle period, so the reminder returns after another 20 seconds and not at the
    // next check 5 seconds later.
    model._lastMoveTime = now;
  }

  /** Hides the controls for a window. Counted, since several windows can need it. */
  private hideForOthers(isHidden: boolean): void {
    // With two hiding windows the counter is 2; closing one leaves 1 and the controls stay hidden
    // until the second closes. The lower bound of 0 absorbs a surplus message to show them, which
    // would otherwise cancel a later one to hide.
    this.mainUIHideFlag = Math.max(0, this.mainUIHideFlag + (isHidden ? 1 : -1));
    this.uiScene.visible = !this.mainUIHideFlag;
  }

  protected showRanking(isFighting: boolean): void {
    Util.setIncludeInLayoutVisible(this.bossRankPanel, !isFighting);
  }

  private updateEye(): void {
    // Without a scene the icon is the same as for visible players.
    this.btnHideEye.icon = this.scene?.crowd.isHidePlayer() ? 'syt_bt_eye_2' : 'syt_bt_eye_1';
  }

  // ---- boss and boxes

  protected updateBossTip(): void {
    this.popBoss(this.model.ifHaveBoss());
    this.updateRefreshTips();
  }

  /** Briefly announces the boss. */
  protected popBoss(isHere: boolean): void {
    Util.setIncludeInLayoutVisible(this.bossTipGroup, isHere);
    // The override replaces an animation still running on the tip, so a repeated announcement
    // starts again from zero size. The whole sequence takes 1400 ms, after which the group gives
    // up its space.
    if (isHere)
      Tween.get(this.bossTip, { override: true })
        .set({ scaleX: 0, scaleY: 0 })
        .to({ scaleX: 1, scaleY: 1 }, 150, Ease.cubicIn)
        .wait(1200)
        .to({ scaleX: 0, scaleY: 0 }, 50, Ease.cubicIn)
        .call(() => Util.setIncludeInLayoutVisible(this.bossTipGroup, false));
  }

  protected updateRefreshTips(): void {
    const { scene, model } = this;
    if (!scene) return;
    if (model.ifHaveBoss()) {
      // The countdown is stopped before the fixed text is set, since both use the same label.
      this.refreshTimeLabel1.Stop();
      this.refreshTimeLabel1.text = text(Words.BossHere);
    } else this.refreshTimeLabel1.SetEndTime(Math.floor(model.GetBossNextTime()));
    // The second label has two uses: the number of boxes while some are left, otherwise a
    // countdown to the next batch.
    const boxes = scene.getBoxCount();
    this.refreshTips2.text = text(boxes > 0 ? Words.BoxesLeft : Words.NextBoxes);
    this.refreshTimeLabel2.Stop();
    if (boxes > 0) {
      this.refreshTimeLabel2.text = String(boxes);
      return;
    }
    const day = startOfDay(GameServer.serverTimeMilli) / 1000;
    // The refresh times are seconds since the start of the day and must be in ascending order,
    // because the first one in the future is taken. With 36000 and 72000, noon gives 72000, which
    // is 20:00.
    const next = GameModules.Config.DungeonBaseConfig?.boxRefreshTime.find(
      (seconds) => day + seconds > GameServer.serverTime,
    );
    // After the last batch of the day, or without the table, dashes replace the countdown.
    if (next === undefined) this.refreshTimeLabel2.text = '--:--:--';
    else this.refreshTimeLabel2.SetEndTime(day + next);
  }

  // ---- player

  private updateReborn(): void {
    const { _rebornTime } = this.model;
    const isLying = _rebornTime > GameServer.serverTimeMilli;
    const { reviveCost } = GameModules.Config.DungeonBaseConfig ?? {};
    // The limit itself is excluded: at a limit of 300, a player with 299 may pay and one with 300
    // has to wait. Without a configured cost the button stays hidden too.
    const canPay = this.model.getPkVal() < this._pkValueLimitation && !!reviveCost;
    // Reported just when the group is about to appear. It has to come before the next line, which
    // changes the visibility tested here.
    if (isLying && !this.rebornGroup.visible) this.stage?.touches.changedByItself(this.rebornGroup);
    Util.setIncludeInLayoutVisible(this.rebornGroup, isLying);
    Util.setIncludeInLayoutVisible(this.rebornBtn, canPay);
    Util.setIncludeInLayoutVisible(this.rebornCostItem, canPay);
    if (reviveCost) this.rebornCostItem.data = priceOf(reviveCost);
    // Removed before it is added again, so repeated updates leave one countdown running. This also
    // ends it when the player is no longer lying.
    TimerManager.ins().remove(this.countReborn, this);
    if (!isLying) return;
    // Called at once, so the label does not show an old number during the first second.
    this.countReborn();
    TimerManager.ins().doTimer(1000, 0, this.countReborn, this);
  }

  private countReborn(): void {
    const left = this.model._rebornTime - GameServer.serverTimeMilli;
    // Rounded down and kept from going negative: 4500 ms are shown as 4.
    this.rebornCountDown.text = String(Math.max(0, Math.floor(left / 1000)));
    if (left <= 0) this.rise();
  }

  /**
   * Shared by the end of the countdown and the paid revival. Setting the time to 0 marks the
   * player as standing for later updates and for the automatic boss fights, which stop while it
   * lies in the future.
   */
  private rise(): void {
    TimerManager.ins().remove(this.countReborn, this);
    this.model._rebornTime = 0;
    Util.setIncludeInLayoutVisible(this.rebornGroup, false);
    this.scene?.getMainRole()?.playRebornEff();
  }

  private riseNow(): void {
    const { reviveCost } = GameModules.Config.DungeonBaseConfig ?? {};
    if (!reviveCost || !GameModules.ItemModel.checkItemEnough(reviveCost.id, reviveCost.count)) return;
    // The player rises on the screen right away, and the request to the server follows without
    // waiting for an answer.
    this.rise();
    this.model.sendReborn();
  }

  private updatePkValGr(): void {
    const value = this.model.getPkVal();
    this.pKHatred.setHatredValue(value);
    const rests = GameModules.Config.DungeonBaseConfig?.sinDescLimit ?? 0;
    // The value is shown from sinDescLimit upwards, with the limit included. Without the table the
    // limit is 0.
    Util.setIncludeInLayoutVisible(this.pkValItemGr, value >= rests);
  }

  private updatePkForbidState(): void {
    const isInJail = this.model.checkIsInJail();
    Util.setIncludeInLayoutVisible(this.pkForbidGr, isInJail);
    // The model gives milliseconds, while the label expects seconds.
    if (isInJail) this.pkForbidTimeLab.SetEndTime(this.model.getJailFreeTime() / 1000);
  }

  // ---- the player's bloodline compared with the requirement of the floor

  private get bloodDifference(): number {
    // Positive if the worn bloodline is above the floor's requirement: quality 5 against 3 gives
    // 2. Wearing none counts as 0 and gives -3 on the same floor. While the bloodline system is
    // locked the result is 0, so no arrow appears.
    const { BloodlineModel, Config, PresetModel: presets, UnlockSystem } = GameModules;
    if (!UnlockSystem.isSystemUnlock(System.Bloodlines)) return 0;
    // The bloodline comes from the set chosen for dungeon battles, which is why a change of
    // presets also redraws the arrow.
    const plan = presets?.GetBattleUsePlan(presets.GetBattleId(System.Dungeon)) ?? 0;
    const worn = BloodlineModel?.getBloodlineDataByUid(presets?.getEffectiveSet(plan)?.bloodline ?? 0);
    const floor = Config.DungeonFloorConfig?.[this.model.getFloorUnlcokFloor()]?.bloodLineQuality ?? 0;
    return (worn ? qualityOf(worn.id) : 0) - floor;
  }

  protected updateArrow(): void {
    const difference = this.bloodDifference;
    // An equal quality hides the arrow, so the red source chosen below for 0 is not seen.
    this.buffArrowImg.visible = difference !== 0;
    this.buffArrowImg.source = difference > 0 ? 'common_bm_jtgreen02' : 'common_bm_jtred02';
  }

  private showBuff(): void {
    const difference = this.bloodDifference;
    const steps = Math.abs(difference);
    // The table is indexed by the distance without its sign, so two steps above and two below read
    // the same row; the sentence chosen next tells gain from loss.
    const more = GameModules.Config.DungeonBuffConfig?.[1]?.[steps]?.attrs[MORE_DAMAGE] ?? 0;
    const words = difference > 0 ? Words.BetterBlood : difference < 0 ? Words.WorseBlood : Words.SameBlood;
    // The attribute is in hundredths of a percent: 1500 is shown as 15.
    const descText = text(words, steps, Math.floor(more / 100));
    CommonDescPop.show({ descText, bindNode: this.buffGr, maxWidth: 470, minHeight: 60 });
  }

  // ---- followed task

  /** Opens the list of tasks, after questions and results that lie above the map. */
  private offerTasks(): void {
    if (isOpen('DungeonTaskMainWin')) return;
    // If the panel is covered, the wish is just remembered. The retry goes through
    // updateTaskInfoGroup, which drops the offer if a task has been taken in the meantime.
    this.waitsToOffer = GameModules.ViewManager.isCovered(this);
    if (!this.waitsToOffer) openWindow('DungeonTaskMainWin', 0);
  }

  protected updateTaskInfoGroup(canOpen: unknown = true): void {
    const { model } = this;
    const { DungeonTaskConfig, MonsterConfig, AppearanceConfig } = GameModules.Config;
    const taken = model.getAllTask().filter(({ status }) => status === TaskState.Taken);
    // Noted before a task is chosen below, so that the case of a vanished task can be told from
    // that of having had none.
    const isFollowed = model.nowTrackTaskId > 0;
    // With nothing followed, the last taken task in the list is chosen and stored in the model.
    if (!isFollowed && taken.length) model.nowTrackTaskId = taken.at(-1)!.id;
    const task = taken.find(({ id }) => id === model.nowTrackTaskId);
    Util.setIncludeInLayoutVisible(this.bountyInfoGroup, !!task);
    if (!task) {
      // A followed task that is no longer among the taken ones is just dropped here, without
      // opening the list. The next update then follows another taken task or, if there is none,
      // offers the list.
      if (isFollowed) model.nowTrackTaskId = 0;
      else if (canOpen !== false) this.offerTasks();
      return;
    }
    Util.setIncludeInLayoutVisible(this.bountyTipGroup, false);
    const row = DungeonTaskConfig?.[task.id];
    const monster = row && MonsterConfig?.[row.target];
    if (!row || !monster) return;
    this.taskComp.data = {
      head: AppearanceConfig?.[monster.monsterShow]?.picture ?? '',
      star: row.star,
      title: text(row.title),
      progress: task.progress,
      total: row.num,
      name: text(monster.monsterName),
    };
  }

  // ---- duels

  private dungeon_duel_launch(card: PushOf<typeof PushId.dungeonDuel>): void {
    const { state, attackerId, defenderId, timeout, otherInfo } = card;
    const own = GameModules.ActorModel.actorID;
    const { dungeonDuelPart: part } = this;
    const defender = this.scene?.GetEntity(defenderId);
    // The server sends `otherInfo`, the attacker's data, only to the defender. The attacker sees the defender's figure on the map.
    const other = attackerId === own && defender ? { ...personOf(defender), dbid: defenderId } : otherInfo;
    // State 0 opens the card. If the other person's data cannot be found, the code falls through
    // and closes the card instead.
    if (state === 0 && other) {
      if (attackerId === own) part.setDuelAtkShowInfo(other, timeout);
      else if (defenderId === own) part.setDuelDefShowInfo(other, timeout);
      part.setVisible(true);
      return;
    }
    // State 1 is a refusal, and just the player who asked is told. Other states close the card
    // without a tip.
    if (state === 1 && attackerId === own) tip(Words.DuelRefused);
    // Hiding runs an animation, while Clear drops the request and its timer immediately.
    part.setVisible(false);
    part.Clear();
  }

  // ---- the name of the floor

  private showFloorName(name: string): void {
    this.fishRoomNameLab.text = name;
    this.nameGr.visible = true;
    // The previous run ended with the group transparent and invisible, so both are restored before
    // the tweens start.
    this.nameGr.alpha = 1;
    Tween.get(this.namgGangBg, { override: true })
      .set({ alpha: 0 })
      .to({ alpha: 0.4 }, 5 * FRAME)
      .wait(75 * FRAME)
      .to({ alpha: 0 }, 5 * FRAME);
    Tween.get(this.nameLabelGr, { override: true })
      .set({ scaleX: 0, alpha: 0 })
      .to({ scaleX: 1.04, alpha: 1 }, 500, Ease.quadOut)
      .to({ scaleX: 1 }, 5 * FRAME);
    // The wait matches the background's 5, 75 and 5 frames, about 2.8 seconds. The group then
    // fades over 10 more frames and is hidden.
    Tween.get(this.nameGr, { override: true })
      .wait(85 * FRAME)
      .to({ alpha: 0 }, 10 * FRAME)
      .set({ visible: false });
  }
}
