import { BaseClass } from '../../../core/modules/BaseClass';
import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import type { WindowClass } from '../../../core/view/BaseEuiView';
import { openWindow } from '../../../ui/windows';
import { getHeroConfigAttrs, heroRow } from './battle';
import { COLUMNS, ROWS } from './board';
import type { TeamFightBattleRandom } from './random';
import { type BattleRecord, FightResult, type PlacedHero, Result, type SetRecord } from './records';
import { countRaces, isAllAlive, runBattle } from './simulate';
import type { Show } from './steps';
import { TeamFightDataManager, type TestEquip, type TestHero } from './TeamFightDataManager';
import type { EquipRow, HeroRow } from './tables';
import { tellFight } from './trialLog';
import { Value } from './values';

export enum Phase {
  None = 0,
  /** A test fight is being set up. */
  SetUp = 1,
  Ready = 2,
  /** All heroes are placed; waiting for the server's seed. */
  Placed = 3,
  Battle = 4,
  Over = 99,
}

/** The window that shows a fight. */
export interface BattleWindow {
  /** Plays the steps of the fight while `enable` is true. Calls `checkPhase` when all are finished. */
  readonly actions: { enable: boolean; addShow(show: Show): void; clearAllAction(): void };
  updatePhaseUi(): void;
  updateTimer(): void;
  playStartBattleAni(done: () => void): void;
  /** Create the figures for the placement phase and for the fight. The second ones replace the first. */
  createReadyHeros(records: readonly SetRecord[]): void;
  createSetHeros(records: readonly SetRecord[]): void;
  close(): void;
}

/** Number of heroes used for the median, and number of marks on a health bar with the median health. */
const [COUNTED, MARKS] = [6, 10];
const READY_TIME = 60_000;

/** Statistics of a hero in a test fight. */
export interface TestRecord extends BattleRecord {
  id: number;
}

/** Controls a fight: the player places his heroes, the whole fight is calculated at once, then it is played. */
export class TeamFightBattleManager extends BaseClass {
  static readonly Col_Count = COLUMNS;
  static readonly Row_Count = ROWS;

  phase = Phase.None;
  panel: BattleWindow | null = null;
  isReplay = false;
  /** Test fight without the server. */
  isTest = false;
  result = Result.Unknown;
  readonly readyMaxTime = READY_TIME;
  /** Elapsed time of the placement phase. */
  updateTime = 0;
  /** Speed-up in long fights, and speed selected by the player. */
  frenzySpeed = 1;
  gameSpeedRate = 1;
  /** Health between two marks of a health bar. */
  hpCellVal = 1;
  /** Race → number of its fighters, for each side. */
  selfRaceEchoCountMap: ReadonlyMap<number, number> = new Map();
  otherRaceEchoCountMap: ReadonlyMap<number, number> = new Map();
  /** Seed and placement of the last fight. A replay uses both; the next fight suggests the same placement. */
  private seed = 0;
  private replyElves: PlacedHero[] = [];
  /** Increased for each opened window, to recognize late replies. */
  private opening = 0;

  private get data(): TeamFightDataManager {
    return TeamFightDataManager.ins();
  }

  get random(): TeamFightBattleRandom {
    return this.data.battle.random;
  }

  get gameSpeed(): number {
    return this.frenzySpeed * this.gameSpeedRate;
  }

  /** Whether the server has already stored the fight, so that it can no longer be changed. */
  private get isHeld(): boolean {
    return !this.isTest && !!GameModules.TeamFightModel?.checkIsCacheBattle();
  }

  /** Takes over a window. With `isReplay` the last fight is shown again. */
  init(panel: BattleWindow, isReplay = false): void {
    this.clear();
    this.panel = panel;
    this.isReplay = isReplay;
    if (this.isTest) this.data.clear();
    else this.data.init(this.isHeld ? null : this.replyElves);
  }

  clear(): void {
    Object.assign(this, { phase: Phase.None, panel: null, isReplay: false, updateTime: 0, frenzySpeed: 1 });
    this.selfRaceEchoCountMap = this.otherRaceEchoCountMap = new Map();
    this.opening++;
    this.data.clear();
  }

  private enter(phase: Phase): void {
    this.phase = phase;
    this.updateTime = 0;
    this.panel?.updatePhaseUi();
  }

  // ---- placement

  startTurn(): void {
    const { data } = this;
    this.result = Result.Unknown;
    if (!this.isTest) {
      const placed = data.readyRecordDataList.flatMap(
        ({ uid, col, row }) => data.createTeamFightHeroSetData(uid, col, row) ?? [],
      );
      this.panel?.createReadyHeros(placed);
    }
    this.enter(this.isTest ? Phase.SetUp : Phase.Ready);
  }

  onUpdate(elapsed: number): void {
    if (this.phase !== Phase.Ready) return;
    this.updateTime += elapsed;
    this.panel?.updateTimer();
    if (this.updateTime < this.readyMaxTime) return;
    if (!this.data.readyRecordDataList.length) this.giveUp();
    else {
      this.checkReadyHpMedian();
      this.runTurn();
    }
  }

  /** Sets the distance of the marks on health bars from the median health of the strongest heroes. */
  checkReadyHpMedian(): void {
    this.setHpMedian(
      this.data.bagHeroDataList.map(
        ({ id, lv, starLv }) => getHeroConfigAttrs(GameModules.Config, id, lv, starLv).get(Value.Hp)?.curVal ?? 0,
      ),
    );
  }

