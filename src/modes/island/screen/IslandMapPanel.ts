/*
 * Runs the screen of the island war and connects its parts: the scrolled scene, the small map, the
 * information around them and the panel of a building. OnOpen subscribes to the events of the war,
 * enters the scene and draws all information from the models. After that an event redraws the
 * parts it concerns, and a new stage redraws everything. A selected building goes through
 * openQueueWin, which replaces the lower controls with the building's panel; queueClosed brings
 * them back.
 */
import { records } from '../../../core/config/rows';
import { GameConst } from '../../../core/constants/GameConst';
import { chain, scale } from '../../../core/effects/chain';
import { System } from '../../../core/ids';
import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import { RedTrees } from '../../../core/red/trees';
import { UserInfo } from '../../../core/session/UserInfo';
import { TextFlowUtils } from '../../../core/text/TextFlowUtils';
import { text, tip } from '../../../core/text/words';
import { TimerManager } from '../../../core/timers/TimerManager';
import { UIUtils } from '../../../core/ui/UIUtils';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { Ease, Event, frame, type Group, storage, Tween } from '../../../engine';
import { AppInfo } from '../../../launcher/app/AppInfo';
import { GameServer } from '../../../net/clock/GameServer';
import { classOf } from '../../../ui/entries/questions';
import { whenFree } from '../../../ui/interruptions';
import { askInTurn } from '../../../ui/popups/warn/questions';
import { CountDownLabel } from '../../../ui/progress/CountDownLabel';
import { isOpen, openWindow, showWayTo } from '../../../ui/windows';
import { AltarEffectType, BuildingType, IslandPlayerState, Stage } from '../constants';
import { IslandConst } from '../IslandConst';
import { IslandMessageDef } from '../IslandMessageDef';
import { IslandUtil } from '../IslandUtil';
import type { IslandBuildingCell } from '../map/IslandBuildingCell';
import { IslandHexTileCell } from '../map/IslandHexTileCell';
import { askSpeedUp } from '../war/askSpeedUp';
import { Words } from '../words';

const [HELP, SOUNDS, RECORD] = [114, 412, 104];
const MUSIC = 'effect_wdbh_bgm_mp3';
/**
 * Time in ms between two requests for the rank of the camp.
 */
const RANK_POLL = 6000;
/** Minimum duration of the clouds in ms. */
const CLOUDS = 1000;
/**
 * Remaining time in ms from which the countdown is red.
 */
const LAST_MINUTES = 30 * 60_000;
const CHAT = [{ type: 1001 }, { type: 1002 }, { type: 2 }];
const LEAVE = 30032800; // 确定要离开海岛吗？
const PLACE = 30099189; // {0}
/** Key of the "don't ask again" choice, shared by the questions before leaving and before returning to the camp. */
const QUESTIONS = 'IslandForceReturn';
/**
 * Each pair holds the colour of the text and that of its outline.
 */
const [GREEN, RED, CYAN] = [
  [0x60ff28, 0x001406],
  [0xfb3030, 0x6d2020],
  [0x00f6ff, 0x03007a],
];
/** Initial zoom of the map. */
const ZOOM = 0.8;
/** Distance in px of the selected building above the centre of the screen. */
const BELOW = 200;
/** Distance of the left switches to the lower edge in px, without and with the panel of a building. */
const [LOW, RAISED] = [260, 540];
/** Duration in frames in which the lower controls are hidden for that panel. */
const LEAVING = 5;
/** Position of the lower controls while the panel of a building is open. */
const BELOW_SCREEN = -200;

/** Buttons with their window, red dot and, if it is not the first one, the page of the window. */
const entries = [
  ['taskBtn', 'IslandScoreTaskPanel', 'IslandScore'],
  ['campBtn', 'IslandCampMainWin', 'IslandCampBtn'],
  ['marketBtn', 'IslandShopView', 'IslandShop'],
  ['followBtn', 'IslandFollowMainWin', 'IslandFollow'],
  ['rankBtn', 'IslandRankMainWin', ''],
  ['shipBtn', 'IslandBarracksPanel', 'IslandBarracks'],
  ['reportBtn', 'IslandReportWin', ''],
  ['giftPackBtn', 'IslandTaskMainView', 'IslandPack', 'IslandPackPanel'],
] as const;

