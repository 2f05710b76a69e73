import { aimed, falling, flake, forward, given, inSteps, marble, orbit, withOwner } from './motions';
import { type BulletKind, SurviveBulletEntityBase } from './SurviveBulletEntityBase';
import type { BulletClass } from './SurviveSkill';

/** The pool keeps bullets by class, so each kind has its own. */
const bullet = (kind: BulletKind): BulletClass =>
  class extends SurviveBulletEntityBase {
    override readonly kind = kind;
  };

// ---- of the player

export const SurviveFireBallBullet = bullet({ hurts: 'spend', stops: true, start: aimed({ turned: true }) });
export const SurviveIceBallBullet = bullet({
  hurts: 'spend',
  slows: true,
  start: aimed({ turned: true, ahead: 100 }),
});
/** Aims at the target, not along the player's direction, because a fleeing player moves away from the enemies. */
export const SurviveContinuedFireBullet = bullet({
  hurts: 'spend',
  start: aimed({ turned: true, ahead: 100, spread: 14 }),
});
export const SurviveRoundFireBullet = bullet({ hurts: 'touch', move: orbit(130, 1) });
export const SurviveSkill_Fire_104_Bullet = bullet({ hurts: 'touch', move: orbit(210, -1) });
export const SurviveIceMagicCircleBullet = bullet({ hurts: 'pulse', slows: true, move: withOwner });
const bloom = inSteps([
  { animation: 'a_1', lasts: 600 },
  { animation: 'a_3', lasts: 500, hurts: true },
]);
export const SurviveIceFlowerBullet = bullet({
  hurts: 'wait',
  slows: true,
  move: bloom.move,
  start(flower, extra) {
    bloom.start(flower, extra);
    // The animation starts at the feet of the target.
    if (flower.sp) flower.sp.y = 20;
  },
});
export const SurviveIceFlakeBullet = bullet({ hurts: 'touch', slows: true, move: flake });
export const LightningMarblesBullet = bullet({ hurts: 'touch', move: marble });
export const LightningArrayBullet = bullet({ hurts: 'touch' });
export const LightningInPalmBullet = bullet({ hurts: 'touch' });
export const BeThunderstruckBullet = bullet({ hurts: 'touch' });
export const SurviveMeteoriteBullet = bullet({ hurts: 'wait', ...falling(700) });

// ---- of enemies

const enemyBullet = (kind: Omit<BulletKind, 'isEnemy'>): BulletClass => bullet({ ...kind, isEnemy: true });

export const SurviveFireBallEnemyBullet = enemyBullet({ hurts: 'spend', start: aimed({ turned: true }) });
export const SurviveIceBallEnemyBullet = enemyBullet({ hurts: 'spend', slows: true, start: aimed({ turned: true }) });
export const SurviveContinuedFireEnemyBullet = enemyBullet({ hurts: 'spend', start: forward });
export const SurviveIceMagicCircleEnemyBullet = enemyBullet({ hurts: 'pulse', slows: true, move: withOwner });
export const SurviveLightningArrayEnemyBullet = enemyBullet({ hurts: 'pulse' });
export const SurviveLightningInPalmEnemyBullet = enemyBullet({ hurts: 'touch' });
/** Bullets whose direction is set by the skill. */
export const SurviveLightningMarblesEnemy1Bullet = enemyBullet({ hurts: 'spend', start: given });
export const SurviveLightningMarblesEnemy2Bullet = enemyBullet({ hurts: 'spend', start: given });
export const SurviveLightningMarblesEnemy3Bullet = enemyBullet({
  hurts: 'spend',
  start(bullet, way) {
    given(bullet, way);
    // In its first phase, a marble chooses its own direction.
    bullet.nextPhase();
  },
  move: marble,
});
export const SurviveMeteoriteEnemyBullet = enemyBullet({ hurts: 'wait', ...falling() });
export const SurviveEnemyBullet_20003 = enemyBullet({ hurts: 'pulse' });
