/*
 * Shows buffs being added, removed and taking effect on the target of a recorded event. Adding and
 * removing change the target's RaidAIUnit at once and restart its pose only when the status calls
 * for it. An effect is sorted by the first argument into a counter, a thrown fire, an icon or a
 * plain change of values. The changes come from `vars`, which may already contain the sums of
 * several events merged by the hit above them.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { frame } from '../../../engine';
import { BecastPos } from '../../idle/attackRows';
import { BattlePosKind, getEntityTypeByPos, Pos } from '../../record/positions';
import { Attr, BuffEffectKind, BuffStateKind } from '../../record/types';
import { getAttrIcon } from '../BattleCtrl';
import { buffRow, isStacked, PERMANENT } from '../buffRows';
import type { RaidAIUnit } from '../unit/RaidAIUnit';
import { BattleEventAction } from './BattleEventAction';
import { call, frames, wait } from './steps';

/** Pause in ms for a buff whose icon has an animation. */
const ICON_TIME = 1000;
/** Animation of a pet that strengthens its owner. */
const CHEER = 'gain';
const FIRE = 'sp_skill_buff_156202_b';
/**
 * Equals the flyTime of 6 frames passed in throwFire, which is 200 ms. Change both together, or
 * the damage no longer coincides with the arrival.
 */
const FIRE_TIME = frames(6);

export class BAddBuffAction extends BattleEventAction {
  override OnEnter(): void {
    const { unit } = this;
    const [kind, count = 1] = this.args;
    if (buffRow(this.id)?.iconAnim) {
      // Appended at the end, so the pause follows the recorded groups. It is added even when the
      // target is not found.
      this.actions.push(wait(ICON_TIME));
      const caster = this.getCaster();
      if (caster?.isPet) caster.perform(CHEER, () => caster.mAI.playCurStatusAnim());
    }
    if (!unit) return;
    // Read before AddBuff, because the pose is started only on the change from no status to one. A
    // status that was already showing is not restarted.
    const before = unit.status;
    // Other types are not added to the unit here, though the steps below still run for them.
    if (buffRow(this.id)?.type === PERMANENT) {
      if (isStacked(kind)) unit.AddBuff(this.id, true, count, kind);
      else unit.AddBuff(this.id, false, 1, kind);
    }
    if (kind === BuffStateKind.XueZhu) unit.fighter.updateHongHaierFire(count);
    if (!before && unit.status) unit.playCurStatusAnim();
    // Frozen fighters keep their pose.
    frame.afterRender(() => unit.fighter.updatePace(), unit);
  }
}

export class BRemoveBuffAction extends BattleEventAction {
  override OnEnter(): void {
    const { unit } = this;
    const [kind, count = 0] = this.args;
    if (!unit) return;
    // Both values must be read before RemoveBuff so that they can be compared afterwards.
    const { status, isFrozen } = unit;
    // Only stacked kinds pass on the recorded count; for all others it is 0, whatever the record
    // says.
    const left = isStacked(kind) ? count : 0;
    unit.RemoveBuff(this.id, left);
    if (kind === BuffStateKind.XueZhu) unit.fighter.updateHongHaierFire(count);
    unit.fighter.updatePace();
    // Buffs that did not change the pose do not interrupt a running animation.
    if (unit.status !== status || unit.isFrozen !== isFrozen) unit.playCurStatusAnim();
  }
}

/** Shows the effect of a buff when it acts. */
export class BBuffEffectAction extends BattleEventAction {
  /**
   * The buff id is not part of the key. Two FanShang events of -50 and -30 between the same caster
   * and target become one of -80, which is shown under the id of the first.
   */
  protected override get sum(): string | undefined {
    const { caster, target, args } = this;
    return args[0] === BuffEffectKind.FanShang ? `${caster} ${target}` : undefined;
  }

  override OnEnter(): void {
    const { unit } = this;
    const [kind, detail = 0, attribute = 0] = this.args;
    if (!unit) return;
    if (kind === BuffEffectKind.BaihuBuff) this.count(unit, detail);
    else if (kind === BuffEffectKind.PetFengYin) {
      // The sign of a position is its side, so this finds the pet on the target's side. The
      // counter is put on the pet, not on the target itself.
      const pet = this.mContext.fighter(Math.sign(this.target) * Pos.pet);
      if (pet) this.count(pet.mAI, detail);
    } else if (kind === BuffEffectKind.XueZhu) this.throwFire(unit);
    else if (kind === BuffEffectKind.State && detail === BuffStateKind.FengYin) {
      const icon = getAttrIcon(attribute);
      if (icon) this.mContext.blood?.ShowExpireImageTween(icon, unit.fighter);
    } else this.varChange(unit);
  }

  /**
   * A count of 0 or less removes the buff instead of showing an empty counter.
   */
  private count(unit: RaidAIUnit, count: number): void {
    if (count > 0) unit.AddBuff(this.id, true, count);
    else unit.RemoveBuff(this.id, 0);
  }

  /** Throws the collected fires at the opponent. */
  private throwFire(unit: RaidAIUnit): void {
    const caster = this.getCaster();
    const fly = () =>
      caster && GameModules.EntityEffMgr.fly({ file: FIRE, flyTime: 6 }, caster.firePoint, unit.fighter, caster);
    const land = () => {
      this.varChange(unit);
      unit.fighter.playEffect('sp_skill_hit_crit_1001', BecastPos.Center);
    };
    // Both calls are in one group and start together; the landing simply has the longer delay. The
    // values change on landing, and the recorded groups wait for it. Without a caster nothing
    // flies, but the values still change.
    this.before([...call(fly), ...call(land, FIRE_TIME)]);
  }

  private varChange(unit: RaidAIUnit): void {
    const { [Attr.Hp]: hp, [Attr.Energy]: energy, [Attr.Shield]: shield } = this.vars;
    const { wordEffectArt, effectSound } = buffRow(this.id) ?? {};
    if (hp) {
      // Changes caused by a pet soul are marked as such instead of with the event's own arguments.
      const ofSoul = getEntityTypeByPos(this.caster) === BattlePosKind.PET_SOUL;
      unit.BuffChangeHp(hp, ofSoul ? [BuffEffectKind.PetSoul] : this.args);
      this.mContext.damegeRecord(this.caster, this.target, hp);
      if (hp < 0 && effectSound) GameModules.SoundManager?.PlayEffect(effectSound);
    }
    if (energy) unit.ChangeEnergy(energy);
    if (shield) unit.ChangeShield(shield);
    if (wordEffectArt) this.mContext.blood?.ShowImageTween(wordEffectArt, unit.fighter);
    // Played even if the event changes no values.
    GameModules.EntityEffMgr.PlayBuffEffectEff(unit.fighter, this.id);
  }
}
