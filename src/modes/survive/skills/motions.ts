import type { XY } from '../../../core/random/MathUtils';
import { SpineHelper } from '../../../ui/spine';
import { SurviveBattleManager } from '../SurviveBattleManager';
import { SURVIVE_PIXELS_PER_UNIT as UNIT } from '../SurviveConst';
import { SurviveUtils } from '../SurviveUtils';
import type { BulletKind, SurviveBulletEntityBase } from './SurviveBulletEntityBase';

type Start = NonNullable<BulletKind['start']>;
type Move = NonNullable<BulletKind['move']>;

const between = (from: XY, to: XY): XY => SurviveUtils.XYNormalize(SurviveUtils.XYSub(to, from));
const randomWay = (): XY => SurviveUtils.RotatePoint({ x: 0, y: 1 }, { x: 0, y: 0 }, Math.random() * 360);

/** Direction to the owner's target. Without a target, the owner's own direction, or a random one. */
function wayOf({ owner }: SurviveBulletEntityBase): XY {
  const { NearestEnemy: target, direction } = owner;
  if (target?.body) return between(owner, target);
  return direction.x || direction.y ? SurviveUtils.XYNormalize(direction) : randomWay();
}

// ---- aimed

/** `spread` is the greatest deviation in degrees, `ahead` the distance from the owner in px at which the bullet appears. */
export const aimed =
  ({ ahead = 0, turned = false, spread = 0 } = {}): Start =>
  (bullet) => {
    const angle = (Math.random() * 2 - 1) * spread;
    bullet.fly(SurviveUtils.RotatePoint(wayOf(bullet), { x: 0, y: 0 }, angle));
    if (turned) bullet.turn();
    if (ahead) bullet.ahead(ahead);
  };

/** In the owner's direction. */
export const forward: Start = (bullet) => {
  bullet.fly(bullet.owner.facingDir);
  bullet.turn();
  bullet.ahead(100);
};

/** In a direction given by the skill. */
export const given: Start = (bullet, way) => {
  const { x, y } = way as XY;
  bullet.fly(x || y ? { x, y } : randomWay());
  bullet.turn();
};

// ---- around the owner

/** Circles around the owner at a distance in px. The skill sets the angle of each bullet. */
export const orbit =
  (distance: number, sense: 1 | -1): Move =>
  (bullet, ms) => {
    const { speed, owner } = bullet;
    const far = distance + bullet.getBulletData().hitRange;
    bullet.angle += (sense * speed * UNIT * SurviveUtils.Rad2Deg * ms) / 1000 / far;
    const [sin, cos] = [Math.sin(bullet.angle * SurviveUtils.Deg2Rad), Math.cos(bullet.angle * SurviveUtils.Deg2Rad)];
    bullet.setEntityPosition(owner.x + cos * far, owner.y + sin * far);
    bullet.rotation = bullet.angle + 90 * sense;
  };

export const withOwner: Move = (bullet) => {
  // A dead enemy is soon used again for another one elsewhere.
  if (bullet.owner.alive) bullet.setEntityPosition(bullet.owner.x, bullet.owner.y);
  else bullet.dead();
};

const HALF_SECOND = 500;
const TURN = 10 / (1000 / 60);

/** Whirls around the owner, flies out and comes back. */
export const flake: Move = (bullet, ms) => {
  const { owner, phase, phaseTime } = bullet;
  if (phase === 0) {
    const { x, y } = SurviveUtils.RotatePoint(bullet, owner, TURN * ms);
    bullet.setEntityPosition(x, y);
    if (phaseTime >= HALF_SECOND) bullet.nextPhase();
  } else if (phase === 1) {
    bullet.fly(between(owner, bullet));
    if (phaseTime >= HALF_SECOND) bullet.nextPhase();
  } else if (phase === 2) {
    bullet.fly(SurviveUtils.XYReverse(bullet.direction));
    bullet.nextPhase();
  }
};

const SPIRAL = 3500;

/** Flies out in a spiral and then homes in on the owner's target. */
export const marble: Move = (bullet, ms) => {
  const { owner, phase } = bullet;
  if (phase === 0) {
    bullet.fly(between(owner, bullet));
    bullet.nextPhase();
  } else if (phase === 1) {
    const turned = SurviveUtils.RotatePoint(bullet.direction, { x: 0, y: 0 }, (2 * ms * 60) / 1000);
    bullet.direction = turned;
    if (bullet.phaseTime > SPIRAL) bullet.nextPhase();
  } else {
    const { x, y } = bullet.direction;
    const goal = owner.NearestEnemy ?? owner;
    bullet.direction = SurviveUtils.XYNormalize({
      x: x + (goal.x - bullet.x - x) / 60,
      y: y + (goal.y - bullet.y - y) / 60,
    });
  }
  bullet.turn();
};

// ---- at a place

interface Step {
  /** Length in ms while the animation is not loaded. */
  lasts: number;
  animation: string;
  hurts?: boolean;
}

/** Plays several animations in sequence and then ends. Only some of them cause damage. */
export function inSteps(steps: readonly Step[]): Required<Pick<BulletKind, 'start' | 'move'>> {
  const begin = (bullet: SurviveBulletEntityBase): void => {
    const { animation, hurts } = steps[bullet.phase];
    bullet.play(animation, false);
    if (hurts) bullet.arm();
  };
  return {
    start: begin,
    move(bullet) {
      const { animation, lasts } = steps[bullet.phase];
      if (bullet.phaseTime < (1000 * (bullet.sp?.durationOf(animation) ?? 0) || lasts)) return;
      bullet.nextPhase();
      if (bullet.phase < steps.length) begin(bullet);
      else bullet.dead();
    },
  };
}

const [FALL, EXPLOSION] = [1500, 500];
const HEIGHT = 1500;
const EXPLODES = 'sp_skill_gc_baodian_1006';
/** Radius in px of the explosion as it is drawn. */
const BLAST = 90;
/** Length of the explosion in ms. */
const explosion = (): number => {
  const seconds = SpineHelper.cacheSkeletonDataFinish.get(EXPLODES)?.findAnimation('a_1')?.duration;
  return seconds ? 1000 * seconds : EXPLOSION;
};

/** Falls from the sky onto its place and explodes there. */
export function falling(fall = FALL): Required<Pick<BulletKind, 'start' | 'move'>> {
  return {
    start({ sp }) {
      if (sp) Object.assign(sp, { rotation: 45, x: -HEIGHT, y: -HEIGHT });
    },
    move(bullet) {
      const { sp, phase, phaseTime } = bullet;
      if (phase === 0) {
        const left = Math.max(0, 1 - phaseTime / fall) * -HEIGHT;
        if (sp) Object.assign(sp, { x: left, y: left });
        if (phaseTime < fall) return;
        bullet.nextPhase();
        if (sp) Object.assign(sp, { rotation: 0, visible: false });
        SurviveBattleManager.ins().entityLayer.createEffect(EXPLODES, (100 * bullet.bodyRadius * UNIT) / BLAST, bullet);
        bullet.arm();
      } else if (phaseTime > explosion()) bullet.dead();
    },
  };
}
