/*
 * Shows the tutorial's island map and lets the player work with it. On opening, it builds tiles
 * and buildings from the guide configuration and stores a record for each cell in the war model;
 * later, a tap on a building opens its panel. The model reports marches through
 * onMovePlayerInfoRequest, which moves a head on the map and hands the player's own march back to
 * the model's updateMove. Changes of owner arrive as bus messages. The static flag isQueueWinAnim
 * is shared with the panel, which must not close while it is set.
 */
import { CoordinateUtil } from '../../../battle/map/tiles/CoordinateUtil';
import type { Events } from '../../../core/bus/MessageDef';
import { chain } from '../../../core/effects/chain';
import { System } from '../../../core/ids';
import { GameModules } from '../../../core/modules/GameModules';
import type { XY } from '../../../core/random/MathUtils';
import { say } from '../../../core/text/say';
import { tip } from '../../../core/text/words';
import { setGray } from '../../../core/ui/looks';
import { type DisplayObject, frame, type Rectangle, type TouchEvent, Tween } from '../../../engine';
import { GameServer } from '../../../net/clock/GameServer';
import type { GuideTarget } from '../../../shop/guide/GuideViewTable';
import { Interruptions } from '../../../ui/interruptions';
import { openWindow } from '../../../ui/windows';
import { BuildingType, Relation } from '../constants';
import { IslandConst } from '../IslandConst';
import { IslandMessageDef } from '../IslandMessageDef';
import { IslandUtil } from '../IslandUtil';
import { BoardScene, BuildingBoard } from '../map/BuildingBoard';
import type { IslandBuildingCell } from '../map/IslandBuildingCell';
import { IslandHeadCell } from '../map/IslandHeadCell';
import { IslandHexTileCell } from '../map/IslandHexTileCell';
import { addFoam, fromBackToFront, type IslandTileHandler } from '../map/IslandTileHandler';
import type { MovePlayer, QueuedPlayer } from '../messages';
import type { IslandBuildingRow, MapCell } from '../tables';
import { cellId, cellOf, neighboursOf } from '../territory';
import type { AttackPath } from './GuideScout';
import { IslandGuideBuildingCell } from './IslandGuideBuildingCell';
import { GUIDE_REWARD } from './IslandGuideModel';
import { guards, OWN_CAMP, ROBOT_CAMP } from './people';
import { Step } from './steps';
import { endTour, type GuideMap, isAtStep, TARGET } from './tour';

const { GUIDE_MAP_RECT, SceneGuideId, GuideRobotDBID: ROBOT } = IslandConst;
const { OUTER_RADIUS, INNER_RADIUS } = IslandHexTileCell;
const ZOOM = 0.95;
/** Vertical scroll position at the start, and after the selection of the first building. */
const [FIRST_VIEW, BUILDING_VIEW] = [250, 150];
/** Numbers of the tutorial's targets in the panel of a building, and of the opponent on the map. */
const [IN_PANEL, OPPONENT] = [[2, 3, 4, 6], 5];
/** Vertical position of the hint about the opponent. */
const HINT = 400;
const CHAT = [{ type: 1001 }, { type: 1002 }, { type: 2 }];
/**
 * Values of bottom for the chat group: at -200 it lies below the lower edge, at 0 it rests on it.
 */
const [HIDDEN, SHOWN] = [-200, 0];
/** Duration in ms of a march that is only shown on the map. */
const SHORT_MARCH = 5000;

/**
 * A cell without a camp is read as camp 0 in initTileHandlers, and setCamp is then not called for
 * its building.
 */
type GuideCell = MapCell & { camp?: number };
type HeadMove = Pick<Events['ISLAND_UPDATE_PLAYER_MOVE_INFO'][0], 'playerId' | 'newInfo' | 'troops'>;

/** The camps of the tutorial use the first two colours. There are no teams. */
class GuideHead extends IslandHeadCell {
  /**
   * Takes the camp number directly as the colour number, so camp 2 gets the picture
   * wdbh_zjm_bm_tx2_png.
   */
  override showCamp(): void {
    this.headFrameImg.source = `wdbh_zjm_bm_tx${this.player.camp}_png`;
    this.imgIsGuide.visible = false;
  }
}

