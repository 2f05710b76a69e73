/*
 * Lets players enter homes, tells the people inside about arrivals, moves and departures, and
 * keeps a few bots walking there. A player's place is stored in his own inHome, and the crowd of a
 * home is found by searching everybody for that owner. The lists in the world serve stroll: guests
 * shows whom to remove after going offline, and strollers holds the bots. Bots are chosen when a
 * player enters a home that has none, and are dropped once no player is inside.
 */
import { HomelandConst, HomelandTileDataIndex } from '../../src/modes/homeland/HomelandConst';
import type { HomePlayer } from '../../src/modes/homeland/messages';
import { anybody, peopleOf } from '../bots/people';
import type { Context, WorldContext } from '../core/Context';
import { type Feature, Refusal } from '../core/Feature';
import { text, whole } from '../core/fields';
import type { Player } from '../core/records';
import { areApart } from '../map/ground';
import { looksOf } from '../player';
import { mapOf } from './record';

interface Spot {
  x: number;
  y: number;
}
/** A bot that walks around in a home. */
interface Stroller extends Spot {
  id: string;
  /** Time in ms at which it walks on. */
  next: number;
}

declare module '../core/records' {
  interface Player {
    /** The home that the player is visiting, by its owner's id. */
    inHome?: Spot & { owner: string };
  }
  interface World {
    /** Bots in the homes of this world's players and bots, by owner id. */
    strollers?: Record<string, Stroller[]>;
    /** Players in homes, by id. */
    guests?: string[];
  }
}

const GUESTS = 2;
/** Pause in seconds between two walks: minimum, and random addition. */
const [REST, REST_MORE] = [4, 9];
const PATH = 3;
const { TYPE, AREA } = HomelandTileDataIndex;
const { MAP_WIDTH, MAP_HEIGHT, SHORT_DIAGONAL: SIZE } = HomelandConst;

/**
 * Tiles lie in staggered rows: columns are two SIZE apart, rows half a SIZE, and odd rows shift
 * right by one SIZE. Column 25, row 87 gives x = 52 and y = 44 times SIZE.
 */
const spotOf = ([col, row]: readonly number[]): Spot => ({
  x: SIZE * (1 + 2 * col + (row & 1)),
  y: (SIZE * (1 + row)) / 2,
});

/** All positions on the free paths of a home. */
const pathsIn = (context: WorldContext, { home }: Player): Spot[] =>
  (mapOf(context, home.mapId)?.gridData ?? []).flatMap((column, x) =>
    column.flatMap((tile, y) => (tile[TYPE] === PATH && tile[AREA] <= home.areaLv ? [spotOf([x, y])] : [])),
  );

function placeIn(context: WorldContext, owner: Player): Spot {
  const paths = pathsIn(context, owner);
  // Without a map or free paths the list is empty, its entry is undefined, and the fixed tile is
  // used.
  return paths[Math.floor(context.random() * paths.length)] ?? spotOf([25, 87]);
}

/** Players arrive in the middle of the view, which begins at a certain sign, and beside each other. */
function arrivalIn(context: Context, owner: Player): Spot {
  const sign = mapOf(context, owner.home.mapId)?.billboards?.[HomelandConst.INIT_BILLBOARD_AREA_LV_POS];
  const middle = sign && spotOf([sign.x, sign.y]);
  if (!middle) return placeIn(context, owner);
  const others = inside(context, owner.id).filter(({ id }) => id !== context.player.id);
  const distance = ({ x, y }: Spot): number => Math.hypot(x - middle.x, y - middle.y);
  const free = pathsIn(context, owner).filter((spot) => others.every(({ inHome }) => inHome && areApart(spot, inHome)));
  // Takes the free spot nearest to the middle. If nobody can be kept apart, free is empty and
  // reduce returns its start value, a random place.
  return free.reduce((a, b) => (distance(b) < distance(a) ? b : a), free[0] ?? placeIn(context, owner));
}

/** Players of all worlds in a home. */
const inside = ({ everybody }: WorldContext, owner: string): Player[] =>
  everybody.filter(({ inHome }) => inHome?.owner === owner);

const seen = ({ server }: WorldContext, player: Player, { x, y }: Spot): HomePlayer => ({
  ...(looksOf(server, player) as Omit<HomePlayer, 'x' | 'y'>),
  x,
  y,
});

