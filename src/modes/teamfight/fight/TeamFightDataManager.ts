import { BaseClass } from '../../../core/modules/BaseClass';
import { GameModules } from '../../../core/modules/GameModules';
import { Battle, getHeroConfigAttrs, heroRow } from './battle';
import { isSame } from './board';
import type { TeamFightHeroSetData } from './hero';
import {
  type BattleRecord,
  HeroState,
  type PlacedHero,
  type ReadyRecord,
  type SetRecord,
  type TeamFightEquipBagData,
  type TeamFightHeroBagData,
} from './records';
import { countRaces, echoLevels, place } from './simulate';
import type { Cell } from './steps';

/** A fighter and a thing as they are typed in for a trial. */
export interface TestHero extends Cell {
  id: number;
  lv: number;
  starLv: number;
}
export interface TestEquip {
  id: number;
  lv: number;
}

/** Who takes part in the fight that is shown: the player's pack, his placements, and everybody on the board. */
export class TeamFightDataManager extends BaseClass {
  bagHeroDataList: TeamFightHeroBagData[] = [];
  readyRecordDataList: ReadyRecord[] = [];
  /** The fight itself. */
  battle = new Battle(GameModules.Config);
  private lastUid = 0;

  /** Numbers for who and what comes to the board; each one is given once. */
  get globalUid(): number {
    return ++this.lastUid;
  }

  clear(): void {
    this.bagHeroDataList = [];
    this.readyRecordDataList = [];
    this.battle = new Battle(GameModules.Config);
    this.lastUid = 0;
  }

  /** Everything of the run's next fight; `elves`: who stands where already. */
  init(elves?: readonly PlacedHero[] | null): void {
    this.clear();
    this.initData(elves ?? GameModules.TeamFightModel?.roundInfo?.elves ?? [], !elves);
    this.createOtherSetHeroDatas();
  }

  private addPackHero(id: number, lv: number, starLv: number, exp: number): TeamFightHeroBagData | undefined {
    const row = heroRow(GameModules.Config, id, lv);
    if (!row) return undefined;
    const uid = this.globalUid;
    const [race, job] = [[...row.race], [...row.job]];
    const hero = { uid, id, lv, starLv, exp, state: HeroState.InPack, isSelf: true, race, job };
    this.bagHeroDataList.push(hero);
    return hero;
  }

  /**
   * The player's pack. Elves that he does not own any more stay at home. In a fight that has begun (`isHeld`) everybody is as he was
   * then, whatever has become of him since.
   */
  initData(elves: readonly PlacedHero[], isHeld = false): void {
    const { TeamFightModel, ElfModel, Config } = GameModules;
    if (isHeld) for (const { id, level, star } of elves) this.addPackHero(id, level, star, 0);
    const pack: Record<number, { id: number; level: number; exp: number }[]> = TeamFightModel?.roundInfo?.pack ?? {};
    for (const { id, level, exp } of Object.values(pack).flat()) {
      if (this.getBagHeroDataById(id)) continue;
      const elf = ElfModel?.getElfDataById(id);
      if (elf) this.addPackHero(id, level, elf.star, exp);
      else if (Config.TeamFightEquipConfig?.[id]) this.battle.addEquip({ id, lv: level, exp, isSelf: true });
    }
    const most = isHeld ? elves.length : (TeamFightModel?.getSetMaxHeroCount(TeamFightModel.getShopLevel()) ?? 0);
    for (const { id, coord } of elves) {
      const hero = this.getBagHeroDataById(id);
      if (hero && this.readyRecordDataList.length < most) this.changeReady(hero.uid, coord.col, coord.row);
    }
  }

  createOtherSetHeroDatas(): void {
    const enemy = GameModules.TeamFightModel?.getEnemyInfo();
    if (enemy) place(this.battle, enemy, false, () => this.globalUid);
  }

  /** Both sides as somebody has typed them in; the enemy stands where that says. */
  updateTestData(own: TestHero[], enemies: TestHero[], ownEquips: TestEquip[], enemyEquips: TestEquip[]): void {
    this.clear();
    for (const { id, lv, starLv, col, row } of own) {
      const hero = this.addPackHero(id, lv, starLv, 0);
      if (hero) this.changeReady(hero.uid, col, row);
    }
    for (const { id, lv, starLv, col, row } of enemies) {
      const found = heroRow(GameModules.Config, id, lv);
      if (!found) continue;
      const attributes = getHeroConfigAttrs(GameModules.Config, id, lv, starLv);
      const { race, job } = found;
      const uid = this.globalUid;
      this.battle.addHero({ uid, id, lv, starLv, exp: 0, isSelf: false, race, job, attributes, pos: { col, row } });
    }
    const add = (equips: TestEquip[], isSelf: boolean): void => {
      for (const { id, lv } of equips) if (id > 0) this.battle.addEquip({ id, lv, exp: 0, isSelf });
    };
    add(ownEquips, true);
    add(enemyEquips, false);
  }

