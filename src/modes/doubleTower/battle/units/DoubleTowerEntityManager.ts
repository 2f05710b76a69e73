/*
 * Registers the entities of a battle and answers questions about them, such as who is closest to a
 * point. The create methods and SpawnSummon pass through add, which initializes the entity and
 * then lets AddEntity give it an Id, file it and fire the birth trigger. The map by Id and the
 * lists of soldiers and heroes hold the same entities, so AddEntity and RemoveEntity must change
 * them together. Both chariots have to exist before any target search, because eachTarget reads
 * them without a check.
 */
import {
  Attr,
  type Camp,
  DoubleTowerConst,
  HERO,
  LAND,
  LEFT_ROUTE,
  PERCENT,
  RIGHT_ROUTE,
  SOLDIER,
} from '../../constants';
import { DoubleTowerHeroData, InitialHeroAttr } from '../../heroes';
import { DoubleTowerBaseManager } from '../DoubleTowerBaseManager';
import type { Point } from '../show';
import { Trigger } from '../skills/triggers';
import type { DoubleTowerBaseEntity } from './DoubleTowerBaseEntity';
import { chariotRecord, DoubleTowerChariotEntity } from './DoubleTowerChariotEntity';
import { DoubleTowerHeroEntity } from './DoubleTowerHeroEntity';
import { DoubleTowerSoldierEntity } from './DoubleTowerSoldierEntity';
import { DoubleTowerSummonEntity } from './DoubleTowerSummonEntity';
import type { ChariotRecord, HeroRecord, SoldierRecord, SummonRecord } from './records';
import type { DoubleTowerBaseEntitySnapshotData } from './snapshot';

const ALL = 3;

/**
 * Shared by SpawnSummon and CreateSummonData, so that the first can pass its arguments on
 * unchanged.
 */
type SummonArgs = [
  startPos: Point,
  id: number,
  master: DoubleTowerBaseEntitySnapshotData,
  pos: Point,
  extraAttrs: Readonly<Record<number, number>>,
  extraBuffs: readonly number[],
  route: number,
  extraLifeTime: number,
  /** Original of a copied unit. The copy inherits `ratio` of its strength. */
  source?: SummonRecord,
  ratio?: number,
  excludeBuffs?: number[],
];

/** Maximum number of summoned units per side, because some of them summon others. */
const MOST_SUMMONS = 24;

/** Creates, finds and removes all entities. */
export class DoubleTowerEntityManager extends DoubleTowerBaseManager {
  /**
   * A Map keeps insertion order, so the entities are visited from oldest to newest.
   */
  private readonly entityDict = new Map<number, DoubleTowerBaseEntity>();
  /**
   * Last Id given. Ids start at 1 and are not reused, not even after clear.
   */
  private index = 0;
  /**
   * Unset until createChariots has run. RemoveEntity and clear leave both chariot fields as they
   * are.
   */
  private myChariot!: DoubleTowerChariotEntity;
  private enemyChariot!: DoubleTowerChariotEntity;
  private soldierList: DoubleTowerSoldierEntity[] = [];
  private readonly heroes: Record<Camp, DoubleTowerHeroEntity[]> = { 1: [], 2: [] };
  private isReversed = false;

  createChariots(): void {
    this.CreateChariotEntity(chariotRecord(1));
    this.CreateChariotEntity(chariotRecord(2));
  }

  override clear(): void {
    // Releases the entities directly, so this method posts none of the events that RemoveEntity
    // posts for dead soldiers or removed heroes.
    for (const entity of this.entityDict.values()) entity.Release(true);
    this.entityDict.clear();
    this.soldierList = [];
    this.heroes[1] = [];
    this.heroes[2] = [];
  }

  /** Updates all entities. The sides take turns in being first. */
  Update(frames: number, ms: number): void {
    // Works on a copy: an entity created during this pass waits for the next one, while one
    // removed during it is still called. With entities 1, 2 and 3, one pass runs 1, 2, 3 and the
    // next 3, 2, 1.
    const entities = [...this.entityDict.values()];
    if (this.isReversed) entities.reverse();
    this.isReversed = !this.isReversed;
    for (const entity of entities) entity.Update(frames, ms);
  }

