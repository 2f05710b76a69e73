import { records, type Tables } from '../../src/core/config/rows';
import { AltarEffectType, BuildingType } from '../../src/modes/island/constants';
import { exchange, firstEnemy, poolAt, recoveryOf, withAltars } from '../../src/modes/island/fight';
import { hastened, marchTime } from '../../src/modes/island/march';
import type {
  BattleInfo,
  BattleSide,
  BuildingDetail,
  BuildingRecord,
  MovePlayer,
  QueuedPlayer,
  WoodRecord,
} from '../../src/modes/island/messages';
import {
  altarsOf,
  type Ground,
  groundOf,
  type Holders,
  reachable,
  type Territory,
  territoryOf,
  wayBetween,
} from '../../src/modes/island/territory';
import type { Camp, Conquest, Fighter, News, Site, WarState } from './records';

const MINUTE = 60_000;
/** Camp buildings cannot be attacked in the first half of a war. */
const FORTS_ARE_SAFE = 30 * MINUTE;
/** Defeated troops per point of credit. */
const TROOPS_PER_CREDIT = 10;
const MOST_REPORTS = 30;
/**
 * Chance per minute that a camp's bots donate wood, pieces per donation, and the number of donations at which the camp uses the wood for its
 * ship. Donations are rare and large, because each one turns on the red dot of the camp.
 */
const [GIFTS, PIECES, ENOUGH_WOOD] = [1 / 30, 12, 5];

const noNews = (): News => ({
  buildings: new Set(),
  queues: new Set(),
  marches: new Set(),
  troops: new Set(),
  defeats: [],
  lostCamps: [],
});

type Target = { targetId: string; monsterId: null } | { targetId: null; monsterId: number };

export const fullLoad = (level: number): number => 1000 + 60 * level;

/** One war on the island, from its first march to its last fight. */
export class War {
  readonly ground: Ground;
  news = noNews();
  /** Called when a bot decides. Tests can replace it. */
  think: (bot: Fighter) => void = () => {};
  private land: Territory | undefined;
  private readonly ways = new Map<string, Set<number>>();
  /** The last conquest before `land` and `ways` were calculated. An undone step changes it, too. */
  private landAfter: Conquest | undefined;
  readonly holders: Holders = (building) => this.site(building);
  /** Fighters and buildings, cached during `advance`, which may run tens of thousands of events. None of them joins or leaves the war. */
  private present: { people: readonly Fighter[]; sites: readonly Site[] } | undefined;

  constructor(
    readonly tables: Tables,
    readonly state: WarState,
    readonly random: () => number,
  ) {
    this.ground = groundOf(tables);
  }

  /** Starts a war in which each camp holds one camp building. */
  static begin(tables: Tables, key: string, { begin, end }: { begin: number; end: number }, random: () => number): War {
    const places = [...groundOf(tables).places.values()];
    const forts = places.filter(({ row }) => row.type === BuildingType.Camp).map(({ id }) => id);
    const camps = forts.map((fort, i): Camp => {
      const ship = { lv: 1, exp: 0, wood: [] };
      return { id: i + 1, score: 0, isOut: false, ship, ore: {}, targets: [0, 0], reborn: fort };
    });
    const sites = places.map(({ id }): Site => {
      const camp = forts.indexOf(id) + 1;
      return { id, camp, atkTime: camp ? begin + FORTS_ARE_SAFE : 0, monsters: {}, battles: [] };
    });
    const byId = Object.fromEntries(sites.map((site) => [site.id, site]));
    const state = { key, begin, end, now: begin, minute: 0, fighters: {}, sites: byId, camps, conquests: [] };
    const war = new War(tables, state, random);
    for (const site of sites) site.monsters = war.newMonsters(site);
    return war;
  }

  private get base() {
    return this.tables.IslandBaseConfig!;
  }

  /** Clears the collected changes. */
  forget(): void {
    this.news = noNews();
  }

  // ---- people

