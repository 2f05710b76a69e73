/*
 * Plays the rooms of two sample games on an in-process server whose clock the tests move with
 * `advance`. Each action runs in a world step of its own through `within`, and `pass` alternates
 * small advances with ticks, because timed changes happen in `tick`. `enter` sets the world that
 * `within` uses, so a player has to enter before anything else is done.
 */
import { beforeEach, expect, test } from 'vitest';
import { startInProcess } from '../testing/inProcess';
import { TestPlayer } from '../testing/TestPlayer';
import type { WorldContext } from './Context';
import { type Room, roomsOf } from './rooms';
import type { Server } from './Server';

/**
 * One entry for each start of the second phase, with the seats taken by then. It shows how often
 * `begin` ran and that the bots had come before it.
 */
const begun: number[] = [];
const taken = ({ seats }: Room): number => seats.filter(Boolean).length;

/** Rooms of a race with several phases. The same players can race again. */
const race = roomsOf<{ laps: number }>({
  name: 'race',
  seats: 4,
  watchers: 1,
  phases: [
    { seconds: 30, isOpen: true, botEvery: 5, fills: true },
    { seconds: 10, replaces: true, begin: (_context, room) => void begun.push(taken(room)) },
    { begin: (_context, room) => void room.state.laps++ },
  ],
  // Each room needs an object of its own. Going back to phase 0 does not call this again, so
  // `laps` would go on counting.
  start: () => ({ laps: 0 }),
});
/** A permanent room that players and bots enter and leave at any time. */
const pond = roomsOf<null>({
  name: 'pond',
  seats: 2,
  phases: [{ isOpen: true, botEvery: 20, botStays: 60, botsYield: true }],
  patience: 30,
  start: () => null,
});

let server: Server;
let world: number;
/**
 * `act` has to run before `stepWorld` returns, or there would be no answer yet. Refusals thrown in
 * it must come through for the `toThrow` checks.
 */
const within = <Answer>(act: (context: WorldContext) => Answer): Answer => {
  let answer: Answer;
  server.stepWorld(server.worlds.get(world)!, (context) => {
    answer = act(context);
  });
  return answer!;
};
/**
 * One tick seats at most one bot in a room, so a single long jump would bring too few. `pass(6)`
 * ticks after 5 and after 6 seconds.
 */
const pass = (seconds: number): void => {
  for (let left = seconds; left > 0; left -= 5) {
    server.advance(1000 * Math.min(5, left));
    within(race.tick);
    within(pond.tick);
  }
};
const rooms = () => within(race.all);
/**
 * A free seat gives undefined, although it is stored as null.
 */
const idsIn = (room: Room): (string | null | undefined)[] => room.seats.map((seat) => (seat?.isBot ? 'bot' : seat?.id));

const players: TestPlayer[] = [];
const enter = async (name: string): Promise<string> => {
  const one = await TestPlayer.enter(server, name);
  players.push(one);
  world = one.player.world;
  return one.player.id;
};

beforeEach(() => {
  // With 0.5 a random delay is exactly its average: `botEvery: 5` means 5 seconds.
  server = startInProcess({ random: () => 0.5 });
  begun.length = 0;
  players.length = 0;
});

test('players share a room, bots fill the empty seats, and each phase ends by itself', async () => {
  const [a, b] = [await enter('first'), await enter('second')];
  const room = within((context) => race.join(context, a));
  expect(within((context) => race.join(context, b)).id).toBe(room.id);
  expect(taken(within((context) => race.join(context, b))), 'joining twice does not take a second seat').toBe(2);
  // The first bot comes at 5 seconds; the second is not due before 10.
  pass(6);
  expect(taken(rooms()[0])).toBe(3);
  // Ticks come at 11, 16, 21, 26 and 31 seconds. The last seat is taken at 11, and the phase due
  // at 30 ends at 31. The next one counts from 30, so it is over at 40, before the tick at 41.
  pass(25);
  expect([begun, rooms()[0].phase, new Set(rooms()[0].seats.map((seat) => seat?.id)).size]).toEqual([[4], 1, 4]);
  expect(() => within((context) => race.join(context, 'late', room.id))).toThrow('房间已满');
  pass(10);
  expect([rooms()[0].phase, rooms()[0].state.laps]).toEqual([2, 1]);
  pass(60);
  expect(rooms()[0].phase, 'a phase without a duration does not end by itself').toBe(2);
  within((context) => race.goOn(context, race.of(context, a)!, 0));
  expect([rooms()[0].phase, rooms()[0].host], 'the room starts again').toEqual([0, a]);
  // 3 is past the last index, which closes the room.
  within((context) => race.goOn(context, race.of(context, a)!, 3));
  expect(rooms()).toEqual([]);
});

