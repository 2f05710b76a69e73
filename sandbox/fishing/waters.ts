import type { Angler } from '../../src/modes/fishing/messages';
import { bestScene } from '../../src/modes/fishing/rules';
import type { PushName, Told } from '../../src/net/protocol/messages';
import { isOpen, runs } from '../activity/runs';
import { anybody } from '../bots/people';
import type { Context, WorldContext } from '../core/Context';
import { Refusal } from '../core/Feature';
import type { Player } from '../core/records';
import { type Room, roomsOf } from '../core/rooms';
import { looksOf } from '../player';
import { type Haul, haul } from './catches';
import { tablesOf } from './record';
import { endOf, isTide, TIDE_DOUBLES, tidesBegan } from './tides';

/** State of a fishing water. */
interface Water {
  /** Player ids by place, as last sent to the clients. */
  told: (string | null)[];
  /** Bot id → time in ms of its next cast. */
  casts: Record<string, number>;
}

const SEATS = 4;
/** Average time in seconds until a bot arrives, and of its stay. */
const [COMES, STAYS] = [25, 200];
/** Seconds between the casts of bots. `HURRY` is the factor during the tide. */
const [PAUSE, PAUSE_MORE, HURRY] = [20, 20, 0.6];
const CHEERS = 0.5;
const RARE = 6;
/** Emoji ids with which bots congratulate on a rare fish. */
const GLAD = [1, 2, 4];

function angler(context: WorldContext, player: Player, pos: number): Angler {
  const { rodId, raftId, food } = player.fishing;
  return { ...(looksOf(context.server, player) as Angler), pos, rodId, raftId, food };
}

const anglerOf = (context: WorldContext, id: string, pos: number): Angler[] => {
  const player = anybody(context.server, id);
  return player ? [angler(context, player, pos)] : [];
};

/** The rooms of a scene, each with four seats. */
function waterOf(mapId: number) {
  const rooms = roomsOf<Water>({
    name: `fishing${mapId}`,
    seats: SEATS,
    phases: [
      // Fill the room with bots at the start, so that the first player is not alone.
      { isOpen: true, botsYield: true, fills: true },
      { isOpen: true, botEvery: COMES, botStays: STAYS, botsYield: true, next: 1 },
    ],
    start: () => ({ told: Array(SEATS).fill(null), casts: {} }),
    /** Sends arrivals and departures to the players. */
    changed(context, room) {
      const now = room.seats.map((seat) => seat?.id ?? null);
      const { told } = room.state;
      room.state.told = now;
      const here = now.flatMap((id) => (id && told.includes(id) && context.server.players.get(id)) || []);
      for (const [pos, id] of now.entries()) {
        const before = told[pos];
        if (before === id) continue;
        if (before) context.tell(here, 'fishMapLeft', { mapId, id: before });
        if (id)
          for (const mapPlayer of anglerOf(context, id, pos)) context.tell(here, 'fishMapCame', { mapId, mapPlayer });
      }
    },
  });
  return { mapId, rooms };
}

const waters = new Map<number, ReturnType<typeof waterOf>>();
function water(mapId: number): ReturnType<typeof waterOf> {
  const known = waters.get(mapId) ?? waterOf(mapId);
  waters.set(mapId, known);
  return known;
}
const allWaters = (context: WorldContext) =>
  Object.keys(tablesOf(context).FishSceneConfig ?? {}).map((id) => water(Number(id)));

/** The scene and room in which the player sits. */
function seatOf(context: Context): { mapId: number; room: Room<Water> } | undefined {
  const { id, fishing } = context.player;
  const room = water(fishing.scene).rooms.of(context, id);
  return room && { mapId: fishing.scene, room };
}

export function leaveWater(context: Context): void {
  for (const { rooms } of allWaters(context)) rooms.leave(context, context.player.id);
}

/** True for ordinary scenes, and for an event scene while its event runs. */
const isSceneOpen = (context: Context, mapId: number): boolean =>
  !tablesOf(context).FishSceneConfig?.[mapId]?.isActivity ||
  runs(context).some((run) => isOpen(run) && context.row('Activity33Config', run.row.id)?.sceneId === mapId);

