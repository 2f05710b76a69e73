/*
 * Runs the window of a home, the player's own or that of someone he visits. The scene data of the
 * home on show and the current mode are the shared state: the mode decides which groups of buttons
 * and whether the grid are visible, and the data decides whose level and likes appear. Opening
 * registers the observers, enters the map scene, fills in the owner's data and opens the clouds
 * once the home is built. Unsaved arrangements live in the map scene until they are confirmed or
 * rolled back. The back button ends a visit or takes the scene down behind clouds before the
 * window closes.
 */
import { StaggeredCoordinate } from '../../../battle/map/tiles/IsoCoordinateUtil';
import { TileMapManager } from '../../../battle/map/tiles/TileMapManager';
import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { records } from '../../../core/config/rows';
import { GameConst } from '../../../core/constants/GameConst';
import { chain, type Movement, scale } from '../../../core/effects/chain';
import { System } from '../../../core/ids';
import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import { RedTrees } from '../../../core/red/trees';
import { text, tip } from '../../../core/text/words';
import { TimerManager } from '../../../core/timers/TimerManager';
import { UIUtils } from '../../../core/ui/UIUtils';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { type DisplayObject, Ease, Event, frame, type TouchEvent, Tween } from '../../../engine';
import { AppInfo } from '../../../launcher/app/AppInfo';
import type { GuideTarget } from '../../../shop/guide/GuideViewTable';
import { CostType } from '../../../ui/currency/CostItem';
import { askInTurn } from '../../../ui/popups/warn/questions';
import { classOf, openWindow, showWayTo } from '../../../ui/windows';
import { buildingsOf, canActivate } from '../buildings/costs';
import {
  BuildingAttr,
  BuildingType,
  ConstructStatus,
  HomelandConst,
  HomelandOperateMode,
  STATUE,
  TREE,
} from '../HomelandConst';
import { HomelandMessageDef } from '../HomelandMessageDef';
import type { SharedLayout } from '../model/HomelandModel';
import { type HomelandSceneData, homeAttribute } from '../rules';

const Mode = HomelandOperateMode;
const [HELP, SOUNDS, FIRST_RESOURCE] = [134, 205, 170_021];
const SHUT = 30107148; // 家园暂未开放
const DROP_CHANGES = 30107144; // 布局尚未保存，确定放弃修改吗？
const TAKE_IN_ALL = 30107145; // 确定收回全部装饰建筑吗？
const PLAYERS_HIDDEN = 30107199; // 已隐藏其他访客
const LEFT = 30107085; // 可摆放：
const LIKES_USED_UP = 30107108; // 今日点赞次数已用完
const LIKED_ALREADY = 30107109; // 今天已经赞过了
const MUSIC = 'effect_homeland_bgm_mp3';
/**
 * One frame at 30 frames per second, about 33 ms. The movements of the drawer are given in
 * multiples of it.
 */
const STEP = 1000 / 30;
const FADE = 500;
const HOME_TASKS = 14;
/** Target number of the save button in tutorials. */
const SAVE = 34;
/** Distances in px from a target to the lower edge of its hint: above the drawer, and below the buttons for placing a building. */
const [HINT_GAP, HINT_BELOW] = [12, 340];
/** Text colours of the number of likes, after and before the player's own like. */
const [LIKED, PLAIN] = [10373918, 8154453];

export interface HomelandMapPanel extends HomelandMapPanelSkin {}
/** The window of a home. Players can only rearrange their own home. */
export class HomelandMapPanel extends BaseEuiView {
  static override IS_FULL = true;
  static override VIEW_POP_ANIMATION_SHOW = false;
  /** Whether the left buttons are expanded. Saved until the page is reloaded. */
  static OPEN_LEFT_GROUP = true;
  static SHOW_PLAYER_GROUP = true;

  private readonly model = GameModules.HomelandModel;
  /**
   * Becomes true when the player's own home is shown. It decides whether the back button leads
   * there or closes the window.
   */
  private _hasEnteredMyHomeland = false;
  /**
   * The home on show; null before opening and after closing, so handlers check it first. Its
   * level, buildings and likes are updated in place while the player is at home.
   */
  private _mapSceneData: HomelandSceneData | null = null;
  private _operateMode = Mode.NONE;
  /**
   * Makes further taps on the back button do nothing once closing has begun.
   */
  private isClosing = false;

  get operateMode(): HomelandOperateMode {
    return this._operateMode;
  }