export function leaveHome(context: Context): void {
  const { player } = context;
  // Read before inHome is cleared, since the others are found by it. Outside a home nothing
  // happens, so callers need not check first.
  const owner = player.inHome?.owner;
  if (!owner) return;
  player.inHome = undefined;
  context.world.guests = context.world.guests?.filter((id) => id !== player.id);
  const others = inside(context, owner).filter(({ id }) => id !== player.id);
  context.tell(others, 'homeMapLeft', { mapId: owner, id: player.id });
}

function strollersIn(context: WorldContext, owner: Player, guest: string): Stroller[] {
  // Bots are stored in the owner's world, not the guest's, so visitors from several worlds meet
  // the same ones.
  const { world } = context.of(owner);
  world.strollers ??= {};
  if (!world.strollers[owner.id]) {
    const people = peopleOf(context.server, world).filter(({ id }) => id !== owner.id && id !== guest);
    const first = Math.floor(context.random() * people.length);
    // Starts at a random person and steps by 7: with 10 people and a start of 5, the bots are
    // numbers 5 and 2. They first walk after 2 and 5 seconds. Without people the list stays empty,
    // which also counts as chosen.
    world.strollers[owner.id] = Array.from({ length: Math.min(GUESTS, people.length) }, (_, i) => ({
      id: people[(first + i * 7) % people.length].id,
      ...placeIn(context, owner),
      next: context.now + 1000 * (2 + 3 * i),
    }));
  }
  return world.strollers[owner.id];
}

export const visitRequests: Feature['requests'] = {
  homeEnter(context, fields) {
    const { player } = context;
    const owner = anybody(context.server, text(fields.map, 24));
    if (!owner?.home.lv) throw new Refusal('对方还没有家园');
    // Follows the refusal, so a failed request leaves the player where he is. It also comes before
    // others is read, so that someone who enters the same home again is not listed twice.
    leaveHome(context);
    const others = inside(context, owner.id);
    const at = arrivalIn(context, owner);
    player.inHome = { ...at, owner: owner.id };
    context.world.guests = [...(context.world.guests ?? []), player.id];
    const strollers = strollersIn(context, owner, player.id).flatMap((one) => {
      const person = anybody(context.server, one.id);
      return person ? [seen(context, person, one)] : [];
    });
    const players = [
      ...others.flatMap((other) => (other.inHome ? [seen(context, other, other.inHome)] : [])),
      ...strollers,
    ];
    context.push('homeMap', { mapId: owner.id, ...at, players });
    context.tell(others, 'homeMapCame', { mapId: owner.id, mapPlayer: seen(context, player, at) });
    return {};
  },
  homeLeave(context) {
    leaveHome(context);
    return {};
  },
  homeMove(context, fields) {
    const { player } = context;
    if (!player.inHome) return {};
    const to = { x: whole(fields.x, 0, MAP_WIDTH), y: whole(fields.y, 0, MAP_HEIGHT) };
    const { owner } = player.inHome;
    player.inHome = { ...to, owner };
    const others = inside(context, owner).filter(({ id }) => id !== player.id);
    context.tell(others, 'homeMapMove', { mapId: owner, id: player.id, ...to });
    return {};
  },
};

/** Moves the bots in all homes. Players who are offline leave. */
export function stroll(context: WorldContext): void {
  const { strollers: homes = {}, guests = [] } = context.server.worlds.get(context.worldId) ?? {};
  const online = new Set(guests.length ? context.playing.map(({ id }) => id) : []);
  // leaveHome replaces the world's guest list and does not change this array, so the loop still
  // reaches everyone.
  for (const id of guests) if (!online.has(id)) leaveHome(context.of(context.server.players.get(id)!));
  for (const owner of Object.keys(homes)) {
    const here = inside(context, owner);
    if (!here.length) {
      delete context.world.strollers?.[owner];
      continue;
    }
    const host = anybody(context.server, owner);
    // Homes where no bot is due are skipped before their paths are searched.
    if (!host || !homes[owner].some(({ next }) => next <= context.now)) continue;
    for (const one of context.world.strollers?.[owner] ?? []) {
      if (one.next > context.now) continue;
      Object.assign(one, placeIn(context, host));
      // The pause runs from 4 to just under 13 seconds: a random value of 0.5 gives 8,500 ms.
      one.next = context.now + 1000 * (REST + REST_MORE * context.random());
      context.tell(here, 'homeMapMove', { mapId: owner, id: one.id, x: one.x, y: one.y });
    }
  }
}
