/*
 * Builds a home over several frames, keeps its view up to date and turns taps into actions.
 * `onEnterS` stores the home's data, creates the managers for tiles, buildings, characters and
 * signs, and starts a construction that `constructStatus` leads from tiles to buildings to None.
 * Bus events and taps are then passed on to these managers, mostly with `_mapSceneData` deciding
 * whether the home is the player's own. After `onLeaveS` that data is null, which turns many later
 * calls into no-ops, while `destroyUpdate` takes the objects apart step by step.
 */
import { IsoCoordinateUtil, StaggeredCoordinate } from '../../../battle/map/tiles/IsoCoordinateUtil';
import { TileMapBg } from '../../../battle/map/tiles/TileMapBg';
import { type TileMapConfig, TileMapManager } from '../../../battle/map/tiles/TileMapManager';
import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { records } from '../../../core/config/rows';
import { GameModules } from '../../../core/modules/GameModules';
import type { XY } from '../../../core/random/MathUtils';
import { text, tip } from '../../../core/text/words';
import { TimerManager } from '../../../core/timers/TimerManager';
import { type DisplayObject, frame, type Group, type Rectangle, type TouchEvent } from '../../../engine';
import { whenFree } from '../../../ui/interruptions';
import { askInTurn } from '../../../ui/popups/warn/questions';
import { type SkeletonAnimation, SpineHelper } from '../../../ui/spine';
import { openWindow } from '../../../ui/windows';
import type { Tile } from '../ground';
import {
  BuildingSubType,
  BuildingType,
  ConstructStatus,
  FloatUIType,
  HomelandConst,
  HomelandOperateMode,
  WORKER,
} from '../HomelandConst';
import { HomelandMessageDef } from '../HomelandMessageDef';
import type { HomePlayer } from '../messages';
import { HomelandPlayerMgr } from '../people/HomelandPlayerMgr';
import { fitLayout, type HomelandLayout, type HomelandSceneData } from '../rules';
import type { HomelandMapPanel } from '../screen/HomelandMapPanel';
import { compareByAxis, mergeWalkers, order } from './depth';
import { HomelandBuildingMgr } from './HomelandBuildingMgr';
import { HomelandIsoTileMgr } from './HomelandIsoTileMgr';
import { HomelandUIMgr } from './HomelandUIMgr';
import { LayoutEditing } from './LayoutEditing';

const { SHORT_DIAGONAL: SIZE, MAP_WIDTH, MAP_HEIGHT, BILLBOARD_ID } = HomelandConst;
const Mode = HomelandOperateMode;
const NO_SIGNS = 30107151; // 这片区域尚未开拓
const ONLY_DECORATIONS = 30107107; // 只有装饰建筑可以收纳
const NOT_YET = 30107106; // 尚未开放
const LOCKED = 30107135; // 家园{0}级解锁
const REALM_TOO_LOW = 30107115; // 达到{0}境界后可开拓
const NOT_NEXT = 30107128; // 请先开拓前一片区域
const MISFITS = 30107132; // 部分建筑与当前地块不符，将不会摆放，是否继续？
/** Distance in px between the pointer and the edge of the screen. */
const MARGIN = 65;
/** Maximum time in ms for which clouds hide the home while it loads. */
const PATIENCE = 10_000;

/**
 * One candidate for the pointer at the edge of the screen. `uid` finds the building, `type`
 * selects the icon, and both `type` and `id` decide the rank. For `FloatUIType.AREA`, `id` is the
 * area level.
 */
interface Target {
  uid: number;
  id: number;
  type: FloatUIType;
}

/** Data of events about characters in a home. */
type Presence = { mapId: string; id: string; x: number; y: number; players: HomePlayer[]; mapPlayer: HomePlayer };