  static override openCheck(showTip: unknown = true): boolean {
    // The launch parameter is checked before the player's progress, so a disabled homeland stays
    // shut even for players who have unlocked it.
    if (!AppInfo.params.homelandOpen) {
      if (showTip) tip(SHUT);
      return false;
    }
    return GameModules.UnlockSystem.isSystemUnlockTip(System.Homeland, showTip);
  }

  /** Visitors have left gifts. */
  static checkShowRedPoint(): boolean {
    const model = GameModules.HomelandModel;
    // Without configuration the required level is infinite, so the red point stays off.
    const from = GameModules.Config.HomelandBaseConfig?.beautyCondition ?? Number.POSITIVE_INFINITY;
    return model.getHomelandLv() >= from && Object.values(model.getVisitorMap()).some((gifts) => gifts.length > 0);
  }

  // ---- buttons

  protected override initUI(): void {
    // Returns a handler instead of opening the window, so the table below can list windows by
    // name.
    const to = (window: Parameters<typeof registry.get>[0]) => () => openWindow(window as string);
    const taps: [DisplayObject, () => void][] = [
      [this.layoutBtn, () => this.changeOperateMode(Mode.LAYOUT)],
      [this.layoutCancelBtn, () => this.cancelLayout()],
      [this.layoutConfirmBtn, () => this.confirmLayout()],
      [this.layoutConfirm2Btn, () => this.confirmLayout()],
      [this.inventoryBtn, () => this.openInventory()],
      [this.closeInventoryBtn, () => this.closeInventory()],
      [this.autoTakeInBtn, () => this.takeInAll()],
      [this.reviewBtn, () => this.changeOperateMode(Mode.PHOTO)],
      [this.photoCancelBtn, () => this.changeOperateMode(Mode.NORMAL)],
      [this.photoBtn, () => this.model.sendHomelandShareLayout()],
      [this.shareBtn, () => this.model.sendHomelandShareLayout()],
      [this.copyBtn, to('HomelandLayoutPanel')],
      [this.closeBtn, () => this.goBack()],
      [this.prosperityClickGr, () => this._operateMode === Mode.NORMAL && to('HomelandLevelUpPanel')()],
      [this.buildingBtn, to('HomelandBuildingListMainView')],
      [this.shopBtn, to('HomelandShopView')],
      [this.createBtn, to('HomelandRaffleView')],
      [this.mapInventory.getBtn, () => this.lookForBuildings()],
      [this.exchangeBtn, to('HomelandExchangeMainView')],
      [this.clueBtn, to('HomelandClueListView')],
      [this.rankBtn, to('HomelandRankMainView')],
      [this.applaudGr, () => this.onLikeGroupClick()],
      [this.btnHideEye, () => this.toggleEye()],
      [this.inviteBtn, () => this.invite()],
      [this.reportBtn, () => openWindow('OtherPlayerReportPanel', this._mapSceneData?.playerId ?? '', 2)],
      [this.helpBtn, () => GameModules.UserTips.showHelpContent(HELP)],
      [this.foldBtn, () => this.fold(!HomelandMapPanel.OPEN_LEFT_GROUP)],
    ];
    for (const [button, tap] of taps) this._AddClick(button, tap);
    // A tap on the view ends it, but not one on its buttons.
    this._AddClick(this.photoState, ({ target }: TouchEvent) => {
      if (target === this.photoState && this._operateMode === Mode.PHOTO) this.changeOperateMode(Mode.NORMAL, true);
    });
    this.gridCheckBox.addEventListener(Event.CHANGE, () => this.mapScene.showGrid(this.gridCheckBox.selected), this);
    this.fastBuildCheckBox.addEventListener(
      Event.CHANGE,
      () => this.mapScene.setFastBuild(this.fastBuildCheckBox.selected),
      this,
    );
    // Another category is a different list, so it starts from the top.
    this._AddItemClick(this.mapInventory.tabList, () => this.updateMapInventory(true));
    this._AddItemClick(this.mapInventory.list, ({ item }: { item: { id: number } }) => this.place(item.id));
    UIUtils.SetClickEffect(this.prosperityClickGr, this.prosperityContentGr, 0.9);
    UIUtils.SetClickEffect(this.applaudGr, this.applaudGr, 0.9);
    // Hides or locks buttons whose window cannot be opened.
    showWayTo(this.shopBtn, 'HomelandShopView');
    showWayTo(this.buildingBtn, 'HomelandBuildingListMainView');
    showWayTo(this.createBtn, 'HomelandRaffleView');
    showWayTo(this.rankBtn, 'HomelandRankMainView');
    GameModules.SoundManager?.playWindowBgm(this, MUSIC);
  }

