/*
 * Keeps the handlers of the buildings in the current home, creates and removes them in portions,
 * and carries out edits. After init, loading starts with prepareCreateQueues and continues with
 * createBuildings until it returns true. Buildings of the previous home are hidden, reused by id
 * and, if left over, destroyed at the end. Editing changes two things that must stay in step: the
 * handler, which holds what is displayed, and the arrangement, which holds the recorded positions.
 */
import { IsoCoordinateUtil, StaggeredCoordinate } from '../../../battle/map/tiles/IsoCoordinateUtil';
import { GameModules } from '../../../core/modules/GameModules';
import type { XY } from '../../../core/random/MathUtils';
import type { Group, Image } from '../../../engine';
import { Arrangement, type Change } from '../arrangement';
import { type HomelandBuildingPos, placeOf, type Tile } from '../ground';
import { BuildingType, HomelandConst } from '../HomelandConst';
import type { HomelandLayout } from '../rules';
import { HomelandBuildingHandler } from './HomelandBuildingHandler';
import { HomelandFuncBuildingUI } from './HomelandFuncBuildingUI';
import { HomelandIsoTileHandler, tilePicture } from './HomelandIsoTileHandler';
import type { HomelandIsoTileMgr } from './HomelandIsoTileMgr';
import type { HomelandMapScene } from './HomelandMapScene';
import { HomelandResBuildingUI } from './HomelandResBuildingUI';
import { HomelandWorkerUI } from './HomelandWorkerUI';

const { SHORT_DIAGONAL: SIZE, BILLBOARD_ID } = HomelandConst;

interface Waiting {
  id: number;
  pos: HomelandBuildingPos;
}

/** Displays all buildings of the current home. `Arrangement` manages their positions and undo. */
export class HomelandBuildingMgr {
  private _mapScene: HomelandMapScene | null = null;
  /**
   * The exclamation mark only satisfies the compiler. init must run before any method that uses
   * the tile manager or the arrangement.
   */
  private _tileMgr!: HomelandIsoTileMgr;
  private arrangement!: Arrangement;
  private readonly _buildingHandlers = new Map<number, HomelandBuildingHandler>();
  /**
   * Hash of a building's art → uid, to find the building that a display object belongs to.
   */
  private readonly _buildingHashUidDict = new Map<number, number>();
  /**
   * Area level → uid of the signpost for that area.
   */
  private readonly _billboardUidDict = new Map<number, number>();
  /** Building id → uids of the previous home's buildings that can be reused. */
  private _reuseIdDict = new Map<number, number[]>();
  private _createBillboardQueue: { areaLv: number; pos: HomelandBuildingPos }[] = [];
  private _createBuildingQueue: Waiting[] = [];
  private _createParent: Group | null = null;
  private _createUIParent: Group | null = null;
  private _isSelfCreate = true;
  /**
   * The last uid given out. It is raised before it is returned, so the first uid is 1 and 0 can
   * stand for "no building".
   */
  private _nowUid = 0;
  private _areaBitMaps: Image[] = [];
  /** Whether the building that is being placed fits at its current position. */
  isCanBuild = true;

  init(scene: HomelandMapScene, tileMgr: HomelandIsoTileMgr): void {
    this._mapScene = scene;
    this._tileMgr = tileMgr;
    this.arrangement = new Arrangement(tileMgr.ground);
  }

  clear(): void {
    // The handlers stay, since the next home can reuse them. With the scene set to null,
    // rollBackAll no longer creates buildings.
    this.clearAreaBitMaps();
    this._mapScene = null;
    this._createBillboardQueue = [];
    this._createBuildingQueue = [];
  }

  // ---- queries

  getNowBuildingUid = (): number => ++this._nowUid;
  getBuildingHandler = (uid: number): HomelandBuildingHandler | undefined => this._buildingHandlers.get(uid);
  getHandlerList = (): HomelandBuildingHandler[] => [...this._buildingHandlers.values()];
  getHandlerById = (id: number): HomelandBuildingHandler | undefined =>
    this.getHandlerList().find((handler) => handler.getId() === id);
  /** Whether all pictures have been loaded. */
  isDrawn = (): boolean => this.getHandlerList().every((handler) => handler.isDrawn);
  getBuildingUidByHash = (hash: number): number => this._buildingHashUidDict.get(hash) ?? 0;
  getBuildingBuiltCount = (id: number): number =>
    this.getHandlerList().filter((handler) => handler.getId() === id).length;

