import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import type { XY } from '../../../core/random/MathUtils';
import { GameMap } from '../GameMap';
import { Const1, pf } from '../ground';
import { MapCellCode } from '../MapGrid';
import type { GridPoint } from '../paths/MapCellBase';
import { MoveTeam } from './MoveTeam';

/** Number of path points sent at once. */
const SENT = 10;
/** Number of places between which an absent player's character wanders, and their distance. */
const PLACES = 5;
const WANDER = 8;
const TRIES = 20;
const BORDER = 'effect_dungeon_safezoneInout_mp3';

/** Movement state of a player, as sent by the server. */
export enum MoveState {
  None = 0,
  /** The player is away and his character wanders around. */
  HangUp = 1,
}

const cellOf = ({ x, y }: XY): GridPoint => ({ X: Const1.PixelToPosx(x), Y: Const1.PixelToPosy(y) });
const isSame = (a: GridPoint, b: GridPoint): boolean => a.X === b.X && a.Y === b.Y;

/** Movement of a player on maps where clients exchange complete paths. */
export class DungeonMoveTeam extends MoveTeam {
  moveState: number = MoveState.None;
  private mapId = 0;
  /** The player's own path from its start, and the number of points already sent. */
  private ownWay: GridPoint[] = [];
  private sent = 0;
  /** Path of another player: its points, the index of the next one, and the exact end. */
  private points: GridPoint[] = [];
  private nextPoint = 0;
  private end: XY | undefined;
  private ground: number | undefined;

  // ---- sending the user's own path

  SetClickRoadPathData(mapId: number, from: XY, dest: XY, path: readonly (GridPoint | null)[]): void {
    this.mapId = mapId;
    this.ownWay = path.filter((node) => node !== null).reverse();
    this.sent = 0;
    this.send(from, this.ownWay.length > SENT ? undefined : dest);
  }

  private send(from: XY, dest?: XY): void {
    const nodes = this.ownWay.slice(this.sent, this.sent + SENT);
    const last = nodes.at(-1);
    if (!last) return;
    this.sent += nodes.length;
    const end = dest ?? { x: Const1.PosToPixelx(last.X), y: Const1.PosToPixely(last.Y) };
    GameModules.CommonRaidModel.SendRoadPath(this.mapId, from, end, nodes);
  }

  /** A new order replaces the rest of the path. */
  protected override take(order: number, callback?: () => void): void {
    super.take(order, callback);
    this.ownWay = [];
  }

  override Update(elapsed: number): number {
    const state = super.Update(elapsed);
    if (this.GetInfo()?.handle !== GameModules.ActorModel.actorID) return state;
    const passed = this.ownWay.length - (this.MAStar?.length ?? 0);
    if (this.sent < this.ownWay.length && passed >= this.sent && this.moveState !== MoveState.HangUp)
      this.send({ x: Math.floor(this.GetEntityX()), y: Math.floor(this.GetEntityY()) });
    this.watchBorder();
    return state;
  }

  /** Reports entering and leaving safe areas. */
  private watchBorder(): void {
    const before = this.ground;
    this.ground = GameMap.getChunkStatusUseRealPos(this.GetEntityX(), this.GetEntityY());
    const isOut = before === MapCellCode.safe && this.ground === MapCellCode.walkable;
    const isIn = before === MapCellCode.walkable && this.ground === MapCellCode.safe;
    if (!isOut && !isIn) return;
    GameModules.SoundManager?.PlayEffect(BORDER);
    dispatch(isOut ? MessageDef.DUNGEON_SAFE_TO_NOT_SAFE : MessageDef.DUNGEON_NOT_SAFE_TO_SAFE);
  }

  // ---- paths of other players

  SetPlayerRoadPathData(end: XY, nodes: readonly XY[] = []): void {
    this.points = nodes.map(cellOf);
    this.nextPoint = 0;
    this.end = end;
    if (this.points.length) this.walkOn();
    else this.walk(end, true);
  }

  private walkOn(): void {
    const { points, end } = this;
    const point = points[this.nextPoint++];
    if (!end) return;
    if (!point || isSame(point, cellOf(end))) {
      this.points = [];
      this.end = undefined;
      this.walk(end);
      return;
    }
    this.walk({ x: Const1.PosToPixelx(point.X), y: Const1.PosToPixely(point.Y) });
    this.goOn(() => this.walkOn());
  }

  private walk({ x, y }: XY, isStraight = false): void {
    this.MoveTo(MoveTeam.NONE_ORDER, x, y, 0, false, this.GetInfo()?.mSpeedBuff, isStraight);
  }

  private goOn(next: () => void): void {
    const { leader } = this;
    if (leader?.mIsMove) leader.next = next;
  }

  // ---- absent players

  SetHangUpState(position: XY, state: number): void {
    this.moveState = state;
    this.StopMove();
    if (state !== MoveState.HangUp) return;
    this.RandomHangUpPath(position);
    this.wander();
  }

  /** Chooses positions near a point that can be reached by a short path. */
  RandomHangUpPath(position: XY): void {
    this.points = Array.from({ length: PLACES }, () => this.placeNear(cellOf(position)));
  }

  private placeNear(centre: GridPoint): GridPoint {
    for (let i = 0; i < TRIES; i++) {
      const { x: X, y: Y } = GameMap.GetRandomPos(centre.X, centre.Y, WANDER, WANDER);
      const way = pf.getPathByGridPos(centre.X, centre.Y, X, Y);
      if (way.length && way.length < SENT && isSame(way[0], { X, Y })) return { X, Y };
    }
    return centre;
  }

  private wander(): void {
    const others = this.points.filter((_, i) => i !== this.nextPoint);
    const point = others[Math.floor(Math.random() * others.length)];
    this.nextPoint = this.points.indexOf(point);
    this.walk({ x: Const1.PosToPixelx(point.X), y: Const1.PosToPixely(point.Y) });
    this.goOn(() => this.wander());
  }
}