  protected override initRuleIcons(): void {
    this.addIconRule(this.chatGroup, registry.get('ChatIconRule') as never);
  }

  protected override initRedTarget(): void {
    const tree = RedTrees.FarmRedTree;
    this.bindRedNode(tree, 'homelandBuilding', this.buildingBtn);
    this.bindRedNode(tree, 'homelandRaffle', this.createBtn);
    this.bindRedNode(tree, 'homelandExchange', this.exchangeBtn);
    this.bindRedNode(tree, 'homelandClue', this.clueBtn);
  }

  private invite(): void {
    openWindow('ShareSelectionView', (channel: number) => GameModules.ShareModel.sendShareData(14, [], channel));
  }

  private fold(isOpen: boolean): void {
    HomelandMapPanel.OPEN_LEFT_GROUP = isOpen;
    this.foldContentBtnGr.visible = isOpen;
    this.foldImg.rotation = isOpen ? 225 : 0;
  }

  private toggleEye(): void {
    // The choice is static, so it outlives this window; OnOpen() applies it to the new scene
    // through showEye().
    HomelandMapPanel.SHOW_PLAYER_GROUP = !HomelandMapPanel.SHOW_PLAYER_GROUP;
    this.showEye();
    if (!HomelandMapPanel.SHOW_PLAYER_GROUP) tip(PLAYERS_HIDDEN);
  }

  private showEye(): void {
    const isShown = HomelandMapPanel.SHOW_PLAYER_GROUP;
    this.btnHideEye.icon = isShown ? 'syt_bt_eye_1' : 'syt_bt_eye_2';
    this.mapScene.showPlayer(isShown);
  }

  // ---- opening

  protected override OnOpen(record: HomelandSceneData | null = null): void {
    // Without a record the player enters his own home.
    const data = record ?? this.model.getMyMapSceneData();
    if (!data) {
      // The normal path opens the clouds in reveal(), which is not reached here, so they must be
      // opened before leaving.
      GameModules.ViewManager.hideCloud();
      this.CloseSelf();
      return;
    }
    this._mapSceneData = data;
    // Income and the log of likes concern the player's own home, so they are skipped when a
    // particular home was requested.
    if (!record) {
      if (this.model.checkIsPopIncome()) openWindow('HomelandIncomePanel');
      this.model.requestLikeRecord();
    }
    if (data.isSelf) this._hasEnteredMyHomeland = true;
    // The observers are registered before the scene is entered, so a message sent while it is
    // being set up is not missed.
    this.hear();
    this.mapScene.enter(this, data);
    this.mapScroller.bindScene(this.mapScene);
    this.mapScroller.addUpdateObjVisibleObserve(HomelandMessageDef.UPDATE_MAP_SCENE_GAMEOBJECT_VISIBLE);
    // changeOperateMode() reads this box, so the grid appears as soon as the player starts to
    // arrange his home.
    this.gridCheckBox.selected = true;
    // The first tab is selected here, and its type is what updateMapInventory() uses to pick the
    // entries.
    this.mapInventory.setTabs(
      records(GameModules.Config.HomelandBuildingSubConfig).map(({ id, name }) => ({ type: id, desc: text(name) })),
    );
    this.playLikeRewardAnim();
    this.fold(HomelandMapPanel.OPEN_LEFT_GROUP);
    this.showEye();
    // The exchange needs both the launch parameter and a registered window; otherwise its button
    // also gives up its place in the row.
    UIUtils.setIncludeInLayoutVisible(
      this.exchangeBtn,
      !!AppInfo.params.pieceExchange && registry.has('HomelandExchangeMainView'),
    );
    this.mapScroller.initPinchToZoom(this.sceneLayer);
    this.showHome();
    this.taskLayer.init();
    this.model.updateCheckBuildingUpgradeTimer();
    GameModules.SoundManager?.LoadEffectAsyncWithSceneId(SOUNDS);
    if (data.isSelf) this.model.news.showAll();
    // The tutorial waits for the clouds to open, because it points at things on the screen.
    this.reveal(() => this.beginTour());
  }