export interface HomelandMapScene extends HomelandMapSceneSkin {}
/** The scene of a home with ground, buildings and characters. `LayoutEditing` handles the placement of buildings. */
export class HomelandMapScene extends LayoutEditing {
  private _playerMgr!: HomelandPlayerMgr;
  private _mapBg: TileMapBg | null = null;
  private _mapSceneData: HomelandSceneData | null = null;
  /**
   * Buildings whose visibility `onUpdate` checks in the next frame. As a set it merges repeated
   * requests for the same building.
   */
  private readonly _checkBuilding = new Set<number>();
  constructStatus = ConstructStatus.None;
  /** Called when the home is complete. */
  private built: (() => void) | null = null;
  /**
   * Frame time at which the waiting began, not a duration.
   */
  private waited = 0;
  private _smokeEff: SkeletonAnimation | null = null;
  /** Called at the end of the smoke, or earlier if the player leaves. */
  private smokeEnd: (() => void) | null = null;
  /**
   * Kept sorted by `onFloatUIEvent`; the first entry is the one the pointer shows.
   */
  private _floatUIEventList: Target[] = [];
  private _floatUITarget: Target | null = null;

  get areaLv(): number {
    return this._mapSceneData?.areaLv ?? 1;
  }

  getMapId = (): number => this._mapSceneData?.mapId ?? 0;
  private mapConfig = (): TileMapConfig | undefined => TileMapManager.mapConfig.get(this._mapSceneData?.mapName ?? '');

  // ---- start and end

  protected override onEnterS(screen: HomelandMapPanel, data: HomelandSceneData): void {
    // Has to be set first: `mapConfig` takes the map name from it, and `_tileMgr.init` reads
    // `areaLv` through it.
    this._mapSceneData = data;
    const map = this.mapConfig();
    // Without a map no manager exists. `onLeaveS` recognises this case by the missing `_mapBg`,
    // which is created only near the end of this method.
    if (!map) return;
    this.setSceneSize(MAP_WIDTH, MAP_HEIGHT);
    this.activateSceneTouchEvent();
    this.hear();
    this._tileMgr = new HomelandIsoTileMgr();
    this._buildingMgr = new HomelandBuildingMgr();
    this._playerMgr = new HomelandPlayerMgr();
    this._uiMgr = new HomelandUIMgr();
    this._tileMgr.init(this, map);
    this._buildingMgr.init(this, this._tileMgr);
    this._playerMgr.init(this, this._tileMgr);
    this._uiMgr.init(this);
    screen.floatUI.init();
    screen.floatUI.visible = false;
    screen.floatUI.addClickEvent(this.onFloatUIClick, this);
    const { width, height } = screen.mapScroller.getViewportRect();
    this._mapBg = new TileMapBg(width, height, HomelandConst.CHUNK_SIZE);
    this.bgGroup.addChild(this._mapBg);
    this.startConstruct(data, map);
  }

  private hear(): void {
    const Def = HomelandMessageDef;
    this.observe(MessageDef.STAGE_UPDATE, () => {
      const data = this._mapSceneData;
      // `updateBillboardUI` judges by the level in the scene data, so the new level has to be
      // copied there first. In another player's home the level belongs to the owner and stays as
      // it is.
      if (data?.isSelf) data.playerLv = GameModules.PlayerInfoModel.playerInfo?.level ?? data.playerLv;
      this.updateBillboardUI();
    });
    this.observe(Def.HOMELAND_JUMP_TO_SP_BUILDING_BY_ID, (id: number) => this.jumpTo(id));
    this.observe(Def.HOMELAND_BUILDING_CHECK, (uid: number) => this._checkBuilding.add(uid));
    this.observe(Def.HOMELAND_BUILDING_UI_CLICK, (uid: number, isUI: boolean) => this.onBuildingClick(uid, isUI));
    this.observe(MessageDef.HOMELAND_RES_BUILDING_STATE_UPDATE, (id) =>
      this._buildingMgr.createWorkerUI(id, this.UIGroup),
    );
    this.observe(Def.HOMELAND_WORKER_UI_DELETE, (id: number) => {
      // Ends the work along with its sign. The uid goes back to 0 because `sendWorker` sends a
      // worker only to a building that has none.
      const handler = this._buildingMgr.getHandlerById(id);
      this._buildingMgr.destoryWorkerUI(id);
      if (!handler?.nowWorkerUid) return;
      this._playerMgr.stopWorkerWork(handler.nowWorkerUid);
      handler.nowWorkerUid = 0;
    });
    this.observe(Def.HOMELAND_RES_BUILDING_UPDATING, (id: number) => this.sendWorker(id));
    this.observe(`${MessageDef.ITEM_UPDATE}${WORKER}`, () => {
      // During construction the workers are called by `constructUpdate`, once the tiles exist.
      if (this.constructStatus === ConstructStatus.None) this.callWorkers();
    });
    this.observe(Def.HOMELAND_RES_BUILDING_MOVE, (id: number, point: XY) => {
      const worker = this._buildingMgr.getHandlerById(id)?.nowWorkerUid;
      if (worker) this._playerMgr.updateWorkerPos(worker, point);
    });
    const people: [event: string, tell: (news: Presence) => void][] = [
      [Def.HOMELAND_MAP_ENTER, (news) => this._playerMgr.onEnterMap(news)],
      [Def.HOMELAND_MAP_OTHER_ENTER, (news) => this._playerMgr.onOtherEnterMap(news)],
      [Def.HOMELAND_MAP_LEAVE, (news) => this._playerMgr.onLeaveMap(news)],
      [Def.HOMELAND_MAP_MOVE, (news) => this._playerMgr.onMove(news)],
    ];
    for (const [event, tell] of people)
      this.observe(event, (news: Presence) => {
        // Compared when the event arrives, so after `changeScene` the same observers follow the
        // new home. Its map is known by the id of its owner, the one passed to `enterMap`.
        if (news.mapId === this._mapSceneData?.playerId) tell(news);
      });
    this.observe(Def.HOMELAND_MAP_FLOAT_UI_EVENT, (uid: number, id: number, type: FloatUIType, flag: number) =>
      this.onFloatUIEvent(uid, id, type, flag),
    );
    this.observe(MessageDef.HOMELAND_VISITOR_UPDATE, () => this.receiveVisitors());
  }

