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

/** Moves somebody on a map, and those who belong to him. */
export class MoveTeam {
  /** An order that nobody waits for, and one that only this program knows. */
  static readonly NONE_ORDER = -1;
  static readonly NONE_ORDER_2 = -2;
  static readonly MOVE_SPEED = MOVE_SPEED;
  static readonly MOVE_NORMAL_SPEED = MOVE_NORMAL_SPEED;

  /** The first one leads. */
  mMember: MoveMember[] = [];
  /** The goal of the last way. */
  endPathNode: GridPoint | undefined;
  /** Hears of the end of every order. */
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

  /** What is left of the leader's way, the goal first. */
  get MAStar(): readonly GridPoint[] | undefined {
    return this.leader?.m_MoveData.MAStar;
  }

  get MLastNode(): GridPoint | undefined {
    return this.leader?.m_MoveData.MLastNode;
  }

  /**
   * Walks around what is in the way, and answers that way; or straight ahead, when nobody looks or when it is said so. Without
   * a way everybody stands, and nobody is called back.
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

  /** Like `MoveTo`; after a long run to the side the leader brakes on the last cells. */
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

  /** Everybody stands. True ends the order as if the leader had arrived. */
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
