/*
 * Runs the entities of a battle around one physics world. `init` must come first, because it
 * builds the world and starts the player at once. Other entities are queued: `createEntity` hands
 * out a pooled object, and a later `onUpdate` starts it and files it in the list and display group
 * of its type. Removal is queued as well and undoes this filing before the object returns to the
 * pool. `onUpdate` steps the physics, works off both queues, and then moves distant enemies and
 * picks targets. Bars and damage numbers are pooled too, but appear without a queue.
 */
import { GameModules } from '../../../core/modules/GameModules';
import type { XY } from '../../../core/random/MathUtils';
import { StageUtils } from '../../../core/stage/StageUtils';
import { Component, type Container, Ease, Tween } from '../../../engine';
import type { SurvivePhysicsContact } from '../physics/SurvivePhysicsContact';
import { SurvivePhysicsWorld } from '../physics/SurvivePhysicsWorld';
import { SurviveObjectPool } from '../SurviveObjectPool';
import type { SurviveBulletEntityBase } from '../skills/SurviveBulletEntityBase';
import { SurviveEffectEntity } from './SurviveEffectEntity';
import { SurviveEnemyBase } from './SurviveEnemyBase';
import { EntityType, type SurviveEntityBase } from './SurviveEntityBase';
import { SurviveFallProp } from './SurviveFallProp';
import { FloatType, SurviveFloatLabel } from './SurviveFloatLabel';
import { SurvivePlayerEntity } from './SurvivePlayerEntity';
import type { SurviveUnitEntityBase } from './SurviveUnitEntityBase';
import { SurviveEnemyStateBar, SurvivePlayerStateBar } from './stateBars';

/** Maximum number of entities that begin in one frame, so that a large wave does not stop the game. */
const ENTITY_CREATE_LIMIT_PERFRAME = 15;
/** Enemies farther away in px appear again at the edge of the screen. */
const FAR = 2000;
const JITTER = 200;
const [SCREEN_WIDTH, SCREEN_HEIGHT] = [720, 1280];
const AHEAD = 400;
const LABEL_SCALE = 0.5;
/** Number of frames between two updates of the drawing order, in which near enemies cover far ones. */
const DEPTH_EVERY = 12;
/**
 * Smaller y comes first, so enemies lower on the screen are drawn later and cover those above.
 */
const byDepth = (a: XY, b: XY): number => a.y - b.y;
/** Maximum number of visible damage numbers. Above it, only special ones are added. */
const MOST_LABELS = 40;

interface Target<Entity extends SurviveEntityBase> {
  self: Entity;
  nearestEnemy: SurviveEntityBase | null;
  /** Squared distance in world units at which the target was chosen. */
  distSqr: number;
}

type EntityClass<Entity extends SurviveEntityBase> = new (world: SurvivePhysicsWorld) => Entity;

/** Informs both entities about a contact. */
class SurviveContactListener {
  BeginContact(contacts: readonly SurvivePhysicsContact[]): void {
    for (const { m_bodyA: a, m_bodyB: b } of contacts) {
      const [one, other] = [a.m_userData as SurviveEntityBase, b.m_userData as SurviveEntityBase];
      one.onContactBegin(other);
      other.onContactBegin(one);
    }
  }
  StayContact(contacts: readonly SurvivePhysicsContact[]): void {
    for (const { m_bodyA: a, m_bodyB: b } of contacts) {
      const [one, other] = [a.m_userData as SurviveEntityBase, b.m_userData as SurviveEntityBase];
      one.onContactStay(other);
      other.onContactStay(one);
    }
  }
  EndContact(contacts: readonly SurvivePhysicsContact[]): void {
    for (const { m_bodyA: a, m_bodyB: b } of contacts) {
      const [one, other] = [a.m_userData as SurviveEntityBase, b.m_userData as SurviveEntityBase];
      one.onContactEnd(other);
      other.onContactEnd(one);
    }
  }
}

