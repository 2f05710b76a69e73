/*
 * Shows the controls above the square and ties the window's life to that of the map. Opening asks
 * the server for the map and hides the controls; the loaded map then calls ShowPanel, which hands
 * over the scene and reveals them. From then on bus events update the countdowns, gifts and
 * wishes, while taps on tasks go to the scene, which walks the player there. Closing undoes the
 * timers and the mini map, and returns to the home map if no scene has arrived yet.
 */
import { GameMap } from '../../../battle/map/GameMap';
import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { System } from '../../../core/ids';
import { GameModules } from '../../../core/modules/GameModules';
import { say } from '../../../core/text/say';
import { text, tip } from '../../../core/text/words';
import { TimerManager } from '../../../core/timers/TimerManager';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { LayerManager } from '../../../core/view/LayerManager';
import type { ItemTapEvent } from '../../../engine';
import { GameServer } from '../../../net/clock/GameServer';
import { closeWindow } from '../../../ui/entries/questions';
import { askInTurn } from '../../../ui/popups/warn/questions';
import { openWindow } from '../../../ui/windows';
import type { TempleMapRaid } from '../map/TempleMapRaid';
import { TEMPLE_MAP, TemplePart } from '../messages';
import { partOf } from '../parts/lookup';
import type { TempleFestivalGIftPartData } from '../parts/TempleFestivalGIftPartData';
import { TempleTaskPartData } from '../parts/TempleTaskPartData';

const FLOWER = 136;
const HELP = 76;
const SOUNDS = 409;
/** Idle time in seconds before the reminder of the games, and interval of the check in ms. */
const [IDLE, LOOKS] = [20, 5000];
/** Time in ms after which the controls are shown even if the map has not loaded. */
const PATIENCE = 4000;
/**
 * Rotation of the fold button in degrees while the left group is expanded; it is 0 when folded.
 */
const UNFOLDED = 225;
/**
 * Chat settings with and without the unlocked cross-server chat.
 */
const [ALL_WORLDS, WORLD] = [3, 0];

/**
 * Text ids. None is 0, so goHome can test for a missing one by truthiness.
 */
enum Words {
  Leave = 30080012, // 离开云上灯市，回到家中吗？
  FireworksUntil = 30080019, // 烟花还有
  Closed = 30080021, // 今日的灯市已经散了
}

export interface TempleMainPanel extends TempleMainPanelSkin {}
/** Window with the controls above the map of the square. */
export class TempleMainPanel extends BaseEuiView {
  static override LAYER_LEVEL = LayerManager.UI_Popup;
  static override IS_FULL = true;
  /** Whether the buttons on the left are expanded. */
  static OPEN_LEFT_GROUP = true;
  /**
   * Unset until the map has loaded. After a reconnection ShowPanel replaces it with the new scene,
   * and TempleMapRaid.Init reads the old one to keep this window open.
   */
  scene: TempleMapRaid | undefined;

  private get templeModel() {
    return GameModules.TempleModel;
  }

  /**
   * Anything but an explicit false shows the hint about the locked system, so callers may pass
   * other values.
   */
  static override openCheck(showTip: unknown = true): boolean {
    return GameModules.UnlockSystem.isSystemUnlockTip(System.Temple, showTip !== false);
  }

  /**
   * The dot marks the folded group, and disappears once the buttons are expanded. Passing false
   * keeps this frequent check from showing a tip.
   */
  static checkLeftGroupRedPoint(): boolean {
    return TempleMainPanel.openCheck(false) && !TempleMainPanel.OPEN_LEFT_GROUP;
  }

  protected override initUI(): void {
    const buttons: [Parameters<TempleMainPanel['_AddClick']>[0], () => void][] = [
      [this.closeBtn, () => askInTurn([{ text: text(Words.Leave), key: 'TempleClose' }], () => this.goHome())],
      [this.helpBtn, () => GameModules.UserTips.showHelpContent(HELP)],
      [this.foldBtn, () => this.toggleButtons()],
      [this.rankBtn, () => openWindow('TempleGameRankMainWin')],
      [this.gameBtn, () => this.openGames()],
      [this.gameBtn0, () => this.openGames()],
      [this.shopBtn, () => openWindow('TempleShopPanel')],
      [this.chatEntrance, () => this.chatEntrance.openChat()],
      [this.btnHideEye, () => this.setWishes(!GameModules.MarqueeModel.isShowDanmaku)],
      [this.emojiBtn, () => openWindow('MainPopupEmojiPanel', this.emojiBtn)],
    ];
    for (const [button, act] of buttons) this._AddClick(button, act);
    // Taps do nothing while the map is loading, because there is no scene yet to walk in.
    this._AddItemClick(this.outputPanel.list, ({ item }: ItemTapEvent) => this.scene?.trackTask(item.taskId));
    this.currencyItem1.data = { itemId: FLOWER };
  }