  /** A player who enters his home from another window during a visit returns to it. */
  protected override OnResume(record: HomelandSceneData | null = null): void {
    // With a record that home is shown; without one, a visit ends at the player's own home. If he
    // is already there, nothing is rebuilt and his unsaved changes stay.
    if (record || !this._mapSceneData?.isSelf) this.onHomelandPlayerChangeLayout(record);
  }

  /** Opens the clouds when the home is complete. */
  private reveal(done?: () => void): void {
    // The window may be closed while the clouds are still opening, so `done` runs only if it is
    // still open.
    this.mapScene.whenBuilt(() => GameModules.ViewManager.hideCloud(() => this.m_IsOpen && done?.()));
  }

  private beginTour(): void {
    const { taskId } = GameModules.Config.HomelandBaseConfig ?? {};
    const task = GameModules.TaskModel?.getShowTaskByType(HOME_TASKS);
    // Starts only while the configured task is the one on show and has no progress, so a player
    // who has begun the task is not led through it again.
    if (task && task.id === taskId && !task.progress)
      GameModules.GuideUtil?.Start(GameModules.TaskModel.rowOf(taskId)?.triggerValue ?? 0);
  }

  private hear(): void {
    const Def = HomelandMessageDef;
    this.observe(Def.HOMELAND_LAYOUT_INFO_ROLLBACK, () => {
      // Ignore a reply that arrives during a visit to another home. The player's own home is rebuilt when he returns.
      if (!this._mapSceneData?.isSelf) return;
      this.changeOperateMode(Mode.NORMAL);
      // With this flag rollBackAll() rebuilds the home from the model's data instead of only
      // undoing the changes in the scene.
      this.model.isNeedRollBackData = true;
      this.rollBackAll();
    });
    this.observe(Def.HOMELAND_CHANGE_PLAYER_LAYOUT, (data: HomelandSceneData) =>
      this.onHomelandPlayerChangeLayout(data),
    );
    this.observe(Def.HOMELAND_AREA_LEVEL_UP, (areaLv: number) => {
      if (!this._mapSceneData?.isSelf) return;
      // Recording the new level keeps onRecord() from rebuilding the home for an area that the
      // scene has already opened.
      this._mapSceneData.areaLv = areaLv;
      this.mapScene.onAreaLevelUp(areaLv);
    });
    this.observe(Def.HOMELAND_GET_SHARE_LAYOUT, (shared: SharedLayout) => this.useLayout(shared));
    const { HOMELAND_INFO_UPDATE, HOMELAND_BUILDING_INFO_UPDATE, HOMELAND_LEVEL_UP, HOMELAND_BUILDING_ACTIVATE } =
      MessageDef;
    for (const event of [
      HOMELAND_INFO_UPDATE,
      HOMELAND_BUILDING_INFO_UPDATE,
      HOMELAND_LEVEL_UP,
      HOMELAND_BUILDING_ACTIVATE,
    ])
      this.observe(event, this.onGrown);
    // The same message also calls onGrown(), which updates levels and buildings; this second
    // listener looks only at the unlocked areas.
    this.observe(HOMELAND_INFO_UPDATE, this.onRecord);
    this.observe(Def.HOMELAND_LIKE, this.onLikes);
    this.observe(MessageDef.HOMELAND_LIKE_RECORD_UPDATE, this.onLikes);
    this.observe(Def.HOMELAND_TILE_DATA_UPDATE, (load: number) => this.updateTileLoad(load));
  }

  /** Rebuilds the home if the server has unlocked areas without the player. */
  private onRecord(): void {
    const data = this.model.getMyMapSceneData();
    // A rebuild would throw away an arrangement in progress or replace a visited home, so it
    // happens only in the normal mode of the player's own home.
    const isShown = this._operateMode === Mode.NORMAL && this._mapSceneData?.isSelf;
    if (!data || !isShown || data.areaLv === this._mapSceneData!.areaLv) return;
    this._mapSceneData = data;
    this.mapScene.changeScene(data, false);
  }

  private onGrown(): void {
    const data = this._mapSceneData;
    // During a visit the data belongs to another player and must not receive this player's level
    // and buildings.
    if (!data?.isSelf) return;
    data.lv = this.model.getHomelandLv();
    data.buildingLv = this.model.getHomelandBuildingLv();
    this.updateLevelGroup();
    // Passing false keeps the list where the player has scrolled it.
    if (this._operateMode === Mode.INVENTORY) this.updateMapInventory(false);
    // The first visitors come at level 2. Others may have come or left while the connection was lost.
    dispatch(MessageDef.HOMELAND_VISITOR_UPDATE);
  }