/**
 * Merges the parts of the skin into the type of the class. This produces no code, so the parts
 * must be supplied at run time.
 */
export interface IslandGuideMapPanel extends IslandGuideMapPanelSkin {}
/** The map of the tutorial. */
export class IslandGuideMapPanel extends BuildingBoard implements GuideMap {
  /** The panel of a building is being opened or closed. */
  static isQueueWinAnim = false;

  static override openCheck(showTip: unknown = true): boolean {
    return GameModules.UnlockSystem.isSystemUnlockTip(System.IslandWar, showTip);
  }

  /**
   * Narrows the type of the inherited map. With declare no field is created, so the map of the
   * base class cannot be overwritten with undefined here.
   */
  declare readonly buildings: Map<number, IslandGuideBuildingCell>;
  private readonly war = GameModules.IslandGuideModel;
  private readonly interruptions = new Interruptions(this);
  private readonly scene = new BoardScene();
  /**
   * Building whose tiles carry the selection sign, or null while none is selected. Change it
   * through select, which keeps the signs in step.
   */
  private selected: IslandBuildingCell | null = null;
  private readonly _headCells = new Map<string, IslandHeadCell>();
  /**
   * Marches by dbid. An entry tells onMovePlayerInfoRequest that the player already has a head to
   * update; ended marches stay listed until removeMoveEndPlayers runs.
   */
  private _movePlayers: Record<string, MovePlayer> = {};

  get movePlayers(): Readonly<Record<string, MovePlayer>> {
    return this._movePlayers;
  }

  /**
   * Looks up the objects at each call, so a target that does not exist yet is undefined. Numbers
   * 2, 3, 4 and 6 lie in the panel and must match IN_PANEL, and 5 must match OPPONENT; otherwise
   * showGuideTarget does not open the panel for them.
   */
  GetGuideTarget = (): Record<number, GuideTarget | undefined> => {
    const { queueWin, opponent } = this;
    return {
      1: this.buildings.get(TARGET)?.handArea,
      2: queueWin.moveBtn,
      3: queueWin.speedUpBtn,
      4: queueWin.autoCheckBox,
      5: opponent && { target: opponent, fixdY: HINT },
      6: queueWin.atkGroup,
      9: queueWin.closeBtn,
      10: this.closeBtn,
    };
  };

  /** The marching opponent. He starts behind the panel; until he comes out, this is the building that he will attack. */
  private get opponent(): DisplayObject | undefined {
    const { queueWin } = this;
    const robot = this.getHead(ROBOT)?.head;
    // Without a head there is no target, and with a closed panel nothing covers the head.
    if (!robot || !queueWin.isOpen()) return robot;
    // Compares the lower edge of the head with the upper edge of the panel, both in stage
    // coordinates. With the panel at 800, a head that ends at 900 counts as hidden, and one that
    // ends at 700 does not.
    const isHidden = robot.localToGlobal(0, robot.height).y > queueWin.localToGlobal(0, 0).y;
    return isHidden ? this.buildings.get(TARGET)?.handArea : robot;
  }

  protected override initUI(): void {
    this._AddClick(this.closeBtn, this.CloseSelf);
    this._AddClick(this.chatEntrance, () => this.chatEntrance.openChat(CHAT));
    this._AddClick(this.shipBtn, () => openWindow('IslandGuideBarracksPanel'));
    // These buttons have no function in the tutorial.
    for (const button of [this.campBtn, this.reportBtn]) setGray(button, true);
    this.scene.rootGroup = this.scene.addChild(this.mapGroup);
    // The handler also hears the end of a drag, so isTap keeps scrolling from opening a building.
    this.mapScroller.SetTouchEvent(null, null, (event, isTap) => isTap && this.onMapClick(event));
  }

