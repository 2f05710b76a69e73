import { MathUtils, type XY } from '../../../core/random/MathUtils';
import type { MapEntity } from '../../entity/MapEntity';
import { AIUnitMoveData } from './AIUnitMoveData';
import { shade } from './MoveMember';
import { MoveTeam } from './MoveTeam';

/** Squared distances in px at which it stops and starts following. */
const NEAR = 20;
const FAR = 40;

/** Movement of a follower such as a pet. */
export class FollowMoveTeam extends MoveTeam {
  /** The followed character, and the follower's offset while he faces right. */
  owner: MapEntity | undefined;
  offset: XY = { x: -100, y: 0 };
  /** Fraction of the distance covered per ms. */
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
