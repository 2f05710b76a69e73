/*
 * Times a hero's casts and carries out its skills. OnUpdate counts frames until CdIsOk holds,
 * SpellSkill switches the hero to its attack state, OnSpell restarts the count, and
 * TriggerActiveSkillEffect casts the active skills. A cast assigns its buffs at once or creates
 * bullets whose callbacks assign them on impact. Both pass on the snapshot that was taken at the
 * cast, not the hero's state at impact. Passive skills take another path: they are given to the
 * hero as buffs when learned.
 */
import { ATTACK, Attr, DoubleTowerConst, DoubleTowerSkillConst, RIGHT_ROUTE } from '../../constants';
import type { SkillRow } from '../../tables';
import type { Point } from '../show';
import type { Battle } from '../step';
import type { DoubleTowerBaseEntity } from '../units/DoubleTowerBaseEntity';
import type { DoubleTowerHeroEntity } from '../units/DoubleTowerHeroEntity';
import type { BulletRecord } from '../units/records';
import type { DoubleTowerBaseEntitySnapshotData } from '../units/snapshot';

const { active, passive, maxStarPassive } = DoubleTowerSkillConst.SkillType;
/** Attribute with the number of additional targets. */
const MORE_TARGETS = 16;
/**
 * Default interval, long enough that a hero without an attack interval practically does not cast.
 */
const NEVER = 999_999;
/** Distance in px from the soldiers' start line to the row in which all heroes are assumed to sit. */
const ROW = 65;

/** How a skill reaches its targets: column `targetSelection`. */
const [AT_ONCE, TRACK, TRACK_CURVED, THROUGH, THROUGH_CURVED, RANGE_CURVED, RANGE, FULL, STRAIGHT_FULL] = [
  0, 1, 2, 3, 4, 5, 6, 7, 8,
];

/** Manages the skills of a hero. */
export class DoubleTowerSkillCtrl {
  private readonly _ownerId: number;
  /**
   * Frames since the last cast. It starts at 0, so the first cast also waits a full interval.
   */
  private _nowCd = 0;
  private _spellCount = 0;
  private _activeSkills: number[] = [];
  /**
   * Grows but is not rebuilt, because its skills were already given as buffs and must not be given
   * again.
   */
  private readonly _passiveSkills: number[] = [];

  constructor(
    private readonly battle: Battle,
    private readonly owner: DoubleTowerHeroEntity,
    private readonly _maxCd = NEVER,
  ) {
    this._ownerId = owner.Id;
    this.UpdateSkillList();
  }

  get spellCount(): number {
    return this._spellCount;
  }

  GetOwner(): DoubleTowerHeroEntity | undefined {
    return this.owner.IsDie ? undefined : this.owner;
  }

  /** Adds the skills for the hero's current stars. Learned skills remain. */
  UpdateSkillList(): void {
    const owner = this.GetOwner();
    if (!owner) return;
    const { skill, starPassiveSkill1, starPassiveSkill2, maxStar } = owner.Data.configData;
    this._activeSkills = [];
    for (const id of [skill, starPassiveSkill1, starPassiveSkill2]) {
      // A maxStarPassive becomes available at maxStar, so this method must run again when the
      // stars change.
      const type = this.battle.tables.DoubleTowerSkillConfig?.[id]?.skillType;
      if (type === active) this._activeSkills.push(id);
      else if (type === passive || (type === maxStarPassive && owner.getStar() >= maxStar)) {
        if (this._passiveSkills.includes(id)) continue;
        this._passiveSkills.push(id);
        this.StudyPassiveSkill(id);
      }
    }
  }

  StudyPassiveSkill(skill: number): void {
    this.owner.AcceptSkillBuff([skill], this.owner.GetSnapshotData());
  }

  /** Number of frames between two casts, including the hero's attack speed. */
  private get interval(): number {
    return this.owner.GetFinalAttr(Attr.AttackInterval) || this._maxCd;
  }

  OnUpdate(frames: number): void {
    this._nowCd += frames;
  }
  CdIsOk(): boolean {
    return this._nowCd >= this.interval;
  }
  SpellSkill(): void {
    this.owner.ChangeState(ATTACK);
  }
  OnSpell(): void {
    // Surplus frames are dropped: a count of 32 with an interval of 30 restarts at 0, not at 2.
    this._nowCd = 0;
    this._spellCount++;
  }

