/*
 * Creates, moves and removes the people in a home and keeps a map of each group by id. Server
 * messages about players end in `createPlayer`, a handler's `move` or `onLeaveMap`, while the
 * player's own moves are shown at once and sent at intervals. Visitors follow the visitor map, and
 * workers follow a count. `init` has to come first, since characters need the scene and the tile
 * manager, and `clear` ends the timers and the frame callback that it started.
 */
import { clearNames } from '../../../battle/entity/names';
import type { MoveTeam } from '../../../battle/map/teams/MoveTeam';
import { MoveTeam as Team } from '../../../battle/map/teams/MoveTeam';
import { GameModules } from '../../../core/modules/GameModules';
import type { XY } from '../../../core/random/MathUtils';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { TimerManager } from '../../../core/timers/TimerManager';
import { frame } from '../../../engine';
import type { Stack } from '../../../ui/rows';
import { HomelandConst, HomelandTileDataIndex } from '../HomelandConst';
import { order } from '../map/depth';
import type { HomelandIsoTileMgr } from '../map/HomelandIsoTileMgr';
import type { HomelandMapScene } from '../map/HomelandMapScene';
import type { HomePlayer } from '../messages';
import { HomelandMapRaid } from './HomelandMapRaid';
import type { HomelandNpcMoveTeam } from './HomelandNpcMoveTeam';
import type { HomelandWorkerMoveTeam } from './HomelandWorkerMoveTeam';

const { ASYNC_CREATE_PLAYER_COUNT_PER_FRAME: PER_FRAME, MOVE_SYNC_MIN_INTERVAL: INTERVAL } = HomelandConst;
const PATH = 3;
/** Maximum time step in ms after a pause. */
const LONGEST = 40;
const SORTS = 500;
const SPEED = 3;
/**
 * The kind of a visitor is the remainder of its key: 20003 gives kind 3.
 */
const KINDS = 10_000;

/** A character in the home. */
export class HomelandPlayerHandler {
  private moveTeam: MoveTeam | null = null;

  create(_player: HomePlayer, moveTeam: MoveTeam): void {
    this.moveTeam = moveTeam;
  }

  move(x: number, y: number): void {
    // The last argument asks for a straight flight, so players do not follow the paths.
    this.moveTeam?.MoveTo(Team.NONE_ORDER, x, y, 0, false, SPEED, true);
  }

  destroy(): void {}
}

/** Manages the people in a home: players, visitors with their gifts, and workers. */
export class HomelandPlayerMgr {
  private _mapScene: HomelandMapScene | null = null;
  private _tileMgr: HomelandIsoTileMgr | null = null;
  private _mapRaid = new HomelandMapRaid();
  /**
   * Players still to be created. `createSome` takes them from the front.
   */
  private _createList: HomePlayer[] = [];
  private readonly _playerHandlers = new Map<string, HomelandPlayerHandler>();
  private _selfHandler: HomelandPlayerHandler | null = null;
  private readonly _npcMoveTeams = new Map<number, HomelandNpcMoveTeam>();
  private readonly _workerMoveTeams = new Map<number, HomelandWorkerMoveTeam>();
  /**
   * Grows before each use and is not reset when workers are removed. The first id is therefore 1,
   * and 0 stays free to mean that nobody was found.
   */
  private _workerUid = 0;
  private _moveLastSendTime = 0;
  private _movePendingPos: XY | null = null;
  private _moveLastSentPos: XY | null = null;

  init(scene: HomelandMapScene, tileMgr: HomelandIsoTileMgr): void {
    this._mapScene = scene;
    this._tileMgr = tileMgr;
    frame.start(this.UpdateTime, this);
    TimerManager.ins().doTimer(SORTS, 0, this.sortPlayer, this);
  }

  /**
   * The characters go first, while the raid is still running, and the references to the scene
   * last. Removing all timers also drops a position that was waiting to be sent.
   */
  clear(): void {
    frame.stop(this.UpdateTime, this);
    TimerManager.ins().removeAll(this);
    this.destroyPlayers();
    this.destroyNpcs();
    this.destroyWorkers();
    this._mapRaid.OnExit();
    this._mapScene = this._tileMgr = this._selfHandler = null;
  }

  private UpdateTime(): void {
    // After a pause of 2000 ms people advance by 40 ms instead of jumping ahead. The scene updates
    // afterwards and so sees the new positions.
    this._mapRaid.DoUpdate(Math.min(LONGEST, frame.step));
    this._mapScene?.onUpdate();
  }

  private sortPlayer(): void {
    const layer = this._mapScene?.playerGroup;
    if (!layer) return;
    // Players lower on the screen come later in the order. Heights that differ by at most 1 px
    // count as equal and the hash code decides, so that two players side by side do not keep
    // swapping. The list is copied because sorting would change the layer's own array.
    order(
      layer,
      [...layer.children].sort((a, b) => (Math.abs(a.y - b.y) > 1 ? a.y - b.y : a.hashCode - b.hashCode)),
    );
    clearNames(layer.children);
  }

  // ---- players

