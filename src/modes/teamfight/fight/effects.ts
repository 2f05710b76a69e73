/*
 * Carries out the effects of buffs, looked up by type number in `KINDS`. `TeamFightBaseBuffEffect`
 * calls the function when the effect starts and stores the returned `Undo`, which it calls once
 * when the effect ends; effects that return undefined leave their change in place. Heroes are
 * changed immediately, while the matching steps are only kept in the battle's script under a turn.
 * Follow-up triggers are fired after the steps of their cause have been kept, so reactions to a
 * hit come later than the hit itself. Random choices come from the battle's generator, so the
 * order of draws is part of the result.
 */
import { CoordinateUtil, type OddqCoordinate, OddqDirection } from '../../../battle/map/tiles/CoordinateUtil';
import { getVariableValue } from './amounts';
import { checkHex, oddqRange } from './board';
import {
  energyStep,
  getHitEnergy,
  type Hit,
  heroAtkHero,
  heroGetDamage,
  heroRestoreHp,
  heroSkillAtkHero,
  hpStep,
  isBroken,
  shieldStep,
  suckSteps,
  sufferSteps,
} from './damage';
import type { TeamFightBaseBuffEffect } from './effect';
import type { TeamFightHeroSetData } from './hero';
import { Part, step, type Turn } from './script';
import { DamageKind, MoveKind, type Step, snapshotOf, WordKind } from './steps';
import { checkDashResult, getClosestEnemyResult, getDenseEnemyResult, getSparseEnemyResult } from './targets';
import { fire, Trigger } from './triggers';
import { Value } from './values';

type Effect = TeamFightBaseBuffEffect;
type Hero = TeamFightHeroSetData;
/** Reverses an effect. `turn` determines when this is shown. */
export type Undo = (turn: Turn) => void;
type Kind = (effect: Effect) => Undo | undefined;

/**
 * Same trigger, next index: reactions are filed one position behind the action that caused them.
 */
const after = ({ trigger, index }: Turn): Turn => ({ trigger, index: index + 1 });
const keep = ({ battle }: Effect, turn: Turn, ...steps: Step[]): void =>
  battle.script.keep(turn, Part.Middle, ...steps);
/**
 * For the start of an effect. An `Undo` has to use `keep` with the turn passed to it, because the
 * effect ends at another time than it began.
 */
const show = (effect: Effect, ...steps: Step[]): void => keep(effect, effect.turn, ...steps);

/** Fraction of the hero's skill power. */
const powerOf = (owner: Hero, share = 0): number => Math.floor((owner.getAttrCurVal(Value.SkillPower) / 100) * share);

/** Skill damage to all targets. `next` collects the follow-up triggers: destroyed shields first, then kills. */
function hitAll(
  effect: Effect,
  attacker: Hero,
  targets: readonly Hero[],
  kind: DamageKind,
  turn: Turn,
  next = turn,
): undefined {
  const { battle, param } = effect;
  // The callers place damage kind and range differently in `param`, but the base damage must come
  // first for all of them.
  const [base = 0] = param;
  // Collected first and fired after the loop, so that no ShieldBroken reaction runs while some
  // targets have not been hit yet.
  const broken: Hero[] = [];
  const steps = targets.flatMap((target) => {
    const hit: Hit = heroSkillAtkHero(battle, attacker, target, base, kind);
    if (isBroken(target, hit)) broken.push(target);
    return [...sufferSteps(target, hit, kind), ...suckSteps(attacker, hit)];
  });
  keep(effect, turn, ...steps);
  for (const target of broken) fire(battle, target, Trigger.ShieldBroken, next);
  // Fires once, however many targets have fallen. `isDie` is read after the ShieldBroken triggers,
  // so a target that falls through one of those counts as well.
  if (targets.some(({ isDie }) => isDie)) fire(battle, attacker, Trigger.Kill, next);
}

