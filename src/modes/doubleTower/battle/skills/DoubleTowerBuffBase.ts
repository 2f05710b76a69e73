/*
 * Runs one buff from the moment an entity gets it until it is removed. Activations by adding, by
 * interval or by an outside trigger pass the same check, after which the buff picks its targets
 * and hands the effect to battle.effects. The counters and the row live in the data object, while
 * two flags here record whether an effect is running and whether there is one to undo.
 * DoubleTowerBuffController calls OnAdd first, Update while the buff ticks, and OnRemove last.
 */
import { type Camp, DoubleTowerSkillConst, PERCENT, UNDECIDED } from '../../constants';
import type { Battle } from '../step';
import type { DoubleTowerBaseEntity } from '../units/DoubleTowerBaseEntity';
import type { DoubleTowerBuffBaseData } from './DoubleTowerBuffBaseData';
import { effects } from './effects';
import { heroOf } from './find';
import { Trigger } from './triggers';

const { OnHitDamageOverPercent } = DoubleTowerSkillConst.TriggerConditionType;
/** Slots of the buff's effects: while it lasts, at each activation, at its end. */
const [LASTING, ACTING, ENDING] = [1, 2, 3];

/** A buff of an entity. It acts at certain times, or continuously. */
export class DoubleTowerBuffBase {
  /** Prevents that a buff activates itself. */
  private isActing = false;
  /**
   * Set once the effect has been applied, so that OnRemove and ChangeLayer do not undo something
   * that did not happen.
   */
  private isApplied = false;

  constructor(
    private readonly battle: Battle,
    private readonly _data: DoubleTowerBuffBaseData,
  ) {}

  get Data(): DoubleTowerBuffBaseData {
    return this._data;
  }
  GetOwnerEntity(): DoubleTowerBaseEntity {
    return this._data.GetOwnerEntity;
  }
  GetOwnerId(): number {
    return this._data.GetOwnerEntity.Id;
  }
  GetOwnerCamp(): Camp {
    return this._data.GetOwnerEntity.GetCamp();
  }
  GetLayer(): number {
    return this._data.layer;
  }
  GetAttrValueWithLayer(): number {
    return (this._data.GetConfigData.attrValue ?? 0) * this._data.layer;
  }
  GetAttrFloatValueWithLayer(): number {
    return this.GetAttrValueWithLayer() / PERCENT;
  }

  /** Whether the buff stays on its owner after it was activated. */
  get isLasting(): boolean {
    const { GetTriggerTime, GetConfigData } = this._data;
    return !!(
      GetTriggerTime ||
      GetConfigData.time ||
      GetConfigData.interval ||
      effects[GetConfigData.effectType]?.isLasting
    );
  }

  OnAdd(...args: unknown[]): void {
    const { GetConfigData, GetTriggerTime, serializeId } = this._data;
    if (this.isLasting) this.GetOwnerEntity().model?.AddVFX(serializeId, GetConfigData.buffVFX, LASTING);
    // Buffs with a trigger time wait for the controller's Trigger. An interval buff first acts
    // after one full interval, unless its effect has an undo: such a continuous effect must hold
    // from the start.
    if (GetTriggerTime) return;
    if (!GetConfigData.interval || effects[GetConfigData.effectType]?.undo) this.fire(args);
  }

  /** Updates the remaining time. Returns whether the buff has ended. */
  Update(frames: number): boolean {
    const data = this._data;
    if (data.cdFrame > 0) data.cdFrame -= frames;
    const { interval, time } = data.GetConfigData;
    if (interval) {
      data.activateFrame -= frames;
      if (data.activateFrame <= 0) {
        // Adding the interval keeps the overshoot: 2 frames left, an update of 5 and an interval
        // of 30 give 27, not 30. The activation comes before the expiry below, so with time 60 and
        // interval 30 the one due at frame 60 still happens.
        data.activateFrame += interval;
        this.fire([]);
      }
    }
    if (!time) return false;
    data.SetEffectiveFrame(data.GetEffectiveFrame - frames);
    return data.GetEffectiveFrame <= 0;
  }