  private setHpMedian(values: number[]): void {
    const most = values.sort((a, b) => b - a).slice(0, COUNTED);
    const middle = most.length >> 1;
    const median = most.length % 2 ? most[middle] : Math.floor(((most[middle - 1] ?? 0) + (most[middle] ?? 0)) / 2);
    this.hpCellVal = Math.max(1, Math.round(median / MARKS));
  }

  /** Puts the heroes in their places, then calculates the fight as soon as its seed is known. */
  runTurn(): void {
    const { data, panel } = this;
    if (panel) panel.actions.enable = false;
    const elves = data.placements();
    // Use the server's placement, which differs if the fight was started before the page was reloaded.
    if (!this.isTest) this.replyElves = elves;
    data.setPlaced();
    panel?.createSetHeros([...data.getSetHeroDataList(true), ...data.getSetHeroDataList(false)]);
    this.enter(Phase.Placed);
    if (this.isTest) this.battlePhase(this.seed);
    else if (this.isHeld) this.battlePhase(GameModules.TeamFightModel.roundInfo?.fightSeed ?? 0);
    else if (this.isReplay) this.battlePhase(this.seed);
    else this.askSeed(elves);
  }

  private askSeed(elves: PlacedHero[]): void {
    const { TeamFightModel } = GameModules;
    const { opening } = this;
    TeamFightModel?.sendBattleGetSeed(
      (TeamFightModel.roundInfo?.stage ?? 0) + 1,
      elves,
      ({ seed }: { seed: number }) => {
        // The player may have left or given up meanwhile.
        if (opening !== this.opening || this.phase !== Phase.Placed) return;
        this.battlePhase(seed);
      },
    );
  }

  // ---- fight

  private battlePhase(seed: number): void {
    const { data, panel } = this;
    const { battle } = data;
    this.seed = seed;
    tellFight(seed, data);
    if (this.hpCellVal <= 1) this.setHpMedian(battle.living(true).map((hero) => hero.getAttrCurVal(Value.Hp)));
    this.result = runBattle(battle, seed);
    this.selfRaceEchoCountMap = countRaces(battle.side(true));
    this.otherRaceEchoCountMap = countRaces(battle.side(false));
    panel?.actions.addShow(battle.script.show);
    this.enter(Phase.Battle);
    panel?.playStartBattleAni(() => {
      if (this.panel === panel && panel && this.phase === Phase.Battle) panel.actions.enable = true;
    });
  }

  /** Sets the seed and speed for a test fight. */
  setTestSeed(seed: number, speed: number): void {
    this.seed = seed;
    this.frenzySpeed = speed;
  }

  /** Runs a test fight without showing it. */
  testPhase(own: TestHero[], enemies: TestHero[], ownEquips: TestEquip[], enemyEquips: TestEquip[], seed: number) {
    const { data } = this;
    data.updateTestData(own, enemies, ownEquips, enemyEquips);
    data.setPlaced();
    const { battle } = data;
    const result = runBattle(battle, seed);
    return { result, seed, ...this.testRecords() };
  }

  private testRecords() {
    const { battle } = this.data;
    const records = (isSelf: boolean): TestRecord[] =>
      battle.side(isSelf).map((hero) => ({ ...battle.recordOf(hero), id: hero.id }));
    return {
      selfRecordList: records(true),
      otherRecordList: records(false),
      selfEquipDataList: battle.equipsOf(true),
      otherEquipDataList: battle.equipsOf(false),
    };
  }

  // ---- end

  /** Called when all steps were played. */
  checkPhase(): void {
    if (this.phase === Phase.Battle) this.gameOverPhase();
  }

  giveUp(): void {
    if (this.phase === Phase.Over || this.phase === Phase.None) return;
    this.panel?.actions.clearAllAction();
    this.result = Result.GaveUp;
    this.gameOverPhase();
  }

  private gameOverPhase(): void {
    const { data, result, panel } = this;
    this.enter(Phase.Over);
    if (this.isTest) {
      const { selfRecordList, otherRecordList, selfEquipDataList, otherEquipDataList } = this.testRecords();
      const sides = [selfRecordList, otherRecordList, selfEquipDataList, otherEquipDataList];
      openWindow('TeamFightTestStatementPanel', result, ...sides);
      return;
    }
    const { TeamFightModel, ViewManager } = GameModules;
    if (this.isReplay) {
      const settlement = registry.get('TeamFightOneSettlementView') as WindowClass | undefined;
      if (settlement && ViewManager.isShow(settlement)) openWindow(settlement);
      else panel?.close();
      return;
    }
    const won = isAllAlive(data.battle) ? FightResult.AllAlive : FightResult.Won;
    const report = {
      stage: (TeamFightModel?.roundInfo?.stage ?? 0) + 1,
      targetId: TeamFightModel?.getEnemyInfo()?.dbid ?? '',
      elves: data.placements(),
      fightResult: result === Result.Won ? won : FightResult.Lost,
    };
    TeamFightModel?.sendOneGameEnd(report, result === Result.GaveUp);
  }

  // ---- functions for windows

  openEquipPanel(isSelf: boolean): void {
    openWindow('TeamFightBattleEquipPanel', this.data.getBagEquipDataList(isSelf));
  }

  getHeroConfig(id: number, level: number): HeroRow | undefined {
    return heroRow(GameModules.Config, id, level);
  }

  getEquipConfig(id: number, level: number): EquipRow | undefined {
    return GameModules.Config.TeamFightEquipConfig?.[id]?.[level];
  }

  createTeamFightHeroSetData(uid: number, col: number, row: number): SetRecord | undefined {
    return this.data.createTeamFightHeroSetData(uid, col, row);
  }
}