  protected override OnOpen(): void {
    this.interruptions.begin();
    // Must run before initTileHandlers, because it replaces the list of building records that is
    // filled there. It also creates the player's record, which showSelf needs.
    this.war.initData();
    // The flag is static and outlives the window. If the map was closed during an animation, a
    // flag left at true would keep openQueueWin from opening the panel.
    IslandGuideMapPanel.isQueueWinAnim = false;
    this.queueWin.visible = false;
    this.chatEntrance.setData(1001, 3, true, 2);
    const { width, height } = GUIDE_MAP_RECT;
    this.scene.enter(this, width, height);
    this.mapScroller.bindScene(this.scene);
    this.mapScroller.zoom = ZOOM;
    this.keepInOrder();
    this.observe(IslandMessageDef.BUILDING_CAMP_CHANGE, this.showOwner);
    // The model has already subtracted the losses when it sends this message, so the head shows
    // the troops that remain after the fight.
    this.observe(IslandMessageDef.MYSELF_ENTER_BATTLE, () =>
      this.getHead(GameModules.ActorModel.actorID)?.setTroops(this.war.troops),
    );
    this.initTileHandlers();
    this.showSelf();
    frame.start(this.onUpdate, this);
    // The scroll limits depend on the size of the viewport, so the first position is set after
    // rendering.
    frame.afterRender(() => this.setMapViewportPos(0, FIRST_VIEW), this);
    GameModules.GuideUtil?.Start(SceneGuideId);
  }

  protected override OnClose(): void {
    this.interruptions.end();
    frame.stop(this.onUpdate, this);
    // Closing the panel runs the callback from openQueueWin, which skips the closing animation if
    // the map is no longer shown.
    this.queueWin.close();
    endTour();
    // The reward is tied to closing the map, not to a step of the tutorial. The check of the item
    // count keeps a second visit from paying it again.
    if (!this.war.isGuideRewardGet()) GameModules.PlayerInfoModel.sendItemReward(GUIDE_REWARD);
  }

  private onUpdate(): void {
    for (const head of this._headCells.values()) head.onUpdate();
  }

  // ---- the map

  private initTileHandlers(): void {
    const cells: GuideCell[] = [];
    IslandUtil.traverseGuideMapConfig((cell) => cells.push(cell));
    // Ids of the existing cells, for finding the coast: a tile gets foam as soon as one of its
    // neighbours is not in this set.
    const land = new Set(cells.map(({ x, y }) => cellId(x, y)));
    // Sorts the array in place, so the second loop below also goes from back to front.
    for (const { x, y, tileResType } of cells.sort(fromBackToFront)) {
      const { tile } = this.createTileHandler(x, y, tileResType);
      if (neighboursOf(cellId(x, y)).some((next) => !land.has(next))) addFoam(this.foamGroup, tile);
    }
    this._movePlayers = {};
    const people: Record<number, QueuedPlayer> = {
      [OWN_CAMP]: this.war.getMyInfo(),
      [ROBOT_CAMP]: this.war.createRobotInfo(),
    };
    // Runs after all tiles exist, because a building can cover several tiles and receives their
    // handlers in makeBuilding.
    for (const { x, y, buildingId, camp = 0 } of cells) {
      if (buildingId) this.tryCreateBuilding(x, y, buildingId, true, camp);
      // A camp without an entry in people leaves the cell with guards only. The players object is
      // created anew for each cell, because marches and fights later add and delete entries in it.
      const player = people[camp];
      const players = player ? { [player.dbid]: player } : {};
      this.war.setBuildingDetailData({ id: cellId(x, y), camp, players, monsters: guards(), battleInfos: [] });
    }
  }

  protected override makeBuilding(row: IslandBuildingRow, tiles: readonly IslandTileHandler[]) {
    return IslandGuideBuildingCell.create(row, this.buildingGroup, null, tiles[0], tiles);
  }

  override tryCreateBuilding(col: number, row: number, id: number, showTip: boolean, camp = 0) {
    const building = super.tryCreateBuilding(col, row, id, showTip) as IslandGuideBuildingCell | undefined;
    // The camp is set before updateFlag, so that the flag is drawn for the right owner. Camp 0
    // leaves the building without an owner.
    if (camp) building?.setCamp(camp);
    building?.updateFlag();
    return building;
  }

  /** Updates a building after a change of owner. */
  private showOwner(id: number): void {
    // The message carries only the id, so the new camp is read from the model, which stores it
    // before sending. An unknown building, camp 0 or an unchanged camp starts no animation.
    const { camp } = this.war.getBuildDataByUId(id) ?? {};
    const building = this.buildings.get(id);
    if (camp && camp !== building?.getCamp()) building?.playChangeCampAnim({ camp, monsterHp: 0 });
  }

