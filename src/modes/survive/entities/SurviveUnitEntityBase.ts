/*
 * Gives a moving figure its attributes, health, learned skills and timed buffs. `addAddition`
 * routes a change to the unit with its skills, to one skill or to a kind of skills;
 * `calculateAttr` must follow a change of the unit's own attributes, because speed and maximum
 * health are stored copies. Levelling a skill runs its table steps through `addAddition` and then
 * refreshes skills. Each frame updates the skills, then the buffs, then the flash. A hit passes
 * dodge and reduction, and at zero health `onHealthLost` decides what follows.
 */
import { GameModules } from '../../../core/modules/GameModules';
import type { XY } from '../../../core/random/MathUtils';
import { Attribute } from '../../base/Attribute';
import { SurviveBattleManager } from '../SurviveBattleManager';
import { SurviveConst, SurviveAttributeType as Type } from '../SurviveConst';
import type { SurviveSkill } from '../skills/SurviveSkill';
import { SurviveSkillFactory } from '../skills/SurviveSkillFactory';
import type { AttributeEntry } from '../tables';
import type { SurviveBuff } from './buffs';
import { FloatType } from './SurviveFloatLabel';
import { SurviveMovableEntityBase } from './SurviveMovableEntityBase';

/** Duration in ms of the red flash of a figure that was hit. */
const FLASH = 100;
const [HURT, WHITE] = [0xb40000, 0xffffff];
/**
 * Boundary between the targets of `addAddition`: 0 is the unit with all its skills, 1 to 100 a
 * kind of skills, and a number above 100 is first looked up as the id of a learned skill.
 */
const SKILL_IDS = 100;

/** The player or an enemy: attributes, hit points, skills and buffs. */
export abstract class SurviveUnitEntityBase extends SurviveMovableEntityBase {
  readonly attributes = new Map<Type, Attribute>();
  readonly activeSkills = new Map<number, SurviveSkill>();
  /**
   * Working set of `skillLevelUp`, emptied at the start of each call; its content means nothing in
   * between.
   */
  private readonly needUpgradSkills = new Set<SurviveSkill>();
  /** Changes of kinds of skills, which also apply to skills learned later. */
  private readonly kindAdditions: { kind: number; type: Type; percent: number; flat: number }[] = [];
  readonly buffList: SurviveBuff[] = [];
  curHp = 0;
  maxHp = 0;
  /** The unit takes no damage. */
  isSuper = false;
  /** Additional targets that each bullet may hit. */
  skillPenetrate = 0;
  /**
   * The last direction that was not zero, so a unit that stands still keeps one.
   */
  facingDir: XY = { x: 1, y: 0 };
  private flash = 0;
  /**
   * Remaining ms of a push; at 0 or below the unit moves by its own speed.
   */
  private repelled = 0;
  private repelVelocity: XY = { x: 0, y: 0 };

  /** The object that turns red after a hit. */
  protected abstract get tinted(): { tint: number } | undefined;

  attributeOf(type: Type): number {
    return this.attributes.get(type)?.currentValue ?? 0;
  }

  // ---- attributes

  /** Gives a new unit its attributes and full health. */
  setAttributes(types: readonly Type[], values: readonly number[]): void {
    this.attributes.clear();
    for (const [i, type] of types.entries()) this.attributes.set(type, new Attribute(type, values[i]));
    // Both start from 0 because `calculateAttr` only raises the maximum. A reused unit would
    // otherwise keep a greater one from before.
    this.curHp = this.maxHp = 0;
    this.calculateAttr();
    this.curHp = this.maxHp;
  }

  /** Applies changed attributes. The maximum health never falls during a battle. */
  calculateAttr(): void {
    this._speed = this.attributes.get(Type.MoveSpeed)?.currentValue ?? this._speed;
    this.skillPenetrate = Math.floor(this.attributeOf(Type.SkillPenetrate));
    // A base of 200 with 25 percent gives 250.
    const health = Math.floor(this.attributeOf(Type.MaxHealth) * (1 + this.attributeOf(Type.MaxHpPer) / 100));
    if (health <= this.maxHp) return;
    // The gain goes to the current health too, so the missing part stays the same: 150 of 200
    // becomes 200 of 250.
    this.curHp += health - this.maxHp;
    this.maxHp = health;
  }