export interface SurviveEntityLayer extends SurviveEntityLayerSkin {}
/** The battlefield: creates, moves and removes all entities, finds targets and shows numbers. */
export class SurviveEntityLayer extends Component {
  override touchEnabled = false;
  override touchChildren = false;
  world!: SurvivePhysicsWorld;
  private player: SurvivePlayerEntity | null = null;
  AllyList: Target<SurviveUnitEntityBase>[] = [];
  EnemyList: Target<SurviveEnemyBase>[] = [];
  BulletList: SurviveBulletEntityBase[] = [];
  RewardList: SurviveFallProp[] = [];
  private RewardCountWithId: Record<number, number> = {};
  private cachedNeedCreateEntity: { entity: SurviveEntityBase; position: XY; initParams: unknown[] }[] = [];
  private cachedNeedDestroyEntity: SurviveEntityBase[] = [];
  private readonly _enemyStateBarList: SurviveEnemyStateBar[] = [];
  private readonly _playerStateBarList: SurvivePlayerStateBar[] = [];
  /** Points on a ring around the screen where enemies appear. */
  private readonly enemyCreatePos: XY[] = [];
  /** Offset of the camera in px. */
  PointX = 0;
  PointY = 0;

  protected override childrenCreated(): void {
    super.childrenCreated();
    // Walks a grid of 5 × 5 points half a screen apart and keeps the 16 that lie outside columns
    // and rows 0 to 2. For a screen of 720 × 1280, x runs from -360 to 1080 and y from -640 to
    // 1920.
    for (let column = -1; column <= 3; column++)
      for (let row = -1; row <= 3; row++)
        if (column < 0 || column > 2 || row < 0 || row > 2)
          this.enemyCreatePos.push({ x: (SCREEN_WIDTH * column) / 2, y: (SCREEN_HEIGHT * row) / 2 });
  }

  // ---- battle

  init(): void {
    this.world = new SurvivePhysicsWorld(true);
    this.world.SetContactListener(new SurviveContactListener());
    this.AllyList = [];
    this.EnemyList = [];
    this.BulletList = [];
    this.RewardList = [];
    this.RewardCountWithId = {};
    this.cachedNeedCreateEntity = [];
    this.cachedNeedDestroyEntity = [];
    this._enemyStateBarList.length = this._playerStateBarList.length = 0;
    const player = SurviveObjectPool.ins().getObject(SurvivePlayerEntity, this.world);
    // Must be set before `$entityInit`, which creates the player's body in this world.
    player.world = this.world;
    this.player = player;
    this.playerGr.addChild(player);
    // The player skips the queue, so he has a body and is in `AllyList` before the first update.
    player.$entityInit({ x: StageUtils.WIDTH / 2, y: StageUtils.HEIGHT / 2 });
    this.AllyList.push({ self: player, nearestEnemy: null, distSqr: Number.MAX_VALUE });
  }

  /** Stops all tweens. */
  clear(): void {
    for (const label of this.textGr.children) Tween.removeTweens(label);
  }

  getPlayer(): SurvivePlayerEntity | null {
    return this.player;
  }

  onUpdate(ms: number, offsetX: number, offsetY: number): void {
    this.PointX = offsetX;
    this.PointY = offsetY;
    // `Step` takes seconds. Removals requested through `destryEntity` wait in their queue until
    // the step is over, so these bodies do not vanish in the middle of it.
    this.world.Step(ms / 1000);
    this.createQueued();
    this.destroyQueued();
    this.relocate();
    this.CalculateNearestEnemy();
    if (this.world.frame_count % DEPTH_EVERY === 0) this.enemyGr.sortChildren(byDepth);
    for (const bar of this._enemyStateBarList) bar.onUpdate();
    for (const bar of this._playerStateBarList) bar.onUpdate();
  }

  // ---- creation and removal of entities

  /** The entity is returned immediately, but begins in one of the next frames. */
  createEntity<Entity extends SurviveEntityBase>(
    Type: EntityClass<Entity>,
    position: XY,
    initParams: unknown[] = [],
  ): Entity {
    const entity = SurviveObjectPool.ins().getObject(Type, this.world);
    // Puts the entity into Init. It counts as alive from now on, but has no tick and is in no list
    // until `createQueued` reaches it.
    entity.$EntityCreate();
    this.cachedNeedCreateEntity.push({ entity, position, initParams });
    return entity;
  }

  destryEntity(entity: SurviveEntityBase): void {
    // A request for the player has no effect, so he stays on the battlefield and in `AllyList`
    // after his death.
    if (entity.entityType !== EntityType.Player) this.cachedNeedDestroyEntity.push(entity);
  }

