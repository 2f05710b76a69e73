/*
 * Plugs the temple square into the server as one feature: it fills in missing player and world
 * data, guards entry to the map, answers requests and keeps clients informed. Players get a full
 * snapshot on entering and on a new day. Between snapshots, `tick` pushes a change of access and
 * `tickWorld` a change of events, each found by comparing with what was sent last (`knowsTemple`
 * and `known`).
 */
import { meetingPoints } from '../../content/temple/places';
import { TemplePart } from '../../src/modes/temple/messages';
import { TaskContent } from '../../src/modes/temple/tables';
import type { Context, WorldContext } from '../core/Context';
import { type Feature, Refusal } from '../core/Feature';
import { whole } from '../core/fields';
import { givePassing } from '../core/records';
import type { Server } from '../core/Server';
import { CROWD, live } from './crowd';
import { operate } from './deeds';
import { settleBets } from './guess';
import { gamesEnd, gamesInfo, miniGameRequests, payGames } from './miniGames';
import {
  freshDay,
  freshWorld,
  infoOf,
  MAP,
  mayEnter,
  newQuestions,
  openingOf,
  PARTS,
  progress,
  statusOf,
  tellInfo,
} from './square';

declare module '../core/records' {
  interface Player {
    /** True when the client was told that the player may enter the square. */
    knowsTemple: boolean;
  }
}

const MINUTE = 60_000;

/** Sends the player all events of the square and his own progress. */
function tellAll(context: Context): void {
  // The mini games are always sent as open; their end time is the end of the ranking week.
  const games = { id: TemplePart.MiniGames, state: 1, endTime: gamesEnd(context) };
  const infos = PARTS.map((part) => ({ id: part, info: infoOf(context, part) }));
  context.push('templeParts', { allStatus: [games, ...PARTS.map((part) => statusOf(context, part))] });
  context.push('templeInfos', { allInfo: [{ id: TemplePart.MiniGames, info: gamesInfo(context) }, ...infos] });
}

function tellAccess(context: Context): void {
  const { server, player, push } = context;
  const isOpen = mayEnter(player);
  if (player.knowsTemple === isOpen) return;
  player.knowsTemple = isOpen;
  push('templeInGame', { inGame: isOpen ? 1 : 0 });
  // After the early return above, the earlier value was the opposite one. Putting it back lets a
  // later tick find the difference and push again.
  server.stores.ifUndone(player, () => {
    player.knowsTemple = !isOpen;
  });
}

/** Event states last sent to all clients. Not stored. */
const known = new WeakMap<Server, Map<string, string>>();

/** Notifies all players of events that began or ended. */
function followEvents(context: WorldContext): void {
  const { server, worldId, playing } = context;
  const states = known.get(server) ?? new Map<string, string>();
  known.set(server, states);
  // Copied first, because the loop changes the map in place and the callback needs the old states.
  const before = [...states];
  server.stores.ifUndone(states, () => {
    for (const [key, state] of before) states.set(key, state);
  });
  for (const part of PARTS) {
    const opening = openingOf(context, part);
    // The end time belongs to the state, so an open event that is extended, say from "1-5000" to
    // "1-8000", is announced again.
    const [key, state] = [`${worldId}-${part}`, `${opening.state}-${opening.endTime}`];
    if (states.get(key) === state) continue;
    const isFirst = !states.has(key);
    states.set(key, state);
    // The first state seen is only recorded, since nothing is known to have changed.
    if (isFirst) continue;
    context.tell(playing, 'templePart', statusOf(context, part));
    for (const player of playing) tellInfo(context.of(player), part);
  }
}

/** The temple square with its events and mini games. */
export const temple: Feature = {
  prepare(player) {
    player.miniGames ??= { newest: 0, runs: {}, best: {} };
    player.temple ??= freshDay();
    givePassing(player, 'knowsTemple', false);
  },
  prepareWorld(world) {
    world.temple ??= freshWorld();
    // Without bets `settleBets` returns at once, so number 0 is never settled.
    world.templeBets ??= { number: 0, bets: {} };
  },
  crowds: { [MAP]: { size: CROWD, places: meetingPoints } },
  entersMap(context, mapId) {
    if (mapId !== MAP) return undefined;
    if (!mayEnter(context.player)) throw new Refusal('云上灯市还没有开放');
    tellAll(context);
    return undefined;
  },
  entered(context) {
    // A client that has just entered was told nothing yet. Without this reset, `tellAccess` would
    // stay silent for a player who was told earlier.
    context.player.knowsTemple = false;
    // Keeps existing questions, so entering again does not change them; only `newDay` replaces
    // them.
    context.player.temple.questions ??= newQuestions(context);
    tellAll(context);
    tellAccess(context);
  },
  newDay(context) {
    context.player.temple = { ...freshDay(), questions: newQuestions(context) };
    tellAll(context);
    return undefined;
  },
  tick: tellAccess,
  removed(context) {
    const { champion } = freshWorld();
    if (context.world.temple.champion === context.player.id) context.world.temple.champion = champion;
  },
  seasons(context) {
    settleBets(context);
    payGames(context);
  },
  tickWorld(context) {
    followEvents(context);
    live(context);
  },
  answered(context, name, _fields, reply) {
    // Refused or failed ends do not count as progress.
    if (name === 'templeGameEnd' && reply?.result === 0) progress(context, TaskContent.Game);
  },
  requests: { ...miniGameRequests, templeGames: () => ({}), templeOperate: operate },
  gm: {
    /** GM command: sends the player away from the square. */
    templeClose({ push }) {
      // Leaves `knowsTemple` alone, so the next tick does not reopen the square for a player who
      // may enter.
      push('templeInGame', { inGame: 0 });
    },
    /** GM command: opens an event of the square for some minutes: "temple 3 10". */
    temple(context, part, minutes) {
      const id = whole(Number(part), 1, 10) as TemplePart;
      // Stores an end time, not a duration: "temple 3 10" keeps event 3 open until 600,000 ms from
      // now.
      context.world.temple.opened[id] = context.now + whole(Number(minutes ?? 10), 0, 10_000) * MINUTE;
    },
  },
};
