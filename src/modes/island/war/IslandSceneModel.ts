/*
 * Keeps the client's picture of the war: building records, running marches and the territory
 * computed from the owners. Single changes arrive as pushes and a full state arrives with the
 * reply to the enter request; both paths store the new data first and then send messages that
 * carry the old record beside the new one. The territory and the cached set of reachable buildings
 * depend on the camps, so they are renewed before listeners hear of a change. Entering starts a
 * timer that drops finished marches, and leaving stops it. Records of one war must not be compared
 * with those of another, which the stored war key prevents.
 */
import { dispatch, MessageCenter } from '../../../core/bus/MessageCenter';
import { BaseSystem } from '../../../core/modules/BaseSystem';
import { GameModules } from '../../../core/modules/GameModules';
import { MathEx } from '../../../core/random/MathUtils';
import { text } from '../../../core/text/words';
import { TimerManager } from '../../../core/timers/TimerManager';
import { GameServer } from '../../../net/clock/GameServer';
import { PushId, type ReplyOf, RequestId } from '../../../net/protocol/messages';
import { SOCKET_CONNECTED } from '../../../net/socket/SocketClient';
import { classOf } from '../../../ui/entries/questions';
import { isOpen, openWindow, windowOf } from '../../../ui/windows';
import { type AltarEffectType, IslandFollowStatus, MAP_COL, MAP_ROW, Relation, Stage } from '../constants';
import { IslandMessageDef } from '../IslandMessageDef';
import { marchTime } from '../march';
import type { BuildingRecord, MovePlayer } from '../messages';
import type { IslandBuildingRow, MapCell } from '../tables';
import {
  cellId,
  cellOf,
  type Ground,
  groundOf,
  reachable,
  regionAround,
  type Territory,
  territoryOf,
  wayBetween,
} from '../territory';

/** Interval in ms between two checks for completed marches. */
const STEP = 100;
const MAP = 'IslandMapPanel';
/** `time`: minimum duration of a march in ms. `margin`: distance from the edge of the map in cells. */
const CROWD = { players: 50, time: 80_000, margin: 5 };

type EnterReply = ReplyOf<typeof RequestId.islandEnter>;

/**
 * The lookup doubles as the test for an altar: a row id that the altar table lacks gives
 * undefined.
 */
const by = (id: number) => GameModules.Config.IslandAltarConfig?.[id];

/** Public data of the war: buildings, owners of the ground, and marches. */
export class IslandSceneModel extends BaseSystem {
  /**
   * Keyed by building id. That id is also the id of a cell, which is how `cellAt` finds the
   * building's table row.
   */
  private _buildings: Record<number, BuildingRecord> = {};
  /**
   * Keyed by `dbid`. An entry stays until its march has ended, its camp is lost or a full reply
   * replaces the table.
   */
  private _movePlayers: Record<string, MovePlayer> = {};
  private _isInit = false;
  private _isEnterScene = false;
  /** Number of times that the player has left. A reply to an earlier request to enter does not count as a new visit. */
  private leaves = 0;
  /** Key of the war to which the stored buildings belong. */
  private knownWar = '';
  /**
   * Maps a cell id to the camp that owns the cell. `getTileCamp` reads a missing cell as 0.
   */
  private territory: Territory = new Map();
  /**
   * The last search of `canReach`. The key holds the start and the camp, but the set also depends
   * on the territory, so `initMapTileCamp` empties the key.
   */
  private ways: { key: string; to: ReadonlySet<number> } = { key: '', to: new Set() };

  get movePlayers(): Readonly<Record<string, MovePlayer>> {
    return this._movePlayers;
  }
  get buildings(): Readonly<Record<number, BuildingRecord>> {
    return this._buildings;
  }
  get isEnterScene(): boolean {
    return this._isEnterScene;
  }
  private get ground(): Ground {
    return groundOf(GameModules.Config);
  }
  private get camp(): number {
    return GameModules.IslandModel.camp;
  }

  /**
   * Identifies a war, such as "1 12" for match 1 and round 12. The space keeps it apart from match
   * 11 and round 2, which gives "11 2".
   */
  private get war(): string {
    const { matchId, round } = GameModules.IslandModel;
    return `${matchId} ${round}`;
  }

