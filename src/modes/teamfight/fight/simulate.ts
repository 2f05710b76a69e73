/*
 * Works out a fight between two line-ups in one synchronous run and records what is to be
 * displayed on the way. Heroes and equipment are placed on a shared Battle, opening buffs are
 * handed out and fired in a fixed order, and then a loop alternates between ready skills and turns
 * on the action bar until one side is gone or a limit is reached. The Battle carries the state
 * that the functions share: heroes, random generator, action counter and script. Because random
 * draws and display steps depend on the order of calls, moving a call can change both the result
 * and the replay.
 */
import { CoordinateUtil } from '../../../battle/map/tiles/CoordinateUtil';
import { Battle, getHeroConfigAttrs, heroRow } from './battle';
import { CELLS, mirrored } from './board';
import {
  energyStep,
  getHitEnergy,
  heroAtkHero,
  heroGetDamage,
  hpStep,
  isBroken,
  shieldStep,
  suckSteps,
  sufferSteps,
} from './damage';
import type { TeamFightHeroSetData } from './hero';
import { type BattleRecord, FightResult, type LineUp, Result } from './records';
import { step } from './script';
import { DamageKind, MoveKind, RunwayKind, type RunwayRecord, type Show, type Step, snapshotOf } from './steps';
import { type FightTables, inOrder, type SkillEntry } from './tables';
import { getTargetResult } from './targets';
import { checkDie, fire, Trigger } from './triggers';
import { FULL, Value } from './values';

type Hero = TeamFightHeroSetData;

/**
 * Used when the tables give no limit. It is compared with battle.actionCount, which counts the
 * actions of both sides together.
 */
const DEFAULT_LIMIT = 200;
/** Maximum number of turns per allowed action, so that a fight always ends. */
const TURNS_PER_ACTION = 10;

/**
 * The own side comes first, which fixes the order in which triggers fire. Callers that need living
 * heroes have to check isDie themselves.
 */
const everybody = (battle: Battle): Hero[] => [...battle.side(true), ...battle.side(false)];
const limitOf = ({ tables }: Battle): number => tables.TeamFightBaseConfig?.combatTimeLimit ?? DEFAULT_LIMIT;

// ---- before the first action

function give(chosen: readonly Hero[], ids: readonly number[], from?: Hero): void {
  // Each receiver owns its own copy of the buff. Without a source hero, as with equipment, race
  // bonuses and frenzy, the receiver also counts as the source.
  for (const hero of chosen)
    for (const id of ids) hero.addBuff({ id, ownerUid: hero.uid, fromUid: from?.uid ?? hero.uid });
}

/**
 * Missing skill lists, unknown skill ids and skills without buffs simply yield no entries, so
 * callers need no checks of their own.
 */
const entriesOf = ({ tables }: Battle, skills: readonly number[] | undefined): SkillEntry[] =>
  (skills ?? []).flatMap((id) => tables.TeamFightSkillConfig?.[id]?.buff ?? []);

/** Applies the heroes' initial skills. */
function checkSetHeroActive(battle: Battle): void {
  // This only hands out the buffs. Their effects wait for the trigger that runBattle fires
  // afterwards.
  for (const hero of everybody(battle))
    for (const { active, getTarget, id } of entriesOf(battle, heroRow(battle.tables, hero.id, hero.lv)?.skill))
      if (active === 1)
        give(getTargetResult(battle, hero, getTarget, 0, { type: 0, params: [] }, false).heroes, id, hero);
}

/** Applies equipment or a race bonus to the chosen heroes of the side. */
function help(battle: Battle, isSelf: boolean, { getTarget, targetParam, id }: SkillEntry): void {
  // No single hero is the source here, so the target search gets just the side. A targetParam that
  // is missing or 0 leaves the parameter list empty.
  const count = { type: 1, params: targetParam ? [targetParam] : [] };
  give(getTargetResult(battle, { isSelf }, getTarget, 0, count, false).heroes, id);
}

/**
 * The kind selects the entries that belong to the current phase: runBattle asks for 101 before the
 * second Start and for 1 before Opening.
 */