  // ---- opening and closing

  protected override OnOpen(): void {
    // Listeners come before the request to enter, so that no event caused by it is missed.
    this.initEvent();
    // Transparent until showControls runs, either from ShowPanel or after PATIENCE, whichever is
    // first.
    this.contentGr.alpha = 0;
    TimerManager.ins().doTimer(PATIENCE, 1, this.showControls, this);
    GameModules.SoundManager?.LoadEffectAsyncWithSceneId(SOUNDS);
    GameModules.CommonRaidModel.sendEnterDungeonMap(TEMPLE_MAP);
    this.refresh();
    GameModules.TemporaryRecordsModel.setLoginRecord('Temple', true);
    dispatch(`${MessageDef.SAME_LOGIN_RECORD_UPDATE}Temple`);
  }

  private initEvent(): void {
    // Most entries redraw one part of the window. The closing of the square sends the player home
    // without a question, unlike the close button, and an open mini game hides the wishes until it
    // closes.
    const changes: [string, () => void][] = [
      [MessageDef.TEMPLE_ENTER_UPRATE, () => this.refresh()],
      [MessageDef.TEMPLE_FIRE_WORKS_STATUS_UPDATE, () => this.updateStartTime()],
      [MessageDef.TEMPLE_Festival_Status_UPDATE, () => this.updateFestavalStartTime()],
      [MessageDef.TEMPLE_FRSTIVAL_GIFT_STATUS_UPDATE, () => this.updateRedPicket()],
      [MessageDef.TEMPLE_FESTVIAL_GIFT_NUM_UPDATE, () => this.updateRedPicket()],
      [MessageDef.TEMPLE_CLOSE, () => this.goHome(Words.Closed)],
      [MessageDef.TEMPLE_MINEGAME_OPEN, () => this.setWishes(false)],
      [MessageDef.TEMPLE_MINEGAME_CLOSE, () => this.setWishes(true)],
      // The window is still open because a game lies above it.
      [MessageDef.RECONNET_SUCCESS, () => GameModules.CommonRaidModel.sendEnterDungeonMap(TEMPLE_MAP)],
    ];
    for (const [event, change] of changes) this.observe(event, change);
    this.outputPanel.initEvent();
  }

  /** Called when the map has loaded. */
  ShowPanel(scene: TempleMapRaid): void {
    this.scene = scene;
    // Brings the shared map into this window, below its controls.
    GameMap.moveTo(this.battleGroup);
    scene.maps.setMiniMap(this.miniMap);
    this.showControls();
    // The cloud may lift after the window has been closed, so the entrance effect checks that it
    // is still open.
    const arrive = (): unknown => this.m_IsOpen && scene.getMainRole()?.addEnterMapEff();
    GameMap.GetMap()._mapImage.whenShown(() => GameModules.ViewManager.hideCloud(arrive));
  }

  private showControls(): void {
    // When the map is faster than PATIENCE, the waiting timer is no longer needed.
    TimerManager.ins().remove(this.showControls, this);
    this.contentGr.alpha = 1;
  }

  protected override OnClose(): void {
    // Stops the repeating reminder, and the PATIENCE timer if the map never arrived.
    TimerManager.ins().removeAll(this);
    this.outputPanel.removeEvent();
    // Detaches the mini map from the scene before its contents are cleared.
    this.scene?.maps.setMiniMap(undefined);
    this.miniMap.clear();
    this.chatEntrance.clearData();
    GameModules.MarqueeModel.setDanmakuState(false);
    closeWindow('TempleFireworkDanmakuWin');
    // The map is still loading, so cancel it by returning to the home map.
    if (!this.scene) GameModules.CommonRaidModel.EnterNormapMap();
  }

  /**
   * Closes the window behind the cloud, so the change of map isn't seen. Words are shown
   * afterwards if given; the close button passes none, as the player has just confirmed.
   */
  private goHome(words?: Words): void {
    GameModules.ViewManager.showCloud(() => {
      this.CloseSelf();
      if (words) tip(words);
    });
  }

