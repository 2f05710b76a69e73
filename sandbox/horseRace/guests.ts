import { SEATS } from '../../src/modes/horseRace/consts';
import { peopleOf } from '../bots/people';
import type { WorldContext } from '../core/Context';
import type { Room } from '../core/rooms';
import { FIRST_ROOM, friends, type Match, roomPlayer, spectatorsOf } from './rooms';

type Own = Room<Match>;
/** Number of bots that follow an invitation. They take the free seats first, and then watch. */
const GUESTS = SEATS + 1;
/** Minimum and maximum time in ms between two arrivals. */
const [SOONEST, LATEST] = [2000, 7000];
/** Chance per second that a spectator cheers during a race. */
const CHEERFUL = 0.2;
const RACING = 3;

const pick = <Some>({ random }: WorldContext, list: readonly Some[]): Some | undefined =>
  list[Math.floor(random() * list.length)];

function waitForNext(context: WorldContext, { state }: Own): void {
  state.comesAt = context.now + SOONEST + context.random() * (LATEST - SOONEST);
}

/** Starts the arrival of invited bots. */
export function callGuests(context: WorldContext, room: Own): void {
  room.state.awaited = GUESTS;
  waitForNext(context, room);
}

function addFan(context: WorldContext, room: Own): void {
  const { state, seats } = room;
  const { spectatorLimitation } = context.tables.HorseRaceBaseConfig!;
  if (spectatorsOf(room).length >= spectatorLimitation) return;
  const isHere = (id: string): boolean => state.fans.includes(id) || seats.some((seat) => seat?.id === id);
  const fan = pick(
    context,
    peopleOf(context.server, context.world).filter(({ id }) => !isHere(id)),
  );
  if (!fan) return;
  state.fans.push(fan.id);
  friends.tell(context, room, 'horseRaceWatcher', {
    room: FIRST_ROOM + room.id,
    info: roomPlayer(context, room, fan.id),
  });
}

/** Called once per second: lets invited bots enter while the room waits, and cheer during a race. */
export function welcome(context: WorldContext, room: Own): void {
  const { state, phase, seats } = room;
  if (phase === RACING && state.fans.length && context.random() < CHEERFUL) cheer(context, room);
  if (phase || !state.awaited || context.now < state.comesAt) return;
  state.awaited--;
  waitForNext(context, room);
  const before = seats.map((seat) => seat?.id);
  if (friends.invite(context, room))
    state.guests.push(...seats.flatMap((seat, i) => (seat && !before[i] ? seat.id : [])));
  else addFan(context, room);
}

function cheer(context: WorldContext, room: Own): void {
  const fan = pick(context, room.state.fans);
  const id = pick(context, context.tables.HorseRaceBaseConfig!.danmaku);
  const index = pick(
    context,
    room.seats.flatMap((seat, i) => (seat ? i : [])),
  );
  if (!fan || id === undefined || index === undefined) return;
  friends.tell(context, room, 'horseRaceCheer', { index, id, info: roomPlayer(context, room, fan) });
}

/** Removes a bot from the spectators. Returns false if it is not there. */
export function dismissFan(context: WorldContext, room: Own, playerId: string): boolean {
  const { state } = room;
  if (!state.fans.includes(playerId)) return false;
  state.fans = state.fans.filter((id) => id !== playerId);
  friends.tell(context, room, 'horseRaceWatcherLeft', { room: FIRST_ROOM + room.id, playerId, isKick: 1 });
  return true;
}
