/*
 * Turns one recorded skill use into a timed sequence built around the hits that its groups already
 * hold. On entry it picks the appearance, puts the preparation in front of the recorded groups and
 * the ending behind them, and the inherited update then plays the whole queue. The hits below read
 * m_SkillEffConfig through their `cast` link, so it has to be set before they start. If the caster
 * or an appearance is not found, nothing is added and the recorded groups run by themselves.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { BattlePosKind, getEntityTypeByPos, isElfAtk, isModel } from '../../record/positions';
import { HitKind } from '../../record/types';
import { BattleCtrl } from '../BattleCtrl';
import type { Fighter } from '../Fighter';
import { FightType } from '../fightKinds';
import { type EffectRow, SkillAtkType, SkillHelp, skillOf } from '../SkillHelp';
import type { BattleAction } from './BattleAction';
import { BattleEventAction } from './BattleEventAction';
import { BUnitJumpBackAction, BUnitJumpToAtkAction } from './moves';
import { BWaitAction, call, frames, wait } from './steps';
import { BChangeHpAction } from './values';

declare module '../../../core/config/rows' {
  interface TableColumns {
    'battle/fight/actions/BUseSkillAction': {
      ArtifactConfig?: Record<number, { atkEffectid?: number }>;
      PetSoulConfig?: Record<number, { effect?: number }>;
      PetConfig?: Record<number, { effect?: number }>;
    };
  }
}

const DASH = 'dash_normal';
/**
 * 4 frames are about 133 ms, because `frames` counts 30 per second; the 16 below are about 533 ms
 * and the 6 are 200 ms.
 */
const SMOKE_FIRST = frames(4);
const PREPARATION = frames(16);
const LIGHT_AFTER = frames(6);
/** The time in ms to wait for an elf's figure. After that, it attacks invisibly. */
const ELF_LIMIT = 1500;
/** Pause in ms for viewing the clothes in an outfit preview. */
const LOOK_AT_CLOTHES = 1300;

/**
 * The undefined entry makes an appearance without an atkType count as a moving attack.
 */
const MOVING: readonly (SkillAtkType | undefined)[] = [
  undefined,
  SkillAtkType.chongfeng,
  SkillAtkType.center,
  SkillAtkType.xulichongci,
];

/** A cast: the fighter moves into range, performs the skill's behaviours and returns. */
export class BUseSkillAction extends BattleEventAction {
  /** Appearance of the cast. */
  m_SkillEffConfig: EffectRow | undefined;
  casterEntity: Fighter | undefined;
  /** Number of attacks begun so far. */
  attacks = 0;

  /**
   * Ends the walk up the parents, so events below find their nearest cast. It also lets `below`
   * recognise a nested cast and leave out its hits.
   */
  protected override get cast(): BUseSkillAction {
    return this;
  }

  /**
   * One critical hit is enough to make the whole cast critical. Hits of a nested cast do not
   * count.
   */
  get isCrit(): boolean {
    return this.below(BChangeHpAction).some(({ args }) => args[0] === HitKind.Critical);
  }

  get isElf(): boolean {
    return isElfAtk(this.caster);
  }

  /**
   * The first match wins: the artifact's effect, then the weapon's effect for the ActorSkillId
   * skill, then the pet's effect, then the skill's own.
   */
  private getEffectId(fighter: Fighter): number {
    const { ArtifactConfig, PetSoulConfig, PetConfig } = GameModules.Config;
    const { artifactId = 0, petSoulId = 0, id } = fighter.m_Info;
    const artifact =
      getEntityTypeByPos(this.caster) === BattlePosKind.Artifact && ArtifactConfig?.[artifactId]?.atkEffectid;
    if (artifact) return artifact;
    if (this.id === BattleCtrl.ActorSkillId && fighter.weaponEffect) return fighter.weaponEffect;
    const own = skillOf(this.id)?.effectId ?? 0;
    // A pet's effect only replaces an existing one. If the skill has no effectId, `own` is 0, the
    // tables are not consulted and the result is 0. The soul's effect takes precedence over the
    // pet's.
    const pet = own && fighter.isPet && (PetSoulConfig?.[petSoulId]?.effect || PetConfig?.[id]?.effect);
    return pet || own;
  }