  private receiveVisitors(): void {
    const data = this._mapSceneData;
    if (!data?.isSelf) return;
    data.visitorMap = GameModules.HomelandModel.getVisitorMap();
    // While the ground is created, there are no visitors yet. They come with the next step.
    if (data.lv > 1 && this.constructStatus !== ConstructStatus.Tile) this._playerMgr.updateNpcs(data.visitorMap);
  }

  /**
   * Takes the scene out of use but leaves its objects to `destroyUpdate`. Once the data is null, a
   * pending `checkBuilt` calls its callback in its next run instead of waiting on. `clearSmoke`
   * likewise runs the callback of an unfinished smoke, so that nobody waits for it in vain.
   */
  protected override onLeaveS(): void {
    if (!this._mapBg) return;
    this._playerMgr.clear();
    this._playerMgr.leaveMap();
    this.resetEditing();
    this._uiMgr.clear();
    this._buildingMgr.clear();
    this._mapSceneData = null;
    this.clearSmoke();
    this._floatUIEventList = [];
  }

  // ---- creation of a home over several frames

  startConstruct(data: HomelandSceneData, map: TileMapConfig): void {
    this._playerMgr.enterMap(data.playerId);
    if (this._mapBg) {
      this._mapBg.lastUpdateX = this._mapBg.lastUpdateY = 0;
      this._mapBg.initThumbnail(MAP_WIDTH, MAP_HEIGHT, data.mapName ?? '');
    }
    // A previous construction may still be running when the home changes, and its timer must not
    // continue beside the new one.
    TimerManager.ins().remove(this.constructUpdate, this);
    const sign = map.billboards?.[HomelandConst.INIT_BILLBOARD_AREA_LV_POS] ?? { x: 0, y: 0 };
    const middle = IsoCoordinateUtil.staToPoint(new StaggeredCoordinate(sign.x, sign.y), SIZE);
    const { buildingGroup, UIGroup } = this;
    const queues = [map.billboards, map.spBuildings, data.layout, buildingGroup, UIGroup, middle] as const;
    // Fills the queues that `createBuildings` works off later, so it has to happen before the
    // first frame of construction.
    this._buildingMgr.prepareCreateQueues(data.isSelf, data.areaLv, ...queues);
    this.constructStatus = ConstructStatus.Tile;
    TimerManager.ins().doFrame(1, 0, this.constructUpdate, this);
  }

