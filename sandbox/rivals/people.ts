/*
 * Moves fighters onto, across and off the maps, and makes the decisions of the bots. `liveAll`
 * gives each bot without a map a new one, then `live` goes through every map. A bot's turn takes
 * at least two steps: `decide` weighs the wishes, starts a walk and stores the goal, and a later
 * step calls `act` once the walk has ended. The state between steps lies in the fighter itself:
 * `goal`, `nextAt`, `leavesAt`, and `way` with `since`. A fighter's `field` and its entry in
 * `field.fighters` are set and removed together.
 */
import { MapEntityStatus } from '../../src/battle/entity/MapEntityStatus';
import type { XY } from '../../src/core/random/MathUtils';
import {
  boxIndex,
  boxType,
  CrossRivalBoxStatus,
  FULL_HP,
  RivalKind,
  RivalPlace,
  RivalStage,
} from '../../src/modes/rivals/constants';
import { distance, isWalkable } from '../../src/modes/rivals/scene/ways';
import type { WorldContext } from '../core/Context';
import { attackCore, attackFlag, breakOff, cancelBox, isFlagOpen, openBox } from './actions';
import { isFighting, mapOf } from './event';
import { attack, duelOf, endDuel, tellHp } from './fights';
import { mapPlayer, watchers } from './news';
import type { Field, Fighter, Goal, War } from './war';
import { bodyOf, isFree, placeNow, placeOf, whereabouts } from './whereabouts';

/** Minimum and maximum time in ms for which bots stay on a map. */
const [SHORTEST_STAY, LONGEST_STAY] = [240_000, 600_000];
/**
 * Time in ms after `hurtAt` before a free fighter, player or bot, gets all its HP back at once.
 */
const HEALS = 12_000;
/** Maximum number of fighters on a map, and the share of bots that choose maps with players. */
const [CROWD, DRAWN] = [56, 0.75];
/** Minimum "honour" of an opponent for which a bot attacks a player: the square of their power ratio, at most 1. */
const WORTHY = 0.3;
/** Radius in px in which bots look for opponents, and radius that counts as near a player. */
const [SIGHT, NEAR_PLAYER] = [800, 850];

/**
 * An empty list gives undefined, which callers use as "no choice".
 */
const pick = <T>({ random }: WorldContext, list: readonly T[]): T | undefined =>
  list[Math.floor(random() * list.length)];

/** Position at which fighters without a chosen one enter the map. */
export function doorOf(context: WorldContext, field: Field, who: Fighter): XY {
  // The camp number wraps around the list: with 3 points, camp 4 takes index 1. An empty list
  // gives no valid index, so the fixed point is used.
  const doors = context.tables.MapConfig?.[mapOf(field.camp)]?.bornPoints ?? [];
  return doors[who.camp % doors.length] ?? { x: 300, y: 300 };
}

/** A free position within a distance range from a point. */
function beside(context: WorldContext, war: War, { x, y }: XY, least: number, most: number): XY {
  // Gives up after 12 blocked points and returns the centre itself, so callers always get a
  // position.
  for (let tries = 0; tries < 12; tries++) {
    const turn = 2 * Math.PI * context.random();
    // The distance is spread evenly: for 110 to 150, a random value of 0.5 gives 130.
    const far = least + (most - least) * context.random();
    const place = { x: Math.round(x + Math.cos(turn) * far), y: Math.round(y + Math.sin(turn) * far) };
    if (isWalkable(war.land, place.x, place.y)) return place;
  }
  return { x, y };
}

export function walk(context: WorldContext, war: War, who: Fighter, to: XY): boolean {
  const { now } = context;
  const way = war.ways.find(bodyOf(who), placeNow(who, now), to).reverse();
  // A way needs a start and an end. Otherwise the old way stays in force, and false lets `decide`
  // try something else.
  if (way.length < 2 || !who.field) return false;
  Object.assign(who, { way, since: now });
  // Moves of a hidden fighter are not announced. The first node is left out because it is where
  // the fighter already stands.
  if (who.hidden <= now) context.tell(watchers(context, who.field), 'rivalMoved', { id: who.id, nodes: way.slice(1) });
  return true;
}

// ---- coming and going

export function leaveField(context: WorldContext, war: War, who: Fighter): void {
  const { field } = who;
  if (!field) return;
  // Duel, attacks and box are ended while the fighter is still on the map, since these calls work
  // on the field he is about to leave.
  const duel = duelOf(field, who);
  if (duel) endDuel(context, war, field, duel);
  breakOff(context, field, who, 0);
  cancelBox(field, who);
  const player = context.server.players.get(who.id);
  const stay = player && context.of(player).player.rivals.stay;
  // `enterField` reads HP and revival time back from the stay, so a player can't heal or revive by
  // leaving.
  if (stay) Object.assign(stay, placeNow(who, context.now), { hp: who.hp, reborn: who.reborn });
  // Removed before the message is sent, so the one who leaves is not among its receivers.
  field.fighters.delete(who.id);
  delete who.field;
  delete who.goal;
  context.tell(watchers(context, field), 'rivalLeft', { id: who.id });
}