export interface IslandMapPanel extends IslandMapPanelSkin {}
/** The screen of the island war. */
export class IslandMapPanel extends BaseEuiView {
  static override IS_FULL = true;
  static override VIEW_POP_ANIMATION_SHOW = false;
  /** Whether the icons are expanded. Saved until the page is reloaded. */
  static _isOpenRuleIcon = true;
  /** The panel of a building is being opened or closed. */
  static isQueueWinAnim = false;

  private readonly model = GameModules.IslandModel;
  private _isShowEnemyRoute = true;
  /**
   * The building whose selection is animated; null while its panel is closed.
   */
  private _lastClickBuilding: IslandBuildingCell | null = null;

  /**
   * Requires the launch parameter, the unlocked system, a stage and a camp. `showTip` only decides
   * whether the reason is told; a missing parameter or camp refuses without a tip from here.
   */
  static override openCheck(showTip: unknown = true): boolean {
    if (!AppInfo.params.islandOpen) return false;
    const isUnlocked = GameModules.UnlockSystem.isSystemUnlockTip(System.IslandWar, showTip);
    const { stage, camp } = GameModules.IslandModel;
    // Also tells a player who must still unlock it that he would have to wait.
    if (!stage && showTip) tip(Words.NoMatch);
    return isUnlocked && !!stage && !!camp;
  }

  static IslandGuideOpenKey = (): string => `IslandGuideOpen_${UserInfo.UserID}_${UserInfo.ServerID}`;

  GetGuideTarget = () => ({ 1: this.helpBtn });

  // ---- buttons

  protected override initUI(): void {
    const { model } = this;
    // `page` is empty for entries with three elements, so those windows receive no page and open
    // on their first one.
    for (const [button, window, , ...page] of entries)
      this._AddClick(this[button], () => openWindow(window, ...page.map(classOf)));
    this._AddClick(this.closeBtn, () => this.leave());
    this._AddClick(this.smallMap, () => openWindow('IslandSmallMapPanel', this.sceneScroller.getViewportScrollScale()));
    this._AddClick(this.chatEntrance, () => this.chatEntrance.openChat(CHAT));
    this._AddClick(this.openBtn, this.fold);
    this._AddClick(this.myselfPosBtn, () => {
      this.jumpMyViewport();
      this.scene.headMgr.getHead(GameModules.ActorModel.actorID)?.playScaleAnim();
    });
    this._AddClick(this.forceReturnBtn, () => {
      // Checked before the question, so that it is not asked in vain, and again after the answer,
      // because the state may have changed while the question was open.
      const back = (): void => void (model.isCanForceReturn(true) && model.requestForceReturn());
      if (model.isCanForceReturn(true)) askInTurn([{ text: text(Words.ReturnQuestion), key: QUESTIONS }], back);
    });
    this._AddClick(this.replenishBtn, () => this.replenish());
    this._AddClick(this.labSpeedUp, () => askSpeedUp(model));
    this._AddClick(this.helpBtn, () => {
      const { guideReward } = GameModules.Config.IslandBaseConfig ?? {};
      const isTaken = GameModules.IslandGuideModel.isGuideRewardGet();
      GameModules.UserTips.showHelpContent(HELP, undefined, isTaken, guideReward);
    });
    this._AddClick(this.hideEnemyRouteGr, () => this.showEnemyRoutes(!this._isShowEnemyRoute));
    this._AddClick(this.hideTeamSpineGr, () => this.scene.setHideTeam(!this.scene.isHideTeam));
    this.sceneScroller.addEventListener(Event.CHANGE, this.syncSmallMap, this);
  }

  protected override initRedTarget(): void {
    const tree = RedTrees.BtnGroupShowRedTree;
    this.bindRedNode(tree, 'IslandOpenBtn', this.openBtn);
    // An empty name marks a button without a red dot.
    for (const [button, , dot] of entries) if (dot) this.bindRedNode(tree, dot, this[button]);
  }

  private leave(): void {
    askInTurn([{ text: text(LEAVE), key: QUESTIONS }], () => this.CloseSelf());
  }

  /** Locks the buttons of windows that open only while the war is being fought. */
  private showLocks(): void {
    for (const [button, window] of entries) showWayTo(this[button], window);
  }