  /**
   * The batch is taken out of the queue first, so entities queued by an `$entityInit` wait for a
   * later frame. With 40 waiting, 15, 15 and 10 start in three frames.
   */
  private createQueued(): void {
    for (const { entity, position, initParams } of this.cachedNeedCreateEntity.splice(
      0,
      ENTITY_CREATE_LIMIT_PERFRAME,
    )) {
      // Must run before `afterCreateEntity`: `addProp` sorts by the id of the drop, which is set
      // in its `init`.
      entity.$entityInit(position, ...initParams);
      this.afterCreateEntity(entity);
    }
  }

  private destroyQueued(): void {
    for (const entity of this.cachedNeedDestroyEntity.splice(0)) {
      // Lists and groups let go of the entity before it enters the pool, from where it may be
      // handed out again.
      this.beforeDestroyEntity(entity);
      entity.destroyEntity();
    }
  }

  private bulletGroup(bullet: SurviveBulletEntityBase): Container {
    const layer = GameModules.Config.SurviveSkillConfig?.[bullet.getBulletData().skillId]?.layer;
    // Values other than 1 and 3, including a skill without configuration, lead to `bulletGr2`.
    return layer === 1 ? this.bulletGr1 : layer === 3 ? this.bulletGr3 : this.bulletGr2;
  }

  private afterCreateEntity(entity: SurviveEntityBase): void {
    switch (entity.entityType) {
      case EntityType.Enemy:
        this.enemyGr.addChild(entity);
        this.EnemyList.push({ self: entity as SurviveEnemyBase, nearestEnemy: null, distSqr: Number.MAX_VALUE });
        break;
      case EntityType.Bullet:
        this.bulletGroup(entity as SurviveBulletEntityBase).addChild(entity);
        this.BulletList.push(entity as SurviveBulletEntityBase);
        break;
      case EntityType.Prop:
        this.addProp(entity as SurviveFallProp);
        break;
    }
  }

  /** Drops with a higher id lie above the others. */
  private addProp(prop: SurviveFallProp): void {
    const counts = this.RewardCountWithId;
    counts[prop.id] ??= 0;
    let index = 0;
    // Sums the drops with the same or a lower id, so the new one lands on top of its own kind.
    // With counts of 3 for id 1, 2 for id 2 and 4 for id 5, a drop with id 2 gets index 5, below
    // the four with id 5. This needs the counts to match the children of `rewardGr`, which is why
    // removal lowers them.
    for (const [id, count] of Object.entries(counts)) if (Number(id) <= prop.id) index += count;
    counts[prop.id]++;
    this.rewardGr.addChildAt(prop, index);
    this.RewardList.push(prop);
  }

  private beforeDestroyEntity(entity: SurviveEntityBase): void {
    entity.removeFromParent();
    switch (entity.entityType) {
      case EntityType.Enemy:
        this.EnemyList = this.EnemyList.filter(({ self }) => self !== entity);
        // Without this, an ally could keep aiming at an object that the pool has already handed
        // out again.
        for (const ally of this.AllyList) if (ally.nearestEnemy === entity) this.forget(ally);
        break;
      case EntityType.Bullet:
        this.BulletList = this.BulletList.filter((bullet) => bullet !== entity);
        break;
      case EntityType.Prop:
        this.RewardList = this.RewardList.filter((prop) => prop !== entity);
        this.RewardCountWithId[(entity as SurviveFallProp).id]--;
        break;
    }
  }

  // ---- enemies and drops

  private spawnPoint(): XY {
    const { x, y } = this.enemyCreatePos[Math.floor(Math.random() * this.enemyCreatePos.length)];
    // Ring points are screen positions, and subtracting the camera offset turns them into
    // battlefield positions. With x = -360 and `PointX` = -500, the result lies between 140 and
    // 340, while the left edge of the screen is at 500. The random shift of less than 200 px
    // cannot reach the screen, because each ring point is at least 360 px outside on one axis.
    return { x: x + Math.random() * JITTER - this.PointX, y: y + Math.random() * JITTER - this.PointY };
  }

