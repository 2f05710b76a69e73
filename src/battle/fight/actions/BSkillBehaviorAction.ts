/*
 * Plays one attack of a skill on the caster and times the actions that follow to its hit.
 * `OnEnter` reads the look from the surrounding cast and queues the strike, its effects and the
 * combo word, then a wait for the rest of the animation. Temporary figures run on a separate
 * clock, `formTime`, which `strike` starts and `OnUpdate` counts down. `OnExit` ends the figure if
 * the action finishes first.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { BecastPos } from '../../idle/attackRows';
import { shout } from '../../idle/shout';
import { BattlePosKind, getEntityTypeByPos } from '../../record/positions';
import { UseSkillKind } from '../../record/types';
import type { Fighter } from '../Fighter';
import { type EffectRow, FieldShare } from '../SkillHelp';
import type { BattleAction } from './BattleAction';
import { BattleEventAction } from './BattleEventAction';
import type { BUseSkillAction } from './BUseSkillAction';
import { call, frames, wait } from './steps';
import { BChangeHpAction } from './values';

const BLOODLINE_COMES = 'blood_come_mp3';
const ARTIFACT_SMOKE = 'sp_skill_shenqi_yanwu';
/** Pictures for special attacks such as counters and combos. */
const WORDS: Record<number, string | undefined> = {
  [UseSkillKind.Counter]: 'battle_txt_fanji',
  [UseSkillKind.Combo]: 'battle_txt_lianji',
};

/** An attack: animation, projectiles and the moment of the hit. */
export class BSkillBehaviorAction extends BattleEventAction {
  /** Remaining time in ms until a temporary figure disappears: an elf or a bloodline. */
  private formTime = 0;

  override OnEnter(): void {
    const { cast } = this;
    const fighter = cast?.casterEntity;
    const look = cast?.m_SkillEffConfig;
    // Without a cast, a caster or a look nothing is queued here, and `formTime` stays 0.
    if (!fighter || !look) return;
    const hitAfter = frames(look.becastEff?.delay);
    this.before(
      call(() => this.strike(look, fighter, cast)),
      this.effects(look, fighter),
      call(() => this.showKind(fighter, cast.args[0])),
    );
    // Only what is left after the hit is waited for: an animation of 1000 ms with a hit after 12
    // frames (400 ms) leaves 600 ms. A hit later than the animation's end gives 0, not a negative
    // wait.
    this.actions.push(wait(Math.max(0, fighter.getAnimTime(fighter.elf.nameOf(look.atkAnim)) - hitAfter)));
  }

  /** The figure disappears after the duration of the attack, even if a hit or a buff has interrupted the animation. */
  override OnUpdate(elapsed: number): boolean {
    if (this.formTime > 0) {
      this.formTime -= elapsed;
      if (this.formTime <= 0) this.endForm();
    }
    return super.OnUpdate(elapsed);
  }

  override OnExit(): void {
    // Without this, a figure whose time is not yet up would stay on the field, as no further
    // update would remove it.
    if (this.formTime > 0) this.endForm();
  }

  private endForm(): void {
    this.formTime = 0;
    const fighter = this.cast?.casterEntity;
    if (!fighter) return;
    // A bloodline is a fighter of its own and is hidden again, whereas an elf is a shape that the
    // caster changes back from.
    if (this.isBloodline) fighter.visible = false;
    else fighter.elf.elfMorphBack();
  }

  private get isBloodline(): boolean {
    return getEntityTypeByPos(this.caster) === BattlePosKind.Bloodline;
  }