  private showEntries(): void {
    const isOpen = IslandMapPanel._isOpenRuleIcon;
    this.upRuleIconGroup.visible = isOpen;
    this.openImg.rotation = isOpen ? 225 : 0;
  }

  private fold(): void {
    IslandMapPanel._isOpenRuleIcon = !IslandMapPanel._isOpenRuleIcon;
    this.showEntries();
    // Folding happens at once; only unfolding animates the icons.
    if (!IslandMapPanel._isOpenRuleIcon) return;
    for (const icon of this.upRuleIconGroup.children as Group[]) {
      Object.assign(icon, scale(0.5));
      // Each icon grows from half size to slightly above full size and settles at 1. Its red dot
      // is sized only then, when the scale is final.
      chain(icon, [
        [4.5, scale(1.02), Ease.backOut],
        [1.5, scale(1)],
      ]).call(() => UIUtils.InitRedPointSize(icon));
    }
  }

  /**
   * The one place that changes the choice, which keeps the field, the scene and the check box in
   * step.
   */
  private showEnemyRoutes(isShown: boolean): void {
    this._isShowEnemyRoute = isShown;
    this.scene.enemyRouteGroup.visible = isShown;
    this.eyeCheckBox.selected = isShown;
  }

  /**
   * Refills only if the available troops cover the whole gap. With 400 of 1000 troops the gap is
   * 600: a count of 600 or more leads to the question, while 500 leads to the offer of supplies.
   */
  private replenish(): void {
    const { model } = this;
    const count = model.getReplenishMaxCount();
    if (model.stage !== Stage.Fight) tip(Words.NotFighting);
    else if (count <= 0) tip(Words.NothingToRefill);
    else if (!model.checkInCampBuild(true)) return;
    else if (count >= model.maxTroops - model.troops)
      askInTurn([{ text: text(Words.RefillQuestion), key: 'IslandReplenish' }], () =>
        model.requestReplenishTroops(count),
      );
    else this.offerSupplies();
  }

  /** Offers supplies if the barracks have too few troops. */
  private offerSupplies(): void {
    const box = this.model.supplyBox(true);
    if (box) openWindow('IslandSupplyBoxUsePanel', null, box);
  }

  // ---- opening

  protected override OnOpen(building = 0): void {
    GameModules.RecordModel?.startRecord(RECORD);
    // The flag is static, so it could still be set from a window that closed during an animation.
    IslandMapPanel.isQueueWinAnim = false;
    // Comes before the scene is entered, so that the event for the completed scene finds its
    // listener.
    this.hear(building);
    // The scene may still be entered from the last time, because OnClose does not leave it in
    // automatic mode.
    if (!GameModules.IslandSceneModel.isEnterScene) GameModules.IslandSceneModel.requestEnterScene();
    const { width, height } = IslandConst.MAP_RECT;
    this.scene.enter(this, width, height);
    this.sceneScroller.bindScene(this.scene);
    this.sceneScroller.addUpdateObjVisibleObserve(IslandMessageDef.UPDATE_MAP_SCENE_GAMEOBJECT_VISIBLE);
    this.sceneScroller.initPinchToZoom(this.sceneLayer);
    this.sceneScroller.zoom = ZOOM;
    this.loading.open();
    // The tutorial waits for the end of the clouds, so it starts after CLOUDS ms at the earliest.
    this.AddTimer(CLOUDS, 1, () => GameModules.ViewManager.hideCloud(() => this.beginTour()));
    this.smallMap.open(this);
    this.chatEntrance.setData(1001, 3, true, 2);
    this.hideTeamCheckBox.selected = this.scene.isHideTeam;
    this.buffIconList.updateData([]);
    this.labSpeedUp.textFlow = TextFlowUtils.generateTextFlow(text(Words.HastenLink));
    this.showAll();
    this.checkShowSettlementPanel();
    // The class is looked up by name; if it is not found, the condition is false and no window
    // opens.
    if (this.model.state === IslandPlayerState.LoseCamp && classOf('IslandCampailPanel')?.isOpenCheck())
      openWindow('IslandCampailPanel');
    this.model.requestBarracksTroopsRed();
    this.model.requestCampInfo();
    // The first request goes out at once instead of after the first interval of the timer.
    this.pollRank();
    TimerManager.ins().doTimer(RANK_POLL, 0, this.pollRank, this);
    GameModules.SoundManager?.LoadEffectAsyncWithSceneId(SOUNDS);
    GameModules.SoundManager?.playWindowBgm(this, MUSIC);
    // Moves the view without opening a building's panel. That follows when the objects of the
    // scene have been created.
    frame.afterRender(() => this.jumpMyViewport(false), this);
  }