  private forgetMoves(): void {
    // The timer and the pending position must go together. With a position left but no timer,
    // `playerMove` would believe that a message is still waiting and send nothing.
    TimerManager.ins().remove(this.sendPending, this);
    this._movePendingPos = this._moveLastSentPos = null;
    // Makes the elapsed time infinite, so the first move in the new home is sent without a delay.
    this._moveLastSendTime = Number.NEGATIVE_INFINITY;
    this.destroyPlayers();
  }

  enterMap(playerId: string): void {
    // Clears the old home before the request, so the reply starts with no players.
    this.forgetMoves();
    GameModules.HomelandModel.sendHomelandEnterMap(playerId);
  }

  leaveMap(): void {
    this.forgetMoves();
    GameModules.HomelandModel.sendHomelandLeaveMap();
  }

  /**
   * The player himself is first in the list, so the first batch creates the handler that
   * `playerMove` needs. The position from the message replaces one in the appearance data.
   */
  onEnterMap({ x, y, players }: XY & { players: readonly HomePlayer[] }): void {
    this.destroyPlayers();
    // The server's list may have gaps.
    this._createList = [{ ...GameModules.FashionModel.GetShowServerData(), x, y }, ...players.filter(Boolean)];
    TimerManager.ins().doFrame(1, 0, this.createSome, this);
  }

  private createSome(): void {
    // Creates a limited number per frame, so that a full home does not stall a single one. The
    // batch leaves the list at once, and the timer ends in the same call that empties it.
    for (const player of this._createList.splice(0, PER_FRAME)) this.createPlayer(player);
    if (!this._createList.length) TimerManager.ins().remove(this.createSome, this);
  }

  onOtherEnterMap({ mapPlayer }: { mapPlayer: HomePlayer }): void {
    // Skips the queue. If the same player is also in the queue, `createPlayer` ignores him when
    // his turn comes.
    this.createPlayer(mapPlayer);
  }

  onLeaveMap({ id }: { id: string }): void {
    // A player can leave before his turn in the queue, and would otherwise appear after he has
    // gone.
    this._createList = this._createList.filter(({ dbid }) => dbid !== id);
    this._playerHandlers.get(id)?.destroy();
    // `delete` is true only if the player had been created, so the raid is not asked to remove one
    // it never got.
    if (this._playerHandlers.delete(id)) this._mapRaid.RemoveEntity(id);
  }

  onMove({ id, x, y }: XY & { id: string }): void {
    this._playerHandlers.get(id)?.move(x, y);
  }

  private createPlayer(player: HomePlayer): void {
    // Ignores duplicates, which would otherwise put a second character into the scene and lose the
    // handler of the first.
    if (this._playerHandlers.has(player.dbid) || !this._mapScene) return;
    const isSelf = player.dbid === GameModules.ActorModel.actorID;
    const team = this._mapRaid.CreateHomelandRole(player, isSelf);
    const entity = team?.GetMapEntity();
    // Nothing is registered without an entity, so a later message can try again.
    if (!team || !entity) return;
    const handler = new HomelandPlayerHandler();
    handler.create(player, team);
    this._playerHandlers.set(player.dbid, handler);
    if (isSelf) this._selfHandler = handler;
    this._mapScene.playerGroup.addChild(entity);
  }

  private destroyPlayers(): void {
    this._createList = [];
    TimerManager.ins().remove(this.createSome, this);
    // Goes through a copy of the keys, because `onLeaveMap` deletes entries from the map.
    for (const id of [...this._playerHandlers.keys()]) this.onLeaveMap({ id });
    // `onLeaveMap` does not reset this, and `playerMove` would go on steering a team that has been
    // removed.
    this._selfHandler = null;
  }

  /** Moves the player immediately. The server is informed at most a few times per second. */
  playerMove(x: number, y: number): void {
    this._selfHandler?.move(x, y);
    const to = { x: Math.round(x), y: Math.round(y) };
    // Back at the position the server already knows, so the waiting one is dropped. Its timer may
    // still fire, and `sendPending` then finds nothing to send.
    if (this._moveLastSentPos?.x === to.x && this._moveLastSentPos.y === to.y) {
      this._movePendingPos = null;
      return;
    }
    // Read before the new position is stored, since afterwards it would always be true.
    const isWaiting = !!this._movePendingPos;
    const elapsed = frame.now() - this._moveLastSendTime;
    this._movePendingPos = to;
    // A timer is already running and will send the newest position. With an interval of 200 ms and
    // a message at 1000, a move at 1050 starts a timer for 150 ms, a move at 1100 only replaces
    // the position, and that one is sent at 1200.
    if (isWaiting) return;
    if (elapsed >= INTERVAL) this.sendPending();
    else TimerManager.ins().doTimer(INTERVAL - elapsed, 1, this.sendPending, this);
  }

  private sendPending(): void {
    const to = this._movePendingPos;
    // Emptied before the check, so that the next move can start a new wait.
    this._movePendingPos = null;
    if (!to) return;
    this._moveLastSendTime = frame.now();
    this._moveLastSentPos = to;
    GameModules.HomelandModel.sendHomelandMove(to.x, to.y);
  }

  // ---- visitors

