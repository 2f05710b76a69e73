import type { MapPlayer, ShowInfo } from '../../src/battle/map/roles';
import type { PushName, Told } from '../../src/net/protocol/messages';
import { peopleOf } from '../bots/people';
import type { Context, WorldContext } from '../core/Context';
import { type Feature, Refusal } from '../core/Feature';
import { fieldsOf, list, real, whole } from '../core/fields';
import { givePassing, type Player } from '../core/records';
import { looksOf } from '../player';
import { entryOf, type Place, placeNear } from './ground';

declare module '../core/records' {
  interface Player {
    /**
     * The player's position; `mapId` is missing if he is on no map. `seen`: ids known to his client. `busyUntil`: a bot does not move
     * before this time. `way`: corners of his last path.
     */
    map: Partial<Place> & { mapId?: number; seen?: string[]; busyUntil?: number; way?: readonly Place[] };
  }
}

declare module '../core/Feature' {
  interface Feature {
    /** Called before a player enters one of the feature's maps. Throw a `Refusal`, or return a position. */
    entersMap?(context: Context, mapId: number): Place | undefined;
    /** Bots on the feature's maps, if there are more than usual. Each of them stands at a place of his own. */
    crowds?: Readonly<Record<number, { size: number; places: readonly Place[] }>>;
    /** Additional data that players on the feature's maps see of each other. */
    onMap?(player: Player, mapId: number): Partial<MapPlayer>;
  }
}

const PASSERS_BY = 4;
const MOST_MET = 40;
/** Time in ms after which a bot is replaced by another one. */
const STAYS = 60_000;
const STROLL = 0.08;
const PLACES_TRIED = 6;
/** Probability per tick that a bot shows an emoji. */
const MOOD = 0.015;
const EMOJIS = 12;
const MOST_NODES = 50;
const MOST_PIXELS = 1e5;
const MOST_ID = 2 ** 31;

/** The current bots on a map, the same for all players there. */
export function passersBy(context: WorldContext, mapId: number): Player[] {
  const { server, now } = context;
  const people = peopleOf(server, server.worlds.get(context.worldId)!);
  const first = Math.floor(now / STAYS) + PASSERS_BY * mapId;
  const crowd = Math.max(PASSERS_BY, ...server.features.map(({ crowds }) => crowds?.[mapId]?.size ?? 0));
  return Array.from({ length: crowd }, (_, i) => people[(first + i) % people.length].record);
}

/** Where a bot goes next. */
function strollTo(context: WorldContext, mapId: number, width: number, height: number): Place {
  const places = context.server.features.flatMap(({ crowds }) => crowds?.[mapId]?.places ?? []);
  const taken = passersBy(context, mapId).map(({ map }) => map);
  const free = places.filter((place) => !taken.some(({ x, y }) => x === place.x && y === place.y));
  const { x, y } = free[Math.floor(context.random() * free.length)] ?? {};
  if (x !== undefined && y !== undefined) return { x, y };
  return roomiest(context, mapId, width, height, taken);
}

/** Random place near the entry with the largest distance to people and to the entry itself, where players arrive. */
function roomiest(
  context: WorldContext,
  mapId: number,
  width: number,
  height: number,
  taken: readonly Partial<Place>[],
): Place {
  const entry = entryOf(context, mapId);
  const room = ({ x, y }: Place): number =>
    Math.min(...[entry, ...taken].map((other) => Math.hypot(x - (other.x ?? Infinity), y - (other.y ?? Infinity))));
  const places = Array.from({ length: PLACES_TRIED }, () => placeNear(context, mapId, entry, width, height));
  return places.reduce((best, place) => (room(place) > room(best) ? place : best));
}

/** On a crowded map, players see those who arrived shortly before and after them, so that visibility is mutual. */
function companyOf({ playing, player }: Context): Player[] {
  const here = playing.filter(({ map }) => map.mapId === player.map.mapId);
  const at = here.indexOf(player);
  const others = [...here.slice(at + 1), ...here.slice(0, Math.max(0, at))];
  return others.length > MOST_MET ? [...others.slice(0, MOST_MET / 2), ...others.slice(-MOST_MET / 2)] : others;
}

/** Visible players and bots on the player's map. */
function othersOf(context: Context): Player[] {
  const { mapId } = context.player.map;
  return mapId ? [...companyOf(context), ...passersBy(context, mapId)] : [];
}

/** Sends a push to the visible players on the map. */
export function tellOthers<Name extends PushName>(
  context: Context,
  name: Name,
  data: Omit<Told<Name>, 'mapId' | 'id'>,
): void {
  const { player } = context;
  context.tell(othersOf(context), name, { mapId: player.map.mapId, id: player.id, ...data } as Told<Name>);
}

function mapPlayer({ server }: Context, player: Player): MapPlayer {
  const { x = 0, y = 0, mapId = 0 } = player.map;
  const showInfo = looksOf(server, player) as ShowInfo;
  const more = server.features.map((feature) => feature.onMap?.(player, mapId));
  return Object.assign({ id: player.id, x, y, speedUp: 0, showInfo }, ...more);
}