  /**
   * Runs in each frame until the home is complete. A frame works on one step only: when the last
   * tiles are done, the buildings start in the following frame, because the second branch is not
   * tried any more.
   */
  private constructUpdate(): void {
    const { ASYNC_CREATE_TILE_COUNT_PER_FRAME: tiles, ASYNC_CREATE_BUILDING_COUNT_PER_FRAME: buildings } =
      HomelandConst;
    const data = this._mapSceneData;
    if (!data) return;
    if (this.constructStatus === ConstructStatus.Tile && this._tileMgr.createTiles(tiles)) {
      // Characters need the finished tiles. A home of level 1 gets no visitors, the same rule as
      // in `receiveVisitors`.
      if (data.lv > 1) this._playerMgr.createNpcs(data.visitorMap);
      this.callWorkers();
      this.constructStatus = ConstructStatus.Buildings;
    } else if (this.constructStatus === ConstructStatus.Buildings && this._buildingMgr.createBuildings(buildings)) {
      this.constructStatus = ConstructStatus.None;
      this.RemoveTimer(this.constructUpdate);
      // One complete sort is enough here, as `sortNpc` afterwards only fits the characters in
      // between the buildings.
      this.sortBuildings();
      this.updateBillboardUI();
      dispatch(HomelandMessageDef.UPDATE_MAP_SCENE_GAMEOBJECT_VISIBLE);
    }
  }

  /** Calls back when all buildings exist and their pictures are loaded, but at the latest after a few seconds. */
  whenBuilt(done: () => void): void {
    // There is room for one callback: a second call before the first is answered replaces it and
    // starts the waiting time anew.
    this.built = done;
    this.waited = frame.now();
    TimerManager.ins().doFrame(1, 0, this.checkBuilt, this);
  }

  private checkBuilt(): void {
    // A missing building manager counts as ready, so a scene that could not be entered does not
    // keep the caller waiting. If the waiting began at 50,000 ms, the callback runs at the latest
    // in the first frame from 60,000 ms on.
    const isReady = this.constructStatus === ConstructStatus.None && this._buildingMgr?.isDrawn() !== false;
    if (this._mapSceneData && !isReady && frame.now() < this.waited + PATIENCE) return;
    TimerManager.ins().remove(this.checkBuilt, this);
    const { built } = this;
    // Emptied before the call, so that the callback may use `whenBuilt` again without losing its
    // new entry.
    this.built = null;
    built?.();
  }

  /** Removes a part of the home. Returns true when nothing is left. */
  destroyUpdate(): boolean {
    const { ASYNC_DELETE_BUILDING_COUNT_PER_FRAME: buildings, ASYNC_DELETE_TILE_COUNT_PER_FRAME: tiles } =
      HomelandConst;
    if (!this._buildingMgr) return true;
    if (this.constructStatus === ConstructStatus.UI) this.constructStatus = ConstructStatus.Buildings;
    else if (this.constructStatus === ConstructStatus.Buildings) {
      if (!this._buildingMgr.destroyBuildings(buildings)) return false;
      // Comes after the last building and before the tile pictures, which `destroyTiles` can still
      // reach because `clear` keeps their list.
      this._tileMgr.clear();
      this.constructStatus = ConstructStatus.Tile;
    } else if (this.constructStatus === ConstructStatus.Tile && this._tileMgr.destroyTiles(tiles)) {
      this.removeFromParent();
      this.constructStatus = ConstructStatus.None;
    }
    return this.constructStatus === ConstructStatus.None;
  }

  /** Shows another home or another layout. `check`: removes buildings that do not fit, after a confirmation. */
  changeScene(data: HomelandSceneData, check: boolean): void {
    this._mapSceneData = data;
    const map = this.mapConfig();
    if (!map) return;
    // Wrapped in a function because it either runs at once or is handed to the question.
    const build = (): void => this.restartConstruct(data, map);
    if (!check) {
      build();
      return;
    }
    const { layout, dropped } = fitLayout(GameModules.Config, map, data.areaLv, data.layout);
    data.layout = layout;
    // If everything fits, `dropped` is 0 and the entry is false instead of a question.
    askInTurn([dropped > 0 && { text: text(MISFITS) }], build);
  }

