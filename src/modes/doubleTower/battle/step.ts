/*
 * Owns the managers of one battle and drives them in a fixed order. The constructor builds and
 * connects them, `start` sets the battle running, and each `step` updates them, advances the frame
 * counter and then checks for a result. The first result ends the battle, after which `step` only
 * returns it. Managers reach each other through the `Battle` they receive, so the order of
 * construction, `init` and update matters.
 */
import type { Tables } from '../../../core/config/rows';
import { type Camp, FRAMES, LOST, UNDECIDED, WON } from '../constants';
import { DoubleTowerRewardManager } from './cards/DoubleTowerRewardManager';
import { DoubleTowerTimerManager } from './DoubleTowerTimerManager';
import { BattleBus } from './events';
import { DoubleTowerHaloManager } from './halos/DoubleTowerHaloManager';
import { DoubleTowerLimitMechanism } from './halos/DoubleTowerLimitMechanism';
import type { BattleSetup, Driver } from './setup';
import { DoubleTowerBattleDataManager } from './sides';
import { DoubleTowerBuffEffectManager } from './skills/DoubleTowerBuffEffectManager';
import { DoubleTowerSearchTargetManager } from './skills/DoubleTowerSearchTargetManager';
import { DoubleTowerBulletManager } from './units/DoubleTowerBulletManager';
import { DoubleTowerEntityManager } from './units/DoubleTowerEntityManager';
import { Waves } from './waves';

/** States of a battle. Actions are possible while it is paused, but not after its end. */
export const [PAUSED, RUNNING, ENDED] = [0, 1, 2];

/** Duration of a step in ms. */
export const STEP = 1000 / FRAMES;

/** A battle between two chariots. It works without a screen; call `step` to advance it. */
export class Battle {
  state = PAUSED;
  readonly tables: Tables;
  readonly events: BattleBus;
  readonly data: DoubleTowerBattleDataManager;
  readonly entities: DoubleTowerEntityManager;
  readonly bullets: DoubleTowerBulletManager;
  readonly rewards: DoubleTowerRewardManager;
  readonly halos: DoubleTowerHaloManager;
  readonly limit: DoubleTowerLimitMechanism;
  readonly effects: DoubleTowerBuffEffectManager;
  readonly search: DoubleTowerSearchTargetManager;
  readonly timers: DoubleTowerTimerManager;
  readonly waves: Waves;
  /** Computer opponents that control a side. The player's side has none. */
  readonly drivers: Driver[];

  /**
   * While a manager is being constructed, those assigned after it are still undefined. Access to
   * other managers therefore belongs in `init`, which runs when all of them exist. The drivers
   * come last and receive a battle that already has its chariots.
   */
  constructor(readonly setup: BattleSetup) {
    this.tables = setup.tables;
    this.events = new BattleBus(!!setup.show);
    this.data = new DoubleTowerBattleDataManager(this);
    this.entities = new DoubleTowerEntityManager(this);
    this.bullets = new DoubleTowerBulletManager(this);
    this.rewards = new DoubleTowerRewardManager(this);
    this.halos = new DoubleTowerHaloManager(this);
    this.limit = new DoubleTowerLimitMechanism(this);
    this.effects = new DoubleTowerBuffEffectManager(this);
    this.search = new DoubleTowerSearchTargetManager(this);
    this.timers = new DoubleTowerTimerManager(this);
    this.waves = new Waves(this);
    for (const manager of this.managers) manager.init();
    this.entities.createChariots();
    this.drivers = [setup.player?.(this), setup.opponent?.(this)].filter((driver) => driver !== undefined);
  }

  /**
   * Order of `init` and `clear`. `waves` is not in the list, because `start` initialises it.
   */
  private get managers() {
    const { data, entities, bullets, rewards, limit, halos, effects, search, timers } = this;
    return [data, entities, bullets, rewards, limit, halos, effects, search, timers];
  }

  get show() {
    return this.setup.show;
  }

  start(): void {
    this.data.NowFrame = 0;
    this.waves.init(1);
    // Set before the drivers start, so they already find a running battle.
    this.state = RUNNING;
    for (const driver of this.drivers) driver.StartGame();
    for (const camp of [1, 2] as Camp[])
      for (const halo of this.data.sides[camp].setup.halos) this.halos.AddHalo(camp, halo, -1);
  }

  /** Advances the battle by `frames` of 1/60 s. Returns the result, or `UNDECIDED`. */
  step(frames = 1, ms = frames * STEP): number {
    if (this.state !== RUNNING) return this.data.BattleResult;
    const { data } = this;
    // `NowFrame` is raised only after all updates, so code called during the step sees the frame
    // at its start. `limit` gets this value and the number of frames, and can tell which frames
    // the step covers.
    const before = data.NowFrame;
    this.events.flush();
    this.entities.Update(frames, ms);
    this.bullets.Update(frames, ms);
    this.halos.Update(frames, ms);
    this.limit.Update(before, frames);
    this.timers.Update(frames, ms);
    this.waves.update(frames);
    for (const driver of this.drivers) driver.Update(frames);
    data.NowFrame += frames;
    const result = this.checkGameOver();
    if (result !== UNDECIDED) this.end(result);
    return result;
  }

  /** Returns the current result. At the time limit, the side with the higher share of HP wins; a draw is a defeat. */
  checkGameOver(): number {
    const [mine, enemy] = this.entities.GetAllChariotEntity();
    // Cross-multiplied to compare shares without a division: 50 of 100 HP against 90 of 300 gives
    // 15000 > 9000, a win. Without a configured limit the battle cannot end by time.
    if (this.data.NowFrame >= (this.tables.DoubleTowerBaseConfig?.CombatTimeLimit ?? Infinity))
      return mine.GetNowHp() * enemy.GetMaxHp() > enemy.GetNowHp() * mine.GetMaxHp() ? WON : LOST;
    // Checked before the enemy, so if both chariots fall in the same step the result is a defeat.
    if (mine.GetNowHp() <= 0) return LOST;
    return enemy.GetNowHp() <= 0 ? WON : UNDECIDED;
  }

  end(result: number): void {
    // Keeps the first result and makes sure that the drivers are told only once.
    if (this.state === ENDED) return;
    this.data.BattleResult = result;
    this.state = ENDED;
    for (const driver of this.drivers) driver.EndGame();
  }

  clear(): void {
    // Drivers are cleared while the managers still hold their data. `BattleResult` is not set
    // here.
    this.state = ENDED;
    for (const driver of this.drivers) driver.clear();
    for (const manager of this.managers) manager.clear();
    this.events.clear();
  }
}