  /** Changes an attribute of the unit with all its skills, of one skill, or of a kind of skills. See `AttributeEntry`. */
  addAddition(target: number, type: Type, value: number): void {
    const row = GameModules.Config.SurviveAttributeConfig?.[type];
    if (!row) return;
    // Rows of type 2 hold percentages, so 10 becomes [10, 0]; for other types it becomes [0, 10].
    const [percent, flat] = row.type === 2 ? [value, 0] : [0, value];
    const single = target > SKILL_IDS ? this.activeSkills.get(target) : undefined;
    if (single) {
      single.addAddition(type, percent, flat);
      return;
    }
    // A change of the whole unit needs no entry in `kindAdditions`, because `addSkill` copies the
    // unit's own additions into a new skill.
    if (!target) this.attributes.get(type)?.addAddition(percent, flat);
    else if (target <= SKILL_IDS) this.kindAdditions.push({ kind: target, type, percent, flat });
    for (const skill of this.activeSkills.values()) {
      const { id, skillKind } = skill.skillConfig;
      // A skill whose id equals the kind is left out, by the same rule as in `addSkill`.
      if (!target || (skillKind === target && id !== target)) skill.addAddition(type, percent, flat);
    }
  }

  // ---- skills

  setSkills(ids: readonly number[], levels: readonly number[]): void {
    this.activeSkills.clear();
    this.kindAdditions.length = 0;
    for (const [i, id] of ids.entries()) this.addSkill(id, levels[i]);
  }

  addSkill(id: number, level = 1): void {
    if (this.activeSkills.has(id)) {
      this.skillLevelUp(id, level);
      return;
    }
    const row = GameModules.Config.SurviveSkillConfig?.[id];
    if (!row) return;
    const Skill = SurviveSkillFactory.getSurviveSkill(id);
    const skill = new Skill(this, row, row.castType === 2 ? level : 1);
    // The new skill catches up with the additions that the unit collected before it was learned.
    for (const type of SurviveConst.SkillAttributes) {
      const own = this.attributes.get(type);
      if (own) skill.setAddition(type, own.additionPercent, own.additionValue);
    }
    for (const { kind, type, percent, flat } of this.kindAdditions)
      if (kind === row.skillKind && kind !== id) skill.addAddition(type, percent, flat);
    // The skill has to be in the map before its steps run, because `skillLevelUp` and entries that
    // name its id look it up there.
    this.activeSkills.set(id, skill);
    // For a skill learned at level 3, cast type 2 applies steps 0, 1 and 2 here, while cast type 1
    // applies steps 0 and 1 through `skillLevelUp`.
    if (row.castType === 2) for (let step = 0; step < level; step++) this.applyStep(row.upLvAttribute, step);
    else this.skillLevelUp(id, level - 1);
    this.calculateAttr();
  }

  /** Steps past the end of the table repeat the last one. */
  private applyStep(steps: readonly AttributeEntry[][], step: number): readonly AttributeEntry[] {
    const entries = steps[step] ?? steps.at(-1) ?? [];
    for (const { id, attrId, value } of entries) this.addAddition(id, attrId, value);
    return entries;
  }

  skillLevelUp(id: number, levels = 1): void {
    const skill = this.activeSkills.get(id);
    if (!skill) return;
    const { castType, upLvAttribute } = skill.skillConfig;
    const changed = this.needUpgradSkills;
    changed.clear();
    // For cast type 1 the table begins with the step from level 1 to 2, which is step 0. For the
    // others the same rise applies step 1.
    const first = castType === 1 ? skill.lv - 1 : skill.lv;
    skill.lv += levels;
    let isUnitChanged = false;
    for (let step = first; step < first + levels; step++)
      for (const entry of this.applyStep(upLvAttribute, step)) {
        if (!entry.id) isUnitChanged = true;
        const named = this.activeSkills.get(entry.id);
        if (named) changed.add(named);
      }
    // An entry with id 0 has changed all skills as well, so all are refreshed, after the unit's
    // own values are up to date. The set refreshes a skill once even if several entries name it.
    if (isUnitChanged) {
      this.calculateAttr();
      for (const each of this.activeSkills.values()) changed.add(each);
    }
    for (const each of changed) each.upgradeSkill();
  }