  /** Speed of the attack animation, so that it always ends before the next cast. */
  GetSpellSpeedMultiple(): number {
    const { interval } = this;
    const length = 2 * this.owner.ShowConfig.attackEnd;
    // The faster of two speeds wins. With a base of 60, an interval of 30 and attackEnd 20, these
    // are 60 / 30 = 2 and 40 / 29 = 1.38, so 2. With a base of 30 the second one wins. The inner
    // maximum prevents a division by 0.
    return Math.max(this._maxCd / interval, length / Math.max(interval - 1, 1), 0.1);
  }

  GetExtraSkillTargetNum(): number {
    return Math.floor(this.owner.GetFinalAttr(MORE_TARGETS));
  }

  TriggerActiveSkillEffect(): void {
    const owner = this.GetOwner();
    if (!owner) return;
    // One snapshot for the whole cast, so that its skills work with the same attributes even if
    // the first one changes the hero.
    const caster = owner.GetSnapshotData();
    const speed = owner.Data.configData.trajectorySpeed;
    for (const id of this._activeSkills) {
      const skill = this.battle.tables.DoubleTowerSkillConfig?.[id];
      if (skill) this.cast(skill, caster, speed);
    }
  }

  private cast(skill: SkillRow, caster: DoubleTowerBaseEntitySnapshotData, speed: number): void {
    switch (skill.targetSelection) {
      case AT_ONCE:
        // There is no aim here, so the search applies no range and adds no extra targets.
        for (const id of this.search(skill)) this.AssignSkillBuffToTarget(id, skill.id, caster);
        break;
      case TRACK:
      case TRACK_CURVED:
        this.CreateTrackTargetBullet(skill, speed, caster);
        break;
      case THROUGH:
      case THROUGH_CURVED:
        this.CreateThroughBullet(skill, speed, caster);
        break;
      case RANGE_CURVED:
      case RANGE:
        this.CreateRangeBullet(skill, speed, caster);
        break;
      case FULL:
        this.CreateFullBullet(skill, speed, caster);
        break;
      case STRAIGHT_FULL:
        this.CreateStraightFullBullet(skill, speed, caster);
    }
  }

  AssignSkillBuffToTarget(target: number, skill: number, caster: DoubleTowerBaseEntitySnapshotData): void {
    const entity = this.battle.entities.GetEntityById(target);
    // The target may have died since it was chosen, for instance while a bullet was flying.
    if (entity && !entity.IsDie) entity.AcceptSkillBuff([skill], caster);
  }

  /** The soldier closest to the owner's chariot. Without soldiers, the enemy's chariot. */
  searchClosestEnemy(owner: DoubleTowerHeroEntity): DoubleTowerBaseEntity | undefined {
    const { entities } = this.battle;
    // Distance counts along y alone, from the owner's chariot. With home at 0 and soldiers at 300
    // and 200, the one at 200 is chosen. Equal distances keep the soldier found first.
    const home = entities.GetChariotEntity(owner.GetCamp()).spawnPos.y;
    let closest: DoubleTowerBaseEntity | undefined;
    for (const soldier of entities.soldiers)
      if (
        soldier.GetCamp() !== owner.GetCamp() &&
        (!closest || Math.abs(soldier.y - home) < Math.abs(closest.y - home))
      )
        closest = soldier;
    if (closest) return closest;
    const chariot = entities.GetChariotEntity(owner.GetOppositeCamp());
    return chariot.IsDie ? undefined : chariot;
  }

  CreateTrackTargetBullet(skill: SkillRow, speed: number, caster = this.owner.GetSnapshotData()): void {
    const aim = this.searchClosestEnemy(this.owner);
    if (!aim) return;
    this.owner.updateAttackDirByTarget(aim);
    // The aim sets the centre of the search, while the skill's row decides who is hit. A separate
    // bullet is created per target.
    for (const id of this.search(skill, aim)) {
      const target = this.battle.entities.GetEntityById(id);
      if (!target) continue;
      this.battle.bullets.CreateTrackTargetBullet({
        ...this.record(skill, this.fairSpeed(speed, target)),
        targetPos: target.GetHitPoint(),
        targetIds: [id],
        hitCallback: () => this.hit(skill, id, caster),
      });
    }
  }

  CreateRangeBullet(skill: SkillRow, speed: number, caster = this.owner.GetSnapshotData()): void {
    const aim = this.searchClosestEnemy(this.owner);
    if (!aim) return;
    this.owner.updateAttackDirByTarget(aim);
    // The targets are selected at launch around the aim. Its hit point is copied, so the stored
    // place does not depend on the aim's own object.
    this.battle.bullets.CreateRangeBullet({
      ...this.record(skill, this.fairSpeed(speed, aim)),
      targetPos: { ...aim.GetHitPoint() },
      targetIds: this.search(skill, aim),
      hitEffData: skill.hitEffect,
      hitCallback: (id = -1) => this.AssignSkillBuffToTarget(id, skill.id, caster),
    });
  }

