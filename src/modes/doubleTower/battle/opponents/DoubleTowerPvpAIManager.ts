/*
 * Plays a side with the same purse and actions as a player. Update counts down a pause, then
 * checkBehavior makes one decision: without cards it buys an offer; with cards it takes the
 * selected one, or else tries the chariot, or else keeps or drops the offer. Card scores combine
 * the table rows with the line-ups and seated heroes of both sides. An empty _refreshHeroList is
 * the signal that new cards are needed, so a successful choice must clear it.
 */
import { type Camp, otherCamp } from '../../constants';
import type { PlayerAiBase, PlayerAiRow } from '../../tables';
import { canTake, Refusal, refresh, take, upgradeChariot, upgradeCost } from '../cards/actions';
import { drawOffer } from '../rules';
import type { Driver } from '../setup';
import type { SeatedHero } from '../sides';
import type { Battle } from '../step';

/** Role of a hero for the opponent: column `type`. */
const [COINS, CORE, HALO, HELPED, HELPED_WHEN_NEW, COUNTERS] = [1, 2, 3, 5, 6, 7];
/**
 * Compared with a hero's `occupation`, unlike the constants above, which are tags in `type`.
 */
const HEALER = 4;
/** States of a card. */
const [OTHER, NEW, CAN_RISE] = [0, 10, 11];
/** Factors in percent: value of heroes who earn coins, value of healers, and readiness to save coins. */
const SITUATION = { coinVlaue: 110, cureValue: 95, extendValue: 100 };
/** Frames between two decisions. */
const PAUSE = 60;

/** Opponent with the same rules as players. He buys and rates cards, upgrades the chariot, or saves coins. */
export class DoubleTowerPvpAIManager implements Driver {
  private _isGameStart = false;
  private _refreshHeroList: number[] = [];
  private wait = PAUSE;

  constructor(
    private readonly battle: Battle,
    /** The rank determines how often he selects a random card. */
    private _rank = 1,
    private readonly camp: Camp = 2,
  ) {}

  initRank(rank: number): void {
    this._rank = rank;
  }

  private get side() {
    return this.battle.data.sides[this.camp];
  }
  /** Cards that the opponent can currently choose from. Shown in test mode. */
  get refreshHeroList(): readonly number[] {
    return this._refreshHeroList;
  }
  private get _battleHeroList(): SeatedHero[] {
    return [...this.side.seats.values()];
  }
  private get base(): PlayerAiBase | undefined {
    return this.battle.tables.DoubleTowerPalyerAIBaseConfig;
  }
  private getAISituationConfig(): typeof SITUATION {
    return SITUATION;
  }

  /** The first cards are free, as for players. */
  StartGame(): void {
    this._isGameStart = true;
    // drawOffer touches neither the purse nor the refresh counter, so the first paid refresh still
    // has the lowest price.
    this._refreshHeroList = this.getHeroRefreshList();
  }
  Update(frames: number): void {
    this.wait -= frames;
    this.checkBehavior();
  }
  EndGame(): void {
    this._isGameStart = false;
  }
  clear(): void {
    this._isGameStart = false;
    this._refreshHeroList = [];
  }

  isWaiting(): boolean {
    return this.wait > 0;
  }
  resetSetpWaitTime(): void {
    this.wait = PAUSE;
  }
  getCoin(): number {
    return this.battle.rewards.purses[this.camp].coins;
  }
  getHeroPool(): readonly number[] {
    return this.side.setup.heroes;
  }
  /**
   * Despite the name, these are the heroes of his own side, the same list as getHeroPool.
   * getRestrainScore reads the other side itself.
   */
  getEnemyHeroTeam(): readonly number[] {
    return this.side.setup.heroes;
  }

  /**
   * A return without resetSetpWaitTime leaves `wait` at 0 or below, so the decision is tried again
   * at the next Update. A reset puts 60 frames before the next one.
   */
  checkBehavior(): void {
    if (!this._isGameStart || this.isWaiting()) return;
    if (!this._refreshHeroList.length) {
      // The purse must hold more than the price, not just as much. With a price of 10 he buys at
      // 11 coins, in the first Update after the purse gets there.
      if (this.battle.data.GetHeroRefreshCostNum(this.camp) >= this.getCoin()) return;
      const offer = refresh(this.battle, this.camp);
      // `refresh` returns either the cards or a number with the reason for the refusal. A refusal
      // also costs a pause.
      if (typeof offer === 'number') {
        // All his heroes have the maximum number of stars.
        if (offer === Refusal.NoCards) this.upgradeChariot();
      } else this._refreshHeroList = offer;
      this.resetSetpWaitTime();
      return;
    }
    const { index, score } = this.getMaxWightHeroData();
    // The chariot is only tried if no card was taken, because `||` stops at the first success. One
    // decision therefore never pays for both.
    if ((index >= 0 && this.selectHero(this._refreshHeroList[index])) || this.upgradeChariot()) {
      this.resetSetpWaitTime();
      return;
    }
    // While saving, he keeps the cards and checks again at each Update whether the chariot can be
    // paid for. Otherwise the offer is dropped, and the decision after the pause buys a new one.
    if (!this._refreshHeroList.length || this.checkWaitBuild(score)) return;
    this._refreshHeroList = [];
    this.resetSetpWaitTime();
  }