  protected override OnClose(): void {
    // In automatic mode, the player's character continues to fight after the window closes.
    const { IslandSceneModel: scene } = GameModules;
    if (!this.model.autoMode) scene.requestLeaveScene();
    // If the panel is open, this also runs queueClosed, which clears the selection on the map.
    this.queueWin.close();
    this.sceneScroller.unbindScene();
    GameModules.RecordModel?.endRecord(RECORD);
    // Covers the case that the window closes before the timer from OnOpen has hidden the clouds.
    GameModules.ViewManager.hideCloud();
  }

  private pollRank(): void {
    this.model.sendIslandCampRank();
  }

  /**
   * `building` is the one to show when the scene is complete; 0 stands for the player's own
   * position.
   */
  private hear(building: number): void {
    const Def = IslandMessageDef;
    this.observe(Def.MYSELF_TROOPS_UPDATE, this.updateTroops);
    this.observe(Def.TRACK_BUILDING_UPDATE, this.updateTrackBuildingLabel);
    // Obstacles report clicks too, but have no panel.
    this.observe(Def.BUILDING_CLICKED, (cell: IslandBuildingCell) => {
      if (cell && cell.type !== BuildingType.Obstacle) this.openQueueWin(cell, true);
    });
    this.observe(Def.ALTAR_EFFECT_CHANGE, (type) => {
      if (type === AltarEffectType.AddMaxTroops) this.updateTroops();
      this.updateBuffIconList();
    });
    this.observe(Def.STAGE_INFO_UPDATE, () => {
      this.checkShowSettlementPanel();
      this.showAll();
    });
    this.observe(Def.LOSE_MYSELF_CAMP, () => {
      this.updateMarch();
      this.showLocks();
    });
    this.observe(Def.MYSELF_RESTORE_UPDATE, this.updateTroops);
    this.observe(Def.JUMP_BUILDING_VIEWPORT, (id, isOpen = true) => this.jumpBuildingViewport(id, isOpen));
    this.observe(Def.BUILDING_INFO_UPDATE, ({ newInfo, oldInfo }) => {
      // These two run for every changed building, since it may be the player's fort or the tracked
      // target. The tip below is more selective.
      this.updateCampAtkTipUI();
      this.updateTrackBuildingLabel();
      const { camp } = this.model;
      // Goes on only if the player's camp won or lost the building. For camp 2, a change from 3 to
      // 2 is told as taken and one from 2 to 3 as lost, while one from 1 to 3 passes silently.
      // Without oldInfo there is nothing to compare.
      if (!oldInfo || newInfo.camp === oldInfo.camp || ![newInfo.camp, oldInfo.camp].includes(camp)) return;
      // The tutorial is another war. If the camp is out, all its buildings become free at once, and a window tells it.
      if (isOpen('IslandGuideMapPanel') || !newInfo.camp) return;
      const name = GameModules.IslandSceneModel.getBuildingUniqName(newInfo.id);
      tip(text(newInfo.camp === camp ? Words.Taken : Words.Lost, name));
    });
    this.observe(Def.MY_CAMP_RANK_UPDATE, this.updateRank);
    this.observe(Def.MYSELF_MOVE_INFO_UPDATE, this.updateMarch);
    this.observe(Def.MYSELF_ARRIVE_BUILDING, this.updateMarch);
    this.observe(Def.SCENE_OBJECTS_CREATE_COMPLETE, () => {
      // The buildings exist only now. Earlier, jumpBuildingViewport would find no building and
      // return without moving the view.
      if (building) this.jumpBuildingViewport(building);
      else this.jumpMyViewport();
    });
  }

