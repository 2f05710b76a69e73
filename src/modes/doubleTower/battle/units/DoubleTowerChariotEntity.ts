/*
 * Keeps the HP, shield, level and spawn geometry of one side's chariot, and turns NPC rows into
 * soldiers. A hit runs through GetHurt, then the shield, and only the rest reaches reduceHp.
 * SetNowHp and changeBasicMaxHp redraw the HP bar, so the bar needs no polling. The level is a
 * copy of the one in the battle data, so UpdateLevel has to be called after that one changes. The
 * shield appears only in onAddToEntityMgr, which is why the methods that use it accept its
 * absence.
 */
import { AIR, AIR_ROUTE, Attr, type Camp, DoubleTowerConst, FIELD, IDLE, LEFT_ROUTE, SOLDIER } from '../../constants';
import { DoubleTowerHeroData } from '../../heroes';
import { DoubleTowerChiyouShield } from '../halos/shields';
import type { DamageResult } from '../rules';
import type { ChariotModel, Point } from '../show';
import { DoubleTowerBaseEntity } from './DoubleTowerBaseEntity';
import type { DoubleTowerSoldierEntity } from './DoubleTowerSoldierEntity';
import type { ChariotRecord, SoldierRecord } from './records';

/** Duration in frames of the upgrade animation. */
const UPGRADE = 30;
const BLAST = 'sp_dt_strike_1';
/** Distance in px between the soldiers' start and the spawn line, in the air and on land. */
const [AIR_START, LAND_START] = [100, 20];

/** HP bar of a battle head. */
export interface HpBar {
  RefreshHpBar(hp: number, maxHp: number): void;
}

/** The chariot of a side. It carries the heroes and creates the soldiers. Without HP, the side has lost. */
export class DoubleTowerChariotEntity extends DoubleTowerBaseEntity<ChariotRecord> {
  /**
   * Narrows the type without emitting a field, so no initializer resets a model that is already
   * set.
   */
  declare model?: ChariotModel;
  protected override readonly bodyHeight = 40;
  /**
   * Field initializers run after the base constructor, which must therefore have set the data.
   */
  spawnPos = this.data.spawnPos;
  private level = 1;
  private _chiyouShield?: DoubleTowerChiyouShield;
  private hpBar?: HpBar;

  get Level(): number {
    return this.level;
  }
  get chiyouShield(): DoubleTowerChiyouShield | undefined {
    return this._chiyouShield;
  }

  protected override createModel(): void {
    this.model = this.battle.show?.chariot(this);
  }

  /**
   * Runs before the entity manager has given the chariot an Id or stored it. The level is read
   * first because ShowBorn picks the stand animation by it.
   */
  override Init(): void {
    super.Init();
    this.level = this.battle.data.GetTowerLevel(this.camp);
    const hp = this.battle.data.sides[this.camp].setup.chariotHp;
    this.SetBasicMaxHp(hp);
    this.SetNowHp(hp, 0);
    this.ShowBorn();
  }

  override onAddToEntityMgr(): void {
    this._chiyouShield = new DoubleTowerChiyouShield(this.battle, this);
    super.onAddToEntityMgr();
  }

  /** Plays the entrance. The rules use the final position from the start. */
  ShowBorn(): void {
    this.model?.SetStandAnimationByLv(this.level);
    // The idle state and the seat marker wait for the end of the entrance. Without a model the
    // callback does not run.
    this.model?.born(DoubleTowerConst.ChariotBornDistance * this.modelDir, () => {
      this.ChangeState(IDLE);
      this.ShowEmptyImage();
    });
  }

  /**
   * The bar may be attached at any time. It gets the current values at once, and until then
   * RefreshHpBar does nothing.
   */
  InitHpBar(bar: HpBar): void {
    this.hpBar = bar;
    this.RefreshHpBar();
  }

  RefreshHpBar(): void {
    this.hpBar?.RefreshHpBar(this.GetNowHp(), this.GetMaxHp());
  }

  override SetNowHp(hp: number, barTime?: number): void {
    super.SetNowHp(hp, barTime);
    this.RefreshHpBar();
    this.battle.events.send('DOUBLETOWER_CHARIOT_HP_UPDATE', this.camp);
  }

