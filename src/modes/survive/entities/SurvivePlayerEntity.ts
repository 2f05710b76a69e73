/*
 * Turns joystick input into movement and animation, and carries the player's experience, levels
 * and revival. `init` builds the model and the state bar first, since the level step writes to
 * that bar without a null check. Experience runs from `AddExp` through `tryLevelUp` to the skill
 * window, and further levels wait for the choice made there. Hits are worked out in the base
 * class, which calls `onHealthLost` at zero health; there either the revival window opens or the
 * battle ends.
 */
import { GameModules } from '../../../core/modules/GameModules';
import type { XY } from '../../../core/random/MathUtils';
import { Container } from '../../../engine';
import { type SkeletonAnimation, SpineHelper } from '../../../ui/spine';
import type { Joystick } from '../../../ui/touch/Joystick';
import { isOpen, openWindow } from '../../../ui/windows';
import { SurviveBattleManager } from '../SurviveBattleManager';
import { Bits, SurviveAttributeType as Type } from '../SurviveConst';
import { SurviveSuperBuff } from './buffs';
import { EntityState, EntityType } from './SurviveEntityBase';
import { FloatType } from './SurviveFloatLabel';
import { SurvivePickRange } from './SurvivePickRange';
import { SurviveUnitEntityBase } from './SurviveUnitEntityBase';
import type { SurvivePlayerStateBar } from './stateBars';

const NOWHERE: Readonly<XY> = { x: 0, y: 0 };
/**
 * Type 0 makes the buff change no attribute, so its whole effect is the flag that
 * `SurviveSuperBuff` sets for 3000 ms.
 */
const SAFE = { id: 2, timer: 3000, type: 0, valType: 1, value: 0 } as const;
const SIZE = 0.3;
/** Distance in px from the centre of the body to the feet. */
const FEET = 25;

/** The player's figure: follows the joystick, gathers experience and learns skills. */
export class SurvivePlayerEntity extends SurviveUnitEntityBase {
  protected override _bodyRadius = 32;
  private rocker: Joystick | null = null;
  private readonly modelGr = this.addChild(new Container());
  private model: SkeletonAnimation | null = null;
  private stateBar: SurvivePlayerStateBar | null = null;
  pickRange: SurvivePickRange | null = null;
  curLev = 0;
  curExp = 0;
  /** Experience that the next level needs; 0 at the last level. */
  levelUpExp = 0;

  override get entityType(): EntityType {
    return EntityType.Player;
  }
  override get physics_catagory(): number {
    return Bits.Player;
  }
  override get physics_mask(): number {
    return Bits.Enemy | Bits.EnemyBullet;
  }
  /** Enemies touch the player without pushing. */
  override get physics_senser_mask(): number {
    return Bits.Enemy;
  }
  protected get tinted(): SkeletonAnimation | undefined {
    return this.model ?? undefined;
  }

  setRocker(rocker: Joystick | null): void {
    this.rocker = rocker;
  }

  // ---- begin

  override init(position: XY): void {
    this.createEntity();
    super.init(position);
    this.initAttr();
    this.initTalent();
    this.initLv();
    this.initPickRange(position);
  }

  private createEntity(): void {
    const { entityLayer } = SurviveBattleManager.ins();
    const role = GameModules.Config.SurviveRoleConfig?.[GameModules.SurviveModel.selectRoleId];
    this.modelGr.removeChildren();
    this.modelGr.scaleX = this.modelGr.scaleY = SIZE * SurviveBattleManager.globalScale;
    this.modelGr.y = FEET;
    this.model = SpineHelper.createAsyncSpine(role!.res);
    if (this.model) this.modelGr.addChild(this.model);
    this.playModel();
    // A figure that is initialised again hands back its former bar before it takes another.
    if (this.stateBar) entityLayer.putPlayerStateBar(this.stateBar);
    this.stateBar = entityLayer.getPlayerStateBar(this);
  }

  private initAttr(): void {
    const { iniAttr } = GameModules.Config.SurviveBaseConfig!;
    this.setAttributes(
      iniAttr.map(({ id }) => id),
      iniAttr.map(({ value }) => value),
    );
  }

  private initTalent(): void {
    // The empty lists still matter: they clear the skills and kind-wide changes of an earlier use.
    this.setSkills([], []);
  }

  private initLv(): void {
    this.curLev = 0;
    this.curExp = SurviveBattleManager.ins().tryInitPlayerExp();
    // On a fresh figure `levelUpExp` is still 0, so this gains a level only if the manager grants
    // a free one.
    this.tryLevelUp();
    this.stateBar!.refreshHpBar(100);
    this.stateBar!.refreshExpBar(0);
  }

  private initPickRange(position: XY): void {
    this.pickRange = SurviveBattleManager.ins().entityLayer.createEntity(SurvivePickRange, position, [this]);
    // The attributes were set before this area existed, so the pick distance has to be handed over
    // once more.
    this.refreshPickRange();
  }

  // ---- movement

  protected override checkState(): void {
    if (!this.alive) return;
    const { x, y } = this.direction;
    this.changeState(x || y ? EntityState.Active : EntityState.Idle);
  }

