/*
 * Builds the skill classes of the survival mode. Small factories turn a bullet class into a
 * subclass of SurviveSkill, so most skills differ just in bullet, spread or firing pattern, and
 * skillClasses maps ids to the finished classes. An activation runs through skillActive, and
 * shootBullet then releases the bullets through fire. Subclasses that call super.shootBullet leave
 * the counting to the base class. The others count shootCount down or read it once, and must clear
 * shooting themselves, or the activation would not end.
 */
import { MathUtils, type XY } from '../../../core/random/MathUtils';
import { SurviveUtils } from '../SurviveUtils';
import {
  BeThunderstruckBullet,
  LightningArrayBullet,
  LightningInPalmBullet,
  LightningMarblesBullet,
  SurviveContinuedFireBullet,
  SurviveContinuedFireEnemyBullet,
  SurviveEnemyBullet_20003,
  SurviveFireBallBullet,
  SurviveFireBallEnemyBullet,
  SurviveIceBallBullet,
  SurviveIceBallEnemyBullet,
  SurviveIceFlakeBullet,
  SurviveIceFlowerBullet,
  SurviveIceMagicCircleBullet,
  SurviveIceMagicCircleEnemyBullet,
  SurviveLightningArrayEnemyBullet,
  SurviveLightningInPalmEnemyBullet,
  SurviveLightningMarblesEnemy1Bullet,
  SurviveLightningMarblesEnemy2Bullet,
  SurviveLightningMarblesEnemy3Bullet,
  SurviveMeteoriteBullet,
  SurviveMeteoriteEnemyBullet,
  SurviveRoundFireBullet,
  SurviveSkill_Fire_104_Bullet,
} from './bullets';
import type { SurviveBulletEntityBase } from './SurviveBulletEntityBase';
import { type BulletClass, SurviveSkill } from './SurviveSkill';

/**
 * The factories return classes, not instances. Each call makes a new class, so 116 and 122 share
 * one class while 1003 and 1010 get two separate ones with the same behaviour.
 */
type SkillClass = typeof SurviveSkill;

/**
 * Shared by all line skills as the initial value and by ringSkill as the centre of rotation, so
 * nothing may write to its coordinates.
 */
const ORIGIN: XY = { x: 0, y: 0 };

/** A point at a distance of up to `spread` px. */
const near = ({ x, y }: XY, spread: number): XY => ({
  x: x + MathUtils.limit(-spread, spread),
  y: y + MathUtils.limit(-spread, spread),
});

/** One bullet per shot, starting at the owner. */
const aimedSkill = (Bullet: BulletClass, { needsTarget = false } = {}): SkillClass =>
  class extends SurviveSkill {
    protected override shootBullet(): void {
      super.shootBullet();
      if (!needsTarget || this.owner.NearestEnemy) this.fire(Bullet);
    }
  };

/** One bullet per shot, at or near a target. Does nothing without a target. */
const placedSkill = (Bullet: BulletClass, spread = 0): SkillClass =>
  class extends SurviveSkill {
    protected override shootBullet(): void {
      super.shootBullet();
      const target = this.owner.NearestEnemy;
      if (target?.alive) this.fire(Bullet, near(target, spread));
    }
  };

/** Bullets that circle around the owner at equal distances, as many as the skill has. */
const roundSkill = (Bullet: BulletClass): SkillClass =>
  class extends SurviveSkill {
    private bullets: SurviveBulletEntityBase[] = [];

    /**
     * The sound is played here and not in resetCircleFireBullet, because an upgrade runs that
     * method too and should stay silent.
     */
    protected override skillActive(): void {
      this.playSound();
      this.resetCircleFireBullet();
    }
    /**
     * An active ring takes over the new attributes and bullet count at once. Before the first
     * activation there is nothing to rebuild.
     */
    override upgradeSkill(): void {
      if (this.isActivated) this.resetCircleFireBullet();
    }
    /**
     * Living bullets are kept and get fresh attributes, and new ones fill the ring up to
     * shootCount. The angles are then spread anew from the first bullet: with three bullets and
     * the first at 40, they become 40, 160 and 280. super.skillActive is the method of the base
     * class, so the override above does not run again. shooting is cleared because the bullets are
     * created here and not in shootBullet.
     */
    private resetCircleFireBullet(): void {
      super.skillActive();
      this.shooting = false;
      this.bullets = this.bullets.filter(({ alive }) => alive);
      for (const bullet of this.bullets) bullet.initAttr(this.GetBulletAttr());
      while (this.bullets.length < this.shootCount) this.bullets.push(this.fire(Bullet));
      const first = this.bullets[0]?.angle ?? 0;
      for (const [i, bullet] of this.bullets.entries()) bullet.angle = first + (360 / this.bullets.length) * i;
    }
  };

