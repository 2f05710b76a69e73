/*
 * Holds what all units on the field share: position, attributes, HP, buffs, delayed actions and
 * reactions to battle events. An entity is constructed, set up by `Init`, and gets its buff
 * controller in `onAddToEntityMgr`. Attributes flow from base values through buffs to final values
 * with percentages, and are recalculated only when read after being marked dirty. Subclasses
 * decide in `GetHurt` how a hit is handled, with `takes` and `reduceHp` as building blocks. Lethal
 * damage leads through the death triggers to `Die`, which releases buffs and event handlers.
 */
import {
  Attr,
  type BattleEvent,
  type BattleEvents,
  type Camp,
  DoubleTowerConst,
  HERO,
  LabelType,
  otherCamp,
  PERCENT,
} from '../../constants';
import type { ShowRow } from '../../tables';
import { CRITICAL, type DamageResult, MISS } from '../rules';
import type { Model, Point } from '../show';
import type { DoubleTowerBuffBase } from '../skills/DoubleTowerBuffBase';
import { DoubleTowerBuffController } from '../skills/DoubleTowerBuffController';
import { Trigger } from '../skills/triggers';
import type { Battle } from '../step';
import type { EntityRecord } from './records';
import { DoubleTowerBaseEntitySnapshotData } from './snapshot';

/**
 * Effect type of the buffs that make `takes` refuse every hit.
 */
const IMMUNITY = 26;
const BAR_TIME = 500;
/**
 * Lower limit for the percentage factors of HP, attack and movement speed. However strong the
 * reductions are, a tenth of the value remains.
 */
const LEAST = 0.1;

/** Default values for figures without a table row. */
const SHOW: ShowRow = {
  id: 1,
  type: 2,
  res: 'dt_soldier_101',
  onAttack: 7,
  attackEnd: 16,
  moveEnd: 11,
  dieEnd: 41,
  moveStopEnd: 10,
  scale: 1,
  spScale: 1,
};

/** Base class of chariots, heroes, soldiers and summoned units. */
export abstract class DoubleTowerBaseEntity<Data extends EntityRecord = EntityRecord> {
  readonly camp: Camp;
  readonly oppositeCamp: Camp;
  readonly entityType: number;
  /** 1: faces up, -1: faces down. */
  readonly modelDir: 1 | -1;
  protected showConfig = SHOW;
  model?: Model;
  x = 0;
  y = 0;
  protected nowHp = 0;
  protected isDie = false;
  /** The entity is dying. Effects of its death cannot kill it again. */
  protected isDying = false;
  /**
   * Set by the first `Release`, so that a second one does nothing.
   */
  protected isRelease = false;
  /**
   * Base values without buffs. Whoever changes them must set `attrDirty`, or readers keep getting
   * the cached results.
   */
  protected readonly attrDict: Record<number, number> = {};
  /**
   * Base values plus buffs. Attributes that come to 0 are missing here, and so the getters fall
   * back to 0.
   */
  private cacheAttrDict: Record<number, number> = {};
  /**
   * The same attributes after percentages, which are what snapshots and the maximum HP use.
   */
  private cacheFinalAttrDict: Record<number, number> = {};
  private attrDirty = true;
  private actionQueue: { leftFrame: number; func: () => void }[] = [];
  protected buffController?: DoubleTowerBuffController;
  fsmState = -1;
  /** A summoning effect prolongs the hero's attack animation. */
  isForceAttacking = false;
  /**
   * Stays 0 until the setter assigns the real id.
   */
  private id = 0;

  constructor(
    protected readonly battle: Battle,
    protected readonly data: Data,
  ) {
    this.camp = data.camp;
    this.oppositeCamp = otherCamp(data.camp);
    this.entityType = data.type;
    this.modelDir = data.camp === 2 ? -1 : 1;
  }

