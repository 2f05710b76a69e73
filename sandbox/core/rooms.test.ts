import { beforeEach, expect, test } from 'vitest';
import { startInProcess } from '../inProcess';
import { TestPlayer } from '../TestPlayer';
import type { WorldContext } from './Context';
import { type Room, roomsOf } from './rooms';
import type { Server } from './Server';

interface Race {
  laps: number;
}

const begun: number[] = [];
const race = roomsOf<Race>({
  name: 'race',
  seats: 4,
  phases: [
    { seconds: 30, botEvery: 5, fills: true },
    { seconds: 10, begin: (_context, room) => void begun.push(room.seats.length) },
    { begin: (_context, room) => void room.state.laps++ },
  ],
  start: () => ({ laps: 0 }),
});

let server: Server;
let world: number;
const in_ = <Answer>(act: (context: WorldContext) => Answer): Answer => {
  let answer: Answer;
  server.stepWorld(server.worlds.get(world)!, (context) => {
    answer = act(context);
  });
  return answer!;
};
const pass = (seconds: number): void => {
  server.advance(1000 * seconds);
  in_(race.tick);
};
const rooms = (): readonly Room<Race>[] => in_(race.all);
const enter = async (name = 'first'): Promise<string> => {
  const { player } = await TestPlayer.enter(server, name);
  world = player.world;
  return player.id;
};

beforeEach(() => {
  server = startInProcess({ random: () => 0.5 });
  begun.length = 0;
});

test('players meet in one room, bots come and fill it up, and each phase ends by itself', async () => {
  const [a, b] = [await enter(), await enter('second')];
  const room = in_((context) => race.join(context, a));
  expect(in_((context) => race.join(context, b)).id).toBe(room.id);
  expect(in_((context) => race.join(context, b)).seats, 'a second tap changes nothing').toHaveLength(2);
  pass(6);
  expect(rooms()[0].seats).toHaveLength(3);
  pass(25);
  expect([begun, rooms()[0].phase, new Set(rooms()[0].seats.map(({ id }) => id)).size]).toEqual([[4], 1, 4]);
  expect(() => in_((context) => race.join(context, 'late', room.id))).toThrow('房间已满');
  pass(10);
  expect([rooms()[0].phase, rooms()[0].state.laps]).toEqual([2, 1]);
  pass(3600);
  expect(rooms()[0].phase, 'this one has no end of its own').toBe(2);
  in_((context) => race.goOn(context, race.of(context, a)!));
  expect(rooms()).toEqual([]);
});

test('after a long sleep everything that is due has happened in its order', async () => {
  const id = await enter();
  in_((context) => race.open(context, id));
  pass(9999);
  expect([begun, rooms()[0].phase]).toEqual([[4], 2]);
});

test('one can watch; a room that only bots are in is closed', async () => {
  const [a, b] = [await enter(), await enter('second')];
  const { id } = in_((context) => race.open(context, a));
  in_((context) => race.watch(context, b, id));
  pass(6);
  in_((context) => race.leave(context, a));
  expect(rooms()[0].watchers).toEqual([b]);
  in_((context) => race.open(context, b));
  expect(
    rooms().map((room) => room.seats[0].id),
    'who opens another one has left',
  ).toEqual([b]);
  expect(() => in_((context) => race.watch(context, a, id))).toThrow('房间已解散');
});
