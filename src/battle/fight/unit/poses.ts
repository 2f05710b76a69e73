import { Ease, Tween } from '../../../engine';
import { Act } from '../../entity/MapEntity';
import type { Fighter } from '../Fighter';

/** Something that a fighter does for a short while by himself. Its time is that of the fight. */
export interface AIUnitAction {
  /** True when it is over. */
  update(elapsed: number): boolean;
  exit(): void;
}

export const HIT_TIME = 400;
export const EVADE_TIME = 300;
const STEP_ASIDE = 100;
const FALL_TIME = 800;
/** How much a dying body fades in a frame. */
const FLICKER = 0.15;

/** Takes a blow. Others that land meanwhile do not begin it anew. */
export class AIUnitHitAction implements AIUnitAction {
  left = HIT_TIME;

  constructor(private readonly fighter: Fighter) {
    fighter.perform(Act.Hurt);
  }

  update(elapsed: number): boolean {
    this.left -= elapsed;
    return this.left <= 0;
  }

  exit(): void {
    this.fighter.mAI.playCurStatusAnim();
  }
}

/** Steps aside, away from the enemy, and back. */
export class AIUnitEvadeAction implements AIUnitAction {
  private left = EVADE_TIME;

  constructor(private readonly fighter: Fighter) {
    const { x } = fighter.home;
    const away = fighter.m_Info.side === 1 ? -STEP_ASIDE : STEP_ASIDE;
    const leg = EVADE_TIME / 2 / fighter.speed;
    Tween.get(fighter, { override: true })
      .to({ x: x + away }, leg, Ease.sineOut)
      .to({ x }, leg, Ease.sineIn);
  }

  update(elapsed: number): boolean {
    this.left -= elapsed;
    return this.left <= 0;
  }

  exit(): void {
    Tween.removeTweens(this.fighter);
    this.fighter.x = this.fighter.home.x;
  }
}

/** Falls, flickers and is gone. */
export class AIUnitDeadFlash implements AIUnitAction {
  private left = FALL_TIME;
  private fading = -1;

  constructor(private readonly fighter: Fighter) {
    fighter.perform(Act.Die);
  }

  update(elapsed: number): boolean {
    const { fighter } = this;
    this.left -= elapsed;
    if (this.left <= 0) return true;
    fighter.alpha = Math.min(1, Math.max(0, fighter.alpha + FLICKER * this.fading));
    if (fighter.alpha <= 0 || fighter.alpha >= 1) this.fading = -this.fading;
    return false;
  }

  exit(): void {
    this.fighter.visible = false;
  }
}
