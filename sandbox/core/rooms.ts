import type { PushName, Told } from '../../src/net/protocol/messages';
import { peopleOf } from '../bots/people';
import type { WorldContext } from './Context';
import { Refusal } from './Feature';
import type { Server } from './Server';

declare module './records' {
  interface World {
    /** Count of opened rooms, over all worlds, when the last one was opened here. */
    roomCount?: number;
  }
}

export interface Seat {
  id: string;
  isBot?: true;
  isReady?: boolean;
  /** Time in ms at which a bot leaves the seat. */
  leavesAt?: number;
}

// biome-ignore lint/suspicious/noExplicitAny: each game keeps a state of its own
export interface Room<State = any> {
  id: number;
  /** One entry per seat; null is free. The indices stay the same while players sit there. */
  seats: (Seat | null)[];
  /** Ids of the spectators. */
  watchers: string[];
  /** Id of the player who controls the room. When he leaves, another one takes over. */
  host: string;
  /** Index of the phase in its game. */
  phase: number;
  /** End of the phase in ms; 0 when `goOn` ends it. */
  until: number;
  /** Time in ms at which the next bot may come. */
  botAt: number;
  /** Id of a disconnected player → time in ms of the disconnection. */
  away: Record<string, number>;
  state: State;
}

export interface Phase<State> {
  /** Duration in seconds. Without it the phase lasts until `goOn` is called. */
  seconds?: number;
  /** Players can take a seat. */
  isOpen?: boolean;
  /** Average number of seconds until the next bot takes a free seat. */
  botEvery?: number;
  /** Average number of seconds after which a bot gets up. Without it, bots stay. */
  botStays?: number;
  /** If no seat is free, a bot leaves for a new player. */
  botsYield?: boolean;
  /** Bots take all free seats at the end of the phase. */
  fills?: boolean;
  /** A bot takes over the seat of a player who leaves. */
  replaces?: boolean;
  /** Index of the phase that follows, where that is not the next one. */
  next?: number;
  begin?(context: WorldContext, room: Room<State>): void;
}

export interface RoomGame<State> {
  /** Name under which the rooms are stored. */
  name: string;
  seats: number;
  /** Maximum number of spectators. */
  watchers?: number;
  /** Players of all worlds meet in the same rooms. The bots are from the host's world. */
  isForAll?: boolean;
  /** The room closes after the last phase. */
  phases: readonly Phase<State>[];
  /** Seconds after which a disconnected player loses his seat. */
  patience?: number;
  start(): State;
  /** Runs after a player came, left, moved or got ready, and when a phase has begun. */
  changed?(context: WorldContext, room: Room<State>): void;
  /** Runs when the last player has left, or after the last phase. */
  closed?(context: WorldContext, room: Room<State>): void;
}

/** Rooms by number, in one record for each game and world, or for all worlds. Each is a member of its own, so that a step does not write all others. */
const storeOf = ({ stores }: Server) => stores.of<Record<number, Room>>('rooms');

export const isPlayer = (seat: Seat | null): seat is Seat => !!seat && !seat.isBot;
/** Index of a player's seat, or -1. */
export const seatOf = ({ seats }: Room, id: string): number => seats.findIndex((seat) => seat?.id === id);

/** Players see 100,000 more, and can type six digits. After the last number, the first one follows. */
const LAST_NUMBER = 899_999;

/** A number that no open room of any game or world has. */
function nextNumber(context: WorldContext): number {
  const { server, world } = context;
  const open = storeOf(server);
  const isOpen = (id: number): boolean => open.ids().some((key) => open.get(key)![id]);
  let count = 1 + Math.max(...server.worlds.values().map(({ roomCount = 0 }) => roomCount));
  const number = (): number => 1 + ((count - 1) % LAST_NUMBER);
  while (isOpen(number())) count++;
  world.roomCount = count;
  return number();
}

/**
 * Rooms in which several players meet: numbered seats, spectators, timed phases, and bots that come, go and fill up. A room without
 * a player closes. `tick` belongs into the feature's `tickWorld`.
 */
