import type { Stack } from '../../ui/rows';

// Rules that several ladders share; the local server reads them too.

const DAY = 86_400;
const WEEK = 7 * DAY;
/** The game's days are those of UTC+8; a Monday began then. */
const A_MONDAY = 4 * DAY - 8 * 3600;

const between = (value: number, least: number, most: number): number => Math.max(least, Math.min(most, value));

// ---- ladders of scores

/** What a fight does to the score: more against the stronger, less against the weaker. */
export const scoreChange = (own: number, other: number, won: boolean): number => {
  const lead = won ? other - own : own - other;
  const change = 10 + between(Math.round(lead / 20), -8, 8);
  return won ? change : -Math.min(own, change);
};

/** The part of the ladder in which a score lies: a score on a bound belongs to what is below. */
export function sectionOf(score: number, bounds: readonly number[], sections: number): number {
  const above = bounds.findIndex((bound) => score <= bound);
  return Math.min(above < 0 ? bounds.length : above, sections - 1);
}

// ---- ladders of places

/** The places that a player can fight for: the five above him, further away the further down he stands. */
export function offeredPlaces(rank: number, count = 5): number[] {
  const step = Math.max(1, Math.floor(rank / 50));
  return Array.from({ length: count }, (_, i) => rank - (count - i) * step).filter((place) => place > 0);
}

export interface RobotBand {
  rankMin: number;
  rankMax: number;
  robotId: readonly number[];
}

/** Who holds a place that nobody has won yet. The last band that has the place counts. */
export function robotAt(rank: number, bands: readonly RobotBand[], otherwise: number): number {
  const band = bands.findLast(({ rankMin, rankMax }) => rankMin <= rank && rank <= rankMax);
  return band ? band.robotId[(rank - band.rankMin) % band.robotId.length] : otherwise;
}

/** Whether a ladder is closed for its weekly pause, by a moment in ms. The weekday counts from Monday as 1. */
export function isPaused(now: number, [weekday, second]: readonly number[], seconds: number): boolean {
  const begins = A_MONDAY + (weekday - 1) * DAY + second;
  const since = (((now / 1000 - begins) % WEEK) + WEEK) % WEEK;
  return since <= seconds;
}

const MOST_SWEEPS = 5;
/** How often the player can sweep at once. With too little for one the button still names the most. */
export const sweepsFor = (held: number, { count }: Stack): number =>
  Math.min(MOST_SWEEPS, Math.floor(held / count)) || MOST_SWEEPS;

/** What a staircase shows: the three leaders, and below them the others from the best to the worst. */
export function stepsOf(offered: readonly number[], own: number, lowest: number): number[] {
  return [...new Set([...offered, own])]
    .filter((rank) => rank > 3)
    .sort((a, b) => a - b)
    .concat(lowest);
}