  private beginTour(): void {
    // This runs after a delay, so the window may have closed in the meantime. The tour is offered
    // until its reward has been taken.
    if (this.isShow() && !GameModules.IslandGuideModel.isGuideRewardGet())
      GameModules.GuideUtil?.Start(IslandConst.StartGuideId);
  }

  // ---- information

  private showAll(): void {
    const { model } = this;
    const { playerInfo } = GameModules.PlayerInfoModel;
    const color = IslandConst.IslandCampColor[model.getColorCamp(model.camp)];
    this.campLabel.text = model.getServerName(model.camp);
    // A camp without an entry in IslandCampColor leaves the label's colours as they are.
    if (color) Object.assign(this.campLabel, { textColor: color.color, strokeColor: color.strokeColor, stroke: 2 });
    this.campFlagImg.source = `${IslandUtil.getFlagImgByCamp(model.camp)}_png`;
    this.nameLabel.text = playerInfo?.name || GameConst.NAMELESS;
    this.playerHead.data = { id: playerInfo?.avatar };
    this.headFrame.source = `wdbh_zjm_bm_tx${model.getColorCamp(model.camp)}_png`;
    this.updateTroops();
    this.updateTrackBuildingLabel();
    this.updateCampAtkTipUI();
    this.showEnemyRoutes(this._isShowEnemyRoute);
    this.showEntries();
    this.showLocks();
    this.updateBuffIconList();
    this.updateMarch();
    this.updateTimeLabel();
    this.updateRank();
    this.schedule.updateUI();
  }

  private updateTroops(): void {
    const { troops, maxTroops, restore } = this.model;
    // Keeps the range of the bar above 0 even if maxTroops is 0; the label still shows the real
    // number.
    this.troopsBar.maximum = Math.max(maxTroops, 1);
    this.troopsBar.value = troops;
    this.troopsLabel.text = `${troops}/${maxTroops}`;
    UIUtils.setIncludeInLayoutVisible(this.limitLabel, !this.model.isRreachBattleThreshold());
    UIUtils.setIncludeInLayoutVisible(this.poorTroopsLabel, restore === 1);
  }

  private updateTrackBuildingLabel(): void {
    const { autoMode, trackBuilding, camp } = this.model;
    const scene = GameModules.IslandSceneModel;
    // Only automatic mode with a known building gives a target; everything else leads to the text
    // NoAutoTarget.
    const target = autoMode && scene.getBuildingInfo(trackBuilding);
    this.trackBuildingLabel.text = target
      ? text(target.camp === camp ? Words.AutoDefence : Words.AutoAttack) + scene.getBuildingUniqName(trackBuilding)
      : text(Words.AutoAttack) + text(Words.NoAutoTarget);
  }

  private updateMarch(): void {
    UIUtils.setIncludeInLayoutVisible(this.labSpeedUp, this.model.state === IslandPlayerState.Move);
    // Once his camp is out, the player has no position on the map to return to.
    this.myselfPosBtn.visible = this.model.state !== IslandPlayerState.LoseCamp;
  }

  private updateRank(): void {
    const { campRank } = this.model;
    // A rank of 0 stands for no rank, so the label is hidden.
    this.campRankLabel.visible = campRank > 0;
    this.campRankLabel.text = text(PLACE, campRank);
  }

  private updateBuffIconList(): void {
    // The list is built from all configured altars, not from those held. Altars the camp lacks
    // thus appear with a count of 0, which IslandBuffIcon draws in grey, and sorting by id keeps
    // each one in its place.
    const held = new Map(GameModules.IslandSceneModel.getMyAltarInfos().map(({ id, count }) => [id, count]));
    const altars = records(GameModules.Config.IslandAltarConfig).sort((a, b) => a.id - b.id);
    this.buffIconList.updateData(altars.map(({ id }) => ({ id, count: held.get(id) ?? 0, showBuilding: true })));
  }