function checkEquipActive(battle: Battle, kind: number): void {
  for (const isSelf of [true, false])
    for (const equip of battle.equipsOf(isSelf))
      for (const entry of entriesOf(battle, battle.tables.TeamFightEquipConfig?.[equip.id]?.[equip.lv]?.skill))
        if (entry.active === kind) help(battle, isSelf, entry);
}

/** Race → number of heroes. */
export function countRaces(heroes: readonly { race: readonly number[] }[]): Map<number, number> {
  // A hero with several races counts once for each of them. Heroes with races [3, 1] and [1] give
  // 1 → 2 and 3 → 1.
  const counts = new Map<number, number>();
  for (const id of heroes.flatMap(({ race }) => race)) counts.set(id, (counts.get(id) ?? 0) + 1);
  // Sorting by race id makes the order of the bonuses independent of the order of the heroes.
  return new Map([...counts].sort(([a], [b]) => a - b));
}

/** Race → level of its bonus. Races with too few heroes are missing. */
export function echoLevels(tables: FightTables, counts: ReadonlyMap<number, number>): Map<number, number> {
  const levels = new Map<number, number>();
  // The highest level whose needNum is reached wins, whatever the order of the rows. If level 1
  // needs 2 heroes and level 2 needs 4, a count of 3 gives level 1.
  for (const [race, count] of counts)
    for (const [, { level, needNum }] of inOrder(tables.TeamFightRaceEchoConfig?.[race]))
      if (needNum <= count) levels.set(race, Math.max(level, levels.get(race) ?? 0));
  return levels;
}

function checkRaceEchoActive(battle: Battle): void {
  const { tables } = battle;
  const priority = (id: number): number => tables.TeamFightSkillConfig?.[id]?.priority ?? 0;
  for (const isSelf of [true, false])
    for (const [race, level] of echoLevels(tables, countRaces(battle.living(isSelf)))) {
      // The level is looked up among the row values again, because echoLevels returns the level
      // and not the key of its row.
      const row = inOrder(tables.TeamFightRaceEchoConfig?.[race]).find(([, echo]) => echo.level === level)?.[1];
      // Sorts a copy, so that the shared table keeps its order. Skills with equal priority stay in
      // table order, and those without a priority count as 0.
      const skills = [...(row?.skill ?? [])].sort((a, b) => priority(a) - priority(b));
      for (const entry of entriesOf(battle, skills)) help(battle, isSelf, entry);
    }
}

function fireAll(battle: Battle, trigger: Trigger): void {
  // All heroes fire before anything is played, so steps kept under the same index and part end up
  // in one group and are shown together.
  for (const hero of everybody(battle)) fire(battle, hero, trigger, { trigger, index: 0 });
  battle.script.play(trigger);
}

// ---- a single action

/** Fires a trigger and plays its effects immediately. */
function now(battle: Battle, hero: Hero, trigger: Trigger, extra?: readonly Hero[]): boolean {
  // The result tells whether anything was triggered; useSkill relies on it to decide whether an
  // action took place.
  const hasRun = fire(battle, hero, trigger, { trigger, index: 0 }, extra);
  battle.script.play(trigger);
  return hasRun;
}

function checkBurn(battle: Battle, hero: Hero): void {
  // Burns do not add up: only the highest active rate counts. It is applied to the health
  // attribute, not to the health that is left, so a rate of a tenth of FULL takes 100 from a hero
  // with an attribute of 1005, however wounded he is.
  const rate = hero.getBurn();
  if (rate <= 0 || hero.isDie) return;
  const damage = Math.floor((hero.getAttrCurVal(Value.Hp) * rate) / FULL);
  const hit = heroGetDamage(battle, hero, damage);
  // Energy is based on the full burn damage, not on the part that got through the shield.
  const energy = getHitEnergy(hero, damage);
  hero.addTmpValAttr(Value.Energy, energy);
  battle.script.add(
    hpStep(hero, -damage, -hit.realDamage, DamageKind.Pure),
    ...(hit.shield > 0 ? [shieldStep(hero, -hit.shield)] : []),
    energyStep(hero, energy),
  );
  // Fired after the burn step was added, so that the effects of the broken shield are displayed
  // after the loss.
  if (isBroken(hero, hit)) now(battle, hero, Trigger.ShieldBroken);
}