/** Adds a temporary shield. */
function shielded(effect: Effect, amount: number): Undo | undefined {
  const { owner, battle } = effect;
  if (amount <= 0) return undefined;
  owner.addTmpValAttr(Value.Shield, amount);
  show(effect, shieldStep(owner, amount));
  return (turn) => {
    // Read before the removal, so that ShieldBroken fires only if this removal takes the last of
    // the shield, and not if there was none left.
    const before = owner.getTmpValAttr(Value.Shield);
    owner.addTmpValAttr(Value.Shield, -amount);
    keep(effect, turn, shieldStep(owner, -amount));
    if (before > 0 && owner.getTmpValAttr(Value.Shield) <= 0) fire(battle, owner, Trigger.ShieldBroken, after(turn));
  };
}

type Counter =
  | 'flyCount'
  | 'lurkCount'
  | 'iceColdCount'
  | 'forbidHealingCount'
  | 'doubleSkill'
  | 'vertigoRes'
  | 'skillCriCount'
  | 'atkExEnergy'
  | 'skillEnhPer';

/** Increases a counter of the owner. `shown` also updates the counter of the figure. */
const counts =
  (counter: Counter, shown?: 'IceCold' | 'Lurk' | 'ForbidHealingCount' | 'SkillEnhPer', least = 1): Kind =>
  (effect) => {
    const { owner } = effect;
    // A missing parameter or 0 becomes `least`. Kinds registered with `least` 0 therefore change
    // nothing without a parameter, the others change by 1. The amount is fixed here, so the undo
    // takes back exactly what was added.
    const amount = effect.param[0] || least;
    const change = (by: number, turn: Turn): void => {
      owner[counter] += by;
      if (shown) keep(effect, turn, step(shown, { uid: owner.uid, change: by }));
    };
    change(amount, effect.turn);
    return (turn) => change(-amount, turn);
  };

/** Adds a race or job to those of the hero. */
const joins =
  (list: 'race' | 'job'): Kind =>
  ({ owner, param: [id] }) => {
    // A hero who already has the id gets no undo; otherwise the end of the effect would remove a
    // race or job that he had before.
    if (owner[list].includes(id)) return undefined;
    owner[list].push(id);
    return () => {
      // Searched again, as other effects may have changed the list and moved the entry since.
      const at = owner[list].indexOf(id);
      if (at >= 0) owner[list].splice(at, 1);
    };
  };

/** Direction in which a hero is pushed away from another one. */
function awayFrom(from: OddqCoordinate, { col, row }: OddqCoordinate): OddqDirection {
  const { Up, Down, LeftUp, LeftDown, RightUp, RightDown } = OddqDirection;
  if (from.col === col) return from.row > row ? Up : Down;
  // Odd columns lie half a field lower than even ones, so in the same row a neighbour seen from an
  // odd column is above and one seen from an even column is below. A push from 1,2 against 2,2
  // thus goes to the upper right, first to 3,1 and then to 4,1.
  const isDown = from.col % 2 ? from.row < row : from.row <= row;
  if (from.col > col) return isDown ? LeftDown : LeftUp;
  return isDown ? RightDown : RightUp;
}

function repel(effect: Effect): undefined {
  const { battle, owner, source, param } = effect;
  const direction = awayFrom(source.pos, owner.pos);
  const path: OddqCoordinate[] = [];
  // A cell joins `path` only after passing the check, as the push happens in the loop's update
  // part. The edge of the board or another hero ends the path early, and `param[0]` limits its
  // length. The direction stays the one found at the start.
  for (let cell = owner.pos; path.length < (param[0] ?? 0); path.push(cell)) {
    cell = CoordinateUtil.getOddqNeighbor(cell, direction);
    if (!checkHex(cell.col, cell.row) || battle.at(cell)) break;
  }
  if (!path.length) return;
  // The snapshot is taken while the hero still stands on his old field, so this has to come before
  // `pos` is changed.
  show(effect, step('Repel', { hero: snapshotOf(owner), path }));
  owner.pos = path.at(-1)!;
}

function dash(effect: Effect): undefined {
  const { battle, owner, param, turn } = effect;
  const ways = checkDashResult(battle, owner, param[1] ?? 1);
  // Without any way the maximum is -Infinity and `best` stays empty, so the dash is dropped.
  const most = Math.max(...ways.map(({ enemies }) => enemies.length));
  const best = ways.filter(({ enemies }) => enemies.length === most);
  if (!best.length) return;
  // Ways that hit equally many enemies are decided by the battle's generator, which keeps the
  // fight reproducible.
  const { path, direction, enemies } = battle.random.randomArr(best);
  owner.pos = path.at(-1)!;
  show(effect, step('Move', { uid: owner.uid, path, type: MoveKind.Dash, params: [direction] }));
  // The hits are filed one position behind the move, so the hero arrives before the damage is
  // shown.
  hitAll(effect, owner, enemies, param[2], after(turn));
}