  /** Called with each update of the war's data. */
  tryInit(): void {
    // Later calls must stop here, or the handlers below would be registered again with each
    // update.
    if (this._isInit) return;
    this._isInit = true;
    this.regNetMsg(PushId.islandMarch, ({ movePlayer }) => this.onMovePlayerInfoRequest(movePlayer));
    this.regNetMsg(PushId.islandChanged, ({ building }) => this.onBuildingInfoRequest(building));
    const { CAMP_LOSE, STAGE_INFO_UPDATE } = IslandMessageDef;
    MessageCenter.ins().addListener(CAMP_LOSE, this.onCampClose, this);
    MessageCenter.ins().addListener(SOCKET_CONNECTED, this.comeBack, this);
    MessageCenter.ins().addListener(
      STAGE_INFO_UPDATE,
      (before, stage) => {
        // A new war has other camps and players.
        const isNew = before !== stage || this.war !== this.knownWar;
        // Stage 0 and `Stage.Over` ask for nothing. In other stages an open map requests the full
        // state again, while a closed one merely drops records of an earlier war.
        if (isNew && stage && stage !== Stage.Over) this.comeBack();
        // `comeBack` leaves `knownWar` as it is, so with a closed map this step records the new
        // war. With an open map the reply does that, because it still has to compare the two keys.
        if (this.war !== this.knownWar && !isOpen(MAP)) this.forgetBuildings();
      },
      this,
    );
  }

  // ---- opening and reconnection

  /** Opens the map, centred on a building or on the player. */
  openIslandMapView(building?: number): void {
    // The window's own check decides first. If it refuses, neither the clouds nor a request start.
    if (!classOf(MAP)?.openCheck()) return;
    if (isOpen(MAP)) {
      GameModules.ViewManager.uncover(windowOf(MAP)!);
      // An omitted building or 0 falls back to the player's own building.
      const target = building || GameModules.IslandModel.building;
      MessageCenter.ins().dispatchImmediate(IslandMessageDef.JUMP_BUILDING_VIEWPORT, target);
      return;
    }
    const { ViewManager } = GameModules;
    // Needed in two cases, a failed request and a window that does not open. Otherwise the clouds
    // would stay on the screen.
    const cancel = (): void => ViewManager.hideCloud();
    ViewManager.showCloud(() =>
      this.requestEnterScene(() => {
        if (!openWindow(MAP, building)) cancel();
      }, cancel),
    );
  }

  requestEnterScene(done?: () => void, failed?: () => void): void {
    // Remembers the count at the time of the request. If it is 2 here and the player leaves before
    // the reply, the field is 3 and the reply no longer counts as a visit.
    const { leaves } = this;
    const entered = ({ movePlayers, buildings, building }: EnterReply): void => {
      const model = GameModules.IslandModel;
      const me = GameModules.ActorModel.actorID;
      this._isEnterScene = leaves === this.leaves;
      // Do not report differences between the buildings of two wars as losses.
      const known = this.war === this.knownWar ? this._buildings : {};
      // The tables are replaced below, not changed in place, so these references keep the old
      // state for `tellAll`.
      const before = { buildings: known, players: this._movePlayers };
      this.knownWar = this.war;
      this._buildings = buildings;
      this._movePlayers = movePlayers;
      // Must follow the new buildings and precede the messages, as listeners may ask for the owner
      // of a cell or for a path.
      this.initMapTileCamp();
      // The second call restores the march that the first one has ended.
      if (!movePlayers[me] || model.building !== building) model.setBuilding(building);
      if (movePlayers[me]) model.updateMove(movePlayers[me].moveInfo);
      if (isOpen(MAP)) this.tellAll(before);
      // A late reply must not start the timer: `requestLeaveScene` has already removed it, and it
      // would run on until the next leave.
      if (this._isEnterScene) TimerManager.ins().doTimer(STEP, 0, this.removeMoveEndPlayers, this);
      // Comes after buildings and marches are stored, because orders need the data of the map.
      if (model.getFollowStatus() === IslandFollowStatus.Followed) model.startCommand();
      done?.();
    };
    this.ask(RequestId.islandEnter, {}, {}, entered, failed);
  }