  getHeroRefreshList(): number[] {
    this.battle.events.post('DT_PVP_AI_TEST_LIST');
    return drawOffer(this.battle, this.getHeroPool(), this.camp);
  }

  /** Selects the card with the highest score, or sometimes a random one. */
  getMaxWightHeroData(): { index: number; score: number } {
    const offer = this._refreshHeroList;
    const { data, tables } = this.battle;
    // The numbers run from 0 to 99, so an aiRandom of 30 gives a random card in 30 of 100 cases,
    // and a missing row gives none. The number is drawn in either case and advances the random
    // sequence that the whole battle shares.
    if (data.Random(0, 100) < (tables.DoubleTowerRankConfig?.[this._rank]?.aiRandom ?? 0)) {
      const index = data.Random(0, offer.length);
      return { index, score: this.calOperatWeight(offer[index]) };
    }
    // Starting at -1 lets a card with the score 0 win, for example one without a table row. On a
    // tie the earlier card stays.
    let best = { index: -1, score: -1 };
    for (const [index, hero] of offer.entries()) {
      const score = this.calOperatWeight(hero);
      if (score > best.score) best = { index, score };
    }
    return best;
  }

  selectHero(hero: number): boolean {
    if (take(this.battle, this.camp, hero) !== Refusal.None) return false;
    this._refreshHeroList = [];
    return true;
  }

  upgradeChariot(): boolean {
    return upgradeChariot(this.battle, this.camp) === Refusal.None;
  }
  getChariotUpgradeCost(): number {
    return upgradeCost(this.battle, this.camp) ?? 0;
  }

  checkHeroState(hero: number): number {
    const star = this.battle.data.GetHeroStarByHeroId(hero, this.camp);
    // A hero without a free seat is worth less than one who can get a star.
    if (!star) return canTake(this.battle, this.camp, hero) === Refusal.None ? NEW : OTHER;
    // With a maxStar of 3, a hero with 2 stars can rise, and one with 3 gets no bonus for his
    // state.
    return star < (this.battle.tables.DoubleTowerHeroConfig?.[hero]?.maxStar ?? 0) ? CAN_RISE : OTHER;
  }

  private rowOf(hero: number): PlayerAiRow | undefined {
    const row = this.battle.tables.DoubleTowerPlayerAIConfig?.[hero];
    if (!row) console.error(` 玩家AI缺少英雄id---${hero}`);
    return row;
  }
  private occupationOf(hero: number): number {
    return this.battle.tables.DoubleTowerHeroConfig?.[hero]?.occupation ?? 0;
  }

  /**
   * Adds bonuses to the value from the table. In opponents.test.ts, hero 3 starts at 100, gets 15
   * as the second step of the core activation, 25 for two seated heroes of his occupation and 20
   * for helpers, in total 160. Seated hero 1 gets 100 + 15 + 70 for the star + 5 for the core =
   * 190.
   */
  calOperatWeight(hero: number): number {
    const row = this.rowOf(hero);
    const situation = this.getAISituationConfig();
    const { base } = this;
    if (!row || !base) return 0;
    const occupation = this.occupationOf(hero);
    const is = (tag: number): boolean => row.type.includes(tag);
    let score = row.value;
    if (is(COINS)) score = (situation.coinVlaue * score) / 100;
    else if (occupation === HEALER) score = (situation.cureValue * score) / 100;
    const seated = this._battleHeroList;
    // The tables by star start at index 0 for one star, hence `star - 1`. Stars beyond the end of
    // a table count as 0.
    const halo = is(HALO) ? seated.reduce((sum, { star }) => sum + (base.haloGetValue[star - 1] ?? 0), 0) : 0;
    // A seated hero is in this list himself, so his own card counts him too.
    const core = is(CORE) ? seated.filter(({ heroId }) => this.occupationOf(heroId) === occupation).length : 0;
    score += this.getCoreHaloActivation(occupation) + this.getBuildValue(occupation);
    const state = this.checkHeroState(hero);
    if (state === CAN_RISE) {
      // The index is the star he has now, not the one he would get: from 1 to 2 stars it is 0.
      const step = this.battle.data.GetHeroStarByHeroId(hero, this.camp) - 1;
      score += base.upgradeValue[step] ?? 0;
      if (halo > 0) score += halo * (base.haloUpgradeValue[step] ?? 0);
      if (core > 0) score += base.coreHaloUpgradeValue[core - 1] ?? 0;
      if (is(HELPED)) score += this.getHeroHelpScore(hero);
    } else if (state === NEW) {
      score += halo;
      if (core > 0) score += base.coreHaloGetValue[core - 1] ?? 0;
      if (is(HELPED) || is(HELPED_WHEN_NEW)) score += this.getHeroHelpScore(hero);
    }
    if (is(COUNTERS)) score += this.getRestrainScore(hero);
    return score;
  }