function onAfterAction(battle: Battle, hero: Hero): void {
  // Advances the clock of the whole fight, which both the action limit and the frenzy table refer
  // to. It has to be raised before the lookup below, as the frenzy entries are keyed by the number
  // of completed actions.
  battle.actionCount++;
  battle.script.add(step('Function', { call: 'turn' }));
  const frenzy = battle.tables.TeamFightBaseConfig?.combatTimeExcited?.[battle.actionCount];
  if (frenzy) {
    for (const other of everybody(battle)) give([other], frenzy.buff);
    battle.script.add(step('Function', { call: 'mania', speed: frenzy.speed }));
  }
  // The order counts: burning is settled first, then durations run down, and only then do the
  // AfterAction effects fire.
  checkBurn(battle, hero);
  hero.checkBuffEffectDuration(1, 1);
  now(battle, hero, Trigger.AfterAction);
  // Increase the counter last, so that effects of every third action belong to this one.
  hero.actionCount++;
}

/** Uses up one stun. Returns whether there was one. */
function checkVertigo(battle: Battle, hero: Hero): boolean {
  if (hero.vertigoCount <= 0) return false;
  hero.vertigoCount--;
  battle.script.add(step('Vertigo', { uid: hero.uid, change: -1 }));
  return true;
}

const away = (hero: Hero, other: Hero): number => CoordinateUtil.oddqDistance(hero.pos, other.pos);
const rangeOf = (hero: Hero): number => hero.getAttrCurVal(Value.Range);

/** The nearest visible enemy. */
function getFocusTarget(battle: Battle, hero: Hero): Hero | null {
  // Lurking enemies are ignored, so the result is null if all living enemies lurk. At equal
  // distance the one listed first is kept, because the comparison uses <=.
  const seen = battle.living(!hero.isSelf).filter(({ lurkCount }) => lurkCount <= 0);
  return seen.reduce<Hero | null>(
    (best, other) => (best && away(hero, best) <= away(hero, other) ? best : other),
    null,
  );
}

/**
 * A taunt binds only while the taunting hero is alive and still the focus. The default tauntUid of
 * 0 matches nobody, since simulate numbers heroes from 1.
 */
function isTaunted({ tauntUid, focusTarget }: Hero): boolean {
  return !!focusTarget && !focusTarget.isDie && focusTarget.uid === tauntUid;
}

function checkFocusTarget(battle: Battle, hero: Hero): Hero | null {
  const { focusTarget: target } = hero;
  // A taunted hero keeps his target even if it is out of range or lurking. Any other target is
  // dropped as soon as one of the conditions below fails, and the nearest enemy is chosen anew.
  if (isTaunted(hero)) return target;
  if (target && !target.isDie && target.lurkCount <= 0 && away(hero, target) <= rangeOf(hero)) return target;
  hero.focusTarget = getFocusTarget(battle, hero);
  if (hero.focusTarget && hero.focusTarget !== target)
    battle.script.add(step('FocusTarget', { uids: [hero.uid], targets: [hero.focusTarget.uid], taunts: [] }));
  return hero.focusTarget;
}

/** Uses the skill if it is ready. Returns whether it was used. */
function useSkill(battle: Battle, hero: Hero): boolean {
  checkFocusTarget(battle, hero);
  let hasRun = false;
  // A doubleSkill of 1 means two casts. The call must stay on the left of ||, otherwise a
  // successful first cast would short-circuit the second one.
  for (let i = 0; i <= hero.doubleSkill; i++) hasRun = now(battle, hero, Trigger.Skill) || hasRun;
  // Repeated casts count as one action together. If nothing was triggered, no action is counted
  // and the caller goes on with a normal turn.
  if (hasRun) onAfterAction(battle, hero);
  return hasRun;
}

