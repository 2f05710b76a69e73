/*
 * Holds the current numbers of a fighter and turns each change into bars, floating numbers and
 * poses. Changes are signed and added to values first, and the display is then refreshed from
 * there. At most one pose runs at a time: take swaps it in, Update advances it and ends it. After
 * die, hits and dodges no longer start poses until Relive.
 */
import { ActionAnimTable } from '../../entity/ActionAnimTable';
import { Attr, type Changes, HitKind } from '../../record/types';
import type { ElementDamage } from '../../show/WuXingDamageContentItem';
import type { BattleRaid } from '../BattleRaid';
import type { Fighter } from '../Fighter';
import { FighterBuffs } from './FighterBuffs';
import { type AIUnitAction, AIUnitDeadFlash, AIUnitEvadeAction, AIUnitHitAction } from './poses';

/** Data of a hit. */
export interface Hurt {
  value: number;
  /** Additional elemental damage. */
  wuxing: readonly ElementDamage[];
  type: HitKind;
}

const PAIN = 0xb44a3b;
const REVIVAL = 'sp_skill_buff_fh';
const HEALING = 'sp_skill_buff_hf';

/** Current values of a fighter during the fight, and the methods that display their changes. */
export class RaidAIUnit extends FighterBuffs {
  readonly values: Changes = {};
  private pose: AIUnitAction | undefined;
  private isDead = false;

  constructor(fighter: Fighter) {
    super(fighter);
  }

  private get raid(): BattleRaid | null {
    return this.fighter.mRaid as BattleRaid | null;
  }

  /** Sets the initial values of a fighter. */
  begin(values: Changes): void {
    // The full health is only a default, because values is assigned after it: MaxHp 500 alone
    // starts at 500, but with an Hp of 300 the fighter starts at 300.
    Object.assign(this.values, { [Attr.Hp]: values[Attr.MaxHp] ?? 0 }, values);
    this.UpdateBlood();
    this.UpdateShield();
  }

  Update(elapsed: number): void {
    if (!this.isDead) this.fighter.placeBars();
    const { pose } = this;
    // The second test keeps a pose that was swapped in while update ran; only the pose that has
    // just finished is cleared.
    if (!pose?.update(elapsed) || this.pose !== pose) return;
    this.pose = undefined;
    pose.exit();
  }

  private take(pose: AIUnitAction): void {
    const { pose: before } = this;
    this.pose = undefined;
    // A death pose is replaced without its exit, which would hide the fighter. The new pose was
    // already constructed by the caller, so this exit runs after the new animation has begun.
    if (before && !(before instanceof AIUnitDeadFlash)) before.exit();
    this.pose = pose;
  }

  // ---- health

  get hp(): number {
    return this.values[Attr.Hp] ?? 0;
  }

  get most(): number {
    return this.values[Attr.MaxHp] ?? 1;
  }

  private change(attribute: Attr, by: number): void {
    this.values[attribute] = (this.values[attribute] ?? 0) + by;
  }

  /**
   * The amount is signed: -30 takes 100 to 70, and a positive one heals. Nothing is clamped, so
   * health can fall below zero.
   */
  lose(by: number): void {
    this.change(Attr.Hp, by);
    this.UpdateBlood();
  }

  UpdateBlood(): void {
    this.fighter.m_Info.Hp = this.hp;
    this.fighter.SetHpBarValue(this.hp, this.most);
  }