  // ---- the pack and the placements

  getBagHeroData(uid: number): TeamFightHeroBagData | undefined {
    return this.bagHeroDataList.find((hero) => hero.uid === uid);
  }

  getBagHeroDataById(id: number): TeamFightHeroBagData | undefined {
    return this.bagHeroDataList.find((hero) => hero.id === id);
  }

  /** Somebody of the pack as he would stand there. */
  createTeamFightHeroSetData(uid: number, col: number, row: number): SetRecord | undefined {
    const hero = this.getBagHeroData(uid);
    if (!hero) return undefined;
    const attributes = getHeroConfigAttrs(GameModules.Config, hero.id, hero.lv, hero.starLv);
    return { ...hero, state: HeroState.Placed, pos: { col, row }, attributes };
  }

  getReadyDataByUid(uid: number): ReadyRecord | undefined {
    return this.readyRecordDataList.find((record) => record.uid === uid);
  }

  checkIsReady(uid: number): boolean {
    return !!this.getReadyDataByUid(uid);
  }

  /** Who has been placed there; −1 for nobody. */
  getReadyHexHeroUid(col: number, row: number): number {
    return this.readyRecordDataList.find((record) => isSame(record, { col, row }))?.uid ?? -1;
  }

  checkReadyHex(col: number, row: number): boolean {
    return this.getReadyHexHeroUid(col, row) >= 0;
  }

  changeReady(uid: number, col: number, row: number): void {
    const at = this.readyRecordDataList.findIndex((record) => record.uid === uid);
    this.readyRecordDataList.splice(at < 0 ? this.readyRecordDataList.length : at, 1, { uid, col, row });
  }

  removeReady(uid: number): void {
    this.readyRecordDataList = this.readyRecordDataList.filter((record) => record.uid !== uid);
  }

  private placed(): TeamFightHeroBagData[] {
    return this.readyRecordDataList.flatMap(({ uid }) => this.getBagHeroData(uid) ?? []);
  }

  /** The line-up as it is sent: who stands where, in the order in which they were placed. */
  placements(): PlacedHero[] {
    return this.readyRecordDataList.flatMap(({ uid, col, row }) => {
      const hero = this.getBagHeroData(uid);
      return hero ? [{ id: hero.id, level: hero.lv, star: hero.starLv, coord: { row, col } }] : [];
    });
  }

  /** By people: how many of the placed ones belong to it, and how strongly they stand together. */
  getRaceEchoCount(): Map<number, number> {
    return countRaces(this.placed());
  }

  getRaceEchoLv(): Map<number, number> {
    return echoLevels(GameModules.Config, this.getRaceEchoCount());
  }

  /** Those who were placed take their places. */
  setPlaced(): void {
    for (const { uid, col, row } of this.readyRecordDataList) {
      const record = this.createTeamFightHeroSetData(uid, col, row);
      if (record) this.battle.addHero(record);
    }
  }

  // ---- the board

  getSetHeroDataList(isSelf: boolean, isLiving = false): TeamFightHeroSetData[] {
    return isLiving ? this.battle.living(isSelf) : this.battle.side(isSelf);
  }

  getSetHeroDataWithoutSelf(uid: number): TeamFightHeroSetData | undefined {
    return this.battle.find(uid);
  }

  getSetHeroDataByPosWithoutSelf(col: number, row: number, isLiving = false): TeamFightHeroSetData | undefined {
    const everybody = [...this.getSetHeroDataList(true, isLiving), ...this.getSetHeroDataList(false, isLiving)];
    return everybody.find(({ pos }) => isSame(pos, { col, row }));
  }

  getBagEquipDataList(isSelf: boolean): TeamFightEquipBagData[] {
    return this.battle.equipsOf(isSelf);
  }

  get battleRecordMap(): ReadonlyMap<number, BattleRecord> {
    return this.battle.records;
  }
}
