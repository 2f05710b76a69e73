/*
 * Runs a hero from his seat: each update advances the skill control, casts when the cooldown is
 * over and then moves him to the seat's current position. Entering the attack state schedules the
 * hit and the end of the animation, and the state for a new star suspends casting until rest
 * returns him to idle. His star lives in the battle data, so OnUpgrade expects it to have been
 * raised already. The skill control exists only after onAddToEntityMgr.
 */
import { ATTACK, Attr, IDLE, STAR_UP } from '../../constants';
import { heroValue } from '../../heroes';
import type { SkillRow } from '../../tables';
import type { HeroModel, Point } from '../show';
import { DoubleTowerSkillCtrl } from '../skills/DoubleTowerSkillCtrl';
import { DoubleTowerBaseEntity } from './DoubleTowerBaseEntity';
import type { HeroRecord } from './records';
import type { DoubleTowerBaseEntitySnapshotData } from './snapshot';

/** Duration in frames of the animation for a new star. */
const GROWTH = 20;

/** A hero on a seat of the chariot. He cannot be hit. He casts his skill whenever it is ready. */
export class DoubleTowerHeroEntity extends DoubleTowerBaseEntity<HeroRecord> {
  declare model?: HeroModel;
  protected override readonly bodyHeight = 52;
  Occupation = this.data.configData.occupation;
  private skillCtrl?: DoubleTowerSkillCtrl;

  get heroId(): number {
    return this.data.heroData.heroId;
  }
  get SpellCount(): number {
    return this.skillCtrl?.spellCount ?? 0;
  }
  get SkillCtrl(): DoubleTowerSkillCtrl | undefined {
    return this.skillCtrl;
  }

  getHeroData() {
    return this.data.heroData;
  }

  protected override createModel(): void {
    // Keeps the existing show configuration if the table has no row for this model.
    this.showConfig = this.battle.tables.DoubleTowerShowConfig?.[this.data.configData.modelId] ?? this.showConfig;
    this.model = this.battle.show?.hero(this, this.showConfig);
    this.ChangeState(IDLE);
    this.model?.PlayBornAnimation();
    if (this.camp === 1) this.battle.show?.sound('effect_dt_heroEnter');
  }

  override onAddToEntityMgr(): void {
    super.onAddToEntityMgr();
    this.skillCtrl = new DoubleTowerSkillCtrl(this.battle, this, this.data.configData.attackSpeed);
    // The manager has already listed him by now, so the marker counts him and moves to the next
    // seat or disappears.
    this.data.chariot.ShowEmptyImage();
  }

  override Update(frames: number, ms: number): void {
    super.Update(frames, ms);
    // The base update may have ended his life, and a dead hero must not cast.
    if (this.isDie) return;
    // During the animation for a new star the cooldown stands still as well, because OnUpdate is
    // skipped.
    if (this.fsmState !== STAR_UP && this.skillCtrl) {
      this.skillCtrl.OnUpdate(frames);
      if (this.skillCtrl.CdIsOk()) this.skillCtrl.SpellSkill();
    }
    // Comes after casting, so a skill cast in this update starts from the position of the previous
    // one.
    this.SetPos(this.data.chariot.GetHeroSitBoneWorldPos(this.data.heroData.sit));
  }

  override ChangeState(state: number): void {
    // A repeated state is ignored, so an attack cannot restart itself while it is running.
    if (this.fsmState === state) return;
    this.fsmState = state;
    if (state === IDLE) this.model?.SetIdleAnimation();
    else if (state === ATTACK) this.attack();
    else if (state === STAR_UP) {
      this.model?.SetUpAnimation();
      this.addAction(GROWTH, () => this.rest());
    }
  }

  private attack(): void {
    this.PlayAttackSound();
    this.skillCtrl?.OnSpell();
    const speed = this.skillCtrl?.GetSpellSpeedMultiple() ?? 1;
    this.model?.SetAttackAnimation(speed);
    const { onAttack, attackEnd } = this.showConfig;
    // The configured time is doubled and then divided by the speed: 10 gives 20 frames at speed 1
    // and 10 frames at speed 2. The end below scales alike, so both keep pace with the animation.
    this.addAction((2 * onAttack) / speed, () => this.skillCtrl?.TriggerActiveSkillEffect());
    this.addAction((2 * attackEnd) / speed, () => {
      // A forced attack is not ended here and stays in the attack state.
      if (!this.isForceAttacking) this.rest();
    });
  }

