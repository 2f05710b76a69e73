import { Ease, Tween } from '../../../engine';
import { Act } from '../../entity/MapEntity';
import type { Fighter } from '../Fighter';

/** A short reaction of a fighter. Its time is scaled by the fight speed. */
export interface AIUnitAction {
  /** Returns true when it is finished. */
  update(elapsed: number): boolean;
  exit(): void;
}

export const HIT_TIME = 400;
export const EVADE_TIME = 300;
const STEP_ASIDE = 100;
const FALL_TIME = 800;
/** Change of opacity per frame while a body disappears. */
const FLICKER = 0.15;

/** Hit reaction. Further hits do not restart it. */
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

/** Dodges away from the enemy and returns. */
export class AIUnitEvadeAction implements AIUnitAction {
  private left = EVADE_TIME;

  constructor(private readonly fighter: Fighter) {
    const { x } = fighter.home;
    const away = fighter.m_Info.side === 1 ? -STEP_ASIDE : STEP_ASIDE;
    const leg = EVADE_TIME / 2 / fighter.speed;
    Tween.get(fighter, { override: true })
      .to({ x: x + away }, leg, Ease.sineIn)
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

/** The dead fighter falls, flickers and disappears. */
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