  /**
   * Raising the count also invalidates requests that are still waiting for a reply. Buildings and
   * marches stay stored, so the next reply can be compared with them.
   */
  requestLeaveScene(): void {
    this._isEnterScene = false;
    this.leaves++;
    TimerManager.ins().remove(this.removeMoveEndPlayers, this);
    this.Rpc(RequestId.islandLeave, {});
  }

  /** Updates the open map after a lost connection and in a new war. */
  private comeBack(): void {
    // Pushes may have been missed, so an open map asks for everything. With a closed map and the
    // same war the stored records are kept.
    if (isOpen(MAP)) this.requestEnterScene();
    else if (this.war !== this.knownWar) {
      // The altars of an earlier war must not count.
      this._buildings = {};
      this.initMapTileCamp();
    }
  }

  /** Forgets the buildings of the last war. The map asks for those of the new one when it opens. */
  private forgetBuildings(): void {
    // Marking the war as known keeps repeated stage messages of this war from clearing records
    // that pushes have added since.
    this.knownWar = this.war;
    this._buildings = {};
    this.initMapTileCamp();
  }

  /**
   * Turns the difference between two full states into the messages that single pushes would cause.
   * It expects the new tables to be in place already.
   */
  private tellAll(before: { buildings: Record<number, BuildingRecord>; players: Record<string, MovePlayer> }): void {
    // A building without an earlier record reports a change of camp even if it is free, since
    // undefined differs from 0. This is how the map learns all owners in a new war.
    for (const newInfo of Object.values(this._buildings)) this.tellBuilding(newInfo, before.buildings[newInfo.id]);
    // Marches that the new state lacks have ended unseen. They are reported by id, and the list
    // may be empty.
    const gone = Object.keys(before.players).filter((id) => !this._movePlayers[id]);
    MessageCenter.ins().dispatchImmediate(IslandMessageDef.REMOVE_MOVE_PLAYERS, gone);
    for (const player of Object.values(this._movePlayers)) this.tellMarch(player, before.players[player.dbid]);
  }

  // ---- marches

  onMovePlayerInfoRequest(player: MovePlayer): void {
    const { dbid, moveInfo } = player;
    // Read before the line below overwrites it, because its presence decides between an update and
    // an addition.
    const before = this._movePlayers[dbid];
    this._movePlayers[dbid] = player;
    if (dbid === GameModules.ActorModel.actorID) GameModules.IslandModel.updateMove(moveInfo);
    this.tellMarch(player, before);
    // A push may bring a march that is empty or already over. This removes it at once, even when
    // the timer is not running.
    this.removeMoveEndPlayers();
  }

  private tellMarch(player: MovePlayer, before?: MovePlayer): void {
    const { dbid: playerId, moveInfo: newInfo, troops } = player;
    const { ADD_MOVE_PLAYER, UPDATE_PLAYER_MOVE_INFO } = IslandMessageDef;
    // Stays undefined for a player who had no entry, which selects the message for a new march.
    const change = before && { playerId, newInfo, oldInfo: before.moveInfo, troops };
    if (change) MessageCenter.ins().dispatchImmediate(UPDATE_PLAYER_MOVE_INFO, change);
    else MessageCenter.ins().dispatchImmediate(ADD_MOVE_PLAYER, player);
  }

  private removeMoveEndPlayers(): void {
    const now = GameServer.serverTimeMilli;
    // A march without data counts as ended. The limit is inclusive: an arrival at 5000 is over
    // when the server's clock shows 5000.
    const ended = Object.values(this._movePlayers).filter(({ moveInfo }) => !moveInfo || moveInfo.arriveTime <= now);
    this.removePlayers(ended.map(({ dbid }) => dbid));
  }

  private removePlayers(ids: string[], campLost?: 1): void {
    if (!ids.length) return;
    // Sent before the records are deleted, so a listener called here can still look up the
    // marches.
    MessageCenter.ins().dispatchImmediate(IslandMessageDef.REMOVE_MOVE_PLAYERS, ids, campLost);
    for (const id of ids) delete this._movePlayers[id];
  }

  onCampClose(camp: number): void {
    if (!this._isEnterScene) return;
    const ids = Object.values(this._movePlayers).flatMap((player) => (player.camp === camp ? player.dbid : []));
    const me = GameModules.ActorModel.actorID;
    // The player is included even without a march, so listeners hear that his own avatar is
    // affected. Deleting an id that has no entry does nothing.
    if (camp === this.camp && !ids.includes(me)) ids.push(me);
    this.removePlayers(ids, 1);
  }