const STEP = 80;
const STEP_TIME = 300;

/** Bullets one after the other on a line that leads away from the owner. The cooldown begins with the last one. */
const lineSkill = (Bullet: BulletClass, soundOnce: boolean): SkillClass =>
  class extends SurviveSkill {
    private start = ORIGIN;
    private way = ORIGIN;
    private steps = 0;

    protected override skillActive(): void {
      // With a short cooldown, the next line could begin before this one has ended.
      if (this.shooting) return;
      // Start and direction are fixed now for the whole line, so it stays straight even if the
      // owner or the enemy moves in the meantime. Without an enemy it follows the facing
      // direction.
      super.skillActive();
      const { owner } = this;
      this.start = owner.getEntityPosition();
      this.way = owner.NearestEnemy
        ? SurviveUtils.XYNormalize(SurviveUtils.XYSub(owner.NearestEnemy, owner))
        : owner.facingDir;
      this.steps = 0;
    }
    protected override shootBullet(): void {
      // Has to run before steps is raised: steps is still 0 for the first bullet, which is how
      // soundOnce limits the sound to one per line.
      if (!soundOnce || !this.steps) this.playSound();
      this.shootTimer = STEP_TIME;
      // The first bullet already lies one step away from the start. With way 0.6/0.8, the second
      // one has far = 160 and lands at 96/128 from the start.
      const far = ++this.steps * STEP;
      this.fire(Bullet, { x: this.start.x + this.way.x * far, y: this.start.y + this.way.y * far });
      // The count is lowered after firing, so a shootCount of 0 still gives one bullet, just like
      // 1.
      if (--this.shootCount > 0) return;
      this.shooting = false;
      this.timer = this.getRealSkillCd();
    }
  };

/** One bullet per frame, each in another direction. */
const scatterSkill = (Bullet: BulletClass): SkillClass =>
  class extends SurviveSkill {
    protected override shootBullet(): void {
      // Two random parts between -1 and 1 are brought to length 1, so the direction does not
      // influence the speed. The third argument is a new object, not the shared ORIGIN.
      const way = MathUtils.Normalize(MathUtils.limit(-1, 1), MathUtils.limit(-1, 1), { x: 0, y: 0 });
      this.fire(Bullet, null, way);
      if (--this.shootCount > 0) return;
      this.shooting = false;
      this.playSound();
    }
  };

// ---- of the player

export const SurviveFireBallSkill = aimedSkill(SurviveFireBallBullet, { needsTarget: true });
export const SurviveIceBallSkill = aimedSkill(SurviveIceBallBullet);
export const SurviveContinuedFireSkill = aimedSkill(SurviveContinuedFireBullet);
export const SurviveIceMagicCircleSkill = aimedSkill(SurviveIceMagicCircleBullet);
/**
 * The spread counts for each axis: with 60, the flower appears up to 60 px to the left or right of
 * the target and up to 60 px above or below it.
 */
export const SurviveIceFlowerSkill = placedSkill(SurviveIceFlowerBullet, 60);
export const SurviveMeteoriteSkill = placedSkill(SurviveMeteoriteBullet, 160);
export const SurviveLightningArraySkill = placedSkill(LightningArrayBullet, 90);
export const SurviveRoundFireSkill = roundSkill(SurviveRoundFireBullet);
export const SurviveSkill_Fire_104 = roundSkill(SurviveSkill_Fire_104_Bullet);
export const SurviveLightningInPalmSkill = lineSkill(LightningInPalmBullet, true);

const ABOVE = 150;

