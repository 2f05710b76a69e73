import { records, type Tables } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';

// Rules shared by several ladders. Also used by the local server.

const DAY = 86_400;
const WEEK = 7 * DAY;
/** Start of a Monday in UTC+8, in seconds. */
const A_MONDAY = 4 * DAY - 8 * 3600;

const between = (value: number, least: number, most: number): number => Math.max(least, Math.min(most, value));

// ---- ladders with scores

/** Change of score after a fight: more against stronger opponents, less against weaker ones. */
export const scoreChange = (own: number, other: number, won: boolean): number => {
  const lead = won ? other - own : own - other;
  const change = 10 + between(Math.round(lead / 20), -8, 8);
  return won ? change : -Math.min(own, change);
};

/** Index of the section that contains a score. A score equal to a bound belongs to the section below. */
export function sectionOf(score: number, bounds: readonly number[], sections: number): number {
  const above = bounds.findIndex((bound) => score <= bound);
  return Math.min(above < 0 ? bounds.length : above, sections - 1);
}

// ---- ladders with ranks

/**
 * Ranks that a player can challenge. The lower his own rank, the further they are apart. `random` picks each within its range (0 is the
 * lowest). Avoids unwanted ranks if there are others.
 */
export function offeredPlaces(
  rank: number,
  luck: () => number = () => 0,
  unwanted: readonly number[] = [],
  count = 5,
): number[] {
  const first = Math.max(1, rank - count * Math.max(2, Math.floor(rank / 50)));
  const parts = Math.min(count, rank - first);
  const begin = (part: number): number => first + Math.floor((part * (rank - first)) / parts);
  return Array.from({ length: parts }, (_, i) => {
    const part = Array.from({ length: begin(i + 1) - begin(i) }, (_, k) => begin(i) + k);
    const others = part.filter((place) => !unwanted.includes(place));
    const choice = others.length ? others : part;
    return choice[Math.floor(luck() * choice.length)];
  });
}

export interface RobotBand {
  rankMin: number;
  rankMax: number;
  robotId: readonly number[];
}

/** Id of the robot on a rank that no player has won yet. If several bands contain the rank, the last one counts. */
export function robotAt(rank: number, bands: readonly RobotBand[], otherwise: number): number {
  const band = bands.findLast(({ rankMin, rankMax }) => rankMin <= rank && rank <= rankMax);
  return band ? band.robotId[(rank - band.rankMin) % band.robotId.length] : otherwise;
}

const sincePause = (now: number, [weekday, second]: readonly number[]): number => {
  const begins = A_MONDAY + (weekday - 1) * DAY + second;
  return (((now / 1000 - begins) % WEEK) + WEEK) % WEEK;
};

/** Whether a ladder is closed for its weekly pause at a time in ms. Monday is 1. */
export const isPaused = (now: number, begins: readonly number[], seconds: number): boolean =>
  sincePause(now, begins) <= seconds;

/** Next time at which the ladder opens or closes, in ms. */
export function nextTurn(now: number, begins: readonly number[], seconds: number): number {
  const since = sincePause(now, begins);
  return now + 1000 * (since <= seconds ? seconds - since : WEEK - since);
}

/** Type of portraits in `FashionConfig`. */
const PORTRAIT = 102;
/** Portrait for a generated opponent. The same number always gives the same one. */
export function portraitFor({ FashionConfig }: Tables, number: number): number {
  const portraits = records(FashionConfig).filter(({ type }) => type === PORTRAIT);
  return portraits[number % portraits.length]?.id ?? 0;
}

/** Whether a robot is so much weaker that the fight is not shown. `ratio` is in 1/10000. */
export const isEasyWin = (power: number, robotPower: number, ratio = 0): boolean =>
  power > robotPower * (1 + ratio / 10_000);

const MOST_SWEEPS = 5;
/** Maximum number of sweeps at once. If the player cannot afford one, returns the general maximum. */
export const sweepsFor = (held: number, { count }: Stack): number =>
  Math.min(MOST_SWEEPS, Math.floor(held / count)) || MOST_SWEEPS;

/** Ranks shown on the staircase: the top three, then the others from best to worst. */
export function stepsOf(offered: readonly number[], own: number, lowest: number): number[] {
  return [...new Set([...offered, own])]
    .filter((rank) => rank > 3)
    .sort((a, b) => a - b)
    .concat(lowest);
}
