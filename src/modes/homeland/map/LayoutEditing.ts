/*
 * Lets the player raise one building, move it over the tiles, and then confirm, cancel or store
 * it. _operateBuildingUid is shared by these steps and is 0 while nothing is raised. pickUp sets
 * it for a building on the map and createTempBuilding for one from the drawer; _isTempBuilding
 * keeps them apart, because cancelling undoes them differently. A drag is turned into a tile by
 * onSceneMove and passed through processTileClick to the building manager. Confirm, cancel and
 * storing finish in endOperation, and confirmChanges sends the layout to the server.
 */
import { IsoCoordinateUtil, StaggeredCoordinate } from '../../../battle/map/tiles/IsoCoordinateUtil';
import { TileScene } from '../../../battle/map/tiles/TileScene';
import { GameModules } from '../../../core/modules/GameModules';
import type { XY } from '../../../core/random/MathUtils';
import { tip } from '../../../core/text/words';
import { TimerManager } from '../../../core/timers/TimerManager';
import type { Group, TouchEvent } from '../../../engine';
import { footprint, type Tile } from '../ground';
import { BuildingType, HomelandConst, HomelandOperateMode } from '../HomelandConst';
import type { HomelandLayout } from '../rules';
import type { HomelandMapPanel } from '../screen/HomelandMapPanel';
import type { HomelandBuildingMgr } from './HomelandBuildingMgr';
import type { HomelandIsoTileMgr } from './HomelandIsoTileMgr';
import type { HomelandUIMgr } from './HomelandUIMgr';

const { SHORT_DIAGONAL: SIZE } = HomelandConst;
const { LAYOUT, BUILDING, NORMAL } = HomelandOperateMode;
const OCCUPIED = 30107084; // 这里不能放置
const play = (name: string) => GameModules.SoundManager?.PlayEffect(name);

/** A building in the drawer, and the number of copies. */
export interface StoredBuilding {
  id: number;
  leftCount: number;
  qualityId: number;
}

export interface LayoutEditing {
  /** Layer of the tiles below the building that is being placed. */
  areaGroup: Group;
  buildingGroup: Group;
}
/** The part of the scene in which the player arranges his home. He can raise, move and put down one building at a time. */
export abstract class LayoutEditing extends TileScene<HomelandMapPanel> {
  _buildingMgr!: HomelandBuildingMgr;
  _tileMgr!: HomelandIsoTileMgr;
  protected _uiMgr!: HomelandUIMgr;

  /** The mode that is restored after placing a building. */
  lastOperateMode = LAYOUT;
  protected _operateBuildingUid = 0;
  /** True if the building comes from the drawer. */
  protected _isTempBuilding = false;
  /**
   * Survives endOperation, so that fast building can fetch another copy of the same building after
   * a confirmation.
   */
  private _lastTempBuildingId = 0;
  private _isFastBuild = false;

  /**
   * Anchor of the drag: the tile last found directly from a point, and that point. Both stay fixed
   * while the drag remains within SIZE of the point.
   */
  private _lastSta: Tile | null = null;
  private _lastPoint: XY = { x: 0, y: 0 };
  private _isMovingBuilding = false;
  /** Offset from the centre of the building's top tile to the finger. */
  private _grip: XY = { x: 0, y: 0 };
  /** Width in px of the screen's edges that scroll the map, and the speed in px per frame. */
  private readonly _edgeThreshold = 150;
  private readonly _edgeMoveSpeed = 12;
  private _currentEdgeDirection: XY = { x: 0, y: 0 };
  /** Position of the finger at the edge. */
  private _startTouchEvent: XY | null = null;

  abstract get areaLv(): number;
  abstract sortBuildings(): void;
  /** Uid of the building at a point of the stage; 0 for none. */
  protected abstract buildingAt(stageX: number, stageY: number): number;
  /** The layout that is being created; null when it is complete. */
  protected abstract layoutInWork(): HomelandLayout | null;

  /** The tile in the centre of the view. */
  getViewportTile(): StaggeredCoordinate {
    return IsoCoordinateUtil.pointToSta(this._uiView!.mapScroller.getViewportCenterInScenePos(), SIZE);
  }

  // ---- placing a building