  /**
   * Clears what belongs to the old home before the new construction begins. The pointer list is
   * emptied before `updateFloatUI`, which then finds no target and hides the pointer. The ground
   * is exchanged first, so that the tile step of `startConstruct` already reads the new map.
   */
  private restartConstruct(data: HomelandSceneData, map: TileMapConfig): void {
    this._tileMgr.changeData(map);
    this._buildingMgr.destroyBillboards();
    this._floatUIEventList = [];
    this.updateFloatUI();
    this.clearSmoke();
    this._playerMgr.destroyNpcs();
    this._playerMgr.destroyWorkers();
    this.startConstruct(data, map);
  }

  /** While the home is being created, most of its buildings do not exist yet. */
  protected override layoutInWork(): HomelandLayout | null {
    return this.constructStatus === ConstructStatus.None ? null : (this._mapSceneData?.layout ?? null);
  }

  // ---- view

  showGrid(isShown: boolean): void {
    this.tileGroup.visible = isShown;
  }

  showUIGroup(isShown: boolean): void {
    this.UIGroup.visible = isShown;
  }

  showPlayer(isShown: boolean): void {
    this.playerGroup.visible = isShown;
  }

  setViewportByStaPos(tile: Tile): void {
    const { x, y } = IsoCoordinateUtil.staToPoint(tile, SIZE);
    this._uiView?.mapScroller.changeScaleAndSetPos(HomelandConst.INIT_SCALE, x, y);
  }

  /** Moves the view to a building, or to the default position of a building that every home has. */
  jumpTo(id: number): void {
    // The configured place helps while the building does not exist yet, for example during
    // construction. Both sources give tile coordinates, and if neither knows the id, the view
    // stays where it is.
    const place = this._buildingMgr.getHandlerById(id)?.getNowPos() ?? this.mapConfig()?.spBuildings?.[id];
    if (place) this.setViewportByStaPos(new StaggeredCoordinate(place.x, place.y));
  }

  override onUpdateGameObjectVisible(view: Rectangle): void {
    if (!this._buildingMgr || !this._mapSceneData) return;
    // The buildings come first, because `updateFloatUI` relies on their `isInView`.
    for (const handler of this._buildingMgr.getHandlerList()) handler.checkVisibleWithViewportRect(view);
    this._mapBg?.updateStageSize(view.width, view.height);
    this._mapBg?.updateHDMap({ x: view.x, y: view.y }, true);
    this.updateFloatUI();
    this.placeButtons();
  }

  /** Runs in every frame. */
  onUpdate(): void {
    if (!this._mapSceneData) return;
    const view = this._uiView?.mapScroller.getViewportRect();
    if (view && this._checkBuilding.size) {
      // Checks just the buildings that asked for it, not the whole list. The pointer is updated
      // afterwards, since its target may have come into view or left it.
      for (const uid of this._checkBuilding)
        this._buildingMgr.getBuildingHandler(uid)?.checkVisibleWithViewportRect(view);
      this._checkBuilding.clear();
      this.updateFloatUI();
    }
    this.sortNpc(this.buildingGroup);
  }

  // ---- drawing order

  isBuilding = (object: DisplayObject): boolean => !!this.uidOf(object);

  /**
   * A building is registered under the hash of a display object, which can be the object itself or
   * its first child. The result is 0 for anything else, such as a character, and `isBuilding`
   * relies on that.
   */
  private uidOf(object: DisplayObject): number {
    const first = 'children' in object ? (object as Group).children[0] : undefined;
    const manager = this._buildingMgr;
    return manager.getBuildingUidByHash(object.hashCode) || (first ? manager.getBuildingUidByHash(first.hashCode) : 0);
  }

  sortBuildings(): void {
    // Sorts a copy, so that the list of children changes only through `order`.
    order(this.buildingGroup, [...this.buildingGroup.children].sort(compareByAxis));
  }

  /** Sorts the characters between the buildings. */
  sortNpc(layer: Group): void {
    // The building that is being placed remains in front.
    if (!this.isPlacing) mergeWalkers(layer, this.isBuilding);
  }

  // ---- taps