/** Three ice flakes that circle around the owner and fly out. */
export class SurviveIceFlakeSkill extends SurviveSkill {
  /**
   * Always fires three flakes, whatever shootCount says. The first starts 150 px above the owner,
   * the other two about 130 px to the sides and 75 px below.
   */
  protected override shootBullet(): void {
    const { x, y } = this.owner;
    for (const angle of [0, 120, 240])
      this.fire(SurviveIceFlakeBullet, SurviveUtils.RotatePoint({ x, y: y - ABOVE }, { x, y }, angle));
    super.shootBullet();
  }
}

/** Marbles that fly out from the owner in a spiral. */
export class SurviveLightningMarblesSkill extends SurviveSkill {
  protected override shootBullet(): void {
    super.shootBullet();
    const { x, y } = this.owner;
    // The marble starts on a circle around the owner at a random angle. STEP serves as the radius
    // here, so changing it for the line skills also moves this start.
    this.fire(LightningMarblesBullet, SurviveUtils.RotatePoint({ x, y: y - STEP }, { x, y }, Math.random() * 360));
  }
}

/** Lightning strikes the target, once a frame. */
export class SurviveBeThunderstruckSkill extends SurviveSkill {
  protected override shootBullet(): void {
    const target = this.owner.NearestEnemy;
    // Leaves shootCount and shooting as they are, so the remaining strikes wait for the next
    // living target. The target is read anew each time and may change between strikes.
    if (!target?.alive) return;
    if (this.shootCount > 0) {
      this.shootCount--;
      this.fire(BeThunderstruckBullet, target.getEntityPosition());
    } else {
      // Reached one call after the last strike: with a shootCount of 3, three calls strike and the
      // fourth ends the activation with the sound.
      this.shooting = false;
      this.playSound();
    }
  }
}

// ---- of enemies

const ringSkill = (Bullet: BulletClass): SkillClass =>
  class extends SurviveSkill {
    protected override shootBullet(): void {
      // All bullets leave in a single call, evenly spread: 8 bullets are 45 degrees apart,
      // beginning with up. With a count of 0 the loop is skipped, so nothing is divided by zero.
      const count = this.shootCount;
      for (let i = 0; i < count; i++)
        this.fire(Bullet, null, SurviveUtils.RotatePoint(SurviveUtils.DirUp, ORIGIN, (360 / count) * i));
      this.shooting = false;
      this.playSound();
    }
  };

/** Creates the class of a skill by its id. Skills without an entry only change attributes, or do nothing by themselves. */
export const skillClasses: Record<number, SkillClass> = {
  1: aimedSkill(SurviveFireBallEnemyBullet),
  104: SurviveSkill_Fire_104,
  105: SurviveRoundFireSkill,
  108: SurviveLightningMarblesSkill,
  111: SurviveIceBallSkill,
  114: SurviveIceFlowerSkill,
  115: SurviveIceMagicCircleSkill,
  116: SurviveFireBallSkill,
  119: SurviveLightningArraySkill,
  121: SurviveContinuedFireSkill,
  122: SurviveFireBallSkill,
  123: SurviveMeteoriteSkill,
  124: SurviveBeThunderstruckSkill,
  151: SurviveIceFlakeSkill,
  154: SurviveLightningInPalmSkill,
  1001: scatterSkill(SurviveLightningMarblesEnemy1Bullet),
  1002: lineSkill(SurviveLightningInPalmEnemyBullet, false),
  1003: aimedSkill(SurviveContinuedFireEnemyBullet),
  1004: aimedSkill(SurviveIceMagicCircleEnemyBullet),
  1005: scatterSkill(SurviveLightningMarblesEnemy2Bullet),
  1006: placedSkill(SurviveMeteoriteEnemyBullet),
  1007: placedSkill(SurviveLightningArrayEnemyBullet, 150),
  1008: scatterSkill(SurviveLightningMarblesEnemy3Bullet),
  1009: aimedSkill(SurviveFireBallEnemyBullet),
  1010: aimedSkill(SurviveContinuedFireEnemyBullet),
  1011: aimedSkill(SurviveIceBallEnemyBullet),
  1012: placedSkill(SurviveMeteoriteEnemyBullet, 250),
  1013: lineSkill(SurviveLightningInPalmEnemyBullet, false),
  20001: ringSkill(SurviveLightningMarblesEnemy1Bullet),
  20002: placedSkill(SurviveMeteoriteEnemyBullet, 120),
  20003: aimedSkill(SurviveEnemyBullet_20003),
};