test('after the last number of six digits, rooms get the free ones from the start', async () => {
  const ids = [await enter('first'), await enter('second'), await enter('third')];
  const open = (id: string): number => within((context) => race.open(context, id)).id;
  expect(open(ids[0])).toBe(1);
  // The next count, 899,999, is the last valid number. The one after it wraps to 1, where the
  // first player still sits, so 2 follows.
  within((context) => void Object.assign(context.world, { roomCount: 899_998 }));
  expect([open(ids[1]), open(ids[2])]).toEqual([899_999, 2]);
});

test('after a long pause all due phases have run in order', async () => {
  const id = await enter('first');
  within((context) => race.open(context, id));
  // One jump and a single tick. The second phase counts from the due end of the first, 30 + 10
  // seconds, so both are over; counted from now, it would still be running.
  server.advance(9_999_000);
  within(race.tick);
  expect([begun, rooms()[0].phase]).toEqual([[4], 2]);
});

test('seats keep their numbers; players move between seat and bench; the next player becomes the host', async () => {
  const [a, b, c] = [await enter('first'), await enter('second'), await enter('third')];
  const { id } = within((context) => race.open(context, a));
  within((context) => race.join(context, b, id));
  within((context) => race.moveTo(context, b, 3));
  expect(idsIn(rooms()[0])).toEqual([a, undefined, undefined, b]);
  expect(() => within((context) => race.moveTo(context, b, 0)), 'the seat is occupied').toThrow('房间已满');
  // On the bench he is still in the room and stays host; only `leave` hands the role on.
  within((context) => race.watch(context, a, id));
  expect([idsIn(rooms()[0])[0], rooms()[0].watchers, rooms()[0].host]).toEqual([undefined, [a], a]);
  expect(() => within((context) => race.watch(context, c, id))).toThrow('观战人数已满');
  within((context) => race.leave(context, a));
  expect(rooms()[0].host).toBe(b);
  within((context) => race.leave(context, b));
  expect(rooms(), 'a room without players closes').toEqual([]);
  expect(() => within((context) => race.watch(context, a, id))).toThrow('房间已解散');
});

test('a bot replaces a player who leaves a race; a disconnected player keeps his seat for a while', async () => {
  const [a, b] = [await enter('first'), await enter('second')];
  const { id } = within((context) => race.open(context, a));
  within((context) => race.join(context, b, id));
  // Ends the open phase early, so bots fill seats 2 and 3 at once.
  within((context) => race.goOn(context, race.of(context, a)!));
  within((context) => race.leave(context, a));
  expect(idsIn(rooms()[0])).toEqual(['bot', b, 'bot', 'bot']);
  players[1].leave();
  // The first tick, at 5 seconds, notes the absence. With the default patience of 60 seconds the
  // seat is kept at 55 and lost at 65. Only bots are left then, so the room closes.
  pass(55);
  expect(idsIn(rooms()[0])[1]).toBe(b);
  pass(10);
  expect(rooms()).toEqual([]);
});

test('in a permanent room bots enter and leave, and give up their seats to players', async () => {
  const [a, b] = [await enter('first'), await enter('second')];
  within((context) => pond.join(context, a));
  // The bot comes at 20 seconds and would stay until 80.
  pass(25);
  const bot = within(pond.all)[0].seats[1]?.id;
  expect(bot).toBeDefined();
  within((context) => pond.join(context, b));
  expect(idsIn(within(pond.all)[0])).toEqual([a, b]);
  within((context) => pond.leave(context, b));
  pass(25);
  expect(idsIn(within(pond.all)[0])[1]).toBe('bot');
  // The new bot came at 40 seconds and leaves at 100; the next one follows at 120. The samples
  // from 55 to 250 seconds therefore see one and two taken seats.
  const seen = Array.from({ length: 40 }, () => {
    pass(5);
    return taken(within(pond.all)[0]);
  });
  expect(new Set(seen), 'sometimes no bot joins').toEqual(new Set([1, 2]));
});
