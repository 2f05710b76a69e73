/*
 * Runs a soldier as a small state machine that walks, fights and waits. An update first lets the
 * base class work, then refreshes the target ids, then passes control to the handler of the
 * current state. Walking into range brakes and leads to the attack state, a finished attack leads
 * to idle, and idle leads back to attack once the interval has passed, or to walking when no
 * target is left. Hits are delayed actions timed by the show config, so the fight also runs
 * without a model.
 */
import { TimerManager } from '../../../../core/timers/TimerManager';
import { ATTACK, Attr, DoubleTowerConst, IDLE, MOVE } from '../../constants';
import { DoubleTowerTimesShield } from '../halos/shields';
import type { DamageResult } from '../rules';
import type { Point, SoldierModel } from '../show';
import { Trigger } from '../skills/triggers';
import { DoubleTowerBaseEntity } from './DoubleTowerBaseEntity';
import type { SoldierRecord } from './records';

const [STRIKES, SHOOTS] = [1, 2];
/**
 * The speed is in px per 20 ms, and path type 2 makes the bullet fly along a curve.
 */
const [BULLET_SPEED, BULLET_PATH] = [9, 2];
/** Maximum horizontal distance in px between a soldier and the centre of his lane. */
const SCATTER = 20;

/** Moves along his lane and attacks enemies within his range. */
export class DoubleTowerSoldierEntity<Data extends SoldierRecord = SoldierRecord> extends DoubleTowerBaseEntity<Data> {
  /**
   * `declare` only narrows the type. A real field could be initialised after the base constructor
   * and wipe a model that was set there.
   */
  declare model?: SoldierModel;
  protected override readonly bodyHeight = 36;
  IsSummon = false;
  protected nowTargets: number[] = [];
  private isPlayAttack = false;
  private isBraking = false;
  /** Number of frames since the last attack. */
  private nowAttackInterval = 0;
  private offset = 0;
  private _timesShield?: DoubleTowerTimesShield;

  get moveType(): number {
    return this.data.moveType;
  }
  get timesShield(): DoubleTowerTimesShield | undefined {
    return this._timesShield;
  }
  GetMoveType(): number {
    return this.data.moveType;
  }

  protected override createModel(): void {
    this.showConfig = this.battle.tables.DoubleTowerShowConfig?.[this.data.modelId] ?? this.showConfig;
    this.model = this.battle.show?.soldier(this, this.showConfig);
  }

  override Init(): void {
    super.Init();
    // The counter starts full because the end of an attack subtracts one interval: 60 - 60 leaves
    // 0, and the first wait counts from there.
    this.nowAttackInterval = this.GetFinalAttr(Attr.AttackInterval);
    this.SetBasicMaxHp(this.GetFinalAttr(Attr.MaxHp));
    this.SetNowHp(this.GetFinalAttr(Attr.MaxHp), 0);
    this.ChangeState(MOVE);
  }

  override onAddToEntityMgr(): void {
    this._timesShield = new DoubleTowerTimesShield(this);
    super.onAddToEntityMgr();
  }

  /**
   * Draws a new sideways offset for each given point and keeps it, because `Die` picks the
   * direction of the death animation by its sign.
   */
  override SetPos(point: Point | undefined): void {
    if (point) this.offset = this.battle.data.Random(-SCATTER, SCATTER + 1);
    super.SetPos(point && { x: point.x + this.offset, y: point.y });
  }

  override CalculateAttr(id: number): number {
    return super.CalculateAttr(id) + (id === Attr.Attack ? this.attackByChariot() : 0);
  }

  /**
   * Entering ATTACK returns early, so `isBraking` survives and the stopping animation goes on.
   * `OnAttack` starts the attack animation later. The other states clear both flags, so the next
   * attack can begin.
   */
  override ChangeState(state: number): void {
    if (this.isDie || this.fsmState === state) return;
    this.fsmState = state;
    if (state === ATTACK) return;
    this.isPlayAttack = this.isBraking = false;
    if (state === IDLE) this.model?.SetIdleAnimation();
    else this.model?.SetMoveAnimation();
  }