  private onLikes(): void {
    // During a visit the number comes from the visited home's data, so only the display is
    // refreshed.
    if (this._mapSceneData?.isSelf) this._mapSceneData.likeCount = this.model.getHomelandLikeCount();
    this.updateLikeGroup();
  }

  /** Updates everything that depends on the owner of the home. */
  private showHome(): void {
    // Callers must set the scene data before this call; the assertion relies on it.
    const data = this._mapSceneData!;
    this.updateLevelGroup();
    this.updateLikeGroup();
    this.otherPlayerNamelLab.text = data.playerName || GameConst.NAMELESS;
    this.otherServerNameLab.text = data.serverName;
    this.changeOperateMode(data.isSelf ? Mode.NORMAL : Mode.OTHER);
    // Sizes are final only after the layout.
    frame.afterRender(() => this.lookAtHome(), this);
  }

  private lookAtHome(): void {
    const map = TileMapManager.mapConfig.get(this._mapSceneData?.mapName ?? '');
    // The view is centred on the initial sign of the map. If the map or the sign is missing, the
    // view stays where it is.
    const sign = map?.billboards?.[HomelandConst.INIT_BILLBOARD_AREA_LV_POS];
    if (sign) this.mapScene.setViewportByStaPos(new StaggeredCoordinate(sign.x, sign.y));
  }

  /** Shows another home, or the player's own with null. */
  onHomelandPlayerChangeLayout(record: HomelandSceneData | null): void {
    const data = record ?? this.model.getMyMapSceneData();
    if (!data) return;
    // Unsaved changes belong to the home being left, so they are undone before its data is
    // replaced.
    this.mapScene.rollBackChanges();
    // A pending rebuild is no longer needed, because the scene is built from the new data below.
    this.model.isNeedRollBackData = false;
    this._mapSceneData = data;
    if (data.isSelf) this._hasEnteredMyHomeland = true;
    this.mapScene.changeScene(data, false);
    this.showHome();
    this.reveal();
  }

  // ---- modes

  changeOperateMode(mode: HomelandOperateMode, extra?: boolean): void {
    // The meaning of `extra` depends on the mode: true fades the buttons in for NORMAL, and false
    // keeps the scroll position for INVENTORY. The previous mode is kept because only the step
    // from NORMAL to PHOTO fades the buttons out.
    const before = this._operateMode;
    this._operateMode = mode;
    const isHome = mode === Mode.NORMAL || mode === Mode.OTHER;
    const isOther = mode === Mode.OTHER;
    // BUILDING counts as arranging but shows neither the layout buttons nor the drawer, which
    // leaves the screen to the building being placed.
    const isArranging = mode === Mode.LAYOUT || mode === Mode.INVENTORY || mode === Mode.BUILDING;
    // A fade that is still running ends by hiding the buttons. Without this, leaving the photo
    // view within its 500 ms would make them disappear again, and the alpha could stay half way.
    Tween.removeTweens(this.normalState);
    this.normalState.alpha = 1;
    this.normalState.visible = isHome;
    this.layoutState.visible = isArranging;
    this.photoState.visible = mode === Mode.PHOTO;
    this.normalLayoutGroup.visible = mode === Mode.LAYOUT;
    this.inventoryGroup.visible = mode === Mode.INVENTORY;
    this.otherPlayerInfoGr.visible = this.reportBtn.visible = isOther;
    for (const part of [this.leftBtnGr, this.downBtnGr, this.createGr, this.taskGr])
      part.visible = mode === Mode.NORMAL;
    this.mapScene.showUIGroup(isHome);
    // The grid needs both an arranging mode and the ticked box, so it disappears on leaving the
    // mode while the box keeps its choice.
    this.mapScene.showGrid(isArranging && this.gridCheckBox.selected);
    if (mode === Mode.NORMAL && extra) {
      this.normalState.alpha = 0;
      Tween.get(this.normalState).to({ alpha: 1 }, FADE, Ease.backOut);
    }
    if (mode === Mode.PHOTO && before === Mode.NORMAL) {
      // The buttons were hidden above because PHOTO is not a home mode. They are shown again so
      // that they can fade out, and are hidden at the end.
      this.normalState.visible = true;
      Tween.get(this.normalState)
        .to({ alpha: 0 }, FADE, Ease.backOut)
        .call(() => {
          this.normalState.visible = false;
        });
    }
    // An omitted `extra` counts as a reset, so the drawer opens at the top of its list.
    if (mode === Mode.INVENTORY) this.updateMapInventory(extra !== false);
    this.mapScene.updateFloatUI();
  }