  override changeBasicMaxHp(delta: number, healsToo?: boolean): void {
    super.changeBasicMaxHp(delta, healsToo);
    this.RefreshHpBar();
  }

  /**
   * Order matters: refused hits cost no shield, and the test for a fatal hit sees only the damage
   * that the shield has let through.
   */
  override GetHurt(hit: DamageResult, attackerId = -1, labelX?: number): void {
    if (!this.takes(hit, labelX)) return;
    const result = this.tryReduceDamageByChiYouShiled(hit);
    // Undefined means that the shield took everything. A damage of exactly 0 still goes on to
    // reduceHp.
    if (!result || result.damage < 0) return;
    // Equality is fatal too: with 100 HP, a rest of 100 counts and one of 99 does not. The event
    // goes out before the immunity check, so immunity granted by a listener that runs at once
    // still counts for this hit.
    if (this.nowHp <= result.damage) {
      this.battle.events.send('DOUBLETOWER_SUFFERED_FATAL_DAMAGE', this.camp);
      if (this.haveImmuHurtBuff()) return;
    }
    this.reduceHp(result, attackerId, labelX);
  }

  /** Lets the shield absorb a hit. Returns the rest, or undefined if nothing is left. */
  tryReduceDamageByChiYouShiled(hit: DamageResult): DamageResult | undefined {
    const shield = this._chiyouShield;
    if (!shield || shield.value <= 0) return hit;
    const rest = shield.reduceDamage(hit);
    // The label shows the absorbed part: a hit of 80 with a rest of 30 shows 50, and 30 goes on to
    // the HP. This relies on reduceDamage leaving the damage of the hit itself unchanged.
    this.ShowHurtFloatLabel(hit.resType, hit.damage - rest.damage);
    return rest.damage > 0 ? rest : undefined;
  }

  override reduceHp(result: DamageResult, attackerId?: number, labelX?: number): void {
    super.reduceHp(result, attackerId, labelX);
    this.battle.events.send('DOUBLETOWER_CHARIOT_GET_HURT', this.camp, result.damage);
  }

  override GetHeal(amount: number, healerId: number): void {
    if (this.isDie || this.isDying) return;
    const { limit } = this.battle;
    // The event below reports this changed amount, not the one that the healer asked for.
    const received = limit.isActivate ? limit.ChangeHealReceiveByChariot(amount) : amount;
    super.GetHeal(received, healerId);
    this.battle.events.send('DOUBLETOWER_CHARIOT_GET_HEAL', this.camp, received, healerId);
  }

  /**
   * Any route other than the left and the air one counts as the right lane. The air lane keeps x
   * and moves along y, with modelDir giving the direction.
   */
  getRoutePos(route: number): Point {
    const { x, y } = this.spawnPos;
    if (route === LEFT_ROUTE) return { x: x - DoubleTowerConst.LeftRouteDistance, y };
    if (route === AIR_ROUTE) return { x, y: y - this.modelDir * DoubleTowerConst.AirDis };
    return { x: x + DoubleTowerConst.RightRouteDistance, y };
  }

  /**
   * Moves the start back from the lane position against modelDir. With modelDir 1 and a lane
   * position at y 500, a land unit starts at 480 and an air unit at 400.
   */
  getSpawnSoliderPos(route: number, moveType: number): Point {
    const { x, y } = this.getRoutePos(route);
    return { x, y: y - this.modelDir * (moveType === AIR ? AIR_START : LAND_START) };
  }

  SpawnSoldier(npc: number, route: number): DoubleTowerSoldierEntity | undefined {
    const record = this.CreateSoldierData(npc, route);
    return record && this.battle.entities.CreateSoldierEntity(record);
  }

