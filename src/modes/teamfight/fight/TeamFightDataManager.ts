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

/** Hero and equipment as entered for a test fight. */
export interface TestHero extends Cell {
  id: number;
  lv: number;
  starLv: number;
}
export interface TestEquip {
  id: number;
  lv: number;
}

/** Participants of the displayed fight: the player's heroes, their placement, and all fighters on the board. */
export class TeamFightDataManager extends BaseClass {
  bagHeroDataList: TeamFightHeroBagData[] = [];
  readyRecordDataList: ReadyRecord[] = [];
  /** Calculation of the fight. */
  battle = new Battle(GameModules.Config);
  private lastUid = 0;

  /** Next unique id for a fighter or object on the board. */
  get globalUid(): number {
    return ++this.lastUid;
  }

  clear(): void {
    this.bagHeroDataList = [];
    this.readyRecordDataList = [];
    this.battle = new Battle(GameModules.Config);
    this.lastUid = 0;
  }

  /** Prepares the next fight of the run. `elves` is an existing placement. */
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
   * Loads the player's heroes of the run. Elves that he no longer owns are skipped. If the fight has already started (`isHeld`), uses their
   * values from that time.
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

  /** Loads both sides of a test fight. */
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

  // ---- heroes and placement

  getBagHeroData(uid: number): TeamFightHeroBagData | undefined {
    return this.bagHeroDataList.find((hero) => hero.uid === uid);
  }

  getBagHeroDataById(id: number): TeamFightHeroBagData | undefined {
    return this.bagHeroDataList.find((hero) => hero.id === id);
  }

  /** Creates the data of a hero for a position on the board. */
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

  /** Id of the hero placed there; −1 for none. */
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

  /** Placement in the format of the server, in the order in which the heroes were placed. */
  placements(): PlacedHero[] {
    return this.readyRecordDataList.flatMap(({ uid, col, row }) => {
      const hero = this.getBagHeroData(uid);
      return hero ? [{ id: hero.id, level: hero.lv, star: hero.starLv, coord: { row, col } }] : [];
    });
  }

  /** By race: number of placed heroes and level of the race bonus. */
  getRaceEchoCount(): Map<number, number> {
    return countRaces(this.placed());
  }

  getRaceEchoLv(): Map<number, number> {
    return echoLevels(GameModules.Config, this.getRaceEchoCount());
  }

  /** Puts the placed heroes on the board. */
  setPlaced(): void {
    for (const { uid, col, row } of this.readyRecordDataList) {
      const record = this.createTeamFightHeroSetData(uid, col, row);
      if (record) this.battle.addHero(record);
    }
  }

  // ---- board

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
