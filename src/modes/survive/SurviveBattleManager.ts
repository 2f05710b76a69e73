import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { records } from '../../core/config/rows';
import { BaseClass } from '../../core/modules/BaseClass';
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { TimerManager } from '../../core/timers/TimerManager';
import { UserWarn } from '../../ui/popups/warn/UserWarn';
import { openWindow } from '../../ui/windows';
import { noAdverts } from '../base/miniGames/adverts';
import type { SurviveEntityBase } from './entities/SurviveEntityBase';
import type { SurviveEntityLayer } from './entities/SurviveEntityLayer';
import type { WaveRow } from './tables';

type Update = (this: never, ms: number) => void;

/** Members that the manager needs from the battle's window. */
interface BattleScreen {
  readonly entityLayer: SurviveEntityLayer;
  updateScore(): void;
  /** Reports the result to the server. */
  report(score: number): void;
  CloseSelf(): void;
}

const OFFERED = 3;
const BOSS_FREE = ({ self }: { self: { config?: { isBoss: number } } }): boolean =>
  !(self.config && self.config.isBoss > 0);

const twoDigits = (value: number): string => String(value).padStart(2, '0');

/** The rules of a battle of the survivor game: waves, score, offered skills, pauses and the end. */
export class SurviveBattleManager extends BaseClass {
  /** Scale of all figures. */
  static globalScale = 1;

  readonly timeUpdateGap = 1000;
  /** Time factor of the test console. */
  speed = 1;
  /** Set if the battle is played as an advert of a host's feed: called when it is over. */
  feedGameEndFun: (() => void) | null = null;
  isFeedFirstJoin = false;

  private readonly updateList: { updateFunction: Update; updateObject: unknown }[] = [];
  private _battlePanel: BattleScreen | null = null;
  private _playTime = 0;
  private _pauseGameCount = 0;
  private _preTimeUpdate = 0;
  private currentScene = -1;
  private currentWave = -1;
  private currentWaveConfig: WaveRow | undefined;
  private _chapterCfgList: WaveRow[] = [];
  private _waveTimer = 0;
  private _lastWave = false;
  private _battleType = 1;
  private _initPlayerLv = 0;
  private _initPlayerExp = 0;
  private _score = 0;
  private isFinished = false;
  private isRevive = false;

  // ---- begin

  init(panel: BattleScreen, chapter: number, type = 1): void {
    this.reset();
    this._battlePanel = panel;
    this.setLevelInfo(chapter, type);
  }

  reset(): void {
    this.updateList.length = 0;
    this._battlePanel = null;
    this._playTime = this._pauseGameCount = this._preTimeUpdate = this._waveTimer = this._score = 0;
    this.currentScene = this.currentWave = -1;
    this.currentWaveConfig = undefined;
    this._chapterCfgList = [];
    this._lastWave = this.isFinished = this.isRevive = false;
    this.speed = this._battleType = 1;
    this._initPlayerLv = this._initPlayerExp = 0;
  }

  setLevelInfo(chapter: number, type: number): void {
    this._chapterCfgList = GameModules.SurviveModel.getChapterCfgMap()[chapter] ?? [];
    this.currentWaveConfig = undefined;
    this.currentScene = chapter;
    this._battleType = type;
    this._initPlayerLv = 1;
    this._initPlayerExp = 0;
    this._waveTimer = GameModules.Config.SurviveBaseConfig!.iniDelay;
  }

  // ---- state

  get score(): number {
    return this._score;
  }
  get playTime(): number {
    return this._playTime;
  }
  get battleType(): number {
    return this._battleType;
  }
  get entityLayer(): SurviveEntityLayer {
    return this._battlePanel!.entityLayer;
  }
  get isFeedGame(): boolean {
    return !!this.feedGameEndFun;
  }

  /** True while at least one cause pauses the battle. Each cause sets it to true once and to false once. */
  get isPauseGame(): boolean {
    return this._pauseGameCount > 0;
  }
  set isPauseGame(pause: boolean) {
    this._pauseGameCount = Math.max(0, this._pauseGameCount + (pause ? 1 : -1));
  }

  getCurrentWaveConfig(): WaveRow | undefined {
    return this.currentWaveConfig;
  }
  getCurrentChapterConfig(): WaveRow | undefined {
    return this.currentWaveConfig;
  }
  getCurrentScene(): number {
    return this.currentScene;
  }
  getWaveCfgList(): readonly WaveRow[] {
    return this._chapterCfgList;
  }
  /** Such as "3/12". */
  getCurrentWaveInfo(): string {
    const all = this._chapterCfgList.length;
    return `${Math.min(all, this.currentWave + 1)}/${all}`;
  }
  getPlayerLev(): number {
    return this._battlePanel?.entityLayer.getPlayer()?.curLev || 1;
  }
  getPlayerExp(): number {
    return this._battlePanel?.entityLayer.getPlayer()?.curExp ?? 0;
  }
  getTimeFormat = (seconds: number): string => `${twoDigits(Math.floor(seconds / 60))}:${twoDigits(seconds % 60)}`;
  getPlayTimeFormat(): string {
    return this.getTimeFormat(Math.floor(this._playTime / 1000));
  }

  // ---- frames

  /** Calls a function in every frame of the battle with the passed time in ms. */
  startTick(updateFunction: Update, updateObject: unknown): void {
    if (this.updateList.some((entry) => entry.updateFunction === updateFunction && entry.updateObject === updateObject))
      console.error('update重复');
    else this.updateList.push({ updateFunction, updateObject });
  }

