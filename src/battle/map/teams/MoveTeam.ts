import { GameConst } from '../../../core/constants/GameConst';
import type { BattleEntityData } from '../../entity/BattleEntityData';
import type { MapEntity } from '../../entity/MapEntity';
import { pf } from '../ground';
import type { GridPoint } from '../paths/MapCellBase';
import { AIUnitMoveData, MOVE_NORMAL_SPEED, MOVE_SPEED } from './AIUnitMoveData';
import { MoveMember } from './MoveMember';

const {
  MAP_ROLE_CAN_MOVE_BREAK_DIST_CELL: RUN_UP,
  MAP_ROLE_MOVE_BREAK_DIST_CELL: BRAKE,
  MAP_ROLE_MOVE_BREAK_SPEED: SLOW,
} = GameConst;

/** Movement of a character and his followers. */
export class MoveTeam {
  /** Order ids: without a callback, and for orders that are not sent to the server. */
  static readonly NONE_ORDER = -1;
  static readonly NONE_ORDER_2 = -2;
  static readonly MOVE_SPEED = MOVE_SPEED;
  static readonly MOVE_NORMAL_SPEED = MOVE_NORMAL_SPEED;

  /** The first member is the leader. */
  mMember: MoveMember[] = [];
  /** Target cell of the last path. */
  endPathNode: GridPoint | undefined;
  /** Called at the end of every order. */
  onArrive: ((order: number, handle: string, x: number, y: number) => void) | undefined;
  protected mOrderId: number | undefined;
  protected mCallback: (() => void) | undefined;

  Init(entities: readonly MapEntity[]): void {
    this.mMember = entities.map((entity) => new MoveMember(entity));
  }

  Dispose(): void {
    this.mOrderId = this.mCallback = undefined;
    this.mMember = [];
  }

  protected get leader(): MoveMember | undefined {
    return this.mMember[0];
  }

  GetMapEntity(): MapEntity | undefined {
    return this.leader?.mTarget;
  }

  GetInfo(): BattleEntityData | undefined {
    return this.GetMapEntity()?.GetInfo();
  }

  GetEntityX(): number {
    return this.GetMapEntity()?.x ?? 0;
  }

  GetEntityY(): number {
    return this.GetMapEntity()?.y ?? 0;
  }

  get isMoving(): boolean {
    return !!this.leader?.mIsMove;
  }

  /** Remaining path of the leader, with the target first. */
  get MAStar(): readonly GridPoint[] | undefined {
    return this.leader?.m_MoveData.MAStar;
  }

  get MLastNode(): GridPoint | undefined {
    return this.leader?.m_MoveData.MLastNode;
  }

  /**
   * Moves to a position and returns the path around obstacles, or moves straight without path finding. If there is no path, everyone stops
   * and the callback does not run.
   */
  MoveTo(
    order: number,
    x: number,
    y: number,
    offset = 0,
    isDirect = false,
    speed = 1,
    isStraight = false,
    callback?: () => void,
  ): GridPoint[] | undefined {
    const { leader } = this;
    if (!leader) return undefined;
    if (isDirect || isStraight) {
      this.take(order, callback);
      leader.MoveTo(x, y, offset, speed);
      return undefined;
    }
    const path = this.findWay(x, y);
    if (!path) return undefined;
    this.take(order, callback);
    leader.MoveToByAStar([...path], offset, speed);
    return path;
  }

  /** Like `MoveTo`, but after a long horizontal run the leader brakes on the last cells. */
  MoveStopTo(
    order: number,
    x: number,
    y: number,
    offset = 0,
    speed = 1,
    callback?: () => void,
  ): GridPoint[] | undefined {
    const { leader } = this;
    const path = leader && this.findWay(x, y);
    if (!path) return undefined;
    this.take(order, callback);
    const [goal, before = this.cell(leader)] = path;
    const way = goal.X - before.X;
    if (goal.Y !== before.Y || Math.abs(way) <= RUN_UP) {
      leader.MoveToByAStar([...path], offset, speed);
      return path;
    }
    leader.MoveToByAStar([{ X: goal.X - Math.sign(way) * BRAKE, Y: goal.Y }, ...path.slice(1)], 0, speed);
    leader.next = () => leader.MoveToByAStar([goal], offset, speed * SLOW, leader.stopClip);
    return path;
  }

  private cell({ m_MoveData, mTarget }: MoveMember): GridPoint {
    const { x, y } = m_MoveData.pixelToPos(mTarget.x, mTarget.y);
    return { X: x, Y: y };
  }

  private findWay(x: number, y: number): GridPoint[] | undefined {
    const path = pf.getPath(this.GetEntityX(), this.GetEntityY(), x, y);
    if (path.length) {
      this.endPathNode = path[0];
      return path;
    }
    this.StopMove();
    return undefined;
  }

  protected take(order: number, callback?: () => void): void {
    this.mOrderId = order;
    this.mCallback = callback;
  }

  /** Stops all members. With `isArrived` the order ends as if it was completed. */
  StopMove(isArrived = false): void {
    for (const member of this.mMember) member.StopMove();
    if (isArrived) this.arrive();
    this.mOrderId = this.mCallback = undefined;
  }

  Update(elapsed: number): number {
    const { leader } = this;
    if (!leader) return AIUnitMoveData.STATE_FINISH;
    const state = leader.Update(elapsed);
    for (let i = this.mMember.length - 1; i > 0; i--) this.mMember[i].Update(elapsed);
    if (state === AIUnitMoveData.STATE_FINISH) this.arrive();
    return state;
  }

  private arrive(): void {
    const { mOrderId: order, mCallback: callback } = this;
    if (order === undefined || order === MoveTeam.NONE_ORDER) return;
    this.mOrderId = this.mCallback = undefined;
    const handle = this.GetInfo()?.handle ?? '';
    this.onArrive?.(order, handle, this.GetEntityX(), this.GetEntityY());
    callback?.();
  }
}