  /** Also called after the server has sent all events again. */
  private refresh(): void {
    this.updateStartTime();
    this.updateFestavalStartTime();
    this.updateRedPicket();
    // Wishes and the left group return to their shown state here, whatever the player chose
    // before.
    this.setWishes(true);
    TempleMainPanel.OPEN_LEFT_GROUP = true;
    this.updateLeftGroup();
    this.showHint(TempleTaskPartData.isHaveGameTask());
    // A repeat count of 0 keeps the check running until OnClose removes it.
    TimerManager.ins().doTimer(LOOKS, 0, this.remindOfGames, this);
    this.chatEntrance.setData(this.hasAllWorlds ? ALL_WORLDS : WORLD, 3, true);
  }

  // ---- events of the square

  private updateStartTime(): void {
    const isOpen = this.templeModel.isFireWorkShow();
    // Taken out of the layout as well as hidden, so that the neighbours close the gap.
    Util.setIncludeInLayoutVisible(this.timeGroup, isOpen);
    this.timePrefixLabel.text = text(Words.FireworksUntil);
    if (isOpen) this.countTo(TemplePart.Firework, this.startTimeLabel);
    GameModules.MarqueeModel.checkDanmaku();
  }

  private updateFestavalStartTime(): void {
    const isOpen = this.templeModel.isFestivalFireWorkShow();
    Util.setIncludeInLayoutVisible(this.festavalTimeGroup, isOpen);
    this.festavalTimePrefixLabel.text = say('金色烟花还有');
    if (isOpen) this.countTo(TemplePart.FestivalFirework, this.festavalTimeLabel);
    GameModules.MarqueeModel.checkDanmaku();
  }

  /**
   * The server gives milliseconds and the label takes seconds: 1,700,000,000,000 becomes
   * 1,700,000,000. A part without data counts to 0.
   */
  private countTo(part: TemplePart, label: TempleMainPanel['startTimeLabel']): void {
    label.SetEndTime((partOf(part)?.endTime ?? 0) / 1000);
  }

  private updateRedPicket(): void {
    const isOpen = this.templeModel.isFestivalGiftShow();
    Util.setIncludeInLayoutVisible(this.redPicketGroup, isOpen);
    // The count and the icon are left as they were while the group is hidden.
    if (!isOpen) return;
    const gifts = partOf<TempleFestivalGIftPartData>(TemplePart.FestivalGift);
    this.redPacketNumLab.text = String(gifts?.gethaveCount() ?? 0);
    const [gift] = GameModules.Config.TempleBaseConfig?.festivalGiftContent ?? [];
    const icon = gift && GameModules.Config.AssetsConfig?.[gift.id]?.icon;
    if (icon) this.giftIconImg.source = icon;
  }

  /** Shows or hides the wishes of other players. */
  private setWishes(shown: boolean): void {
    GameModules.MarqueeModel.setDanmakuState(shown);
    this.btnHideEye.icon = shown ? 'temple_bt_danmu_1' : 'temple_bt_danmu_2';
  }

  // ---- the games

  private showHint(isShown: boolean): void {
    Util.setIncludeInLayoutVisible(this.gameTipGroup, isShown);
  }

  /**
   * Runs every 5 s but compares in seconds. With a last move at 100, the check at 115 does nothing
   * and the one at 120 shows the hint. Until the player first taps the map there is no time to
   * compare with, and no reminder.
   */
  private remindOfGames(): void {
    const { templeModel: model } = this;
    const now = GameServer.serverTime;
    if (!model._lastMoveTime || now - model._lastMoveTime < IDLE || !TempleTaskPartData.isHaveGameTask()) return;
    this.showHint(true);
    // Counts the reminder as a move, so the next one is at least 20 s away: after 120, not before
    // 140.
    model._lastMoveTime = now;
  }

  private openGames(): void {
    this.showHint(false);
    openWindow('TempleGameView');
  }

  // ---- buttons

  private toggleButtons(): void {
    TempleMainPanel.OPEN_LEFT_GROUP = !TempleMainPanel.OPEN_LEFT_GROUP;
    this.updateLeftGroup();
    // The red dot depends on whether the group is folded, so its other displays must be told of
    // the change.
    dispatch(MessageDef.RED_POINT_UPDATE);
  }

  private updateLeftGroup(): void {
    const { OPEN_LEFT_GROUP } = TempleMainPanel;
    Util.setIncludeInLayoutVisible(this.leftGroup, OPEN_LEFT_GROUP);
    this.foldBtn.rotation = OPEN_LEFT_GROUP ? UNFOLDED : 0;
    this.foldDot.visible = TempleMainPanel.checkLeftGroupRedPoint();
  }

  private get hasAllWorlds(): boolean {
    return GameModules.UnlockSystem.isSystemUnlock(System.CrossServerChat);
  }
}
