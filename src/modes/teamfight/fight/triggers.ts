import type { Battle } from './battle';
import type { TeamFightBaseBuff } from './buff';
import { energyStep } from './damage';
import type { CountedBuff, TeamFightHeroSetData } from './hero';
import { Part, step, type Turn } from './script';
import { RunwayKind, type Step } from './steps';
import { Value } from './values';

type Hero = TeamFightHeroSetData;

/**
 * Triggers are the events of a fight to which buffs react.
 *
 * `fire` runs the buffs of one hero in this order: those that wait for the trigger, then delayed buffs whose delay has ended, then buffs that
 * act a limited number of times. Effects can fire further triggers immediately, which forms a chain reaction. Afterwards `checkDie` handles
 * heroes without health: it fires `Death` on them, then `TargetDied` and `VictimDied` on the enemies concerned.
 *
 * Client and server calculate the same fight, so this order must not change.
 */

/** Events to which buffs can react. */
export enum Trigger {
  /** Start of the fight. Fired again if effects have changed the races of heroes. */
  Start = 1,
  /** The only trigger to which dead heroes react. */
  Death = 2,
  /** All initial effects are applied. */
  Opening = 3,
  AfterAction = 4,
  /** A hit of the hero has killed an enemy. */
  Kill = 5,
  ShieldBroken = 6,
  /** Replaces a normal attack. */
  Attack = 7,
  /** The hero's current target has died; an enemy whom he has hurt has died. */
  TargetDied = 8,
  VictimDied = 9,
  AfterAttack = 10,
  Skill = 100,
}

/** Maximum length of a chain reaction. Two shields that trigger each other would otherwise never end. */
const MOST = 300;

/** Counts down the buffs of a trigger and returns those that act now. */
function due(
  list: readonly CountedBuff[],
  trigger: number,
  acts: (entry: CountedBuff) => boolean,
): TeamFightBaseBuff[] {
  return list.flatMap((entry) => (entry.buff.checkTrigger(trigger) && acts(entry) ? entry.buff : []));
}

/** Fires a trigger on a hero and runs his reacting buffs one after another. Returns false if none could act. */
export function fire(battle: Battle, hero: Hero, trigger: Trigger, turn: Turn, extra?: readonly Hero[]): boolean {
  if (battle.isOver || (hero.isDie && trigger !== Trigger.Death) || battle.chainLength > MOST) return false;
  const isFirst = !battle.chainLength++;
  const hasRun = bring(battle, hero, trigger, turn, extra);
  if (isFirst) battle.chainLength = 0;
  return hasRun;
}

function bring(battle: Battle, hero: Hero, trigger: Trigger, turn: Turn, extra?: readonly Hero[]): boolean {
  const isSkill = trigger === Trigger.Skill;
  const ready: TeamFightBaseBuff[] = [];
  for (const buff of hero.buffList)
    if (buff.checkTrigger(trigger)) ready.push(buff);
    else if (isSkill && buff.isActive && buff.configData.trigger.includes(trigger)) {
      hero.isDelayMaxEnergy = true;
      return false;
    }
  let fired = 0;
  const act = (buffs: readonly TeamFightBaseBuff[], targets?: readonly Hero[]): void => {
    for (const buff of buffs)
      if (buff.checkExTrigger())
        buff.triggerEffect(trigger, { trigger: turn.trigger, index: turn.index + fired++ }, targets);
  };
  act(ready, extra);
  if (isSkill) {
    if (!fired) {
      hero.isDelayMaxEnergy = true;
      return false;
    }
    releaseSkill(battle, hero, turn);
  }
  act(due(hero.delayBuffList, trigger, (entry) => entry.count <= 0 || !entry.count--));
  act(due(hero.durationBuffList, trigger, (entry) => entry.count > 0 && !!entry.count--));
  if (isSkill) {
    hero.skillCount++;
    battle.script.keep(turn, Part.Last, step('Runway', { type: RunwayKind.SkillEnd, records: [], uid: hero.uid }));
  }
  if (fired) checkDie(battle, turn);
  return true;
}

function releaseSkill(battle: Battle, hero: Hero, turn: Turn): void {
  const energy = Math.min(hero.getTmpValAttr(Value.Energy), hero.getAttrCurVal(Value.FullEnergy));
  hero.addTmpValAttr(Value.Energy, -energy);
  hero.isDelayMaxEnergy = false;
  const { uid, id, lv, isSelf } = hero;
  const records = [{ uid, id, lv, isSelf, targetDis: 0, isGoal: true }];
  battle.script.keep(
    turn,
    Part.First,
    step('Runway', { type: RunwayKind.Skill, records, uid }),
    energyStep(hero, -energy),
    step('MaxEnergy', { uid }),
  );
}

/** Processes the deaths of all heroes without health. */
export function checkDie(battle: Battle, { trigger, index }: Turn): void {
  const next = { trigger, index: index + 1 };
  const steps: Step[] = [];
  for (const hero of [...battle.side(true), ...battle.side(false)]) {
    if (hero.isDead || !hero.isDie) continue;
    const { uid } = hero;
    hero.die();
    fire(battle, hero, Trigger.Death, next);
    for (const enemy of battle.living(!hero.isSelf))
      if (enemy.focusTarget === hero) fire(battle, enemy, Trigger.TargetDied, next);
    for (const enemy of battle.living(!hero.isSelf))
      if (hero.getDmgRecord.has(enemy.uid)) fire(battle, enemy, Trigger.VictimDied, next);
    steps.push(step('HeroDie', { uid }), step('Runway', { type: RunwayKind.Die, records: [], uid }));
    for (const enemy of battle.living(!hero.isSelf))
      if (enemy.tauntUid === uid) {
        enemy.tauntUid = 0;
        steps.push(step('FocusTarget', { uids: [enemy.uid], targets: [], taunts: [0] }));
      }
  }
  if (steps.length) battle.script.keep(next, Part.Last, ...steps);
}
