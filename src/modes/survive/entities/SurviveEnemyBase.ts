/*
 * Sets up an enemy from its monster row and the current wave, steers it towards the nearest
 * target, animates its figure and deals contact damage. init runs again when an enemy is reused,
 * so it resets the timers and replaces values of the earlier life. In each frame the timers
 * advance, the direction is renewed at intervals and the figure bounces. Death returns the boss's
 * bar, leaves a drop and adds to the score through the battle manager.
 */
import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import type { XY } from '../../../core/random/MathUtils';
import { Container, Event, Image } from '../../../engine';
import { SurviveBattleManager } from '../SurviveBattleManager';
import { Bits, SurviveAttributeType as Type } from '../SurviveConst';
import type { SurviveMonsterRow } from '../tables';
import { EntityState, EntityType, type SurviveEntityBase } from './SurviveEntityBase';
import { SurviveUnitEntityBase } from './SurviveUnitEntityBase';
import type { SurviveEnemyStateBar } from './stateBars';

/** Id of the skill that makes enemies stronger from wave to wave. */
const STRENGTH = 10001;
const FEET = 40;
/** A collision category that no enemy has, so that enemies push each other. */
const NOBODY = 4096;

/** Shapes of a bouncing figure: duration in ms, then width and height at the end. */
const BOUNCE = [
  [200, 0.98, 1.04],
  [200, 1.07, 0.91],
  [133, 1, 1],
] as const;
/**
 * Sum of the durations above: 200 + 200 + 133. It must change with them, or the bounce jumps or
 * stops early.
 */
const BOUNCE_TIME = 533;

/** An enemy that follows the player and hurts him on contact. */
export class SurviveEnemyBase extends SurviveUnitEntityBase {
  /**
   * The battle manager reads isBoss from here and holds back the next wave while a boss is on the
   * field.
   */
  config: SurviveMonsterRow | undefined;
  private followTimer = 0;
  private isPassedFirstFollow = false;
  /**
   * Time in ms until a lasting contact hurts again.
   */
  private colliderTimer = 0;
  private bounceTime = 0;
  /**
   * Carries the size from the table, while the model inside carries the bounce and the mirroring.
   * Neither scale overwrites the other.
   */
  private readonly modelGr = this.addChild(new Container());
  private readonly model = this.modelGr.addChild(new Image());
  private stateBar: SurviveEnemyStateBar | null = null;

  protected override onEntityCreate(): void {
    // The size of the picture may change once it has loaded, so the anchor is set again then.
    this.model.addEventListener(Event.COMPLETE, this.standOnFeet, this);
  }

  override get entityType(): EntityType {
    return EntityType.Enemy;
  }
  override get bodySpriteColor(): number {
    return 0x00ff00;
  }
  override get physics_catagory(): number {
    return Bits.Enemy;
  }
  override get physics_mask(): number {
    return Bits.Enemy | Bits.Player | Bits.PlayerBullet;
  }
  override get physics_senser_mask(): number {
    return NOBODY;
  }
  protected get tinted(): Image {
    return this.model;
  }

  override init(position: XY, monsterId?: number): void {
    const row = monsterId ? GameModules.Config.SurviveMonsterConfig?.[monsterId] : undefined;
    // Without a known monster id the enemy keeps the config it had before.
    if (row) this.setUp(row);
    super.init(position);
    this.modelGr.rotation = this.followTimer = this.colliderTimer = 0;
    this.isPassedFirstFollow = false;
  }

  private setUp(row: SurviveMonsterRow): void {
    // Taken from the wave that is current when the enemy appears. With hp 200 and hpRatio 150 it
    // starts with 300; without a wave the ratio is 100.
    const { hpRatio = 100, attackRatio = 0 } = SurviveBattleManager.ins().getCurrentWaveConfig() ?? {};
    this.createEntity(row);
    this.setBodyRadius(row.collisionRadius);
    this.config = row;
    const values: [Type, number][] = [
      [Type.MaxHealth, (row.hp * hpRatio) / 100],
      [Type.MoveSpeed, row.moveSp],
      [Type.Dodge, row.dodge],
      [Type.CollideCd, row.colliderCd],
      [Type.FollowCd, row.followCd],
      [Type.Damage, row.atk],
      [Type.AnimaDrop, GameModules.Config.SurviveAnimaConfig?.[row.animaId]?.magicValue ?? 0],
    ];
    this.setAttributes(
      values.map(([type]) => type),
      values.map(([, value]) => value),
    );
    // The wave's attackRatio is passed as the level of the strength skill. The list is a new
    // array, so the table row stays unchanged.
    const skills = [...row.skillId, { id: STRENGTH, lv: attackRatio }];
    this.setSkills(
      skills.map(({ id }) => id),
      skills.map(({ lv }) => lv),
    );
  }