  // ---- arranging the home

  private cancelLayout(): void {
    const cancel = (): void => {
      this.changeOperateMode(Mode.NORMAL);
      this.rollBackAll();
    };
    // The question is listed only if the layout has changed, so that leaving an untouched layout
    // needs no confirmation.
    askInTurn([this.mapScene.isChangeLayout() && { text: text(DROP_CHANGES) }], cancel);
  }

  private confirmLayout(): void {
    this.changeOperateMode(Mode.NORMAL);
    // The flag is handed to the scene before it is cleared; in the opposite order the scene would
    // receive false each time.
    this.mapScene.confirmChanges(this.model.isNeedRollBackData);
    this.model.isNeedRollBackData = false;
  }

  private rollBackAll(): void {
    // Undoing the scene's own changes is enough if the flag is not set. Otherwise the scene is
    // also rebuilt from the model's data, since it may have been built from something else.
    if (!this.model.isNeedRollBackData) {
      this.mapScene.rollBackChanges();
      return;
    }
    this.model.isNeedRollBackData = false;
    this.mapScene.rollBackChanges();
    const own = this.model.getMyMapSceneData();
    // A visited home must not be replaced by the player's own, so the rebuild is left out during a
    // visit.
    if (!own || !this._mapSceneData?.isSelf) return;
    this._mapSceneData = own;
    this.mapScene.changeScene(own, false);
  }

  /** Shows a shared layout, which the player can change and save. */
  private useLayout({ layout }: SharedLayout): void {
    const data = this._mapSceneData;
    if (!data?.isSelf) return;
    this.changeOperateMode(Mode.LAYOUT);
    // Earlier unsaved changes are undone first, so they do not mix with the shared layout.
    this.mapScene.rollBackChanges();
    // A new object carries the shared layout, so the previous data object keeps its own until the
    // player decides.
    this._mapSceneData = { ...data, layout };
    this.mapScene.changeScene(this._mapSceneData, true);
  }

  private openInventory(): void {
    this.changeOperateMode(Mode.INVENTORY);
    const { mapInventory: drawer } = this;
    // The drawer starts below its place, rises past it, stretches slightly and settles at -46.
    // That takes 4 + 2 + 2 + 2 = 10 frames, about 333 ms; the cards start after 7 frames, about
    // 233 ms, while it is still settling.
    Tween.get(Object.assign(drawer, { bottom: -354, scaleY: 1 }), { override: true })
      .to({ bottom: -46 }, 4 * STEP)
      .to({ bottom: -24, scaleY: 1.04 }, 2 * STEP)
      .to({ bottom: -33, scaleY: 1 }, 2 * STEP)
      .to({ bottom: -46 }, 2 * STEP);
    drawer.enter(7 * STEP);
  }

  /** Opens the list of buildings if one can be activated, otherwise the draws for new pieces. */
  private lookForBuildings(): void {
    const isReady = buildingsOf(BuildingType.NORMAL).some(canActivate);
    openWindow(isReady ? 'HomelandBuildingListMainView' : 'HomelandRaffleView');
  }

  private closeInventory(): void {
    // Replaces an opening movement that is still running, so the two do not pull the drawer in
    // different directions.
    Tween.get(this.mapInventory, { override: true })
      .to({ bottom: -368 }, 5 * STEP)
      .call(() => {
        // The drawer returns to its resting place, because from now on the mode hides it and not
        // its position.
        this.mapInventory.bottom = -46;
        // The mode can change during the slide, for example when the layout is saved. Only a
        // drawer that is still in use leads back to LAYOUT.
        if (this._operateMode === Mode.INVENTORY) this.changeOperateMode(Mode.LAYOUT);
      });
  }

  private takeInAll(): void {
    askInTurn([{ text: text(TAKE_IN_ALL) }], () => {
      this.mapScene.takeInAllBuildings();
      this.updateMapInventory(true);
    });
  }

  updateMapInventory(isReset: boolean): void {
    this.mapInventory.setData(this.mapScene.getHaveBuildingDataBySubType(this.mapInventory.type), isReset);
    this.inventoryNumLabel.text = `${text(LEFT)}${this.mapScene.getInventoryLeftCount()}`;
  }