function arrive(context: WorldContext, field: Field, who: Fighter, at: XY): void {
  const { now, random } = context;
  // Bots start afresh on each map. The first decision falls within 3 s, so that arrivals don't all
  // act at once, and the stay lasts 4 to 10 minutes: a random value of 0.5 gives 7.
  Object.assign(who, {
    field,
    way: [at],
    since: now,
    hp: FULL_HP,
    status: MapEntityStatus.None,
    reborn: 0,
    streak: 0,
    nextAt: now + 3000 * random(),
    leavesAt: now + SHORTEST_STAY + (LONGEST_STAY - SHORTEST_STAY) * random(),
  });
  field.fighters.set(who.id, who);
  context.tell(watchers(context, field), 'rivalEntered', { mapPlayer: { ...mapPlayer(context, who), notHide: true } });
}

/** Chooses a map for a bot. About half of them defend their own camp, and many prefer maps with players. */
function chooseField(context: WorldContext, war: War, who: Fighter): Field | undefined {
  const isHome = context.random() < 0.45;
  // Keeps only home maps or only foreign ones, depending on the draw, and drops full ones. If none
  // is left, the bot stays off the maps until a later step.
  const open = war.fields.filter(({ camp, fighters }) => (camp === who.camp) === isHome && fighters.size < CROWD);
  const lively = open.filter((field) => watchers(context, field).length);
  return pick(context, lively.length && context.random() < DRAWN ? lively : open);
}

/** Adds bots to a quiet map when a player enters. */
export function fill(context: WorldContext, war: War, field: Field, at: XY): void {
  // Leaves 8 places below the maximum. With 20 fighters present, 28 are wanted: up to 14 defenders
  // and 14 invaders.
  const wanted = CROWD - 8 - field.fighters.size;
  // Takes bots only from maps without players, so nobody sees them vanish.
  const idle = war.bots.filter((one) => !one.field || !watchers(context, one.field).length);
  const [home, away] = [true, false].map((isHome) => idle.filter(({ camp }) => (camp === field.camp) === isHome));
  const coming = [...home.slice(0, wanted / 2), ...away.slice(0, wanted / 2)].filter((one) => one.field !== field);
  for (const [i, who] of coming.entries()) {
    leaveField(context, war, who);
    // Every third bot lands within 700 px of the given point, the others up to 1900 px around the
    // centre of the map.
    const near = i % 3 ? { x: war.land.width / 2, y: war.land.height / 2 } : at;
    arrive(context, field, who, beside(context, war, near, 250, i % 3 ? 1900 : 700));
    // Replaces the delay set by `arrive`, so the bot decides in the next step.
    who.nextAt = 0;
  }
}

// ---- decisions of bots

interface Wish {
  goal: Goal;
  at: XY;
  /**
   * Value before distance and nearby players count. Only its ratio to the other weights matters.
   */
  weight: number;
}

function wishesOf(context: WorldContext, war: War, field: Field, who: Fighter): Wish[] {
  const { now } = context;
  const own = placeNow(who, now);
  const wishes: Wish[] = [];
  const rivals = [...field.fighters.values()].filter(
    (other) => other.camp !== who.camp && isFree(other, now) && other.protect <= now && other.hidden <= now,
  );
  for (const other of rivals) {
    const at = placeNow(other, now);
    // Strength is power times HP, so a wounded opponent may qualify. At equal HP, a bot with power
    // 1000 passes over anyone above 1600.
    if (other.calm > now || distance(at, own) > SIGHT || other.power * other.hp > 1.6 * who.power * who.hp) continue;
    // Weaker opponents are worth less, so strong bots rarely attack weak players.
    const honour = Math.min(1, other.power / who.power) ** 2;
    // A player with half the bot's power has an honour of 0.25 and is spared; at 0.6 of it, 0.36
    // is enough. Other bots have no such protection.
    if (!other.isBot && honour < WORTHY) continue;
    wishes.push({ goal: { kind: 'person', id: other.id }, at, weight: honour * (who.camp === field.camp ? 3 : 1.2) });
  }
  // Defenders only hunt opponents. Boxes, cores, flag and robots are goals for invaders.
  if (who.camp === field.camp) return wishes;
  for (const { id, status } of field.boxes.values())
    if (status === CrossRivalBoxStatus.can)
      wishes.push({ goal: { kind: 'box', id }, at: placeOf(context, boxType(id), boxIndex(id)), weight: 1 });
  if (war.moment.stage === RivalStage.Cores)
    for (const { id, hp, attackers } of field.cores.values())
      if (hp) {
        // Attackers draw more attackers: 4 for an untouched core, 14 with two, and at most 24 from
        // four on.
        const weight = 4 + 5 * Math.min(4, attackers.size);
        wishes.push({ goal: { kind: 'core', id }, at: placeOf(context, RivalPlace.Core, id), weight });
      }
  if (isFlagOpen(war, war.camps[field.camp], now))
    wishes.push({ goal: { kind: 'flag' }, at: placeOf(context, RivalPlace.Flag, 1), weight: 12 });
  for (const { id, bloodPer, targetId } of field.robots.values())
    if (bloodPer && !targetId)
      wishes.push({ goal: { kind: 'robot', id }, at: placeOf(context, RivalPlace.Robot, id % 1000), weight: 0.4 });
  return wishes;
}

