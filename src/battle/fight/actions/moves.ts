import { GameModules } from '../../../core/modules/GameModules';
import type { Fighter } from '../Fighter';
import type { Place } from '../flights';
import { BattleAction } from './BattleAction';

/** Pixels a millisecond. */
const SPEED = 1;
/** How high a leap goes, as a share of its length. */
const ARC = 0.28;

interface Way {
  to: Place;
  animation: string;
  /** In an arc, not along the ground. */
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

/** Rushes to where the blow can be struck, out of a cloud of dust. */
export class BUnitJumpToAtkAction extends BUnitMoveAction {
  constructor(
    fighter: Fighter,
    way: Way,
    private readonly isCrit: boolean,
  ) {
    super(fighter, way);
  }

  /** So far before somebody that the weapon just reaches him. */
  static before(target: Fighter, fighter: Fighter): Place {
    const away = fighter.m_Info.side === 1 ? -fighter.reach : fighter.reach;
    return { x: target.x + away, y: target.y };
  }

  override OnEnter(): void {
    super.OnEnter();
    GameModules.EntityEffMgr.PlaySmoke(this.fighter, this.isCrit);
  }
}

/** Returns to where he stands between his blows. */
export class BUnitJumpBackAction extends BUnitMoveAction {
  override OnExit(): void {
    this.fighter.mAI.playCurStatusAnim();
  }
}
