import { GameModules } from '../../../core/modules/GameModules';
import type { Fighter } from '../Fighter';
import type { Place } from '../flights';
import { BattleAction } from './BattleAction';

/** Speed in px per ms. */
const SPEED = 1;
/** Height of a jump as a fraction of its length. */
const ARC = 0.28;

interface Way {
  to: Place;
  animation: string;
  /** Moves in an arc instead of along the ground. */
  isJump?: boolean;
}

/** Moves a fighter straight to a place while an animation plays. */
class BUnitMoveAction extends BattleAction {
  private from!: Place;
  private time = 0;
  private duration = 0;

  constructor(
    protected readonly fighter: Fighter,
    private readonly way: Way,
  ) {
    super();
  }

  override OnEnter(): void {
    const { fighter, way } = this;
    this.from = { x: fighter.x, y: fighter.y };
    this.duration = Math.ceil(Math.hypot(way.to.x - fighter.x, way.to.y - fighter.y) / SPEED);
    if (this.duration) fighter.play(way.animation);
  }

  override OnUpdate(elapsed: number): boolean {
    const { from, duration, fighter } = this;
    const { to, isJump } = this.way;
    this.time += elapsed;
    const share = duration ? Math.min(1, this.time / duration) : 1;
    const height = isJump ? 4 * ARC * duration * SPEED * share * (1 - share) : 0;
    fighter.SetPos(from.x + (to.x - from.x) * share, from.y + (to.y - from.y) * share - height);
    return share === 1;
  }
}

/** Runs into attack range, with a cloud of dust. */
export class BUnitJumpToAtkAction extends BUnitMoveAction {
  constructor(
    fighter: Fighter,
    way: Way,
    private readonly isCrit: boolean,
  ) {
    super(fighter, way);
  }

  /** Position in front of the target at which the weapon just reaches it. */
  static before(target: Fighter, fighter: Fighter): Place {
    const away = fighter.m_Info.side === 1 ? -fighter.reach : fighter.reach;
    return { x: target.x + away, y: target.y };
  }

  override OnEnter(): void {
    super.OnEnter();
    GameModules.EntityEffMgr.PlaySmoke(this.fighter, this.isCrit);
  }
}

/** Returns to the position between attacks. */
export class BUnitJumpBackAction extends BUnitMoveAction {
  override OnExit(): void {
    this.fighter.mAI.playCurStatusAnim();
  }
}
