import { GameModules } from '../../../core/modules/GameModules';
import { TimerManager } from '../../../core/timers/TimerManager';
import type { BaseEuiView } from '../../../core/view/BaseEuiView';
import { Ease, type Group, type Image, Tween } from '../../../engine';
import { GameServer } from '../../../net/clock/GameServer';
import type { Angler } from '../messages';
import { FishConst } from '../model/FishConst';
import { Escape } from '../rules';
import { calWaitCount } from './durations';
import type { FishEntity, PlayedCast } from './FishEntity';
import { FishEntityData } from './FishEntityData';
import { FishRaid } from './FishRaid';

/** Members that the raid needs from the fishing screen. `FishMainPanel` has all of them. */
export interface WaterScreen extends BaseEuiView {
  /** Layer of the anglers, centred on the scene. */
  entityGr: Group;
  sceneBg: Image;
  playPutInIconFlyAnim(from: unknown, fish: unknown): void;
  playSellIconFlyAnim(from: unknown, rewards: unknown): void;
  playerSubmitIconFlyAnim(from: unknown, item: number, orders: number[]): void;
}

const ENERGY = 65;
/** Animation speed factor in fast mode. */
const FAST = 1.11;
const EMPTY_PAUSE = 200;
const [DRIFT, DRIFT_MS] = [190, 900];

/** A fishing scene with four seats. It keeps running without a screen during automatic fishing. */
export class FishMapRaid extends FishRaid {
  /** Id of the scene in `FishSceneConfig`. */
  mMapId = 0;
  isNewEnter = false;
  fishMainView: WaterScreen | undefined;
  lootNode: Group | undefined;
  /** Energy cost of a cast. */
  foodId = ENERGY;
  m_CreatePlayerList: Angler[] = [];
  /** The player's casts that have not ended yet: their timers, what follows, and when the server lets the catch appear. */
  private readonly casts = new Map<() => void, { done: () => void; time: number }>();

  // ---- the screen

  /** Attaches the scene to a window. */
  show(view: WaterScreen | null | undefined): void {
    this.fishMainView = view ?? undefined;
    this.lootNode = view?.entityGr;
    this.ReOnEnter();
  }

  ReOnEnter(): void {
    // The player may have changed his clothes while the scene was in the background.
    this.updateSelfData();
    for (const entity of Object.values(this.mEntityList)) if (entity) this.seat(entity);
  }

  /** Detaches the screen. The scene keeps running. */
  backExit(): void {
    this.fishMainView = undefined;
    this.lootNode = undefined;
    for (const entity of Object.values(this.mEntityList)) entity?.removeFromParent();
  }

  override IsBackground(): boolean {
    return !this.fishMainView;
  }

  override OnExit(): void {
    // Nobody watches these casts any more, so they end as soon as the server allows it.
    for (const [timer, { done, time }] of this.casts) {
      TimerManager.ins().remove(timer, this);
      TimerManager.ins().doTimer(Math.max(1, time - GameServer.serverTimeMilli), 1, done, this);
    }
    this.casts.clear();
    this.RemoveAllEntity();
    const view = this.fishMainView;
    this.backExit();
    // Each scene has its own screen, so close the old one.
    if (view && GameModules.ViewManager.isShow(view)) GameModules.ViewManager.close(view);
  }

  // ---- players

  /** Inserts an angler by its y position, so that nearer ones cover it. */
  private seat(entity: FishEntity): void {
    const layer = this.lootNode;
    if (!layer) return;
    const nearer = layer.children.findIndex((other) => other.y > entity.y);
    if (entity.parent === layer) return;
    if (nearer < 0) layer.addChild(entity);
    else layer.addChildAt(entity, nearer);
  }

  CreateRoleList(players: Angler[]): void {
    this.RemoveAllEntity();
    this.m_CreatePlayerList = players;
    for (const player of players) this.seat(this.AddEntity(new FishEntityData().parse(player)));
  }