  get Id(): number {
    return this.id;
  }
  set Id(id: number) {
    this.id = id;
    if (this.model) this.model.EntityId = id;
  }
  get IsDie(): boolean {
    return this.isDie;
  }
  get Data(): Data {
    return this.data;
  }
  get ModelDir(): number {
    return this.modelDir;
  }
  get ShowConfig(): ShowRow {
    return this.showConfig;
  }
  GetCamp(): Camp {
    return this.camp;
  }
  GetOppositeCamp(): Camp {
    return this.oppositeCamp;
  }
  GetType(): number {
    return this.entityType;
  }
  getModel(): Model | undefined {
    return this.model;
  }
  getBuffManager(): DoubleTowerBuffController | undefined {
    return this.buffController;
  }

  /**
   * The model must exist before `SetPos`, because `showPos` does nothing without one.
   * Subscriptions made here last until `Release`.
   */
  Init(): void {
    this.initAttrData(this.data.heroData.attr);
    this.createModel();
    this.SetPos(this.data.pos);
    this.observe('DOUBLETOWER_ENTITY_DIE', this.OnGetEntityDieMsg);
    this.observe('DOUBLETOWER_SELL_HERO', this.OnGetHeroSellMsg);
    this.observe('DOUBLETOWER_SUFFERED_FATAL_DAMAGE', this.OnDoubleTowerSufferedFatalDamageMsg);
    this.observe('DOUBLETOWER_CHARIOT_GET_HEAL', this.OnDoubleTowerGetHealMsg);
  }

  protected abstract createModel(): void;
  abstract GetHurt(result: DamageResult, attackerId?: number, labelX?: number): void;
  /** Squared distance from a point to the entity, used to find targets. */
  abstract GetTargetDistSqr(from: Point): number;
  abstract CheckTargetCanBeSearch(searchType: number): boolean;

  onAddToEntityMgr(): void {
    this.initBuffManager();
    // The chariot's attributes are available from now on.
    this.setAttrDirty();
  }

  protected initBuffManager(): void {
    // Until this has run, buffs offered to the entity are silently dropped, because the calls go
    // through `?.`.
    this.buffController = new DoubleTowerBuffController(this.battle, this);
  }

  GetPos(): Point {
    return { x: this.x, y: this.y };
  }

  /**
   * Without a point, the entity keeps its old position.
   */
  SetPos(point: Point | undefined): void {
    if (!point) {
      console.warn('设置位置失败！传入的位置为空。');
      return;
    }
    this.x = point.x;
    this.y = point.y;
    this.showPos();
  }

  protected showPos(): void {
    if (!this.model) return;
    this.model.x = this.x;
    this.model.y = this.y;
  }

  /** The target point of bullets: the centre of the body. */
  GetHitPoint(): Point {
    return { x: this.x, y: this.y - this.bodyHeight };
  }
  /** Height in px from the feet to the centre. */
  protected readonly bodyHeight: number = 0;

  Update(frames: number, _ms: number): void {
    if (this.isDie) return;
    this.buffController?.Update(frames);
    // Poison may have killed it immediately before.
    if (this.isDie || !this.actionQueue.length) return;
    // Finished actions are collected and removed after the loop. Removing them at once would shift
    // the indices while callbacks may still be adding to the queue.
    const done = new Set<object>();
    // Callbacks may add actions that must run in the same frame.
    for (let i = 0; i < this.actionQueue.length; i++) {
      const action = this.actionQueue[i];
      // With steps of one frame, an action with `leftFrame` 2 is counted down in two updates and
      // runs in the third. One with 0 runs in the next update, or in the current one if a callback
      // adds it.
      if (action.leftFrame > 0) action.leftFrame -= frames;
      else {
        done.add(action);
        action.func();
        // The remaining actions are abandoned, since `Update` returns at once for a dead entity.
        if (this.isDie) return;
      }
    }
    if (done.size) this.actionQueue = this.actionQueue.filter((action) => !done.has(action));
  }

  /** Runs a callback after `leftFrame` frames, unless the entity has died. */
  addAction(leftFrame: number, func: () => void): void {
    this.actionQueue.push({ leftFrame, func });
  }

  // Attributes

  initAttrData(attributes: Readonly<Record<number, number>> | undefined): void {
    // Merges into the existing values: attributes that are not given keep their old value, and
    // undefined changes nothing.
    Object.assign(this.attrDict, attributes);
    this.attrDirty = true;
  }

