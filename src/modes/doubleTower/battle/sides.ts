import { SeededRandom } from '../../../core/random/SeededRandom';
import { type Camp, UNDECIDED } from '../constants';
import { DoubleTowerBaseManager } from './DoubleTowerBaseManager';
import type { SideSetup } from './setup';
import type { Battle } from './step';

export interface SeatedHero {
  heroId: number;
  star: number;
}

/** Progress of a side in the battle. */
export class Side {
  level = 1;
  refreshes = 0;
  readonly seats = new Map<number, SeatedHero>();

  constructor(readonly setup: SideSetup) {}
}

/** Price of the first refresh, increase with each one, and maximum. */
const REFRESH_COST = [10, 5, 60] as const;

/** Data of both sides, and the battle's random numbers. */
export class DoubleTowerBattleDataManager extends DoubleTowerBaseManager {
  /** Frames since the start. */
  NowFrame = 0;
  BattleResult = UNDECIDED;
  /** Sides whose chariot has already survived once because of a skill. */
  readonly ProtectChariots: number[] = [];
  readonly sides: Readonly<Record<Camp, Side>>;
  private readonly luck: SeededRandom;

  constructor(battle: Battle) {
    super(battle);
    const { sides, seed } = battle.setup;
    this.luck = new SeededRandom(seed);
    this.sides = { 1: new Side(sides[1]), 2: new Side(sides[2]) };
  }

  /** Returns a random whole number from `min` to `max - 1`. */
  Random(min: number, max: number): number {
    return Math.max(min, Math.min(this.luck.nextVal(min, max), max - 1));
  }

  get HeroRefreshTimes(): number {
    return this.sides[1].refreshes;
  }
  set HeroRefreshTimes(count: number) {
    this.sides[1].refreshes = count;
  }
  get EnemyRefreshTimes(): number {
    return this.sides[2].refreshes;
  }
  set EnemyRefreshTimes(count: number) {
    this.sides[2].refreshes = count;
  }

  /** Adds a hero to a seat, or a star if he is already there. */
  AddHero(seat: number, heroId: number, camp: Camp): void {
    const { seats } = this.sides[camp];
    const seated = seats.get(seat);
    if (seated?.heroId === heroId) seated.star++;
    else seats.set(seat, { heroId, star: 1 });
  }

  SellHeroByPos(seat: number, camp: Camp): void {
    this.sides[camp].seats.delete(seat);
  }

  GetHeroStarByHeroId(heroId: number, camp: Camp): number {
    return this.find(heroId, camp)?.[1].star ?? 0;
  }

  /** Returns the hero's seat; 0 if he is not on the chariot. */
  GetHeroSitByHeroId(heroId: number, camp: Camp): number {
    return this.find(heroId, camp)?.[0] ?? 0;
  }

  getHeroIdBySit(seat: number, camp: Camp): number {
    return this.sides[camp].seats.get(seat)?.heroId ?? 0;
  }

  GetHeroIds(camp: Camp): Map<number, SeatedHero> {
    return this.sides[camp].seats;
  }

  /** Returns the first free seat. */
  GetCurAddSit(camp: Camp): number {
    let seat = 1;
    while (this.sides[camp].seats.has(seat)) seat++;
    return seat;
  }

  GetTowerLevel(camp: Camp): number {
    return this.sides[camp].level;
  }

  UpgradeChariotLevel(camp: Camp): void {
    this.sides[camp].level++;
    this.battle.entities.GetChariotEntity(camp)?.UpdateLevel();
    this.battle.events.post('DOUBLETOWER_UPDATETOWERLEVEL', camp);
  }

  /** Number of seats: as many as the level of the chariot. */
  GetHeroMaxCount(camp: Camp): number {
    const { level } = this.sides[camp];
    const base = this.battle.tables.DoubleTowerBaseConfig;
    return Math.min(level, base?.CarLevelLimit ?? level);
  }

  get GetHeroPool(): readonly number[] {
    return this.sides[1].setup.heroes;
  }

  /** Price of the next refresh. */
  GetHeroRefreshCostNum(camp: Camp = 1): number {
    const [first, increase, most] = REFRESH_COST;
    return Math.min(first + increase * this.sides[camp].refreshes, most);
  }

  private find(heroId: number, camp: Camp): [number, SeatedHero] | undefined {
    for (const entry of this.sides[camp].seats) if (entry[1].heroId === heroId) return entry;
    return undefined;
  }
}
