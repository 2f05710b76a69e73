/*
 * Shows changes of health, energy, shield and fury. A hit first merges the events of its first
 * group that belong together, then changes energy and shield at once, while health waits for the
 * effects of the skill. The appearance comes from the cast above it, so a hit outside a cast lands
 * without effects. Health changes are also reported to the context's damage record, including the
 * elemental and splinter parts of a hit.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { BecastPos } from '../../idle/attackRows';
import { Attr, type Changes, HitKind } from '../../record/types';
import type { Fighter } from '../Fighter';
import type { EffectRow } from '../SkillHelp';
import { EVADE_TIME } from '../unit/poses';
import { BattleEventAction } from './BattleEventAction';
import { call, frames, wait } from './steps';

/** Offset in px of an effect in front of a player who is hit. */
const BEFORE_BODY = 30;
/** Delay in ms between several hits of one skill. */
const BLOWS_APART = 100;
/** Delay in ms between several numbers of one hit. */
const NUMBERS_APART = 260;

/**
 * Both ends of each range are included, so the ids in between must belong to the same kind.
 */
const isElement = (id: number): boolean =>
  (id >= Attr.wuxing1 && id <= Attr.wuxing5) || (id >= Attr.wuxingCrit1 && id <= Attr.wuxingCrit5);
const isSplinter = (id: number): boolean => id >= Attr.EnergyDamage && id <= Attr.EnergyDamage5;

const pick = (vars: Changes, fits: (id: number) => boolean): { id: number; value: number }[] =>
  Object.entries(vars)
    .map(([id, value]) => ({ id: Number(id), value }))
    .filter(({ id }) => fits(id));

/** A hit or a miss. */
export class BChangeHpAction extends BattleEventAction {
  override OnEnter(): void {
    const target = this.getTarget();
    const caster = this.getCaster();
    if (!target || !caster) return;
    // Must come before any call of `before`: it merges within the first group, which is still the
    // recorded one here.
    this.addUp();
    const { [Attr.Energy]: energy, [Attr.Shield]: shield } = this.vars;
    if (energy) target.mAI.ChangeEnergy(energy);
    if (shield) target.mAI.ChangeShield(shield);
    // Energy and shield have already changed at this point, so they apply to a dodge too. Health
    // is not touched, and the recorded groups wait for the evasion.
    if (this.args[0] === HitKind.Dodge) {
      target.mAI.Evade();
      this.before(wait(EVADE_TIME));
      return;
    }
    const look = this.cast?.m_SkillEffConfig;
    if (look) this.land(look, caster, target);
    else this.before(call(() => this.hit(target)));
  }

  /** Damage that splits off from a hit arrives as a projectile. */
  private land(look: EffectRow, caster: Fighter, target: Fighter): void {
    const { flyImg, becastEff = {} } = look;
    // A hit directly below another hit is the part that splits off. It waits for its projectile,
    // for example 200 ms for 6 frames, or 100 ms if there is none.
    const follows = this.parent instanceof BChangeHpAction;
    const flies = follows && !!flyImg?.file;
    const effects = () => {
      const isCrit = this.args[0] === HitKind.Critical;
      const { files, sound, place } = caster.weaponHit(look, isCrit);
      if (sound) GameModules.SoundManager?.PlayEffect(sound);
      const isPerson = target.isPerson;
      const before = isPerson ? (target.m_Info.side === 1 ? -BEFORE_BODY : BEFORE_BODY) : 0;
      GameModules.EntityEffMgr.PlayBecastEff(files, becastEff.anim ?? 'a_1', target, place ?? BecastPos.Center, before);
    };
    // Effects come first, then the health change after the delay of the appearance, and then a
    // pause if splinter numbers are shown. The recorded groups follow after all of this.
    this.before(
      ...(flies ? [call(() => GameModules.EntityEffMgr.CreateFlyEff(look, caster, target))] : []),
      ...(follows ? [wait(flies ? frames(flyImg.flyTime) : BLOWS_APART)] : []),
      call(effects),
      call(() => this.hit(target), frames(becastEff.animDelay?.[0])),
      ...(pick(this.vars, isSplinter).length ? [wait(NUMBERS_APART)] : []),
    );
  }

  /**
   * With health -100, an element part of -20 and a splinter of -5, Hurt receives -100 together
   * with the element part, `lose` takes the -5 separately, and -125 is recorded.
   */
  private hit(target: Fighter): void {
    const value = this.vars[Attr.Hp] ?? 0;
    const parts = pick(this.vars, isElement);
    const splinters = pick(this.vars, isSplinter);
    const all = [...parts, ...splinters].reduce((sum, part) => sum + part.value, value);
    target.mAI.Hurt({ value, wuxing: parts, type: this.args[0] ?? HitKind.Normal }, this.getCaster());
    for (const { id, value } of splinters) {
      target.mAI.lose(value);
      this.mContext.blood?.ShowLieBianHp(target, id, value);
    }
    this.mContext.damegeRecord(this.caster, this.target, all);
  }
}

/** A change of health, energy or shield without an attack. */
export class BChangeVarAction extends BattleEventAction {
  /**
   * The sign is part of the key, so a gain and a loss from the same source stay two numbers
   * instead of cancelling out. Events without a health change are not merged.
   */
  protected override get sum(): string | undefined {
    const { caster, target, id, vars } = this;
    const { [Attr.Hp]: hp } = vars;
    return hp ? `${caster} ${target} ${id} ${Math.sign(hp)}` : undefined;
  }

  override OnEnter(): void {
    const { unit } = this;
    const { [Attr.Hp]: hp, [Attr.Energy]: energy, [Attr.Shield]: shield } = this.vars;
    if (!unit) return;
    if (hp) {
      unit.BuffChangeHp(hp);
      this.mContext.damegeRecord(this.caster, this.target, hp);
    }
    if (energy) unit.ChangeEnergy(energy);
    // The second argument is false only when shield is lost and the first argument of the event is
    // 2.
    if (shield) unit.ChangeShield(shield, shield > 0 || this.args[0] !== 2);
  }
}

/** The acting fighter gains or loses fury. */
export class BAddFuryAction extends BattleEventAction {
  override OnEnter(): void {
    const [by = 0] = this.args;
    // Looks up the recorded position directly, without the redirection to the main fighter that
    // getCaster makes. An amount of 0 shows nothing.
    const fighter = this.mContext.fighter(this.caster);
    if (by && fighter) this.mContext.blood?.ShowFury(fighter, by);
  }
}