  SetAttr(id: number, value: number): void {
    this.attrDict[id] = value;
    this.attrDirty = true;
  }

  AddAttr(id: number, delta: number): void {
    // Adds to the base value and not to the buffed one, so buffs are not counted twice.
    this.SetAttr(id, (this.attrDict[id] ?? 0) + delta);
  }

  setAttrDirty(): void {
    this.attrDirty = true;
  }

  /** Value including buffs, before percentages. */
  GetAttr(id: number): number {
    return this.GetAttrs()[id] ?? 0;
  }

  GetAttrs(): Readonly<Record<number, number>> {
    if (this.attrDirty) this.CalculateAttrs();
    return this.cacheAttrDict;
  }

  GetFinalAttr(id: number): number {
    return this.GetFinalAttrs()[id] ?? 0;
  }

  GetFinalAttrs(): Readonly<Record<number, number>> {
    if (this.attrDirty) this.CalculateAttrs();
    return this.cacheFinalAttrDict;
  }

  GetBaseAtk(): number {
    return this.attrDict[Attr.Attack] ?? 0;
  }

  /**
   * Works in two passes. The first adds buffs to the base values and publishes the result, the
   * second applies percentages. The second must wait for the whole first pass, because
   * `CalculateFinalAttr` looks up the percentage attributes in `cacheAttrDict`. Attributes outside
   * `AttrTypeList` never get into the caches, so `GetAttr` returns 0 for them.
   */
  CalculateAttrs(): void {
    // Buffs may depend on other entities, and those on this one. In that case, they use the old values.
    this.attrDirty = false;
    // Skip attributes with the value 0, because this function is called very often.
    const ids: number[] = [];
    const cached: Record<number, number> = {};
    for (const id of DoubleTowerConst.AttrTypeList) {
      const value = this.CalculateAttr(id);
      if (!value) continue;
      cached[id] = value;
      ids.push(id);
    }
    // A new object replaces the old one, so a caller that kept the result of `GetAttrs` does not
    // see it change.
    this.cacheAttrDict = cached;
    const final: Record<number, number> = {};
    for (const id of ids) final[id] = this.CalculateFinalAttr(id);
    this.cacheFinalAttrDict = final;
  }

  CalculateAttr(id: number): number {
    return (this.attrDict[id] ?? 0) + (this.buffController?.GetBuffedAttrValue(id) ?? 0);
  }

  /** Additional attack of heroes and soldiers: a share of the maximum HP of their chariot. */
  protected attackByChariot(): number {
    const share = this.attrDict[Attr.AttackByChariot];
    // An entity that the manager does not know yet gets no bonus. `onAddToEntityMgr` marks the
    // attributes dirty, so a value calculated too early does not stay in the cache.
    if (!share || !this.battle.entities.GetEntityById(this.id)) return 0;
    return ((this.battle.entities.GetChariotEntity(this.camp)?.GetMaxHp() ?? 0) * share) / PERCENT;
  }

  CalculateFinalAttr(id: number): number {
    const cached = this.cacheAttrDict;
    const value = cached[id] ?? 0;
    // Turns a percentage attribute into a factor: 0 gives 1, half of `PERCENT` gives 1.5. An
    // attack of 200 then becomes 300.
    const share = (percent: Attr): number => 1 + (cached[percent] ?? 0) / PERCENT;
    switch (id) {
      case Attr.MaxHp:
        return value * Math.max(share(Attr.HpPercent), LEAST);
      case Attr.Attack:
        return value * Math.max(share(Attr.AttackPercent), LEAST);
      case Attr.MoveSpeed:
        return value * Math.max(share(Attr.MoveSpeedPercent), LEAST);
      case Attr.AttackInterval: {
        const speed = share(Attr.AttackSpeedPercent);
        // More attack speed means a shorter interval, so the factor is the reciprocal: a speed of
        // 2 halves the interval. It is kept between 0.01 and 20, and a speed of 0 takes 20
        // directly to avoid a division by zero.
        return value * (speed ? Math.min(Math.max(1 / speed, 0.01), 20) : 20);
      }
      default:
        return value;
    }
  }