  stopTick(updateFunction: Update, updateObject?: unknown): void {
    const at = this.updateList.findIndex(
      (entry) => entry.updateFunction === updateFunction && (!updateObject || entry.updateObject === updateObject),
    );
    if (at >= 0) this.updateList.splice(at, 1);
  }

  onUpdate(ms: number): void {
    this._playTime += ms;
    if (this._waveTimer > 0) this._waveTimer -= ms;
    if (this._playTime > 0 && this._playTime >= this.timeUpdateGap * this._preTimeUpdate) {
      this._preTimeUpdate++;
      this.tryRefreshNextWave();
    }
    for (const { updateFunction, updateObject } of this.updateList) updateFunction.call(updateObject as never, ms);
    if (this._lastWave) this.battleFinish(true);
  }

  private tryRefreshNextWave(): void {
    const { entityLayer } = this;
    const surplus = this.currentWaveConfig?.surplusNum ?? -1;
    if (this._waveTimer > 0 || !entityLayer.EnemyList.every(BOSS_FREE)) return;
    if (surplus >= 0 && entityLayer.GetCurrentEnemyCount() > surplus) return;
    this.currentWaveConfig = this._chapterCfgList[++this.currentWave];
    this.refreshNextWave();
  }

  private refreshNextWave(): void {
    const wave = this.currentWaveConfig;
    if (!wave) {
      this._waveTimer = Number.MAX_VALUE;
      this._lastWave = true;
      return;
    }
    dispatch(MessageDef.SURVIVE_BATTLE_PROGRESSBAR_UPDATE, wave);
    this._waveTimer += wave.waveInterval;
    for (const { id, count } of wave.monsters) this.entityLayer.createEnemyWithRandomPosition(id, count);
  }

  // ---- entities

  destroyEntity(entity: SurviveEntityBase): void {
    this._battlePanel?.entityLayer.destryEntity(entity);
  }

  killAllEnemy(): void {
    for (const { self } of [...this.entityLayer.EnemyList]) if (self.alive) self.dead();
  }

  /** Makes the player collect all drops on the field. */
  pickAllProp(): void {
    if (!this._battlePanel) return;
    const { RewardList } = this.entityLayer;
    const range = this.entityLayer.getPlayer()?.pickRange;
    if (range) for (const prop of [...RewardList]) prop.onContactBegin(range);
  }

  addScore(points: number): void {
    this._score += points;
    this._battlePanel?.updateScore();
  }

  // ---- levels and skills

  /** Gives the player the first level without experience. */
  tryInitPlayerLvup(): boolean {
    if (this._initPlayerLv <= 0) return false;
    this._initPlayerLv--;
    return true;
  }
  /** Gives the player levels without experience. */
  grantLevels(count: number): void {
    this._initPlayerLv += count;
  }
  tryInitPlayerExp(): number {
    const exp = this._initPlayerExp;
    this._initPlayerExp = 0;
    return exp;
  }

  getInitSkillList(): number[] {
    const first = GameModules.Config.SurviveRepeatRewardConfig?.[this.currentScene]?.iniSkill;
    return first?.length ? first : this.getRandomSkillList();
  }

  /** Up to three different skills, drawn by weight. */
  getRandomSkillList(): number[] {
    const left = records(GameModules.Config.SurviveSkillConfig)
      .filter(({ openScene, weight }) => openScene >= 1 && openScene <= this.currentScene && weight > 0)
      .sort((a, b) => a.id - b.id);
    const drawn: number[] = [];
    while (left.length && drawn.length < OFFERED) {
      let rest = Math.random() * left.reduce((sum, { weight }) => sum + weight, 0);
      const at = left.findIndex(({ weight }) => {
        rest -= weight;
        return rest <= 0;
      });
      drawn.push(left.splice(at < 0 ? left.length - 1 : at, 1)[0].id);
    }
    return drawn;
  }

  // ---- end

  /** Whether the player may be revived. True only once per battle, and not where adverts cannot be shown. */
  useRevival(): boolean {
    if (this.isRevive || this.isFeedGame || noAdverts()) return false;
    this.isRevive = true;
    return true;
  }

  /** Ends the battle. Further calls have no effect. */
  battleFinish(win: boolean, quit = false): void {
    if (this.isFinished) return;
    this.isFinished = this.isPauseGame = true;
    if (this.feedGameEndFun) this.finishFeedGame(this.feedGameEndFun, win, quit);
    else this._battlePanel?.report(this._score);
  }

  private finishFeedGame(end: () => void, win: boolean, quit: boolean): void {
    const panel = this._battlePanel;
    const leave = (): void => {
      panel?.CloseSelf();
      this.feedGameEndFun = null;
      end();
    };
    const again = (): void => {
      panel?.CloseSelf();
      TimerManager.ins().doNext(() => this.joinFeedGame(end, false), this);
    };
    const ask = (): void =>
      void UserWarn.ins().showWarnLabel(say('是否重来一局？'), { func: again }, { func: leave, thisObj: this });
    if (quit) leave();
    else if (!openWindow('SurviveSettlementPanel', ask, win)) ask();
  }

  /** Starts a battle for players who came through a card of a host's feed. It runs before the login. */
  joinFeedGame(end: (() => void) | null = null, isFirst = false): void {
    openWindow('SurviveBattlePanel', 1, end, isFirst);
  }

  /** Deliberately empty: skills would play too many sounds. */
  playSound(_name: string | number): void {}
}