/** Determines the next hero to act, and the positions of all others on the action bar. */
export function handleHeroRunway(battle: Battle): { hero: Hero; records: RunwayRecord[] } | null {
  const length = battle.tables.TeamFightBaseConfig?.speedBarLength ?? 1000;
  const runners = [...battle.living(true), ...battle.living(false)].map((hero) => {
    // The minimum of 1 prevents a division by zero and negative times when effects reduce the
    // speed too far.
    const speed = Math.max(1, hero.getAttrCurVal(Value.Speed));
    return { hero, speed, time: Math.ceil((length - hero.moveDis) / speed) };
  });
  if (!runners.length) return null;
  // With a length of 1000, a hero with speed 100 at 0 needs 10 ticks, and one with speed 90 at 200
  // needs 9 and acts first; the other advances to 900. Ties go to the higher speed, then to the
  // hero listed first, with the own side in front.
  const first = runners.reduce((best, other) =>
    other.time < best.time || (other.time === best.time && other.speed > best.speed) ? other : best,
  );
  const records = runners.map(({ hero, speed }) => {
    const isGoal = hero === first.hero;
    // Times are rounded up, so others may reach the end in the same tick. They are held at the
    // end, need 0 ticks next time and thus act soon.
    const targetDis = isGoal ? length : Math.min(hero.moveDis + speed * first.time, length);
    hero.moveDis = isGoal ? 0 : targetDis;
    const { uid, id, lv, isSelf } = hero;
    return { uid, id, lv, isSelf, targetDis, isGoal };
  });
  return { hero: first.hero, records };
}

/** Flies to a free field with few enemies nearby. */
function heroFly(battle: Battle, hero: Hero): void {
  // The old focus is cleared even if no field is free, so the search that follows in takeTurn
  // starts from the current position.
  if (!isTaunted(hero)) hero.focusTarget = null;
  const enemies = battle.living(!hero.isSelf);
  const free = CELLS.filter(
    (cell) => !battle.at(cell) && enemies.filter(({ pos }) => CoordinateUtil.oddqDistance(cell, pos) <= 1).length < 2,
  );
  if (!free.length) return;
  hero.pos = battle.random.randomArr(free);
  battle.script.add(step('Flash', { uid: hero.uid, cell: hero.pos }));
}

/** Walks towards the target until it is in range. */
function walk(battle: Battle, hero: Hero, target: Hero): void {
  const path: Hero['pos'][] = [];
  const steps = hero.getAttrCurVal(Value.Move);
  // Both ends of the path are cut off, so the hero does not step onto the field of his target.
  // With 4 steps and range 2, a target 5 fields away in a straight line is approached by 3 fields.
  for (const cell of battle.paths.getHexPath(hero.pos, target.pos).slice(1, -1)) {
    if (path.length >= steps) break;
    path.push(cell);
    if (CoordinateUtil.oddqDistance(cell, target.pos) <= rangeOf(hero)) break;
  }
  if (!path.length) return;
  hero.pos = path.at(-1)!;
  battle.script.add(step('Move', { uid: hero.uid, path, type: MoveKind.Walk, params: [] }));
}

function blow(battle: Battle, hero: Hero, target: Hero): void {
  const row = heroRow(battle.tables, hero.id, hero.lv);
  // The snapshots must be taken before the damage is calculated, so that the attack is displayed
  // with the state before the hit.
  const [caster, goal] = [snapshotOf(hero), snapshotOf(target)];
  const hit = heroAtkHero(battle, hero, target);
  const sound = (name: string | undefined): Step[] => (name ? [step('PlaySound', { sound: name })] : []);
  const effect = (id: number | undefined): Step[] =>
    id ? [step('Effect', { effect: id, caster, targets: [goal], cell: null })] : [];
  battle.script.add(
    step('Sequence', {
      steps: [
        step('HeroAttack', { hero: caster, target: goal }),
        ...sound(row?.atkSound),
        ...effect(row?.bullet),
        ...sound(row?.hitSound),
        ...effect(row?.hitEff),
        step('Parallel', { steps: sufferSteps(target, hit, DamageKind.Blow) }),
        ...suckSteps(hero, hit),
      ],
    }),
  );
  if (isBroken(target, hit)) now(battle, target, Trigger.ShieldBroken);
}

