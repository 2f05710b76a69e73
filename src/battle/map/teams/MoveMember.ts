import type { MapEntity } from '../../entity/MapEntity';
import { Const1, grid } from '../ground';
import type { GridPoint } from '../paths/MapCellBase';
import { AIUnitMoveData, type CellConversion, MOVE_SPEED } from './AIUnitMoveData';

/** Default action numbers. */
const STAND = 1;
const MOVE = 2;
const STOP = 106;
const HIDDEN = 0.5;

/** Makes a character semi-transparent in cells with bushes, and in front of the player's own figure. */
export function shade(entity: MapEntity): void {
  const isHidden = entity.mRaid?.hasBushes && grid.IsHide(Const1.PixelToPosx(entity.x), Const1.PixelToPosy(entity.y));
  entity.setEntityAlpha(isHidden || entity.isInTheWay ? HIDDEN : 1);
}

/** Movement and animations of a single figure. */
export class MoveMember {
  mIsMove = false;
  /** Starts a following movement without a standing animation in between. */
  next: (() => void) | undefined;
  readonly m_MoveData = new AIUnitMoveData();

  constructor(readonly mTarget: MapEntity) {}

  /** Walks straight to a position. Speeds are factors of the walking speed; animations are action numbers. */
  MoveTo(x: number, y: number, offset = 0, speed = 1, clip = this.moveClip): void {
    const { mTarget } = this;
    this.m_MoveData.Init(mTarget.x, mTarget.y, x, y, MOVE_SPEED * speed, offset);
    this.begin(clip);
  }

  /** Moves along a path, whose points are removed as they are reached. */
  MoveToByAStar(
    path: GridPoint[],
    offset = 0,
    speed = 1,
    clip = this.moveClip,
    posToPixel?: CellConversion,
    pixelToPos?: CellConversion,
  ): void {
    const { mTarget } = this;
    this.m_MoveData.InitByAStar(mTarget.x, mTarget.y, path, MOVE_SPEED * speed, offset, posToPixel, pixelToPos);
    this.begin(clip);
  }

  get moveClip(): number {
    return this.mTarget.GetInfo().moveClip ?? MOVE;
  }

  get stopClip(): number {
    return this.mTarget.GetInfo().stopClip ?? STOP;
  }

  begin(clip = this.moveClip): void {
    this.mIsMove = true;
    this.next = undefined;
    this.mTarget.UpdateAction(clip, clip !== this.stopClip);
  }

  Update(elapsed: number): number {
    if (!this.mIsMove) return AIUnitMoveData.STATE_FINISH;
    const { mTarget, m_MoveData } = this;
    const { ex, ey } = m_MoveData;
    mTarget.LookPos(ex, ey);
    const state = m_MoveData.Update(elapsed, mTarget);
    this.SetPos(mTarget.x, mTarget.y);
    if (state !== AIUnitMoveData.STATE_FINISH) return state;
    this.mIsMove = false;
    this.next?.();
    if (this.mIsMove) return AIUnitMoveData.STATE_CONTINUE;
    this.stand();
    return state;
  }

  stand(): void {
    this.mTarget.UpdateAction(this.mTarget.GetInfo().standClip ?? STAND, true);
  }

  StopMove(): void {
    this.m_MoveData.Stop();
    if (this.mIsMove) this.stand();
    this.mIsMove = false;
    this.next = undefined;
  }

  SetPos(x: number, y: number): void {
    this.mTarget.SetPos(x, y);
    shade(this.mTarget);
  }
}