  get people(): readonly Fighter[] {
    return this.present?.people ?? Object.values(this.state.fighters);
  }
  find(id: string): Fighter | undefined {
    return Object.hasOwn(this.state.fighters, id) ? this.state.fighters[id] : undefined;
  }
  camp(id: number): Camp {
    return this.state.camps[id - 1];
  }
  membersOf(camp: number): Fighter[] {
    return this.people.filter((one) => one.camp === camp);
  }

  join(person: Pick<Fighter, 'id' | 'name' | 'level' | 'avatar' | 'isBot' | 'camp'>): Fighter {
    const { now } = this.state;
    const load = fullLoad(person.level);
    const home = this.homeOf(person.camp);
    const fighter: Fighter = {
      ...person,
      load,
      restores: false,
      troops: load,
      pool: load * this.base.trainingPowerMultiple,
      poolSince: now,
      building: home,
      arrivedAt: now,
      before: home,
      move: null,
      fightEnd: 0,
      credit: 0,
      thinksAt: now + this.random() * 20_000,
      reports: [],
    };
    this.state.fighters[fighter.id] = fighter;
    this.news.queues.add(home);
    return fighter;
  }

  leave(id: string): void {
    const fighter = this.find(id);
    if (!fighter) return;
    this.news.queues.add(fighter.building);
    delete this.state.fighters[id];
  }

  /** Maximum number of troops on a march, with the bonus of altars. */
  fullOf({ camp, load }: Pick<Fighter, 'camp' | 'load'>): number {
    return withAltars(load, this.altars(AltarEffectType.AddMaxTroops, camp).value);
  }
  private setTroops(fighter: Fighter, troops: number): void {
    fighter.troops = troops;
    if (!troops) fighter.restores = true;
    else if (troops >= this.base.minAtkArmy) fighter.restores = false;
  }
  isFighting({ fightEnd }: Fighter): boolean {
    return fightEnd > this.state.now;
  }
  altars(effect: AltarEffectType, camp: number) {
    return altarsOf(this.ground, this.tables, this.holders, { camp, effect });
  }

  // ---- buildings

  site(id: number): Site | undefined {
    return this.state.sites[id];
  }
  get sites(): readonly Site[] {
    return this.present?.sites ?? Object.values(this.state.sites);
  }
  isFort(building: number): boolean {
    return this.ground.places.get(building)?.row.type === BuildingType.Camp;
  }
  /** Building in which members of a camp respawn; 0 after its elimination. */
  homeOf(camp: number): number {
    const { reborn } = this.camp(camp);
    if (this.site(reborn)?.camp === camp) return reborn;
    return this.sites.find((site) => site.camp === camp && this.isFort(site.id))?.id ?? 0;
  }
  isSafe({ atkTime }: Site): boolean {
    return atkTime > this.state.now;
  }
  /** Players and bots in a building, sorted by arrival. */
  presentIn(building: number): Fighter[] {
    return this.people
      .filter((one) => one.building === building && !one.move)
      .sort((a, b) => a.arrivedAt - b.arrivedAt);
  }

  /** Troops in a building or on the way to it: those of the camp, and those of all others. */
  troopsAt(building: number, camp: number): [own: number, others: number] {
    let [own, others] = [0, 0];
    for (const one of this.people) {
      if ((one.move ? one.move.toBuilding : one.building) !== building) continue;
      if (one.camp === camp) own += one.troops;
      else others += one.troops;
    }
    return [own, others];
  }

  get territory(): Territory {
    this.forgetOldLand();
    this.land ??= territoryOf(this.ground, this.holders);
    return this.land;
  }
  private forgetOldLand(): void {
    const last = this.state.conquests.at(-1);
    if (last === this.landAfter) return;
    this.landAfter = last;
    this.land = undefined;
    this.ways.clear();
  }
  /** Buildings that a camp can reach from a building, including those of other camps. */
  reachableFrom(from: number, camp: number): ReadonlySet<number> {
    this.forgetOldLand();
    const key = `${from} ${camp}`;
    const known = this.ways.get(key) ?? reachable(this.ground, this.territory, { from, camp });
    this.ways.set(key, known);
    return known;
  }