/** Chooses by weight. Goals near the bot or in sight of a player weigh more. */
function choose(context: WorldContext, wishes: readonly Wish[], own: XY, players: readonly XY[]): Wish | undefined {
  const weights = wishes.map(({ at, weight }) => {
    const isSeen = players.some((place) => distance(place, at) < NEAR_PLAYER);
    // The weight halves at 500 px and falls to a third at 1000 px: 12 becomes 4 there, or 12 again
    // if a player is near.
    return (weight * (isSeen ? 3 : 1)) / (1 + distance(own, at) / 500);
  });
  let left = context.random() * weights.reduce((sum, weight) => sum + weight, 0);
  return wishes.find((_, i) => {
    // Each weight covers its share of the sum. With weights 4 and 1, a random value of 0.5 starts
    // at 2.5 and picks the first; 0.9 starts at 4.5 and picks the second. Without wishes the
    // result is undefined.
    left -= weights[i];
    return left < 0;
  });
}

/** Distance at which a bot stops before its goal. */
const STOPS: Readonly<Record<Goal['kind'], readonly [number, number]>> = {
  box: [90, 140],
  core: [175, 210],
  flag: [195, 240],
  robot: [100, 150],
  defender: [175, 210],
  person: [110, 150],
};

function decide(context: WorldContext, war: War, field: Field, who: Fighter, players: readonly XY[]): void {
  const { now, random } = context;
  who.nextAt = now + 2000 + 3000 * random();
  const own = placeNow(who, now);
  const wish = random() < 0.85 ? choose(context, wishesOf(context, war, field, who), own, players) : undefined;
  if (wish) {
    const [least, most] = STOPS[wish.goal.kind];
    // A bot already close enough doesn't walk. It keeps the goal, and the next step acts on it.
    const isThere = distance(own, wish.at) <= most;
    if (isThere || walk(context, war, who, beside(context, war, wish.at, least, most))) {
      who.goal = wish.goal;
      return;
    }
  }
  // Walks to a random position, often near a player.
  const seen = random() < 0.5 ? pick(context, players) : undefined;
  walk(context, war, who, beside(context, war, seen ?? own, seen ? 150 : 300, seen ? 650 : 900));
}

function act(context: WorldContext, war: War, who: Fighter, goal: Goal): void {
  const { now, random } = context;
  // After a success the bot makes no new decision for 30 s, or 40 to 80 s for cores and flag.
  // Otherwise the 2 to 5 s from `decide` still apply.
  if (goal.kind === 'box' && openBox(context, who, goal.id) === 0) who.nextAt = now + 30_000;
  if (goal.kind === 'core' && typeof attackCore(context, war, who, goal.id) === 'object')
    who.nextAt = now + 40_000 + 40_000 * random();
  if (goal.kind === 'flag' && typeof attackFlag(context, war, who) === 'object')
    who.nextAt = now + 40_000 + 40_000 * random();
  if (goal.kind === 'robot') attack(context, who, RivalKind.Robot, String(goal.id));
  if (goal.kind === 'person') attack(context, who, RivalKind.Player, goal.id);
}

const isBusyWith = (field: Field, who: Fighter): boolean =>
  field.attackers.has(who.id) ||
  [...field.cores.values()].some(({ attackers }) => attackers.has(who.id)) ||
  [...field.boxes.values()].some(({ playerId }) => playerId === who.id);

/** Updates the bots of a map, once per second. */
function live(context: WorldContext, war: War, field: Field): void {
  const { now } = context;
  const players = watchers(context, field).map(({ id }) => placeNow(field.fighters.get(id)!, now));
  // Loops over a copy, because `leaveField` removes entries on the way.
  for (const who of [...field.fighters.values()]) {
    if (!isFree(who, now)) continue;
    if (who.hp < FULL_HP && now - who.hurtAt > HEALS) {
      who.hp = FULL_HP;
      tellHp(context, field, who);
    }
    if (!who.isBot) continue;
    const isWalking = whereabouts(who, now).left.length > 0;
    if (isWalking) continue;
    const { goal } = who;
    // Cleared before acting, so each goal is tried once and a failed one isn't repeated.
    delete who.goal;
    if (goal) act(context, war, who, goal);
    else if (who.nextAt <= now || !isBusyWith(field, who)) {
      if (who.nextAt > now) continue;
      // Ends the old activity before the bot leaves or chooses again.
      if (isBusyWith(field, who)) breakOff(context, field, who, 0);
      if (who.leavesAt <= now) leaveField(context, war, who);
      else decide(context, war, field, who, players);
    }
  }
}

export function liveAll(context: WorldContext, war: War): void {
  if (!isFighting(context)) return;
  // Runs before the maps are updated, so a bot that leaves its map in this step gets a new one in
  // the next.
  for (const who of war.bots) {
    if (who.field) continue;
    const field = chooseField(context, war, who);
    if (field) arrive(context, field, who, doorOf(context, field, who));
  }
  for (const field of war.fields) live(context, war, field);
}
