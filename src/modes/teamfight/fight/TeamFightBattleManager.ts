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
  /** Somebody types in a trial. */
  SetUp = 1,
  Ready = 2,
  /** Everybody has his place; the seed is on its way. */
  Placed = 3,
  Battle = 4,
  Over = 99,
}

/** The window in which a fight is shown. */
export interface BattleWindow {
  /** What plays the steps. Nothing moves before it is enabled; when nothing is left, it calls `checkPhase`. */
  readonly actions: { enable: boolean; addShow(show: Show): void; clearAllAction(): void };
  updatePhaseUi(): void;
  updateTimer(): void;
  playStartBattleAni(done: () => void): void;
  /** Figures for those who are placed, and for those who fight; the latter take the place of the former. */
  createReadyHeros(records: readonly SetRecord[]): void;
  createSetHeros(records: readonly SetRecord[]): void;
  close(): void;
}

/** So many are counted for the marks on the bars, and so many marks the one in their middle gets. */
const [COUNTED, MARKS] = [6, 10];
const READY_TIME = 60_000;

/** What somebody did in a trial. */
export interface TestRecord extends BattleRecord {
  id: number;
}

/** Leads through one fight: the player places his heroes, the whole fight is worked out at once, then it is shown. */
export class TeamFightBattleManager extends BaseClass {
  static readonly Col_Count = COLUMNS;
  static readonly Row_Count = ROWS;

  phase = Phase.None;
  panel: BattleWindow | null = null;
  isReplay = false;
  /** A trial: no server takes part. */
  isTest = false;
  result = Result.Unknown;
  readonly readyMaxTime = READY_TIME;
  /** How long the player has been placing his heroes. */
  updateTime = 0;
  /** As fast as the frenzy has made it, times what the player has chosen. */
  frenzySpeed = 1;
  gameSpeedRate = 1;
  /** Health between two marks of a bar. */
  hpCellVal = 1;
  /** People → how many of them fight, by side. */
  selfRaceEchoCountMap: ReadonlyMap<number, number> = new Map();
  otherRaceEchoCountMap: ReadonlyMap<number, number> = new Map();
  /** Of the last fight, for who wants to see it again; the next one begins with the same placement. */
  private seed = 0;
  private replyElves: PlacedHero[] = [];
  /** Answers that come for an earlier opening are late. */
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

  /** A fight that the server holds already: it is what it is. */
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

  // ---- before the fight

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

  /** The bars have marks by the health of the one in the middle of the strongest. */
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

  /** Everybody takes his place; then the fight is worked out, as soon as its seed is known. */
  runTurn(): void {
    const { data, panel } = this;
    if (panel) panel.actions.enable = false;
    const elves = data.placements();
    // Also where no answer comes, and for a fight that was begun before the page was loaded anew.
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

  // ---- the fight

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

  /** A trial that is shown, with a seed of one's own. */
  setTestSeed(seed: number, speed: number): void {
    this.seed = seed;
    this.frenzySpeed = speed;
  }

  /** A trial that nobody watches. */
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

  // ---- its end

  /** Everything has been shown. */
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

  // ---- what windows ask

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