  /** Enemies come in from outside the screen. */
  createEnemyWithRandomPosition(monsterId: number, count: number): void {
    for (let i = 0; i < count; i++) this.createEntity(SurviveEnemyBase, this.spawnPoint(), [monsterId]);
  }

  createBulletWithInfo<Bullet extends SurviveBulletEntityBase>(
    _skillId: number,
    Type: EntityClass<Bullet>,
    owner: SurviveUnitEntityBase,
    count: number,
    position: XY | null,
    ...params: unknown[]
  ): Bullet[] {
    // Without a given position, the owner's is read now and not when the bullets start, so a
    // queued bullet begins where the owner stood at the call. The owner becomes the first
    // parameter after the position in the bullet's `init`.
    return Array.from({ length: count }, () =>
      this.createEntity(Type, position ?? owner.getEntityPosition(), [owner, ...params]),
    );
  }

  CreateProp(position: XY, animaId: number, baseValue: number, addValue = 0, jump = true): void {
    this.createEntity(SurviveFallProp, position, [animaId, baseValue, addValue, jump]);
  }

  createEffect(name: string, scalePercent: number, { x, y }: XY): void {
    const effect = this.bulletGr3.addChild(SurviveObjectPool.ins().getObject(SurviveEffectEntity));
    effect.setPosition({ x, y });
    effect.init(name, scalePercent / 100);
  }

  // ---- targets

  /** Moves enemies that the player has left far behind to the edge of the screen. */
  private relocate(): void {
    const { player } = this;
    if (!player) return;
    for (const { self } of this.EnemyList) {
      const [dx, dy] = [self.x - player.x, self.y - player.y];
      // Compares squares to avoid a root. An enemy 1500 px away on both axes gives 4,500,000,
      // which is more than 4,000,000, so it is moved. Dying enemies stay where they are.
      if (!self.alive || dx * dx + dy * dy <= FAR * FAR) continue;
      const { x, y } = this.spawnPoint();
      self.setEntityPosition(x, y);
    }
  }

  private forget(target: Target<SurviveEntityBase>): void {
    target.nearestEnemy = null;
    target.distSqr = Number.MAX_VALUE;
    target.self.setNearestEnemy(null);
  }

  /** A target remains until another one comes closer than the distance at which it was chosen. */
  private CalculateNearestEnemy(): void {
    const aim = (target: Target<SurviveEntityBase>, other: SurviveEntityBase, distSqr: number): void => {
      // The stored distance does not grow when the target moves away. A living target chosen at 9
      // keeps its place at 25 against a rival at 16 and loses it only to one below 9. If the
      // target itself comes closer, say to 4, the limit falls to 4.
      if (target.nearestEnemy?.alive && target.distSqr <= distSqr) return;
      target.nearestEnemy = other;
      target.distSqr = distSqr;
      target.self.setNearestEnemy(other);
    };
    for (const ally of this.AllyList) {
      if (!ally.self.alive) {
        this.forget(ally);
        // Enemies would otherwise keep the dead ally as their target, since the loop over pairs
        // below is skipped for him.
        for (const enemy of this.EnemyList) this.forget(enemy);
        continue;
      }
      if (ally.nearestEnemy && !ally.nearestEnemy.alive) this.forget(ally);
      for (const enemy of this.EnemyList) {
        if (!enemy.self.alive || !enemy.self.body) {
          enemy.self.setNearestEnemy(null);
          continue;
        }
        const [a, b] = [ally.self.body!, enemy.self.body];
        const distSqr = (a.m_x - b.m_x) ** 2 + (a.m_y - b.m_y) ** 2;
        aim(ally, enemy.self, distSqr);
        aim(enemy, ally.self, distSqr);
      }
    }
  }

  seckillAllEnemy(): void {
    for (const { self } of [...this.EnemyList]) if (self.alive) self.seckill();
  }

  /** A point in front of the player. */
  getEnemyCreatePos(): XY {
    // Needs a player, so `init` must have run. Facing (0, -1) gives a point 400 px above him.
    const { x, y, facingDir } = this.player!;
    return { x: x + facingDir.x * AHEAD, y: y + facingDir.y * AHEAD };
  }