const runDay = ({ server, player }: Context): number => server.today(server.worldOf(player)).serverRunDay;

/** The scene where the player fished last, or if that event is over, the best one at his level. */
export const lastScene = (context: Context): number => {
  const { scene, level } = context.player.fishing;
  return isSceneOpen(context, scene) ? scene : bestScene(tablesOf(context), level, runDay(context));
};

/** Seats a player in a fishing scene and sends him the others. */
export function enterWater(context: Context, mapId: number): void {
  const { player } = context;
  const row = tablesOf(context).FishSceneConfig?.[mapId];
  if (!row || row.cond > player.fishing.level || row.openDay > runDay(context) || !isSceneOpen(context, mapId))
    throw new Refusal('这片渔场尚未开放');
  leaveWater(context);
  player.fishing.scene = mapId;
  const { rooms } = water(mapId);
  const room = rooms.join(context, player.id);
  if (room.phase === 0) rooms.goOn(context, room);
  const pos = room.seats.findIndex((seat) => seat?.id === player.id);
  const players = room.seats.flatMap((seat, i) => (seat && i !== pos ? anglerOf(context, seat.id, i) : []));
  context.push('fishMap', { mapId, pos, players, time: tidesBegan(context) });
}

/** Notifies the others in the room of a player's action. */
export function tellOthers<Name extends PushName>(context: Context, name: Name, data: Told<Name>, self = false): void {
  const seat = seatOf(context);
  const { id: own } = context.player;
  const others = seat?.room.seats.flatMap((one) => {
    const player = one && !one.isBot && (self || one.id !== own) && context.server.players.get(one.id);
    return player || [];
  });
  if (others) context.tell(others, name, data);
}

const seen = (id: string, { fish, items, escapes, bigger }: Haul, time: number) => ({
  id,
  fishIds: fish.map((one) => one.id),
  itemIds: items.map((one) => one.id),
  escapes,
  bigger,
  time,
});

export const tellWater = (context: Context, result: Haul, time: number): void =>
  tellOthers(context, 'fishMapCast', seen(context.player.id, result, time));

// ---- bots

function castAlone(context: WorldContext, { mapId, room }: { mapId: number; room: Room<Water> }, id: string): void {
  const player = anybody(context.server, id);
  if (!player) return;
  const tide = isTide(context);
  const fisher = { scene: mapId, food: player.fishing.food, pics: {}, catches: { total: 100, plain: 0 } };
  const result = haul(tablesOf(context), fisher, 1, tide ? TIDE_DOUBLES : 0, context.random);
  const { rooms } = water(mapId);
  rooms.tell(context, room, 'fishMapCast', seen(id, result, endOf(context, result)));
  const pause = (PAUSE + PAUSE_MORE * context.random()) * (tide ? HURRY : 1);
  room.state.casts[id] = context.now + 1000 * pause;
  const quality = Math.max(0, ...result.fish.map((one) => tablesOf(context).FishConfig?.[one.id]?.quality ?? 0));
  // Another bot may congratulate on a rare fish.
  const friend = room.seats.find((seat) => seat?.isBot && seat.id !== id);
  if (quality >= RARE && friend && context.random() < CHEERS)
    rooms.tell(context, room, 'fishMapEmoji', {
      id: friend.id,
      index: GLAD[Math.floor(context.random() * GLAD.length)],
    });
}

/** Lets bots arrive, fish and leave. */
export function tickWaters(context: WorldContext): void {
  for (const { mapId, rooms } of allWaters(context)) {
    if (!rooms.all(context).length) continue;
    rooms.tick(context);
    for (const { id: number } of [...rooms.all(context)])
      for (const seat of rooms.all(context).find((room) => room.id === number)?.seats ?? []) {
        if (!seat?.isBot) continue;
        const room = rooms.get(context, number);
        const { casts } = room.state;
        casts[seat.id] ??= context.now + 1000 * (3 + PAUSE * context.random());
        if (casts[seat.id] <= context.now) castAlone(context, { mapId, room }, seat.id);
      }
  }
}