  private updateTimeLabel(): void {
    const { stage, endTime, round } = this.model;
    // The countdown and the status text exclude each other: the first belongs to the fight, the
    // second to all other stages.
    this.timeGr.visible = stage === Stage.Fight;
    this.tipGr.visible = this.labTip.visible = stage !== Stage.Fight;
    if (stage === Stage.Fight) {
      // Exactly 30 minutes left is already red. The colour is chosen at each call of this method
      // and not by the running countdown.
      const [color, stroke] = endTime - GameServer.serverTimeMilli > LAST_MINUTES ? GREEN : RED;
      for (const label of [this.timeDescLabel, this.timeLabel.labelDisplay])
        Object.assign(label, { textColor: color, strokeColor: stroke, stroke: 2 });
      this.timeLabel.SetEndMilliTime(endTime, CountDownLabel.TIMETEXT_TYPE_DDHH_HHMMSS);
      return;
    }
    const [color, stroke] = stage === Stage.Preparation ? CYAN : GREEN;
    Object.assign(this.labTip, { textColor: color, strokeColor: stroke });
    if (stage === Stage.Preparation) this.labTip.text = text(Words.StartsSoon);
    // Round 3 is the last one, so its end is also the end of the war.
    if (stage === Stage.Over) this.labTip.text = text(round === 3 ? Words.WarOver : Words.RoundOver);
  }

  /** Shows how long the player's fort is still protected. */
  private updateCampAtkTipUI(): void {
    // Without information about the camp the time is 0 and therefore past, which hides the group.
    const atkTime = GameModules.IslandSceneModel.getMyCampInfo()?.atkTime ?? 0;
    const isSafe = atkTime > GameServer.serverTimeMilli;
    this.centerMineTipGroup.visible = isSafe;
    if (!isSafe) return;
    // atkTime is in ms, but SetEndTime takes seconds. Rounding down turns 5999 ms into 5 s, so the
    // display ends up to a second early and not late.
    this.snatchTimeLabel.SetEndTime(Math.floor(atkTime / 1000), CountDownLabel.TIMETEXT_TYPE_DDHH_HHMMSS);
    this.snatchTimeLabel.SetCallbackFunc(() => {
      this.centerMineTipGroup.visible = false;
    }, this);
  }

  /** Shows the result of each war once per device, and the winners once a day. */
  private checkShowSettlementPanel(): void {
    const { stage, endTime, winCamp, result } = this.model;
    if (stage !== Stage.Over) return;
    // Contains user and server, so that several accounts on one device do not hide each other's
    // results.
    const key = `IslandEndTime_${UserInfo.UserID}_${UserInfo.ServerID}`;
    // The stored value is the endTime of the last result shown, kept as text. If there is none
    // yet, 0 is compared, which differs from a real endTime. The entry is written as soon as the
    // window is scheduled.
    if (winCamp && result && Number(storage.getItem(key) ?? 0) !== endTime) {
      this.openLater('IslandSettlementPanel');
      storage.setItem(key, String(endTime));
    }
    // This day record is not set here but in OnOpen of the window. If both windows are due, the
    // result of the round is scheduled first.
    if (GameModules.TemporaryRecordsModel?.checkSameDayRecord('IslandResult') && result?.topCamp.length)
      this.openLater('IslandEndSettlementPanel');
  }

  private openLater(window: 'IslandSettlementPanel' | 'IslandEndSettlementPanel'): void {
    // A window that is not registered is passed over. Otherwise it joins the queue of ViewManager
    // once whenFree allows it.
    const Window = registry.get(window);
    if (Window) whenFree(() => GameModules.ViewManager.AddQueueOpen(Window));
  }

  // ---- moving the view

  private syncSmallMap(): void {
    this.smallMap.follow(this.sceneScroller);
  }

  /**
   * If the player stands in the queue of a building during the fight, this also opens the panel of
   * that building, unless `withQueue` is false. In other cases only the view moves: to his
   * position, or to the centre of the map if his camp is out.
   */
  jumpMyViewport(withQueue = true): void {
    const { model, scene, sceneScroller } = this;
    const isLost = model.state === IslandPlayerState.LoseCamp;
    // The building may not have been created yet. Without this test jumpBuildingViewport would
    // return early and the view would not move at all.
    const isMade = this.scene.buildingMgr.buildings.has(model.building);
    if (withQueue && isMade && model.stage === Stage.Fight && model.state === IslandPlayerState.InQueue) {
      this.jumpBuildingViewport(model.building);
      return;
    }
    const { x, y } = isLost
      ? { x: scene.width / 2, y: scene.height / 2 }
      : IslandUtil.getPosByPlayerInfo(model, IslandHexTileCell.OUTER_RADIUS, IslandHexTileCell.INNER_RADIUS);
    sceneScroller.viewportLockPos(x, y);
    this.syncSmallMap();
  }