  getBillboardUid = (areaLv: number): number => this._billboardUidDict.get(areaLv) ?? 0;
  /**
   * The map is keyed by area, so this searches it backwards. The result 0 means that the uid
   * belongs to no signpost.
   */
  getBillboardAreaLvByUid = (uid: number): number =>
    [...this._billboardUidDict].find(([, billboard]) => billboard === uid)?.[0] ?? 0;
  getBillboardUIPos(areaLv: number): XY | null {
    const handler = this.getBuildingHandler(this.getBillboardUid(areaLv));
    return handler ? { x: handler.centerPoint.x, y: handler.centerPoint.y - 96 } : null;
  }

  getOperateBuildingUIPos(uid: number): XY {
    const handler = this.getBuildingHandler(uid);
    if (!handler) return { x: 0, y: 0 };
    const { x, y } = handler.centerPoint;
    // The square root turns the number of tiles into the side of a square footprint. For 9 tiles
    // the side is 3, so the point lies 1.5 × SIZE + 56 px below the centre.
    return { x, y: y + (handler.nowArea.length ** 0.5 * SIZE) / 2 + 56 };
  }

  // ---- creation and removal

  /** `isStored`: the building belongs to the saved layout and covers its tiles. */
  createBuilding(id: number, pos: HomelandBuildingPos, parent: Group, isStored = true, areaLv = 0): number {
    const row = GameModules.Config.HomelandBuildingConfig?.[id];
    // An unknown id gives uid 0. No handler has that uid, so later calls with it find nothing.
    if (!row) return 0;
    // shift takes the uid out of the list, so each old building is reused at most once. Whatever
    // stays in the lists is destroyed when loading ends.
    const known = this._reuseIdDict.get(id)?.shift();
    const uid = known ?? this.getNowBuildingUid();
    const handler = (known && this.getBuildingHandler(known)) || new HomelandBuildingHandler();
    if (known) this.reuseBuilding(handler, pos);
    else {
      const shown = handler.createBuilding(uid, id, pos, this._mapScene?.getMapId(), areaLv);
      if (shown) parent.addChild(shown);
      this._buildingHandlers.set(uid, handler);
      // Only new handlers are registered. A reused one keeps its art, uid and hash, so its entries
      // are still right.
      this._buildingHashUidDict.set(handler.getShowHash(), uid);
    }
    // Signposts are displayed but not entered in the arrangement, so edits and undo do not involve
    // them.
    if (id === BILLBOARD_ID) return uid;
    if (isStored) this.arrangement.add(uid, row, pos);
    else this.arrangement.bring(uid, row, pos);
    return uid;
  }

  /** The tiles of the previous home are already gone, so only the new position must be covered. */
  reuseBuilding(handler: HomelandBuildingHandler, pos: HomelandBuildingPos): void {
    handler.destroyUI();
    handler.showContent(true);
    // Cleared before refreshPos, which would otherwise report a move for the worker of the
    // previous home.
    handler.nowWorkerUid = 0;
    handler.refreshPos(pos);
  }