  // ---- viewport

  getMapViewportRect = (): Rectangle => this.mapScroller.getViewportRect();
  getLocalPositionInMap = (object: DisplayObject): XY => this.scene.convertToLocalPosition(object);

  /** Limits a scroll position to the map. */
  convertSafePosInMapViewportRange(x: number, y: number): XY {
    const { width, height } = this.getMapViewportRect();
    // With a map 1000 high and a viewport of 600, the end is 400: position 500 becomes 400, and
    // -20 becomes 0. If the viewport is larger than the map, the end is negative and the outer
    // Math.max gives 0.
    const within = (position: number, end: number): number => Math.max(0, Math.min(position, end));
    return { x: within(x, GUIDE_MAP_RECT.width - width), y: within(y, GUIDE_MAP_RECT.height - height) };
  }

  /** Scroll position that centres an object. It may be outside the valid range. */
  getTheMapViewportPosOfObject(object: DisplayObject): XY {
    const { x, y } = this.getLocalPositionInMap(object);
    const { width, height } = this.getMapViewportRect();
    // An object at x = 700 in a viewport 400 wide gives 500. The result can be passed to
    // setMapViewportPos, which limits it.
    return { x: x - width / 2, y: y - height / 2 };
  }

  setMapViewportPos(x: number, y: number): void {
    const position = this.convertSafePosInMapViewportRange(x, y);
    // A scroll animation still in progress would move the map away from the new position.
    this.mapScroller.stopAnimation();
    // The viewport exists only after bindScene in OnOpen, so this method must not be called
    // earlier.
    this.mapScroller.viewport!.setScroll(position.x, position.y);
  }

  setMapScrollerScrollEnable(isOn: boolean): void {
    this.mapScroller.scrollPolicyH = this.mapScroller.scrollPolicyV = isOn ? 'auto' : 'off';
  }

  // ---- taps

  private onMapClick({ stageX, stageY }: TouchEvent): void {
    // The player must wait for the opponent's march.
    if (isAtStep(Step.Watch)) return;
    // The local coordinates of the group already take scrolling and zoom into account, so the
    // radii of the unscaled tiles fit in the next step.
    const { x, y } = this.buildingGroup.globalToLocal(stageX, stageY);
    const { col, row } = CoordinateUtil.pointToOddq(x, y, OUTER_RADIUS, INNER_RADIUS);
    const building = this.getTileHandler(col, row)?.building;
    if (!building || building.type === BuildingType.Obstacle) return;
    // openQueueWin comes first in the condition, because a tap must open any building at any other
    // step too. The tutorial continues only if the tap newly opened the target building at the
    // step that asks for it.
    if (!this.openQueueWin(building) || building.uid !== TARGET || !isAtStep(Step.ChooseBuilding)) return;
    this.setMapViewportPos(0, BUILDING_VIEW);
    GameModules.GuideUtil.doNextGuide(SceneGuideId, Step.ChooseBuilding);
  }

  /** Opens the panel of a building. Returns false if it is already open or still closing. */
  private openQueueWin(building: IslandBuildingCell): boolean {
    const { queueWin } = this;
    // The flag together with a closed panel means that the closing animation is still running.
    // While the panel is open, a change of building is allowed.
    if (IslandGuideMapPanel.isQueueWinAnim && !queueWin.isOpen()) return false;
    this.select(building);
    if (queueWin.isOpen()) {
      // The open panel just switches to the other building. The result false keeps onMapClick from
      // moving the map and continuing the tutorial.
      queueWin.resume(building);
      return false;
    }
    // Runs when the panel closes, in whatever way. The selection is removed even if the map itself
    // is closing, but the animation needs a visible map.
    queueWin.open(building, () => {
      this.select(null);
      if (this.isShow()) this.closeQueueWinAnim();
    });
    this.openQueueWinAnim();
    return true;
  }