export function roomsOf<State>(game: RoomGame<State>) {
  type Own = Room<State>;
  const { name, phases, patience = 60 } = game;

  const keyOf = ({ server, worldId }: WorldContext): string =>
    `${game.isForAll ? server.oldestWorld.id : worldId}-${name}`;
  /** Read-only. */
  const look = (context: WorldContext): readonly Own[] =>
    Object.values(storeOf(context.server).get(keyOf(context)) ?? {});
  /** The record of the rooms, for changes. */
  const record = (context: WorldContext): Record<number, Own> => {
    const [store, id] = [storeOf(context.server), keyOf(context)];
    store.lend(id);
    return store.get(id) ?? store.add(id, {});
  };
  /** Returns the rooms for changes. */
  const all = (context: WorldContext): Own[] => Object.values(record(context));
  const isIn = (id: string) => (room: Own) => seatOf(room, id) >= 0 || room.watchers.includes(id);
  const find = (context: WorldContext, id: string): Own | undefined =>
    look(context).some(isIn(id)) ? all(context).find(isIn(id)) : undefined;
  const changed = (context: WorldContext, room: Own): void => game.changed?.(context, room);

  /** Index of a seat that a player can take, or -1. */
  function freeSeat({ seats, phase }: Own): number {
    const { isOpen, botsYield } = phases[phase];
    if (!isOpen) return -1;
    const free = seats.indexOf(null);
    return free >= 0 || !botsYield ? free : seats.findIndex((seat) => seat?.isBot);
  }

  // ---- phases

  function begin(context: WorldContext, room: Own, phase: number): void {
    if (phases[room.phase].fills && phase !== room.phase) while (addBot(context, room));
    if (phase >= phases.length) {
      close(context, room);
      return;
    }
    const { seconds, begin } = phases[phase];
    room.phase = phase;
    room.until = seconds ? (room.until || context.now) + 1000 * seconds : 0;
    waitForBot(context, room);
    begin?.(context, room);
    changed(context, room);
  }
  const following = ({ phase }: Own): number => phases[phase].next ?? phase + 1;

  function close(context: WorldContext, room: Own): void {
    delete record(context)[room.id];
    game.closed?.(context, room);
  }

  // ---- bots

  /** A random time around an average number of seconds. */
  const after = ({ now, random }: WorldContext, seconds: number): number => now + 1000 * seconds * (0.5 + random());

  function waitForBot(context: WorldContext, room: Own): void {
    const { botEvery } = phases[room.phase];
    room.botAt = botEvery ? after(context, botEvery) : 0;
  }

  function newBot(context: WorldContext, room: Own): Seat | undefined {
    const taken = new Set(all(context).flatMap((one) => one.seats.map((seat) => seat?.id)));
    const free = peopleOf(context.server, context.world).filter(({ id }) => !taken.has(id));
    const bot = free[Math.floor(context.random() * free.length)];
    const { botStays } = phases[room.phase];
    return bot && { id: bot.id, isBot: true, isReady: true, ...(botStays && { leavesAt: after(context, botStays) }) };
  }

  /** Returns false if there is no free seat or no available bot. */
  function addBot(context: WorldContext, room: Own): boolean {
    const place = room.seats.indexOf(null);
    const bot = place >= 0 && newBot(context, room);
    if (bot) room.seats[place] = bot;
    return !!bot;
  }

  function moveBots(context: WorldContext, room: Own): void {
    const leaving = room.seats.findIndex((seat) => seat?.leavesAt && seat.leavesAt <= context.now);
    const isDue = room.botAt > 0 && room.botAt <= context.now;
    if (leaving >= 0) room.seats[leaving] = null;
    if (leaving >= 0 || isDue) waitForBot(context, room);
    if (leaving >= 0 || (isDue && addBot(context, room))) changed(context, room);
  }

  // ---- players

  /** Removes a player from his seat or from the spectators. */
  function getUp(context: WorldContext, room: Own, id: string, staysInRoom: boolean): void {
    const place = seatOf(room, id);
    if (place >= 0) room.seats[place] = (phases[room.phase].replaces && newBot(context, room)) || null;
    room.watchers = room.watchers.filter((watcher) => watcher !== id);
    if (staysInRoom) return;
    delete room.away[id];
    if (room.host === id) room.host = room.seats.find(isPlayer)?.id ?? room.watchers[0] ?? id;
  }

  function leave(context: WorldContext, id: string): void {
    const room = find(context, id);
    if (!room) return;
    getUp(context, room, id, false);
    if (room.watchers.length || room.seats.some(isPlayer)) changed(context, room);
    else close(context, room);
  }

  function sit(context: WorldContext, id: string, room: Own | undefined, place: number): Own {
    const { isOpen, botsYield } = phases[room?.phase ?? 0];
    const seat = room?.seats[place];
    if (!room || !isOpen || !(seat === null || (botsYield && seat?.isBot))) throw new Refusal('房间已满');
    if (isIn(id)(room)) getUp(context, room, id, true);
    else leave(context, id);
    room.seats[place] = { id };
    changed(context, room);
    return room;
  }

  /** Opens a room with one player in it. */
  function open(context: WorldContext, id: string): Own {
    leave(context, id);
    const room: Own = {
      id: nextNumber(context),
      seats: Array.from({ length: game.seats }, (_, place) => (place ? null : { id })),
      watchers: [],
      host: id,
      phase: 0,
      until: context.now,
      botAt: 0,
      away: {},
      state: game.start(),
    };
    record(context)[room.id] = room;
    begin(context, room, 0);
    return room;
  }

  function watch(context: WorldContext, id: string, number: number): Own {
    const room = all(context).find((one) => one.id === number);
    if (!room) throw new Refusal('房间已解散');
    if (room.watchers.includes(id)) return room;
    if (room.watchers.length >= (game.watchers ?? Number.POSITIVE_INFINITY)) throw new Refusal('观战人数已满');
    if (isIn(id)(room)) getUp(context, room, id, true);
    else leave(context, id);
    room.watchers.push(id);
    changed(context, room);
    return room;
  }

  /** Frees the seats of players who were disconnected for too long. */
  function freeLostSeats(context: WorldContext, room: Own, here: Set<string>): void {
    for (const id of [...room.seats.filter(isPlayer).map((seat) => seat.id), ...room.watchers]) {
      if (here.has(id)) delete room.away[id];
      else room.away[id] ??= context.now;
      if (context.now >= (room.away[id] ?? Number.POSITIVE_INFINITY) + 1000 * patience) leave(context, id);
    }
  }

  /** The rooms that `tick` updates in this world. Rooms for the players of all worlds belong to the world of their host. */
  const ownRooms = (context: WorldContext): Own[] =>
    all(context).filter(({ host }) => !game.isForAll || context.server.players.get(host)?.world === context.worldId);

  return {
    /** Bots take all free seats. */
    fill(context: WorldContext, room: Own): void {
      while (addBot(context, room));
    },
    /** A bot takes a free seat. False when there is none. */
    invite(context: WorldContext, room: Own): boolean {
      const came = addBot(context, room);
      if (came) changed(context, room);
      return came;
    },
    /** All rooms, read-only. */
    all: look,
    /** The rooms that `tick` updates in this world, for changes. */
    own: (context: WorldContext): Own[] => (look(context).length ? ownRooms(context) : []),
    /** A room by its number, for changes. */
    get: (context: WorldContext, number: number): Own => record(context)[number],
    /** The room in which a player sits or watches. */
    of: find,
    open,
    /** Takes a seat in the room with this number or, without a number, in any room with a free one. Otherwise opens a room. */
    join(context: WorldContext, id: string, number?: number): Own {
      const own = find(context, id);
      if (own && seatOf(own, id) >= 0 && (number ?? own.id) === own.id) return own;
      const room = all(context).find((one) => (number === undefined ? freeSeat(one) >= 0 : one.id === number));
      return room || number !== undefined ? sit(context, id, room, room ? freeSeat(room) : -1) : open(context, id);
    },
    /** Moves a player to a free seat in his room. */
    moveTo: (context: WorldContext, id: string, place: number): Own => sit(context, id, find(context, id), place),
    watch,
    /** Removes a player or spectator. The host uses it to expel others. */
    leave,
    ready(context: WorldContext, id: string, isReady: boolean): void {
      const room = find(context, id);
      const seat = room?.seats[seatOf(room, id)];
      if (!room || !seat) return;
      seat.isReady = isReady;
      changed(context, room);
    },
    /** Ends the current phase and starts the next one or `phase`. With 0, the room starts again. */
    goOn(context: WorldContext, room: Own, phase = following(room)): void {
      room.until = context.now;
      begin(context, room, phase);
    },
    /** Sends a push to all players and spectators of the room. */
    tell<Name extends PushName>(context: WorldContext, room: Own, push: Name, data: Told<Name>): void {
      const ids = [...room.seats.filter(isPlayer).map(({ id }) => id), ...room.watchers];
      const players = ids.flatMap((id) => context.server.players.get(id) ?? []);
      context.tell(players, push, data);
    },
    /** Ends phases that are due, even if the server was off for long, and lets bots join and leave. */
    tick(context: WorldContext): void {
      if (!look(context).length) return;
      const here = new Set(context.everybody.map(({ id }) => id));
      for (const room of ownRooms(context)) {
        freeLostSeats(context, room, here);
        const isOpen = (): boolean => all(context).includes(room);
        if (isOpen()) moveBots(context, room);
        while (isOpen() && room.until && room.until <= context.now) begin(context, room, following(room));
      }
    },
  };
}