  GetSnapshotData(): DoubleTowerBaseEntitySnapshotData {
    const snapshot = new DoubleTowerBaseEntitySnapshotData();
    snapshot.Id = this.id;
    snapshot.Camp = this.camp;
    snapshot.Type = this.entityType;
    // A copy, so that bullets and buffs can go on using these values after the entity changes or
    // dies, and writing to the snapshot does not touch the cache.
    snapshot.AttrDict = { ...this.GetFinalAttrs() };
    return snapshot;
  }

  // Hit points

  GetNowHp(): number {
    return this.nowHp;
  }

  GetMaxHp(): number {
    return this.GetFinalAttr(Attr.MaxHp);
  }

  /**
   * Does not limit `hp`. Callers keep it in range, as `GetHeal` does with the maximum and
   * `reduceHp` with 0.
   */
  SetNowHp(hp: number, barTime = BAR_TIME): void {
    this.nowHp = hp;
    this.model?.ChangeBar(hp, this.GetMaxHp(), barTime);
  }

  changeNowHp(delta: number): void {
    this.SetNowHp(this.nowHp + delta);
  }

  SetBasicMaxHp(value: number): void {
    this.SetAttr(Attr.MaxHp, value);
    this.model?.ChangeBar(this.nowHp, this.GetMaxHp(), 0);
  }

  changeBasicMaxHp(delta: number, healsToo = true): void {
    this.SetBasicMaxHp(this.GetAttr(Attr.MaxHp) + delta);
    // Current HP moves by the same amount: without buffs, 80 of 100 HP and a `delta` of 50 give
    // 130 of 150.
    if (healsToo) this.SetNowHp(this.nowHp + delta, 0);
  }

  haveImmuHurtBuff(): boolean {
    return this.IsExistBuffByEffectType(IMMUNITY);
  }

  /** Whether a hit affects the entity. A miss is only displayed. */
  protected takes(result: DamageResult, labelX?: number): boolean {
    // `canMiss` must come last because it shows a label. This way a dead, dying or immune entity
    // does not display a miss.
    return !this.isDie && !this.isDying && !this.haveImmuHurtBuff() && !this.canMiss(result, labelX);
  }

  canMiss({ resType }: DamageResult, labelX?: number): boolean {
    if (resType !== MISS) return false;
    this.model?.ShowFloatLabel('', LabelType.Miss, labelX);
    return true;
  }

  /**
   * Damage equal to the current HP is already lethal: with 30 HP, 30 kills and 29.5 leaves 0.5.
   */
  reduceHp(result: DamageResult, attackerId = -1, labelX?: number): void {
    if (this.isDying) return;
    if (this.nowHp <= result.damage) {
      // Must be set before the event and the trigger. Their effects may cause damage again, which
      // then returns at the top instead of starting a second death.
      this.isDying = true;
      this.battle.events.send('DOUBLETOWER_ENTITY_DIE', this.id);
      // Must run before `Die`, which releases the buff controller and sets `isDie`, after which no
      // buff is triggered. Healing by such a buff has no effect, as `GetHeal` ignores the dying.
      this.CheckTriggerBuff(Trigger.OnOwnerDie);
      this.SetNowHp(0);
      this.Die();
    } else {
      this.changeNowHp(-result.damage);
      // Triggered after the HP has dropped, so buffs that react to a hit see the new value.
      this.CheckTriggerBuff(Trigger.OnHit, attackerId, result.damage);
    }
    // Also shown for a lethal hit. This works because `Die` is called without releasing the model.
    this.ShowHurtFloatLabel(result.resType, result.damage, labelX);
  }

  ShowHurtFloatLabel(resType: number, damage: number, labelX?: number): void {
    const kind = resType === CRITICAL ? LabelType.CritHurt : LabelType.Hurt;
    // A shield may absorb a fraction, which the bitmap fonts cannot show.
    const shown = Math.round(damage);
    this.model?.ShowFloatLabel(shown ? `-${shown}` : '0', kind, labelX);
  }