  protected buildingAt(stageX: number, stageY: number): number {
    // The hit may be a small part deep inside a building, so the search climbs through the parents
    // until one is registered. It ends at the group itself, and 0 means that no building was hit.
    const hit = this.buildingGroup.hitTest(stageX, stageY);
    for (let part: DisplayObject | null = hit; part && part !== this.buildingGroup; part = part.parent) {
      const uid = this._buildingMgr.getBuildingUidByHash(part.hashCode);
      if (uid) return uid;
    }
    return 0;
  }

  protected override onSceneTouchEnd(event: TouchEvent, isTap: boolean): void {
    super.onSceneTouchEnd(event, isTap);
    if (isTap && this._uiView) this.onClick(event);
  }

  private onClick({ target, stageX, stageY }: TouchEvent): void {
    // Signs and buttons handle their own taps. Those slightly beside them count too, so the position alone does not tell.
    if ([this.UIGroup, this.noHideUIGroup].some((layer) => layer.contains(target as DisplayObject))) return;
    const uid = this.buildingAt(stageX, stageY);
    const { x, y } = this.globalToLocal(stageX, stageY);
    const mode = this._uiView?.operateMode;
    if (mode === Mode.BUILDING) {
      // A tap on the building being placed changes nothing. Elsewhere the point is converted from
      // px in the scene to a tile for `processTileClick`.
      if (uid !== this._operateBuildingUid) this.processTileClick(IsoCoordinateUtil.pointToSta({ x, y }, SIZE));
      return;
    }
    // Buildings come before walking. A decoration in the player's own home does not handle the
    // tap, so he walks there instead.
    if (uid && this.onBuildingClick(uid, false)) return;
    if (mode === Mode.NORMAL || mode === Mode.OTHER) this._playerMgr.playerMove(x, y);
  }

  /** Returns whether the building has handled the tap. */
  onBuildingClick(uid: number, isUI: boolean): boolean {
    const handler = this._buildingMgr.getBuildingHandler(uid);
    const data = this._mapSceneData;
    if (!handler || !data) return false;
    switch (this._uiView?.operateMode) {
      case Mode.LAYOUT:
      case Mode.INVENTORY:
        this.arrange(uid);
        return true;
      case Mode.OTHER:
        // In the home of another player the message board is the only building that reacts. False
        // for the others lets the tap through to `playerMove`.
        if (handler.getSubType() !== BuildingSubType.MESSAGE_BOARD) return false;
        GameModules.HomelandModel.openMessageBoard(data.playerId);
        return true;
      case Mode.NORMAL:
        return this.use(uid, isUI);
      default:
        return false;
    }
  }

  /**
   * With quick storing switched on, a tap puts a decoration away at once; otherwise it picks the
   * building up for moving. Signposts are refused in both cases.
   */
  private arrange(uid: number): void {
    const handler = this._buildingMgr.getBuildingHandler(uid);
    const screen = this._uiView;
    if (!handler || !screen) return;
    if (handler.getId() === BILLBOARD_ID) tip(NO_SIGNS);
    else if (!screen.quickTakeInCheckBox.selected) {
      // Noted before the change, since `operateMode` is `BUILDING` afterwards and the mode to
      // return to would be lost.
      this.lastOperateMode = screen.operateMode;
      screen.changeOperateMode(Mode.BUILDING);
      this.pickUp(uid);
    } else if (handler.getType() === BuildingType.NORMAL) {
      this._buildingMgr.takeInBuilding(uid);
      screen.updateMapInventory(false);
      GameModules.SoundManager?.PlayEffect('effect_homeland_recycle');
    } else tip(ONLY_DECORATIONS);
  }

  private use(uid: number, isUI: boolean): boolean {
    // The caller has already made sure that this handler exists.
    const handler = this._buildingMgr.getBuildingHandler(uid)!;
    const id = handler.getId();
    const model = GameModules.HomelandModel;
    // Signposts are judged by area level and not by the unlocking of buildings, so they have to be
    // sorted out before that check.
    if (id === BILLBOARD_ID) {
      this.onBillboardClick(null, uid);
      return true;
    }
    if (handler.getType() === BuildingType.NORMAL) return false;
    if (!model.isBuildingUnlock(id)) {
      const row = GameModules.Config.HomelandBuildingConfig?.[id];
      if (row) tip(LOCKED, row.homelandLevel);
      else tip(NOT_YET);
      // The tap counts as handled even though nothing opens, which keeps the character from
      // walking off after the hint.
      return true;
    }
    if (handler.getType() === BuildingType.RESOURCE) {
      // The building itself opens the details, its sign collects the goods. With nothing to
      // collect no request is sent, but the tap is still used up.
      if (!isUI) openWindow('HomelandBuildingDetailView', id, this.resourceBuildings());
      else if (model.getNowResBuildingCount(id) > 0) model.sendHomelandCollect(id);
      return true;
    }
    if (handler.getSubType() === BuildingSubType.TREE) openWindow('HomelandTreeBlessPanel');
    if (handler.getSubType() === BuildingSubType.STATUE) openWindow('HomelandStatueView');
    if (handler.getSubType() === BuildingSubType.MESSAGE_BOARD) model.openMessageBoard();
    return true;
  }