function flash(effect: Effect): undefined {
  const { battle, owner, param } = effect;
  const [mode, range = 0] = param;
  let cell: OddqCoordinate | undefined;
  if (mode === 1) cell = getDenseEnemyResult(battle, owner, range);
  else if (mode === 2) cell = getSparseEnemyResult(battle, owner, range);
  else if (mode === 3) cell = getClosestEnemyResult(battle, owner);
  // If the mode is unknown or the search finds no field, the hero stays where he is and nothing is
  // shown.
  if (!cell) return;
  owner.pos = cell;
  show(effect, step('Flash', { uid: owner.uid, cell }));
}

/** Teleports to a free field next to the weakest enemy. */
function flashAttack(effect: Effect): undefined {
  const { battle, owner, param, turn } = effect;
  const [, mode, , range = 0] = param;
  if (mode !== 1) return;
  const weakest = battle
    .living(!owner.isSelf)
    .filter(({ pos }) => CoordinateUtil.oddqDistance(owner.pos, pos) <= range)
    .map((hero) => ({ hero, left: hero.getTmpValAttr(Value.Hp) / hero.getAttrCurVal(Value.Hp) }))
    .sort((a, b) => a.left - b.left);
  // Ordered by the fraction of health left, not by the amount: 300 of 1000 comes before 200 of
  // 400. If the weakest enemy has no free field around him, the next one is tried; if none has,
  // neither the jump nor the damage happens.
  for (const { hero } of weakest) {
    const cell = oddqRange(hero.pos, 1).find((near) => !battle.at(near));
    if (!cell) continue;
    owner.pos = cell;
    show(effect, step('Flash', { uid: owner.uid, cell }));
    hitAll(effect, owner, [hero], param[2], after(turn));
    return;
  }
}

/** Damages all heroes on the board, each according to his own values. */
function punish(effect: Effect): undefined {
  // Calls `heroGetDamage` directly instead of making a strike, so defence, reductions, critical
  // hits and health stealing play no part, and no attacker is credited. The list of heroes is
  // fixed before the first one is damaged. Deaths fire no Kill trigger here.
  const { battle, param, turn } = effect;
  for (const hero of [...battle.living(true), ...battle.living(false)]) {
    const [damage] = getVariableValue(hero, 4, [param]);
    const hit = heroGetDamage(battle, hero, damage);
    const energy = getHitEnergy(hero, damage);
    hero.addTmpValAttr(Value.Energy, energy);
    show(effect, hpStep(hero, -damage, -hit.realDamage, DamageKind.Pure));
    if (hit.shield > 0) show(effect, shieldStep(hero, -hit.shield));
    show(effect, energyStep(hero, energy));
    if (isBroken(hero, hit)) fire(battle, hero, Trigger.ShieldBroken, after(turn));
  }
}

