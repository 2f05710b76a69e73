import { MathUtils, type XY } from '../../../core/random/MathUtils';
import type { MapEntity } from '../../entity/MapEntity';
import { AIUnitMoveData } from './AIUnitMoveData';
import { shade } from './MoveMember';
import { MoveTeam } from './MoveTeam';

/** Squares of pixels: nearer than this it stops, farther than that it follows. */
const NEAR = 20;
const FAR = 40;

/** Somebody who stays beside his master, such as a pet. */
export class FollowMoveTeam extends MoveTeam {
  /** Whom it follows, and where beside him it stands while he looks to the right. */
  owner: MapEntity | undefined;
  offset: XY = { x: -100, y: 0 };
  /** The part of its way that it makes up for in a millisecond. */
  protected smooth = 0.004;

  protected place(owner: MapEntity, _elapsed: number): XY {
    const side = owner.isFacingLeft ? -1 : 1;
    return { x: owner.x + this.offset.x * side, y: owner.y + this.offset.y };
  }

  override Update(elapsed: number): number {
    const { leader, owner } = this;
    if (!leader || !owner) return AIUnitMoveData.STATE_FINISH;
    const { mTarget } = leader;
    const place = this.place(owner, elapsed);
    if (!leader.mIsMove && MathUtils.GetDisSqr2(mTarget, place) > FAR) leader.begin();
    if (!leader.mIsMove) return AIUnitMoveData.STATE_CONTINUE;
    const share = Math.min(1, elapsed * this.smooth);
    mTarget.LookPos(place.x, place.y);
    mTarget.SetPos(mTarget.x + (place.x - mTarget.x) * share, mTarget.y + (place.y - mTarget.y) * share);
    shade(mTarget);
    return MathUtils.GetDisSqr2(mTarget, place) < NEAR ? this.arrived() : AIUnitMoveData.STATE_CONTINUE;
  }

  protected arrived(): number {
    this.StopMove();
    const { owner } = this;
    this.GetMapEntity()?.SetDir(owner!.isFacingLeft ? 7 : 1);
    return AIUnitMoveData.STATE_CONTINUE;
  }
}