  private newMonsters({ id, camp }: Pick<Site, 'id' | 'camp'>): Record<number, number> {
    const { monsterCount, monsterHp } = this.ground.places.get(id)!.row;
    const strength = withAltars(monsterHp, this.altars(AltarEffectType.AddMonsterMaxTroops, camp).value);
    return Object.fromEntries(Array.from({ length: monsterCount }, (_, i) => [i + 1, strength]));
  }

  // ---- data for the clients

  personOf(fighter: Fighter): QueuedPlayer {
    const { id, name, avatar, camp, troops, level, load } = fighter;
    return { dbid: id, name, avatar, camp, troops, level, maxTroops: load };
  }
  marchOf(fighter: Fighter): MovePlayer | undefined {
    return fighter.move ? { ...this.personOf(fighter), moveInfo: fighter.move } : undefined;
  }
  recordOf({ id, camp, monsters, battles, atkTime }: Site): BuildingRecord {
    const monsterHp = Object.values(monsters).reduce((sum, hp) => sum + hp, 0);
    return { id, camp, monsterHp, battlePairs: battles.length, atkTime, shipLv: camp ? this.camp(camp).ship.lv : 0 };
  }
  detailOf({ id, camp, monsters, battles }: Site): BuildingDetail {
    const players = Object.fromEntries(this.presentIn(id).map((one) => [one.id, this.personOf(one)]));
    return { id, camp, players, monsters: { ...monsters }, battleInfos: [...battles] };
  }

  // ---- marches

  /** Starts a march along cells. The first one is the current building. */
  march(fighter: Fighter, path: readonly number[]): void {
    const { now } = this.state;
    const toBuilding = path[path.length - 1];
    const arriveTime = now + 1000 * marchTime(path, this.base.moveTime!);
    this.news.queues.add(fighter.building).add(toBuilding);
    fighter.move = { srcBuilding: fighter.building, toBuilding, departureTime: now, arriveTime, useTimes: [] };
    fighter.before = fighter.building;
    this.news.marches.add(fighter.id);
  }
  /** Marches to a building. Returns false if there is no path. */
  marchTo(fighter: Fighter, to: number): boolean {
    const path = wayBetween(this.ground, this.territory, { camp: fighter.camp, from: fighter.building, to });
    if (path.length < 2) return false;
    this.march(fighter, path);
    return true;
  }
  hasten(fighter: Fighter): void {
    if (!fighter.move) return;
    fighter.move = hastened(fighter.move, this.state.now);
    this.news.marches.add(fighter.id);
  }
  private arrive(fighter: Fighter): void {
    fighter.building = fighter.move!.toBuilding;
    fighter.arrivedAt = fighter.move!.arriveTime;
    fighter.move = null;
    fighter.thinksAt = this.state.now + 500;
    this.news.queues.add(fighter.building);
    this.capture(this.site(fighter.building)!);
    this.sendAway(fighter);
  }
  /** Moves a fighter to a building immediately. */
  private put(fighter: Fighter, building: number): void {
    this.news.queues.add(fighter.building).add(building);
    Object.assign(fighter, { building, before: building, move: null, arrivedAt: this.state.now });
  }
  /** Sends a fighter back whose target has become safe from attacks. */
  private sendAway(fighter: Fighter): void {
    const site = this.site(fighter.building);
    if (!site || site.camp === fighter.camp || !this.isSafe(site) || fighter.move || this.isFighting(fighter)) return;
    const back = this.site(fighter.before)?.camp === fighter.camp ? fighter.before : this.homeOf(fighter.camp);
    if (back) this.march(fighter, [fighter.building, 0, 0, back]);
  }
  /** Returns to the camp building and leaves all troops behind. Returns their number. */
  returnHome(fighter: Fighter): number {
    const home = this.homeOf(fighter.camp);
    this.setTroops(fighter, 0);
    this.put(fighter, home);
    return home;
  }

  // ---- barracks