function placeIn(value: unknown): Place {
  const { x, y } = fieldsOf(value);
  return { x: real(x, 0, MOST_PIXELS), y: real(y, 0, MOST_PIXELS) };
}

/** Sets the player's position as reported by his client. Other checks do not rely on it alone. */
function goTo({ player }: Context, value: unknown): Place {
  const place = placeIn(value);
  if (!player.map.mapId) throw new Refusal('无法前往');
  Object.assign(player.map, place, { way: [place] });
  return place;
}

/** Sends the client arrivals and departures. */
function updateNeighbours(context: Context, mapId: number): void {
  const { player, push } = context;
  const { seen = [] } = player.map;
  const others = othersOf(context);
  const ids = others.map(({ id }) => id);
  for (const id of seen) if (!ids.includes(id)) push('mapPlayerLeaves', { mapId, id });
  for (const other of others) {
    if (seen.includes(other.id)) continue;
    if (!other.account) Object.assign(other.map, strollTo(context, mapId, 900, 640));
    push('mapPlayerEnters', { mapId, mapPlayer: mapPlayer(context, other) });
  }
  if (ids.some((id) => !seen.includes(id)) || seen.length !== ids.length) player.map.seen = ids;
}

/** Moves the bots on a map, in the same way for all players. */
function stroll(context: WorldContext, mapId: number): void {
  const { random, now, playing } = context;
  const here = playing.filter(({ map }) => map.mapId === mapId);
  for (const { id, map } of passersBy(context, mapId)) {
    if ((map.busyUntil ?? 0) > now) continue;
    if (random() < STROLL) {
      const place = strollTo(context, mapId, 900, 640);
      Object.assign(map, place);
      context.tell(here, 'mapPlayerMoves', { mapId, id, ...place, type: 1 });
    }
    if (random() < MOOD) context.tell(here, 'mapPlayerEmoji', { mapId, id, index: 1 + Math.floor(random() * EMOJIS) });
  }
}

/** Moves the player to a map, if its feature allows it. */
export function enter(context: Context, mapId: number): void {
  const { player, push, server } = context;
  const places = server.features.map((feature) => feature.entersMap?.(context, mapId));
  const here = context.playing.filter(({ id, map }) => map.mapId === mapId && id !== player.id);
  const entry = places.find((place) => place) ?? entryOf(context, mapId, here);
  player.map = { mapId, ...entry };
  const others = othersOf(context);
  const isAlone = others.every(({ account }) => !account);
  for (const { account, map } of others)
    if (!account && (isAlone || map.x === undefined)) Object.assign(map, strollTo(context, mapId, 760, 560));
  player.map.seen = others.map(({ id }) => id);
  const players = others.map((other) => mapPlayer(context, other));
  push('mapEntered', { mapId, ...entry, selfInfo: mapPlayer(context, player), players });
  // After a login on a second device, others still see the player at his last position.
  const watchers = others.filter(({ map }) => map.seen?.includes(player.id));
  context.tell(watchers, 'mapPlayerFlies', { mapId, id: player.id, ...entry, dest: entry, nodes: [] });
}

/** The shared maps. */
export const map: Feature = {
  prepare(player) {
    givePassing(player, 'map', {});
  },
  tick(context) {
    const { mapId } = context.player.map;
    if (mapId) updateNeighbours(context, mapId);
  },
  tickWorld(context) {
    for (const mapId of new Set(context.playing.map(({ map }) => map.mapId))) if (mapId) stroll(context, mapId);
  },
  requests: {
    enterMap(context, fields) {
      enter(context, whole(fields.mapId, 1, MOST_ID));
      return {};
    },
    leaveMap({ player }) {
      player.map = {};
      return {};
    },
    mapMove(context, fields) {
      tellOthers(context, 'mapPlayerMoves', { ...goTo(context, fields), type: fields.type === 1 ? 1 : 0 });
      return {};
    },
    mapRoadPath(context, { pos, dest, nodes }) {
      const way = { pos: placeIn(pos), dest: goTo(context, dest), nodes: list(nodes, MOST_NODES).map(placeIn) };
      context.player.map.way = [way.pos, ...way.nodes, way.dest];
      tellOthers(context, 'mapPlayerRoadPath', way);
      return {};
    },
    mapFly(context, fields) {
      const place = goTo(context, fields);
      tellOthers(context, 'mapPlayerFlies', { ...place, dest: place, nodes: [] });
      return {};
    },
    mapEmoji(context, fields) {
      const { player, push, row } = context;
      const index = whole(fields.index, 0, MOST_ID);
      if (!player.map.mapId || !row('EmojiConfig', index)) throw new Refusal('没有这个表情');
      push('mapPlayerEmoji', { mapId: player.map.mapId, id: player.id, index });
      tellOthers(context, 'mapPlayerEmoji', { index });
      return {};
    },
  },
};