  /** Sorts the buildings to create by their distance from `middle`. */
  prepareCreateQueues(
    isSelf: boolean,
    areaLv: number,
    billboards: Record<number, XY> = {},
    spBuildings: Record<number, XY> = {},
    layout: HomelandLayout = {},
    parent: Group,
    uiParent: Group,
    middle: XY = { x: 0, y: 0 },
  ): void {
    this._createParent = parent;
    this._createUIParent = uiParent;
    this._isSelfCreate = isSelf;
    // A new arrangement for each home, so that changes recorded in the previous one cannot be
    // undone here.
    this.arrangement = new Arrangement(this._tileMgr.ground);
    this._reuseIdDict = new Map();
    for (const [uid, handler] of this._buildingHandlers) {
      // Signposts are not offered for reuse, because their picture can depend on the map and the
      // area.
      if (handler.getId() === BILLBOARD_ID) continue;
      const id = handler.getId();
      this._reuseIdDict.set(id, [...(this._reuseIdDict.get(id) ?? []), uid]);
      // Hidden but kept alive, until createBuilding reuses the building or the end of loading
      // destroys it.
      handler.showContent(false);
    }
    // Only areas above the current level need a signpost: at level 3, the entry for 3 is dropped
    // and the one for 4 is kept.
    this._createBillboardQueue = Object.entries(billboards).flatMap(([level, place]) =>
      Number(level) > areaLv ? [{ areaLv: Number(level), pos: placeOf(place) }] : [],
    );
    // A fixed building uses its default place only if the layout holds none with its id. Otherwise
    // it would be created twice.
    const fixed = Object.entries(spBuildings).flatMap(([id, place]) =>
      layout[Number(id)]?.length ? [] : [{ id: Number(id), pos: placeOf(place) }],
    );
    const placed = Object.entries(layout).flatMap(([id, places]) => places.map((pos) => ({ id: Number(id), pos })));
    const far = ({ pos: { x, y } }: Waiting): number => {
      const point = IsoCoordinateUtil.staToPoint(new StaggeredCoordinate(x, y), SIZE);
      return Math.hypot(point.x - middle.x, point.y - middle.y);
    };
    // The nearest buildings come first, so the surroundings of the middle fill up before the rest.
    // Each distance is computed once and not again in every comparison.
    this._createBuildingQueue = [...fixed, ...placed]
      .map((waiting) => ({ waiting, way: far(waiting) }))
      .sort((a, b) => a.way - b.way)
      .map(({ waiting }) => waiting);
  }

  /** Creates a part of the buildings. Returns true when all exist. */
  createBuildings(budget: number): boolean {
    const { _createParent: parent, _createUIParent: uiParent } = this;
    // Without parents nothing has been prepared, which counts as finished.
    if (!parent || !uiParent) return true;
    const signs = this._createBillboardQueue.splice(0, budget);
    for (const { areaLv, pos } of signs)
      this._billboardUidDict.set(areaLv, this.createBuilding(BILLBOARD_ID, pos, parent, true, areaLv));
    // Signposts use the budget first. With a budget of 10 and 3 signposts, 7 other buildings are
    // created in this call.
    for (const { id, pos } of this._createBuildingQueue.splice(0, budget - signs.length)) {
      const uid = this.createBuilding(id, pos, parent);
      this.createSpBuildingUI(uid, uiParent, this._isSelfCreate);
    }
    this._tileMgr.tellLoad();
    if (this._createBillboardQueue.length || this._createBuildingQueue.length) return false;
    // Runs only when both queues are empty. Earlier, it would destroy buildings that a waiting
    // entry could still reuse.
    for (const uid of [...this._reuseIdDict.values()].flat()) this.destroyBuilding(uid);
    this._reuseIdDict = new Map();
    return true;
  }

  /** Removes a part of the buildings. Returns true when none are left. */
  destroyBuildings(budget: number): boolean {
    // With 25 buildings and a budget of 10, the third call removes the last 5 and returns true.
    for (const uid of [...this._buildingHandlers.keys()].slice(0, budget)) this.destroyBuilding(uid);
    return !this._buildingHandlers.size;
  }

  destroyBuilding(uid: number): void {
    const handler = this._buildingHandlers.get(uid);
    if (!handler) return;
    // Must come before destroy, which clears the art. The hash would then read as 0 and the real
    // entry would stay in the map.
    this._buildingHashUidDict.delete(handler.getShowHash());
    this._buildingHandlers.delete(uid);
    handler.destroy();
  }

  destroyBillboards(): void {
    for (const areaLv of [...this._billboardUidDict.keys()]) this.destoryBillboard(areaLv);
  }

  destoryBillboard(areaLv: number): void {
    // Without a signpost for this area the uid is 0, and destroyBuilding does nothing.
    this.destroyBuilding(this.getBillboardUid(areaLv));
    this._billboardUidDict.delete(areaLv);
  }

  // ---- tiles below the building that is being placed