/** Performs all attacks of an action. */
function attack(battle: Battle, hero: Hero, target: Hero): void {
  // The number of attacks is drawn once per action, while replacing buffs are checked anew before
  // each attack.
  const times = hero.atkTimes();
  for (let i = 0; i < times && !hero.isDie; i++) {
    const instead = hero.checkAtkSkillBuff();
    let hurt = [target];
    // Replacing buffs do not need a living target. Without them, an attack on a dead target is
    // skipped and brings no energy and no action, but the loop goes on, as a later attack may be
    // replaced again.
    if (instead.length) {
      const turn = { trigger: Trigger.Attack, index: 0 };
      hurt = [...new Set(instead.flatMap((buff) => buff.triggerEffect(Trigger.Attack, turn).heroes))];
      battle.script.play(Trigger.Attack);
    } else if (target.isDie) continue;
    else blow(battle, hero, target);
    const mana = (battle.tables.TeamFightBaseConfig?.attMana ?? 0) + hero.atkExEnergy;
    // Later attacks of the same action bring less energy: with 50 mana, the first gives 50, the
    // second 25 and the third 16, but at least 1.
    const energy = Math.max(1, Math.floor(mana / (i + 1)));
    hero.addTmpValAttr(Value.Energy, energy);
    battle.script.add(energyStep(hero, energy));
    now(battle, hero, Trigger.AfterAttack, hurt);
    // Each attack counts as an action of its own, so a triple attack brings the limit closer by 3
    // and burns the hero three times.
    onAfterAction(battle, hero);
    // Raised after the AfterAttack effects, which therefore still see the count without this
    // attack.
    hero.atkCount++;
    for (const buff of hero.everyBuff()) buff.onOwnerAfterAtk();
  }
}

/** Adds the display steps of heroes who have just died. */
function bury(battle: Battle): void {
  // The key -1 is used just for deaths, so playing it shows these steps without releasing those
  // kept for other triggers.
  checkDie(battle, { trigger: -1, index: 0 });
  battle.script.play(-1);
}

function takeTurn(battle: Battle, hero: Hero, records: RunwayRecord[]): void {
  const { script } = battle;
  // A stun costs the whole turn, as handleHeroRunway has already put the hero back to the start of
  // the bar. No action is counted for it.
  if (checkVertigo(battle, hero) || hero.isDie) return;
  // A skill postponed by a stun is used instead of moving and attacking. If it cannot be used, the
  // normal turn follows.
  if (hero.isFull && hero.isDelayMaxEnergy && useSkill(battle, hero)) {
    bury(battle);
    return;
  }
  script.add(step('Runway', { type: RunwayKind.Advance, records, uid: hero.uid }));
  if (hero.flyCount > 0) heroFly(battle, hero);
  const target = checkFocusTarget(battle, hero);
  if (target && away(hero, target) > rangeOf(hero)) walk(battle, hero, target);
  // The distance is measured again because walking may have changed it. A hero who still cannot
  // reach his target, or has none, completes an action nevertheless, so time passes.
  if (target && away(hero, target) <= rangeOf(hero)) attack(battle, hero, target);
  else onAfterAction(battle, hero);
  script.add(step('Runway', { type: RunwayKind.Back, records: [], uid: hero.uid }));
  bury(battle);
  // Ended buffs are removed only here, after all triggers of an ordinary turn, so the lists are
  // not replaced halfway through it.
  for (const other of everybody(battle)) if (!other.isDie) other.clearDisabled();
}

/** The fastest hero whose skill is ready. */
const ready = (battle: Battle): Hero | undefined =>
  [...battle.living(true), ...battle.living(false)]
    .filter(({ isFull, isDelayMaxEnergy }) => isFull && !isDelayMaxEnergy)
    .sort((a, b) => b.getAttrCurVal(Value.Speed) - a.getAttrCurVal(Value.Speed))[0];

function fight(battle: Battle): void {
  const limit = limitOf(battle);
  // Stunned turns do not raise actionCount, so the action limit alone would not bound the loop.
  // With the default of 200 actions, it stops after 2000 passes at the latest.
  for (let turns = 0; !battle.isOver && battle.actionCount < limit && turns < limit * TURNS_PER_ACTION; turns++) {
    const skilled = ready(battle);
    if (skilled) {
      // The stun is used up at once, but the skill is postponed to the hero's next turn. The loop
      // then starts over, so that another ready hero can go first.
      if (checkVertigo(battle, skilled)) {
        skilled.isDelayMaxEnergy = true;
        continue;
      }
      if (useSkill(battle, skilled)) {
        // Skills do not move the action bar. Deaths are handled before the next pass, where
        // further ready skills again take precedence over turns.
        bury(battle);
        continue;
      }
      // If the skill cannot be used, the time passes nevertheless, and the next hero acts.
    }
    const next = handleHeroRunway(battle);
    if (!next) break;
    takeTurn(battle, next.hero, next.records);
  }
}