  override Update(frames: number, ms: number): void {
    super.Update(frames, ms);
    // Work in the base class, such as poison, can kill the unit, and a dead unit must not search
    // or act.
    if (this.isDie) return;
    this.SearchTargets();
    if (this.fsmState === IDLE) this.OnIdle(frames);
    else if (this.fsmState === MOVE) this.OnMove(frames, ms);
    else this.OnAttack(frames);
  }

  SearchTargets(): void {
    const { attackRange, searchType } = this.data;
    const target = this.battle.entities.SearchClosestTarget(this, attackRange, this.camp, searchType);
    this.nowTargets = target === undefined ? [] : [target];
  }

  override OnIdle(frames: number): void {
    if (!this.nowTargets.length) {
      this.ChangeState(MOVE);
      return;
    }
    // Only idle frames count. A soldier that leaves idle at 30 of 60 and walks up to a new target
    // attacks at once, ends that attack at -30 and then waits 90 frames.
    this.nowAttackInterval += frames;
    if (this.nowAttackInterval >= this.GetFinalAttr(Attr.AttackInterval)) this.ChangeState(ATTACK);
  }

  override OnMove(frames: number, _ms: number): void {
    if (this.nowTargets.length) {
      this.isBraking = true;
      this.model?.SetAnimation(0, 'm_move_1', false);
      // Show rows count 30 frames per second and the battle 60, hence the factor 2 here and in the
      // other show times.
      this.addAction(2 * this.showConfig.moveStopEnd, () => {
        this.isBraking = false;
      });
      this.ChangeState(ATTACK);
      return;
    }
    this.walk(this.GetFinalAttr(Attr.MoveSpeed) * frames);
  }

  /**
   * `modelDir` is 1 for side 1, which walks towards smaller y, and -1 for side 2. A negative
   * distance walks backwards, as `Repel` needs.
   */
  private walk(distance: number): void {
    this.y -= this.modelDir * distance;
    this.showPos();
    this.model?.OnMove(distance);
  }

  override OnAttack(_frames: number): void {
    if (this.isBraking) return;
    if (!this.nowTargets.length) {
      this.ChangeState(MOVE);
      return;
    }
    if (this.isPlayAttack) return;
    this.isPlayAttack = true;
    // Base interval divided by final interval: 60 / 48 plays the animation 1.25 times as fast, and
    // both delays below shrink by the same factor. A result of 0 or NaN becomes 1.
    const speed = this.GetAttr(Attr.AttackInterval) / this.GetFinalAttr(Attr.AttackInterval) || 1;
    this.model?.SetAttackAnimation(speed);
    const { onAttack, attackEnd } = this.showConfig;
    this.addAction((2 * onAttack) / speed, () => this.hit());
    this.addAction((2 * attackEnd) / speed, () => {
      this.model?.SetAnimTimeScale(1);
      this.isPlayAttack = false;
      this.ChangeState(IDLE);
      this.nowAttackInterval -= this.GetFinalAttr(Attr.AttackInterval);
    });
  }

  /**
   * Uses the targets known when the blow lands, not those at the start of the animation. The
   * attack triggers run first, so attribute changes they make can count for this blow.
   */
  private hit(): void {
    this.CheckTriggerBuff(Trigger.OnAttack, this.nowTargets);
    for (const id of this.nowTargets) {
      const target = this.battle.entities.GetEntityById(id);
      if (!target || target.IsDie) return;
      if (this.data.attackModeType === STRIKES) this.strike(target);
      else if (this.data.attackModeType === SHOOTS) this.shoot(target);
    }
  }

  private strike(target: DoubleTowerBaseEntity): void {
    const labelX = this.isChariot(target) ? this.x : undefined;
    this.battle.effects.AssignDamageToTargetEntity(
      this.GetSnapshotData(),
      target,
      this.GetFinalAttr(Attr.Attack),
      false,
      true,
      true,
      true,
      labelX,
    );
  }