  /** For developers: fills the map with marching players, to test slow devices. */
  pressureTest(): void {
    const { avatar = 0 } = GameModules.PlayerInfoModel.playerInfo ?? {};
    const now = GameServer.serverTimeMilli;
    const anywhere = (size: number): number => MathEx.random(CROWD.margin, size - CROWD.margin + 1);
    const cell = (): number => cellId(anywhere(MAP_COL), anywhere(MAP_ROW));
    for (let i = 0; i < CROWD.players; i++) {
      // The ids are the same in each call, so a second call changes these players instead of
      // adding 50 more.
      const id = `a_${i}`;
      // Marches take from 80 s to just under 240 s. A random value of 0.5 gives 80,000 * 2 =
      // 160,000 ms.
      const arriveTime = now + CROWD.time * (1 + 2 * Math.random());
      this.onMovePlayerInfoRequest({
        ...{ dbid: id, name: id, avatar, avatarFrame: 0, camp: this.camp, troops: 100, maxTroops: 100 },
        moveInfo: { srcBuilding: cell(), toBuilding: cell(), departureTime: now, arriveTime, useTimes: [] },
      });
    }
  }

  getRelation({ dbid, camp }: { dbid: string; camp: number }): Relation {
    // Must come before the comparison of camps, which would call the player his own friend.
    if (dbid === GameModules.ActorModel.actorID) return Relation.Myself;
    return camp === this.camp ? Relation.Friend : Relation.Enemy;
  }

  // ---- buildings

  onBuildingInfoRequest(newInfo: BuildingRecord): void {
    const oldInfo = this._buildings[newInfo.id];
    this._buildings[newInfo.id] = newInfo;
    // Owners of cells change only with a camp, so other news, such as troops or protection, skips
    // the costly rebuild. A building without an earlier record also triggers it.
    if (oldInfo?.camp !== newInfo.camp) this.initMapTileCamp();
    this.tellBuilding(newInfo, oldInfo);
  }

  private tellBuilding(newInfo: BuildingRecord, oldInfo?: BuildingRecord): void {
    dispatch(IslandMessageDef.BUILDING_INFO_UPDATE, { newInfo, oldInfo });
    // The first message goes out for any change, the following ones just for a new owner.
    if (oldInfo?.camp === newInfo.camp) return;
    dispatch(IslandMessageDef.BUILDING_CAMP_CHANGE, newInfo.id);
    const altar = by(this.rowId(newInfo.id));
    if (altar?.effectType) dispatch(IslandMessageDef.ALTAR_EFFECT_CHANGE, altar.effectType);
  }

  private initMapTileCamp(): void {
    this.territory = territoryOf(this.ground, (id) => this._buildings[id]);
    // Real keys contain a space, so the empty one matches none and `canReach` searches again.
    this.ways.key = '';
  }

  getBuildingInfo = (id: number): BuildingRecord | undefined => this._buildings[id];
  getBuildingCamp = (id: number): number => this._buildings[id]?.camp ?? 0;
  getCampBuildingLv = (id: number): number => this._buildings[id]?.shipLv ?? 0;
  getTileCamp = (col: number, row: number): number => this.territory.get(cellId(col, row)) ?? 0;
  /**
   * Free or unknown buildings have camp 0 and are not hostile. For a player of camp 2, camp 3
   * gives true, while 0 and 2 give false.
   */
  isEnemyBuilding = (id: number): boolean => ![0, this.camp].includes(this.getBuildingCamp(id));
  /**
   * The protection ends at `atkTime` itself. A building without a record counts as unprotected.
   */
  isItTimeForSnatchBuilding = (id: number): boolean =>
    (this._buildings[id]?.atkTime ?? 0) <= GameServer.serverTimeMilli;

  /**
   * The test for a camp other than 0 matters when the player has none: free buildings would
   * otherwise count as his.
   */
  getMyCampBuildIds = (): number[] =>
    Object.values(this._buildings).flatMap(({ id, camp }) => (camp && camp === this.camp ? id : []));

  getAllUnprotectedBuildings = (): BuildingRecord[] =>
    Object.values(this._buildings).filter(({ id }) => this.isItTimeForSnatchBuilding(id));