  override OnEnter(): void {
    const fighter = this.getCaster();
    const [first] = this.actions;
    if (!fighter) return;
    this.casterEntity = fighter;
    if (!isModel(this.caster))
      this.mContext.battleWin?.runIconEff(
        this.caster,
        this.mContext.GetSpeed(),
        text(skillOf(this.id)?.skillName ?? 0),
      );
    // Only the first group is tested. Without events in it there is no preparation or ending, but
    // later groups still run.
    if (!first?.length) {
      console.log('not useSkill damgeData');
      return;
    }
    const { isCrit } = this;
    const turn = this.mContext.nextCast();
    const look = SkillHelp.randomSkillEffIdByType(this.getEffectId(fighter), fighter.getWuqiType(), isCrit, turn);
    if (!look) return;
    this.m_SkillEffConfig = look;
    // The arguments are evaluated while the queue still holds only the recorded groups, so the
    // search for the first hit sees just those. Both additions are made before the first update of
    // this action.
    this.before(...this.preparation(look, fighter));
    this.actions.push(...this.ending(look, fighter));
  }

  /**
   * Each entry is a group of its own and starts only when the previous one has finished, so the
   * elf has changed its figure or reached its time limit before the fighter runs.
   */
  private preparation(look: EffectRow, fighter: Fighter): BattleAction[][] {
    const raid = this.mContext;
    const { elf } = fighter;
    const word = skillOf(this.id)?.wordPic;
    const jump = MOVING.includes(look.atkType) && this.findJumpPos(look, fighter);
    return [
      call(() => (look.blackScreen ? raid.darken(fighter) : raid.raise(fighter))),
      ...(this.isElf
        ? [
            call(() => elf.elfMorphSmoke()),
            wait(SMOKE_FIRST),
            [new BWaitAction((done) => elf.elfMorph(this.caster, done), ELF_LIMIT)],
          ]
        : []),
      ...(look.shotAnim ? [call(() => fighter.playEffect(look.shotAnim!)), wait(PREPARATION)] : []),
      ...(word ? [call(() => raid.blood?.ShowSkillImageTween(word, fighter))] : []),
      ...(jump ? [[jump]] : []),
    ];
  }

  private findJumpPos(look: EffectRow, fighter: Fighter): BattleAction | undefined {
    // The first hit in record order decides where the fighter runs, even if the skill has several
    // targets. Without a hit there is no approach.
    const [hit] = this.below(BChangeHpAction);
    const target = hit && this.mContext.fighter(hit.target);
    if (!target) return undefined;
    const isCentre = look.atkType === SkillAtkType.center;
    // The place is computed when the cast starts, not when the run starts, so a target that moves
    // during the preparation is not followed.
    const to = isCentre ? this.mContext.POS_CENTER : BUnitJumpToAtkAction.before(target, fighter);
    const way = { to, animation: look.dashAnim ?? DASH, isJump: !!look.needJump };
    return new BUnitJumpToAtkAction(fighter, way, this.isCrit);
  }

  /**
   * Undoes what the preparation changed: a darkened screen is lit again and a fighter who ran
   * returns home. After the last round he stays where he is. waitTime is used only by attacks that
   * do not move, and the sort order is updated last, after the way back.
   */
  private ending(look: EffectRow, fighter: Fighter): BattleAction[][] {
    const raid = this.mContext;
    const { atkType, needJump, waitTime, blackScreen } = look;
    const moves = MOVING.includes(atkType);
    const back = new BUnitJumpBackAction(fighter, { to: fighter.home, animation: DASH, isJump: !!needJump });
    return [
      ...(blackScreen ? [call(() => raid.lighten(), LIGHT_AFTER)] : []),
      ...(moves && !this.isLastRound ? [[back]] : []),
      ...(!moves && waitTime ? [wait(frames(waitTime))] : []),
      ...(raid.raidType === FightType.FashionShow ? [wait(LOOK_AT_CLOTHES)] : []),
      call(() => raid.view?.UpdateSort(true)),
    ];
  }
}
