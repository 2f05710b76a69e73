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

/**
 * The places that a player can fight for: so many above him, further apart the further down he stands. Luck chooses each of them within
 * its part of the way, the lowest at 0. Those that he does not want any more are left out where there are others.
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

/** Who holds a place that nobody has won yet. The last band that has the place counts. */
export function robotAt(rank: number, bands: readonly RobotBand[], otherwise: number): number {
  const band = bands.findLast(({ rankMin, rankMax }) => rankMin <= rank && rank <= rankMax);
  return band ? band.robotId[(rank - band.rankMin) % band.robotId.length] : otherwise;
}

const sincePause = (now: number, [weekday, second]: readonly number[]): number => {
  const begins = A_MONDAY + (weekday - 1) * DAY + second;
  return (((now / 1000 - begins) % WEEK) + WEEK) % WEEK;
};

/** Whether a ladder is closed for its weekly pause, by a moment in ms. The weekday counts from Monday as 1. */
export const isPaused = (now: number, begins: readonly number[], seconds: number): boolean =>
  sincePause(now, begins) <= seconds;

/** When such a ladder closes, or opens again, in ms. */
export function nextTurn(now: number, begins: readonly number[], seconds: number): number {
  const since = sincePause(now, begins);
  return now + 1000 * (since <= seconds ? seconds - since : WEEK - since);
}

/** Nobody watches how he beats a robot that is much weaker. The ratio is in ten-thousandths. */
export const isEasyWin = (power: number, robotPower: number, ratio = 0): boolean =>
  power > robotPower * (1 + ratio / 10_000);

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