  private resourceBuildings = (): number[] =>
    records(GameModules.Config.HomelandBuildingConfig)
      .filter(({ id, type, isShow }) => {
        const isOwn = GameModules.HomelandModel.isBuildingUnlock(id);
        // Only an explicit 0 hides a building; a row without `isShow` is listed.
        return type === BuildingType.RESOURCE && isShow !== 0 && isOwn;
      })
      .map(({ id }) => id);

  private callWorkers(): void {
    if (this._mapSceneData?.isSelf) this._playerMgr.createWorkers(GameModules.HomelandModel.getWorkerCount());
  }

  private sendWorker(id: number): void {
    const handler = this._buildingMgr.getHandlerById(id);
    // A building that already has a worker keeps him. The stored uid is what later lets the worker
    // be moved or stopped.
    if (handler && !handler.nowWorkerUid) handler.nowWorkerUid = this._playerMgr.startWorkerWork(handler.centerPoint);
  }

  // ---- unlocking areas

  updateBillboardUI(): void {
    const data = this._mapSceneData;
    // Hidden first, so that each early return below leaves no button behind. It appears only in
    // the player's own home, below the highest area level, when the next area has a row and a
    // signpost and the owner's stage is sufficient.
    this._uiMgr.showBillboardUI(false);
    if (!data?.isSelf || data.areaLv >= GameModules.HomelandModel.sysConfig.AreaMaxLv) return;
    const next = data.areaLv + 1;
    const row = GameModules.Config.HomelandAreaConfig?.[next];
    const place = this._buildingMgr.getBillboardUIPos(next);
    if (!row || !place || GameModules.RoleModel.getStageByLevel(data.playerLv) < row.stage) return;
    this._uiMgr.showBillboardUI(true);
    this._uiMgr.refreshBillboardUI(place.x, place.y);
    // May be repeated freely, as `onFloatUIEvent` does not add an entry twice.
    this.onFloatUIEvent(this._buildingMgr.getBillboardUid(next), next, FloatUIType.AREA, 1);
  }

  /** Unlocks an area: that of the signpost `uid`, otherwise the next one. */
  onBillboardClick(_event: TouchEvent | null, uid = 0): void {
    const data = this._mapSceneData;
    if (!data?.isSelf) return;
    // A uid of 0 or one without a signpost falls back to the next area. With area level 3, the
    // signpost of area 5 gives 5 > 4 and thus the hint to unlock the area before it, provided the
    // stage is high enough for area 5.
    const target = this._buildingMgr.getBillboardAreaLvByUid(uid) || data.areaLv + 1;
    const row = GameModules.Config.HomelandAreaConfig?.[target];
    const { RoleModel: role } = GameModules;
    if (!row) return;
    if (role.getStageByLevel(data.playerLv) < row.stage) tip(REALM_TOO_LOW, role.getNameByStage(row.stage));
    else if (target > data.areaLv + 1) tip(NOT_NEXT);
    else GameModules.HomelandModel.sendHomelandAreaUpgrade(target);
  }

