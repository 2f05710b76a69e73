import { CoordinateUtil } from '../../src/battle/map/tiles/CoordinateUtil';
import { cellOf } from '../../src/modes/island/territory';
import type { Fighter } from './records';
import type { War } from './war';

/** Share of a full load of troops below which a bot returns for more. */
const LOW = 0.35;
/** Chance that a bot stays in its building when it decides. */
const STAYS = 0.9;
/**
 * Factors for the appeal of a building: held by the leading camp, free, marked as target, asked for help, camp
 * building.
 */
const [LEADER, FREE, TARGET, CALL, FORT] = [1.7, 1.4, 3, 6, 0.25];

/** Ratio of attacking to defending troops above which no more bots join an attack. */
const ENOUGH = 1;

const distance = (a: number, b: number): number => CoordinateUtil.oddqDistance(cellOf(a), cellOf(b));

/** Weight with which a bot chooses a building as its goal. 0 excludes it. */
function appealOf(war: War, bot: Fighter, building: number, leader: number): number {
  const site = war.site(building)!;
  const camp = war.camp(bot.camp);
  const isCalled = camp.call?.building === building && camp.call.until > war.state.now;
  const near = 1 / (3 + distance(bot.building, building)) ** 2;
  const wish = (isCalled ? CALL : 1) * (camp.targets.includes(building) ? TARGET : 1) * near * (0.4 + war.random());
  const [own, others] = war.troopsAt(building, bot.camp);
  if (site.camp === bot.camp) return isCalled || others > own ? 12 * wish : 0;
  if (war.isSafe(site)) return 0;
  const defence = Object.values(site.monsters).reduce((sum, hp) => sum + hp, 0);
  // The bot's camp already has enough troops there or on their way.
  if (!isCalled && own > ENOUGH * (defence + others)) return 0;
  const { score } = war.ground.places.get(building)!.row;
  const rival = site.camp ? (site.camp === leader ? LEADER : 1) : FREE;
  const chance = Math.min(1, (bot.troops + own) / Math.max(1, defence + others));
  return (score + 3) * rival * (war.isFort(building) ? FORT : 1) * (0.2 + chance) * wish;
}

function marchSomewhere(war: War, bot: Fighter): void {
  const [leader] = [...war.state.camps].sort((a, b) => b.score - a.score);
  const wishes = [...war.reachableFrom(bot.building, bot.camp)]
    .map((building) => ({ building, appeal: appealOf(war, bot, building, leader.id) }))
    .filter(({ appeal }) => appeal > 0);
  const best = wishes.reduce((one, other) => (other.appeal > one.appeal ? other : one), { building: 0, appeal: 0 });
  if (!best.building || !war.marchTo(bot, best.building)) return;
  for (const one of war.people)
    if (one.captain === bot.id && one.building && !one.move && !one.restores && !war.isFighting(one))
      war.marchTo(one, best.building);
}

/** Players who follow a bot attack where he attacks. */
function leadAttack(war: War, bot: Fighter): void {
  for (const one of war.people) {
    if (one.captain !== bot.id || one.building !== bot.building) continue;
    const enemy = war.enemyOf(one);
    if (enemy && !war.refusal(one, enemy)) war.attack(one, enemy);
  }
}

/** Decides and executes the next action of a bot. */
export function decide(war: War, bot: Fighter): void {
  const isFull = (): boolean => bot.troops >= 0.9 * war.fullOf(bot);
  if (war.canRefill(bot) && !isFull() && war.poolOf(bot) > war.fullOf(bot) / 2) war.refill(bot);
  if (bot.restores) return;
  const enemy = war.enemyOf(bot);
  if (enemy && !war.refusal(bot, enemy)) {
    war.attack(bot, enemy);
    leadAttack(war, bot);
    return;
  }
  if (bot.captain) return;
  const site = war.site(bot.building)!;
  if (site.camp !== bot.camp) return;
  if (bot.troops < LOW * war.fullOf(bot)) {
    const home = war.homeOf(bot.camp);
    if (home !== bot.building && !war.marchTo(bot, home)) war.returnHome(bot);
    return;
  }
  if (war.random() >= STAYS) marchSomewhere(war, bot);
}