  private place(id: number): void {
    // Cards can still be tapped while the drawer gives way to another mode; such taps must not
    // create a building.
    if (this._operateMode !== Mode.INVENTORY) return;
    this.mapScene.lastOperateMode = Mode.INVENTORY;
    const start = this.mapScene.getViewportTile();
    // Looks for a fitting position near the tile in view. If there is none, the building still
    // appears on that tile, where the player can see it and move it.
    this.mapScene.createTempBuilding(id, this.mapScene.getNearestCanBuildPos(start, id) ?? start);
  }

  // ---- level, covered tiles and likes

  updateLevelGroup(): void {
    const data = this._mapSceneData;
    if (!data) return;
    const { HomelandLevelConfig, HomelandBaseConfig } = GameModules.Config;
    const value = homeAttribute(GameModules.Config, data.buildingLv, BuildingAttr.PROSPEROUS);
    // A level without a requirement shows the bare value and a full bar.
    const needed = HomelandLevelConfig?.[data.lv]?.exp;
    this.prosperityLevel.text = String(data.lv);
    this.prosperityNum.text = String(value);
    // The bar itself counts in percent, so the label is replaced by the real numbers.
    this.progressBar.labelFunction = () => (needed ? `${value}/${needed}` : String(value));
    this.progressBar.maximum = 100;
    // Rounded down and limited to 100: 150 of 400 gives 37, and 500 of 400 gives 100.
    this.progressBar.value = needed ? Math.min(100, Math.floor((100 * value) / needed)) : 100;
    const levels = classOf<{ checkShowRedPoint(): boolean }>('HomelandLevelUpPanel');
    this.prosperityRedPoint.visible = data.isSelf && !!levels?.checkShowRedPoint();
    const from = HomelandBaseConfig?.beautyCondition ?? Number.POSITIVE_INFINITY;
    // This depends on the player's own level, not on that of the home on show.
    const hasClues = registry.has('HomelandClueListView') && this.model.getHomelandLv() >= from;
    UIUtils.setIncludeInLayoutVisible(this.clueBtn, hasClues);
  }

  updateTileLoad(load: number): void {
    // Turns the weights into upper limits. Weights of 30, 30 and 40 give 30, 60 and 100; a load of
    // 60 falls into the second band and takes image 2, and a load of 61 takes image 3.
    let sum = 0;
    const bands = (GameModules.Config.HomelandBaseConfig?.loadWeight ?? []).map((weight) => {
      sum += weight;
      return sum;
    });
    const band = bands.findIndex((end) => end >= load);
    // The images are counted from 1. A load above the last limit belongs to no band and leaves the
    // image as it is.
    if (band >= 0) this.tileLoadImg.source = HomelandConst.TILE_LOAD_RES[band + 1] ?? null;
  }

  updateLikeGroup(): void {
    const data = this._mapSceneData;
    if (!data) return;
    // The player's own home is never marked as liked.
    const isLiked = !data.isSelf && this.model.getIsLike(data.playerId);
    const name = `ui_ptlq_bm_dianzan0${isLiked ? 2 : 1}`;
    this.applaudCntLab.text = String(data.likeCount);
    this.applaudCntLab.strokeColor = isLiked ? LIKED : PLAIN;
    this.applaudIocn.source = `${name}_2`;
    this.applaudIocnBg.source = name;
    // The bubble promises a reward, so it appears only where a like would still earn one: in
    // another player's home, not yet liked, before the first like of the day.
    this.rewardBubble.visible =
      !data.isSelf &&
      !isLiked &&
      !!GameModules.Config.HomelandBaseConfig?.praiseRewards &&
      this.model.getIsDaliyFirstLike() &&
      !this.model.getIsLikeLimit();
  }

  private onLikeGroupClick(): void {
    const data = this._mapSceneData;
    if (!data) return;
    // At home the button opens the log of received likes. On a visit the daily limit is checked
    // first, so a player without likes left gets that message even in a home he has already liked.
    if (data.isSelf) openWindow('HomelandRankMainView', registry.get('HomelandRankLikeLogPanel'));
    else if (this.model.getIsLikeLimit()) tip(LIKES_USED_UP);
    else if (this.model.getIsLike(data.playerId)) tip(LIKED_ALREADY);
    else {
      // The server refused the like.
      const failed = (): void => {
        // The callback holds the data of the home that was liked, so a late refusal corrects that
        // home even if another one is on show by then.
        data.likeCount--;
        this.updateLikeGroup();
      };
      // If the model does not accept the like, the count stays as it is. Otherwise it rises at
      // once without waiting for the server, and `failed` takes it back.
      if (!this.model.sendHomelandLike(data.playerId, false, failed)) return;
      data.likeCount++;
      this.updateLikeGroup();
      openWindow('HomelandClickLikePopPanel', data.playerName);
    }
  }