  updateOperateBuilding(uid: number, isShown: boolean): void {
    // When showing, _operateBuildingUid must already equal uid, because refreshOperated reads the
    // field and not the parameter. Both callers that show a building set it first.
    const manager = this._buildingMgr;
    this._uiMgr.showOperateBuildingUI(isShown);
    if (!isShown) {
      manager.clearAreaBitMaps();
      // Undoes the move into buildingGroup made below, so that the tile layer lies under the
      // buildings again.
      this.rootGroup.addChildAt(this.areaGroup, this.rootGroup.getChildIndex(this.buildingGroup));
      return;
    }
    manager.createAreaBitMaps(uid, this.areaGroup);
    // Draw the tiles above all buildings, which would otherwise hide them.
    this.buildingGroup.addChild(this.areaGroup);
    // Must come after the tile layer was added on top, otherwise the tiles would cover the raised
    // building too.
    this.bringToFront(uid);
    this._uiMgr.updateOperateBuildingUI(manager.getBuildingHandler(uid)?.getType() ?? BuildingType.NORMAL);
    this.refreshOperated();
  }

  private refreshOperated(): void {
    const uid = this._operateBuildingUid;
    this._buildingMgr.refreshAreaBitMaps(uid, this.areaLv);
    this.placeButtons();
  }

  /** Keeps the buttons for the raised building in view. */
  protected placeButtons(): void {
    if (!this._operateBuildingUid) return;
    const { x, y } = this._buildingMgr.getOperateBuildingUIPos(this._operateBuildingUid);
    // The view lets the buttons be clamped. For a view starting at x = 0, a building at x = 100
    // gets its buttons at 170, half of their width of 340.
    this._uiMgr.refreshOperateBuildingUI(x, y, this._uiView?.mapScroller.getViewportRect());
  }

  /** Raises an existing building. */
  protected pickUp(uid: number): void {
    this._isTempBuilding = false;
    this._operateBuildingUid = uid;
    this._buildingMgr.pickUpBuilding(uid);
    this.updateOperateBuilding(uid, true);
    play('effect_gem_on');
  }

  private bringToFront(uid: number): void {
    const shown = this._buildingMgr.getBuildingHandler(uid)?.getShowObj();
    if (shown) this.buildingGroup.setChildIndex(shown, this.buildingGroup.numChildren - 1);
  }

  /** Adds a building from the drawer. */
  createTempBuilding(buildingId: number, tile: Tile): void {
    this._lastTempBuildingId = buildingId;
    this._uiView?.changeOperateMode(BUILDING);
    // A drawer building that is still raised goes back before the new one is created, so no
    // unconfirmed copy stays on the map.
    this.clearTempBuilding();
    const manager = this._buildingMgr;
    // Building positions hold the column in x and the row in y. onSceneTouchBegin converts them
    // back in the same order.
    const pos = { x: tile.col, y: tile.row, dir: 1 };
    const uid = manager.createBuilding(buildingId, pos, this.buildingGroup, false);
    if (!uid) return;
    this._operateBuildingUid = uid;
    this._isTempBuilding = true;
    manager.getBuildingHandler(uid)?.setPickUpAnim(true);
    this.updateOperateBuilding(uid, true);
    play('effect_gem_on');
    const point = IsoCoordinateUtil.staToPoint(tile, SIZE);
    const scroller = this._uiView?.mapScroller;
    // Moves the view only if the new building would be outside it, so the map doesn't jump when
    // the tile is already visible.
    if (scroller && !this.pointIntersectViewportRect(point, scroller.getViewportRect()))
      scroller.viewportLockPos(point.x, point.y);
  }

  clearTempBuilding(): void {
    if (this._operateBuildingUid && this._isTempBuilding) this._buildingMgr.takeInBuilding(this._operateBuildingUid);
    this._isTempBuilding = false;
    this._operateBuildingUid = 0;
  }

  protected get isPlacing(): boolean {
    return this._uiView?.operateMode === BUILDING && !!this._operateBuildingUid;
  }

  /**
   * Moves the raised building without testing here whether the tile is free. That is decided on
   * confirmation, through isCanBuild.
   */
  processTileClick(tile: Tile): void {
    if (!this.isPlacing) return;
    this._buildingMgr.refreshBuildingPos(this._operateBuildingUid, tile);
    this.refreshOperated();
  }