  /**
   * Opens the panel again if the tutorial continues in it. When the opponent comes, an open panel returns to the attacked building, so that
   * the player does not march away.
   */
  showGuideTarget(position: number): void {
    const building = this.buildings.get(TARGET);
    // Position 3 opens a closed panel again, while position 5 leaves it closed and only brings an
    // open one back to the target. After closing, selected is null, so the comparison below also
    // covers that case.
    const isNeeded = IN_PANEL.includes(position) || (position === OPPONENT && this.queueWin.isOpen());
    if (building && isNeeded && this.selected !== building) this.openQueueWin(building);
  }

  private select(building: IslandBuildingCell | null): void {
    // The signs of the previous building must go before selected is overwritten, because its tiles
    // are found through that field. With null, this is all that happens.
    for (const { tile } of this.selected?.tileHandlers ?? []) tile.hideSelectSignImg();
    this.selected = building;
    for (const { tile } of building?.tileHandlers ?? []) tile.showSelectSignImg(building!.areaType);
  }

  // ---- the panel of a building

  openQueueWinAnim(): void {
    if (IslandGuideMapPanel.isQueueWinAnim) return;
    IslandGuideMapPanel.isQueueWinAnim = true;
    const { queueWin, chatGroup, bottomGroup } = this;
    queueWin.visible = false;
    chatGroup.bottom = SHOWN;
    // The chat slides out first, and only then does the panel appear. The flag stays set until the
    // panel's own animation has ended.
    chain(chatGroup, [[5, { bottom: HIDDEN }]]).call(() => {
      chatGroup.visible = false;
      queueWin.visible = true;
      queueWin.openAnim(() => {
        IslandGuideMapPanel.isQueueWinAnim = false;
      });
    });
    bottomGroup.alpha = 1;
    // The wait of 2 and the fade of 3 end together with the chat's slide of 5.
    chain(bottomGroup, [[2], [3, { alpha: 0 }]]).call(() => {
      bottomGroup.visible = false;
    });
  }

  closeQueueWinAnim(): void {
    IslandGuideMapPanel.isQueueWinAnim = true;
    const { queueWin, chatGroup, bottomGroup } = this;
    // If the opening is still in progress, the end of the chat's tween would show the panel again
    // and start openAnim during the closing.
    Tween.removeTweens(chatGroup);
    queueWin.visible = bottomGroup.visible = true;
    queueWin.closeAnim(() => {
      // The flag is released before the chat has slid back, so the next building can be opened
      // without waiting for it.
      IslandGuideMapPanel.isQueueWinAnim = false;
      queueWin.visible = false;
      Object.assign(chatGroup, { visible: true, bottom: HIDDEN });
      chain(chatGroup, [[5, { bottom: SHOWN }]]);
      bottomGroup.alpha = 0;
      chain(bottomGroup, [[3, { alpha: 1 }]]);
    });
  }

  // ---- heads

  /** Shows a march, or accelerates it. */
  onMovePlayerInfoRequest({ movePlayer }: { movePlayer: MovePlayer }): void {
    const { dbid, moveInfo } = movePlayer;
    // The model gets its own march through this call, since its showMarch does not store it while
    // a map is open.
    if (dbid === GameModules.ActorModel.actorID) this.war.updateMove(moveInfo);
    const before = this._movePlayers[dbid];
    this._movePlayers[dbid] = movePlayer;
    if (before) this.updateHeadMove({ playerId: dbid, newInfo: moveInfo, troops: movePlayer.troops });
    else this.addMoveHead(movePlayer);
    // Comes last, so that the new entry is judged by its new arrival time. A march accelerated to
    // the present moment is removed at once.
    this.removeMoveEndPlayers();
  }

  getHead = (dbid: string): IslandHeadCell | undefined => this._headCells.get(dbid);

  /**
   * Replaces an existing head of the same player, so there is one head for each dbid. With just
   * the player's own head in the group, another head gets index 0 and lies below it; Math.max
   * covers the empty group.
   */
  addHead(player: ConstructorParameters<typeof IslandHeadCell>[0]): IslandHeadCell {
    this.removeHead(player.dbid);
    const { headGroup, selfRouteGroup, friendRouteGroup, enemyRouteGroup } = this;
    const isSelf = player.dbid === GameModules.ActorModel.actorID;
    const others = player.camp === OWN_CAMP ? Relation.Friend : Relation.Enemy;
    const head = new GuideHead(player, isSelf ? Relation.Myself : others);
    this._headCells.set(player.dbid, head);
    // Draw the player's own head above the others.
    headGroup.addChildAt(head, isSelf ? headGroup.numChildren : Math.max(0, headGroup.numChildren - 1));
    const friends = head.relation === Relation.Friend ? friendRouteGroup : enemyRouteGroup;
    (isSelf ? selfRouteGroup : friends).addChild(head.routeLine);
    return head;
  }