  /** Returns to the idle state after an attack or a new star. */
  rest(): void {
    // Undoes the speed that the attack may have set, which would otherwise carry over to the idle
    // animation.
    this.model?.SetAnimTimeScale(1);
    this.ChangeState(IDLE);
  }

  PlayAttackSound(): void {
    const { skillSound } = this.data.configData;
    if (skillSound) this.battle.show?.sound(skillSound);
  }

  updateAttackDirByTarget(target: DoubleTowerBaseEntity): void {
    // A target at exactly the same x makes him face left.
    this.updateAttackDir(target.x > this.x);
  }

  updateAttackDir(right: boolean): void {
    this.model?.face(right);
  }

  /** Plays the effect at the point that the skill hits. */
  playBurstPointAnim({ hitEffect }: SkillRow, targetId: number, at?: Point): void {
    const target = this.battle.entities.GetEntityById(targetId);
    // Shows nothing for a skill without an effect, for a target that is gone or dead, or for a
    // chariot.
    if (!hitEffect || !target || target.IsDie || target === this.battle.entities.GetChariotEntity(target.camp)) return;
    const { name, scale } = hitEffect;
    target.model?.createEffSpine(name, 1, undefined, at, 'a_1', false, scale * target.ModelDir, scale);
  }

  /**
   * Adds the values of this moment. CreateSummonData reads the star to choose the HP parameter of
   * a summoned unit.
   */
  override GetSnapshotData(): DoubleTowerBaseEntitySnapshotData {
    return Object.assign(super.GetSnapshotData(), {
      star: this.getStar(),
      spellCount: this.SpellCount,
      lifeStealVFX: this.data.configData.lifeStealEffect,
    });
  }

  override CalculateAttr(id: number): number {
    return super.CalculateAttr(id) + (id === Attr.Attack ? this.attackByChariot() : 0);
  }

  /** Called after he has got a star. */
  OnUpgrade(): void {
    // A further star during these 20 frames does not restart the animation, but the updates below
    // still take place.
    this.ChangeState(STAR_UP);
    this.SetHeroStar();
    this.updateAttrByUpStar();
    this.skillCtrl?.UpdateSkillList();
    if (this.camp === 1) this.battle.show?.sound('pet_gain');
    this.battle.events.post('DOUBLETOWER_HERO_STAR_UP', this.camp);
  }

  SetHeroStar(): void {
    this.model?.SetHeroStar(this.getStar());
  }

  /**
   * Replaces attack and maximum HP with values computed afresh from level and star, so repeated
   * calls do not add up. A level of 12.7 counts as 12.
   */
  updateAttrByUpStar(): void {
    const { setup } = this.battle.data.sides[this.camp];
    const level = Math.floor(setup.levelOf(this.heroId));
    for (const attribute of [Attr.Attack, Attr.MaxHp])
      this.SetAttr(
        attribute,
        heroValue(this.battle.tables, attribute, this.heroId, level, this.getStar(), setup.bonuses),
      );
  }

  getStar(): number {
    return this.battle.data.GetHeroStarByHeroId(this.heroId, this.camp);
  }

  sellSelf(): void {
    const { data, rewards, events } = this.battle;
    // Must be read before the sale below changes the data that the star comes from. Star 3 reads
    // index 2, and without an entry the price is 0, though the extra coins are still paid.
    const price = this.data.configData.starSellPrice[this.getStar() - 1] ?? 0;
    if (this.camp === 1) rewards.addMyCoin(price + rewards.MyCardSellExtraCoins);
    else rewards.addEnemyCoin(price + rewards.EnemyCardSellExtraCoins);
    data.SellHeroByPos(this.data.heroData.sit, this.camp);
    this.Die(true);
    // Comes after the sale, because the marker depends on the hero count and the next free seat.
    this.data.chariot.ShowEmptyImage();
    events.post('DOUBLETOWER_SELL_HERO', this.camp);
    // The cards must no longer highlight the occupations that he has recommended.
    if (this.camp === 1 && this.data.configData.occupationSuggest) events.post('DOUBLETOWER_HEROHEADCELL_UPDATE');
  }

  /** Does nothing: heroes cannot be hit. */
  override GetHurt(): void {}
  override GetTargetDistSqr(): number {
    return 0;
  }
  /**
   * The target searches of the entity manager do not visit heroes either.
   */
  override CheckTargetCanBeSearch(): boolean {
    return false;
  }
}
