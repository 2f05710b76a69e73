/*
 * Holds a fighter's health, shield, energy and buffs during a fight, and passes each visible
 * change on to the fighter and to the raid's floating texts. `begin` fills the values, and later
 * calls change them by differences. Death runs on a clock in `Update`: a delay, then a flickering
 * fall, then the fighter is hidden. The standing animation is derived from the buffs, so whatever
 * interrupts it ends with `playCurStatusAnim`. The raid may be absent, in which case its texts and
 * shakes are skipped and the speed counts as 1.
 */
import { GameModules } from '../../core/modules/GameModules';
import { Ease, Tween } from '../../engine';
import { Act } from '../entity/MapEntity';
import { Attr, type Changes, HitKind } from '../record/types';
import type { BattleRaid } from './BattleRaid';
import type { Fighter } from './Fighter';

/** A buff, as the tables describe it. */
export interface SkillEffectRow {
  id: number;
  group: number;
  icon?: string;
  /** A word over the fighter's head. */
  wordArt?: string;
  hitEffs?: string[];
  lastEffs?: string[];
  endEff?: string;
  effectEffs?: string[];
  /** What the fighter does as long as it lasts. */
  status?: string;
}

interface Buff {
  row: SkillEffectRow;
  count: number;
}

export interface Hurt {
  value: number;
  kind: HitKind;
}

const STEP_ASIDE = 100;
const EVADE = 300;
const FALL = 800;
/**
 * Change of alpha per update, not per millisecond, so the flicker follows the frame rate while
 * `FALL` follows elapsed time.
 */
const FLICKER = 0.15;
const PAIN = 0xb44a3b;

const rows = (): Record<number, SkillEffectRow | undefined> =>
  (GameModules.Config as { SkillEffectConfig?: Record<number, SkillEffectRow> }).SkillEffectConfig ?? {};

/** Keeps what a fight does to a fighter, and lets the fighter show it. */
export class RaidAIUnit {
  readonly values: Changes = {};
  /**
   * Keyed by the buff's group, not its id, so two ids of one group share a single entry.
   */
  private readonly mBuffIds = new Map<number, Buff>();
  private falling = 0;
  /**
   * Time left before the fall. Undefined means that no death is pending, whereas 0 means that the
   * next update starts the fall.
   */
  private fallsIn: number | undefined;
  private fading = -1;

  constructor(private readonly fighter: Fighter) {}

  private get raid(): BattleRaid | null {
    return this.fighter.mRaid as BattleRaid | null;
  }

  private get speed(): number {
    return this.raid?.GetSpeed() ?? 1;
  }

  /** Takes over the values with which a fighter begins. */
  begin(values: Changes): void {
    // Later sources win: `{ MaxHp: 500 }` starts at 500 health, but a given Hp of 200 replaces
    // that default.
    Object.assign(this.values, { [Attr.Hp]: values[Attr.MaxHp] ?? 0 }, values);
    this.UpdateBlood();
    this.UpdateShield();
  }

  Update(elapsed: number): void {
    if (this.fallsIn !== undefined) {
      this.fallsIn -= elapsed;
      if (this.fallsIn <= 0) this.fall();
    }
    if (this.falling <= 0) return;
    this.falling -= elapsed;
    const { fighter } = this;
    // From 1 the alpha sinks by 0.15 per update and is held at 0 on the seventh, where the
    // direction turns and it rises again.
    fighter.alpha = Math.min(1, Math.max(0, fighter.alpha + FLICKER * this.fading));
    if (fighter.alpha <= 0 || fighter.alpha >= 1) this.fading = -this.fading;
    // Staying invisible is what keeps `dead` true once both timers have run out.
    if (this.falling <= 0) fighter.visible = false;
  }

  // ---- health

  UpdateBlood(): void {
    this.fighter.showHp(this.values[Attr.Hp], this.values[Attr.MaxHp] ?? 1);
  }

  /** A blow. */
  Hurt({ value, kind }: Hurt): void {
    this.change(Attr.Hp, value);
    this.UpdateBlood();
    // A status animation takes precedence over the flinch. If the fighter dies meanwhile,
    // `playCurStatusAnim` does nothing, so the late callback cannot make him stand up again.
    if (!this.status) void this.fighter.playOnce(Act.Hurt).then(() => this.playCurStatusAnim());
    Tween.get(this.fighter)
      .set({ tint: PAIN })
      .wait(300 / this.speed)
      .to({ tint: 0xffffff }, 33, Ease.cubicOut);
    this.raid?.blood?.showHit(this.fighter, value, kind);
    if (kind === HitKind.Critical) this.raid?.shake();
  }

  /** Something that works on it takes or gives health. */
  BuffChangeHp(value: number, word = ''): void {
    this.change(Attr.Hp, value);
    this.UpdateBlood();
    this.raid?.blood?.showChange(this.fighter, value, word);
  }