  private poolSettings(fighter: Fighter) {
    const speed = recoveryOf(
      this.base,
      fighter.load,
      this.altars(AltarEffectType.AddTrainingSpeed, fighter.camp).value,
    );
    return { now: this.state.now, speed, most: fighter.load * this.base.trainingPowerMultiple };
  }
  poolOf(fighter: Fighter): number {
    return poolAt({ poolValue: fighter.pool, resumeStartTime: fighter.poolSince }, this.poolSettings(fighter));
  }
  /** Number of troops that fit into the barracks. */
  poolSpace(fighter: Fighter): number {
    return this.poolSettings(fighter).most - this.poolOf(fighter);
  }
  fillPool(fighter: Fighter, count: number): void {
    const { most } = this.poolSettings(fighter);
    fighter.pool = Math.min(most, this.poolOf(fighter) + count);
    fighter.poolSince = this.state.now;
  }
  canRefill(fighter: Fighter): boolean {
    if (!fighter.building || fighter.move || this.isFighting(fighter)) return false;
    const isHome = this.isFort(fighter.building) && this.site(fighter.building)?.camp === fighter.camp;
    return isHome || fighter.restores;
  }
  /** Moves troops from the barracks to the player. Returns their number. */
  refill(fighter: Fighter, wanted = Number.POSITIVE_INFINITY): number {
    const pool = this.poolOf(fighter);
    const count = Math.max(0, Math.min(wanted, pool, this.fullOf(fighter) - fighter.troops));
    this.setTroops(fighter, fighter.troops + count);
    fighter.pool = pool - count;
    fighter.poolSince = this.state.now;
    this.news.queues.add(fighter.building);
    return count;
  }

  // ---- fights

  private isInFight(site: Site, target: string | number): boolean {
    if (typeof target === 'string') return this.isFighting(this.find(target)!);
    return site.battles.some(({ right }) => !right.player && right.monsterId === target);
  }
  /** Returns the next enemy in the building where the fighter is. */
  enemyOf(fighter: Fighter): Target | undefined {
    const site = this.site(fighter.building);
    if (!site) return undefined;
    if (site.camp !== fighter.camp) {
      const isFree = (target: string | number) => !this.isInFight(site, target);
      return firstEnemy(this.detailOf(site), fighter.camp, isFree);
    }
    const attacker = this.presentIn(site.id).find((one) => one.camp !== fighter.camp && !this.isFighting(one));
    return attacker && { targetId: attacker.id, monsterId: null };
  }

  /** Returns the reason why a player cannot attack this target now. */
  refusal(fighter: Fighter, { targetId, monsterId }: { targetId: string | null; monsterId: number | null }) {
    const site = this.site(fighter.building);
    if (!site || fighter.move) return '现在不能进攻';
    if (this.isFighting(fighter)) return '正在战斗，请稍候';
    if (fighter.restores) return '兵力不足，请先补充兵力';
    if (site.camp !== fighter.camp && this.isSafe(site)) return '这里刚刚易主，暂时不能进攻';
    const other = targetId ? this.find(targetId) : undefined;
    const isThere = other
      ? other.building === site.id && !other.move && other.camp !== fighter.camp
      : !targetId && site.camp !== fighter.camp && (site.monsters[monsterId ?? 0] ?? 0) > 0;
    if (!isThere) return '目标已经不在这里';
    return this.isInFight(site, other?.id ?? monsterId!) ? '目标正在战斗' : undefined;
  }

  /**
   * Starts a fight in which each side loses the strength of the other. The losses apply when its animation has ended, at the latest at the
   * end of the war, so that the last fights also earn credit.
   */
  attack(fighter: Fighter, { targetId, monsterId }: Target): void {
    const site = this.site(fighter.building)!;
    const endTime = Math.min(this.state.now + this.base.fightShowTime * 1000, this.state.end);
    const other = targetId ? this.find(targetId) : undefined;
    const strength = other ? other.troops : site.monsters[monsterId!];
    const [rest, otherRest] = exchange(fighter.troops, strength);
    const left = this.sideOf(fighter, rest);
    const right: BattleSide = other
      ? this.sideOf(other, otherRest)
      : {
          monsterId: monsterId!,
          camp: site.camp,
          startTroops: strength,
          endTroops: otherRest,
          maxTroops: this.ground.places.get(site.id)!.row.monsterHp,
        };
    site.battles.push({ left, right, endTime });
    for (const one of [fighter, other]) if (one) one.fightEnd = endTime;
    if (!rest) this.defeat(fighter, other?.name ?? '');
    if (other && !otherRest) this.defeat(other, fighter.name);
    this.news.buildings.add(site.id);
    this.news.queues.add(site.id);
  }
  private sideOf(fighter: Fighter, endTroops: number): BattleSide {
    const { camp, troops } = fighter;
    return { player: this.personOf(fighter), camp, startTroops: troops, endTroops, maxTroops: this.fullOf(fighter) };
  }
  private defeat({ id, camp }: Fighter, name: string): void {
    this.news.defeats.push({ id, shipId: this.homeOf(camp), name });
  }
  /** Tells the player again that he loses the running fight, because he has just logged in. */
  repeatDefeat(fighter: Fighter): void {
    for (const { left, right } of this.site(fighter.building)?.battles ?? [])
      for (const [side, enemy] of [
        [left, right],
        [right, left],
      ])
        if (side.player?.dbid === fighter.id && !side.endTroops) this.defeat(fighter, enemy.player?.name ?? '');
  }

