/*
 * Plays a side from a prepared table. The constructor picks one script at random, StartGame runs
 * its first step, and Update counts the frames down and runs one further step when the time is
 * used up. A missing row ends the script. m_battleHero mirrors the heroes and stars that this
 * driver puts into the battle data, so both must change together.
 */
import type { Camp } from '../../constants';
import { addHero } from '../cards/actions';
import type { Driver } from '../setup';
import type { Battle } from '../step';

/** Maximum number of steps in a script. */
const ROOM = 100;

/** Opponent that follows a table with times for heroes and levels of the chariot. He pays nothing. */
export class DoubleTowerAIManager implements Driver {
  private m_currentName: number;
  private m_surplusTime = 0;
  private m_curCarLevel = 1;
  private readonly m_battleHero: { id: number; star: number }[] = [];
  private isRunning = false;

  constructor(
    private readonly battle: Battle,
    private readonly camp: Camp = 2,
  ) {
    const scripts = Object.keys(this.m_currentConfig).filter((key) => Number(key) % ROOM === 1);
    // Each script starts 100 keys after the one before: with the keys 1 and 101, the start is 0 or
    // 100. The upper bound is exclusive, so 1 is the least that works without scripts.
    this.m_currentName = ROOM * battle.data.Random(0, Math.max(scripts.length, 1));
  }

  private get m_currentConfig() {
    return this.battle.tables.DoubleTowerBehaviourConfig ?? {};
  }

  StartGame(): void {
    this.isRunning = true;
    this.checkCurrentBehavior();
  }

  Update(frames: number): void {
    if (!this.isRunning) return;
    this.m_surplusTime -= frames;
    if (this.m_surplusTime <= 0) this.checkCurrentBehavior();
  }

  EndGame(): void {
    this.isRunning = false;
  }
  clear(): void {
    this.isRunning = false;
  }

  GetAIHeroLv(hero: number): number {
    return this.battle.data.sides[this.camp].setup.levelOf(hero);
  }

  checkCurrentBehavior(): void {
    const step = this.m_currentConfig[this.m_currentName + 1];
    if (!step) {
      this.isRunning = false;
      return;
    }
    this.m_currentName++;
    // Adding carries an overshoot into the next step: 2 frames too late and a time of 60 leave 58.
    this.m_surplusTime += step.time;
    // A step gives at most one level, and one star per hero, even if its row asks for more.
    if (this.m_curCarLevel < step.carLevel) this.upgradeCarLevel();
    for (const { id, star } of step.hero) {
      if (!id) continue;
      const seated = this.m_battleHero.find((hero) => hero.id === id);
      if (!seated) this.addHero(id);
      else if (seated.star < star) this.upgradeHero(id);
    }
  }

  upgradeCarLevel(): void {
    this.m_curCarLevel++;
    this.battle.data.UpgradeChariotLevel(this.camp);
  }

  addHero(id: number): void {
    if (!this.battle.tables.DoubleTowerHeroConfig?.[id]) {
      console.warn(`英雄id${id}不存在`);
      return;
    }
    // Heroes are never removed from m_battleHero, so its length leads to the next free seat.
    const seat = this.m_battleHero.length + 1;
    this.battle.data.AddHero(seat, id, this.camp);
    addHero(this.battle, this.camp, id, seat);
    this.m_battleHero.push({ id, star: 1 });
  }

  upgradeHero(id: number): void {
    const seated = this.m_battleHero.find((hero) => hero.id === id);
    if (!seated) return;
    // The seat already holds this hero, so AddHero adds a star instead of seating him again.
    this.battle.data.AddHero(this.battle.data.GetHeroSitByHeroId(id, this.camp), id, this.camp);
    this.battle.entities.GetHeroEntityByHeroId(id, this.camp)?.OnUpgrade();
    seated.star++;
  }
}