  private fire(args: unknown[]): void {
    if (this.IsMeetTriggerCondition(...args)) this.OnTrigger(...args);
  }

  IsMeetTriggerTime(time: number, ...args: unknown[]): boolean {
    const { GetTriggerTime, GetTriggerParam } = this._data;
    if (time !== GetTriggerTime) return false;
    if (time !== Trigger.OnHit || !GetTriggerParam) return true;
    return heroOf(this.battle, args[0])?.Occupation === GetTriggerParam;
  }

  IsMeetTriggerCondition(...args: unknown[]): boolean {
    const { IsInCd, GetTriggerTime, GetConfigData } = this._data;
    // The chance is drawn after the checks of state, so a buff that is acting or cooling down uses
    // up no random number.
    if (this.isActing || IsInCd || !this.IsCanHit() || this.battle.data.BattleResult !== UNDECIDED) return false;
    if (GetTriggerTime !== Trigger.OnHit || GetConfigData.condition !== OnHitDamageOverPercent) return true;
    const owner = this.GetOwnerEntity();
    // The second argument is taken as the damage. With a conditionValue of half PERCENT and 1000
    // maximum HP, 500 is not enough and 501 is.
    return !owner.IsDie && (args[1] as number) > (owner.GetMaxHp() * (GetConfigData.conditionValue ?? 0)) / PERCENT;
  }

  IsCanHit(): boolean {
    const { chance } = this._data.GetConfigData;
    return typeof chance !== 'number' || this.battle.data.Random(0, PERCENT) < chance;
  }

  OnTrigger(...args: unknown[]): void {
    // The cooldown starts before the effect, and isActing is cleared in finally, so that an effect
    // that throws cannot block the buff for good.
    this.EnterCD();
    const owner = this.GetOwnerEntity();
    owner.model?.AddVFX(this._data.serializeId, this._data.GetConfigData.buffTriggerVFX, ACTING);
    this.isActing = true;
    try {
      // Set before the call, so that a buff removed by its own effect is still undone.
      this.isApplied = true;
      this.battle.effects.EffectiveOnTargets(this, this.GetTargets(), ...args);
    } finally {
      this.isActing = false;
    }
  }

  EnterCD(): void {
    this._data.cdFrame = this._data.GetConfigData.cd ?? 0;
  }

  /** The entities selected by its row. By default, its owner. */
  GetTargets(): number[] {
    const owner = this.GetOwnerEntity();
    const target = this._data.GetTargetConfigId;
    if (!target) return [owner.Id];
    return this.battle.search.GetSearchTargetIds(target, {
      camp: owner.GetCamp(),
      pos: owner.GetPos(),
      searchId: owner.Id,
    });
  }

  /** Changes the number of layers. Continuous effects are removed and applied again, so that their end restores the original values. */
  ChangeLayer(layer: number): void {
    if (layer === this._data.layer) return;
    const isKept = this.isApplied && !!effects[this._data.GetEffectType]?.undo;
    // The undo must run while the buff still has its old layer count. The second application skips
    // chance, cooldown and conditions, since the buff is already active.
    if (isKept) this.battle.effects.IneffectiveBuff(this);
    this._data.SetLayer(layer);
    this.GetOwnerEntity().setAttrDirty();
    if (isKept) this.battle.effects.EffectiveOnTargets(this, this.GetTargets());
  }

  OnRemove(...args: unknown[]): void {
    const { model } = this.GetOwnerEntity();
    const { serializeId, GetConfigData } = this._data;
    if (model) {
      model.RemoveVFX(serializeId, LASTING);
      model.RemoveVFX(serializeId, ACTING);
      model.AddVFX(serializeId, GetConfigData.buffEndVFX, ENDING);
    }
    if (this.isApplied) this.battle.effects.IneffectiveBuff(this, ...args);
    this.isApplied = false;
  }
}