  private endFight(site: Site, battle: BattleInfo): void {
    site.battles.splice(site.battles.indexOf(battle), 1);
    const { left, right } = battle;
    for (const [side, enemy] of [
      [left, right],
      [right, left],
    ]) {
      const fighter = side.player && this.find(side.player.dbid);
      if (fighter) this.settle(fighter, { side, enemy, site });
      else if (side.monsterId !== undefined && side.endTroops) site.monsters[side.monsterId] = side.endTroops;
      else if (side.monsterId !== undefined) delete site.monsters[side.monsterId];
    }
    this.news.buildings.add(site.id);
    this.news.queues.add(site.id);
    this.capture(site);
  }
  private settle(fighter: Fighter, { side, enemy, site }: { side: BattleSide; enemy: BattleSide; site: Site }): void {
    const credit = Math.floor((enemy.startTroops - enemy.endTroops) / TROOPS_PER_CREDIT);
    fighter.credit += credit;
    this.setTroops(fighter, side.endTroops);
    fighter.thinksAt = Math.min(fighter.thinksAt, this.state.now + 1000);
    this.news.troops.add(fighter.id);
    // Nobody reads the reports of bots.
    if (!fighter.isBot) this.report(fighter, { side, enemy, site, credit });
    if (!side.endTroops) this.put(fighter, this.homeOf(fighter.camp));
    else this.sendAway(fighter);
  }
  private report(
    fighter: Fighter,
    { side, enemy, site, credit }: { side: BattleSide; enemy: BattleSide; site: Site; credit: number },
  ): void {
    fighter.reports.push({
      result: side.endTroops ? 0 : 1,
      buildingId: site.id,
      myCredit: credit,
      myTroops: side.endTroops,
      ...(enemy.player && { enemyAvatar: { avatar: enemy.player.avatar, name: enemy.player.name } }),
      enemyConsume: enemy.startTroops - enemy.endTroops,
      enemyTroops: enemy.endTroops,
    });
    if (fighter.reports.length > MOST_REPORTS) fighter.reports.shift();
  }

  /** Gives a building without defenders to the fighter who arrived first. */
  private capture(site: Site): void {
    if (this.isSafe(site) || Object.keys(site.monsters).length) return;
    const present = this.presentIn(site.id).filter(({ troops }) => troops > 0);
    if (site.camp && present.some(({ camp }) => camp === site.camp)) return;
    const winner = present.find((one) => !this.isFighting(one) && one.camp !== site.camp);
    if (!winner) return;
    const from = site.camp;
    site.camp = winner.camp;
    site.atkTime = this.state.now + this.base.safeTime * 1000;
    site.monsters = this.newMonsters(site);
    this.state.conquests.push({ id: site.id, time: this.state.now, from, to: site.camp });
    this.news.buildings.add(site.id);
    this.news.queues.add(site.id);
    if (from && !this.homeOf(from)) this.knockOut(from);
    for (const one of this.presentIn(site.id)) {
      if (one.camp === site.camp) continue;
      if (one.troops || this.isFighting(one)) this.sendAway(one);
      else this.put(one, this.homeOf(one.camp));
    }
  }
  /** Eliminates a camp that has lost its camp building. Its other buildings become free. */
  private knockOut(id: number): void {
    this.camp(id).isOut = true;
    this.news.lostCamps.push(id);
    for (const one of this.membersOf(id)) Object.assign(one, { building: 0, move: null, fightEnd: 0 });
    for (const site of this.sites) {
      if (site.camp !== id) continue;
      site.camp = 0;
      this.news.buildings.add(site.id);
    }
  }