  private isChariot(entity: DoubleTowerBaseEntity): boolean {
    return entity === this.battle.entities.GetChariotEntity(entity.GetCamp());
  }

  private shoot(target: DoubleTowerBaseEntity): void {
    const { bullets, entities, effects } = this.battle;
    const { projectileRes, projectileHitRes, resScale } = this.data;
    const at = target.GetHitPoint();
    bullets.CreateTrackTargetBullet({
      id: bullets.GetHandle(),
      ownerId: this.Id,
      camp: this.camp,
      type: BULLET_PATH,
      pos: this.GetHitPoint(),
      // A chariot is hit directly in front of the attacker.
      targetPos: this.isChariot(target) ? { x: this.x, y: at.y } : at,
      speed: BULLET_SPEED,
      targetIds: [target.Id],
      bulletResData: projectileRes ?? DoubleTowerConst.DefaultBulletRes,
      scale: resScale / 100,
      // Snapshot and attack value are read on impact, so changes to the shooter during the flight
      // count. The victim is looked up again by id because it may be gone by then.
      hitCallback: (id = -1) => {
        const victim = entities.GetEntityById(id);
        if (!victim) return;
        if (projectileHitRes && !victim.IsDie && !this.isChariot(victim))
          victim.model?.createEffSpine(
            projectileHitRes,
            1,
            undefined,
            victim.GetHitPoint(),
            'a_1',
            false,
            victim.ModelDir,
            1,
          );
        effects.AssignDamageToTargetEntity(this.GetSnapshotData(), victim, this.GetFinalAttr(Attr.Attack), false, true);
      },
    });
  }

  /**
   * The shield is asked only after `takes` has accepted the result, so refused damage uses up no
   * charge. One charge blocks one hit, however large.
   */
  override GetHurt(result: DamageResult, attackerId = -1): void {
    if (!this.takes(result) || this.tryBlockHurtByTimesShield(result)) return;
    this.reduceHp(result, attackerId);
    this.model?.HurtRed();
  }

  tryBlockHurtByTimesShield(result: DamageResult): boolean {
    if (!this._timesShield?.value) return false;
    this._timesShield.changeValue(-1);
    this.ShowHurtFloatLabel(result.resType, 1);
    return true;
  }

  /** Pushes him back, at most to the front of his chariot. */
  Repel(distance: number): void {
    // For side 1 with its spawn line at y 860, the limit is 860 - 80 = 780. A soldier at 700
    // pushed by 300 moves min(300, 80) = 80 px and stops at 780.
    const chariot = this.battle.entities.GetChariotEntity(this.camp);
    let pushed = distance;
    if (chariot) {
      const limit = chariot.spawnPos.y + this.modelDir * DoubleTowerConst.RepelThreshold;
      pushed = Math.min(distance, this.modelDir * (limit - this.y));
    }
    this.ChangeState(MOVE);
    this.walk(-pushed);
  }

  /** `isRewarded`: the enemy gets coins. False if the time of a summoned unit has ended. */
  override Die(isRewarded = true): void {
    const { rewards } = this.battle;
    if (isRewarded) {
      if (this.camp === 2 && this.data.money > 0) rewards.SpawnCoinModel(this.GetPos());
      rewards.AddCoin(this.oppositeCamp, this.data.money, true);
    }
    const { model } = this;
    if (model) {
      model.SetDieAnimation(this.offset >= 0 ? 1 : -1);
      TimerManager.ins().doFrame(2 * this.showConfig.dieEnd, 1, model.Release, model);
    }
    super.Die(false);
  }

  override GetTargetDistSqr(from: Point): number {
    return (from.x - this.x) ** 2 + (from.y - this.y) ** 2;
  }

  /**
   * The mask comes from the searcher, the bit from this unit. Search type 1 against move type 2
   * gives 1 & 2 = 0, so the unit is not found. Unknown search types find nobody.
   */
  override CheckTargetCanBeSearch(searchType: number): boolean {
    const mask = DoubleTowerConst.SoldierSearchDic[searchType] ?? 0;
    return (mask & (1 << (this.data.moveType - 1))) !== 0;
  }
}
