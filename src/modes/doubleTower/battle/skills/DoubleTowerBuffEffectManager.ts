/*
 * Turns activated buffs into effects and deals damage. A buff's effect type selects an entry in
 * the table of effects, and a type without an entry does nothing. Damage goes through one path: it
 * is calculated from the attacker's snapshot, dealt to the target, reported to the attacker's
 * buffs, and partly returned as healing to the chariot of the attacker's camp.
 */
import { Attr, PERCENT } from '../../constants';
import { DoubleTowerBaseManager } from '../DoubleTowerBaseManager';
import { CalculateDamage, MISS } from '../rules';
import type { DoubleTowerBaseEntity } from '../units/DoubleTowerBaseEntity';
import type { DoubleTowerBaseEntitySnapshotData } from '../units/snapshot';
import type { DoubleTowerBuffBase } from './DoubleTowerBuffBase';
import { effects } from './effects';
import { Trigger } from './triggers';

type Options = [
  noCritical?: boolean,
  canMiss?: boolean,
  isAttributed?: boolean,
  triggers?: boolean,
  labelX?: number,
  noLifeSteal?: boolean,
];

/** Activates buffs and applies all damage. */
export class DoubleTowerBuffEffectManager extends DoubleTowerBaseManager {
  EffectiveOnTargets(buff: DoubleTowerBuffBase, targets: readonly number[], ...args: unknown[]): void {
    effects[buff.Data.GetEffectType]?.apply({ battle: this.battle, buff, owner: buff.GetOwnerEntity(), targets, args });
  }

  /** Ends the continuous effect of a buff. */
  IneffectiveBuff(buff: DoubleTowerBuffBase, ...args: unknown[]): void {
    const owner = buff.GetOwnerEntity();
    // An undo gets the owner as its target, whatever the targets of the activation were.
    effects[buff.Data.GetEffectType]?.undo?.({ battle: this.battle, buff, owner, targets: [owner.Id], args });
  }

  AssignDamageToTarget(
    attacker: DoubleTowerBaseEntitySnapshotData,
    id: number,
    amount: number,
    ...more: Options
  ): void {
    const target = this.battle.entities.GetEntityById(id);
    if (target) this.AssignDamageToTargetEntity(attacker, target, amount, ...more);
  }

  AssignDamageToTargetEntity(
    attacker: DoubleTowerBaseEntitySnapshotData | undefined,
    target: DoubleTowerBaseEntity | undefined,
    amount: number,
    ...[noCritical = false, canMiss = true, isAttributed = true, triggers = true, labelX, noLifeSteal = false]: Options
  ): void {
    if (!attacker || !target || target.IsDie) return;
    const result = CalculateDamage(this.battle, attacker, target.Id, amount, noCritical, canMiss);
    target.GetHurt(result, isAttributed ? attacker.Id : -1, labelX);
    if (!triggers || result.resType === MISS) return;
    // The attacker may have left the battle since the snapshot was taken. Its damage then counts,
    // but causes no triggers and no life steal.
    const source = this.battle.entities.GetEntityById(attacker.Id);
    if (!source) return;
    source.CheckTriggerBuff(Trigger.OnCauseImmediateDamage, [target.Id], [result]);
    if (noLifeSteal) return;
    // Rounded down: with LifeSteal at a tenth of PERCENT, 99 damage give 9, and 9 damage give
    // nothing.
    const stolen = Math.floor((attacker.GetAttr(Attr.LifeSteal) * result.damage) / PERCENT);
    const chariot = this.battle.entities.GetChariotEntity(attacker.Camp);
    if (stolen <= 0 || !chariot) return;
    if (attacker.lifeStealVFX)
      chariot.model?.createEffSpine(attacker.lifeStealVFX, 1, undefined, chariot.GetHitPoint(), 'a_1');
    chariot.GetHeal(stolen, attacker.Id);
  }
}
