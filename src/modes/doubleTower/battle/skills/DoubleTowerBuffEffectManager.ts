import { Attr, PERCENT } from '../../constants';
import { DoubleTowerBaseManager } from '../DoubleTowerBaseManager';
import { CalculateDamage, MISS } from '../rules';
import type { DoubleTowerBaseEntity } from '../units/DoubleTowerBaseEntity';
import type { DoubleTowerBaseEntitySnapshotData } from '../units/snapshot';
import { Trigger } from './triggers';

const NOBODY = -1;

/** What buffs do, and the one way by which everything deals damage. */
export class DoubleTowerBuffEffectManager extends DoubleTowerBaseManager {
  AssignDamageToTargetEntity(
    attacker: DoubleTowerBaseEntitySnapshotData | undefined,
    target: DoubleTowerBaseEntity | undefined,
    amount: number,
    noCritical = false,
    canMiss = true,
    isAttributed = true,
    triggers = true,
    labelX?: number,
    noLifeSteal = false,
  ): void {
    if (!attacker || !target) return;
    const result = CalculateDamage(this.battle, attacker, target.Id, amount, noCritical, canMiss);
    target.GetHurt(result, isAttributed ? attacker.Id : NOBODY, labelX);
    const entity = this.battle.entities.GetEntityById(attacker.Id);
    if (!triggers || result.resType === MISS || !entity) return;
    entity.CheckTriggerBuff(Trigger.OnCauseImmediateDamage, [target.Id], [result]);
    if (noLifeSteal) return;
    const healed = Math.floor((attacker.GetAttr(Attr.LifeSteal) * result.damage) / PERCENT);
    if (healed <= 0) return;
    const chariot = this.battle.entities.GetChariotEntity(attacker.Camp);
    if (attacker.lifeStealVFX)
      chariot.model?.createEffSpine(attacker.lifeStealVFX, 1, undefined, chariot.GetHitPoint());
    chariot.GetHeal(healed, attacker.Id);
  }
}