  private freePath = () => this._tileMgr?.randomPointByType(HomelandTileDataIndex.TYPE, PATH) ?? null;

  createNpcs(visitorMap: Readonly<Record<number, readonly Stack[]>>): void {
    // Object keys are strings, but the map of teams uses numbers, so without the conversion no
    // visitor would be found again.
    for (const [key, gifts] of Object.entries(visitorMap)) this.createNpc(Number(key), gifts);
  }

  /** Updates the visitors and their gifts. Visitors that stay keep their position. */
  updateNpcs(visitorMap: Readonly<Record<number, readonly Stack[]>>): void {
    // A visitor with an empty list of gifts still stays and only loses the bubble. One that is
    // missing from the new map is removed.
    for (const key of [...this._npcMoveTeams.keys()])
      if (visitorMap[key]) this.updateNpcBubble(key, visitorMap[key]);
      else this.destroyNpc(key);
    this.createNpcs(visitorMap);
  }

  private createNpc(key: number, gifts: readonly Stack[]): void {
    // A visitor who is already there gets no place and is skipped, which is why `updateNpcs` can
    // pass the whole map again.
    const place = this._npcMoveTeams.has(key) ? null : this.freePath();
    if (!place || !this._tileMgr) return;
    const team = this._mapRaid.CreateNpcRole(key, key % KINDS, place.col, place.row);
    const entity = team?.GetMapEntity();
    if (!team || !entity) return;
    team.setTileMgr(this._tileMgr);
    team.startState();
    this._npcMoveTeams.set(key, team);
    this._mapScene?.buildingGroup.addChild(entity);
    entity.SetClick(true, () => this.takeGifts(key));
    this.updateNpcBubble(key, gifts);
    // Sets the bubble again once the figure has loaded. It asks the model for the gifts, because
    // those passed in may have been taken in the meantime.
    entity.setLoadEndFun(() => this.updateNpcBubble(key, GameModules.HomelandModel.getVisitorMap()[key] ?? []));
  }

  private takeGifts(key: number): void {
    // Asks the server only if this visitor has something to give. The request itself names no
    // visitor.
    if (GameModules.HomelandModel.getVisitorMap()[key]?.length) GameModules.HomelandModel.sendVisitorReward();
  }

  /**
   * Shows only the first gift as the icon. An empty list leaves `gift` undefined and hides the
   * bubble.
   */
  updateNpcBubble(key: number, [gift]: readonly Stack[]): void {
    const part = this._npcMoveTeams.get(key)?.GetMapEntity()?.mPart;
    if (gift) part?.addHomelandNpcDialog(() => this.takeGifts(key), ResDataPath.GetItemIconById(gift.id));
    else part?.hideHomelandNpcDialog();
  }

  private destroyNpc(key: number): void {
    this._mapRaid.RemoveEntity(`npc${key}`);
    this._npcMoveTeams.delete(key);
  }

  destroyNpcs(): void {
    for (const key of [...this._npcMoveTeams.keys()]) this.destroyNpc(key);
  }

  // ---- workers

  /** Creates the missing workers. */
  createWorkers(count: number): void {
    // Starts from the number already there: a count of 3 with 2 workers adds one, and a count of 1
    // removes nobody. If no path tile was free, a later call can make up for it.
    for (let i = this._workerMoveTeams.size; i < count; i++) this.createWorker();
  }

  private createWorker(): void {
    const place = this.freePath();
    if (!place || !this._tileMgr) return;
    const uid = ++this._workerUid;
    // The kind -1 selects the worker's figure in `HomelandMapRaid`.
    const team = this._mapRaid.CreateWorkerRole(uid, -1, place.col, place.row);
    const entity = team?.GetMapEntity();
    if (!team || !entity) return;
    team.setTileMgr(this._tileMgr);
    team.startState();
    this._workerMoveTeams.set(uid, team);
    this._mapScene?.buildingGroup.addChild(entity);
  }

  /** Sends a free worker to a building. Returns his id, or 0 if none is free. */
  startWorkerWork({ x, y }: XY): number {
    // A map keeps the order of insertion, so the free worker who was created first is sent.
    for (const [uid, team] of this._workerMoveTeams) {
      if (team.isWorking) continue;
      // Places him beside the given point: (300, 200) becomes (240, 240).
      team.startWork({ x: x - 60, y: y + 40 });
      return uid;
    }
    return 0;
  }

  updateWorkerPos(uid: number, { x, y }: XY): void {
    this._workerMoveTeams.get(uid)?.updatePos({ x: x + 60, y: y + 40 });
  }

  stopWorkerWork(uid: number): void {
    const place = this.freePath();
    // An id that is not in the map, such as the 0 from `startWorkerWork`, has no effect.
    if (place) this._workerMoveTeams.get(uid)?.returnPatrol(place);
  }

  destroyWorkers(): void {
    // The raid needs the ids to remove the characters, so the map is emptied only afterwards.
    // `createWorkers` then counts from 0 again.
    for (const uid of this._workerMoveTeams.keys()) this._mapRaid.RemoveEntity(`worker${uid}`);
    this._workerMoveTeams.clear();
  }
}
