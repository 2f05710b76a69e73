/*
 * Draws the rooms of each tournament round, runs their fights step by step and hands out the
 * results and the stored fights. Players, wins and steps live in the rooms of the world's season,
 * while the much larger fight records go to a store of their own. A round must be drawn before
 * fightIn or roomInfo can use it, and a later round can be drawn once the rooms before it have
 * winners. Each call of fightIn moves one room forward by one step.
 */
import { FightType } from '../../src/battle/fight/fightTypes';
import type { FightRecord } from '../../src/battle/record/types';
import { halvesAt, pairKey, SEEDS } from '../../src/modes/topArena/bracket';
import type { RoomInfo } from '../../src/modes/topArena/messages';
import { IN_ROOM, STEPS, sizeOfRound } from '../../src/modes/topArena/rounds';
import type { WorldContext } from '../core/Context';
import type { Server } from '../core/Server';
import { fightBetween } from '../fights';
import { entrantOf, holderOf, onRight, raceSide } from './people';
import { matchOf, type Room, seasonOf } from './state';

// ---- stored fights, one record per room

interface Kept {
  /**
   * The name of a stored record has no season in it, so this number tells whether the fights
   * belong to the current one.
   */
  matchId: number;
  records: Record<number, FightRecord>;
}

const storeOf = ({ stores }: Server) => stores.of<Kept>('topArena');

/**
 * Must match the form that recordId writes. For example, ta1-7-0-3-12 is read as world 1, season
 * 7, round 0, room 3 and pair key 12, and is looked up under "1-0-3".
 */
const RECORD = /^ta(\d+)-(\d+)-(\d+)-(\d+)-(\d+)$/;
const recordId = ({ worldId }: WorldContext, matchId: number, round: number, room: number, key: number): string =>
  `ta${worldId}-${matchId}-${round}-${room}-${key}`;

/** Returns a fight of the tournament, until the next season replaces it. */
export function raceFight({ server }: WorldContext, id: string): FightRecord | undefined {
  // An id of another form leaves all five values undefined. No record has such a name, so the
  // result is undefined and not an error.
  const [world, matchId, round, room, key] = (RECORD.exec(id) ?? []).slice(1).map(Number);
  const kept = storeOf(server).get(`${world}-${round}-${room}`);
  return kept && kept.matchId === matchId ? kept.records[key] : undefined;
}

// ---- rounds and rooms

/** Participants of a round, sorted by their rank in the audition. */
function entrants(context: WorldContext, round: number): string[] {
  const matchMode = matchOf(context)?.matchMode ?? 0;
  if (!round) return Array.from({ length: matchMode }, (_, i) => holderOf(context, i + 1));
  const { rooms } = seasonOf(context)!;
  // A room without a winner adds "" to the set. The check for an empty id below keeps it from
  // becoming a participant.
  const winners = new Set(rooms[round - 1].map(winnerOf));
  // Filtering the first draw keeps the order of the audition without reading the ladder again,
  // which may have changed since then.
  return firstOrder(rooms[0]).filter((id) => id && winners.has(id));
}

/** Participants of the first round in the order of their draw. */
const firstOrder = (rooms: readonly Room[]): string[] =>
  SEEDS.flatMap((place, row) => {
    // Undoes the draw: odd rows were dealt from the last room to the first, so they are reversed
    // to get back the order of ranks.
    const ids = rooms.map(({ players }) => players[place]);
    return row % 2 ? ids.reverse() : ids;
  });

/** Draws the rooms of a round. Top participants are spread over the rooms and meet each other late. */
export function draw(context: WorldContext, round: number): void {
  const size = sizeOfRound(matchOf(context)?.matchMode ?? 0, round);
  const count = size / IN_ROOM;
  const ids = entrants(context, round);
  const rooms = Array.from({ length: count }, (_, room): Room => {
    const players = Array<string>(IN_ROOM).fill('');
    // Deals each row of participants to one place of all rooms, changing direction every row. With
    // 8 rooms, row 0 puts ranks 1 to 8 into rooms 0 to 7, and row 1 puts rank 9 into room 7 and
    // rank 16 into room 0. Places beyond the end of the list stay "".
    for (const [row, place] of SEEDS.entries())
      players[place] = ids[row * count + (row % 2 ? count - 1 - room : room)] ?? '';
    return { players, wins: Array(IN_ROOM).fill(0), step: 0, fights: [] };
  });
  // Replaces any earlier draw of the round together with its wins, which is why arrive in
  // season.ts first checks that there is none.
  context.world.topArena!.rooms[round] = rooms;
}

/** The winner of a room; "" until all fights are finished. */
export const winnerOf = ({ players, wins }: Room): string => players[wins.indexOf(STEPS)] ?? '';

/** Runs the next fights of a room. A participant without an opponent advances. */
export function fightIn(context: WorldContext, round: number, roomId: number): void {
  const { matchId, rooms } = context.world.topArena!;
  const room = rooms[round][roomId];
  const store = storeOf(context.server);
  const name = `${context.worldId}-${round}-${roomId}`;
  const before = store.get(name);
  // Continues with the fights of earlier steps, but starts empty if the stored ones are from
  // another season.
  const records = before?.matchId === matchId ? { ...before.records } : {};
  // Someone who has won every fight so far has as many wins as the room has steps. At step 2 that
  // is the slot with 2 wins; one with 1 win is out.
  const standing = (slots: readonly number[]) =>
    slots.find((slot) => room.players[slot] && room.wins[slot] === room.step);
  const winners = halvesAt(room.step).flatMap(([first, second]): number[] => {
    const [one, other] = [standing(first), standing(second)];
    const left = one === undefined ? undefined : raceSide(context, room.players[one]);
    const right = other === undefined ? undefined : onRight(raceSide(context, room.players[other]));
    // A side is also missing if its account was deleted, so its opponent advances without a fight.
    // If both are missing, -1 marks a pair without a winner.
    if (!left || !right) return [left ? one! : right ? other! : -1];
    const key = pairKey(one!, other!);
    const id = recordId(context, matchId, round, roomId, key);
    records[key] = { ...fightBetween(context, FightType.TopArenaFinal, left, right), recordId: id };
    room.fights.push(key);
    // The left fighter needs a win of exactly 1; with any other result the right one advances.
    return [records[key].win === 1 ? one! : other!];
  });
  // Wins and step must grow together, because standing compares them. After step 0 a winner has 1
  // win at step 1, and a loser stays at 0.
  for (const slot of winners) if (slot >= 0) room.wins[slot]++;
  room.step++;
  store.add(name, { matchId, records });
}

export function roomInfo(context: WorldContext, round: number, roomId: number): RoomInfo {
  const { rooms, matchId } = seasonOf(context)!;
  const { players, wins, step, fights } = rooms[round][roomId];
  // Empty places are left out. The client gets players by slot, but win counts by player id and
  // replays by pair key.
  const people = players.flatMap((id, slot) => (id ? [[slot, entrantOf(context, id)] as const] : []));
  return {
    roomId,
    step,
    playerMap: Object.fromEntries(people),
    winCount: Object.fromEntries(players.flatMap((id, slot) => (id ? [[id, wins[slot]]] : []))),
    playBacks: Object.fromEntries(fights.map((key) => [key, recordId(context, matchId, round, roomId, key)])),
  };
}