  GetCurrentEnemyCount(): number {
    return this.EnemyList.length;
  }
  GetCurrentBulletCount(): number {
    return this.BulletList.length;
  }
  GetCurrentRewardCount(): number {
    return this.RewardList.length;
  }

  // ---- bars

  private getBar<Bar extends SurviveEnemyStateBar | SurvivePlayerStateBar>(
    Type: new () => Bar,
    list: Bar[],
    unit: SurviveUnitEntityBase,
  ): Bar {
    const bar = this.barGr.addChild(SurviveObjectPool.ins().getObject(Type));
    bar.init(unit);
    list.push(bar);
    return bar;
  }
  private putBar<Bar extends SurviveEnemyStateBar | SurvivePlayerStateBar>(list: Bar[], bar: Bar): void {
    const at = list.indexOf(bar);
    // A bar outside the list is ignored. Otherwise a second call would put it into the pool twice,
    // and two units could share it.
    if (at < 0) return;
    list.splice(at, 1);
    bar.removeFromParent();
    SurviveObjectPool.ins().returnObject(bar);
  }
  /**
   * Arrow functions keep `this`, so these members can be handed out as plain callbacks.
   */
  getEnemyStateBar = (unit: SurviveUnitEntityBase): SurviveEnemyStateBar =>
    this.getBar(SurviveEnemyStateBar, this._enemyStateBarList, unit);
  putEnemyStateBar = (bar: SurviveEnemyStateBar): void => this.putBar(this._enemyStateBarList, bar);
  getPlayerStateBar = (unit: SurviveUnitEntityBase): SurvivePlayerStateBar =>
    this.getBar(SurvivePlayerStateBar, this._playerStateBarList, unit);
  putPlayerStateBar = (bar: SurvivePlayerStateBar): void => this.putBar(this._playerStateBarList, bar);

  // ---- numbers

  CreateFloatingCharacter(position: XY, value: number, type: FloatType): void {
    this.RunHurtLabel(value, type, position, LABEL_SCALE);
  }

  GetPopLabel(text: string, type: FloatType, x: number, y: number): SurviveFloatLabel {
    return this.textGr.addChild(SurviveObjectPool.ins().getObject(SurviveFloatLabel)).init(text, type, x, y);
  }

  RunHurtLabel(value: number, type: FloatType, { x, y }: XY, scale: number): void {
    if (type === FloatType.Normal && this.textGr.numChildren >= MOST_LABELS) return;
    const label = this.GetPopLabel(String(value), type, x, y);
    // A pooled label may still have the alpha of 0.3 with which `TweenType1` ends.
    Object.assign(label, { visible: true, alpha: 1, scaleX: scale, scaleY: scale });
    if (type === FloatType.Critical) this.TweenType2(label, scale);
    else this.TweenType1(label, scale);
  }

  TweenType1(label: SurviveFloatLabel, scale: number): void {
    // All heights count from the starting y. At scale 0.5 the label rises 40, 60 and then 80 px
    // within 450 ms and fades during the last 250 ms.
    const { y } = label;
    Tween.get(label, { override: true })
      .to({ y: y - 80 * scale, scaleX: scale, scaleY: scale, alpha: 1 }, 100)
      .to({ y: y - 120 * scale }, 100)
      .to({ y: y - 160 * scale, alpha: 0.3 }, 250, Ease.sineIn)
      .call(() => this.ClearFloatingCharacter(label));
  }

  /** Animation for the numbers of critical hits. */
  TweenType2(label: SurviveFloatLabel, scale: number): void {
    // At scale 0.5 the label rises 50 px while growing to 0.75, shrinks to 0.45, settles at 0.5
    // and has vanished after 950 ms in all.
    const { y } = label;
    const size = (share: number) => ({ scaleX: scale * share, scaleY: scale * share });
    Tween.get(label, { override: true })
      .to({ y: y - 100 * scale, ...size(1.5), alpha: 1 }, 100)
      .to(size(0.9), 200)
      .to(size(1), 200)
      .wait(100)
      .to(size(0), 350, Ease.sineIn)
      .call(() => this.ClearFloatingCharacter(label));
  }

  ClearFloatingCharacter(label: SurviveFloatLabel): void {
    label.clear();
    label.removeFromParent();
    SurviveObjectPool.ins().returnObject(label);
  }
}