  private strike(look: EffectRow, fighter: Fighter, cast: BUseSkillAction): void {
    if (this.isBloodline) {
      fighter.visible = true;
      GameModules.SoundManager?.PlayEffect(BLOODLINE_COMES);
    }
    // `useWuqiDaoGuang` of 1 wins over `notUseWuqi`; with neither set the light is on.
    fighter.setWeaponLight(look.useWuqiDaoGuang === 1 || !look.becastEff?.notUseWuqi);
    // `attacks` belongs to the cast, so a skill with several attacks shouts at most once, on the
    // first.
    const isFirst = !cast.attacks++;
    if (isFirst && cast.isCrit && fighter.isPerson) shout(fighter);
    // Stays 0 for ordinary fighters, which keeps `endForm` from running for them.
    if (this.isBloodline || fighter.elf.isShown) this.formTime = fighter.getAnimTime(fighter.elf.nameOf(look.atkAnim));
    fighter.perform(look.atkAnim, () => fighter.mAI.playCurStatusAnim());
  }

  /** Effects of the attack, each with its delay. Later actions wait for the hit. */
  private effects(look: EffectRow, fighter: Fighter): BattleAction[] {
    const { magicEff, atkEff, flyImg, atkSpec, becastEff } = look;
    const { EntityEffMgr: effects } = GameModules;
    // The first health change under this action determines whom the projectile flies at. Without
    // one, no projectile is fired.
    const [hit] = this.below(BChangeHpAction);
    const target = hit && this.mContext.fighter(hit.target);
    const steps: BattleAction[] = wait(frames(becastEff?.delay));
    if (magicEff?.files?.length)
      steps.push(
        ...call(
          () => effects.CreateMagicEff(magicEff.files!, magicEff.type ?? BecastPos.Bottom, fighter),
          frames(magicEff.delay),
        ),
      );
    if (atkEff?.files?.length)
      steps.push(...call(() => effects.CreateMagicEff(atkEff.files!, BecastPos.Bottom, fighter), frames(atkEff.delay)));
    // The extra wait holds back the hit until the projectile arrives: a delay of 6 frames and a
    // flight of 9 make 15 frames, or 500 ms.
    if (flyImg?.file && target)
      steps.push(
        ...call(() => this.shoot(look, fighter, target), frames(flyImg.delay)),
        ...wait(frames((flyImg.delay ?? 0) + (flyImg.flyTime ?? 0))),
      );
    if (atkSpec?.file)
      steps.push(...call(() => this.coverField(atkSpec.file!, atkSpec.type, fighter), frames(atkSpec.delay)));
    return steps;
  }

  private shoot(look: EffectRow, fighter: Fighter, target: Fighter): void {
    const { EntityEffMgr: effects } = GameModules;
    effects.CreateFlyEff(look, fighter, target);
    // Only artifacts go on to raise smoke and the ground effect at their own feet.
    if (getEntityTypeByPos(this.cast!.caster) !== BattlePosKind.Artifact) return;
    fighter.playEffect(ARTIFACT_SMOKE, BecastPos.Bottom);
    fighter.playEffect(fighter.getShenBingDiLieEff(), BecastPos.Bottom, true);
  }

  private coverField(file: string, share: FieldShare | undefined, fighter: Fighter): void {
    const { POS_CENTER, CENTER_UP_EM_POS, CENTER_UP_MY_POS } = this.mContext;
    const { side = 1 } = fighter.m_Info;
    // The half across from the caster. It is used only for `FieldShare.half`; full, row and unset
    // shares are placed at the centre.
    const half = side === 1 ? CENTER_UP_EM_POS : CENTER_UP_MY_POS;
    GameModules.EntityEffMgr.PlayGlobalEffByPos(file, share === FieldShare.half ? half : POS_CENTER, side);
  }

  /** Shows the name of counters and combos. Combos are counted. */
  private showKind(fighter: Fighter, kind: UseSkillKind): void {
    const info = fighter.m_Info;
    // The count lives in the fighter's data and so outlasts this action: combos in a row give 1,
    // 2, 3, and any other kind sets it back to 0.
    info.compCount = kind === UseSkillKind.Combo ? (info.compCount ?? 0) + 1 : 0;
    const word = WORDS[kind];
    if (word) this.mContext.blood?.ShowImageTween(word, fighter, info.compCount);
  }
}
