/*
 * Turns each step of a fight into an action that displays it. showOf() picks the builder for the
 * step's kind from one table; sequences and parallels call it again for their inner steps, so a
 * whole tree of actions is built at once. Simple changes to one fighter go through to(), which
 * finds him only when the action runs. Moves and effects have action classes of their own, while
 * sounds, delays and the runway are plain timed actions.
 */
import { MathUtils } from '../../../../core/random/MathUtils';
import { SoundManager } from '../../../../core/sound/SoundManager';
import { RunwayKind, type Step, type StepKind, type StepOf, WordKind } from '../../fight/steps';
import { TileOwner } from '../board/TeamFightHexTileCell';
import type { TeamFightSetHero } from '../figures/TeamFightSetHero';
import { FloatLabelType, TeamFightFloatLabelAnimator } from '../hud/TeamFightFloatLabel';
import type { Ground } from './Ground';
import { TeamFightFlashAction, TeamFightMoveAction, TeamFightRepelAction } from './moves';
import {
  type TeamFightBaseShowAction,
  TeamFightParallelAction,
  TeamFightSequenceAction,
  TimedAction,
} from './TeamFightBaseShowAction';
import { TeamFightEffectAction } from './TeamFightEffectAction';

type Make<Kind extends StepKind> = (step: StepOf<Kind>, ground: Ground) => TeamFightBaseShowAction;

const RUN = 300;
/** Time in ms until an attack hits, and until the next step after a skill. */
const [BLOW, SKILL] = [270, 420];
const FALL = 350;
const LABEL = 1.2;
const SHARE = 2;
/** Animations of an elf's skills. */
const DEEDS = ['m_attack_4_a', 'm_attack_2_a', 'm_attack_3_a'];

const all = (steps: readonly Step[], ground: Ground): TeamFightBaseShowAction[] =>
  steps.map((step) => showOf(step, ground));

/** Changes a fighting hero. Ignored if he is gone. */
const to =
  <Kind extends StepKind>(change: (hero: TeamFightSetHero, step: StepOf<Kind>, ground: Ground) => void, time = 0) =>
  (step: StepOf<Kind>, ground: Ground): TeamFightBaseShowAction =>
    new TimedAction(() => {
      // Looked up when the action runs, not when it is built, because earlier steps may have
      // removed him. Some steps carry the uid directly, others inside a hero object.
      const hero = ground.heroes.getFighter(
        (step as { uid?: number }).uid ?? (step as { hero: { uid: number } }).hero.uid,
      );
      if (hero) change(hero, step, ground);
    }, time);

/** Shows a floating number or word above a hero. */
function pop(
  hero: TeamFightSetHero,
  { heroes, scene }: Ground,
  text: string,
  type: FloatLabelType,
  params: number[] = [],
) {
  // Scatters labels up to 20 sideways and 40 to 60 above the hero, so that several numbers at once
  // are less likely to cover each other.
  const x = hero.x + MathUtils.limit(-20, 20);
  const y = hero.y - 50 + MathUtils.limit(-10, 10);
  const label = heroes.getLabel(text, type, params, x, y, scene.labGroup);
  TeamFightFloatLabelAnimator.Play(label, LABEL, () => heroes.putLabel(label));
}

const RUNS: Record<RunwayKind, (ground: Ground, step: StepOf<'Runway'>) => void> = {
  [RunwayKind.Advance]: ({ runwayLayer }, { records }) => runwayLayer.updateRunway(records),
  [RunwayKind.Skill]: ({ runwayLayer }, { records }) => records[0] && runwayLayer.maxEnergy(records[0]),
  [RunwayKind.Die]: ({ runwayLayer }, { uid }) => runwayLayer.die(uid),
  [RunwayKind.Back]: ({ runwayLayer }, { uid }) => runwayLayer.gobackStart(uid),
  [RunwayKind.SkillEnd]: ({ runwayLayer }, { uid }) => runwayLayer.maxEnergyFin(uid),
};