  CreateChariotEntity(record: ChariotRecord): DoubleTowerChariotEntity {
    return this.add(new DoubleTowerChariotEntity(this.battle, record));
  }
  CreateHeroEntity(record: HeroRecord): DoubleTowerHeroEntity {
    return this.add(new DoubleTowerHeroEntity(this.battle, record));
  }
  CreateSoldierEntity(record: SoldierRecord): DoubleTowerSoldierEntity {
    return this.add(new DoubleTowerSoldierEntity(this.battle, record));
  }

  SpawnSummon(...args: SummonArgs): DoubleTowerSummonEntity | undefined {
    const { Camp } = args[2];
    // Counts only the summoned units on the master's side. With 23 of them the call still
    // succeeds, with 24 it returns undefined.
    if (this.soldierList.filter((one) => one.IsSummon && one.camp === Camp).length >= MOST_SUMMONS) return undefined;
    const record = this.CreateSummonData(...args);
    return record && this.add(new DoubleTowerSummonEntity(this.battle, record));
  }

  /**
   * Builds the record without adding anything. The ratio defaults to PERCENT, which means full
   * strength for a copy.
   */
  CreateSummonData(
    ...[startPos, id, master, pos, extra, buffs, route, extraLife, source, ratio = PERCENT, excludeBuffs]: SummonArgs
  ): SummonRecord | undefined {
    const row = this.battle.tables.DoubleTowerNPCSummonConfig?.[id];
    if (!row) return undefined;
    // A copy takes its share from the original and rounds down: an attack of 301 at a ratio of
    // half of PERCENT gives 150. Without an original, the master's attribute is scaled by the
    // row's parameter and not rounded.
    const share = (attribute: Attr, parameter: number): number =>
      source
        ? Math.floor(((source.heroData.attr[attribute] ?? 0) * ratio) / PERCENT)
        : (master.GetAttr(attribute) * parameter) / PERCENT;
    const heroData = new DoubleTowerHeroData();
    // The initial values come first so that the entries below replace them. The HP parameter
    // depends on the master's star: star 3 reads index 2, a master without a star counts as star
    // 1, and a missing entry gives 0.
    heroData.attr = {
      ...InitialHeroAttr,
      [Attr.Attack]: share(Attr.Attack, row.summonAttackParameter),
      [Attr.MaxHp]: share(Attr.MaxHp, row.summonHpParameter[(master.star ?? 1) - 1] ?? 0),
      [Attr.AttackInterval]: row.attackSpeed,
      [Attr.MoveSpeed]: row.moveSpeed / 2,
      [Attr.DamageType]: row.damageType,
    };
    // Copied, because the caller's object must stay unchanged. Values from the row are added, not
    // replaced: 5 from the caller and 3 from the row for the same attribute make 8.
    const extraAttrs: Record<number, number> = { ...extra };
    for (const [attribute, value] of row.additionalAttribution ?? [])
      extraAttrs[attribute] = (extraAttrs[attribute] ?? 0) + value;
    // The type SOLDIER makes RemoveEntity take summoned units out of the soldier list as well. The
    // caller's buffs come before those of the row, and the extra life time is added to the row's.
    return {
      pos,
      type: SOLDIER,
      moveType: row.posType,
      searchType: ALL,
      camp: master.Camp,
      heroData,
      soldierId: id,
      money: row.money,
      modelId: row.modelId,
      projectileRes: row.projectile ?? DoubleTowerConst.DefaultBulletRes,
      projectileHitRes: row.projectileHitRes,
      attackRange: row.attackRange,
      attackModeType: row.attackType,
      resScale: row.resScale,
      route,
      buffList: [...buffs, ...(row.buffList ?? [])],
      masterData: master,
      target: row.Target,
      extraAttrs,
      lifeTime: row.lifeTime + extraLife,
      startPos,
      excludeBuffs,
    };
  }

  /**
   * Init runs first, so it can use neither the Id nor a lookup of the entity in this manager.
   */
  private add<Entity extends DoubleTowerBaseEntity>(entity: Entity): Entity {
    entity.Init();
    this.AddEntity(entity);
    return entity;
  }

