import type { Entrant, RoomInfo } from './messages';
import { IN_ROOM, STEPS } from './rounds';

/** Result of a participant in a step of his room. */
export enum HeadStatus {
  /** The step has not been reached yet. */
  Ahead = 0,
  /** Undecided, or no participant. */
  Open = 1,
  /** Won this step and all later ones so far. */
  Won = 2,
  Lost = 3,
  /** Won this step, but lost later. */
  LostLater = 4,
}

export interface Head {
  /** The round of the room, and its number within the tournament, starting at 1. */
  turn: number;
  globalTurn: number;
  /** Index in the room, starting with 0. */
  index: number;
  playerInfo: Entrant | null;
  headStatus: HeadStatus;
}

export type HeadMaps = Record<number, Head[]>;

const statusOf = (turn: number, wins: number, step: number): HeadStatus => {
  if (turn === wins + 1 && wins === step) return HeadStatus.Open;
  if (wins >= step) return HeadStatus.Won;
  return turn === wins + 1 ? HeadStatus.Lost : HeadStatus.LostLater;
};

/** Participants of each step in a room, from eight to the final two. */
export function headsOf({ playerMap, winCount, step }: RoomInfo, round: number): HeadMaps {
  const maps: HeadMaps = {};
  for (let turn = 1; turn <= STEPS; turn++) {
    const group = 2 ** (turn - 1);
    maps[turn] = [];
    for (let first = 0; first < IN_ROOM; first += group) {
      const slots = Array.from({ length: group }, (_, i) => first + i);
      const heads = slots.flatMap((index): Head[] => {
        const player = playerMap[index];
        const wins = player ? (winCount[player.dbid] ?? 0) : 0;
        if (!player || turn > wins + 1) return [];
        const headStatus = statusOf(turn, wins, step);
        return [{ turn: round, globalTurn: turn, index, playerInfo: player, headStatus }];
      });
      const headStatus = step + 1 >= turn ? HeadStatus.Open : HeadStatus.Ahead;
      const empty = { turn: round, globalTurn: turn, index: first + group - 1, playerInfo: null, headStatus };
      maps[turn].push(...(heads.length ? heads : [empty]));
    }
  }
  return maps;
}

/** The positions whose winners fight in a step: one from the first half against one from the second. */
export const halvesAt = (step: number): [first: number[], second: number[]][] => {
  const half = 2 ** step;
  return Array.from({ length: IN_ROOM / (2 * half) }, (_, i) => {
    const from = 2 * half * i;
    const slots = Array.from({ length: half }, (_, k) => from + k);
    return [slots, slots.map((slot) => slot + half)];
  });
};

/** Order of participants in a room by seed, so that the best two can meet only in its final. */
export const SEEDS = [0, 7, 3, 4, 1, 6, 2, 5];

/** The key of a fight, made of the positions of both players. */
export const pairKey = (first: number, second: number): number => 10 * first + second;
