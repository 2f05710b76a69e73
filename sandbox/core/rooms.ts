import type { PushName, Told } from '../../src/net/protocol/messages';
import { peopleOf } from '../bots';
import type { WorldContext } from './Context';
import { Refusal } from './Feature';

declare module './records' {
  interface World {
    /** The rooms of each game that several play together. */
    rooms?: Record<string, Room[]>;
    /** So many there have ever been: no number comes twice. */
    roomCount?: number;
  }
}

export interface Seat {
  id: string;
  isBot?: boolean;
  isReady?: boolean;
}

// biome-ignore lint/suspicious/noExplicitAny: each game keeps something else
export interface Room<State = any> {
  id: number;
  /** The first one is the host. */
  seats: Seat[];
  watchers: string[];
  /** The place of the phase in its game, and when it ends, in ms; 0: when somebody ends it. */
  phase: number;
  until: number;
  /** When the next bot may come. */
  botAt: number;
  state: State;
}

export interface Phase<State> {
  /** Without it the phase lasts until `goOn`. */
  seconds?: number;
  /** In such a phase people can still take a seat, and a bot comes about every so many seconds. */
  botEvery?: number;
  /** Bots take all seats that are still free when it ends. */
  fills?: boolean;
  begin?(context: WorldContext, room: Room<State>): void;
}

export interface RoomGame<State> {
  /** Under this name the world keeps its rooms. */
  name: string;
  seats: number;
  /** After the last one the room is closed. */
  phases: readonly Phase<State>[];
  start(): State;
  /** Somebody has come, left or got ready, or a phase has begun. */
  changed?(context: WorldContext, room: Room<State>): void;
}

/**
 * Rooms in which several play together, with seats, phases that end, spectators, and bots that come and fill up. A room without a player who
 * sits or watches there is closed. `tick` belongs into the feature's `tickWorld`.
 */
export function roomsOf<State>(game: RoomGame<State>) {
  type Own = Room<State>;
  const { name, seats, phases, changed } = game;

  const look = ({ server, worldId }: WorldContext): readonly Own[] => server.worlds.get(worldId)!.rooms?.[name] ?? [];
  /** Those that may be changed. */
  const all = ({ world }: WorldContext): Own[] => {
    world.rooms ??= {};
    world.rooms[name] ??= [];
    return world.rooms[name];
  };
  const isIn = (id: string) => (room: Own) => room.seats.some((seat) => seat.id === id) || room.watchers.includes(id);
  const takesMore = (room: Own): boolean => phases[room.phase].botEvery !== undefined && room.seats.length < seats;

  function begin(context: WorldContext, room: Own, phase: number): void {
    if (phases[room.phase].fills && phase > room.phase) while (addBot(context, room));
    if (phase >= phases.length) {
      close(context, room);
      return;
    }
    const { seconds, botEvery, begin } = phases[phase];
    room.phase = phase;
    room.until = seconds ? (room.until || context.now) + 1000 * seconds : 0;
    if (botEvery) waitForBot(context, room, botEvery);
    begin?.(context, room);
    changed?.(context, room);
  }

  function close(context: WorldContext, room: Own): void {
    const rooms = all(context);
    rooms.splice(rooms.indexOf(room), 1);
  }

  const waitForBot = ({ now, random }: WorldContext, room: Own, seconds: number): void => {
    room.botAt = now + 1000 * seconds * (0.5 + random());
  };

  /** False when there is no seat or nobody left. */
  function addBot(context: WorldContext, room: Own): boolean {
    if (room.seats.length >= seats) return false;
    const taken = new Set(all(context).flatMap((one) => one.seats.map(({ id }) => id)));
    const free = peopleOf(context.server, context.world).filter(({ id }) => !taken.has(id));
    const bot = free[Math.floor(context.random() * free.length)];
    if (bot) room.seats.push({ id: bot.id, isBot: true, isReady: true });
    return !!bot;
  }

  function leave(context: WorldContext, id: string): void {
    const room = all(context).find(isIn(id));
    if (!room) return;
    room.seats = room.seats.filter((seat) => seat.id !== id);
    room.watchers = room.watchers.filter((watcher) => watcher !== id);
    if (room.watchers.length || room.seats.some(({ isBot }) => !isBot)) changed?.(context, room);
    else close(context, room);
  }

  function enter(context: WorldContext, id: string, room: Own | undefined): Own {
    if (!room || !takesMore(room)) throw new Refusal('房间已满');
    if (isIn(id)(room)) return room;
    leave(context, id);
    room.seats.push({ id });
    changed?.(context, room);
    return room;
  }

  /** Opens a room with one player in it. */
  function open(context: WorldContext, id: string): Own {
    leave(context, id);
    const rooms = all(context);
    const { world } = context;
    world.roomCount = (world.roomCount ?? 0) + 1;
    const room: Own = {
      id: world.roomCount,
      seats: [{ id }],
      watchers: [],
      phase: 0,
      until: context.now,
      botAt: 0,
      state: game.start(),
    };
    rooms.push(room);
    begin(context, room, 0);
    return room;
  }

  return {
    /** To look at, not to change. */
    all: look,
    /** The one in which somebody sits or watches. */
    of: (context: WorldContext, id: string): Own | undefined =>
      look(context).some(isIn(id)) ? all(context).find(isIn(id)) : undefined,
    open,
    /** Takes a seat in a room, or in any that has one. */
    join: (context: WorldContext, id: string, room?: number): Own => {
      if (room !== undefined)
        return enter(
          context,
          id,
          all(context).find((one) => one.id === room),
        );
      const free = all(context).find((one) => takesMore(one) || isIn(id)(one));
      return free ? enter(context, id, free) : open(context, id);
    },
    watch(context: WorldContext, id: string, number: number): Own {
      const room = all(context).find((one) => one.id === number);
      if (!room) throw new Refusal('房间已解散');
      if (isIn(id)(room)) return room;
      leave(context, id);
      room.watchers.push(id);
      return room;
    },
    leave,
    ready(context: WorldContext, id: string, isReady: boolean): void {
      const room = all(context).find(isIn(id));
      const seat = room?.seats.find((one) => one.id === id);
      if (!room || !seat) return;
      seat.isReady = isReady;
      changed?.(context, room);
    },
    /** Ends the phase before its time. */
    goOn(context: WorldContext, room: Own): void {
      room.until = context.now;
      begin(context, room, room.phase + 1);
    },
    /** Tells everybody who sits or watches there. */
    tell<Name extends PushName>(context: WorldContext, room: Own, push: Name, data: Told<Name>): void {
      const ids = [...room.seats.filter(({ isBot }) => !isBot).map(({ id }) => id), ...room.watchers];
      const players = ids.flatMap((id) => context.server.players.get(id) ?? []);
      context.tell(players, push, data);
    },
    /** Lets bots come and ends what is due, also when the server was off for long. */
    tick(context: WorldContext): void {
      if (!look(context).length) return;
      for (const room of [...all(context)]) {
        const { botEvery } = phases[room.phase];
        if (botEvery && takesMore(room) && context.now >= room.botAt) {
          waitForBot(context, room, botEvery);
          if (addBot(context, room)) changed?.(context, room);
        }
        while (room.until && room.until <= context.now && all(context).includes(room))
          begin(context, room, room.phase + 1);
      }
    },
  };
}