  Hurt({ value, wuxing, type }: Hurt, from?: Fighter): void {
    const isCrit = type === HitKind.Critical;
    // In fights that count only damage, a boss without health still takes hits. Only the deadly one is celebrated.
    const wasAlive = this.hp > 0;
    // The elemental parts come on top of value: -100 with parts of -20 and -5 lowers health by
    // 125.
    this.lose(wuxing.reduce((sum, part) => sum + part.value, value));
    this.PlayHit();
    this.fighter.flash(PAIN, 9);
    const isDeadly = wasAlive && this.hp <= 0;
    if (from) this.fighter.flinch(from.x, isCrit, isDeadly);
    // The sign of posIndex does not matter: 1 and -1 both make a deadly hit linger and shake.
    const isLast = isDeadly && Math.abs(this.fighter.m_Info.posIndex) === 1;
    if (isLast) this.raid?.linger();
    if (isCrit || isLast) this.raid?.shake();
    const { blood } = this.raid ?? {};
    if (wuxing.length) blood?.ShowWuixingBlood(this.fighter, type, value, wuxing);
    else blood?.ShowSkillChangeBlood(this.fighter, type, value);
  }

  /** Plays the hit animation and returns its remaining duration in ms. Does not restart a running one. */
  PlayHit(): number {
    if (this.isDead || this.isFrozen) return 0;
    if (!(this.pose instanceof AIUnitHitAction)) this.take(new AIUnitHitAction(this.fighter));
    // The cast holds because the pose either was a hit already or has just become one. A second
    // hit after 150 ms gets the remaining 250 of 400.
    return (this.pose as AIUnitHitAction).left;
  }

  /** Health lost or gained through a buff. */
  BuffChangeHp(value: number, args?: readonly number[]): void {
    this.lose(value);
    this.raid?.blood?.ShowBuffHp(this.fighter, value, args);
    if (value > 0) this.fighter.playEffect(HEALING);
  }

  // ---- other values

  ChangeEnergy(by: number): void {
    this.change(Attr.Energy, by);
    this.fighter.showEnergy(this.values[Attr.Energy]);
  }

  ChangeShield(by: number, showsNumber = true): void {
    this.change(Attr.Shield, by);
    if (by > 0) this.fighter.strengthenShield();
    this.UpdateShield();
    // The number appears only if the shield stays at zero or above: 50 less 20 shows -20, while 50
    // less 60 leaves -10 and shows none.
    if (by < 0 && showsNumber && this.values[Attr.Shield] >= 0) this.raid?.blood?.ShowShield(this.fighter, by);
  }

  UpdateShield(): void {
    this.fighter.showShield(this.values[Attr.Shield] ?? 0, this.most);
  }

  // ---- actions

  Evade(): void {
    if (this.isDead) return;
    this.raid?.blood?.ShowEvade(this.fighter);
    if (!(this.pose instanceof AIUnitEvadeAction)) this.take(new AIUnitEvadeAction(this.fighter));
  }

  get dead(): boolean {
    return this.isDead;
  }

  die(): void {
    if (this.isDead) return;
    // Must be set before take. That call may exit a running hit, whose playCurStatusAnim would
    // otherwise replace the fall that has just begun.
    this.isDead = true;
    this.fighter.HideBloodBar();
    this.take(new AIUnitDeadFlash(this.fighter));
  }

  Relive(hp: number): void {
    const { fighter } = this;
    this.isDead = false;
    // An unfinished death pose is dropped here; left in place, it would hide the revived fighter
    // once its time ran out.
    this.pose = undefined;
    fighter.elf.clear();
    this.values[Attr.Hp] = hp;
    Object.assign(fighter, { visible: true, alpha: 1 });
    this.raid?.place(fighter);
    fighter.standUp();
    this.UpdateBlood();
    this.UpdateShield();
    if (this.values[Attr.Energy] !== undefined) fighter.showEnergy(this.values[Attr.Energy]);
    fighter.playEffect(REVIVAL);
    this.raid?.blood?.showReviveHp(fighter, hp);
    this.raid?.blood?.ShowImageTween('battle_txt_fuhuo', fighter);
    this.playCurStatusAnim();
  }

  playCurStatusAnim(): void {
    // A buff's forced animation comes before the fighter's own stance, and a missing standClip
    // counts as 1.
    if (!this.isDead) this.fighter.play(this.status ?? ActionAnimTable[this.fighter.m_Info.standClip ?? 1][0]);
  }
}