  /** Score of an occupation that activates the main halo of a hero on the chariot. */
  getCoreHaloActivation(occupation: number): number {
    const seated = this._battleHeroList.map(({ heroId }) => heroId);
    const hasCore = seated.some(
      (hero) => this.rowOf(hero)?.type.includes(CORE) && this.occupationOf(hero) === occupation,
    );
    if (!hasCore) return 0;
    // The bonus depends on how many heroes of the occupation are seated, but only if one of them
    // carries the CORE tag. The card itself doesn't need the tag.
    const count = seated.filter((hero) => this.occupationOf(hero) === occupation).length;
    return this.base?.coreHaloActivationValue[count - 1] ?? 0;
  }

  /** Additional score for the most frequent occupation in his line-up. */
  getBuildValue(occupation: number): number {
    // One point for each hero of the side's pool with this occupation, seated or not. The rated
    // hero counts himself if he is in the pool.
    return this.getEnemyHeroTeam().filter((hero) => this.occupationOf(hero) === occupation).length;
  }

  isHeroIdInMap(hero: number, seats: ReadonlyMap<number, SeatedHero>): boolean {
    return [...seats.values()].some(({ heroId }) => heroId === hero);
  }

  /** Each group counts once if one of its heroes is available, and once more if one is already on the chariot. */
  private groupScore(
    groups: readonly number[][] | undefined,
    team: readonly number[],
    build: readonly number[] | undefined,
    camp: Camp,
    battle: readonly number[] | undefined,
  ): number {
    const seats = this.battle.data.GetHeroIds(camp);
    return (groups ?? []).reduce((sum, group, at) => {
      const inTeam = group.some((hero) => team.includes(hero));
      const seated = group.some((hero) => this.isHeroIdInMap(hero, seats));
      // `build` and `battle` run parallel to `groups`. For the group [1, 2] with the values 8 and
      // 12, both heroes seated still give 20, not 40.
      return sum + (inTeam ? (build?.[at] ?? 0) : 0) + (seated ? (battle?.[at] ?? 0) : 0);
    }, 0);
  }

  getHeroHelpScore(hero: number): number {
    const row = this.rowOf(hero);
    if (!row) return 0;
    return this.groupScore(
      row.additionId,
      this.getEnemyHeroTeam(),
      row.buildExtraValue,
      this.camp,
      row.battleExtraValue,
    );
  }

  getRestrainScore(hero: number): number {
    const row = this.rowOf(hero);
    if (!row) return 0;
    // Both the line-up and the seats come from the other side here, whereas getHeroHelpScore reads
    // his own.
    const other = otherCamp(this.camp);
    const team = this.battle.data.sides[other].setup.heroes;
    return this.groupScore(row.respondId, team, row.buildRespondValue, other, row.battleRespondValue);
  }

  /** Whether upgrading the chariot is better than new cards. */
  checkWaitBuild(best: number): boolean {
    const situation = this.getAISituationConfig();
    const { base } = this;
    // This check must come first: getChariotUpgradeCost turns a missing price into 0, which would
    // make `more` negative.
    if (!base || upgradeCost(this.battle, this.camp) === undefined) return false;
    const output = this._battleHeroList.reduce(
      (sum, { heroId, star }) =>
        sum + (this.rowOf(heroId)?.type.includes(COINS) ? (base.coinOutputValue[star - 1] ?? 0) : 0),
      0,
    );
    const team = this.getEnemyHeroTeam();
    const average = Math.floor(team.reduce((sum, hero) => sum + (this.rowOf(hero)?.value ?? 0), 0) / team.length);
    const more = this.getChariotUpgradeCost() - this.battle.data.GetHeroRefreshCostNum(this.camp);
    // Saving becomes likelier with a good best card, a small price gap and seated coin earners. A
    // best score of 150 with an average of 100 and a gap of 5 coins gives 30; an output of 0.5
    // makes it 30.5, compared with extendDecisionValue.
    return (best * situation.extendValue) / average / more + output > base.extendDecisionValue;
  }
}