  /**
   * Only builds the record and adds nothing to the battle, which SpawnSoldier does. An unknown NPC
   * gives undefined, and then no soldier appears.
   */
  CreateSoldierData(npc: number, route: number): SoldierRecord | undefined {
    const row = this.battle.tables.DoubleTowerNPCConfig?.[npc];
    if (!row) return undefined;
    const heroData = new DoubleTowerHeroData();
    // The table's move speed is halved, as for summoned units: 60 in the row becomes 30 here.
    heroData.attr = {
      [Attr.Attack]: row.attack,
      [Attr.AttackInterval]: row.attackSpeed,
      [Attr.MaxHp]: row.hp,
      [Attr.MoveSpeed]: row.moveSpeed / 2,
      [Attr.DamageType]: row.damageType,
    };
    return {
      pos: this.getSpawnSoliderPos(route, row.posType),
      type: SOLDIER,
      moveType: row.posType,
      searchType: row.searchType,
      camp: this.camp,
      heroData,
      soldierId: npc,
      money: row.money,
      modelId: row.modelId,
      projectileRes: row.projectile ?? DoubleTowerConst.DefaultBulletRes,
      attackRange: row.attackRange,
      attackModeType: row.attackType,
      resScale: row.resScale,
      projectileHitRes: row.projectileHitRes,
      route,
    };
  }

  UpdateLevel(): void {
    const before = this.level;
    this.level = this.battle.data.GetTowerLevel(this.camp);
    if (this.level > before) {
      this.model?.ShowUpgrade(this.level);
      // ChangeState ignores a state that is already set. Leaving idle here lets the change back
      // after 30 frames go through and load the stand animation of the new level.
      this.fsmState = -1;
      this.addAction(UPGRADE, () => {
        this.ChangeState(IDLE);
        this.ShowEmptyImage();
      });
      // Only side 1 is heard. Odd levels such as 3 play the first sound, even ones such as 4 the
      // second.
      if (this.camp === 1) this.battle.show?.sound(this.level % 2 ? 'effect_dt_shipLevelUp' : 'effect_dt_unLock');
    }
    // Runs even if the level has not risen.
    this._chiyouShield?.playSpLoopAnim(this.level);
  }

  override ChangeState(state: number): void {
    if (this.fsmState === state) return;
    this.fsmState = state;
    if (state === IDLE) this.model?.SetStandAnimationByLv(this.level);
  }

  /** Marks the next free seat. */
  ShowEmptyImage(): void {
    const { data, entities } = this.battle;
    const heroes = entities.GetHeroCount(this.camp);
    const isFull = heroes >= data.GetHeroMaxCount(this.camp);
    this.model?.markSeat(isFull ? undefined : data.GetCurAddSit(this.camp));
  }

  HideEmptyImage(): void {
    this.model?.markSeat(undefined);
  }

  /** Position of a seat. The rules use fixed positions, the display those of the bones. */
  GetHeroSitBoneWorldPos(seat: number): Point {
    // Seats count from 1, so seat 3 reads index 2, and a number outside the list falls back to the
    // first seat. A position from the model takes precedence over the fixed one.
    const { x, y } = FIELD.seats[seat - 1] ?? FIELD.seats[0];
    return this.model?.GetSitWorldPos(seat) ?? { x: this.x + x, y: this.y + y };
  }

  GetAllHeroTotalAttr(attribute: number): number {
    return this.battle.entities.GetCampHeroes(this.camp).reduce((sum, hero) => sum + hero.GetFinalAttr(attribute), 0);
  }

  /** Distance to the spawn line. The horizontal position does not matter. */
  override GetTargetDistSqr(from: Point): number {
    return (from.y - this.spawnPos.y) ** 2;
  }

  /**
   * Accepts every search type, so land and air units alike can aim at the chariot. The entity
   * manager leaves out a dead one itself.
   */
  override CheckTargetCanBeSearch(): boolean {
    return true;
  }

  override Die(): void {
    this.model?.SetDieAnimationByLv(this.level);
    this.battle.show?.sound('effect_dt_shipBoom');
    this.battle.show?.effect(BLAST, this.GetHitPoint(), 1);
    // The heroes only play their animation here. Their own Die is not called, so this loop leaves
    // them in the hero list.
    for (const hero of this.battle.entities.GetCampHeroes(this.camp)) hero.model?.SetDieAnimation();
    super.Die(false);
  }

  override Release(releaseModel?: boolean): void {
    super.Release(releaseModel);
    this.HideEmptyImage();
  }
}

/**
 * Each call makes its own hero data, so the two chariots never share attributes.
 */
export const chariotRecord = (camp: Camp): ChariotRecord => ({
  pos: FIELD.chariots[camp],
  spawnPos: FIELD.spawns[camp],
  type: 1,
  camp,
  heroData: new DoubleTowerHeroData(),
});
