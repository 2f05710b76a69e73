/*
 * Moves a bird on an ellipse around a point above its owner, using the summed elapsed time, until
 * MoveExit replaces the circling place with a fixed one, where arriving ends the movement.
 */
import type { XY } from '../../../core/random/MathUtils';
import type { MapEntity } from '../../entity/MapEntity';
import { AIUnitMoveData } from './AIUnitMoveData';
import { FollowMoveTeam } from './FollowMoveTeam';

/** Size of the circle in px, and its duration. */
const WIDTH = 300;
const HEIGHT = 120;
const ROUND = 5000;

/** A bird that circles above a character until it is sent away. */
export class ADBirdMoveTeam extends FollowMoveTeam {
  override offset = { x: 0, y: -220 };
  private time = 0;
  private exit: { to: XY; callback?: () => void } | undefined;

  MoveExit(to: XY, callback?: () => void): void {
    this.exit = { to, callback };
  }

  protected override place(owner: MapEntity, elapsed: number): XY {
    if (this.exit) return this.exit.to;
    this.time += elapsed;
    // At time 0 the bird is 150 px right of the centre; at 1250 it is 60 px below it.
    const turn = (2 * Math.PI * this.time) / ROUND;
    const { x, y } = this.offset;
    return { x: owner.x + x + (WIDTH / 2) * Math.cos(turn), y: owner.y + y + (HEIGHT / 2) * Math.sin(turn) };
  }

  protected override arrived(): number {
    const { exit } = this;
    if (!exit) return AIUnitMoveData.STATE_CONTINUE;
    // Cleared before the callback, so that an exit set by the callback is kept.
    this.exit = undefined;
    exit.callback?.();
    return AIUnitMoveData.STATE_FINISH;
  }
}