  /** The fort of the player's camp with the longest remaining protection. */
  getMyCampInfo(): BuildingRecord | undefined {
    const forts = Object.values(this._buildings).filter(({ id }) => GameModules.IslandModel.isMyCamp(id));
    return forts.sort((a, b) => b.atkTime - a.atkTime)[0];
  }

  // ---- tables

  getMapConfigData = (col: number, row: number): MapCell | undefined =>
    GameModules.Config.IslandMapConfig?.[col]?.[row];

  private cellAt(id: number): MapCell | undefined {
    const { col, row } = cellOf(id);
    return this.getMapConfigData(col, row);
  }

  /**
   * Gives 0 when the cell is missing or has no building.
   */
  private rowId = (id: number): number => this.cellAt(id)?.buildingId ?? 0;
  getBuildingConfigDataByUid = (id: number): IslandBuildingRow | undefined =>
    GameModules.Config.IslandBuildingConfig?.[this.rowId(id)];

  /**
   * A name on the map cell takes precedence over the name of the building's row, so buildings of
   * one type can have different names.
   */
  getBuildingUniqNameId = (id: number): number =>
    this.cellAt(id)?.name ?? this.getBuildingConfigDataByUid(id)?.name ?? 0;
  getBuildingUniqName = (id: number): string => text(this.getBuildingUniqNameId(id));
  getBuildingUniqueNameByUid = (id: number): string => this.getBuildingUniqName(id);
  getBuildingInfoText = (camp: number, nameId: number): string =>
    camp ? `${text(nameId)}【${GameModules.IslandModel.getCampName(camp)}】` : text(nameId);

  // ---- altars

  /** Types of altars that a camp holds, and their numbers. */
  getAltarInfosByCamp(camp: number): { id: number; count: number }[] {
    const counts = new Map<number, number>();
    for (const building of Object.values(this._buildings)) {
      // Camp 0 holds nothing, although free buildings carry that number.
      const id = camp && building.camp === camp ? this.rowId(building.id) : 0;
      // Rows that are not altars are skipped. Two altars of row 31 and one of row 32 give counts
      // of 2 and 1.
      if (by(id)) counts.set(id, (counts.get(id) ?? 0) + 1);
    }
    return [...counts].map(([id, count]) => ({ id, count }));
  }

  getMyAltarInfos = (): { id: number; count: number }[] => this.getAltarInfosByCamp(this.camp);

  getAltarEffectValueByCamp(type: AltarEffectType, camp = this.camp): number {
    const values = this.getAltarInfosByCamp(camp).map(({ id, count }) => {
      const altar = by(id);
      // Altars of one type add up. Two with a value of 5 and one with a value of 8 give 5 * 2 + 8
      // = 18.
      return altar?.effectType === type ? (altar.effectValue ?? 0) * count : 0;
    });
    return values.reduce((sum, value) => sum + value, 0);
  }

  getAltarEffectValue = (type: AltarEffectType): number => this.getAltarEffectValueByCamp(type);
  /**
   * Also true for an altar whose value is missing or 0, where the sum above would be 0.
   */
  haveAltarEffect = (type: AltarEffectType, camp: number): boolean =>
    this.getAltarInfosByCamp(camp).some(({ id }) => by(id)?.effectType === type);

  // ---- paths

  /** Buildings at the border of the free area around a cell, once for each touching side. */
  getSurroundingBuildings = (col: number, row: number): number[] =>
    regionAround(cellId(col, row), this.ground.cells).contacts;

  /** Cells of a march, from anchor to anchor. Empty if there is no path. */
  getMovePath = (from: number, to: number): number[] =>
    wayBetween(this.ground, this.territory, { camp: this.camp, from, to });

  /** Like `getMovePath`, but faster for many buildings. */
  canReach(from: number, to: number): boolean {
    // One search from the start serves all targets. Only the last start is kept, so a caller that
    // alternates between two starts repeats the search each time.
    const key = `${from} ${this.camp}`;
    if (this.ways.key !== key)
      this.ways = { key, to: reachable(this.ground, this.territory, { camp: this.camp, from }) };
    return this.ways.to.has(to);
  }

  /** In s. */
  getMoveTime = (path: readonly number[]): number =>
    marchTime(path, GameModules.Config.IslandBaseConfig?.moveTime ?? 0);
}