/** By kind of step: its display, and the delay before the next one. */
const shows: { [Kind in StepKind]: Make<Kind> } = {
  Sequence: ({ steps }, ground) => new TeamFightSequenceAction(all(steps, ground)),
  Parallel: ({ steps }, ground) => new TeamFightParallelAction(all(steps, ground)),
  PlaySound: ({ sound }) => new TimedAction(() => void SoundManager.ins().PlayEffect(sound)),
  Delay: ({ time }) => new TimedAction(() => {}, time),
  Function: (step, ground) => new TimedAction(() => ground.happens(step)),
  Move: (step, ground) => new TeamFightMoveAction(ground, step),
  Repel: (step, ground) => new TeamFightRepelAction(ground, step),
  Flash: (step, ground) => new TeamFightFlashAction(ground, step),
  Runway: (step, ground) => new TimedAction(() => RUNS[step.type]?.(ground, step), RUN),
  Effect: (step, ground) => new TeamFightEffectAction(ground, step),

  HeroChangeHp: to((hero, { shown, real, damage, isCritical }, ground) => {
    // The hero's health takes real, while shown only decides the label. A shown of 120 floats as
    // healing; -120, and also 0, floats as damage and plays the hurt animation.
    hero.onChangeHp(real);
    ground.healthChanged();
    if (shown > 0) pop(hero, ground, String(shown), FloatLabelType.Heal);
    else {
      pop(hero, ground, String(shown), FloatLabelType.Damage, [damage, Number(isCritical)]);
      hero.playHurtAni();
    }
  }),
  HeroChangeShield: to((hero, { change }) => hero.onChangeShield(change)),
  HeroChangeEnergy: to((hero, { change }) => hero.onChangeEnergy(change)),
  HeroModifyAttr: to((hero, { attribute, value, mode }) => {
    if (mode === SHARE) hero.values.addPerAttr(attribute, value);
    else hero.values.addValAttr(attribute, value);
    hero.updateHpShieldBar();
    hero.updateEnergyBar();
  }),
  HeroStateAttrBuff: to((hero, { isAdded, effect, state, stateParam, attribute, value, percent, list }) => {
    // Adding needs the full description of the buff, but removal names only the effect it came
    // from.
    if (isAdded) hero.values.addStateAttrBuff(effect, state, stateParam, attribute, value, percent, list);
    else hero.values.subStateAttrBuff(effect);
    hero.updateHpShieldBar();
  }),
  Vertigo: to((hero, { change }) => hero.onChangeVertigo(change)),
  SkillEnhPer: to((hero, { change }) => {
    // Adds to a running total, so +20 and a later -20 cancel out.
    hero.values.skillEnhPer += change;
  }),
  IceCold: to((hero, { change }) => hero.onChangeIceCold(change)),
  Lurk: to((hero, { change }) => hero.onChangeLurk(change)),
  ForbidHealingCount: to((hero, { change }) => hero.onChangeForbidHealing(change)),
  Burn: to((hero, { rate, change }) => hero.onChangeBurn(rate, change)),
  ChangeFlag: to(({ values }, { flag, change }) => {
    // Counts instead of switching, so that overlapping buffs work: two with +1 give 2, and after
    // one -1 the flag still stands at 1.
    values.buffFlagCountMap.set(flag, (values.buffFlagCountMap.get(flag) ?? 0) + change);
  }),
  // Covers several heroes in one step, so it does not use to(). The three lists belong together by
  // index.
  FocusTarget: ({ uids, targets, taunts }, { heroes }) =>
    new TimedAction(() => {
      for (const [i, uid] of uids.entries()) {
        const hero = heroes.getFighter(uid);
        // An undefined entry leaves the hero's present target as it is, while 0 is passed on.
        if (hero && targets[i] !== undefined) hero.focusTargetUid = targets[i];
        if (hero && taunts[i] !== undefined) hero.onChangeTaunt(taunts[i]);
      }
    }),
  HeroPopLab: to((hero, { word }, ground) =>
    pop(hero, ground, '', word === WordKind.Slain ? FloatLabelType.Kill : FloatLabelType.Immune),
  ),
  HeroBuff: to((hero, { hero: { id } }) => hero.playBuffAni(DEEDS[id % DEEDS.length]), BLOW),
  HeroAttack: to((hero, { target }) => {
    hero.checkAtkDir(target.pos.col);
    hero.playAtkAni();
  }, BLOW),
  HeroDie: to((hero, _, { heroes, scene }) => {
    heroes.bury(hero);
    const tile = scene.mgr.getTile(hero.pos.col, hero.pos.row);
    if (tile) tile.battleState = TileOwner.Nobody;
    // The next step starts after 350 ms whether or not the animation is over; the figure is handed
    // back only when it has played out.
    void hero.playDieAni().then(() => heroes.putFallen(hero));
  }, FALL),
  MaxEnergy: to((hero, _, { scene }) => {
    hero.flare();
    scene.callSkill(hero);
  }, SKILL),
};

/**
 * The mapped type of shows demands an entry for every kind. The cast is needed because TypeScript
 * cannot tie step.kind to the matching step type in such a lookup.
 */
export const showOf = (step: Step, ground: Ground): TeamFightBaseShowAction =>
  (shows[step.kind] as Make<StepKind>)(step, ground);
