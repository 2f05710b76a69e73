import type { Stack } from '../items/counts';
import { sendLetter } from '../mail/letters';
import type { WorldContext } from './Context';
import { startOfDay } from './days';

declare module './records' {
  interface World {
    /** Phases of each game's season that have begun, counted from the opening of the world. */
    seasons?: Record<string, number>;
  }
}

export interface SeasonMoment {
  /** Number of finished seasons. */
  season: number;
  /** Index of the phase. */
  phase: number;
  /** Start and end of the phase in ms. */
  start: number;
  end: number;
}

/** Maximum number of missed seasons to process after the server was off. */
const MOST_MISSED_SEASONS = 2;

/**
 * Seasons that follow one another without a gap, each with the same phases; `phases` are their lengths in ms. The first season begins
 * at midnight of the day on which the world has opened, plus `delay` ms. `follow` belongs into the feature's `seasons`.
 */
export function seasonsOf(name: string, phases: readonly number[], delay: (context: WorldContext) => number = () => 0) {
  const lengthOf = (some: readonly number[]): number => some.reduce((sum, length) => sum + length, 0);
  const length = lengthOf(phases);
  const firstStart = (context: WorldContext): number =>
    startOfDay(context.server.worlds.get(context.worldId)!.openedAt) + delay(context);

  /** The moment `count` phases after the very first one. */
  function momentAt(context: WorldContext, count: number): SeasonMoment {
    const season = Math.floor(count / phases.length);
    const phase = count - season * phases.length;
    const start = firstStart(context) + season * length + lengthOf(phases.slice(0, phase));
    return { season, phase, start, end: start + phases[phase] };
  }

  /** Number of phases that have begun and ended before now; below 0 until the first season begins. */
  function countNow(context: WorldContext): number {
    const season = Math.floor((context.now - firstStart(context)) / length);
    let count = season * phases.length;
    while (momentAt(context, count).end <= context.now) count++;
    return count;
  }

  return {
    now: (context: WorldContext): SeasonMoment => momentAt(context, countNow(context)),
    /**
     * Calls `begun` for every phase that has begun since the last call, in their order, also after a pause of the server. In a world
     * that is new to this game, only the current phase counts.
     */
    follow(context: WorldContext, begun: (moment: SeasonMoment) => void): void {
      const today = countNow(context);
      const known = context.server.worlds.get(context.worldId)!.seasons?.[name] ?? today - 1;
      if (today < 0 || known >= today) return;
      const { world } = context;
      const earliest = today - MOST_MISSED_SEASONS * phases.length + 1;
      world.seasons = { ...world.seasons, [name]: today };
      for (let count = Math.max(known + 1, earliest); count <= today; count++) begun(momentAt(context, count));
    },
  };
}

// ---- rewards for places

/** A row of a reward table. It applies to the ranks from `rankMin` to `rankMax`, both included. */
interface Band {
  rankMin: number;
  rankMax?: number;
}

/** The row for a place. Place 0 means that the player is not ranked. */
export const bandOf = <Row extends Band>(
  rows: Record<number, Row | undefined> | undefined,
  place: number,
): Row | undefined =>
  Object.values(rows ?? {}).find(
    (row) => row && row.rankMin <= place && place <= (row.rankMax ?? Number.POSITIVE_INFINITY),
  );

interface Payment {
  rows: Record<number, (Band & { rewards: Stack[] }) | undefined> | undefined;
  /** Ids and ranks. Bots are skipped. */
  places: Iterable<readonly [id: string, place: number]>;
  title: string;
  text(place: number): string;
}

/** Sends the rewards for each player's rank by mail. */
export function payBands(context: WorldContext, { rows, places, title, text }: Payment): void {
  for (const [id, place] of places) {
    const player = context.server.players.get(id);
    const band = bandOf(rows, place);
    if (player?.account && band) sendLetter(context.of(player), { title, text: text(place), goods: band.rewards });
  }
}