  removeHead(dbid: string): void {
    this.getHead(dbid)?.destory();
    this._headCells.delete(dbid);
  }

  addMoveHead(player: MovePlayer): void {
    const { dbid, moveInfo, troops } = player;
    // The player's own head usually exists already, because showSelf creates it and the end of a
    // march keeps it.
    if (!this.getHead(dbid)) this.addHead(player);
    this.updateHeadMove({ playerId: dbid, newInfo: moveInfo, troops });
  }

  updateHeadMove({ playerId, newInfo, troops }: HeadMove): void {
    const head = this.getHead(playerId);
    head?.setTroops(troops);
    head?.tryMove(newInfo);
  }

  /** Shows the player's head on a march between two buildings. */
  moveTo(srcBuilding: number, toBuilding: number): void {
    // Works on the map alone: neither _movePlayers nor the march in the model changes. The old
    // head is removed, so the march starts with a new one and lasts 5 seconds.
    const departureTime = GameServer.serverTimeMilli;
    const arriveTime = departureTime + SHORT_MARCH;
    const me = this.war.getMyInfo();
    this.removeHead(me.dbid);
    this.addMoveHead({ ...me, moveInfo: { srcBuilding, toBuilding, departureTime, arriveTime, useTimes: [] } });
  }

  /** Shows the player at his fort. */
  private showSelf(): void {
    const head = this.addHead(this.war.getMyInfo());
    head.setTroops(this.war.troops);
    // The model itself serves as the player info. Right after initData it names START as the
    // building and has no march.
    head.setPosByPlayerInfo(this.war);
  }

  /** Removes heads at the end of a march. The player's own head remains at the building. */
  removeMoveEndPlayers(): void {
    for (const [dbid, { moveInfo }] of Object.entries(this._movePlayers)) {
      // A march that arrives exactly now counts as ended, and so does an entry without moveInfo.
      if (moveInfo && moveInfo.arriveTime > GameServer.serverTimeMilli) continue;
      // Object.entries has made its own list, so deleting here does not disturb the loop.
      delete this._movePlayers[dbid];
      if (dbid !== GameModules.ActorModel.actorID) this.removeHead(dbid);
    }
  }

  // ---- functions to check the map during development

  checkBuildingAttackable = (building: number): boolean => this.war.canAttackBuilding(building);
  getBuildingAttackPathInfo = (building: number): AttackPath => this.war.getAttackPathInfo(building);

  showBuildingAttackPath(building: number): void {
    const { canAttack, path, distance } = this.getBuildingAttackPathInfo(building);
    if (!canAttack) {
      this.showAttackFailureReason(building);
      return;
    }
    console.log(`island tutorial: ${distance} steps`);
    this.highlightPath(path);
  }

  /** Logs the cells of a path in the console. */
  highlightPath(path: readonly number[]): void {
    for (const { col, row } of path.map(cellOf)) console.log(`island tutorial: column ${col}, row ${row}`);
  }

  showAttackFailureReason(building: number): void {
    // The order of the tests decides which reason is shown. With no troops left, an unreachable
    // building of the opponent gives the message about troops, not the one about the path.
    const { war } = this;
    const { camp } = war.getBuildDataByUId(building) ?? {};
    if (camp === undefined) tip(say('建筑不存在'));
    else if (camp === OWN_CAMP) tip(say('无法攻击我方建筑'));
    else if (!camp) tip(say('建筑未被占领'));
    else if (war.troops <= 0) tip(say('兵力不足'));
    else if (!this.getBuildingAttackPathInfo(building).path.length) tip(say('无法到达目标建筑'));
    else tip(say('无法攻击该建筑'));
  }
}