  CreateThroughBullet(skill: SkillRow, speed: number, caster = this.owner.GetSnapshotData()): void {
    const { entities, bullets } = this.battle;
    const enemy = this.owner.GetOppositeCamp();
    const lane = entities.GetLandRouteWithMostEntity(enemy);
    const [own, other] = [entities.GetChariotEntity(this.owner.GetCamp()), entities.GetChariotEntity(enemy)];
    if (own.IsDie || other.IsDie) return;
    this.owner.updateAttackDir(lane === RIGHT_ROUTE);
    // The bullet flies from chariot to chariot along the lane, so pos replaces the hero's position
    // from record and the speed is not adapted to a seat. Targets are not known yet and come with
    // the callback.
    bullets.CreateThroughBullet({
      ...this.record(skill, speed),
      pos: own.getRoutePos(lane),
      targetPos: other.getRoutePos(lane),
      targetIds: [],
      hitCallback: (id = -1) => this.hit(skill, id, caster),
    });
  }

  CreateFullBullet(skill: SkillRow, speed: number, caster = this.owner.GetSnapshotData()): void {
    const { flyingObjectEffect } = skill;
    const bullet = this.fullScreen(skill, speed, caster, this.owner.GetPos());
    // Only this kind may have no picture. It then hits immediately.
    this.battle.bullets.CreateFullBullet({ ...bullet, bulletResData: flyingObjectEffect });
  }
  CreateStraightFullBullet(skill: SkillRow, speed: number, caster = this.owner.GetSnapshotData()): void {
    this.battle.bullets.CreateStraightFullBullet(this.fullScreen(skill, speed, caster, undefined));
  }

  private fullScreen(
    skill: SkillRow,
    speed: number,
    caster: DoubleTowerBaseEntitySnapshotData,
    pos: Point | undefined,
  ): BulletRecord {
    return {
      ...this.record(skill, speed),
      pos,
      targetIds: [],
      hitEffData: skill.hitEffect,
      // Targets are searched on impact, not at launch. The request has neither a position nor a
      // searcher, so a range in the row is ignored and a Self row finds nobody.
      hitCallback: () => {
        for (const id of this.battle.search.GetSearchTargetIds(skill.target, { camp: caster.Camp }))
          this.AssignSkillBuffToTarget(id, skill.id, caster);
      },
    };
  }

  private hit(skill: SkillRow, id: number, caster: DoubleTowerBaseEntitySnapshotData): void {
    const target = this.battle.entities.GetEntityById(id);
    if (!target || target.IsDie) return;
    this.owner.playBurstPointAnim(skill, id, target.GetHitPoint());
    this.AssignSkillBuffToTarget(id, skill.id, caster);
  }

  /** Selects targets near an aim, or anywhere. */
  private search(skill: SkillRow, aim?: DoubleTowerBaseEntity): number[] {
    return this.battle.search.GetSearchTargetIds(skill.target, {
      camp: this.owner.GetCamp(),
      pos: aim?.GetPos(),
      searchId: this._ownerId,
      exSkillTargetNum: aim ? this.GetExtraSkillTargetNum() : 0,
    });
  }

  /** The seats of one ship are nearer to the enemy. Adapts the speed so that bullets need the same time from both ships. */
  private fairSpeed(speed: number, target: DoubleTowerBaseEntity): number {
    const from = this.owner.GetHitPoint();
    const to = target.GetHitPoint();
    const row = this.battle.entities.GetChariotEntity(this.owner.GetCamp()).spawnPos.y + ROW * this.owner.modelDir;
    // Scales the speed by the real distance over the distance from the assumed row. With speed 10,
    // no sideways offset, 50 px of flight and 100 px from the row, the bullet gets 5 and needs 50
    // / 5 = 10, the same as 100 / 10 from the row. If the result is 0 or not a number, the given
    // speed is used.
    return (speed * Math.hypot(to.x - from.x, to.y - from.y)) / Math.hypot(to.x - from.x, target.y - row) || speed;
  }

  private record(skill: SkillRow, speed: number): Omit<BulletRecord, 'hitCallback'> {
    // A handle is requested per call, so a bullet needs its own record. Callers spread it first
    // and then override what differs, such as pos or bulletResData.
    return {
      id: this.battle.bullets.GetHandle(),
      ownerId: this._ownerId,
      camp: this.owner.GetCamp(),
      type: skill.targetSelection,
      pos: this.owner.GetHitPoint(),
      speed,
      bulletResData: skill.flyingObjectEffect ?? DoubleTowerConst.DefaultBulletRes,
    };
  }
}
