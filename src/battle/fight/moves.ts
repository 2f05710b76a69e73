/*
 * Moves a fighter along a straight line at constant speed, one step per update, until `OnUpdate`
 * returns true at the target. 300 px take 300 ms, so after 150 ms the fighter is halfway.
 */
import { BattleAction } from './BattleAction';
import type { Fighter } from './Fighter';

/** Pixels a millisecond. */
const SPEED = 1;

interface Place {
  x: number;
  y: number;
}

/** Runs straight to a place while an animation plays. */
export class BUnitJumpToAtkAction extends BattleAction {
  private from!: Place;
  private time = 0;
  private duration = 0;

  constructor(
    private readonly fighter: Fighter,
    private readonly to: Place,
    private readonly animation: string,
  ) {
    super();
  }

  override OnEnter(): void {
    const { fighter, to } = this;
    // The start is read on entering, since the fighter may have moved after the action was
    // constructed.
    this.from = { x: fighter.x, y: fighter.y };
    this.duration = Math.ceil(Math.hypot(to.x - fighter.x, to.y - fighter.y) / SPEED);
    fighter.play(this.animation);
    fighter.smoke();
  }

  override OnUpdate(elapsed: number): boolean {
    this.time += elapsed;
    // A distance of 0 counts as finished at once, which avoids 0 / 0; the cap at 1 keeps a long
    // frame from overshooting.
    const share = this.duration ? Math.min(1, this.time / this.duration) : 1;
    const { from, to } = this;
    this.fighter.SetPos(from.x + (to.x - from.x) * share, from.y + (to.y - from.y) * share);
    return share === 1;
  }
}

/** Returns to where it stands between its blows. */
export class BUnitJumpBackAction extends BUnitJumpToAtkAction {
  /**
   * `fighter` is private in the base class, so `OnExit` needs a reference of its own.
   */
  constructor(
    private readonly who: Fighter,
    animation: string,
  ) {
    super(who, who.home, animation);
  }

  override OnExit(): void {
    this.who.unit.playCurStatusAnim();
  }
}