  createAreaBitMaps(uid: number, parent: Group): void {
    this.clearAreaBitMaps();
    const { AREA_ALPHA: alpha, AREA_BUILDABLE_COLOR: tint } = HomelandConst;
    // Creates one picture per covered tile in the order of nowArea, because refreshAreaBitMaps
    // pairs them by index. They get their positions only there, so it has to run afterwards.
    this._areaBitMaps = (this.getBuildingHandler(uid)?.nowArea ?? []).map(() => {
      const picture = Object.assign(tilePicture(HomelandIsoTileHandler.TILE_RES), { alpha, tint });
      parent.addChild(picture);
      return picture;
    });
  }

  refreshAreaBitMaps(uid: number, areaLv: number): void {
    const handler = this.getBuildingHandler(uid);
    if (!handler) return;
    const { AREA_BUILDABLE_COLOR, AREA_UNBUILDABLE_COLOR } = HomelandConst;
    // Starts as true, and a single blocked tile turns it false. The loop still goes on, since the
    // other tiles need their colour and position.
    this.isCanBuild = true;
    for (const [i, tile] of handler.nowArea.entries()) {
      const isFree = this._tileMgr.canTileBuild(tile.col, tile.row, handler.getPlaceType(), areaLv);
      if (!isFree) this.isCanBuild = false;
      const picture = this._areaBitMaps[i];
      // A tile without a picture has still been counted in isCanBuild above.
      if (!picture) continue;
      picture.tint = isFree ? AREA_BUILDABLE_COLOR : AREA_UNBUILDABLE_COLOR;
      picture.setPosition(IsoCoordinateUtil.staToPoint(tile, SIZE));
    }
  }

  clearAreaBitMaps(): void {
    for (const picture of this._areaBitMaps.splice(0)) picture.removeFromParent();
  }

  checkCanBuild(tiles: readonly Tile[], placeType: readonly number[], areaLv: number, useTemp = false): boolean {
    // An empty list of tiles gives true, since every finds no tile that fails.
    return tiles.every(({ col, row }) => this._tileMgr.canTileBuild(col, row, placeType, areaLv, useTemp));
  }

  // ---- placing buildings

  pickUpBuilding(uid: number): void {
    // From the lift until the building is put down, refreshBuildingPos and flipBuilding change
    // only the handler. The arrangement learns the new position in confirmBuilding.
    this.arrangement.lift(uid);
    this.getBuildingHandler(uid)?.setPickUpAnim(true);
    this._tileMgr.tellLoad();
  }

  refreshBuildingPos(uid: number, { col, row }: Tile): void {
    const handler = this.getBuildingHandler(uid);
    // Keeps the current direction. If there is no handler, the optional call skips its arguments
    // too, so getNowPos is not reached.
    handler?.refreshPos({ x: col, y: row, dir: handler.getNowPos().dir });
  }

  flipBuilding(uid: number): void {
    const handler = this.getBuildingHandler(uid);
    if (!handler) return;
    const { x, y, dir } = handler.getNowPos();
    // Turns the building at the same position. isCanBuild is not updated here; that takes a call
    // of refreshAreaBitMaps.
    handler.refreshPos({ x, y, dir: -dir });
  }

  /** Puts a raised building down. */
  confirmBuilding(uid: number): HomelandBuildingHandler | undefined {
    const handler = this.getBuildingHandler(uid);
    if (!handler) return undefined;
    handler.setPickUpAnim(false);
    handler.playConfirmAnim();
    // Records the position shown by the handler. Whether the building fits is not examined here,
    // so callers have to look at isCanBuild beforehand.
    this.arrangement.put(uid, handler.getNowPos());
    this._tileMgr.tellLoad();
    return handler;
  }

  /** Moves a raised building back to its old position. */
  rollBackBuilding(uid: number): void {
    const handler = this.getBuildingHandler(uid);
    // The arrangement still has the recorded position, while the handler already holds the moved
    // one. Without a recorded position nothing is changed.
    const pos = this.arrangement.posOf(uid);
    if (!handler || !pos) return;
    handler.refreshPos(pos);
    handler.setPickUpAnim(false);
    this.arrangement.put(uid, pos);
    this._tileMgr.tellLoad();
  }