  override changeState(state: EntityState): boolean {
    // A state that the base class does not accept leaves the running animation alone instead of
    // restarting it.
    if (!super.changeState(state)) return false;
    if (state === EntityState.Idle) this.stand();
    this.playModel();
    return true;
  }

  private playModel(): void {
    this.model?.setAnimation(0, this.state === EntityState.Active ? 'm_move_1' : 'm_stand_1', true);
  }

  protected override calculateDirection(ms: number): void {
    // The direction has to be set before the base method runs, because that one derives
    // `facingDir` from it.
    this.direction = this.rocker?.getMoveDirection() ?? NOWHERE;
    super.calculateDirection(ms);
    // Straight up or down x is 0, and the figure keeps the side it last looked to.
    if (this.model && this.direction.x) this.model.flipX = this.direction.x < 0;
  }

  override calculateAttr(): void {
    super.calculateAttr();
    this.updateHpBar();
    this.refreshPickRange();
  }

  private refreshPickRange(): void {
    const distance = this.attributes.get(Type.PickDistance);
    if (distance) this.pickRange?.setBodyRadius(distance.currentValue);
  }

  // ---- levels

  AddExp(value: number): void {
    // A need of 0 also holds before the first level, so experience that arrives then is dropped as
    // well.
    if (this.levelUpExp <= 0) return;
    this.curExp += value;
    // Several drops may arrive in the frame of a level-up. `choose` continues with their experience.
    if (isOpen('SurviveSelectSkillPanel')) this.showExp();
    else this.tryLevelUp();
  }

  /** Gains at most one level. The next one follows when the player has chosen a skill. */
  tryLevelUp(): boolean {
    const isFree = SurviveBattleManager.ins().tryInitPlayerLvup();
    const isDue = isFree || (this.levelUpExp > 0 && this.curExp >= this.levelUpExp);
    if (isDue) {
      // The cost must come off before `levelUp` replaces `levelUpExp` with the next need. With 130
      // experience and a need of 50, 80 remain and count towards the next level.
      if (!isFree) this.curExp -= this.levelUpExp;
      this.levelUp();
    }
    this.showExp();
    return isDue;
  }

  private showExp(): void {
    // Experience may exceed the need while a choice is open, hence the cap. 30 of 120 shows 25
    // percent, 150 of 120 shows 100.
    this.stateBar!.refreshExpBar(this.levelUpExp ? Math.min(1, this.curExp / this.levelUpExp) * 100 : 100);
  }

  private levelUp(): void {
    const manager = SurviveBattleManager.ins();
    this.curLev++;
    // A level without a row gets 0, after which `AddExp` ignores drops and the bar stays full.
    this.levelUpExp = GameModules.Config.SurviveLevelConfig?.[this.curLev]?.exp ?? 0;
    this.stateBar!.refreshLv(this.curLev);
    if (!this.alive) return;
    openWindow('SurviveSelectSkillPanel', this.curLev <= 1 ? manager.getInitSkillList() : manager.getRandomSkillList());
  }

  // ---- health

  /** Heals by a number, or by a share of the maximum in percent. */
  AddHealth(value: number, isFlat = true): void {
    // The amount is rounded down and capped at the missing health. At 160 of 250, 10 percent heals
    // 25 and 50 percent heals 90 instead of 125. A result of 0 shows no label.
    const healed = Math.min(this.maxHp - this.curHp, Math.floor(isFlat ? value : (this.maxHp * value) / 100));
    if (!this.alive || healed <= 0) return;
    this.curHp += healed;
    this.updateHpBar();
    SurviveBattleManager.ins().entityLayer.CreateFloatingCharacter(this.getEntityPosition(), healed, FloatType.Heal);
  }

  override takeDamage(amount: number, isCritical = false): number {
    const damage = super.takeDamage(amount, isCritical);
    if (damage > 0 && GameModules.SurviveModel.isTest)
      console.warn('玩家受到', damage, '点伤害,剩余生命', this.curHp, '/', this.maxHp);
    return damage;
  }

  protected override updateHpBar(): void {
    this.stateBar?.refreshHpBar((this.curHp / (this.maxHp || 1)) * 100);
  }

  /** Offers the revival once. Without it, `dead` ends the battle. */
  protected override onHealthLost(): void {
    // The window is tried only after the manager has granted the revival, and a window that fails
    // to open also leads to death. While it is open the player has no health but is still alive.
    const canRevive = SurviveBattleManager.ins().useRevival();
    if (!canRevive || !openWindow('SurviveRevivePanel')) this.dead();
  }

  /** Restores the health and protects the player for a moment. */
  revive(): void {
    // Hits count again as soon as the health is above 0, so the protection follows in the same
    // call.
    this.curHp = this.maxHp;
    this.updateHpBar();
    SurviveSuperBuff.give(this, SAFE);
  }

  override dead(): void {
    // A figure that is already dead does not end the battle again.
    if (!this.alive) return;
    super.dead();
    this.model?.setAnimation(0, 'm_stand_1', true);
    SurviveBattleManager.ins().battleFinish(false);
  }
}
