/*
 * Turns a row of the buff table into effects on heroes and into steps of the script. A caller
 * first asks checkTrigger, then calls triggerEffect, which chooses targets, attaches the effects,
 * keeps the visual steps and counts the use. Between attacks of the owner, damage adds up in
 * recordgetDamage, which conditions and value formulas read. The buff stores uids and looks heroes
 * up in the battle when needed.
 */
import { amountsOf } from './amounts';
import type { Battle } from './battle';
import { holdsAll } from './conditions';
import { starRate } from './elfValues';
import type { TeamFightHeroSetData } from './hero';
import { Part, step, type Turn } from './script';
import { type Step, snapshotOf } from './steps';
import type { BuffRow } from './tables';
import { getExTargetResult, getTargetResult, type TargetResult } from './targets';

/** Buff with its owner and source. */
export interface BuffRecord {
  id: number;
  ownerUid: number;
  fromUid: number;
}

/** A buff: waits on its owner for a trigger, then applies effects to its targets. */
export class TeamFightBaseBuff implements BuffRecord {
  readonly id: number;
  readonly ownerUid: number;
  readonly fromUid: number;
  readonly configData: BuffRow;
  isActive = true;
  /** Damage to the owner since his last attack. */
  recordgetDamage = 0;
  /**
   * Counts calls of triggerEffect, including those that found no target.
   */
  private fired = 0;

  constructor(
    private readonly battle: Battle,
    record: BuffRecord,
  ) {
    ({ id: this.id, ownerUid: this.ownerUid, fromUid: this.fromUid } = record);
    // The id must exist in the buff table, because the other methods read the row without a check.
    this.configData = battle.buffRow(this.id)!;
  }

  get owner(): TeamFightHeroSetData | undefined {
    // Still returns the hero after his death, since the battle keeps dead heroes in its lists.
    return this.battle.find(this.ownerUid);
  }

  /** Whether the buff reacts to a trigger and its conditions are met. */
  checkTrigger(trigger: number): boolean {
    const { trigger: waitsFor, triggerCond } = this.configData;
    // The conditions come last because they can be costly: one of them runs the whole target
    // choice through choose.
    return this.isActive && waitsFor.includes(trigger) && holdsAll(triggerCond, this);
  }

  checkExTrigger(): boolean {
    return holdsAll(this.configData.exTriggCond, this);
  }

  onOwnerGetDamage(amount: number): void {
    this.recordgetDamage += amount;
  }

  onOwnerAfterAtk(): void {
    this.recordgetDamage = 0;
  }

  choose(extra?: readonly TeamFightHeroSetData[]): TargetResult {
    const { target, targetRange, targetCountType, targetCountParam, targetSame } = this.configData;
    const count = { type: targetCountType, params: targetCountParam };
    return getTargetResult(this.battle, this.owner!, target, targetRange, count, targetSame === 1, extra);
  }

  triggerEffect(trigger: number, turn: Turn, extra?: readonly TeamFightHeroSetData[]): TargetResult {
    const { configData: row, battle } = this;
    const owner = this.owner!;
    const caster = snapshotOf(owner);
    const chosen = this.choose(extra);
    const targets = chosen.heroes.flatMap((target) => {
      // An earlier target's effects may have changed who is alive, so this is checked when each
      // target's turn comes. It is not checked again between the effects of one target.
      if (target.isDie) return [];
      // Must stay ahead of the loop, as it stands for the target before these effects.
      const before = snapshotOf(target);
      for (const id of row.effect) this.attach(id, target, trigger, turn);
      return [before];
    });
    // Extra effects follow the main ones and may go to other heroes, derived from the chosen ones.
    // Those heroes do not join `targets`, so the Effect steps do not name them.
    for (const { id, target: code } of row.exEffect ?? [])
      for (const target of getExTargetResult(battle, owner, code, chosen.heroes))
        if (!target.isDie) this.attach(id, target, trigger, turn);

    const sound = (name: string | undefined): Step[] => (name ? [step('PlaySound', { sound: name })] : []);
    const effect = (id: number | undefined): Step[] =>
      id ? [step('Effect', { effect: id, caster, targets, cell: chosen.effectPos })] : [];
    // The delay has a Sequence of its own, so that within the Parallel below it holds back the
    // shake alone.
    const shake: Step[] = row.shakeScreen
      ? [
          step('Sequence', {
            steps: [
              ...(row.shakeScreenDelay ? [step('Delay', { time: row.shakeScreenDelay })] : []),
              step('Function', { call: 'shake' }),
            ],
          }),
        ]
      : [];
    const steps = [
      ...(row.aniTime ? [step('HeroBuff', { hero: caster, buff: this.id })] : []),
      ...sound(row.atkSound),
      ...effect(row.eff),
      step('Parallel', { steps: [...shake, ...sound(row.hitSound), ...effect(row.hitEff)] }),
    ];
    battle.script.keep(turn, Part.First, step('Sequence', { steps }));

    this.fired++;
    // A limit of 0 means unlimited. With a limit of 2, the first use leaves the buff active and
    // the second ends it.
    if (row.triggerTotalCnt > 0 && this.fired >= row.triggerTotalCnt) this.isActive = false;
    return chosen;
  }

  /**
   * The effect belongs to the target, but keeps the source of this buff as its own source.
   */
  private attach(id: number, target: TeamFightHeroSetData, trigger: number, turn: Turn): void {
    const { duration, durType } = this.configData;
    const record = {
      id,
      ownerUid: target.uid,
      fromUid: this.fromUid,
      buffId: this.id,
      trigger,
      turn,
      duration,
      durType,
    };
    target.addBuffEffect({ ...record, param: this.checkBuffEffectParam(id, target) });
  }

  /** Parameters of an effect for a target: calculated values, then constants. */
  checkBuffEffectParam(id: number, target: TeamFightHeroSetData): number[] {
    const row = this.battle.tables.TeamFightBuffEffectConfig?.[id];
    // An effect without a row is still attached, just with no parameters.
    if (!row) return [];
    const owner = this.owner!;
    const values = amountsOf(owner, row, { buff: this, target });
    const stars = row.isEffected ? starRate(owner.starLv) : 0;
    // Stars scale and round down only the calculated values, never the constants. With a rate of
    // 1.5, a value of 33 and a constant 2 give [49, 2]. Without star scaling, the values stay
    // unrounded.
    return [...(stars ? values.map((value) => Math.floor(value * stars)) : values), ...row.param];
  }
}