  takeInBuilding(uid: number): void {
    // destroyBuilding does not touch the arrangement, so the removal has to be reported to it
    // here.
    this.arrangement.takeAway(uid);
    this.destroyBuilding(uid);
    this._tileMgr.tellLoad();
  }

  takeInAllBuildings(): void {
    // Walks over a copy of the handlers, as each removal changes the map. Resource and function
    // buildings stay in place.
    for (const handler of this.getHandlerList())
      if (handler.getType() === BuildingType.NORMAL) this.takeInBuilding(handler.getUid());
  }

  rollBackAll(): void {
    const { gone, moved, back } = this.arrangement.undo();
    for (const uid of gone) this.destroyBuilding(uid);
    for (const { uid, pos } of moved) {
      const handler = this.getBuildingHandler(uid);
      // Lowers the building as well, because it may still be raised when everything is undone.
      handler?.setPickUpAnim(false);
      handler?.refreshPos(pos);
    }
    // The old handlers no longer exist, so these buildings return under new uids, and a uid
    // remembered from before the removal must not be used. Without a scene there is no group to
    // add them to, and they are skipped.
    if (this._mapScene) for (const { id, pos } of back) this.createBuilding(id, pos, this._mapScene.buildingGroup);
    this._tileMgr.tellLoad();
  }

  getChangeBuildingUids = (): ReadonlyMap<number, Change> => this.arrangement.changes;
  clearChangeBuildingUids = (): void => this.arrangement.changes.clear();
  updateLocalLayoutData = (): void => this.arrangement.save();

  getNowLayoutData(): HomelandLayout {
    // Collects the positions as displayed, including that of a raised building that has not been
    // confirmed. Two buildings with the same id become two entries in one list.
    const layout: HomelandLayout = {};
    for (const handler of this._buildingHandlers.values()) {
      const id = handler.getId();
      const { x, y, dir } = handler.getNowPos();
      if (id === BILLBOARD_ID) continue;
      layout[id] ??= [];
      // Stores a new object, so changing the returned layout does not move the handler's building.
      layout[id].push({ x, y, dir });
    }
    return layout;
  }

  // ---- icons above buildings

  createSpBuildingUI(uid: number, parent: Group, isSelf: boolean): void {
    const handler = this.getBuildingHandler(uid);
    // Homes of other players get no icons.
    if (!handler || !isSelf) return;
    const id = handler.getId();
    const add = (ui: HomelandResBuildingUI | HomelandFuncBuildingUI): void => {
      parent.addChild(ui);
      handler.setBuildingUI(ui);
    };
    if (handler.getType() === BuildingType.RESOURCE) {
      const ui = new HomelandResBuildingUI();
      add(ui);
      ui.init(id, uid);
      // Checks at once whether an upgrade is running, so its remaining time appears together with
      // the building.
      this.createWorkerUI(id, parent);
    } else if (handler.getType() === BuildingType.FUNCTION) {
      const ui = new HomelandFuncBuildingUI();
      add(ui);
      ui.init(id, uid, handler.getSubType(), isSelf);
    }
  }

  /** Shows the remaining time of an upgrade in the player's own home. */
  createWorkerUI(id: number, parent: Group): void {
    if (!this._isSelfCreate) return;
    // Looks for the building by its config id and takes the first match, so this suits ids that
    // occur once in a home.
    const handler = this.getHandlerById(id);
    // Missing information counts as no upgrade.
    const isBusy = (GameModules.HomelandModel.getCollectInfo(id)?.upgradeTime ?? 0) > 0;
    // An existing worker icon stops the method, so repeated calls do not add a second one.
    if (!handler || !isBusy || handler.getBuildingUI(HomelandWorkerUI)) return;
    const ui = new HomelandWorkerUI();
    parent.addChild(ui);
    handler.setBuildingUI(ui);
    ui.init(id);
  }

  destoryWorkerUI(id: number): void {
    const handler = this.getHandlerById(id);
    const ui = handler?.getBuildingUI(HomelandWorkerUI);
    // Removing the icon through the handler also takes it off the list, so createWorkerUI can add
    // a new one later.
    if (ui) handler?.removeBuildingUI(ui);
  }
}