  GetHeal(amount: number, _healerId: number): void {
    if (this.isDie || this.isDying) return;
    // Healing stops at the maximum, but the label shows the full amount: 95 of 100 HP healed by 20
    // gives 100 and displays 20.
    this.SetNowHp(Math.min(this.nowHp + amount, this.GetMaxHp()));
    this.model?.ShowFloatLabel(`${amount}`, LabelType.Cure);
  }

  // Buffs

  IsExistBuffByEffectType(kind: number): boolean {
    return !this.isDie && (this.buffController?.IsExistBuffByEffectType(kind) ?? false);
  }

  GetBuffListByEffectType(kind: number): readonly DoubleTowerBuffBase[] {
    return this.buffController?.GetBuffListByEffectType(kind) ?? [];
  }

  AcceptSkillBuff(skills: readonly number[], caster: DoubleTowerBaseEntitySnapshotData): void {
    // The dead accept no buffs. The same check is in `AcceptBuff` and `CheckTriggerBuff`, while
    // removing buffs and changing layers work without it.
    if (!this.isDie) this.buffController?.AcceptBuffsBySkillIdList(skills, caster);
  }

  AcceptBuff(buff: number, caster: DoubleTowerBaseEntitySnapshotData, layer = 1, ...args: unknown[]): void {
    if (!this.isDie) this.buffController?.TryAcceptBuff(buff, caster, layer, ...args);
  }

  RemoveBuff(buff: number, ...args: unknown[]): void {
    this.buffController?.RemoveBuff(buff, ...args);
  }

  ChangeBuffLayer(buff: number, layer: number, caster?: DoubleTowerBaseEntitySnapshotData): void {
    this.buffController?.ChangeBuffLayer(buff, layer, caster);
  }

  CheckTriggerBuff(time: number, ...args: unknown[]): void {
    if (!this.isDie) this.buffController?.Trigger(time, ...args);
  }

  // Events

  observe<Name extends BattleEvent>(name: Name, handler: (...args: BattleEvents[Name]) => void): void {
    // Registers the entity as the owner of the handler, which lets `removeObserve` drop all its
    // subscriptions at once.
    this.battle.events.on(name, handler, this);
  }

  removeObserve(): void {
    this.battle.events.offAll(this);
  }

  OnGetEntityDieMsg(id: number): void {
    const dead = this.battle.entities.GetEntityById(id);
    // Only the death of opponents other than heroes counts. If the manager no longer finds the id,
    // nothing is triggered.
    if (dead && dead.entityType !== HERO && dead.camp !== this.camp) this.CheckTriggerBuff(Trigger.OnEnemyDie, id);
  }

  OnGetHeroSellMsg(camp: Camp): void {
    if (camp === this.camp) this.CheckTriggerBuff(Trigger.OnPlayerHeroSell);
  }

  OnDoubleTowerSufferedFatalDamageMsg(camp: Camp): void {
    if (camp === this.camp) this.CheckTriggerBuff(Trigger.OnSelfChariotSufferedFatalDamage);
  }

  OnDoubleTowerGetHealMsg(camp: Camp, amount: number, healer: number): void {
    if (camp === this.camp) this.CheckTriggerBuff(Trigger.OnSelfChariotGetHeal, amount, healer);
  }

  // States

  ChangeState(_state: number): void {}
  /**
   * Empty by default, so that subclasses override only the states they need.
   */
  OnIdle(_frames: number): void {}
  OnMove(_frames: number, _ms: number): void {}
  OnAttack(_frames: number): void {}

  /**
   * `isDie` is set last, so code that runs during `Release` and `EntityDie` still sees false. Use
   * `isDying` to recognise a death by damage earlier.
   */
  Die(releaseModel = false): void {
    this.Release(releaseModel);
    this.battle.entities.EntityDie(this.id);
    this.isDie = true;
  }

  Release(releaseModel = false): void {
    // Only the first call has an effect, so its `releaseModel` decides whether the model is
    // released here.
    if (this.isRelease) return;
    this.isRelease = true;
    this.buffController?.Release();
    this.removeObserve();
    if (releaseModel) this.model?.Release();
  }
}