  onAreaLevelUp(areaLv: number): void {
    // Uid and handler are fetched before the signpost is destroyed, because the smoke needs its
    // position and the pointer entry its uid.
    const uid = this._buildingMgr.getBillboardUid(areaLv);
    const handler = this._buildingMgr.getBuildingHandler(uid);
    if (handler) {
      this.playSmokeEff(handler.centerPoint, () => whenFree(() => openWindow('HomelandNewAreaPanel', areaLv)));
      GameModules.SoundManager?.PlayEffect('effect_homeland_area');
    }
    this._buildingMgr.destoryBillboard(areaLv);
    this.onFloatUIEvent(uid, areaLv, FloatUIType.AREA, 0);
    this._tileMgr.openPaths(areaLv);
    // Takes the level from the scene data and not from the argument, so the data has to contain
    // the new level by now for the button to move on to the next area.
    this.updateBillboardUI();
  }

  playSmokeEff(point: XY, done: () => void): void {
    // Ends a smoke that is still playing, including its callback, so a new one never swallows the
    // `done` of the last.
    this.clearSmoke();
    const smoke = SpineHelper.createAsyncSpine('sp_ui_xianyuzhengfeng_ysy');
    if (!smoke) {
      done();
      return;
    }
    this._smokeEff = smoke;
    this.smokeEnd = done;
    smoke.setScale(0.5);
    smoke.setPosition(point);
    this.noHideUIGroup.addChild(smoke);
    void smoke
      .setAnimation(0, 'a_1', false)
      .waitPlayEnd()
      .then(() => this._smokeEff === smoke && this.clearSmoke());
  }

  private clearSmoke(): void {
    const { smokeEnd } = this;
    this._smokeEff?.removeFromParent();
    // Both fields are emptied before the callback runs. It is therefore called once only, even if
    // it starts another smoke itself.
    this._smokeEff = this.smokeEnd = null;
    smokeEnd?.();
  }

  // ---- pointer to buildings out of view

  onFloatUIEvent(uid: number, id: number, type: FloatUIType, flag: number): void {
    const list = this._floatUIEventList;
    // Adding looks for the same uid and type, removing for the uid alone. A flag other than 0
    // adds, 0 removes, and a request that changes nothing is harmless.
    const place = list.findIndex((one) => one.uid === uid && (!flag || one.type === type));
    if (!flag && place >= 0) list.splice(place, 1);
    if (flag && place < 0) list.push({ uid, id, type });
    // Lower types go first, then lower ids: (2, 4), (1, 9), (1, 3) as type and id become (1, 3),
    // (1, 9), (2, 4).
    list.sort((a, b) => a.type - b.type || a.id - b.id);
    this.updateFloatUI();
  }

  updateFloatUI(): void {
    const screen = this._uiView;
    if (!screen) return;
    const [target = null] = this._floatUIEventList;
    this._floatUITarget = target;
    const handler = target && this._buildingMgr.getBuildingHandler(target.uid);
    // The pointer is for the player's own home and for a building that exists but is out of view.
    const isShown = !!this._mapSceneData?.isSelf && !!handler && !handler.isInView;
    screen.floatUI.visible = isShown && screen.operateMode === Mode.NORMAL;
    if (!isShown) return;
    screen.floatUI.setIcon(target.type);
    const { x, y } = handler.centerPoint;
    // The pointer sits on the side where the building lies. With the view centred on x = 1000, a
    // building at x = 400 puts it at 65; one at x = 1500 puts it at 655 if the layer is 720 wide.
    const isLeft = x <= screen.mapScroller.getViewportCenterInScenePos().x;
    screen.floatUI.x = isLeft ? MARGIN : screen.uiLayer.width - MARGIN;
    // The pointer lies in the layer of the screen and the building in the scene, so its position
    // goes through global coordinates into those of the scene. Its x must already be set for this.
    const from = screen.uiLayer.localToGlobal(screen.floatUI.x, screen.floatUI.y);
    const own = this.globalToLocal(from.x, from.y);
    // Angle from the pointer to the building in degrees, clockwise as y grows downwards: a
    // building straight below gives 90.
    screen.floatUI.bgImg.rotation = (Math.atan2(y - own.y, x - own.x) * 180) / Math.PI;
  }

  private onFloatUIClick(): void {
    // Looked up again at the tap, because the building may have been removed since the pointer was
    // last updated.
    const place = this._floatUITarget && this._buildingMgr.getBuildingHandler(this._floatUITarget.uid)?.getNowPos();
    if (place) this.setViewportByStaPos(new StaggeredCoordinate(place.x, place.y));
  }
}