  jumpBuildingViewport(id: number, isOpen = true): void {
    const { col, row } = IslandUtil.uniqueIdToCoordinate(id);
    const building = this.scene.tileHandlerMgr.getHandler(col, row)?.building;
    // There is nothing to show for a tile without a building, or before the building has been
    // created.
    if (!building) return;
    // Leave space for the panel at the bottom of the screen.
    const below = isOpen && this.model.stage === Stage.Fight ? BELOW : 0;
    this.sceneScroller.viewportLockPos(building.x, building.y + below);
    this.syncSmallMap();
    // No tip here, because the player may not have tapped the building himself. Outside the fight
    // the view moves but no panel opens.
    if (isOpen) this.openQueueWin(building, false);
  }

  // ---- panel of a building

  openQueueWin(building: IslandBuildingCell, showTip: boolean): void {
    if (this.model.stage !== Stage.Fight) {
      if (showTip) tip(Words.NotFighting);
      return;
    }
    // Stops the old selection before the field is overwritten; a second tap on the same building
    // restarts its animation.
    this._lastClickBuilding?.closeSelectAnim();
    this._lastClickBuilding = building;
    building.showSelectAnim();
    this.scene.selectBuildingTile(building);
    const { queueWin } = this;
    // The lower controls have already made room, so only the content of the panel changes.
    if (queueWin.isOpen()) {
      IslandMapPanel.isQueueWinAnim = false;
      queueWin.resume(building);
      return;
    }
    queueWin.open(building, () => this.queueClosed());
    IslandMapPanel.isQueueWinAnim = true;
    // The panel waits LEAVING = 5 frames. In that time bgGroup slides below the screen and
    // bottomGroup fades out, after 2 frames of rest and within the next 3.
    queueWin.openAnim(() => {
      IslandMapPanel.isQueueWinAnim = false;
    }, LEAVING);
    const { bgGroup, bottomGroup, leftGroup } = this;
    chain(bgGroup, [[LEAVING, { bottom: BELOW_SCREEN }]]).call(() => {
      bgGroup.visible = false;
    });
    bottomGroup.alpha = 1;
    chain(bottomGroup, [[2], [3, { alpha: 0 }]]).call(() => {
      bottomGroup.visible = false;
    });
    // Set to the start value first, since a closing animation may have left the group somewhere
    // between LOW and RAISED.
    leftGroup.bottom = LOW;
    chain(leftGroup, [[LEAVING], [6, { bottom: RAISED }, Ease.quadOut]]);
  }

  /**
   * Runs as the callback of queueWin.close. The selection is cleared in any case, but if the
   * window is no longer shown, the animation is skipped.
   */
  private queueClosed(): void {
    this._lastClickBuilding?.closeSelectAnim();
    this._lastClickBuilding = null;
    this.scene.clearSelectTile();
    const { queueWin } = this;
    if (!this.isShow()) return;
    IslandMapPanel.isQueueWinAnim = true;
    // close has just hidden the panel, so it must be visible again for its closing animation.
    queueWin.visible = true;
    queueWin.closeAnim(() => {
      IslandMapPanel.isQueueWinAnim = false;
      queueWin.visible = false;
      // The lower controls return only when the panel has left their place.
      this.showBottom();
    });
    chain(this.leftGroup, [[6, { bottom: LOW }, Ease.quadOut]]);
  }

  private showBottom(): void {
    const { bgGroup, bottomGroup } = this;
    // A tween from openQueueWin that is still running would hide bgGroup again at its end.
    Tween.removeTweens(bgGroup);
    Object.assign(bgGroup, { visible: true, bottom: 0 });
    Object.assign(bottomGroup, { visible: true, alpha: 0, bottom: BELOW_SCREEN });
    // Rises in two steps: from -200 to -80 in 3 frames while it fades in, then to 0 in 2 more.
    chain(bottomGroup, [
      [3, { alpha: 1, bottom: 0.4 * BELOW_SCREEN }],
      [2, { bottom: 0 }],
    ]);
  }
}