  // ---- dragging

  protected override onSceneTouchBegin({ stageX, stageY }: TouchEvent): void {
    if (!this.isPlacing) return;
    // Only a touch that starts on the raised building drags it. Any other touch leaves the
    // scroller's listeners in place.
    this._isMovingBuilding = this.buildingAt(stageX, stageY) === this._operateBuildingUid;
    this._lastSta = null;
    const pos = this._buildingMgr.getBuildingHandler(this._operateBuildingUid)?.getNowPos();
    if (!this._isMovingBuilding || !pos) return;
    // Otherwise the map would scroll too.
    this._uiView?.mapScroller.onRemoveListeners();
    const finger = this.globalToLocal(stageX, stageY);
    const top = IsoCoordinateUtil.staToPoint(new StaggeredCoordinate(pos.x, pos.y), SIZE);
    this._grip = { x: finger.x - top.x, y: finger.y - top.y };
  }

  protected override onSceneTouchMove({ stageX: x, stageY: y }: TouchEvent): void {
    if (!this.isPlacing || !this._isMovingBuilding) return;
    this.onSceneMove({ x, y });
    this.checkIsClosingBorder({ x, y });
  }

  protected override onSceneTouchEnd(_event: TouchEvent, _isTap: boolean): void {
    this.stopEdgeMovement();
    this._isMovingBuilding = false;
  }

  /** Moves the building to the tile below the finger. */
  onSceneMove({ x, y }: XY): void {
    const finger = this.globalToLocal(x, y);
    // Subtracting the grip keeps the building from jumping under the finger. If the finger started
    // at (130, 90) and the tile's centre was (100, 60), the grip is (30, 30), so a finger at (180,
    // 90) gives the point (150, 60).
    const point = { x: finger.x - this._grip.x, y: finger.y - this._grip.y };
    const near = this._lastSta && Math.hypot(point.x - this._lastPoint.x, point.y - this._lastPoint.y) < SIZE;
    if (near && this._lastSta) {
      const far = (tile: Tile): number => {
        const middle = IsoCoordinateUtil.staToPoint(tile, SIZE);
        return Math.hypot(middle.x - point.x, middle.y - point.y);
      };
      // Near the anchor, only its tile and the neighbours compete, and the one whose centre is
      // closest to the point wins. On a tie the earlier entry stays, so the anchor tile has
      // priority.
      const tiles: Tile[] = [this._lastSta, ...IsoCoordinateUtil.getNeighbors(this._lastSta)];
      this.processTileClick(tiles.reduce((best, tile) => (far(tile) < far(best) ? tile : best)));
      return;
    }
    // The first move of a drag, or one that went SIZE or farther from the anchor, looks up the
    // tile directly and makes it the new anchor.
    this._lastSta = IsoCoordinateUtil.pointToSta(point, SIZE);
    this._lastPoint = point;
    this.processTileClick(this._lastSta);
  }

  /** Scrolls the map while the finger is at the edge of the screen. */
  checkIsClosingBorder(finger: XY): void {
    const { _uiView: screen, _edgeThreshold: edge } = this;
    if (!screen) return;
    // The page can be wider than the game.
    const [from, to] = [screen.localToGlobal(0, 0), screen.localToGlobal(screen.width, screen.height)];
    // Gives 1 near the far edge, -1 near the close edge and 0 between them. For a screen from 0 to
    // 720 with an edge of 150, this means 1 from 570 upwards and -1 up to 150.
    const side = (at: number, start: number, end: number): number =>
      at >= end - edge ? 1 : at <= start + edge ? -1 : 0;
    const direction = { x: side(finger.x, from.x, to.x), y: side(finger.y, from.y, to.y) };
    this._currentEdgeDirection = direction;
    if (!direction.x && !direction.y) this.stopEdgeMovement();
    else {
      // Registers the frame callback only on entering the edge. The test must precede the
      // assignment below, since a stored finger position means that scrolling is already running.
      if (!this._startTouchEvent) TimerManager.ins().doFrame(1, 0, this.updateEdgeMovement, this);
      this._startTouchEvent = finger;
    }
  }