  private playLikeRewardAnim(): void {
    const reward = GameModules.Config.HomelandBaseConfig?.praiseRewards;
    if (!reward) return;
    this.costItem.data = { costType: CostType.Prop, costId: reward.id, costCount: reward.count, notChangeColor: true };
    // The bubble pops up from 19 % of its size, overshoots to 108 %, swings back to 94 % and
    // settles. The last entry has no movement and is only a pause.
    const steps: Movement[] = [
      [0, scale(0.19)],
      [5, scale(1.05), Ease.quadInOut],
      [2, scale(1.08)],
      [3, scale(0.94), Ease.quadInOut],
      [4, scale(1), Ease.quadInOut],
      [30],
    ];
    chain(this.rewardBubble, steps, true);
  }

  // ---- closing

  /** Returns from a visit to the player's own home, if he came from there. */
  private goBack(): void {
    if (this.isClosing) return;
    // A visit that did not start from the player's own home has nowhere to return to, so the
    // window closes.
    if (this._mapSceneData?.isSelf || !this._hasEnteredMyHomeland) this.startCloseMap();
    else GameModules.ViewManager.showCloud(() => this.onHomelandPlayerChangeLayout(null));
  }

  /** Removes the home over several frames while clouds hide it. */
  startCloseMap(): void {
    this.isClosing = true;
    // The scene is touched only when the clouds cover it, so the player does not see it fall
    // apart.
    GameModules.ViewManager.showCloud(() => {
      this.mapScene.constructStatus = ConstructStatus.UI;
      this.mapScene.leave();
      this.mapScroller.unbindScene();
      // Runs each frame until takeDown() removes itself.
      TimerManager.ins().doFrame(1, 0, this.takeDown, this);
    });
  }

  private takeDown(): void {
    // While this returns false there is more to remove, and the next frame goes on. The clouds
    // open only after the window has closed.
    if (!this.mapScene.destroyUpdate()) return;
    TimerManager.ins().remove(this.takeDown, this);
    this.CloseSelf();
    GameModules.ViewManager.hideCloud();
  }

  protected override OnClose(): void {
    for (const part of [this.rewardBubble, this.normalState, this.mapInventory]) Tween.removeTweens(part);
    // The window can also be closed from elsewhere while the scene is still being removed; the
    // frame timer must not outlive it.
    TimerManager.ins().remove(this.takeDown, this);
    this._mapSceneData = null;
    this.model.isNeedRollBackData = false;
  }

  // ---- tutorials

  GetGuideTarget(): Record<number, GuideTarget | null | undefined> {
    // The manager or the building may not exist yet; the target is then empty.
    const building = (id: number) => this.mapScene._buildingMgr?.getHandlerById(id);
    // Is empty when the drawer has no cards, in which case target 32 is empty too.
    const card = this.mapInventory.list.getElementAt(0);
    const confirm = this.mapScene.getOperateBuildingUIConfirmBtn();
    return {
      1: this.prosperityClickGr,
      2: this.buildingBtn,
      3: this.layoutBtn,
      31: this.inventoryBtn,
      // Above the whole drawer.
      32: card && { target: card, fixdY: this.mapInventory.localToGlobal(0, 0).y - HINT_GAP },
      // Below the buttons, because the building stands above them.
      33: confirm && { target: confirm, fixdY: confirm.localToGlobal(0, HINT_BELOW).y },
      [SAVE]: this.layoutConfirm2Btn,
      4: this.createBtn,
      5: building(FIRST_RESOURCE)?.getResBuildingUI(),
      6: building(STATUE)?.getDisplayObject(),
      7: building(TREE)?.getDisplayObject(),
    };
  }

  /** Moves a building into view before the tutorial hand points at it, or closes the drawer if it covers the button. */
  showGuideTarget(target: number): void {
    if (target === SAVE && this._operateMode === Mode.INVENTORY) this.changeOperateMode(Mode.LAYOUT);
    // Only these targets stand on the map and need the view to move; target 5, for example, moves
    // it to building 170021. The others are buttons and give no id.
    const id = { 5: FIRST_RESOURCE, 6: STATUE, 7: TREE }[target];
    if (id) this.mapScene.jumpTo(id);
  }
}