/** Kind of effect → its function. It returns a function to reverse the effect, if this is possible. */
export const KINDS: Record<number, Kind | undefined> = {
  1: (effect) => shielded(effect, powerOf(effect.owner, effect.param[0])),
  2: (effect) => {
    // The source strikes and the owner of the effect suffers. The hit is shown in the effect's own
    // turn, its follow-up triggers one position later.
    const { source, owner, param, turn } = effect;
    return hitAll(effect, source, [owner], param[1], turn, after(turn));
  },
  3: repel,
  // Stuns the hero.
  4: (effect) => {
    const { owner, param } = effect;
    const [count = 1] = param;
    // Any resistance blocks the whole stun, whatever its count, and is not used up here.
    if (owner.vertigoRes > 0) {
      show(effect, step('HeroPopLab', { uid: owner.uid, word: WordKind.Immune }));
      return undefined;
    }
    // There is no undo: the end of the effect does not take the count back.
    owner.vertigoCount += count;
    show(effect, step('Vertigo', { uid: owner.uid, change: count }));
    return undefined;
  },
  // Changes an attribute.
  5: (effect) => {
    const { owner, param } = effect;
    const [value = 0, attribute, mode] = param;
    // Mode 2 changes the percentage, every other mode the flat value. The undo runs through the
    // same branch with the sign reversed.
    const change = (by: number, turn: Turn): void => {
      if (mode === 2) owner.addPerAttr(attribute, by);
      else owner.addValAttr(attribute, by);
      keep(effect, turn, step('HeroModifyAttr', { uid: owner.uid, attribute, value: by, mode }));
    };
    change(value, effect.turn);
    return (turn) => change(-value, turn);
  },
  6: (effect) => {
    const { owner, param, battle } = effect;
    const { restored, rise } = heroRestoreHp(battle, owner, powerOf(owner, param[0]));
    show(effect, hpStep(owner, restored, rise));
    return undefined;
  },
  // Changes an attribute while the hero is in a certain state.
  7: (effect) => {
    const { owner, param, id } = effect;
    const [amount = 0, attribute, mode, state, ...stateParam] = param;
    // Reductions go into a list because `strike` multiplies them one by one: 1000 and 2000 leave
    // 0.9 * 0.8 = 72 %, whereas their sum would leave 70 %. The amount then must not count as
    // `value`, too.
    const list = mode === 1 && attribute === Value.Reductions ? [amount] : [];
    const value = mode === 1 && !list.length ? amount : 0;
    const percent = mode === 2 ? amount : 0;
    owner.addStateAttrBuff(id, state, stateParam, attribute, value, percent, list);
    const base = { uid: owner.uid, effect: id, state };
    show(
      effect,
      step('HeroStateAttrBuff', { ...base, stateParam, attribute, value, percent, list: [...list], isAdded: true }),
    );
    return (turn) => {
      owner.subStateAttrBuff(id);
      const nothing = { stateParam: [], attribute: 0, value: 0, percent: 0, list: [], isAdded: false };
      keep(effect, turn, step('HeroStateAttrBuff', { ...base, ...nothing }));
    };
  },
  8: dash,
  // Replaces his attacks by buffs.
  9: ({ owner, param, fromUid }) => {
    for (const id of param) owner.addAtkSkillBuff({ id, ownerUid: owner.uid, fromUid });
    return () => {
      for (const id of param) {
        // Matches the source as well as the id, and removes one entry per id, so the same buff
        // from another hero stays.
        const at = owner.atkSkillBuffList.findLastIndex((buff) => buff.id === id && buff.fromUid === fromUid);
        if (at >= 0) owner.atkSkillBuffList.splice(at, 1);
      }
    };
  },
  // Increases a flag up to its maximum; 0 resets it.
  10: (effect) => {
    const { owner, param } = effect;
    const [by = 0, flag = 0, most = 0] = param;
    const count = owner.buffFlagCountMap.get(flag) ?? 0;
    // With 4 present, 2 to add and a maximum of 5, the change is 1. A maximum of 0 means no limit.
    const change = most > 0 && count + by > most ? most - count : by;
    owner.buffFlagCountMap.set(flag, by ? count + change : 0);
    show(effect, step('ChangeFlag', { uid: owner.uid, flag, change: by ? change : -count }));
    return undefined;
  },
  11: flash,
  12: counts('flyCount'),
  13: counts('lurkCount', 'Lurk'),
  // Heals the hero. Excess healing becomes a shield.
  14: (effect) => {
    const { owner, param, battle } = effect;
    const { restored, rise } = heroRestoreHp(battle, owner, powerOf(owner, param[0]));
    show(effect, hpStep(owner, restored, rise));
    // With 950 of 1000 health, healing 100 raises health by 50 and gives a shield of 50. Only the
    // shield can be undone. A hero who cannot be healed gets 0 for both values and so no shield
    // either.
    return shielded(effect, restored - rise);
  },
  // Forces the hero to attack the source.
  15: (effect) => {
    const { owner, source } = effect;
    // Older taunts are switched off without their undo. Otherwise the end of an older one would
    // clear `tauntUid` while the newer one is still running.
    for (const other of owner.buffEffectList) if (other.kind === 15 && other !== effect) other.isActive = false;
    owner.focusTarget = source;
    owner.tauntUid = source.uid;
    show(effect, step('FocusTarget', { uids: [owner.uid], targets: [source.uid], taunts: [source.uid] }));
    return (turn) => {
      // Only the compulsion ends; `focusTarget` keeps its value.
      owner.tauntUid = 0;
      keep(effect, turn, step('FocusTarget', { uids: [owner.uid], targets: [], taunts: [0] }));
    };
  },
  16: counts('iceColdCount', 'IceCold'),
  // A plain blow out of turn.
  17: (effect) => {
    const { battle, owner, source, turn, param } = effect;
    // A parameter of 0 must become undefined, because only then does `heroAtkHero` fall back to
    // the attacker's attack value.
    const hit = heroAtkHero(battle, source, owner, param[0] || undefined);
    const suffers = step('Parallel', { steps: sufferSteps(owner, hit, DamageKind.Blow) });
    show(effect, step('Sequence', { steps: [suffers, ...suckSteps(source, hit)] }));
    if (isBroken(owner, hit)) fire(battle, owner, Trigger.ShieldBroken, after(turn));
    return undefined;
  },
  // Adds buffs: after a number of their triggers, for a number of them, or permanently.
  18: ({ owner, fromUid, param: [delay, times, ...ids] }) => {
    for (const id of ids) {
      const record = { id, ownerUid: owner.uid, fromUid };
      // The delay has priority: if both numbers are above 0, `times` is ignored.
      if (delay > 0) owner.addDelayBuff(delay, record);
      else if (times > 0) owner.addDurationBuff(times, record);
      else owner.addBuff(record);
    }
    return undefined;
  },
  19: flashAttack,
  20: joins('race'),
  21: joins('job'),
  // Burns the hero.
  22: (effect) => {
    const { owner, param } = effect;
    const [rate = 0, count = 1] = param;
    const change = (by: number, turn: Turn): void => {
      owner.addBurn(rate, by);
      keep(effect, turn, step('Burn', { uid: owner.uid, rate, change: by }));
    };
    change(count, effect.turn);
    return (turn) => change(-count, turn);
  },
  23: counts('atkExEnergy', undefined, 0),
  24: ({ owner, param: [chance = 0, times = 1] }) => {
    // Chances for the same number of attacks add up in one entry, so the undo subtracts its own
    // share instead of deleting the entry.
    const change = (by: number): void => void owner.exAtkRateMap.set(times, (owner.exAtkRateMap.get(times) ?? 0) + by);
    change(chance);
    return () => change(-chance);
  },
  25: (effect) => {
    const { owner, param } = effect;
    const [amount = 0] = param;
    owner.addTmpValAttr(Value.Energy, amount);
    show(effect, energyStep(owner, amount));
    return undefined;
  },
  26: counts('forbidHealingCount', 'ForbidHealingCount'),
  27: counts('doubleSkill'),
  28: counts('skillEnhPer', 'SkillEnhPer', 0),
  // Additional damage against enemies in a certain state.
  29: ({ owner, id, param: [damage = 0, state, ...stateParam] }) => {
    // `strike` adds this to its factor: 1000 means 10 % more damage while the target is in the
    // state.
    owner.addTargetStateDamageBuff(id, state, stateParam, damage);
    return () => owner.subTargetStateDamageBuff(id);
  },
  // Upgrades other equipment of the side.
  30: ({ battle, owner, param: [count = 1] }) => {
    // Equipment without a table row for the next level is left out before drawing, so no upgrade
    // is wasted on it.
    const things = battle
      .equipsOf(owner.isSelf)
      .filter(({ id, lv }) => battle.tables.TeamFightEquipConfig?.[id]?.[lv + 1]);
    for (const thing of battle.random.getValFromArr(things, count)) thing.lv++;
    return undefined;
  },
  31: punish,
  32: counts('vertigoRes'),
  33: counts('skillCriCount'),
  34: (effect) => {
    const { owner } = effect;
    // Sets health directly: the shield, the damage records and the buffs' `onOwnerGetDamage` are
    // all bypassed, and only the label is shown.
    owner.setTmpValAttr(Value.Hp, 0);
    show(effect, step('HeroPopLab', { uid: owner.uid, word: WordKind.Slain }));
    return undefined;
  },
};