  updateEdgeMovement(): void {
    const { _currentEdgeDirection: direction, _startTouchEvent: finger } = this;
    const scroller = this._uiView?.mapScroller;
    if (!scroller || !finger) return;
    // Dividing by the zoom keeps the speed on the screen constant: 12 px per frame are 6 units of
    // the scene at zoom 2, and 24 at zoom 0.5.
    const step = this._edgeMoveSpeed / scroller.zoom;
    if (direction.x) scroller.moveViewportHorizontal(direction.x * step);
    if (direction.y) scroller.moveViewportVertical(direction.y * step);
    // The finger may rest while the map moves below it, so the tile under it has to be found again
    // after each step.
    this.onSceneMove(finger);
  }

  protected stopEdgeMovement(): void {
    this.RemoveTimer(this.updateEdgeMovement);
    // Clearing the position also lets checkIsClosingBorder register the callback again at the next
    // visit to the edge.
    this._startTouchEvent = null;
    this._currentEdgeDirection = { x: 0, y: 0 };
  }

  // ---- buttons of the building

  private endOperation(): void {
    // The fields are cleared first, so nothing counts as raised while the buttons and tiles are
    // removed. Sorting comes last because bringToFront had taken the building out of its drawing
    // order.
    this._isTempBuilding = false;
    this._operateBuildingUid = 0;
    this.updateOperateBuilding(0, false);
    this.stopEdgeMovement();
    this.sortBuildings();
  }

  onBUIConfirmBtnClick(): void {
    const { _buildingMgr: manager, _operateBuildingUid: uid, _lastTempBuildingId: next } = this;
    if (!uid) return;
    // On an occupied place the building stays raised, so the player can move it and confirm again.
    if (!manager.isCanBuild) {
      tip(OCCUPIED);
      return;
    }
    // Has to be worked out before endOperation, which resets _isTempBuilding.
    const goesOn = this._isTempBuilding && this._isFastBuild && !!next;
    const placed = manager.confirmBuilding(uid)?.getNowPos();
    this.endOperation();
    play('effect_homeland_lay');
    // The count is taken after the confirmation. The next copy starts its search at the building
    // just placed, or at the centre of the view if that position is unknown.
    if (goesOn && this.getBuildingLeftCount(next) > 0) {
      const start = placed ? new StaggeredCoordinate(placed.x, placed.y) : this.getViewportTile();
      this.createTempBuilding(next, this.getNearestCanBuildPos(start, next) ?? start);
    } else this._uiView?.changeOperateMode(this.lastOperateMode, false);
  }

  onBUICancelBtnClick(): void {
    const uid = this._operateBuildingUid;
    if (!uid) return;
    // A building from the drawer is taken in again, while one that already stood on the map is
    // rolled back by the manager.
    if (this._isTempBuilding) this.clearTempBuilding();
    else this._buildingMgr.rollBackBuilding(uid);
    this.endOperation();
    this._uiView?.changeOperateMode(this.lastOperateMode, false);
  }

  onBUITakeInBtnClick(): void {
    if (!this._operateBuildingUid) return;
    this._buildingMgr.takeInBuilding(this._operateBuildingUid);
    this.endOperation();
    this._uiView?.changeOperateMode(this.lastOperateMode, false);
    play('effect_homeland_recycle');
  }

  onBUIFlipBtnClick(): void {
    if (!this._operateBuildingUid) return;
    this._buildingMgr.flipBuilding(this._operateBuildingUid);
    // Turning can change which tiles are covered, so the tile marks and the buttons are refreshed.
    this.refreshOperated();
    play('effect_homeland_turn');
  }

  getOperateBuildingUIConfirmBtn = () => this._uiMgr?.getOperateBuildingUI()?.confirmBtn ?? null;