/** Determines the winner: the only remaining side, else the one with more heroes, else the one with more health. A tie is a defeat. */
export function calGameResult(battle: Battle): Result {
  const [own, enemy] = [battle.living(true), battle.living(false)];
  const health = (heroes: Hero[]): number =>
    heroes.reduce((sum, hero) => sum + hero.getTmpValAttr(Value.Hp) / hero.getAttrCurVal(Value.Hp), 0);
  // Health decides only if the numbers are equal. It is summed as shares: two heroes at 0.5 each
  // (1.0) lose against two at 0.9 and 0.3 (1.2).
  const lead = own.length - enemy.length || health(own) - health(enemy);
  return own.length && lead > 0 ? Result.Won : Result.Lost;
}

export const isAllAlive = (battle: Battle): boolean => battle.side(true).every(({ isDie }) => !isDie);

/** Calculates the whole fight between the heroes on the board. */
export function runBattle(battle: Battle, seed: number): Result {
  // Must come before everything else, since choosing targets for the opening buffs may already
  // draw random numbers.
  battle.random.reset(seed);
  checkSetHeroActive(battle);
  fireAll(battle, Trigger.Start);
  checkEquipActive(battle, 101);
  // Start fires a second time, now including the buffs from equipment of kind 101. Races are
  // counted only after that, as they stand by then.
  fireAll(battle, Trigger.Start);
  checkRaceEchoActive(battle);
  checkEquipActive(battle, 1);
  fireAll(battle, Trigger.Opening);
  fight(battle);
  return calGameResult(battle);
}

/** Puts a line-up on the board. Heroes without a table row are skipped. */
export function place(battle: Battle, { elves, equips = [] }: LineUp, isSelf: boolean, uidOf: () => number): void {
  for (const { id, level, star, coord } of elves) {
    // Skipped heroes use up no uid, so the numbers of the others stay consecutive.
    const row = heroRow(battle.tables, id, level);
    if (!row) continue;
    const attributes = getHeroConfigAttrs(battle.tables, id, level, star);
    // Enemy positions are given from the enemy's own view and have to be mirrored to his half of
    // the board.
    const pos = isSelf ? coord : mirrored(coord);
    const { race, job } = row;
    battle.addHero({ uid: uidOf(), id, lv: level, starLv: star, exp: 0, isSelf, race, job, attributes, pos });
  }
  for (const { id, level } of equips) battle.addEquip({ id, lv: level, exp: 0, isSelf });
}

/**
 * Heroes skipped by place are missing from the list of heroes, so its indexes may differ from
 * those of the line-ups.
 */
export interface Outcome {
  result: Result;
  /** Result as sent to the server and used by the run. */
  fightResult: FightResult;
  show: Show;
  actions: number;
  /** In the order of the line-ups, the player's side first. */
  heroes: (BattleRecord & { id: number; isSelf: boolean; isAlive: boolean })[];
}

/**
 * Calculates a complete fight. Both line-ups are given from their owners' point of view (columns 0 to 3). The same seed, line-ups and
 * tables always give the same result.
 */
export function simulate(tables: FightTables, seed: number, own: LineUp, enemy: LineUp): Outcome {
  const battle = new Battle(tables);
  // Both sides share one counter, which keeps uids unique across the fight, as damage records and
  // taunts refer to heroes by uid alone.
  let uid = 0;
  place(battle, own, true, () => ++uid);
  place(battle, enemy, false, () => ++uid);
  const result = runBattle(battle, seed);
  // Calculated regardless of the result, but used only for a victory: a defeat on the limit with
  // all heroes alive is still reported as Lost.
  const won = isAllAlive(battle) ? FightResult.AllAlive : FightResult.Won;
  return {
    result,
    fightResult: result === Result.Won ? won : FightResult.Lost,
    show: battle.script.show,
    actions: battle.actionCount,
    heroes: everybody(battle).map((hero) => ({
      ...battle.recordOf(hero),
      id: hero.id,
      isSelf: hero.isSelf,
      isAlive: !hero.isDie,
    })),
  };
}
