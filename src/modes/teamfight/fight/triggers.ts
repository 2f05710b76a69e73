import type { Battle } from './battle';
import type { TeamFightBaseBuff } from './buff';
import { energyStep } from './damage';
import type { CountedBuff, TeamFightHeroSetData } from './hero';
import { Part, step, type Turn } from './script';
import { RunwayKind, type Step } from './steps';
import { Value } from './values';

type Hero = TeamFightHeroSetData;

/** The moments that buffs wait for. */
export enum Trigger {
  /** The fight begins; twice, the second time when things have changed who belongs to whom. */
  Start = 1,
  /** The only one that the dead answer. */
  Death = 2,
  /** All who help have come. */
  Opening = 3,
  AfterAction = 4,
  /** A hit of his has slain somebody. */
  Kill = 5,
  ShieldBroken = 6,
  /** In place of a blow. */
  Attack = 7,
  /** The one he was after has died, or one whom he has hurt. */
  TargetDied = 8,
  VictimDied = 9,
  AfterAttack = 10,
  Skill = 100,
}

/** So much may follow from one moment; two shields that answer each other would go on for ever. */
const MOST = 300;

/** Counts down those whose moment has come, and answers the ones that act now. */
function due(
  list: readonly CountedBuff[],
  trigger: number,
  acts: (entry: CountedBuff) => boolean,
): TeamFightBaseBuff[] {
  return list.flatMap((entry) => (entry.buff.checkTrigger(trigger) && acts(entry) ? entry.buff : []));
}

/** A moment has come for somebody: all that waits for it on him acts, one after the other. False: nothing could. */
export function fire(battle: Battle, hero: Hero, trigger: Trigger, turn: Turn, extra?: readonly Hero[]): boolean {
  if (battle.isOver || (hero.isDie && trigger !== Trigger.Death) || battle.followed > MOST) return false;
  const isFirst = !battle.followed++;
  const hasRun = bring(battle, hero, trigger, turn, extra);
  if (isFirst) battle.followed = 0;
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

/** Handles everybody who has just lost the last of his health. */
export function checkDie(battle: Battle, { trigger, index }: Turn): void {
  const next = { trigger, index: index + 1 };
  const steps: Step[] = [];
  for (const hero of [...battle.side(true), ...battle.side(false)]) {
    if (hero.isDead || !hero.isDie) continue;
    const { uid } = hero;
    hero.die();
    fire(battle, hero, Trigger.Death, next);
    for (const enemy of battle.living(!hero.isSelf)) {
      if (enemy.focusTarget === hero) fire(battle, enemy, Trigger.TargetDied, next);
      if (hero.getDmgRecord.has(enemy.uid)) fire(battle, enemy, Trigger.VictimDied, next);
    }
    steps.push(step('HeroDie', { uid }), step('Runway', { type: RunwayKind.Die, records: [], uid }));
    for (const enemy of battle.living(!hero.isSelf))
      if (enemy.tauntUid === uid) {
        enemy.tauntUid = 0;
        steps.push(step('FocusTarget', { uids: [enemy.uid], targets: [], taunts: [0] }));
      }
  }
  if (steps.length) battle.script.keep(next, Part.Last, ...steps);
}