  private createEntity({ sizeScale, resId, isBoss }: SurviveMonsterRow): void {
    const { entityLayer } = SurviveBattleManager.ins();
    const size = sizeScale * SurviveBattleManager.globalScale;
    this.modelGr.scaleX = this.modelGr.scaleY = size;
    this.modelGr.y = FEET;
    this.model.source = resId;
    this.standOnFeet();
    // A random start keeps enemies of one wave from bouncing in step.
    this.bounceTime = Math.random() * BOUNCE_TIME;
    // A bar left from an earlier use goes back before a new one is taken, since the field can hold
    // just one.
    if (this.stateBar) entityLayer.putEnemyStateBar(this.stateBar);
    this.stateBar = isBoss ? entityLayer.getEnemyStateBar(this) : null;
    this.stateBar?.refreshHpBar(100);
  }

  private standOnFeet(): void {
    // The anchor is the middle of the lower edge, so the bounce stretches the figure from its
    // feet.
    this.model.anchorOffsetX = this.model.width / 2;
    this.model.anchorOffsetY = this.model.height;
  }

  // ---- frames

  protected override checkState(): void {
    this.changeState(this.nearestEnemy ? EntityState.Active : EntityState.Idle);
  }

  override changeState(state: EntityState): boolean {
    if (!super.changeState(state)) return false;
    if (state === EntityState.Idle) this.stand();
    return true;
  }

  /** Updates the direction only at intervals. */
  protected override calculateDirection(ms: number): void {
    this.followTimer += ms;
    // The first call passes at once. With followCd 500 and frames of 100 ms, the next update comes
    // five calls later; until then the enemy keeps its old course.
    if (this.isPassedFirstFollow && this.followTimer < (this.config?.followCd ?? 0)) return;
    this.isPassedFirstFollow = true;
    this.followTimer = 0;
    if (this.state === EntityState.Active && this.nearestEnemy?.body && this.body) {
      const [dx, dy] = [this.nearestEnemy.body.m_x - this.body.m_x, this.nearestEnemy.body.m_y - this.body.m_y];
      const distance = Math.sqrt(dx * dx + dy * dy);
      // At distance zero a division would give NaN, so a fixed direction is used.
      this.direction = distance ? { x: dx / distance, y: dy / distance } : { x: 1, y: 0 };
    }
    super.calculateDirection(ms);
  }

  protected override onUpdate(ms: number): boolean {
    super.onUpdate(ms);
    if (this.colliderTimer > 0) this.colliderTimer -= ms;
    this.bounce(ms);
    return true;
  }

  private bounce(ms: number): void {
    const { model } = this;
    // The remainder stays below BOUNCE_TIME, so the loop finds a phase even after a very long
    // frame.
    this.bounceTime = (this.bounceTime + ms) % BOUNCE_TIME;
    let time = this.bounceTime;
    let [width, height] = [1, 1];
    for (const [length, wide, high] of BOUNCE) {
      if (time < length) {
        // At 300 ms the second phase is half over: the width is 0.98 + 0.09 * 100 / 200 = 1.025. A
        // negative scale mirrors a figure that faces left.
        model.scaleX = (width + ((wide - width) * time) / length) * (this.facingDir.x < 0 ? -1 : 1);
        model.scaleY = height + ((high - height) * time) / length;
        return;
      }
      time -= length;
      [width, height] = [wide, high];
    }
  }

  // ---- fight

  private hurt(other: SurviveEntityBase): void {
    if (!this.alive || other.entityType !== EntityType.Player) return;
    // Restarted by each hit, so a lasting contact hurts once per CollideCd.
    this.colliderTimer = this.attributeOf(Type.CollideCd);
    (other as SurviveUnitEntityBase).takeDamage(this.attributeOf(Type.Damage), false);
  }
  /**
   * A new contact hurts at once, even if the timer of an earlier one is still running.
   */
  override onContactBegin(other: SurviveEntityBase): void {
    this.hurt(other);
  }
  override onContactStay(other: SurviveEntityBase): void {
    if (this.colliderTimer <= 0) this.hurt(other);
  }

  protected override updateHpBar(): void {
    this.stateBar?.refreshHpBar((this.curHp / this.maxHp) * 100);
  }

  override dead(): void {
    // Leaves before the drop and the score if the enemy is not alive.
    if (!this.alive) return;
    super.dead();
    const manager = SurviveBattleManager.ins();
    const { entityLayer } = manager;
    if (this.stateBar) entityLayer.putEnemyStateBar(this.stateBar);
    // Cleared so that createEntity does not return the same bar a second time.
    this.stateBar = null;
    if (!this.config) return;
    const { animaId, isBoss, id, score } = this.config;
    // The player's AnimaDrop is a percentage: with 20, an enemy worth 10 drops 12.
    const bonus = 1 + (entityLayer.getPlayer()?.attributeOf(Type.AnimaDrop) ?? 0) / 100;
    entityLayer.CreateProp(this.getEntityPosition(), animaId, this.attributeOf(Type.AnimaDrop) * bonus);
    if (isBoss) {
      dispatch(MessageDef.SURVIVE_BATTLE_PROGRESSBAR_BOSS_DEAD, id);
      // Called after CreateProp, so that the boss's own drop can be collected with the others.
      manager.pickAllProp();
    }
    manager.addScore(score);
  }
}