  AddEntity(entity: DoubleTowerBaseEntity): number {
    const id = ++this.index;
    const { events } = this.battle;
    const camp = entity.GetCamp();
    this.entityDict.set(id, entity);
    if (entity instanceof DoubleTowerChariotEntity) {
      if (camp === 1) this.myChariot = entity;
      else this.enemyChariot = entity;
    } else if (entity instanceof DoubleTowerSoldierEntity) {
      this.soldierList.push(entity);
      events.post('DOUBLETOWER_SOLDIER_CREATE', camp);
    } else if (entity instanceof DoubleTowerHeroEntity) {
      this.heroes[camp].push(entity);
      events.post('DOUBLETOWER_ADD_HERO', camp);
    }
    // Must precede the next two calls, so that they can work with the Id.
    entity.Id = id;
    entity.onAddToEntityMgr();
    // Reaches all entities, including the new one, and the list tells them who was born. It comes
    // after onAddToEntityMgr because the chariot's shield and the hero's skill control are created
    // there.
    this.EntityBuffCtrlTrigger(Trigger.OnEntityBorn, [id]);
    return id;
  }

  /** A destroyed chariot remains available through its side. */
  RemoveEntity(id: number): void {
    const entity = this.entityDict.get(id);
    // Makes a second removal harmless: the events are posted once per entity.
    if (!entity) return;
    const { events } = this.battle;
    const camp = entity.GetCamp();
    if (entity.GetType() === SOLDIER) {
      // Builds a new array instead of cutting the old one, so a loop that is still running over
      // the old list skips nobody.
      this.soldierList = this.soldierList.filter((soldier) => soldier.Id !== id);
      events.post('DOUBLETOWER_SOLDIER_DEAD', camp);
    } else if (entity.GetType() === HERO) {
      this.heroes[camp] = this.heroes[camp].filter((hero) => hero.Id !== id);
      events.post('DOUBLETOWER_HEROREMOVEFROMLIST', camp);
    }
    this.entityDict.delete(id);
  }

  EntityDie(id: number): void {
    this.RemoveEntity(id);
  }

  /** Activates the buffs with this trigger on the given entities. */
  EntityBuffCtrlTrigger(time: number, ids: readonly number[]): void {
    // Iterates over a copy, because a triggered buff may add or remove entities.
    for (const entity of [...this.entityDict.values()]) entity.CheckTriggerBuff(time, ids);
  }

  /** Activates the buffs with this trigger on the heroes of a side, or of both. */
  CheckTriggerHeroesBuff(time: number, argument: unknown, camp?: Camp): void {
    // Without a side, the heroes of side 1 come before those of side 2.
    for (const side of [1, 2] as const)
      if (!camp || camp === side) for (const hero of this.heroes[side]) hero.CheckTriggerBuff(time, argument);
  }