  Relive(hp: number): void {
    // Both timers and the visibility must be reset before `playCurStatusAnim`, which refuses to
    // play while `dead` is true.
    this.fallsIn = undefined;
    this.falling = 0;
    this.values[Attr.Hp] = hp;
    Object.assign(this.fighter, { visible: true, alpha: 1 });
    this.fighter.effect('sp_skill_buff_fh');
    this.raid?.blood?.showWord(this.fighter, '复活');
    this.UpdateBlood();
    this.playCurStatusAnim();
  }

  /** Falls after a while. */
  die(delay = 0): void {
    this.fallsIn = delay;
  }

  get dead(): boolean {
    // Covers the three stages of death: waiting to fall, falling, and hidden. A fighter hidden for
    // another reason counts as dead too.
    return this.fallsIn !== undefined || this.falling > 0 || !this.fighter.visible;
  }

  private fall(): void {
    this.fallsIn = undefined;
    this.falling = FALL;
    this.fading = -1;
    // Empties the bar whatever health is stored; `values` itself is not changed.
    this.fighter.showHp(0, 1);
    void this.fighter.playOnce(Act.Die);
  }

  // ---- the other values

  private change(attribute: Attr, by: number): void {
    this.values[attribute] = (this.values[attribute] ?? 0) + by;
  }

  ChangeEnergy(by: number): void {
    this.change(Attr.Energy, by);
  }

  ChangeShield(by: number, showNumber = true): void {
    this.change(Attr.Shield, by);
    // A loss is shown only if the shield covers it: 50 off a shield of 80 shows a number, 50 off
    // 30 leaves -20 and shows none.
    if (by < 0 && showNumber && this.values[Attr.Shield] >= 0) this.raid?.blood?.showChange(this.fighter, by, '护盾');
    this.UpdateShield();
  }

  UpdateShield(): void {
    this.fighter.showShield(this.values[Attr.Shield] ?? 0, this.values[Attr.MaxHp] ?? 1);
  }

  /** Steps aside, away from the enemy, and back. */
  Evade(): void {
    const { fighter } = this;
    const { x } = fighter.home;
    const away = fighter.m_Info.side === 1 ? -STEP_ASIDE : STEP_ASIDE;
    // Both legs share the time and shrink with the speed: at speed 2 each takes 300 / 2 / 2 = 75
    // ms. The targets are measured from `home`, so evading again halfway does not shift the
    // fighter for good.
    const leg = EVADE / 2 / this.speed;
    Tween.get(fighter, { override: true })
      .to({ x: x + away }, leg, Ease.sineIn)
      .to({ x }, leg, Ease.sineIn);
    this.raid?.blood?.showWord(fighter, '闪避');
  }

  // ---- what works on it

  AddBuff(id: number, stacked: boolean, count: number): void {
    const row = rows()[id];
    // A buff that does not stack is ignored while its group is present, so not even its count is
    // taken over.
    if (!row || (!stacked && this.mBuffIds.has(row.group))) return;
    const known = this.mBuffIds.get(row.group);
    // `count` is the new total, not an addition. Setting a known group again keeps its place in
    // the map, which matters for `status`.
    this.mBuffIds.set(row.group, { row, count });
    if (row.wordArt) this.raid?.blood?.showWord(this.fighter, row.wordArt);
    for (const file of row.hitEffs ?? []) this.fighter.effect(file);
    this.fighter.showBuff(row.group, count, row.icon, row.lastEffs?.[0]);
    if (!known && row.status) this.playCurStatusAnim();
  }

  /** Down to a count; nothing is left of it at 0. */
  RemoveBuff(id: number, count: number): void {
    const row = rows()[id];
    const buff = row && this.mBuffIds.get(row.group);
    if (!row || !buff) return;
    // `count` is what remains, not what is taken away. The icon and lasting effect need no new
    // files here, as `AddBuff` has passed them already.
    if (count > 0) {
      buff.count = count;
      this.fighter.showBuff(row.group, count);
      return;
    }
    this.mBuffIds.delete(row.group);
    this.fighter.removeBuff(row.group);
    if (row.endEff) this.fighter.effect(row.endEff);
    // Runs after the deletion, so that the fighter falls back to another buff's status or to
    // standing.
    if (row.status) this.playCurStatusAnim();
  }

  /** A buff does something. */
  playBuffEffect(id: number): void {
    for (const file of rows()[id]?.effectEffs ?? []) this.fighter.effect(file);
  }

  private get status(): string | undefined {
    // A map iterates in order of insertion, so among several buffs with a status the group that
    // was added first decides.
    return [...this.mBuffIds.values()].find(({ row }) => row.status)?.row.status;
  }

  playCurStatusAnim(): void {
    if (!this.dead) this.fighter.play(this.status ?? Act.Stand);
  }
}