  private feed(camp: number, wood: WoodRecord[]): void {
    if (wood.length >= ENOUGH_WOOD) this.buildShip(camp);
    if (this.random() >= GIFTS) return;
    const bots = this.membersOf(camp).filter(({ isBot }) => isBot);
    const kinds = Object.entries(this.base.woodAddExp);
    const [woodId, each] = kinds[Math.floor(this.random() * Math.min(2, kinds.length))];
    const giver = bots[Math.floor(this.random() * bots.length)];
    if (!giver) return;
    const { wood: given } = this.camp(camp).ship;
    given.push({ assist: 0, woodId: Number(woodId), playerName: giver.name, exp: each * PIECES });
  }
  /** Experience that the ship of a camp needs for its last level, apart from the wood already given. */
  shipNeeds(camp: number): number {
    const { lv, exp, wood } = this.camp(camp).ship;
    const levels = records(this.tables.IslandSupplyShipConfig).filter(({ id }) => id >= lv);
    const sumOf = (rows: readonly { exp: number }[]): number => rows.reduce((sum, row) => sum + row.exp, 0);
    return sumOf(levels) - exp - sumOf(wood);
  }
  /** Turns the wood of a camp into experience of its ship. */
  buildShip(camp: number): void {
    const { ship } = this.camp(camp);
    ship.exp += ship.wood.reduce((sum, { exp }) => sum + exp, 0);
    ship.wood = [];
    for (let row = this.tables.IslandSupplyShipConfig?.[ship.lv]; row && ship.exp >= row.exp; ) {
      ship.exp -= row.exp;
      ship.lv++;
      row = this.tables.IslandSupplyShipConfig?.[ship.lv];
    }
    for (const site of this.sites) if (site.camp === camp) this.news.buildings.add(site.id);
  }

  // ---- time

  /** Runs all due events up to a time, in order. */
  advance(to: number): void {
    const { state } = this;
    const until = Math.min(to, state.end);
    this.present = { people: this.people, sites: this.sites };
    try {
      for (let next = this.next(); next.at <= until; next = this.next()) {
        state.now = Math.max(state.now, next.at);
        next.happen();
      }
    } finally {
      this.present = undefined;
    }
    state.now = Math.max(state.now, until);
  }
  private next(): { at: number; happen: () => void } {
    const { state } = this;
    let next = { at: state.begin + (state.minute + 1) * MINUTE, happen: () => this.count() };
    for (const one of this.people) {
      if (!one.building) continue;
      if (one.move && one.move.arriveTime < next.at) next = { at: one.move.arriveTime, happen: () => this.arrive(one) };
      else if (one.isBot && !one.move && Math.max(one.thinksAt, one.fightEnd) < next.at)
        next = { at: Math.max(one.thinksAt, one.fightEnd), happen: () => this.ask(one) };
    }
    for (const site of this.sites)
      for (const battle of site.battles)
        if (battle.endTime <= next.at) next = { at: battle.endTime, happen: () => this.endFight(site, battle) };
    return next;
  }
  private ask(bot: Fighter): void {
    bot.thinksAt = this.state.now + 3000 + this.random() * 6000;
    this.think(bot);
  }
  /** Adds score, ore and donated wood for one minute. */
  private count(): void {
    this.state.minute++;
    for (const { id, camp } of this.sites) {
      if (!camp) continue;
      const { row } = this.ground.places.get(id)!;
      const { ore } = this.camp(camp);
      this.camp(camp).score += row.score;
      const produce = this.tables.IslandMineConfig?.[row.id]?.produce;
      if (produce) ore[id] = (ore[id] ?? 0) + produce / 60;
    }
    for (const { id, isOut, ship } of this.state.camps) if (!isOut) this.feed(id, ship.wood);
  }
}