  GetEntityById(id: number): DoubleTowerBaseEntity | undefined {
    return this.entityDict.get(id);
  }
  GetChariotEntity(camp: Camp): DoubleTowerChariotEntity {
    return camp === 1 ? this.myChariot : this.enemyChariot;
  }
  GetChariot(camp: Camp): number {
    return this.GetChariotEntity(camp).Id;
  }
  GetAllChariotEntity(): [mine: DoubleTowerChariotEntity, enemy: DoubleTowerChariotEntity] {
    return [this.myChariot, this.enemyChariot];
  }
  /**
   * Leaves out destroyed chariots, so the result can have two, one or no Ids.
   */
  GetCampChariotIds(): number[] {
    return this.GetAllChariotEntity().flatMap(({ Id, IsDie }) => (IsDie ? [] : [Id]));
  }
  /**
   * Returns the live list. New heroes show up in it, but a removal replaces the array, so do not
   * keep the result for later.
   */
  GetCampHeroes(camp: Camp): readonly DoubleTowerHeroEntity[] {
    return this.heroes[camp];
  }
  GetHeroListByCamp(camp: Camp): readonly DoubleTowerHeroEntity[] {
    return this.heroes[camp];
  }
  getMyHeroList(): readonly DoubleTowerHeroEntity[] {
    return this.heroes[1];
  }
  GetHeroCount(camp: Camp): number {
    return this.heroes[camp].length;
  }
  GetHeroEntityByHeroId(heroId: number, camp: Camp): DoubleTowerHeroEntity | undefined {
    return this.heroes[camp].find((hero) => hero.heroId === heroId);
  }
  GetHeroIds(): number[] {
    return [...this.heroes[1], ...this.heroes[2]].map(({ Id }) => Id);
  }
  /** Soldiers and summoned units of both sides. */
  get soldiers(): readonly DoubleTowerSoldierEntity[] {
    return this.soldierList;
  }
  GetCampSoldierIds(moveType: number): number[] {
    return this.soldierIds(moveType, false);
  }
  GetCampSummonIds(moveType: number): number[] {
    return this.soldierIds(moveType, true);
  }
  /**
   * Covers both sides. Soldiers and summoned units are kept apart, and the move type must match
   * exactly.
   */
  private soldierIds(moveType: number, isSummon: boolean): number[] {
    return this.soldierList.flatMap((soldier) =>
      soldier.IsSummon === isSummon && soldier.moveType === moveType ? [soldier.Id] : [],
    );
  }
  GetSoldierCount(camp: Camp): number {
    return this.soldierList.filter((soldier) => soldier.GetCamp() === camp).length;
  }
  /** Whether all soldiers of the current batch are dead. Summoned units do not count, because some heroes always have one. */
  IsAllSoldierDie(): boolean {
    // Looks at both sides, and is also true when the list is empty.
    return this.soldierList.every(({ IsSummon }) => IsSummon);
  }
  GetCampOccupationNum(camp: Camp, occupation: number): number {
    return this.heroes[camp].filter((hero) => hero.Occupation === occupation).length;
  }
  HaveSameOccipation(camp: Camp): boolean {
    // A set drops duplicates: occupations 2, 2 and 5 leave two entries for three heroes, so the
    // result is true. Without heroes it is false.
    return new Set(this.heroes[camp].map(({ Occupation }) => Occupation)).size < this.heroes[camp].length;
  }

  /** The lane on land with most soldiers of a side. A random one if both have the same number. */
  GetLandRouteWithMostEntity(camp: Camp): number {
    // Below zero means more soldiers on the left: three left and one right give -2.
    let balance = 0;
    for (const soldier of this.soldierList)
      if (soldier.GetCamp() === camp && soldier.moveType === LAND)
        balance += soldier.Data.route === LEFT_ROUTE ? -1 : 1;
    // The random number is drawn only on a tie, so other calls do not advance the generator. A 0
    // becomes -0.5 and picks the left lane, a 1 becomes 0.5 and picks the right.
    return (balance || this.battle.data.Random(0, 2) - 0.5) < 0 ? LEFT_ROUTE : RIGHT_ROUTE;
  }

  /** Soldiers and chariot of the other side near a point. */
  GetCollisionDetection(point: Point, radius: number, camp: Camp): number[] {
    // The side passed in is the searching one. Distances stay squared to avoid a root, and the
    // edge counts: a soldier 3 px across and 4 px down is hit at radius 5. The chariot measures
    // only the vertical distance.
    const ids: number[] = [];
    this.eachTarget(camp, (entity) => {
      if (entity.GetTargetDistSqr(point) <= radius ** 2) ids.push(entity.Id);
    });
    return ids;
  }

  SearchClosestTarget(from: Point, range: number, camp: Camp, searchType: number): number | undefined {
    let closest: number | undefined;
    // Starts at the range itself, so a target exactly at the edge is still accepted.
    let least = range ** 2;
    this.eachTarget(camp, (entity) => {
      const distance = entity.GetTargetDistSqr(from);
      // On a tie the first one found stays. As eachTarget visits the chariot last, a soldier at
      // the same distance wins over it.
      if (distance > least || (distance === least && closest !== undefined)) return;
      if (!entity.CheckTargetCanBeSearch(searchType)) return;
      least = distance;
      closest = entity.Id;
    });
    return closest;
  }

  /**
   * Heroes are never visited, so neither search can return one.
   */
  private eachTarget(camp: Camp, visit: (entity: DoubleTowerBaseEntity) => void): void {
    for (const soldier of this.soldierList) if (soldier.camp !== camp) visit(soldier);
    const chariot = camp === 1 ? this.enemyChariot : this.myChariot;
    if (!chariot.IsDie) visit(chariot);
  }
}
