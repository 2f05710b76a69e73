/*
 * Runs attempts to catch a dungeon soul, from claiming it until the catch, the last allowed throw,
 * giving up or the end of the time. Running attempts live in the `catches` map of their floor
 * under the uid of the soul, so a soul has at most one at a time. A throw changes the attempt in
 * place, and the endings here pass through `end`, which removes the attempt and tells the floor.
 * Loyalty is also kept in the player's record, from where a later attempt picks it up. The time
 * limit works only if `watchCatches` is called repeatedly.
 */
import { MapEntityStatus } from '../../src/battle/entity/MapEntityStatus';
import { System } from '../../src/core/ids';
import { dailyLimit, placeOf } from '../../src/modes/dungeon/floor';
import { type CatchEntry, type CatchResult, Daily, type DungeonCatchState } from '../../src/modes/dungeon/messages';
import { CAUGHT, gourdQuality, throwGourd as tryToCatch } from '../../src/modes/dungeon/petSouls/rules';
import type { Context, WorldContext } from '../core/Context';
import type { Player } from '../core/records';
import { give, type Stack, take } from '../items/counts';
import { FLOORS, type Floor, floorIn, MONSTER_RESTS, tellFloor, visitors } from './floors';
import { baseOf, countOf, counts, floorOf, isFighting, isJailed, isLying } from './parts';

/** A player who tries to catch a soul. */
export interface Encounter extends CatchEntry {
  playerId: string;
}

/**
 * Reasons for a refusal, returned as `result`. They start at 1 because 0 means success.
 */
enum Refused {
  Tried = 1,
  NoMore = 2,
  Gone = 3,
  Taken = 4,
  TooFar = 5,
  Resting = 6,
}
/**
 * State of an attempt as the floor learns it. Ended covers giving up, running out of time and a
 * last throw that fails.
 */
enum Catch {
  Begun = 0,
  Ended = 1,
  Caught = 2,
}

/** Maximum distance in px from which a player can reach a soul, including its wandering. */
const REACH = 360;

const stateOf = ({ uid, playerId }: Encounter, status: Catch): DungeonCatchState => ({ uid, playerId, status });
/**
 * The map is keyed by soul, so finding the attempt of a player needs a search through its values.
 */
const encounterOf = ({ catches }: Floor, id: string): Encounter | undefined =>
  [...catches.values()].find(({ playerId }) => playerId === id);

export const catchesOn = ({ catches }: Floor): DungeonCatchState[] =>
  [...catches.values()].map((one) => stateOf(one, Catch.Begun));

/**
 * Missing coordinates of the player count as 0. The limit itself is already too far: offsets of
 * 216 and 288 give exactly 360 and are refused.
 */
const isNear = ({ map: { x = 0, y = 0 } }: Player, place: { x: number; y: number }): boolean =>
  Math.hypot(place.x - x, place.y - y) < REACH;

/**
 * Leaves out `playerId`, because this goes to the player himself.
 */
const entryOf = ({ uid, catchCount, loyalty, time }: Encounter): CatchEntry => ({ uid, catchCount, loyalty, time });

/** Starts catching a soul, or continues after a lost connection. Other players cannot try at the same time. */
export function enterCatch(context: Context, uid: number): { result: number } {
  const { player, now } = context;
  const number = floorOf(player);
  const floor = floorIn(context, number);
  const monster = floor.monsters.get(uid);
  const running = encounterOf(floor, player.id);
  // Returning to the same soul resends the attempt with its throws and deadline unchanged. This
  // must come before the check of `catchList`, which already contains the player and would refuse
  // him.
  if (running?.uid === uid) {
    context.push('dungeonCatch', entryOf(running));
    return { result: 0 };
  }
  if (!monster?.catchable || running) return { result: Refused.Gone };
  if (monster.catchList?.includes(player.id)) return { result: Refused.Tried };
  if (floor.catches.has(uid)) return { result: Refused.Taken };
  if (isFighting(player, now) || isLying(player, now) || isJailed(player, now)) return { result: Refused.Resting };
  if (!isNear(player, placeOf(context.tables, number, monster))) return { result: Refused.TooFar };
  const isOpen = player.unlock.unlocked.includes(System.PetSouls);
  const isUsedUp = countOf(context, Daily.Catches) >= dailyLimit(baseOf(context), Daily.Catches);
  if (!isOpen || isUsedUp) return { result: Refused.NoMore };
  // `catchTime` is in seconds: a value of 30 gives a deadline 30,000 ms from now.
  const time = now + 1000 * baseOf(context).catchTime;
  const { petSoulID } = placeOf(context.tables, number, monster);
  const loyalty = player.dungeon.loyalty?.[petSoulID] ?? 0;
  const encounter = { uid, catchCount: 0, loyalty, time, playerId: player.id };
  floor.catches.set(uid, encounter);
  // Noted at the start and not at the first throw, so a player who leaves without throwing cannot
  // try this soul again while the list lasts.
  monster.catchList = [...(monster.catchList ?? []), player.id];
  // The soul stays stunned while a player tries to catch it.
  monster.until = Math.max(monster.until, time + 1000);
  tellFloor(context, number, { catches: [stateOf(encounter, Catch.Begun)] });
  context.push('dungeonCatch', entryOf(encounter));
  return { result: 0 };
}