  /** Finds the nearest free position for a building. */
  getNearestCanBuildPos(start: Tile, buildingId: number): Tile | null {
    // An unknown building gives null, like a search without a result. The confirm handler then
    // falls back to its start tile.
    const row = GameModules.Config.HomelandBuildingConfig?.[buildingId];
    if (!row) return null;
    const { ground } = this._tileMgr;
    const seen = new Set([`${start.col},${start.row}`]);
    // Search the tiles in rings of increasing distance.
    const rings: Tile[][] = [[start]];
    for (let distance = 0; distance < rings.length; distance++)
      for (const tile of rings[distance] ?? []) {
        // Tests the same direction, 1, that createTempBuilding gives to a new building, so the
        // tiles checked here are those it will be created with.
        const tiles = footprint(row, { x: tile.col, y: tile.row, dir: 1 });
        if (this._tileMgr.isTileCanBuild(tile) && ground.fits(tiles, row.placeType, this.areaLv)) return tile;
        for (const next of IsoCoordinateUtil.getNeighbors(tile, true)) {
          const key = `${next.col},${next.row}`;
          if (!this._tileMgr.isTileExist(next) || seen.has(key)) continue;
          // Marked when queued, not when visited, so a tile reached from several neighbours is put
          // into a ring only once.
          seen.add(key);
          // Never less than the current ring, because a tile put into an earlier ring would not be
          // visited any more. Tiles added to the current ring are still reached by the running
          // loop.
          const far = Math.max(distance, IsoCoordinateUtil.getManhattanDistance(start, next));
          // A neighbour can be more than one step away and leave a gap in the rings, which the
          // outer loop treats as empty.
          rings[far] ??= [];
          rings[far].push(next);
        }
      }
    return null;
  }

  setFastBuild(isOn: boolean): void {
    this._isFastBuild = isOn;
  }

  // ---- the drawer

  getBuildingLeftCount = (id: number): number =>
    GameModules.HomelandModel.getBuildingCanBuildCount(id) - this._buildingMgr.getBuildingBuiltCount(id);

  /**
   * Lists only buildings with copies left, highest quality first: qualities 2, 5 and 3 come out as
   * 5, 3, 2. A building without a config row counts as quality 0.
   */
  getHaveBuildingDataBySubType(subType: number): StoredBuilding[] {
    return GameModules.HomelandModel.getHaveBuildingListBySubType(subType)
      .map((id) => ({
        id,
        leftCount: this.getBuildingLeftCount(id),
        qualityId: GameModules.Config.HomelandBuildingConfig?.[id]?.qualityId ?? 0,
      }))
      .filter(({ leftCount }) => leftCount > 0)
      .sort((a, b) => b.qualityId - a.qualityId);
  }

  getInventoryLeftCount = (): number =>
    this.getHaveBuildingDataBySubType(0).reduce((sum, { leftCount }) => sum + leftCount, 0);

  takeInAllBuildings = (): void => this._buildingMgr.takeInAllBuildings();

  // ---- the whole layout

  isChangeLayout = (): boolean => this._buildingMgr.getChangeBuildingUids().size > 0;

  /**
   * Without force, an unchanged layout sends nothing. With force it is sent in any case.
   */
  confirmChanges(force: boolean): void {
    if (!force && !this.isChangeLayout()) return;
    // A layout in the making takes precedence over the one read from the buildings on the map.
    const layout = this.layoutInWork() ?? this._buildingMgr.getNowLayoutData();
    // Update immediately, so that the player can continue. After a refusal, the home is created again from the server's data.
    this.updateLocalLayoutData();
    GameModules.HomelandModel.sendHomelandSyncLayout(layout);
  }

  updateLocalLayoutData = (): void => this._buildingMgr?.updateLocalLayoutData();

  rollBackChanges(): void {
    // The raised building is settled first, so that its buttons and tile marks are gone before the
    // manager rolls back the rest.
    if (this._operateBuildingUid) {
      if (this._isTempBuilding) this.clearTempBuilding();
      else this._buildingMgr.rollBackBuilding(this._operateBuildingUid);
      this.endOperation();
    }
    this._buildingMgr.rollBackAll();
    // Sorted again although endOperation may have done so, because rollBackAll runs after it and
    // can change positions.
    this.sortBuildings();
  }

  /**
   * Resets only the fields and the edge scrolling. A building that is still raised is neither
   * rolled back nor taken in here.
   */
  protected resetEditing(): void {
    this.lastOperateMode = NORMAL;
    this._operateBuildingUid = 0;
    this._isTempBuilding = false;
    this.stopEdgeMovement();
  }
}