  // ---- damage

  protected isDodge(): boolean {
    // The random number stays below 100, so a dodge of 0 never succeeds and one of 100 always
    // does.
    return Math.random() * 100 < this.attributeOf(Type.Dodge);
  }
  protected getRealDamage(amount: number): number {
    // With 25 percent reduction 40 becomes 30. A hit costs at least 1, even at a reduction of 100
    // or more.
    return Math.max(1, Math.round(amount * (1 - this.attributeOf(Type.DamageReduction) / 100)));
  }

  /** Returns the damage taken, or −1 for a unit that cannot be hurt. */
  takeDamage(amount: number, isCritical = false): number {
    // Zero health is refused even while `alive` is true, so a player who is being offered a
    // revival cannot lose the health twice.
    if (!this.alive || this.isSuper || !this.curHp) return -1;
    const { entityLayer } = SurviveBattleManager.ins();
    if (this.isDodge()) {
      entityLayer.CreateFloatingCharacter(this.getEntityPosition(), 0, FloatType.Dodge);
      return 0;
    }
    const damage = this.getRealDamage(amount);
    entityLayer.CreateFloatingCharacter(
      this.getEntityPosition(),
      damage,
      isCritical ? FloatType.Critical : FloatType.Normal,
    );
    this.curHp = Math.max(0, this.curHp - damage);
    this.flash = FLASH;
    this.updateHpBar();
    if (!this.curHp) this.onHealthLost();
    return damage;
  }
  protected updateHpBar(): void {}
  protected onHealthLost(): void {
    this.dead();
  }

  /** Kills the unit, even if it is protected. */
  seckill(): void {
    // This goes past `takeDamage` and `onHealthLost`, so neither `isSuper` nor a revival prevents
    // the death.
    this.curHp = 0;
    this.dead();
  }

  /** Pushes the unit away for a moment. Speed in world units per second. */
  repel({ x, y }: XY, speed: number, ms: number): void {
    if (ms <= 0) return;
    // A new push replaces a running one; they do not add up.
    this.repelled = ms;
    this.repelVelocity = { x: x * speed, y: y * speed };
  }

  addBuff(buff: SurviveBuff): void {
    this.buffList.push(buff);
  }

  // ---- frames

  override init(position: XY, ...params: unknown[]): void {
    this.isSuper = false;
    this.flash = this.repelled = 0;
    // The buffs are dropped without their `onEnd`, which is why the protection is reset
    // separately.
    this.buffList.length = 0;
    super.init(position, ...params);
  }

  protected override onUpdate(ms: number): boolean {
    super.onUpdate(ms);
    for (const skill of this.activeSkills.values()) skill.onUpdate(ms);
    // The loop needs a copy, because a buff that ends removes itself from `buffList` during its
    // update.
    if (this.buffList.length) for (const buff of [...this.buffList]) buff.onUpdate(ms);
    this.showFlash(ms);
    return true;
  }

  private showFlash(ms: number): void {
    const { tinted } = this;
    if (!tinted || (!this.flash && tinted.tint === WHITE)) return;
    // With frames of 33 ms the 100 ms run 67, 34, 1, 0: three red frames, then white again.
    this.flash = Math.max(0, this.flash - ms);
    tinted.tint = this.flash ? HURT : WHITE;
  }

  protected override calculateDirection(_ms: number): void {
    const { x, y } = this.direction;
    if (x || y) this.facingDir = this.direction;
  }

  protected override acceptMove(ms: number): void {
    // The push has to come after the normal move to replace its velocity. When its time is over,
    // the unit's own speed is put back.
    super.acceptMove(ms);
    if (this.repelled <= 0) return;
    this.repelled -= ms;
    this.body?.SetLinearVelocity(this.repelled > 0 ? this.repelVelocity : this.speedVec);
  }

  override dead(): void {
    if (!this.alive) return;
    super.dead();
    for (const skill of this.activeSkills.values()) skill.stopSkill();
    // `splice(0)` empties the list before the first call, so a buff finds itself already removed
    // when it hears of the death.
    for (const buff of this.buffList.splice(0)) buff.onOwnerDead();
  }
}