  getMyEntity(): FishEntity | undefined {
    return this.GetEntity(GameModules.ActorModel.actorID);
  }

  setSelfAlpha(alpha: number): void {
    const own = this.getMyEntity();
    if (own) own.alpha = alpha;
  }

  /** Moves an angler's raft from the edge of the screen to its seat. */
  entityPlayEnterAnim(entity: FishEntity | undefined): void {
    if (!entity?.data) return;
    const { x, isLeft } = entity.data;
    entity.x = x + (isLeft ? -DRIFT : DRIFT);
    Tween.get(entity, { override: true }).to({ x }, DRIFT_MS, Ease.sineOut);
  }

  PlayerEnter(player: Angler): void {
    this.RemoveEntity(player.dbid);
    this.m_CreatePlayerList = [...this.m_CreatePlayerList.filter(({ dbid }) => dbid !== player.dbid), player];
    const entity = this.AddEntity(new FishEntityData().parse({ ...player, isPlayerEnterAnim: true } as Angler));
    this.seat(entity);
    this.entityPlayEnterAnim(entity);
  }

  PlayerLevel(id: string): void {
    this.m_CreatePlayerList = this.m_CreatePlayerList.filter(({ dbid }) => dbid !== id);
    this.RemoveEntity(id);
  }

  /** Updates the player's own appearance. */
  updateSelfData(): void {
    const own = GameModules.ActorModel.actorID;
    const at = this.m_CreatePlayerList.findIndex(({ dbid }) => dbid === own);
    if (at < 0) return;
    const rooms = GameModules.FishRoomModel;
    const fresh = rooms.parseRoleData(rooms.ownAngler(this.m_CreatePlayerList[at].pos));
    this.m_CreatePlayerList[at] = fresh;
    this.getMyEntity()?.UpdateInfo(new FishEntityData().parse(fresh));
  }

  switchRod(id: string, rod: number): void {
    this.GetEntity(id)?.switchRod(GameModules.FishingModel.getRodResById(rod));
  }

  switchRaft(id: string, raft: number): void {
    this.GetEntity(id)?.switchRaft(GameModules.FishingModel.getRaftResById(raft));
  }

  switchBait(id: string, bait: number): void {
    this.GetEntity(id)?.switchBait(bait);
  }

  playerEmoji(id: string, emoji: number): void {
    this.GetEntity(id)?.GetEmojiBubble().ShowEmoji(emoji);
  }

  // ---- casts

  calWaitCount = calWaitCount;

  private static outcomeOf({ fishIds, itemIds = [], escapes }: PlayedCast): Escape {
    if (fishIds.length || itemIds.length) return Escape.Landed;
    return escapes.includes(Escape.Escaped) ? Escape.Escaped : Escape.Empty;
  }

  /** Plays a cast. Returns its end in ms of the server's clock, which is never before the server's own end time. */
  startFishing(cast: PlayedCast, done: (() => void) | null, now: number): number {
    const escape = FishMapRaid.outcomeOf(cast);
    cast.escape = escape;
    const left = cast.time - now;
    const speed = cast.isSpeed ? FAST : 1;
    const { waitCount, waitAllTime } = this.calWaitCount(left, escape, cast.bigger);
    this.GetEntity(cast.id)?.startFish(cast, waitCount, speed);
    const length = Math.max(Math.ceil(waitAllTime / speed), left) + (escape === Escape.Empty ? EMPTY_PAUSE : 0);
    if (done) this.later(length, done, cast.time);
    return now + length;
  }

  /** Calls `done` after a delay. If the scene ends before, calls it at `time`. */
  private later(ms: number, done: () => void, time: number): void {
    const timer = (): void => {
      this.casts.delete(timer);
      done();
    };
    this.casts.set(timer, { done, time });
    TimerManager.ins().doTimer(ms, 1, timer, this);
  }

  /** Seat positions, for event scenes that add objects. */
  readonly seats = FishConst.PosConfig;
}

export class VortexFishMapRaid extends FishMapRaid {
  override foodId = ENERGY;
}