/**
 * Only a catch changes the soul, which is then dead and cannot be caught until its rest is over.
 * After another ending, players who are not yet in its `catchList` can try.
 */
function end(context: WorldContext, number: number, encounter: Encounter, how: Catch): void {
  const floor = floorIn(context, number);
  floor.catches.delete(encounter.uid);
  const monster = floor.monsters.get(encounter.uid);
  if (monster && how === Catch.Caught)
    Object.assign(monster, { status: MapEntityStatus.Dead, catchable: 0, until: context.now + MONSTER_RESTS });
  tellFloor(context, number, { catches: [stateOf(encounter, how)] });
}

/** Returns a new soul, or the items that replace it. */
function receive(context: Context, id: number): Stack[] {
  const { petSouls = [], items = [] } = give(context, [{ id, count: 1 }]);
  return petSouls.length ? [{ id, count: 1 }] : items;
}

/** Throws a gourd. The first one counts as an attempt of the day. */
export function throwGourd(context: Context, item: number): { result: number; thrown?: Omit<CatchResult, 'jump'> } {
  const { player } = context;
  const number = floorOf(player);
  const encounter = number ? encounterOf(floorIn(context, number), player.id) : undefined;
  if (!encounter) return { result: Refused.Gone };
  const gourd = gourdQuality(item);
  // Checked before `take`, so an item that is no gourd is not used up.
  if (!gourd) return { result: Refused.Gone };
  take(context, [{ id: item, count: 1 }]);
  // Must run before `catchCount` rises, since 0 marks the first throw. Entering alone uses up
  // nothing of the daily limit.
  if (!encounter.catchCount) counts(context, Daily.Catches);
  const { petSoulID } = placeOf(context.tables, number, encounter);
  const tables = context.tables;
  const soul = { quality: tables.PetSoulConfig?.[petSoulID]?.quality ?? 0, loyalty: encounter.loyalty };
  const { result, loyalty } = tryToCatch(tables, context.random, soul, gourd);
  const catchCount = encounter.catchCount + 1;
  Object.assign(encounter, { loyalty, catchCount });
  // Stored by `petSoulID` and not by uid, so the loyalty carries over to other souls of the same
  // kind.
  player.dungeon.loyalty = { ...player.dungeon.loyalty, [petSoulID]: loyalty };
  const rewards = result === CAUGHT ? receive(context, petSoulID) : [];
  // The catch is tested first, so success with the last allowed throw still counts. With a limit
  // of 3, a third failure raises the count to 3 and ends the attempt.
  if (result === CAUGHT) end(context, number, encounter, Catch.Caught);
  else if (catchCount >= baseOf(context).onceLimitCatchTime) end(context, number, encounter, Catch.Ended);
  return { result: 0, thrown: { result, loyalty, catchCount, rewards } };
}

/** Gives up. The player may already have left the floor. */
export function leaveCatch(context: Context): void {
  for (const number of FLOORS) {
    const encounter = encounterOf(floorIn(context, number), context.player.id);
    if (encounter) end(context, number, encounter, Catch.Ended);
  }
}

/** Ends attempts that take too long. A player who loses the connection can return until then. */
export function watchCatches(context: WorldContext): void {
  for (const number of FLOORS)
    for (const encounter of [...floorIn(context, number).catches.values()]) {
      if (encounter.time > context.now) continue;
      end(context, number, encounter, Catch.Ended);
      // `end` has already told the floor. This extra message goes to the player only if he is
      // still among its visitors.
      const who = visitors(context, number).find(({ id }) => id === encounter.playerId);
      if (who) context.tell([who], 'dungeonCatchEnd', { uid: encounter.uid });
    }
}
